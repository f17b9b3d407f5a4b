// What of the player's progress travels to another machine, as one JSON object. A saved value says so itself (base/saved.h); here is what
// takes more. Each feature enters what it keeps, once:
//   static const CloudValue bosses{"listBossActive", 7, [] { ... }, [](const Json& all) { ... }};
//   static const CloudKeys inRecord{kFile, "event_quest_*"};  // cache files, and settings that no Saved stands for
// What nobody enters stays on its machine.
#pragma once
#include "base/saved.h"
#include "engine/core/event.h"
#include "engine/core/type.h"

class CloudValue {
 public:
  using Read = std::function<Json()>;                  // null: it is left out
  using Apply = std::function<void(const Json& all)>;  // gets the whole record, which may lack the value
  // Steps are applied in their order, from 1 on: some values change others. Saved ones come with the first.
  CloudValue(const char* name, int step, Read read, Apply apply);
};

// A list of numbers that are kept one by one, such as what was claimed.
//   static const CloudList tiers{"listStateClaimRewardBossMode", 14, [] { return size_t(15); }, [](size_t i) { return open(int(i) + 1); }};
struct CloudList {
  CloudList(const char* name, int step, std::function<size_t()> count, std::function<Saved<int>(size_t i)> item);
};

// A star stands for anything; a name with a point in it is a cache file.
struct CloudKeys {
  CloudKeys(std::initializer_list<const char*> keys);
};

namespace cloudSave {
Json read();
void apply(const Json& all);           // but for the cache files
void writeFiles();                     // once all else of the player is in place, and at the next start if the game was killed before
bool carries(const std::string& key);  // as one of CloudKeys
inline Event<> taken;                  // the player has become the one of a record, with all that he owns

// For records that others wrote: what is absent or of another kind reads as nothing.
bool has(const Json& all, const char* name);
int number(const Json& all, const char* name, int fallback = 0);
std::vector<int> numbers(const Json& all, const char* name);
std::vector<std::string> texts(const Json& all, const char* name);
int at(const std::vector<int>& list, size_t i);  // 0 beyond its end
std::string commaText(const std::vector<int>& list);
}  // namespace cloudSave
