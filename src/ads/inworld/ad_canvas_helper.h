// Levels ask here for billboards in their landscape. Providers take turns in filling them, by an order that remote configuration may
// change. It stands on the root that stays for good; where there is none, as in many tests, nobody gets a board.
#pragma once
#include "ads/inworld/base_ad_canvas.h"
#include "engine/stage/camera.h"

struct TTAdCanvas {  // pictures of ours for one board, in turn
  std::vector<std::string> urlImgs;
  std::string urlStore;
  std::vector<Picture> textures;  // as far as they have come
};

class AdCanvasHelper : public Component {
 public:
  static AdCanvasHelper* Instance();

  static void OnChangeCamera(Camera* camera);
  // None: nobody has one, or billboards are off. typeExcluse: the number of a provider that isn't asked.
  static BaseAdCanvasObject* GenAd(AdCanvasSize size, const AdPlace& place, int typeExcluse = -1);
  // May boards be tapped, how far away, and which elements of the screen let taps through: those whose names are part of that text.
  static void InitClick(bool isClick, float lenghtRay, const std::string& nameUiIgnore);
  static void FreeAd(BaseAdCanvasObject& board);
  static void FreeAll();

  bool useMyDefault = true;
  Picture textureDefault;                    // for boards without an ad; none: these have pictures of their own
  std::vector<Ref<BaseAdCanvas>> listAdRes;  // in their order, each with a number of its own

  inline static int cf_adcanvas_alshow = 1;  // 1: boards without an ad are seen, too
  Ref<Camera> mainCam;
  bool isDeviceStrong = false, isEnableClick = false;
  float lenghtRayClick = 0;
  std::string nameUiObIgnore;

  void initListAdcanvas(const std::string& text);  // "0,1,0": who is asked in turn
  void initListVideo(const std::string& text);     // "3,0,1": 1 asks for a video board, on strong devices
  void configDefault();                            // pictures of ours, as stored
  // The next of ours for that size; none when there is none. Tells when its first picture is there, which may be at once.
  std::shared_ptr<TTAdCanvas> getTTDefault(AdCanvasSize size, std::function<void(std::shared_ptr<TTAdCanvas>)> done);

  void onCreate() override;
  void onStart() override;

 private:
  inline static Ref<AdCanvasHelper> instance;
  BaseAdCanvasObject* genAd(AdCanvasSize size, const AdPlace& place, int typeExcluse);
  AdCanvasSize withVideo(int type, AdCanvasSize size);
  void onShowCmp(int state, const std::string& consent);
  void parseRemote();

  std::map<int, Ref<BaseAdCanvas>> listAdUse;
  std::vector<int> ListTypeAdUse, listVideo;
  size_t idxListUse = 0, idxVideo = 0;  // go on from level to level
  std::vector<std::shared_ptr<TTAdCanvas>> default6x5;
};
