// Raids: the island that the player builds, whom he attacks, and who attacks him. What concerns the battle lies in raid().
#pragma once
#include "base/singleton.h"
#include "engine/core/routine.h"
#include "island/islands.h"

struct Building {  // what a build brought. All of it is saved before anything is shown
  BuildState from;
  int toRepair = 0, points = 0;
  Gifts lastChest;  // of the islands that were finished
};

class MGPvP : public Singleton<MGPvP> {
 public:
  static constexpr int MAX_PROGRESS_FIXED = 600;  // what raids can take from a house, at most
  static constexpr int MAX_SHIELDS = 3;
  static constexpr int kRaidsLearnt = 2;  // steps of StepTutorialPP: a house was chosen, and another one built

  inline static const Saved<int>& IslandId = DataManager::IslandId;
  inline static const Saved<int> IslandProgress{"island_progress", 0, travels}, StarAmount{"start_amount", 0, travels},
      PointIsland{"point_island", 0, travels},  // earned, and not built yet
      ShieldAmount{"shield_amount", 0, travels}, ProgressIslandToFix{"progress_island_fix", MAX_PROGRESS_FIXED, travels},
      PointsToRepair{"points_to_repair", 0, travels},  // that raids took, and that aren't built again: the house smokes
      StepTutorialPP{"step_tutorial_pp", 0, travels};
  inline static const Saved<bool> HasOtherAttack{"has_other_attack", false, travels};  // since the player looked last

  void onCreate() override;
  void onStart() override;
  void onDestroy() override;

  // --- the own island
  static BuildState built() { return {IslandId, IslandProgress, StarAmount}; }
  static Building SetupToBuild(int points = PointIsland);  // spends them
  static float GetIslandStatsBonus(float value, EStats type) { return GetValueStats(type) * value; }
  static float GetValueStats(EStats type);

  static bool CheckUnlockIdleChest(const BuildState& island = built());
  struct IdleChest {
    int64_t elapsed = 0;  // milliseconds, two days at most
    float bonus = 0;
    struct Content {
      float perMinute = 0;
      int now = 0, most = 0;
    };
    Content gold = {}, gem = {}, point = {};
    bool ready() const;
  };
  static IdleChest idleChest();
  static bool claimIdleChest();

  // --- a raid
  enum class ERequestState { NOT_REQUEST, ERROR, SUCCESS } requestState{};
  DataUser currentUserAttack;
  bool isFakeData = false;  // he was made on the device: nothing is posted
  int statusResult = 0;     // 0 lost, 1 won, 2 won against a shield
  struct Before {           // as it was when the raid began; its result is shown from here on
    BuildState island;
    int toRepair = 0;
    bool hasUnLockIdleChest = false;
  } before;
  Gifts unseenChest;  // of an island that he finished in a raid's result: the island shows it

  void Play(const DataUser* userAttack = nullptr);  // a revenge on him, or a search; then the search screen shows
  void searchAnother();                             // somebody else than last time, and easier to beat than whoever has won
  void playAgain();                                 // against the same one; who has won three times in a row makes room for somebody easier
  void keep();           // whom the search has found stays until he is beaten, or the player looks for another one
  bool hasLost() const;  // against him
  void meetAnyone();
  void GetFakeUser();  // when nobody was found
  void over(bool isWin);

  // --- raids by others, and the ranking. The answer says how it went; the lists are read from their files
  enum class Asked { failed, done, tooSoon };
  void RequestAttackHistory(std::function<void(Asked)> callback = {});
  void RequestRanking(std::function<void(Asked)> callback = {});
  static std::vector<DataUser> LoadCacheAttackHistory();
  static std::vector<DataUser> LoadCacheRanking();
  static DataUser joinRanking(std::vector<DataUser>& ranking);  // the player, with his place in it now
  static bool CheckUserHasAttack(const std::string& userId);    // none was there within the hour
  static void learn(const std::vector<DataUser>& attackers);    // what they took
  static void SaveDataUser(std::function<void(bool saved)> callback = {});

 private:
  void begin(bool isRevenge);
  void meet(const DataUser& user, bool made);
  void SearchOtherUser();
  void keepFromMap();
  Routine getDataUser();
  Running searching;
  bool isFound = false;  // an opponent for the next run
};
