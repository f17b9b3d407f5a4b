/*
 * Keeps the player's guild in step with the server: his copy of its record, his role, his open
 * requests and the points and damage not yet acknowledged. Questions go out through GuildCall, and
 * the answers change the copy, save it and then tell the caller; ofThisGuild() turns answers about
 * a guild he has left into failures. join() and leave() change id, role, copy and unsent counts
 * together. The copy must be filled, by myGuildData() or join(), before it is dereferenced.
 */
#include "guild/guild_manager.h"

#include <set>

#include "account/account.h"
#include "base/cache_file.h"
#include "base/cloud_save.h"
#include "base/data_changed.h"
#include "data/data_manager.h"
#include "data/records.h"
#include "engine/core/time.h"
#include "engine/core/utf8.h"
#include "events/event_manager.h"
#include "home/new_day.h"
#include "server/single_ton_api.h"
#include "server/throttle.h"

namespace {
constexpr int kPatience = 10;  // seconds
using Query = ApiManager::Query;

// Each kind of answer has one class; what is asked stands in the address.
template <class Answer>
class GuildCall : public SingleTonApi<GuildCall<Answer>, Answer> {
 public:
  void ask(const std::string& path, Query query, std::function<void(const std::optional<Answer>&)> done) {
    query.insert(query.begin(), {"userId", GameRes::PlayerId()});
    // The this-> is needed because the base class depends on the template parameter, and its
    // members aren't found by bare name.
    this->PostRequest("/api/tank/" + path, query, kPatience, std::move(done));
  }
  // Like ask(), but the guild travels as JSON in the body, for what is too much for an address.
  void send(const std::string& path, Query query, const GuildData& guild, std::function<void(const std::optional<Answer>&)> done) {
    query.insert(query.begin(), {"userId", GameRes::PlayerId()});
    this->PostJson("/api/tank/" + path, query, MasterHelper::JsonSerializeObject(guild), kPatience, std::move(done));
  }
};
GuildCall<GuildData>& guildCall() { return GuildCall<GuildData>::Instance(); }

// kList, kNames and kRank are also the keys under which list() holds what it has read.
constexpr const char *kMine = "file_cache_guild_data.vhfkjs", *kList = "file_cache_list_guild_data.ttcvd",
                     *kNames = "list_short_guild_data.asd", *kRank = "guild_rank_by_dame_attack_boss.lldt";
// Another name for the same saved value, not a copy: writing it changes ownGuild::role.
const Saved<int>& role = ownGuild::role;
// Grows across guilds and also outside of one; leaving doesn't clear it, since an achievement
// counts it.
const Saved<int> damageInTotal{"point_archievement_guild2", 0, travels};
// What the server hasn't counted yet. A part whose answer got lost may be counted already: it goes again as it was, under its number.
struct Unsent {
  // The name is the parameter in the query, the key the stem of the saved records. Members are
  // initialised in the order they are declared, so the key must stay above the values named after
  // it.
  std::string name, key;
  // The first includes the second: with 50 in all and a part of 30 under way, 20 are left once the
  // 30 are acknowledged. A part of 0 means that none is open.
  Saved<int> all{key, 0}, part{key + "_sent", 0};
  Saved<int64_t> number{key + "_number", 0};

  // The number stays, so that parts sent later still get a higher one.
  void drop() const { all = 0, part = 0; }
};
// post() refers to these by address until an answer comes, so they must live as long as the
// program.
const Unsent unsentPoints{"pointActivityInGuild", "temp_point_level_guild_claim"},
    unsentDamage{"dameAttackBoss", "temp_dame_attack_guild_boss"};
// Set before he asks: the game may end before an answer comes, and a guild that he founded is paid for when he learns of it.
const Saved<bool> waits{"can_wait_accept_join_guild", false}, owesFounding{"owes_founding_guild", false};
// When the last answer came, for the throttles in refresh() and requestListGuild().
const Saved<int64_t> lastGuild{"last_time_get_guild", 0}, lastList{"last_time_get_list_guild", 0};

// Empty until first needed, and then loaded by myGuildData().
std::optional<GuildData> mine;
std::map<std::string, int64_t> askedToJoin;  // by guild, when
bool isFounder = false;                      // his guild is so new that the server may not know it everywhere
}  // namespace

