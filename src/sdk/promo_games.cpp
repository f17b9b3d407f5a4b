/*
 * Chooses which other games to advertise and remembers which of them the player has tapped.
 * parserPromo takes the catalogue from the remote config and stores it; the getters read it back
 * from there at each new choice. Two rotations run side by side, one for the ordinary promotion
 * and one for native ads, each with its held game, its saved successor and its own record of taps.
 * A tap is recorded first, then the rotation moves on if that game was the held one, and last the
 * game's page opens.
 */
#include "sdk/promo_games.h"

#include "base/pieces.h"
#include "base/saved.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "sdk/attribution.h"
#include "sdk/downloads.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "sdk/promo_views.h"
#include "sdk/remote_config.h"
#include "sdk/sdk_manager.h"
#include "sdk/sdk_util.h"

using Games = std::vector<PromoGameOb>;
using promoGames::Pick;

namespace {
const Saved<int> version{"mem_ver_gamepromo", 0}, listStart{"mem_idx_promo_ed", 0};
const Saved<std::string> catalogue{"cf_game_promo", ""};
const Saved<std::string> clicks{"mem_game_promo_click", ""}, nativeClicks{"mem_game_ntpromo_click", ""};  // ";package,time" each
const Saved<std::string> next{"mem_game_will_promo", ""}, nextNative{"mem_game_will_ntpromo", ""};        // packages

// The games held during this run. begin() empties them, while the saved values above outlast a
// restart.
Pick gamePromoCurr, gameNtPromoCurr;
int64_t tMemPromo4Native = -1;  // when the first native ad asked

constexpr size_t kNoPicture = 3, kNoLink = 10;  // texts up to so long are none

// --- the catalogue -----------------------------------------------------------------------------------------------------------------------
std::string textOf(const Json& value) { return value.is_null() ? "" : value.get<std::string>(); }
// The two pictures may be missing, but the other fields have to be there, if only as null. A
// missing one throws, which storedGames catches and parserPromo passes on to its caller.
PromoGameOb getGameObFromData(const Json& data) {
  return {.name = textOf(data.at("name")),
          .pkg = textOf(data.at("pkg")),
          .appid = textOf(data.at("appid")),
          .icons = textOf(data.at("icon")),
          .imgH = data.contains("ad_h") ? textOf(data["ad_h"]) : "",
          .imgV = data.contains("ad_v") ? textOf(data["ad_v"]) : "",
          .link = textOf(data.at("link")),
          .des = textOf(data.at("des"))};
}
Games gamesIn(const Json& document) {
  Games games;
  if (document.contains("games"))
    for (const Json& data : document["games"]) games.push_back(getGameObFromData(data));
  return games;
}
Games storedGames() {
  Json document = parseJson(catalogue.get());
  try {
    return document.is_object() ? gamesIn(document) : Games();
  } catch (const std::exception& e) {
    logWarning(std::string("trokit: the stored catalogue of other games: ") + e.what());
    return {};
  }
}
void store(const Games& games) {
  Json list = Json::array();
  for (const PromoGameOb& game : games) {
    Json data = {{"name", game.name}, {"pkg", game.pkg}, {"appid", game.appid}, {"icon", game.icons}, {"link", game.link}};
    // Left out when too short, so such a picture reads back as an empty text, which is all that
    // getGame4Native tests for.
    if (game.imgH.size() > kNoPicture) data["ad_h"] = game.imgH;
    if (game.imgV.size() > kNoPicture) data["ad_v"] = game.imgV;
    data["des"] = game.des;
    list.push_back(std::move(data));
  }
  catalogue = Json{{"games", std::move(list)}}.dump();
}
size_t placeOf(const Games& games, const std::string& pkg) {
  return std::find_if(games.begin(), games.end(), [&](const PromoGameOb& game) { return game.pkg == pkg; }) - games.begin();
}

// The first one that fits, beginning with that package; their number when none does.
size_t firstFrom(const Games& games, const std::string& pkg, const std::function<bool(const PromoGameOb&)>& fits) {
  // An unknown package gives the list's size, which the remainder below turns into 0. With three
  // games, starting at the last visits 2, 0, 1; an unknown start visits 0, 1, 2.
  size_t start = placeOf(games, pkg);
  for (size_t i = 0; i < games.size(); ++i)
    if (size_t at = (start + i) % games.size(); fits(games[at])) return at;
  return games.size();
}

bool isClicked(const PromoGameOb& game, const std::string& clicks) {
  // The semicolon put in front lets the first entry match too. Together with the comma it keeps
  // "com.a" from being found in "com.ab" or in "org.com.a".
  return (";" + clicks).find(";" + game.pkg + ",") != std::string::npos;
}
bool hasIcon(const PromoGameOb& game) { return ImageLoader::isCached(game.getImg(0)); }

void downLoadIconPromoGame(const Games& games, size_t from) {  // so that they are there when their turn comes
  constexpr size_t kAhead = 5;
  for (size_t i = 0; i < std::min(kAhead, games.size()); ++i)
    if (const PromoGameOb& game = games[(from + i) % games.size()]; !hasIcon(game)) ImageLoader::loadImageTexture(game.getImg(0));
}

void click(const Saved<std::string>& clicks, const PromoGameOb& game, const char* event) {
  // Uses the same local clock that checkOvertimePromoClick compares with. The parameter hides the
  // global of the same name, so this serves both records.
  clicks = clicks.get() + ";" + game.pkg + "," + std::to_string(GameHelper::CurrentTimeMilisReal());
  FIRhelper::logEvent(event);
  promoGames::report(game, true);
}
void open(const PromoGameOb& game) {
  GameHelper* device = GameHelper::Instance();
  if (!device) return;
  // A link of its own comes first, then the store if its address was set, and the popup when there
  // is neither.
  if (game.link.size() > kNoLink)
    device->gotoLink(game.link);
  else if (GameHelper::hasStore())
    device->gotoStore(game.pkg);
  else
    PromoGamePopup::show(game);
}

// Frees ordinary promotions a day after their tap, so that they can be chosen again: one tapped 25
// hours ago goes, one from 23 hours ago stays. Native taps don't expire here; getGame4Native
// clears them.
void checkOvertimePromoClick() {
  std::string kept;
  bool expired = false;
  for (const std::string& entry : pieces(clicks.get(), ';')) {
    std::vector<std::string> parts = allPieces(entry, ',');
    if (parts.size() != 2) continue;
    if (GameHelper::CurrentTimeMilisReal() - std::strtoll(parts[1].c_str(), nullptr, 10) > kDay)
      expired = true;
    else
      kept += (kept.empty() ? "" : ";") + entry;
  }
  // Written only when something expired; until then malformed entries stay in the record as well.
  if (expired) clicks = kept;
}
}  // namespace

