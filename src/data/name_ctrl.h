// Where a reward comes from, as reports and the server's logs name it.
#pragma once

// Fixed texts that tell which feature handed out a reward; there is no state or logic, and they
// are used without an object. The values don't follow from the member names by a rule:
// ChestCampain is "chest_island", GrowthPack is "growth" and WinBossGuild is "win_boss", so look a
// value up here instead of deriving it. Changing one splits what is logged under the old text from
// what comes later, while renaming a member leaves the logged text alone.
struct NameCtrl {
  static constexpr const char *WinCampain = "win_campain", *Achievement = "achievement", *ChestCampain = "chest_island",
                              *BossGuild = "boss_guild", *BuyBooster = "buy_booster", *EventFill = "event_fill",
                              *FreeReward = "free_reward", *Mail = "mail", *Military = "military", *Chest = "chest",
                              *DailyQuest = "daily_quest", *BattlePass = "battle_pass", *GrowthPack = "growth",
                              *AchievementGuild = "achievement_guild", *DailyMilestone = "daily_milestone",
                              *WeeklyMilestone = "weekly_milestone", *DailyGift = "daily_gift", *WinBossGuild = "win_boss",
                              *MonthlyGift = "monthly_gift", *PrayGuild = "pray_guild", *UpdateGuildTech = "update_guild_tech",
                              *SubGiftX2 = "sub_gift_x2", *Vip = "vip", *WeeklyQuest = "weekly_quest", *Promo = "promo",
                              *BeginnerQuestMilestone = "beginner_quest_milestone", *GiftCode = "gift_code", *PiggyBank = "piggy_bank",
                              *SlotMachine = "slot_machine", *Spin = "spin", *ItemPvP = "item_pvp", *TradeItemPvP = "trade_item_pvp",
                              *ResetShopPvP = "reset_shop_pvp", *DropGold = "drop_gold", *Revenge = "revenge", *IdleChest = "idle_chest",
                              *UnusedBooster = "unused_booster";
};
