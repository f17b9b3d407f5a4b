/*
 * Gives boards in the game world their ads by asking the providers in turn until one has a board.
 * One instance holds the providers by type, and the static calls made by levels mostly go through
 * it and do nothing while there is none. Orders, video turns and default pictures are read from
 * saved texts, at first those of an earlier run; when remote values arrive, parseRemote overwrites
 * the texts and builds the lists anew.
 */
#include "ads/inworld/ad_canvas_helper.h"

#include "ads/inworld/turns.h"
#include "base/saved.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/template.h"
#include "sdk/ad_settings.h"
#include "sdk/downloads.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/remote_config.h"
#include "sdk/sdk_util.h"

COMPONENT(AdCanvasHelper, Component, useMyDefault, textureDefault, listAdRes)

namespace {
Ref<AdCanvasHelper> instance;
const Saved<int> isOn{"cf_adcanvas_enable", 1, remoteStrict}, emptySeen{"cf_adcanvas_alshow", 1, remoteStrict},
    nextDefault{"adcanvas_6x5_idx", 0};
const Saved<std::string> order{"cf_list_adcanvas", "0,1,0"}, video{"cf_adcanvas_video", "3,0,1"}, defaults{"adcanvas_v1_6x5", ""};
}  // namespace

AdCanvasHelper* AdCanvasHelper::Instance() { return instance.get(); }

void AdCanvasHelper::onCreate() {
  // A second helper removes its own object and leaves before it registers providers or listens to
  // anything, so the first stays the only one.
  if (instance) return ::destroy(*object);
  instance = this;
  for (Ref<BaseAdCanvas> provider : listAdRes) listAdUse.emplace(int(provider->TypeAdCanvas), provider);
  configDefault();
  GameHelper::CBRequestGDPR.listen(*this, [this](int state, const std::string& consent) { onShowCmp(state, consent); });
  FIRhelper::OnParseGameKeys.listen(*this, [this] { parseRemote(); });
}
void AdCanvasHelper::onStart() {
  initListAdcanvas(order);
  initListVideo(video);
  isDeviceStrong = SdkUtil::isDevicesStrong();
}

// --- whose turn it is --------------------------------------------------------------------------------------------------------------------
void AdCanvasHelper::initListAdcanvas(const std::string& text) {
  std::vector<int> there;
  for (Ref<BaseAdCanvas> provider : listAdRes) there.push_back(int(provider->TypeAdCanvas));
  // When switched off the list stays empty, and genAd then returns null at once.
  ListTypeAdUse = isOn == 1 ? turnsOf(text, there) : std::vector<int>();
}
void AdCanvasHelper::initListVideo(const std::string& text) {
  listVideo.clear();
  // Pieces that aren't whole numbers are skipped, so a broken text gives a shorter list or an
  // empty one, which means no videos.
  for (const std::string& piece : pieces(text, ','))
    if (auto number = wholeNumber(piece)) listVideo.push_back(*number);
}
BaseAdCanvasObject* AdCanvasHelper::genAd(AdCanvasSize size, const AdPlace& place, int typeExcluse) {
  if (isOn != 1 || ListTypeAdUse.empty()) return nullptr;
  // Each provider gets about one try, though the list may name it more than once: two providers
  // and the list 0,1,0 give 2 tries within 6 turns. The limit on turns ends the loop when the list
  // holds nothing but the excluded type.
  size_t tries = listAdUse.size(), turns = ListTypeAdUse.size() * tries;  // those of who is left out cost no try
  for (; tries > 0 && turns > 0; --turns) {
    int type = nextOf(ListTypeAdUse, idxListUse);
    if (type == typeExcluse) continue;
    --tries;
    if (auto* board = listAdUse[type]->genAd(withVideo(type, size), place)) return board;
  }
  return nullptr;
}
AdCanvasSize AdCanvasHelper::withVideo(int type, AdCanvasSize size) {
  // The order of the checks matters: idxVideo moves on only for boards that could be a video. Of
  // the list 3,0,1 only the entry 1 makes one; the others keep the size.
  if (size != AdCanvasSize::Size6x5 || type == int(AdCanvasType::Bidstack) || !isDeviceStrong || listVideo.empty()) return size;
  return nextOf(listVideo, idxVideo) == 1 ? AdCanvasSize::Size4x3Video : size;
}

