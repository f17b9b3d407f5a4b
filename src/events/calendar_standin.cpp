// The server's calendar: from Monday on something to fill, from Thursday on a stall of swaps, and a tank pass each month. It never runs
// dry, whatever the date. A hundred made-up players keep collecting, and the real ones are ranked among them.
#include <chrono>

#include "data/records.h"
#include "engine/core/json.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "events/event_data.h"
#include "mail/notices.h"
#include "server/standin/standin.h"
#include "server/standin/stored.h"

static const Json& calendar() {
  // Read on the first call and kept; whoever changes something in it works on a copy.
  static const Json all = readAssetJson("Tables/event-calendar");
  return all;
}
static const Json& inTurn(const char* kind, int64_t turn) {
  const Json& all = calendar().at(kind);
  // With three entries, turn 7 gives the one at index 1. An empty list doesn't divide by zero but
  // throws in at().
  return all.at(size_t(turn) % std::max<size_t>(all.size(), 1));
}

// --- dates -------------------------------------------------------------------------------------------------------------------------------
using namespace std::chrono;
static year_month_day dateOf(int64_t day) { return year_month_day(sys_days(days(day))); }
// The new moon between 21 January and 20 February, give or take some hours.
static int64_t lunarNewYear(year of) {
  constexpr double kMonth = 29.530588853, kNewMoon = 10962.76;  // in days; one in January 2000
  // ceil picks the first new moon that isn't before 21 January. For 2024 that is day 19743, 297.3
  // months after the known one; 298 months give day 19762, the 9th of February.
  double earliest = double(sys_days(of / January / 21).time_since_epoch().count());
  return int64_t(kNewMoon + kMonth * std::ceil((earliest - kNewMoon) / kMonth));
}

// --- an event ----------------------------------------------------------------------------------------------------------------------------
namespace {
// first belongs to it, end is the day after its last.
struct Period {
  int64_t first, end;  // days
};
}  // namespace
static Period weekOf(int64_t day, int weekday) {  // 1970 began on a Thursday, which is 0
  // Goes back to the last such weekday, or stays if it is one: for Monday, 4, day 10 gives (10 - 4
  // + 7) % 7 = 6 and so day 4. The 7 keeps the remainder from going negative on small days.
  int64_t first = day - (day - weekday + 7) % 7;
  return {first, first + 7};
}
static Period monthOf(int64_t day) {
  year_month_day date = dateOf(day);
  // Adding a month to year and month carries December over into the next January.
  auto next = (date.year() / date.month() + months(1)) / 1;
  return {sys_days(date.year() / date.month() / 1).time_since_epoch().count(), sys_days(next).time_since_epoch().count()};
}

// The content of Tables/event-calendar with its lists as texts, the way they are sent.
static void write(Json& to, const Json& from) {
  // The texts are left out because languages() joins them with the common ones. A key that the
  // event already has is overwritten.
  for (auto& [key, value] : from.items())
    if (key != "texts") to[key] = value.is_structured() ? Json(value.dump()) : value;
}
// Each language of the calendar's common texts gets an entry, in which the event's own texts
// replace common ones of the same key. A language that only the event has isn't sent. The event
// needs a "texts" object, even an empty one, or at() throws.
static std::string languages(const Json& event) {
  Json all = Json::array();
  for (auto& [code, common] : calendar().at("texts").items()) {
    Json texts = common;
    if (const Json& own = event.at("texts"); own.contains(code)) texts.update(own.at(code));
    all.push_back({{"languageCode", code}, {"eventlanguage", texts.dump()}});
  }
  return all.dump();
}
// Announced when it begins, open a little later, over a day before the next takes its place: then there is time to claim.
static constexpr int64_t kAnnounced = 4 * kHour;
static Json made(EEventName kind, EEventType type, RewardType currency, Period period, const Json& content) {
  // The id follows from the first day and the kind, so it stays the same on each day of the period
  // and scores find their event again: kind 1 from day 20003 on is 200031. The preview ends one
  // tick before the next period begins, so two of a kind don't overlap.
  int64_t start = period.first * kDay, end = period.end * kDay;
  Json event{{"eventId", period.first * 10 + int(kind)},
             {"eventName", int(kind)},
             {"eventType", int(type)},
             {"eventCollectionUse", int(currency)},
             {"eventStartPreview", start},
             {"eventStartTime", start + kAnnounced},
             {"eventEndTime", end - kDay},
             {"eventEndPreview", end - 1}};
  write(event, content);
  event["eventlanguage"] = languages(content);
  return event;
}

