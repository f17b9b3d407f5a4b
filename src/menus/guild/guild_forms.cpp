// What a guild's founder and its leader fill in, the choice of its coat of arms, and the notice to its members.
#include "data/data_manager.h"
#include "engine/core/utf8.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "menus/guild/guild_panel.h"
#include "sdk/languages.h"
#include "ui/loading_panel.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

// What founding and settings share: edit fills the fields from a guild, check reads them back and
// complains of what is lacking, and send, which each form defines, gets the finished guild.
class GuildForm : public GuildPanel {
 public:
  Ref<InputField> ipGuildName, ipDes, ipMiniumLevel;
  Ref<Object> emblem;
  Ref<Button> btnOpenPopupChangeAva, btnConfirm;
  Ref<Tabs> btnOptionVerification;

  void onStart() override;
  void edit(const GuildData& guild);

 protected:
  virtual void send(const GuildData& edited) = 0;

 private:
  void check();
  // The guild as edit received it, with the emblem chosen since. Whatever has no field on the form
  // is carried through here to send.
  GuildData looks;
};
COMPONENT(GuildForm, GuildPanel, ipGuildName, ipDes, ipMiniumLevel, emblem, btnOpenPopupChangeAva, btnConfirm, btnOptionVerification)

class UICreateGuild : public GuildForm {
 public:
  Ref<Label> txtCreatePrice;
  void Show() override;

 protected:
  void send(const GuildData& edited) override;
};
COMPONENT(UICreateGuild, GuildForm, txtCreatePrice)

class UIGuildSetting : public GuildForm {
 public:
  void Show() override { edit(GuildManager::myGuildData()); }

 protected:
  void send(const GuildData& edited) override;
};
COMPONENT(UIGuildSetting, GuildForm)

// --- the coat of arms --------------------------------------------------------------------------------------------------------------------
class UIChangeAvaGuild : public GuildPanel {
 public:
  Ref<Tabs> kinds;
  Ref<RecycleList> list;
  Ref<Object> emblem;

  void onStart() override;
  void edit(const GuildData& guild, std::function<void(const GuildData&)> onChange);

 private:
  void showKind();
  GuildData looks;
  std::function<void(const GuildData&)> changed;
};
COMPONENT(UIChangeAvaGuild, GuildPanel, kinds, list, emblem)

void UIChangeAvaGuild::onStart() {
  GuildPanel::onStart();
  kinds->changed.listen(*this, [this](int) { showKind(); });
}
void UIChangeAvaGuild::edit(const GuildData& guild, std::function<void(const GuildData&)> onChange) {
  looks = guild;
  changed = std::move(onChange);
  kinds->select(0);
  // Called outright, so that the list and the emblem belong to the new guild even if selecting the
  // tab doesn't count as a change.
  showKind();
}
void UIChangeAvaGuild::showKind() {
  const GuildTables& tables = guildTables();
  // This array and the next must keep the order of the tabs: tab 0 pairs the avatars with avaId,
  // tab 1 the frames with frameId, tab 2 the backgrounds with backgroundId.
  const std::vector<Picture>* pictures[] = {&tables.avatars, &tables.frames, &tables.backgrounds};
  int* ids[] = {&looks.avaId, &looks.frameId, &looks.backgroundId};
  size_t kind = size_t(std::clamp(kinds->selected, 0, 2));
  // The two arrays end with this call, so the function takes the chosen pointers out of them. The
  // id points into looks, and so a tap writes straight into the guild being edited.
  list->fill = [this, all = pictures[kind], id = ids[kind]](Object& cell, int i) {
    cell.child("Chosen")->setActive(i == *id);
    cell.child("Picture")->get<Image>()->picture = all->at(size_t(i));
    Button& button = *cell.get<Button>();
    button.click.clear();
    button.click.listen(button, [this, id, i] {
      *id = i;
      showEmblem(*emblem, looks);
      list->refill();
      changed(looks);
    });
  };
  list->show(int(pictures[kind]->size()));
  showEmblem(*emblem, looks);
}

