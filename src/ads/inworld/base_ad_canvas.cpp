/*
 * Boards are pooled by size: onCreate registers the template's boards, genAd hands out a free one
 * or a copy, and freeAd puts it back inactive. Placing a board resets how it follows its target
 * and asks AdCanvasHelper for pictures of ours wherever no ad is loaded; onFrame then moves and
 * turns it. A tap is put together from a press, which notes board, spot and time, and a release,
 * which is measured against them before onTap opens the link. AdCanvasHelper's instance must exist
 * before boards are placed.
 */
#include "ads/inworld/base_ad_canvas.h"

#include "ads/inworld/ad_canvas_helper.h"
#include "base/saved.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/stage/sprite.h"
#include "engine/ui/pointing.h"
#include "sdk/downloads.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/sdk_util.h"

ENUM(AdCanvasType, GadsMe, AdVerty, Bidstack, Google)
ENUM(AdCanvasSize, Size6x5, Size_3f_6x5, Size32x5, Size4x3Video, Size300x600, Size960x540)
RECORD(BaseAdInfo, mesh, defaultMesh)
COMPONENT(BaseAdCanvasObject, Component, adType, listAdInfo, listObBoard)
COMPONENT(BaseAdCanvas, Component, TypeAdCanvas, listAds)

// --- a board -----------------------------------------------------------------------------------------------------------------------------
void BaseAdCanvasObject::initAds(BaseAdCanvas& provider) {
  adCanvasHelper = &provider;
  // When empty boards aren't to be seen, a board without an ad stays hidden here. A picture of
  // ours that arrives later shows it again, through showAds(true) in setTextDefault.
  showAds(AdCanvasHelper::cf_adcanvas_alshow == 1 || isLoaded());
}
bool BaseAdCanvasObject::isLoaded() const {
  return std::any_of(listAdInfo.begin(), listAdInfo.end(), [](const BaseAdInfo& info) { return info.isAdLoaded; });
}
BaseAdInfo* BaseAdCanvasObject::infoOf(const Object& mesh) {
  for (BaseAdInfo& info : listAdInfo)
    if (info.mesh->object == &mesh) return &info;
  return nullptr;
}
void BaseAdCanvasObject::showAds(bool shown) {
  // Kept so that place() can apply the same visibility again once it has changed isDisableObj,
  // which holds back poles and frame only.
  isShown = shown;
  for (Ref<Object> part : listObBoard) part->setActive(shown && !placed.isDisableObj);
  for (BaseAdInfo& info : listAdInfo) {
    if (auto backing = info.mesh->object->parent()->get<Sprite>()) backing->setEnabled(shown);
    info.mesh->setEnabled(shown);
    if (info.defaultMesh) info.defaultMesh->setEnabled(shown && AdCanvasHelper::Instance()->useMyDefault);
  }
}

// The order matters: showAds reads isDisableObj from placed, and setTextDefault skips pictures
// whose isLoadDefault is still set, so a board used before gets the next pictures only after that
// flag is cleared.
void BaseAdCanvasObject::place(const AdPlace& where) {
  placed = where;
  object->setPosition(where.position);
  object->setScale(1);
  yTagetOrigin = preYtaget = where.target ? where.target->position().y : 0;
  yWillSet = 0;
  object->setActive(true);
  showAds(isShown);
  for (BaseAdInfo& info : listAdInfo) info.isLoadDefault = false;
  setTextDefault();
}
void BaseAdCanvasObject::onFrame(float time) {
  if (!placed.target) return;
  vec3 goal = placed.target->position3(), here = object->position3();
  if (placed.isFloowY) {
    constexpr float kStill = 1, kReached = 0.1f, kSpeed = 7.5f;
    // Nothing is added while the target is within 1 of its height at placing, and preYtaget waits
    // too, so no distance is lost. From 0 to 0.8 the board rests; at 1.2 the whole 1.2 is added at
    // once.
    if (std::abs(goal.y - yTagetOrigin) > kStill) yWillSet += goal.y - std::exchange(preYtaget, goal.y);
    if (std::abs(yWillSet) > kReached) {
      // The way still to go is worked off at 7.5 a second in either direction. With 1.2 left and
      // frames of 0.02 seconds a step is 0.15, so it takes about eight frames; a rest of 0.1 or
      // less is left alone.
      float step = std::copysign(std::min(std::abs(yWillSet), kSpeed * time), yWillSet);
      yWillSet -= step;
      object->setPosition(here + vec3(0, step, 0));
    }
  }
  // The turn is about the vertical axis alone: a target straight along z gives 0 degrees, one
  // straight along x gives 90. State 2 is cleared after its first turn, state 1 stays.
  if (placed.stateLookat > 0) object->setLocalTurn({0, glm::degrees(std::atan2(goal.x - here.x, goal.z - here.z)), 0});
  if (placed.stateLookat == 2) placed.stateLookat = 0;
}

