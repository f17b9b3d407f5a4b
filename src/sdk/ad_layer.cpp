#include "sdk/ad_layer.h"

static AdLayer* currentLayer = nullptr;
AdLayer& adLayer() {
  static AdLayer none;
  return currentLayer ? *currentLayer : none;
}
void setAdLayer(AdLayer* layer) { currentLayer = layer; }
