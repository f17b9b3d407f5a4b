/*
 * Hands out one shared AdLayer, which setAdLayer can replace.
 */
#include "sdk/ad_layer.h"

#include "sdk/replaceable.h"

static Replaceable<AdLayer> current;
AdLayer& adLayer() { return current.get(); }
void setAdLayer(AdLayer* layer) { current.other = layer; }