// Several pictures of one entry play as a short film once all are there.
void BaseAdCanvasObject::setTextDefault() {
  // The former entry is let go first. Its late pictures then start no film here, because play
  // compares obTTDefault with the entry it was made for.
  obTTDefault = nullptr;
  isFilm = false;
  AdCanvasSize size = adType == AdCanvasSize::Size4x3Video ? AdCanvasSize::Size6x5 : adType;  // of the same shape
  for (size_t i = 0; i < listAdInfo.size(); ++i) {
    if (listAdInfo[i].isLoadDefault || listAdInfo[i].isAdLoaded) continue;
    obTTDefault = AdCanvasHelper::Instance()->getTTDefault(size, [self = Ref(this), i](std::shared_ptr<TTAdCanvas> entry) {
      if (!self) return;
      self->showAds(true);
      self->setDefault(i, entry->textures[0]);
      auto play = [self, entry] {
        bool all = std::all_of(entry->textures.begin(), entry->textures.end(), [](const Picture& each) { return bool(each); });
        if (all && self && self->obTTDefault == entry && !std::exchange(self->isFilm, true)) self->run(self->AniDefault());
      };
      // The first picture may come before getTTDefault has returned, when obTTDefault isn't set
      // yet and play would find no match. Handing it to runOnMain lets that assignment happen
      // first.
      if (entry->textures.size() > 1) runOnMain(play);
      // Picture 0 is already there. With three pictures, 1 and 2 are fetched if missing, play runs
      // after each, and the one that completes the set starts the film; isFilm keeps it from
      // starting twice.
      for (size_t next = 1; next < entry->urlImgs.size(); ++next)
        if (!entry->textures[next])
          ImageLoader::loadImageTexture(entry->urlImgs[next], [entry, next, play](Picture picture) {
            entry->textures[next] = picture;
            play();
          });
    });
  }
}
std::string BaseAdCanvasObject::link() const { return obTTDefault ? obTTDefault->urlStore : ""; }
void BaseAdCanvasObject::setDefault(size_t info, Picture picture) {
  // An ad that came in the meantime isn't painted over, neither by a late download nor by the
  // film.
  if (listAdInfo[info].isAdLoaded) return;
  listAdInfo[info].mesh->picture = picture;
  listAdInfo[info].isLoadDefault = true;
}
Routine BaseAdCanvasObject::AniDefault() {
  constexpr float kEach = 0.1f, kRest = 3.5f;
  // Picture 0 is on the board already, so the film begins with 1. Three pictures run 1, 2, 0 at
  // 0.1 seconds each, then 0 rests for another 3.5 seconds.
  for (size_t next = 1;; next = (next + 1) % obTTDefault->textures.size()) {
    co_await seconds(kEach);
    for (size_t i = 0; i < listAdInfo.size(); ++i) setDefault(i, obTTDefault->textures[next]);
    if (next == 0) co_await seconds(kRest);
  }
}