// --- for levels --------------------------------------------------------------------------------------------------------------------------
BaseAdCanvasObject* AdCanvasHelper::GenAd(AdCanvasSize size, const AdPlace& place, int typeExcluse) {
  return instance ? instance->genAd(size, place, typeExcluse) : nullptr;
}
void AdCanvasHelper::OnChangeCamera(Camera* camera) {
  if (!instance) return;
  instance->mainCam = camera;
  for (auto& [type, provider] : instance->listAdUse) provider->onChangeCamera(camera);
}
void AdCanvasHelper::InitClick(bool isClick, float lenghtRay, const std::string& nameUiIgnore) {
  if (!instance) return;
  // The providers' own setting has the last word: with clicks at 0 a level can't turn them on, and
  // the ray's length and the ignored name stay as they were.
  instance->isEnableClick = isClick && BaseAdCanvas::clicks > 0;
  if (BaseAdCanvas::clicks > 0) instance->lenghtRayClick = lenghtRay;
  if (instance->isEnableClick) instance->nameUiObIgnore = nameUiIgnore;
}
// Goes to the provider the board itself points to, so it works without the instance.
void AdCanvasHelper::FreeAd(BaseAdCanvasObject& board) { board.adCanvasHelper->freeAd(board); }
void AdCanvasHelper::FreeAll() {
  if (!instance) return;
  for (auto& [type, provider] : instance->listAdUse) provider->freeAll();
}

// --- pictures of ours --------------------------------------------------------------------------------------------------------------------
void AdCanvasHelper::configDefault() {
  default6x5.clear();
  // Entries are parted by #, pictures by commas, and a link follows a semicolon. "a,b;c#d" gives
  // one entry with two pictures and the link c, and one with the picture d and no link.
  for (const std::string& text : defaults.get().empty() ? std::vector<std::string>() : allPieces(defaults.get(), '#')) {
    std::vector<std::string> parts = allPieces(text, ';');
    auto entry = std::make_shared<TTAdCanvas>();
    entry->urlImgs = allPieces(parts[0], ',');
    // One empty place for each address, so getTTDefault can ask for the first before anything is
    // loaded.
    entry->textures.resize(entry->urlImgs.size());
    if (parts.size() == 2) entry->urlStore = parts[1];
    default6x5.push_back(entry);
  }
  cf_adcanvas_alshow = default6x5.empty() ? 0 : emptySeen;
}
std::shared_ptr<TTAdCanvas> AdCanvasHelper::getTTDefault(AdCanvasSize size, std::function<void(std::shared_ptr<TTAdCanvas>)> done) {
  if (size != AdCanvasSize::Size6x5 || default6x5.empty()) return nullptr;
  // The index outlives the run while the list may have become shorter: a saved 5 with three
  // entries starts again at 0 and saves 1.
  size_t index = size_t(std::max(0, nextDefault.get()));
  if (index >= default6x5.size()) index = 0;
  nextDefault = int((index + 1) % default6x5.size());
  std::shared_ptr<TTAdCanvas> entry = default6x5[index];
  // A picture already here calls done before this returns, otherwise done comes after loading. The
  // callback shares the entry, so it stays alive even if configDefault clears the list meanwhile.
  if (entry->textures[0])
    done(entry);
  else
    ImageLoader::loadImageTexture(entry->urlImgs[0], [entry, done = std::move(done)](Picture picture) {
      entry->textures[0] = picture;
      done(entry);
    });
  return entry;
}

// --- what others tell --------------------------------------------------------------------------------------------------------------------
void AdCanvasHelper::onShowCmp(int state, const std::string& consent) {
  constexpr size_t kShortest = 6;
  // A consent text under six characters is neither kept nor passed on. State 0 has no text and
  // only tells the providers that the form is shown.
  if (state == 1 && consent.size() >= kShortest) adKept::consent = consent;
  for (auto& [type, provider] : listAdUse)
    if (state == 0)
      provider->onShowCmpNative();
    else if (state == 1 && consent.size() >= kShortest)
      provider->onCMPOK(consent);
}
void AdCanvasHelper::parseRemote() {
  if (std::string text = remoteValues().text("adcanvas_df_v1_android"); !text.empty()) {
    constexpr size_t kShortestLink = 6;
    Json all = parseJson(text);
    if (all.contains("6x5")) {
      std::string joined;
      for (const Json& entry : all["6x5"]) {
        std::string link = entry.value("link", "");
        // Written in the form configDefault reads. A link under six characters is left out with
        // its semicolon, so the entry has no store link.
        joined += (joined.empty() ? "" : "#") + entry.at("img").get<std::string>() + (link.size() >= kShortestLink ? ";" + link : "");
      }
      logInfo("trokit: fir adcanvas get cf5=" + joined);
      saved::write(defaults.key, joined);
    }
    // Must follow the write, as it reads the saved text. If the remote text has no 6x5 part, the
    // earlier pictures stay.
    configDefault();
  }
  copyRemoteText("adcanvas_cf_list_show_and", order.key);
  copyRemoteText("adcanvas_cf_listvideo_and", video.key);
  // Both lists are built after the texts were copied, so the new orders hold from the next board
  // on.
  initListAdcanvas(order);
  initListVideo(video);
}