static const Query nowhere{{"country", ""}};  // guilds know no borders, but servers read it
template <class T>
static T load(const char* file) {
  // Without a readable file the caller gets an empty T, never a failure.
  auto known = S_BinaryU::LoadData<T>(file);
  if (known) isSound(*known);
  return known.value_or(T());
}
// Gives the copy that fits GuildId. When the id has changed from "a" to "b", the copy of "a" is
// given up and the file read; if that holds "a" as well, the result is an empty record. Its empty
// id tells callers that the guild is not known yet, and refresh() then asks without regard to the
// throttle.
const GuildData& GuildManager::myGuildData() {
  static std::string of;  // another one, once he has taken over his progress from elsewhere
  if (!mine || of != GuildId.get()) {
    of = GuildId;
    if (!mine || mine->id != of) mine = load<GuildData>(kMine);
    if (mine->id != of) mine = GuildData();
  }
  return *mine;
}
static void keep() {
  // As long as nothing was loaded nothing is written, so the file isn't replaced by an empty
  // record.
  if (mine) S_BinaryU::SaveData(*mine, kMine);
}
// The saved number is clamped to the enum, -1 for none up to 3 for the leader, so the cast always
// gives a named value.
EPermissionGuild GuildManager::PermissionInGuild() { return EPermissionGuild(std::clamp(int(role), -1, int(EPermissionGuild::Leader))); }
static constexpr const char* kTurnsLeft = "count_turn_attack_boss_guild_in_day";
static const CloudKeys guildRecord{kTurnsLeft};
// What is returned stands for the saved record, so that turnsLeft() -= 1 changes the record
// itself; it starts at the configured number of turns.
Saved<int> GuildManager::turnsLeft() { return {kTurnsLeft, ConfigStats::cfMaxTurnAttackBossGuildInDay}; }

const char* keyOf(EPermissionGuild role) {
  static constexpr const char* kKeys[] = {"member", "elder", "coleader", "leader"};
  // None is -1, which as size_t is larger than any index, so it gives an empty key like other
  // values out of range.
  return size_t(role) < std::size(kKeys) ? kKeys[size_t(role)] : "";
}
const char* keyOf(EGuildVerification mode) {
  static constexpr const char* kKeys[] = {"anyone_can_join", "unable_to_join", "verification_need"};
  return size_t(mode) < std::size(kKeys) ? kKeys[size_t(mode)] : "";
}

