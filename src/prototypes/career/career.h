// A whole career, to measure the balance: "career 40" fights, collects, spends and builds as a sensible player does, until he has won that
// campaign level or is stuck, and writes a line for each battle. "month 30 8" lives through thirty evenings of eight campaign battles and
// whatever else the game has to offer, and writes a line for each, too. docs/balance.md tells how to read and run them. More words change
// him:
//   blind    never aims
//   stubborn never asks for another opponent
//   miser    only fights
//   saver    spends half of his gold
//   content  buys nothing after level 100
//   idler    one battle a day
//   packs    takes each free pack and offer as soon as it is there
//   trials   before each fourth level fights whatever else is open to him, too, keeps nothing of it, and writes how that went
#pragma once
#include "data/data_manager.h"
#include "data/formulas.h"
#include "engine/core/routine.h"
#include "ui/ui_manager.h"

struct Purse {
  int gold = DataManager::GetGold(), gems = DataManager::GetGem();
};

class Career : public Component {
 public:
  int last = 40, battlesADay = 12;
  int days = 0;  // of a month; 0: up to the last level
  bool blind = false, stubborn = false, miser = false, saver = false, content = false, trials = false, packs = false;
  inline static bool over = false;

  void change(const std::string& word);
  void onStart() override;

 private:
  static UIManager& screens() { return *UIManager::Instance(); }
  static int level() { return GameRes::GetLevel(Level_type::Normal); }
  static bool atHome();
  bool buys() const { return !miser && (!content || level() <= 100); }

  Routine live();
  Routine goHome();
  Routine earn(int& sum, std::function<Running()> how);
  Routine fight();
  Routine takeAnother();
  Routine fightToTheEnd();
  void report(Purse spent, Purse won);

  // What lies open, and the garage (career_spends.cpp).
  Routine collect();
  Routine collectFrom(UIName screen);
  void openChests();
  Routine takePacks();
  Routine take(UIName screen, std::string path);  // what that button gives
  Routine spend();
  Routine upgradeDrones();
  Routine research();
  bool saves() const;

  // The other ways to fight (career_trials.cpp).
  Routine tryAll();
  Routine tryOne(std::string name, std::function<void()> start);

  // Thirty evenings (month.cpp).
  Routine month();
  Routine evening();
  Routine buy();
  Routine others();
  Routine fightBosses(const char* turn);
  Routine fightForGuild();
  Routine fightElsewhere(std::function<void()> start);
  void writeDay(int day) const;
  Routine writePlaces(int day);
  struct Evening {
    int won = 0, tried = 0;                              // battles of the campaign
    int campaign = 0, others = 0, gifts = 0, spent = 0;  // gold
    int revenge = 0;                                     // seconds
  } today;
  int yesterday = 0;          // gold won in all
  bool upgradedToday = true;  // a month's player takes one each day, even while he saves

  struct Battle {
    int level = 0, health = 0;
    ELevelDiff difficulty = ELevelDiff::EASY;
    bool won = false;
    double began = 0, ended = 0;
  } battle;
  int tries = 0, battles = 0;
};
