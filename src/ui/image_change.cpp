/*
 * Puts one picture of a list on the sprite and the image of its object, and switches them off for
 * an empty picture.
 */
#include "ui/image_change.h"

#include "engine/stage/sprite.h"
#include "engine/ui/image.h"

COMPONENT(ImageChange, Component, listSprite)

template <class T>
static void put(Found<T> shown, Picture picture) {
  if (!shown) return;
  shown->setEnabled(bool(picture));
  shown->picture = picture;
}
void ImageChange::ChangeImage(int index) {
  if (listSprite.empty()) return;
  // With three pictures, 5 shows the third and -1 the first, yet the callback gets the number
  // asked for.
  Picture picture = listSprite[std::clamp(index, 0, int(listSprite.size()) - 1)];
  put(get<Sprite>(), picture);
  put(get<Image>(), picture);
  if (picture) changeCallBack(index);
}
void ImageChange::ChangeAll(int index) {
  ChangeImage(index);
  for (Object* child : object->children())
    if (ImageChange* other = child->get<ImageChange>()) other->ChangeImage(index);
}
void ImageChange::Fade(int index) {
  constexpr float kEach = 0.3f;
  StopFade();
  ChangeImage(index);
  // Each call books the next with the other index: 1, 0, 1 and so on, until StopFade() cancels it.
  later("Fade", kEach, [this, index] { Fade(1 - index); });
}