// --- a provider --------------------------------------------------------------------------------------------------------------------------
void BaseAdCanvas::onCreate() {
  for (Ref<BaseAdCanvasObject> board : listAds) {
    board->initAds(*this);
    board->object->setActive(false);
    // The original is both the model for copies and the first free board. There is one pool for
    // each size, so a second board of the same size in listAds would replace the first one's pool.
    pools[board->adType] = {board, {board}, {}};
  }
}
BaseAdCanvasObject* BaseAdCanvas::genAd(AdCanvasSize size, const AdPlace& place) {
  auto found = pools.find(size);
  if (found == pools.end() || found->second.use.size() >= kMost) return nullptr;
  auto& [original, free, use] = found->second;
  Ref<BaseAdCanvasObject> board;
  // Copies are made only when no board is free, and need initAds of their own, since press
  // compares their adCanvasHelper with the provider.
  if (free.empty()) {
    board = instantiate(*original->object, original->object->parent()).get<BaseAdCanvasObject>();
    board->initAds(*this);
  } else {
    // A board whose ad is loaded goes first; otherwise the first free one is taken.
    auto loaded = std::find_if(free.begin(), free.end(), [](auto& each) { return each->isLoaded(); });
    if (loaded == free.end()) loaded = free.begin();
    board = *loaded;
    free.erase(loaded);
  }
  use.push_back(board);
  board->place(place);
  return board.get();
}
void BaseAdCanvas::freeAd(BaseAdCanvasObject& board) {
  Pool& pool = pools[board.adType];
  // A board that isn't in use ends here, so freeing it twice can't put it into the free list
  // twice.
  if (!std::erase(pool.use, Ref(&board))) return;
  pool.free.push_back(&board);
  board.object->setActive(false);
}
void BaseAdCanvas::freeAll() {
  // used() returns a list of its own, so freeAd may take boards out of the pools during the loop.
  for (BaseAdCanvasObject* board : used()) freeAd(*board);
}
std::vector<BaseAdCanvasObject*> BaseAdCanvas::used() const {
  std::vector<BaseAdCanvasObject*> all;
  for (auto& [size, pool] : pools)
    for (Ref<BaseAdCanvasObject> board : pool.use) all.push_back(board.get());
  return all;
}

// --- taps --------------------------------------------------------------------------------------------------------------------------------
// A short one in one place, where nothing of the screen lies over the board.
void BaseAdCanvas::onFrame(float) {
  constexpr float kStill = 10;        // pixels
  constexpr int64_t kLongest = 2000;  // milliseconds
  const Pointer* pointer = input().pointer();
  if (!pointer || !AdCanvasHelper::Instance()->isEnableClick) return;
  if (pointer->pressed) press(pointer->at);
  if (!pointer->released || !pressed) return;
  vec2 way = glm::abs(pointer->at - posClick);
  // The larger of the two distances counts: 6 and 9 pixels pass, 11 in one direction doesn't.
  if (std::max(way.x, way.y) > kStill || SdkUtil::CurrentTimeMilis() - tClickDown > kLongest) return;
  BaseAdInfo* picture = pressed->infoOf(*pictureClick);
  // The press may have hit the frame, which is no picture; the first picture then stands for the
  // board, so a board that can be tapped needs at least one.
  onTap(*pressed, picture ? *picture : pressed->listAdInfo.at(0));
}
void BaseAdCanvas::press(vec2 at) {
  const AdCanvasHelper& helper = *AdCanvasHelper::Instance();
  posClick = at;
  // Cleared before any test, so that a press that is turned down leaves nothing for the release to
  // act on.
  pressed = nullptr;
  // The ignore text is searched for the element's name, not split: with "JoystickPanel", both
  // "Joystick" and "Panel" let the tap through.
  for (Object* element : elementsAt(at))
    if (helper.nameUiObIgnore.find(element->name) == std::string::npos) return;
  Camera* camera = helper.mainCam ? helper.mainCam.get() : Camera::main();
  Object* hit = camera ? camera->objectAt(at, layerMask({"Default", "AdCanvasLayer"})) : nullptr;
  // Distance is measured along z alone. With a reach of 50, a board 60 ahead is out of reach,
  // while one 40 ahead counts however far it lies to the side.
  if (!hit || std::abs(hit->position3().z - camera->object->position3().z) > helper.lenghtRayClick) return;
  pressed = hit->getInParents<BaseAdCanvasObject>();
  // Every provider sees the same press; each keeps it only for its own boards, so one tap isn't
  // answered by several.
  if (pressed && pressed->adCanvasHelper != this) pressed = nullptr;
  pictureClick = hit;
  tClickDown = SdkUtil::CurrentTimeMilis();
}
void BaseAdCanvas::onTap(BaseAdCanvasObject& board, BaseAdInfo& picture) {
  GameHelper* device = GameHelper::Instance();
  if (!device || !picture.isLoadDefault || board.link().empty()) return;
  onClick("Board_onclick", 1);
  device->gotoLink(board.link());
}
void BaseAdCanvas::onClick(const char* event, int bit) {
  constexpr float kUntilItOpens = 3.5f;
  FIRhelper::logEvent(event);
  // The event is logged either way; the bit decides only whether leaveForAd is called. A value of
  // 255 includes bit 1, 254 doesn't.
  if (GameHelper* device = GameHelper::Instance(); device && (clicks & bit)) device->leaveForAd(kUntilItOpens);
}