// --- coming and going --------------------------------------------------------------------------------------------------------------------
static void join(const GuildData& guild) {
  mine = guild;
  // The status belonged to the answer, not to the guild, so it isn't kept.
  mine->status = 0;
  keep();
  GuildManager::GuildId = guild.id;
  // Has to come before the founding is paid, which goes by the role. If he is missing from the
  // members, the old role stays.
  if (const DataUserInfor* me = guild.member(GameRes::PlayerId())) role = me->permissionInGuild;
  // Only a leader who still owes pays, and never more than he has: with a price of 200 and 120
  // gems left, 120 are taken.
  if (owesFounding && GuildManager::PermissionInGuild() == EPermissionGuild::Leader)
    DataManager::AddGem(-std::min(guildTables().priceCreateGuild, DataManager::GetGem()), 0, "create_guild", true);
  waits = owesFounding = false;
  askedToJoin.clear();
  // What was collected for a former guild must not be credited to this one.
  unsentPoints.drop(), unsentDamage.drop();
  // Told last, when id, role and copy already agree.
  GuildManager::onMembership();
}
using Guilds = std::vector<GuildData>;
// Reads a file on first use and then answers from memory. Entries of a std::map don't move, so the
// reference survives the loading of other lists, though take() may replace what it holds.
static Guilds& list(const char* file) {
  static std::map<std::string, std::optional<Guilds>> all;
  auto& known = all[file];
  if (!known) known = load<Guilds>(file);
  return *known;
}
static void leave() {
  // Makes a second call harmless, as several answers may report the same loss.
  if (!GuildManager::InGuild()) return;
  Guilds& known = list(kList);
  // Takes him out of his guild in the cached list too, and drops the guild if nobody is left. This
  // compares with GuildId, so it must run before the id is cleared below.
  std::erase_if(known, [](GuildData& guild) {
    if (guild.id != GuildManager::GuildId.get()) return false;
    std::erase_if(guild.members, [](const DataUserInfor& user) { return user.userId == GameRes::PlayerId(); });
    return guild.members.empty();
  });
  S_BinaryU::SaveData(known, kList);
  mine = GuildData();
  keep();
  GuildManager::GuildId = std::string();
  role = int(EPermissionGuild::None);
  unsentPoints.drop(), unsentDamage.drop();
  isFounder = false;
  GuildManager::onMembership();
}
// Translates an answer and carries out a joining. Status 1 with an id joins, -1 means that the
// request is still open, and anything else is a refusal, which forgets the guilds he asked. A lost
// answer changes nothing.
static GuildManager::JoinAnswer taken(const std::optional<GuildData>& reply) {
  using J = GuildManager::JoinAnswer;
  if (!reply) return J::failed;
  if (reply->status == 1 && !reply->id.empty()) return join(*reply), J::joined;
  if (reply->status == -1) return J::waits;
  askedToJoin.clear();
  return J::refused;
}
// Who has only just reached the level that a guild asks for is refused until the server knows: then it is asked again.
static void askToJoin(const std::string& guildId, bool isKnown, std::function<void(GuildManager::JoinAnswer)> done) {
  // There are at most two rounds: a first refusal sends his record and asks again with isKnown
  // set, and the second answer counts, whatever it is.
  guildCall().ask("requestjoinguild", {nowhere[0], {"guildId", guildId}}, [=](const std::optional<GuildData>& reply) {
    using J = GuildManager::JoinAnswer;
    // He may have got into a guild while this was under way; joining again would overwrite it.
    if (GuildManager::InGuild()) return done(J::refused);
    J answer = taken(reply);
    if (answer == J::refused && !isKnown) return account::postDataUser(false, [=](account::Answer) { askToJoin(guildId, true, done); });
    if (answer == J::waits) askedToJoin[guildId] = clocks().utc, waits = true;  // an older question may have been refused meanwhile
    dataChanged();
    done(answer);
  });
}
void GuildManager::RequestJoinGuild(const std::string& guildId, std::function<void(JoinAnswer)> done) {
  constexpr int64_t kEach = 60'000;
  if (InGuild()) return done(JoinAnswer::refused);
  auto before = askedToJoin.find(guildId);
  // The same guild can be asked once a minute while its answer is open; other guilds are not held
  // up, and an empty id is never throttled.
  if (!guildId.empty() && before != askedToJoin.end() && isThrottled(before->second, kEach)) return done(JoinAnswer::asked);
  waits = true;
  askToJoin(guildId, false, std::move(done));
}
bool GuildManager::hasAsked(const std::string& guildId) { return askedToJoin.contains(guildId); }
// Asks whether an open request was granted. The caller learns whether the server was heard, not
// what it said; for that he looks at InGuild(). With nothing open it reports true without asking.
void GuildManager::requestAccepted(Heard done) {
  auto ended = [done](bool isHeard) {
    if (done) done(isHeard);
  };
  if (!waits || InGuild()) return ended(true);
  guildCall().ask("getacceptjoinguild", nowhere, [=](const std::optional<GuildData>& reply) {
    // If he has joined meanwhile, the answer is treated as failed, so that taken() doesn't touch
    // the new membership.
    JoinAnswer answer = reply && !InGuild() ? taken(reply) : JoinAnswer::failed;
    // A lost or undecided answer leaves the flag set, and the next call asks again.
    if (answer == JoinAnswer::refused) waits = false;  // by all that he asked
    // A leader founded the guild himself, so nobody took him in.
    if (answer == JoinAnswer::joined && PermissionInGuild() != EPermissionGuild::Leader) onTakenIn();
    ended(reply.has_value());
  });
}
// It comes as bare text, and so does what a hotel's network answers for everybody.
static bool isId(const std::string& text) {
  // The "-1" is ruled out by name, since its letters would pass. Spaces and angle brackets don't,
  // which stops a web page. The letters are unsigned because std::isalnum is undefined for
  // negative values.
  constexpr size_t kLongest = 64;
  auto fits = [](unsigned char letter) { return std::isalnum(letter) || letter == '-' || letter == '_'; };
  return !text.empty() && text != "-1" && text.size() <= kLongest && std::ranges::all_of(text, fits);
}
void GuildManager::CreateGuild(GuildData guild, std::function<void(Founding)> done) {
  // The gems must be there now, but they are taken in join(), once the guild stands.
  if (InGuild() || DataManager::GetGem() < guildTables().priceCreateGuild) return done(Founding::refused);
  guild.createTime = clocks().utc;
  DataUserInfor me = DataUserInfor::ofPlayer();
  me.permissionInGuild = int(EPermissionGuild::Leader);
  // The founder is entered as leader, because join() finds his role in this list and charges him
  // by it.
  guild.members = {me};
  waits = owesFounding = true;
  GuildCall<std::string>::Instance().send("createguild", nowhere, guild, [=](const std::optional<std::string>& id) mutable {
    if (id && isId(*id) && !InGuild()) {
      guild.id = guild.members[0].guildId = *id;
      join(guild);
      // Lets the next refresh() skip its question once; a server that doesn't know the guild yet
      // would seem to have thrown him out.
      isFounder = true;
      lastGuild = clocks().utc;
      return done(Founding::done);
    }
    // If this isn't heard either, both flags stay set, so a later requestAccepted() can still
    // bring him into the guild and take the gems.
    requestAccepted([done](bool isHeard) {  // it may stand, and only the answer got lost
      done(InGuild() ? Founding::done : isHeard ? Founding::refused : Founding::unheard);
    });
  });
}

