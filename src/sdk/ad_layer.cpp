#include "sdk/ad_layer.h"

static AdLayer* current = nullptr;
AdLayer& adLayer() {
  static AdLayer none;
  return current ? *current : none;
}
void setAdLayer(AdLayer* layer) { current = layer; }