static Json fill(int64_t today) {
  Period week = weekOf(today, 4);
  year_month_day monday = dateOf(week.first);
  // Judged by the Monday, so a week that begins on 29 December stays a winter one into January.
  // Winter is asked first and goes before the new year, and both go before the lists in turn.
  bool winter = monday.month() == December && unsigned(monday.day()) >= 15;
  int64_t newYear = lunarNewYear(monday.year());
  bool lanterns = newYear >= week.first && newYear < week.end;
  // The number of the week grows by one from Monday to Monday, so the lists follow each other
  // without a gap.
  const Json& content = winter ? calendar().at("winter") : lanterns ? calendar().at("newYear") : inTurn("fill", week.first / 7);
  using enum RewardType;
  RewardType currency = winter ? EVENT_COLLECTION_NOEL : lanterns ? EVENT_COLLECTION_TET : EVENT_COLLECTION_FILL;
  Json event = made(EEventName::EVENT_FILL, EEventType::WEEKLY, currency, week, content);
  event["eventRankGifts"] = calendar().at("eventRankGifts").dump();
  return event;
}
static Json exchange(int64_t today) {
  // 0 is Thursday: these weeks lie across those of fill(), and one starts in the middle of the
  // other.
  Period week = weekOf(today, 0);
  Json event =
      made(EEventName::EVENT_EXCHANGE, EEventType::WEEKLY, RewardType::EVENT_COLLECTION_EXCHANGE, week, inTurn("exchange", week.first / 7));
  event["eventRankGifts"] = calendar().at("eventRankGifts").dump();
  return event;
}
// The tank at the road's end is the one that the pass shows.
static Json pass(int64_t today) {
  Period month = monthOf(today);
  year_month_day first = dateOf(month.first);
  // Counts on by one over the turn of the year too, as December is 12 and the next January 12 + 1.
  // So odd and even months alternate, and with them the two tanks.
  int months = int(first.year()) * 12 + int(unsigned(first.month()));
  Json content = inTurn("pass", months);
  content["preview"] = {{"tankPreview", months % 2 ? "TANK_19" : "TANK_20"}, {"levelEvo", 1}};  // in turn, whatever the road looks like
  Json event = made(EEventName::EVENT_BATTLEPASS, EEventType::NONE, RewardType::EVENT_COLLECTION_FILL_BATTLEPASS, month, content);
  // Again a copy, as the last gift is added for this month only. It names the same tank as the
  // preview, so what is shown is what is won at 100.
  Json road = calendar().at("road");
  road["eventVipGifts"].push_back({{"require", 100}, {"gifts", {{{"eventRewardType", content["preview"]["tankPreview"]}, {"amount", 1}}}}});
  write(event, road);
  return event;
}

static Period weeksOf(int64_t day, int count) {  // always the same ones
  int64_t first = weekOf(day, 4).first;
  // Blocks are counted from 1970, so each day of a block finds the same start. For two weeks, the
  // Monday 20003 is in week 2857, the second of its block, and goes back to 19996.
  first -= first / 7 % count * 7;
  return {first, first + 7 * count};
}
// It saves for two weeks, and has nothing but its times.
static Json piggyBank(int64_t today) {
  // The empty texts are there for languages(), which asks for them.
  return made(EEventName::EVENT_PIGGY_BANK, EEventType::NONE, RewardType::NONE, weeksOf(today, 2), {{"texts", Json::object()}});
}
// The lane battle's: it rests for the last hour.
static Json season(int64_t today) {
  Period weeks = weeksOf(today, 4);
  Json event = made(EEventName::EVENT_COMMANDER, EEventType::NONE, RewardType::EVENT_COLLECTION_COMMANDER, weeks, calendar().at("season"));
  // Replaces the times from made(): open at once, without the wait after the announcement, and
  // until an hour before the next season rather than a day.
  event["eventStartTime"] = weeks.first * kDay;
  event["eventEndTime"] = weeks.end * kDay - kHour;
  return event;
}

// The guilds' bosses: from Monday to Monday without a break.
static Json guildBosses(int64_t today) {
  Period week = weekOf(today, 4);
  Json content = calendar().at("guild");
  Json& bosses = content.at("eventGuildBoss").at("listBoss");
  // The list is turned on by one place a week, before made() writes it out as text. It needs at
  // least one boss, since its size divides.
  std::rotate(bosses.begin(), bosses.begin() + week.first / 7 % int64_t(bosses.size()), bosses.end());  // Monday has others than Sunday
  Json event = made(EEventName::EVENT_GUILD, EEventType::NONE, RewardType::EVENT_COLLECTION_GUILD, week, content);
  // Start and end are those of the preview, so the next week takes over where this one stops.
  event["eventStartTime"] = event["eventStartPreview"];
  event["eventEndTime"] = event["eventEndPreview"];
  return event;
}