// What comes too late may be about a guild that he has left.
template <class Answer>
static auto ofThisGuild(std::function<void(const std::optional<Answer>&)> done) {
  // The id is copied when the question is put. If he asked in "a" and is in "b" or in none when
  // the answer comes, the callback gets nullopt, the same as for a lost answer.
  return [done, guild = GuildManager::GuildId.get()](const std::optional<Answer>& reply) {
    done(GuildManager::GuildId.get() == guild ? reply : std::nullopt);
  };
}
static Query here() { return {{"guildId", GuildManager::GuildId}}; }

void GuildManager::LeaveGuild(Done done) {
  guildCall().ask("requestleaveguild", nowhere, ofThisGuild<GuildData>([=](const std::optional<GuildData>& reply) {
                    // He leaves here only when the server has confirmed it; otherwise his
                    // membership stays as it was.
                    bool left = reply && reply->status == 1;
                    if (left) leave();
                    done(left ? GuildAnswer::done : GuildAnswer::failed);
                  }));
}
static void sendWaiting();
// His seat goes where his account goes on: the server is asked again once it knows that this is he.
static void requestGuild(bool isKnown, std::function<void()> ended) {
  guildCall().ask("guildinfor", here(), ofThisGuild<GuildData>([=](const std::optional<GuildData>& reply) {
                    // Any answer counts for the throttle, even a bad one; a lost one doesn't, so
                    // that the next refresh may ask at once.
                    if (reply) lastGuild = clocks().utc;
                    const DataUserInfor* me = reply && reply->status == 1 ? reply->member(GameRes::PlayerId()) : nullptr;
                    if (me) {
                      role = me->permissionInGuild;
                      // Without a known record the answer is taken whole first, because
                      // UpdateGuild() keeps id, size and age of the old record, which here would
                      // be those of an empty one.
                      if (GuildManager::myGuildData().id.empty()) mine = *reply;
                      mine->UpdateGuild(*reply);
                      keep();
                    } else if (reply && !isKnown && account::isElsewhere()) {
                      // The second round runs with isKnown set and can't come back here. If his
                      // account isn't settled, he keeps his seat for now instead of being thrown
                      // out.
                      return account::postDataUser(false, [=](account::Answer answer) {
                        if (answer == account::Answer::settled && GuildManager::InGuild()) return requestGuild(true, ended);
                        ended();
                      });
                    } else if (reply) {
                      // Keeps requestAccepted() asking, so that he gets back in if the server
                      // still counts him as a member.
                      waits = true;  // half an answer reads like this too
                      leave();
                      GuildManager::onThrownOut();
                    }
                    ended();
                  }));
}
void GuildManager::refresh(std::function<void()> done) {
  constexpr int64_t kEach = 30'000;
  auto ended = [done] {
    if (done) done();
  };
  // Goes out even when the question below is throttled, so unsent counts get another try at each
  // refresh.
  if (InGuild()) sendWaiting();
  // The flag of the founder is used up here, and only while he is in a guild. A guild without a
  // known record is asked for even within the 30 seconds.
  if (!InGuild() || std::exchange(isFounder, false) || (!myGuildData().id.empty() && isThrottled(lastGuild, kEach))) return ended();
  requestGuild(false, ended);
}

