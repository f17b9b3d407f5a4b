// One of several pictures at a time: stars that were won, a lamp that blinks. For the sprite or the image on its object.
#pragma once
#include "engine/core/event.h"
#include "engine/core/object.h"
#include "engine/draw/picture.h"

class ImageChange : public Component {
 public:
  std::vector<Picture> listSprite;  // an empty one shows nothing

  Event<int> changeCallBack;  // the number that was asked for

  void ChangeImage(int index);  // beyond the list: the nearest one
  void ChangeAll(int index);    // those on the children too
  void Fade(int index = 1);     // blinks between this one of the first two and the other
  void StopFade() { cancel("Fade"); }
};