// --- the rankings ------------------------------------------------------------------------------------------------------------------------
static Database& scores() {
  // The key allows one row for each player in each event.
  return storedPlayers("events-server.db",
                       "CREATE TABLE score (event INT, id TEXT, name TEXT, country TEXT, power INT, level INT, collection INT, "
                       "PRIMARY KEY (event, id))");
}
// Listens from the start of the program; the value itself doesn't matter. Where the new id already
// has a score in the same event, the update skips the row and the new id's score stays. The delete
// then clears what was skipped, so it has to come second.
[[maybe_unused]] static const bool moves = (onPlayerMoved.listenForever([](auto& from, auto& to) {
  scores().run("UPDATE OR IGNORE score SET id = ? WHERE id = ?", to, from);
  scores().run("DELETE FROM score WHERE id = ?", from);
}),
                                            true);
// The best play two hours a day, the last hardly at all; each in steps, as one plays.
static std::vector<EventUserInfor> madeUp(const Json& event) {
  constexpr int kPlayers = 100;
  int id = event["eventId"];
  bool saved = event["eventName"] == int(EEventName::EVENT_EXCHANGE);  // most of it is spent
  // The event's id is the seed, so each call makes the same players with the same plans, and only
  // the time passed changes their score. Another draw in between would change all that follow.
  Random chance{uint64_t(id)};
  double start = event["eventStartTime"], end = event["eventEndTime"];
  // 0 before the event opens and 1 after it ends, so last week's players are through.
  double passed = std::clamp((double(clocks().utc) - start) / (end - start), 0.0, 1.0);
  std::vector<EventUserInfor> all;
  for (int i = 0; i < kPlayers; ++i) {
    auto any = [&](const std::vector<std::string>& list) { return list[size_t(chance.range(0, int(list.size())))]; };
    // Falls off by rank: about 1900 for the first and 70 for the last, or 600 and 22 where it is
    // spent, each give or take a tenth.
    float most = (saved ? 600.0f : 1900.0f) * std::exp(-float(i) / 30) * chance.range(0.9f, 1.1f);
    float sessions = chance.range(6.0f, 20.0f), late = chance.range(0.0f, 0.9f);
    // floor makes the score jump by whole sessions, and late shifts when. With 10 sessions and
    // late 0.5, half the time gives floor(5.5) / 10 = 0.5. The shift can lead past the end, hence
    // the clamp.
    float done = std::clamp((std::floor(float(passed) * sessions + late)) / sessions, 0.0f, 1.0f);
    EventUserInfor player{0, "e" + std::to_string(id) + "-" + std::to_string(i), any(Name::namesUser()), any(Name::countries())};
    // Level and power follow from the final score, not the present one, so they don't change
    // during the event.
    player.level = chance.range(5, 20) + int(most / 60);
    player.power = 300 + player.level * chance.range(30, 60);
    player.collection = int(most * done);
    player.eventId = id;
    all.push_back(player);
  }
  return all;
}
static RankEventInfor ranking(const Json& event) {
  constexpr size_t kShown = 100;
  RankEventInfor ranking{event["eventId"], 0, madeUp(event)};
  std::vector<EventUserInfor>& all = ranking.listEventUserInfo;
  Database& players = scores();
  // No more than 100 are shown, so real players below their own first 100 can't matter.
  players.rows(
      "SELECT id, name, country, power, level, collection FROM score WHERE event = ? ORDER BY collection DESC LIMIT 100",
      [&](Database::Row row) {
        all.push_back(
            {0, row.text(0), row.text(1), row.text(2), int(row.number(3)), int(row.number(4)), int(row.number(5)), ranking.eventId});
      },
      int64_t(ranking.eventId));
  // Made-up players were added first, and a stable sort leaves them ahead of real ones with the
  // same score.
  std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.collection > b.collection; });
  all.resize(std::min(all.size(), kShown));
  return ranking;
}

static int64_t dayOf(int64_t time) {
  // Keeps the sums on weeks from going below zero. On day 28 the four-week block starts at day 4,
  // and last week, day 21, still has its Monday at 18.
  constexpr int64_t kFirst = 28;  // a clock that stands before has no weeks to count
  return std::max(time / kDay, kFirst);
}
static int64_t today() { return dayOf(clocks().utc); }