// --- what members do ---------------------------------------------------------------------------------------------------------------------
static void setRole(const std::string& userId, int permission) {
  // His own role is held twice, by itself and in the list of members, and both must change
  // together.
  if (userId == GameRes::PlayerId()) role = permission;
  for (DataUserInfor& user : mine->members)
    if (user.userId == userId) user.permissionInGuild = permission;
  keep();
}
// The list has to be one of those inside the copy, since keep() saves just that.
static void remove(std::vector<DataUserInfor>& users, const std::string& userId) {
  std::erase_if(users, [&](const DataUserInfor& user) { return user.userId == userId; });
  keep();
}
// Of a step that the whole guild's record answers.
static GuildAnswer settled(const std::optional<GuildData>& reply) {
  if (!reply) return GuildAnswer::failed;
  if (reply->status == 1) return GuildAnswer::done;
  // The guild no longer counts him in, so he leaves here as well.
  if (reply->status == -1) return leave(), GuildAnswer::gone;
  // A refusal often means that his rights have changed, so the role that comes with it is taken
  // over.
  if (const DataUserInfor* me = reply->member(GameRes::PlayerId())) setRole(me->userId, me->permissionInGuild);
  return GuildAnswer::refused;
}
void GuildManager::requestAsking(std::function<void()> done) {
  using Users = std::vector<DataUserInfor>;
  GuildCall<Users>::Instance().ask("getrequestjoinguild", nowhere, ofThisGuild<Users>([=](const std::optional<Users>& users) {
                                     // Without a list the old requests stay and the caller isn't
                                     // called.
                                     if (!users) return;
                                     // Called for its effect: it loads the copy that the next line
                                     // writes to.
                                     myGuildData();
                                     mine->memberRequestJoin = *users;
                                     keep();
                                     done();
                                   }));
}
void GuildManager::answerRequest(const std::string& userId, bool accept, Done done) {
  Query query{{"userrequest", userId}, here()[0], {"status", accept ? "1" : "2"}};
  guildCall().ask("updateuseringuild", query, ofThisGuild<GuildData>([=](const std::optional<GuildData>& reply) {
                    GuildAnswer answer = settled(reply);
                    // With no user named, the whole record is taken over, and the open requests
                    // with it, instead of moving a single player.
                    if (answer == GuildAnswer::done && userId.empty()) {
                      mine->UpdateGuild(*reply);
                      keep();
                    } else if (answer == GuildAnswer::done) {
                      const DataUserInfor* taken = accept ? reply->member(userId) : nullptr;
                      // The answer may lack him, or a refresh may have brought him already; he is
                      // added only if neither is so. His request goes in any case.
                      if (taken && !mine->member(userId)) mine->members.push_back(*taken);
                      remove(mine->memberRequestJoin, userId);
                    }
                    done(answer);
                  }));
}
// The way shared by kick, promote and demote. The server answers with the record of the member
// concerned, not with the guild, so settled() can't be used.
static void change(const char* status, const std::string& userId, GuildManager::Done done) {
  Query query{here()[0], {"userrequest", userId}, {"status", status}};
  GuildCall<DataUserInfor>::Instance().ask(
      "updateuseringuild", query, ofThisGuild<DataUserInfor>([=](const std::optional<DataUserInfor>& reply) {
        if (!reply || reply->status.empty()) return done(GuildAnswer::failed);
        if (reply->status == "1" && reply->permissionInGuild == int(EPermissionGuild::Leader))
          setRole(GameRes::PlayerId(), int(EPermissionGuild::Coleader));  // he handed it over
        // Gone means that the server no longer finds him, or that a kick succeeded. Otherwise his
        // role is set to what the answer says, after a refusal too.
        bool went = reply->status == "-1" || (reply->status == "1" && std::string_view(status) == "3");
        if (went)
          remove(mine->members, userId);
        else
          setRole(reply->userId, reply->permissionInGuild);
        // The record may be the player's own, with a role below 0: then it is he who is out.
        if (reply->userId == GameRes::PlayerId() && reply->permissionInGuild < 0) leave();
        done(reply->status == "1" ? GuildAnswer::done : reply->status == "-1" ? GuildAnswer::gone : GuildAnswer::refused);
      }));
}
// The numbers are sent as the status; change() also tells a kick by its "3", so the two must
// agree.
void GuildManager::kick(const std::string& userId, Done done) { change("3", userId, std::move(done)); }
void GuildManager::promote(const std::string& userId, Done done) { change("4", userId, std::move(done)); }
void GuildManager::demote(const std::string& userId, Done done) { change("5", userId, std::move(done)); }

