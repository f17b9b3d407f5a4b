// The player's guild: who he is in it, what he does there, and what the server says to it. Its roles, sizes and points are decided there.
#pragma once
#include "base/saved.h"
#include "engine/core/event.h"
#include "guild/guild_data.h"

// How something that a member asked for went.
enum class GuildAnswer {
  done,
  refused,  // he may not; his role is known again
  gone,     // of the player: he is in no guild any more. Of another one: that one isn't
  failed    // nobody answered: nothing changed
};

class GuildManager {
 public:
  using Done = std::function<void(GuildAnswer)>;

  inline static const Saved<std::string>& GuildId = ownGuild::id;  // none: he is in no guild
  static bool InGuild() { return !GuildId.get().empty(); }
  static EPermissionGuild PermissionInGuild();
  static const GuildData& myGuildData();
  inline static Event<> onMembership;  // joined, founded, left, thrown out

  // --- coming and going
  enum class JoinAnswer { joined, waits, refused, failed, asked };                                 // asked: a moment ago already
  static void RequestJoinGuild(const std::string& guildId, std::function<void(JoinAnswer)> done);  // none: any that takes him
  static bool hasAsked(const std::string& guildId);                                                // and waits for an answer
  static void requestAccepted(std::function<void(bool isHeard)> done = {});      // whether one that he asked has taken him
  enum class Founding { done, refused, unheard };                                // unheard: it may stand all the same
  static void CreateGuild(GuildData guild, std::function<void(Founding)> done);  // takes the gems once it stands
  static void LeaveGuild(Done done);
  static void refresh(std::function<void()> done = {});  // the whole record, every half minute at most
  inline static Event<> onTakenIn, onThrownOut;          // he learns of it

  // --- what members may do; the server has the last word
  static bool mayRemove(EPermissionGuild own, EPermissionGuild other) { return own > other && own >= EPermissionGuild::Elder; }
  static bool mayPromote(EPermissionGuild own, EPermissionGuild other) { return mayRemove(own, other); }
  static bool mayDemote(EPermissionGuild own, EPermissionGuild other) {
    return own > other && own >= EPermissionGuild::Coleader && other > EPermissionGuild::Member;
  }
  static void requestAsking(std::function<void()> done);                         // who asks to join now
  static void answerRequest(const std::string& userId, bool accept, Done done);  // none, to accept: all
  static void kick(const std::string& userId, Done done);
  static void promote(const std::string& userId, Done done);
  static void demote(const std::string& userId, Done done);
  static void PostGuildInfor(const GuildData& edited, Done done);  // name, looks, who may join
  static void PostNoti(const std::string& text, Done done);

  // --- lists, from the server or as they came last
  static const std::vector<GuildData>& listGuild();
  using Heard = std::function<void(bool isHeard)>;  // false: the server didn't answer
  static void requestListGuild(Heard done);
  static void requestNames();  // of all, for the search
  // An id or a whole name, in any case. None: the server didn't answer.
  static void search(const std::string& key, std::function<void(const std::optional<std::vector<GuildData>>&)> done);
  static const std::vector<GuildData>& rankByDameAttackBoss();
  static void requestRank(std::function<void()> done);

  // --- points and damage. What couldn't be sent goes with the next
  static void PostLevelPoint(int points);
  static void PostDameAttackGuildBossInDay(int damage);
  inline static const Saved<int>& DameAttackGuildBoss = ownGuild::bossDamage;  // the player's, today
  static Saved<int> turnsLeft();                                               // against the boss, today

  // --- tech, prayers, achievements
  inline static const SavedEach<int> techLevel{"level_guild_tech*", 0, travels};  // by EGuildTechType
  static int levelsToUnlock(EGuildTechType type);                                 // of all research together, still; 0: it is open
  inline static const Saved<int> freeRefreshes{"count_free_refresh_level_guild_tech", 1, travels};
  inline static const SavedEach<int> prayersByKey{"count_pray_*", 0, travels};
  static Saved<int> prayers(EGuildPrayType type, bool byFilm) { return prayersByKey((byFilm ? "ads" : "") + std::to_string(int(type))); }
  static int achievementPoints(ETypeArchievementGuild type);
  inline static const SavedEach<int> achievementClaims{"can_claim_archievement_guild*", 0, travels};  // by step and type
  static Saved<int> achievementClaim(ETypeArchievementGuild type, int step) { return achievementClaims(step, type); }

  static std::vector<int> GetListBossInday();  // positions in bosses(); none without the guilds' event
  static void beginFight();                    // takes one of today's turns
  static Gifts GetDailyGiftAttackBoss(int damage);
};

const char* keyOf(EPermissionGuild role);
const char* keyOf(EGuildVerification mode);
