// The guild's screen and the panels in it: tabs of the guild's home, and popups over it. Each is a template of its own in
// Prefabs/UI/Guild/, and the screen opens it by its name.
#pragma once
#include "guild/guild_manager.h"
#include "ui/ui_base.h"

class Button;
class Counter;
class Image;
class Tabs;

class GuildPanel : public Component {
 public:
  Ref<Button> closeBtn;  // of a popup

  void onStart() override;
  void onEnable() override { Show(); }
  virtual void Show() { RefreshUI(); }  // each time it opens, before onStart
  virtual void RefreshUI() {}           // draws its content anew from what is known now
};

class UIGuild : public UIBase {
 public:
  Ref<Object> uiGuildSceneInfor, uiGuildList, popups;
  Ref<Counter> coin, gem, guildTech;

  void Show() override;
  void RefreshUI() override;
  void Back() override;
  void onFrame(float) override;

  static GuildPanel& open(std::string_view panel);  // of the popups
  static void reshow();                             // after the player has come or gone
  static void showBoss();                           // where a fight began
  static void refresh();                            // the card, the open tab and popup
};

// Asks the server while the player waits, and tells him how it went. `done` only if it did.
void askGuild(const std::function<void(GuildManager::Done)>& step, std::function<void()> done);
void tell(GuildAnswer answer);  // the same, for who asked himself: how it went, and the screen as it is now
void confirm(const std::string& key, const std::string& value, std::function<void()> yes);

// A guild's three pictures, which lie in one another: "Field", "Sign" and "Frame" of Prefabs/UI/Guild/Emblem.
void showEmblem(Object& emblem, const GuildData& guild);
void joinGuild(const std::string& id);                               // none: any that takes him
void showGuild(const GuildData& guild);                              // as others see it
void showPlayer(const DataUserInfor& user, const GuildData* guild);  // his card