void GuildManager::PostGuildInfor(const GuildData& edited, Done done) {
  GuildData sent = edited;
  // The lists are the server's own business and can be long, so only the guild's own fields are
  // sent with content.
  sent.members.clear(), sent.memberRequestJoin.clear(), sent.guildLog.clear();
  guildCall().send("updateguild", here(), sent, ofThisGuild<GuildData>([=](const std::optional<GuildData>& reply) {
                     GuildAnswer answer = settled(reply);
                     if (answer == GuildAnswer::done) {
                       // Copies just what can be edited, since points or members may have changed
                       // here while the answer was under way.
                       mine->name = edited.name, mine->description = edited.description;
                       mine->avaId = edited.avaId, mine->frameId = edited.frameId, mine->backgroundId = edited.backgroundId;
                       mine->rqMinLevel = edited.rqMinLevel, mine->verificationType = edited.verificationType;
                       keep();
                     }
                     done(answer);
                   }));
}
void GuildManager::PostNoti(const std::string& text, Done done) {
  guildCall().ask("updateguild", {here()[0], {"noti", text}}, ofThisGuild<GuildData>([=](const std::optional<GuildData>& reply) {
                    GuildAnswer answer = settled(reply);
                    // The comma puts both under the if: nothing is saved unless the text was
                    // accepted.
                    if (answer == GuildAnswer::done) mine->noti = text, keep();
                    done(answer);
                  }));
}

// --- lists -------------------------------------------------------------------------------------------------------------------------------
// Hundreds of players are in it: so it is read, shown and written in a frame each.
static void take(const char* file, const std::optional<Guilds>& came, GuildManager::Heard show) {
  constexpr double kNextFrame = 0.001;
  // The list in memory changes at once, while the caller is told a frame later and the file
  // written a frame after that. With no answer the old list stays, the caller gets false and
  // nothing is written.
  if (came) list(file) = *came;
  auto write = [file] { S_BinaryU::SaveData(list(file), file); };
  auto next = [=, isHeard = came.has_value()] {
    show(isHeard);
    if (isHeard) runOnMain(write, kNextFrame);
  };
  runOnMain(next, kNextFrame);
}
const Guilds& GuildManager::listGuild() { return list(kList); }
const Guilds& GuildManager::rankByDameAttackBoss() { return list(kRank); }
void GuildManager::requestListGuild(Heard done) {
  // A list younger than an hour is good enough and is reported at once, within this call; an empty
  // one is always asked for.
  if (!listGuild().empty() && isThrottled(lastList, kHour)) return done(true);
  GuildCall<Guilds>::Instance().ask("listguild", {{"guildKey", ""}, {"page", "0"}}, [=](const std::optional<Guilds>& came) {
    if (came) lastList = clocks().utc;
    take(kList, came, done);
  });
}
void GuildManager::requestNames() {
  GuildCall<Guilds>::Instance().ask("listshortguilddata", {}, [](const std::optional<Guilds>& came) { take(kNames, came, [](bool) {}); });
}
// Looks in the short list of names first, then asks the server and merges what comes into the
// known guilds. The caller gets nullopt when there was no answer and an empty list when no guild
// is meant.
void GuildManager::search(const std::string& typed, std::function<void(const std::optional<Guilds>&)> done) {
  std::string key(trimmed(typed));
  auto isMeant = [key](const GuildData& guild) { return guild.called(key) != nullptr; };
  const Guilds& names = list(kNames);
  auto meant = std::ranges::find_if(names, isMeant);
  // If the names are known and none fits, the server isn't troubled. It also makes sure that the
  // iterator can be dereferenced below.
  if (!names.empty() && meant == names.end()) return done(Guilds());
  // With "Iron Fox" among the names, a typed "iron fox" is sent as "Iron Fox"; without names the
  // text goes as typed.
  std::string written = names.empty() ? key : *meant->called(key);  // servers may mind capitals
  GuildCall<Guilds>::Instance().ask("listguild", {{"guildKey", written}, {"page", "0"}}, [=](const std::optional<Guilds>& came) {
    if (!came) return done(std::nullopt);
    // Works on a copy. Guilds with a known id are replaced, others appended, and then the matches
    // are picked from the whole, so that known guilds can be found too.
    Guilds all = listGuild(), found;
    for (const GuildData& guild : *came) {
      auto known = std::ranges::find(all, guild.id, &GuildData::id);
      // Both branches are cast to void because the conditional operator needs one common type.
      known == all.end() ? void(all.push_back(guild)) : void(*known = guild);
    }
    std::ranges::copy_if(all, std::back_inserter(found), isMeant);
    take(kList, all, [=](bool) { done(found); });
  });
}
void GuildManager::requestRank(std::function<void()> done) {
  GuildCall<Guilds>::Instance().ask("rankbydameattackbossguild", here(),
                                    [=](const std::optional<Guilds>& came) { take(kRank, came, [done](bool) { done(); }); });
}