std::vector<std::string> PromoGameOb::listImgs() const { return icons.empty() ? std::vector<std::string>() : allPieces(icons, ','); }
std::string PromoGameOb::getImg(size_t index) const {
  std::vector<std::string> all = listImgs();
  return index < all.size() ? all[index] : "";
}

void promoGames::begin() {
  gamePromoCurr = gameNtPromoCurr = {};
  tMemPromo4Native = -1;
  checkOvertimePromoClick();
}

void promoGames::parserPromo() {
  std::string text = FIRhelper::FirConfigGet("cf_game_promo_android", std::string());
  if (text.empty()) return;
  logInfo("trokit: fir cf_game_promo");
  Json document = parseJson(text);
  if (!document.is_object()) throw std::runtime_error("cf_game_promo_android is no JSON object");
  int announced = document.contains("ver") ? remoteInt(document["ver"]) : 0;
  // Read before anything is erased, so a broken entry throws while the old catalogue is still
  // whole.
  Games games = gamesIn(document);
  if (version < announced) {
    gamePromoCurr = {};
    version = announced;
    for (auto* memory : {&catalogue, &next, &nextNative}) *memory = std::string();
  }
  Games known = storedGames();
  // Without a higher version the list is replaced only if it brings an unknown package. With A and
  // B stored, a list of just A changes nothing, while B and C replace both. After a higher version
  // nothing is known, so any list with games is stored.
  if (std::all_of(games.begin(), games.end(), [&](const PromoGameOb& game) { return placeOf(known, game.pkg) < known.size(); })) return;
  store(games);
  nextGamePromo();
}

Pick promoGames::getGamePromo() {
  // The choice holds until nextGamePromo clears it, so repeated calls show the same game.
  if (gamePromoCurr) return gamePromoCurr;
  Games games = storedGames();
  std::string clicked = clicks;
  size_t picked = firstFrom(games, next, [&](const PromoGameOb& game) { return !isClicked(game, clicked); });
  if (picked == games.size()) return {};
  gamePromoCurr = games[picked];
  size_t after = picked;
  // Finds the successor that is still untapped: from A in A, B, C with B tapped, it passes B and
  // saves C. If no other is left, it comes back round to the picked game and stops.
  do after = (after + 1) % games.size();
  while (after != picked && isClicked(games[after], clicked));
  next = games[after].pkg;
  downLoadIconPromoGame(games, picked);
  return gamePromoCurr;
}
Pick promoGames::nextGamePromo() {
  gamePromoCurr = {};
  return getGamePromo();
}

