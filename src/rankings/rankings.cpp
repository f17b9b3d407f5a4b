/*
 * Fetches the four rankings and keeps the last useful answer to each in a file of its own. A
 * request is answered from that file while it is fresh; otherwise the player's own scores are
 * sent, the ranking is asked for, and a filled answer replaces the file. Callers get only a yes or
 * no and read the list itself through known().
 */
#include "rankings/rankings.h"

#include "data/data_manager.h"
#include "server/single_ton_api.h"
#include "server/throttle.h"

RECORD(Infor, userId, name, country, power, level, highscore_survival, highscoreBoss)
RECORD(PlayerDataRank, top_global, top_country, status, data)

bool Infor::check() {
  // Scores are mended and only the id is refused: a power of -5 becomes 0 and a level too high
  // becomes MaxLevel, but an empty userId or one of 65 bytes gives false.
  makeLine(name, 14);
  makeLine(country, 7);  // "gb-eng", or "default"
  for (int* score : {&power, &level, &highscore_survival, &highscoreBoss}) *score = std::max(*score, 0);
  level = std::min(level, int(ConfigStats::MaxLevel));
  return !userId.empty() && userId.size() <= 64;
}
bool PlayerDataRank::check() {
  constexpr size_t kMost = 1000;
  // Cut before the entries are checked, so that an overlong answer costs no more than 1000 checks.
  data.resize(std::min(data.size(), kMost));
  return isSound(data);
}

namespace {
struct Ranking {
  const char *path, *file;
  // When the last filled answer came, not when the last question was sent.
  Saved<int64_t> asked;
};
}  // namespace
static const Ranking& of(EClickRankType type) {
  // Indexed by the number of the EClickRankType, so the rows must keep the order of that enum, and
  // a new kind needs a row here.
  static const Ranking all[] = {
      {"/api/tank/rankbylevel", "file_cache_rank_level.berty", {"last_time_get_rank_level", 0}},
      {"/api/tank/rankbypower", "file_cache_rank_power.asdf", {"last_time_get_rank_power", 0}},
      {"/api/tank/rankbyhighscore/ranksurvival", "file_cache_rank_survival.asdf", {"last_time_get_rank_survival", 0}},
      {"/api/rankbyhighscoreboss", "file_cache_rank_boss_mode.atsdf", {"last_time_get_rank_boss_mode", 0}}};
  return all[int(type)];
}

namespace {
class GetPlayerInfo : public SingleTonApi<GetPlayerInfo, PlayerDataRank> {
 public:
  void GetRank(EClickRankType type, CallBack callBack) {
    if (type == EClickRankType::RANK_BOSSMODE)
      GetRequest(of(type).path, {}, 10, std::move(callBack));
    else
      PostRequest(of(type).path, {{"page", "0"}, {"userid", GameRes::PlayerId()}, {"country", country()}}, 10, std::move(callBack));
  }
  void PushData() {
    int level = std::clamp(GameRes::GetLevel(Level_type::Normal), 0, int(ConfigStats::MaxLevel));
    PostRequest("/api/tank/savedata",
                {{"userid", GameRes::PlayerId()},
                 {"name", GameRes::PlayerName()},
                 {"level", std::to_string(level)},
                 {"platform", platform},
                 {"country", country()},
                 {"power", std::to_string(PlayerTank::SumPower())},
                 {"highscore_survival", std::to_string(DataManager::SurvivalHighScore)},
                 {"highscore_boss", std::to_string(DataManager::BossModeHighScore)}},
                10, {});
  }
};
}  // namespace

PlayerDataRank rankings::known(EClickRankType type) {
  auto ranking = S_BinaryU::LoadClassData<PlayerDataRank>(of(type).file);
  return ranking && isSound(*ranking) ? *ranking : PlayerDataRank();
}
void rankings::request(EClickRankType type, std::function<void(bool)> callBack) {
  if (!callBack) callBack = [](bool) {};
  // Both must hold: if the file is lost or unsound, the server is asked again even within the day.
  // The callback then runs before request() returns.
  if (isThrottled(of(type).asked, kDay) && !known(type).data.empty()) return callBack(true);
  static int64_t pushed = -1;  // in this frame: once will do for all that are asked for together
  // exchange gives the old value: of three requests in frame 500 the first finds another number
  // and pushes, the next two find 500 and don't.
  if (std::exchange(pushed, clocks().frames) != clocks().frames)
    GetPlayerInfo::Instance().PushData();  // so that the others see this player too
  GetPlayerInfo::Instance().GetRank(type, [type, callBack](const std::optional<PlayerDataRank>& came) {
    if (came && !came->data.empty()) {  // an empty one tells nothing: the last is better
      of(type).asked = clocks().utc;
      S_BinaryU::SaveClassData(*came, of(type).file);
    }
    // True for an empty answer as well, though nothing was saved and the next request will ask
    // again.
    callBack(came.has_value());
  });
}