// --- points and damage -------------------------------------------------------------------------------------------------------------------
static void post(const Unsent& unsent, std::function<void(const GuildData&)> taken) {
  // One request at a time for each count, told apart by address; otherwise the same part could be
  // under way twice.
  static std::set<const Unsent*> underWay;
  if (unsent.all <= 0 || !underWay.insert(&unsent).second) return;
  // A part that is still open is repeated unchanged, with its old number, so that the server can
  // recognise it. A new one takes all there is and a number above the last, even if the clock was
  // set back.
  if (unsent.part == 0) {
    unsent.part = unsent.all;
    unsent.number = std::max(clocks().utc, unsent.number + 1);
  }
  Query query{here()[0], {unsent.name, std::to_string(unsent.part)}, {"number", std::to_string(unsent.number)}};
  guildCall().ask("updateuseringuild", query, ofThisGuild<GuildData>([&unsent, taken](const std::optional<GuildData>& reply) {
                    // Comes first, or the call at the end would find the count still busy and send
                    // nothing.
                    underWay.erase(&unsent);
                    // Part and number stay as they are, and the next post() sends them again.
                    if (!reply || reply->status != 1) return;
                    unsent.all = std::max(0, unsent.all - unsent.part);  // none of it, if it was dropped meanwhile
                    unsent.part = 0;
                    // Before keep(), so that the server's new sums are saved too.
                    taken(*reply);
                    keep();
                    post(unsent, taken);  // what came meanwhile
                  }));
}
static void sendPoints() {
  // The server's sums replace those that PostLevelPoint() had added here in advance.
  post(unsentPoints, [](const GuildData& now) { mine->level = now.level, mine->levelPoint = now.levelPoint; });
}
static void sendDamage() {
  post(unsentDamage, [](const GuildData& now) { mine->dameAttackBoss = now.dameAttackBoss; });
}
static void sendWaiting() {
  // Loads the copy, which the answers to both requests write to.
  GuildManager::myGuildData();
  sendPoints(), sendDamage();
}
void GuildManager::PostLevelPoint(int points) {
  if (!InGuild()) return;
  myGuildData();
  // Added here at once, so that the player sees it without waiting; the unsent count carries it to
  // the server.
  mine->levelPoint += points;
  keep();
  unsentPoints.all += points;
  sendPoints();
}
void GuildManager::PostDameAttackGuildBossInDay(int damage) {
  // Stands before the check, so that damage counts for his achievement even without a guild.
  damageInTotal += damage;
  if (!InGuild()) return;
  myGuildData();
  DameAttackGuildBoss += damage;
  // Added in 64 bits and capped, as the damage of a whole guild may exceed an int.
  mine->dameAttackBoss = int(std::min<int64_t>(int64_t(mine->dameAttackBoss) + damage, INT32_MAX));
  keep();
  unsentDamage.all += damage;
  sendDamage();
}

