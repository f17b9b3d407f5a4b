// Billboards in a battle's landscape, and the providers that fill them. A provider keeps its boards for good: a level that ends gives them
// back, and the next one gets the same. Its template has one board of each size, of which all others are copies.
#pragma once
#include <map>

#include "base/saved.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/draw/picture.h"

class BaseAdCanvas;
class Camera;
class Sprite;
struct TTAdCanvas;

enum class AdCanvasType { GadsMe, AdVerty, Bidstack, Google };
enum class AdCanvasSize { Size6x5, Size_3f_6x5, Size32x5, Size4x3Video, Size300x600, Size960x540 };

// Where a board is wanted.
struct AdPlace {
  vec3 position{0, 0, 0};
  bool isDisableObj = false;     // without its poles and frame
  Ref<Object> target = nullptr;  // whom it faces and follows
  int stateLookat = 0;           // 1 faces it always, 2 once
  bool isFloowY = false;         // goes up and down with it
};

struct BaseAdInfo {            // a place for a picture on a board
  Ref<Sprite> mesh;            // the ad
  Ref<Sprite> defaultMesh;     // what is seen beside it, if anything
  bool isLoadDefault = false;  // shows a picture of ours
  bool isAdLoaded = false;
};

class BaseAdCanvasObject : public Component {
 public:
  AdCanvasSize adType = AdCanvasSize::Size6x5;
  std::vector<BaseAdInfo> listAdInfo;
  std::vector<Ref<Object>> listObBoard;  // poles, frame

  Ref<BaseAdCanvas> adCanvasHelper;

  virtual void initAds(BaseAdCanvas& provider);  // once, when it is made
  virtual bool isLoaded() const;
  virtual void place(const AdPlace& where);
  void showAds(bool shown);
  BaseAdInfo* infoOf(const Object& mesh);  // none: it isn't one of its pictures
  void setTextDefault();                   // the operator's pictures, where no ad has come
  std::string link() const;                // of these; may be empty

  void onFrame(float time) override;

 private:
  void setDefault(size_t info, Picture picture);
  Routine AniDefault();

  AdPlace placed;
  bool isShown = false;
  float yTagetOrigin = 0, preYtaget = 0, yWillSet = 0;  // the target's height, at first and last; how far it still has to go
  std::shared_ptr<TTAdCanvas> obTTDefault;
  bool isFilm = false;  // its pictures follow one another
};

class BaseAdCanvas : public Component {
 public:
  inline static const Saved<int> clicks{"cf_adcanvas_click", 255, remoteStrict};  // which boards may be tapped, a bit each

  AdCanvasType TypeAdCanvas = AdCanvasType::GadsMe;  // its number, for those who take turns
  std::vector<Ref<BaseAdCanvasObject>> listAds;      // one of each size

  virtual BaseAdCanvasObject* genAd(AdCanvasSize size, const AdPlace& place);  // none: it has nothing for there
  void freeAd(BaseAdCanvasObject& board);
  void freeAll();
  std::vector<BaseAdCanvasObject*> used() const;

  virtual void onChangeCamera(Camera*) {}
  virtual void onShowCmpNative() {}
  virtual void onCMPOK(const std::string&) {}  // the player's consent, as its text

  void onCreate() override;
  void onFrame(float) override;

 protected:
  virtual void onTap(BaseAdCanvasObject& board, BaseAdInfo& picture);
  // The player tapped a board. Whoever comes back from where it leads sees no ad for that: bit tells whether this provider's taps do so.
  void onClick(const char* event, int bit);

 private:
  static constexpr size_t kMost = 15;  // in use, of one size
  struct Pool {
    Ref<BaseAdCanvasObject> original;
    std::vector<Ref<BaseAdCanvasObject>> free, use;
  };
  std::map<AdCanvasSize, Pool> pools;

  void press(vec2 at);
  Ref<BaseAdCanvasObject> pressed;
  Ref<Object> pictureClick;  // or its frame
  vec2 posClick{0, 0};
  int64_t tClickDown = 0;
};