// --- founding, and settings --------------------------------------------------------------------------------------------------------------
void GuildForm::onStart() {
  GuildPanel::onStart();
  btnConfirm->click.listen(*this, [this] { check(); });
  btnOpenPopupChangeAva->click.listen(*this, [this] {
    // The form may be gone by the time a picture is tapped, hence the Ref and its test. Only looks
    // and the emblem change here; what has been typed stays in the input fields until check reads
    // it. The cast throws if the popup named Picker holds another kind of panel.
    dynamic_cast<UIChangeAvaGuild&>(UIGuild::open("Picker")).edit(looks, [self = Ref<GuildForm>(this)](const GuildData& now) {
      if (!self) return;
      self->looks = now;
      showEmblem(*self->emblem, now);
    });
  });
}
void GuildForm::edit(const GuildData& guild) {
  looks = guild;
  ipGuildName->set(guild.name);
  ipDes->set(guild.description);
  ipMiniumLevel->set(std::to_string(guild.rqMinLevel));
  // There are three ways to join, numbered 0 to 2, and a stored value outside them selects the
  // nearest tab.
  btnOptionVerification->select(std::clamp(guild.verificationType, 0, 2));
  showEmblem(*emblem, guild);
}
void GuildForm::check() {
  const std::string& level = ipMiniumLevel->text;
  // The digits are tested first, because atoi alone would read "12a" as 12. Empty text, "-5" and
  // "0" are all turned down, while "007" counts as 7.
  bool isNumber = !level.empty() && level.find_first_not_of("0123456789") == level.npos && std::atoi(level.c_str()) > 0;
  // Starts from looks rather than from an empty guild, so the emblem and the fields not shown on
  // the form are sent along unchanged.
  GuildData edited = looks;
  edited.name = trimmed(ipGuildName->text), edited.description = ipDes->text;
  edited.rqMinLevel = std::atoi(level.c_str());
  edited.verificationType = btnOptionVerification->selected;
  // Runs before the tests below, so they judge the name and description as this call leaves them.
  edited.check();
  // One complaint at a time: with everything left empty, the description is asked for first, then
  // the name, then the level.
  const char* lacks = edited.description.empty() ? "you_need_to_enter_des_guild"
                      : edited.name.empty()      ? "you_need_to_enter_the_guild_name"
                      : !isNumber                ? "you_need_to_enter_minimum_level"
                                                 : nullptr;
  lacks ? UIManager::Instance()->uiToast->GetNoti(lacks) : send(edited);
}
void UICreateGuild::Show() {
  GuildData fresh;
  // A new guild begins with a ready description, so the founder needs to write one only if he
  // wants his own.
  fresh.description = MutilLanguage::getStringWithKey("guild_first_words");
  txtCreatePrice->text = std::to_string(guildTables().priceCreateGuild);
  edit(fresh);
}
void UICreateGuild::send(const GuildData& edited) {
  UIManager& screens = *UIManager::Instance();
  // Exactly the price is enough. With fewer gems it ends here, before the loading panel is shown
  // and anything is sent.
  if (DataManager::GetGem() < guildTables().priceCreateGuild) return screens.uiToast->GetNoti("not_enought_gem_to_create_guild");
  screens.ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Init();
  GuildManager::CreateGuild(edited, [](GuildManager::Founding founding) {
    using enum GuildManager::Founding;
    // Comes before the outcome is looked at, so the loading panel goes away whichever it is.
    UIManager::Instance()->HideUI(UIName::LOADING);
    // Founding makes the player a member, so the whole screen is shown anew and changes from the
    // list to the guild's home.
    if (founding == done) return UIGuild::reshow();
    UIManager::Instance()->uiToast->GetNoti(founding == refused ? "create_guild_failed" : "create_guild_unheard");
  });
}
void UIGuildSetting::send(const GuildData& edited) {
  // The guild is captured by copy, as the answer comes after this call has ended. The toast is for
  // success alone; askGuild tells of the other answers itself.
  askGuild([edited](GuildManager::Done done) { GuildManager::PostGuildInfor(edited, std::move(done)); },
           [] { UIManager::Instance()->uiToast->GetNoti("guild_saved"); });
}

// --- the notice --------------------------------------------------------------------------------------------------------------------------
class UIGuildNoti : public GuildPanel {
 public:
  Ref<InputField> ipGuildNoti;
  Ref<Button> btnConfirm;

  void onStart() override;
};
COMPONENT(UIGuildNoti, GuildPanel, ipGuildNoti, btnConfirm)

void UIGuildNoti::onStart() {
  GuildPanel::onStart();
  btnConfirm->click.listen(*this, [this] {
    std::string text = ipGuildNoti->text;
    // Only a wholly empty text is stopped here, and then nothing is sent.
    if (text.empty()) return UIManager::Instance()->uiToast->GetNoti("you_need_to_enter_the_notification_content");
    askGuild(
        [text, self = Ref<UIGuildNoti>(this)](GuildManager::Done done) {
          GuildManager::PostNoti(text, [done, self](GuildAnswer answer) {
            // The panel closes on a refusal too. After a failure it stays open with its text, so
            // the notice can be sent again.
            if (self && answer != GuildAnswer::failed) self->object->setActive(false);
            // Must be called even when the panel is gone, since askGuild hides the loading panel
            // from it.
            done(answer);
          });
        },
        [] {});
  });
}