Pick promoGames::getGameHasIcon() {
  Games games = storedGames();
  std::string clicked = clicks;
  std::erase_if(games, [](const PromoGameOb& game) { return !hasIcon(game); });
  auto fresh = std::find_if(games.begin(), games.end(), [&](const PromoGameOb& game) { return !isClicked(game, clicked); });
  // Prefers an untapped game but falls back to the first with a cached icon, tapped or not. The
  // held choice and its successor stay as they are.
  return fresh != games.end() ? Pick(*fresh) : games.empty() ? Pick() : Pick(games[0]);
}

// Those of the other list, which stand in lists only.
static Games withMoreGames(Games games) {
  SDKManager* sdk = SDKManager::Instance();
  for (const MoreGameOb& game : sdk ? sdk->listMoreGame : std::vector<MoreGameOb>())
    if (placeOf(games, game.gameId) == games.size())
      games.push_back({.name = game.gameName,
                       .pkg = game.gameId,
                       .appid = game.gameId,
                       .icons = game.icon,
                       .imgH = game.isStatic == 1 ? game.playAbleAds : "",
                       .imgV = "",
                       .link = game.linkStore,
                       .des = ""});
  return games;
}
Games promoGames::getListGamePromo(int num) {
  Games games = withMoreGames(storedGames()), list, tapped;
  std::string clicked = clicks;
  // A negative number counts as 0, and a saved start beyond the end of a catalogue that has shrunk
  // goes back to the first game.
  size_t most = size_t(std::max(0, num)), at = listStart >= 0 && size_t(listStart) < games.size() ? size_t(listStart) : 0;
  logInfo("trokit: fir getListGamePromo idxproed=" + std::to_string(at));
  // Visits each game at most once and sets the tapped ones aside, to fill up the list only if
  // untapped ones run short. With five untapped games and two wanted, the first call gives 0 and 1
  // and saves 2; the next gives 2 and 3.
  for (size_t visited = 0; visited < games.size() && list.size() < most; ++visited, at = (at + 1) % games.size())
    (isClicked(games[at], clicked) ? tapped : list).push_back(games[at]);
  listStart = int(at);
  for (size_t i = 0; i < tapped.size() && list.size() < most; ++i) list.push_back(tapped[i]);
  if (!list.empty()) downLoadIconPromoGame(games, placeOf(games, list.back().pkg));
  return list;
}

Pick promoGames::getGame4Native(MyAdNativeOrient orient) {
  constexpr int64_t kHeld = 10'000;
  int64_t now = SdkUtil::CurrentTimeMilis();
  if (tMemPromo4Native < 0) tMemPromo4Native = now;
  // For ten seconds after the first request since begin(), native ads get the same game.
  if (gameNtPromoCurr && now - tMemPromo4Native < kHeld) return gameNtPromoCurr;
  Games games = storedGames();
  if (games.empty()) return gameNtPromoCurr;

  auto picture = orient == MyAdNativeOrient::Horizontal ? &PromoGameOb::imgH : &PromoGameOb::imgV;
  std::string clicked = nativeClicks, wanted = nextNative;
  size_t picked = firstFrom(games, wanted, [&](const PromoGameOb& game) { return !(game.*picture).empty() && !isClicked(game, clicked); });
  if (picked == games.size()) {  // all were tapped: they begin anew
    // The same result also comes when no game has a picture of this shape. Then the second search
    // fails too, and the held game and its successor end up empty.
    nativeClicks = std::string();
    picked = firstFrom(games, "", [&](const PromoGameOb& game) { return !(game.*picture).empty(); });
  }
  gameNtPromoCurr = picked == games.size() ? Pick() : Pick(games[picked]);
  // Simply the next in the list, tapped or not, since firstFrom passes over unsuitable ones when
  // its turn comes.
  nextNative = gameNtPromoCurr ? games[(picked + 1) % games.size()].pkg : "";
  return gameNtPromoCurr;
}

void promoGames::onClickPromoGame(const PromoGameOb& game) {
  // Has to come before the next choice, which would otherwise take this game for untapped and
  // could pick it again.
  click(clicks, game, "click_promo");
  if (!gamePromoCurr || gamePromoCurr->name == game.name) nextGamePromo();
  open(game);
}
void promoGames::onclickNativePromo(const PromoGameOb& game) {
  click(nativeClicks, game, "click_promont");
  if (!gameNtPromoCurr || gameNtPromoCurr->name == game.name) {
    // Emptied first, or getGame4Native would hand back the tapped game while its ten seconds last.
    gameNtPromoCurr = {};
    getGame4Native(MyAdNativeOrient::Horizontal);
  }
  open(game);
}

void promoGames::report(const PromoGameOb& game, bool tapped) {
  attributionService().crossPromotion(tapped, game.appid, "cross_promo_campaign", {{"af_promo_appid", "com.quelmora.app"}});
}