// --- notices -----------------------------------------------------------------------------------------------------------------------------
namespace {
struct Notice {  // a row of the table
  int id = 0, left = 1, days = 1;
  std::string date, event;
  std::map<std::string, MailWords> texts;
};
RECORD(Notice, id, date, event, left, days, texts)
}  // namespace
static bool isSound(const Notice& notice) {
  std::string shape = notice.date;
  // With digits turned to 0, three shapes cover the dates: a full one, month and day, or the day
  // alone with its dash. The cast is needed because isdigit isn't defined for negative characters.
  for (char& letter : shape) letter = std::isdigit((unsigned char)letter) ? '0' : letter;
  bool isDated = shape == "0000-00-00" || shape == "00-00" || shape == "-00";
  if ((isDated || !notice.event.empty()) && notice.texts.contains("default")) return true;
  logError("Tables/notices.json: notice " + std::to_string(notice.id) +
           R"( needs a date such as "2027-03-05" or an event, and default texts)");
  return false;
}
static bool begins(const Notice& notice, int64_t day) {
  if (notice.event.empty()) {
    year_month_day date = dateOf(day);
    char text[16];
    std::snprintf(text, sizeof text, "%04d-%02u-%02u", int(date.year()), unsigned(date.month()), unsigned(date.day()));
    // Comparing the end lets a short date come again: "-05" fits the fifth of each month, "03-05"
    // each fifth of March, a full date just one day.
    return std::string_view(text).ends_with(notice.date);
  }
  const Json running{fill(day), exchange(day), pass(day)};
  return std::ranges::any_of(running, [&](const Json& event) {
    EEventName kind = EEventName::NONE;
    enumFromName(notice.event, kind);
    bool isMeant = event.value("keyTitle", "") == notice.event || event["eventName"] == int(kind);
    // left counts back from the day on which collecting ends. A fill week from Monday 20003 ends
    // at the start of Sunday 20009, so with left 1 the notice begins on Saturday 20008.
    return isMeant && event["eventEndTime"].get<int64_t>() / kDay == day + notice.left;
  });
}
static FileCacheNotiServer told(int64_t today) {
  FileCacheNotiServer all;
  for (const Notice& notice : readTable<std::vector<Notice>>("Tables/notices", kAnew)) {
    // Looks back for beginnings that still last: with days 3, one that began the day before
    // yesterday is still told. An unsound notice ends the loop at once and is logged a single time
    // per call.
    for (int64_t day = today; day > today - notice.days && isSound(notice); --day) {
      if (!begins(notice, day)) continue;
      Json languages = Json::array();
      for (auto& [code, words] : notice.texts)
        languages.push_back({{"languageCode", code}, {"eventlanguage", MasterHelper::JsonSerializeObject(words)}});
      // The day of beginning is part of the id, so a notice that comes again counts as another
      // one, while its id stays the same for as long as it lasts.
      all.listNoti.push_back({int(day * 100 + notice.id), (day + notice.days) * kDay, languages.dump()});
    }
  }
  return all;
}

// The day turns later here by the time between announcement and opening, so a new day's notices
// come when its events open.
static const ServerAnswer news{"/api/tank/notiServer", [](const ServerQuestion&) { return told(dayOf(clocks().utc - kAnnounced)); }};
static const ServerAnswer answers[] = {
    {"/api/tank/eventgame",
     [](const ServerQuestion&) {
       return Json{
           {"listEvent", {fill(today()), exchange(today()), pass(today()), piggyBank(today()), guildBosses(today()), season(today())}}}
           .dump();
     }},
    {"/api/tank/getrankevent",
     [](const ServerQuestion&) {  // also how last week's ended
       EventRank all;
       // Seven days back lies in the period before for both kinds, as each lasts a week.
       for (int64_t day : {today(), today() - 7})
         for (const Json& event : {fill(day), exchange(day)}) all.listEventRank.push_back(ranking(event));
       return all;
     }},
    {"/api/tank/postrankevent", [](const ServerQuestion& asked) {
       // A missing key or a text that isn't a number throws here, before anything is stored.
       auto number = [&](const char* key) { return std::stoi(asked.query.at(key)); };
       EventUserInfor player{0,
                             asked.query.at("userid"),
                             asked.query.at("name"),
                             asked.query.at("country"),
                             number("power"),
                             number("level"),
                             number("collection"),
                             number("eventid")};
       if (!player.check()) throw std::runtime_error("scores that make no sense");
       Database& players = scores();
       // The score sent last replaces the one before for this event and player, even when it is
       // lower, as it may be after spending.
       players.run("INSERT OR REPLACE INTO score VALUES (?, ?, ?, ?, ?, ?, ?)", int64_t(player.eventId), player.userid, player.name,
                   player.country, int64_t(player.power), int64_t(player.level), int64_t(player.collection));
       return player;
     }}};