// --- tech and achievements ---------------------------------------------------------------------------------------------------------------
int GuildManager::levelsToUnlock(EGuildTechType type) {
  constexpr int kEach = 10;
  int sum = 0;
  for (const DataGroupGuildTech& line : guildTables().tech) sum += techLevel(line.type);
  // The kinds open in the order of their enum, at 0, 10, 20 and 30 levels over all kinds together.
  // AddShield is number 2: with 13 levels bought, 20 - 13 = 7 are missing.
  return std::max(0, kEach * int(type) - sum);
}
// Damage is his own and counts anywhere; level and rank are the guild's and are 0 without one. The
// rank comes from the cached list, so it is as old as the last requestRank().
int GuildManager::achievementPoints(ETypeArchievementGuild type) {
  if (type == ETypeArchievementGuild::TotalDameAttackBoss) return damageInTotal;
  if (!InGuild()) return 0;
  if (type == ETypeArchievementGuild::ReachLevel) return myGuildData().level;
  const Guilds& ranked = rankByDameAttackBoss();
  auto place = std::ranges::find(ranked, GuildId.get(), &GuildData::id);
  // In a list of 10, a guild at index 2 gives 10 - 2 - 1 = 7, and the last one gives 0.
  return place == ranked.end() ? 0 : int(ranked.end() - place) - 1;  // how many it has left behind
}

// --- the boss ----------------------------------------------------------------------------------------------------------------------------
static const EventData* guildEvent() { return EventManager::GetEventData(EEventName::EVENT_GUILD); }
static const SavedEach<int> bossIndexes{"event_index_guild_boss_*", 0, travels};
// The event's id and kind are part of the record's name, so that another event starts again from
// 0.
static Saved<int> bossIndex(const EventData& event) {
  return bossIndexes(std::to_string(event.eventId) + std::to_string(int(event.eventName)));
}
std::vector<int> GuildManager::GetListBossInday() {
  const EventData* event = guildEvent();
  if (!event || !event->EventGuildBoss || event->EventGuildBoss->listBoss.empty()) return {};
  const GuildBossData& bosses = *event->EventGuildBoss;
  // The index grows by one a day and wraps round: with 5 bosses, index 7 starts at 2, and two a
  // day gives numbers 2 and 3. From number 4 there is just one, as the list isn't continued at its
  // start. The max keeps a negative index from giving a negative remainder.
  int count = int(bosses.listBoss.size()), first = std::max(0, int(bossIndex(*event))) % count;
  return {bosses.listBoss.begin() + first, bosses.listBoss.begin() + first + std::min(count - first, std::max(1, bosses.maxBossInDay))};
}
static std::vector<EventGiftBase> atStake;  // in this fight: the event may end before it does
void GuildManager::beginFight() {
  // The event must be there with its boss data when this is called, since it is read without a
  // check.
  turnsLeft() -= 1;
  atStake = guildEvent()->EventGuildBoss->dailyGift;
}
Gifts GuildManager::GetDailyGiftAttackBoss(int damage) {
  const EventData* event = guildEvent();
  // While the event runs its present gifts count; after its end, those remembered by beginFight().
  bool runs = event && event->isRunning() && event->EventGuildBoss;
  for (const EventGiftBase& tier : runs ? event->EventGuildBoss->dailyGift : atStake)
    if (tier.require >= damage) return giftsOf(tier.gifts);
  return {};
}
// Runs once at program start to register both listeners, which then stay for good.
[[maybe_unused]] static const bool guildHooks = [] {
  cloudSave::taken.listenForever([] {  // he may have joined one since that was saved
    waits = true;
    owesFounding = isFounder = false;
    // These counts belong to the progress that has just been replaced.
    unsentPoints.drop(), unsentDamage.drop();
  });
  newDay::onGuild.listenForever([] {
    // Turns, the day's damage and prayers start afresh whether he is in a guild or not.
    GuildManager::turnsLeft() = int(ConfigStats::cfMaxTurnAttackBossGuildInDay);
    GuildManager::DameAttackGuildBoss = 0;
    if (GuildManager::InGuild()) sendWaiting();  // yesterday's last fight is the guild's all the same
    lastGuild = 0;                               // its damage of the week may begin anew
    for (const DataGuildPray& prayer : guildTables().prayers)
      for (bool byFilm : {false, true}) GuildManager::prayers(prayer.type, byFilm) = 0;
    // Moves on to the next boss, but only while the event runs, so that days without it skip none.
    if (const EventData* event = guildEvent(); event && event->isRunning()) bossIndex(*event) += 1;
  });
  return true;
}();
