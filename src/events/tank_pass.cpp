/*
 * Keeps the pass's level as a stored index and its points as the currency total, which holds only
 * what has been earned since that level began. Tasks and other sources add points, then advance
 * trades a full step for a level. Claims mark a reward first and then draw its gifts, so the
 * caller has to hand out what is returned.
 */
#include "events/tank_pass.h"

#include "data/server_clock.h"
#include "events/event_manager.h"
#include "events/event_player_prefs.h"

const EventData* tankPass::event() {
  // A pass without its first premium gift counts as none, because unlockVip dereferences that
  // gift.
  const EventData* pass = EventManager::GetEventData(EEventName::EVENT_BATTLEPASS);
  return pass && pass->EventFirstGiftVip ? pass : nullptr;
}
tankPass::Progress tankPass::progress(const EventData& pass) {
  int level = pass.GetIndexTask();
  // The level must be a valid index into EventGifts; at throws otherwise.
  return {level, EventManager::GetAllEventCollection(pass.eventCollectionUse), pass.EventGifts.at(size_t(level)).require};
}

// --- claims ------------------------------------------------------------------------------------------------------------------------------
bool tankPass::canClaim(const EventData& pass, const EventGiftBase& gift) {
  // An empty m_key marks a reward that needs no premium row.
  return !gift.gifts.empty() && gift.IsComplete() && gift.CanClaim() && (gift.m_key.empty() || pass.IsUnclockVip());
}
bool tankPass::HasGiftCanClaim(const EventData& pass) {
  auto waits = [&](const EventGiftBase& gift) { return canClaim(pass, gift); };
  return std::any_of(pass.EventGifts.begin(), pass.EventGifts.end(), waits) ||
         std::any_of(pass.EventVipGifts.begin(), pass.EventVipGifts.end(), waits);
}
bool tankPass::HasTaskCanClaim(const EventData& pass) {
  int id = pass.eventId;
  return std::ranges::any_of(pass.EventTasks, [&](const Task& task) {
    // The current step is capped at the last one, so a finished task still points at a valid
    // entry.
    int step = std::min(task.CurTask(id), int(task.taskData.size()) - 1);
    return task.IsComplete(id, step) && task.CanClaim(id, step);
  });
}
Gifts tankPass::ClaimAll(const EventData& pass) {
  Gifts all;
  for (size_t i = 0; i < pass.EventGifts.size(); ++i)
    for (const EventGiftBase* gift : {&pass.EventGifts[i], &pass.EventVipGifts[i]}) {
      if (!canClaim(pass, *gift)) continue;
      gift->Claim();
      for (const GiftData& each : drawnGifts(gift->gifts)) addGift(all, each);
    }
  return all;
}

// --- the premium row ---------------------------------------------------------------------------------------------------------------------
std::vector<EventGiftBase> tankPass::getListVipGiftUnlock(const EventData& pass) {
  // Whether the premium row is open isn't asked here, so the list can also be had before
  // unlocking.
  std::vector<EventGiftBase> reached;
  std::copy_if(pass.EventVipGifts.begin(), pass.EventVipGifts.end(), std::back_inserter(reached),
               [](const EventGiftBase& gift) { return gift.IsComplete() && gift.CanClaim(); });
  return reached;
}
Gifts tankPass::unlockVip(const EventData& pass) {
  // A second call brings nothing, as the first gift below is claimed without any check of its own.
  if (pass.IsUnclockVip()) return {};
  EventPlayerPrefs::UnlockVip(pass.eventId, pass.eventName) = true;
  std::vector<EventGiftBase> reached = getListVipGiftUnlock(pass);
  reached.insert(reached.begin(), *pass.EventFirstGiftVip);
  Gifts all;
  for (const EventGiftBase& gift : reached) {
    gift.Claim();
    for (const GiftData& each : drawnGifts(gift.gifts)) addGift(all, each);
  }
  return all;
}

// --- levels ------------------------------------------------------------------------------------------------------------------------------
static bool advance(const EventData& pass) {
  // Level and step are read once, before the index moves, so the price paid is that of the level
  // being left. With 130 points and a step of 100, the next level starts with 30.
  tankPass::Progress now = tankPass::progress(pass);
  bool last = now.level + 1 >= int(pass.EventGifts.size());
  // On the last level there is nothing to advance to: points above its step are dropped, and false
  // ends the callers' loops.
  if (last) EventManager::MinusEventCollection(pass.eventCollectionUse, std::max(0, now.points - now.step));
  if (last || now.points < now.step) return false;
  EventPlayerPrefs::IndexTask(pass.eventId) = now.level + 1;
  EventManager::MinusEventCollection(pass.eventCollectionUse, now.step);
  return true;
}
void tankPass::claimTask(const EventData& pass, const Task& task, int step) {
  int id = pass.eventId;
  // Both checks make a repeated call harmless: the claim mark set below stops the same step from
  // paying twice.
  if (!task.IsComplete(id, step) || !task.CanClaim(id, step)) return;
  const TaskData& done = task.taskData.at(size_t(step));
  EventPlayerPrefs::ClaimOneTask(id, task.taskName, step) = true;
  if (step + 1 < int(task.taskData.size()))
    EventPlayerPrefs::IndexOneTask(id, task.taskName) = step + 1;
  else
    EventPlayerPrefs::ProgressOneTask(id, task.taskName) = done.require;
  EventManager::earn(pass, done.collection);
  advance(pass);
}
void tankPass::claimTasks(const EventData& pass) {
  // Steps go in ascending order, so one call can claim several finished steps of a task. Each
  // claim passes one level at most, and the loop afterwards passes the rest.
  for (const Task& task : pass.EventTasks)
    for (int step = 0; step < int(task.taskData.size()); ++step) claimTask(pass, task, step);
  while (advance(pass)) {
  }
}
void tankPass::AddProgressAllTask(int value) {
  const EventData* pass = event();
  if (!pass || !pass->isRunning()) return;
  EventManager::earn(*pass, value);
  while (advance(*pass)) {
  }
}
// All that the preview showed is reached: the new level's reward too.
void tankPass::addLevels(const EventData& pass, int amount) {
  Progress now = progress(pass);
  int level = now.level + amount;
  // A purchase that would go beyond the last level is refused whole, not shortened.
  if (!pass.isRunning() || amount <= 0 || level >= int(pass.EventGifts.size())) return;
  EventPlayerPrefs::IndexTask(pass.eventId) = level;
  // Points are topped up to the new level's requirement, never lowered: with 40 points and a
  // requirement of 100, 60 are added. No advance follows, so the level stays at the one bought
  // with its step full.
  EventManager::AddEventCollection(pass.eventCollectionUse, std::max(0, pass.EventGifts[size_t(level)].require - now.points));
}

Gifts tankPass::GetBonusGift(const Gifts& rootGift) {
  const EventData* pass = event();
  Gifts bonus;
  if (!pass || !serverClock::online() || !pass->isRunning() || !pass->IsUnclockVip()) return bonus;
  for (const GiftData& gift : rootGift)
    if (int more = gift.amount / 10) bonus.push_back({gift.rewardType, more});
  return bonus;
}
