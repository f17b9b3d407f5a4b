// Who asks to join, for those who may let them in.
#include <set>

#include "engine/ui/button.h"
#include "engine/ui/lists.h"
#include "menus/guild/guild_panel.h"
#include "menus/guild/member_row.h"

class UIGuildRecruitment : public GuildPanel {
 public:
  Ref<RecycleList> scrollUserInfor;
  Ref<Button> btnAcceptAll;
  Ref<Object> nobody;

  void onStart() override;
  void Show() override;
  void RefreshUI() override;

 private:
  // A copy of the guild's list. The rows are filled from it by index, so it must be renewed before
  // the list is given a new count.
  std::vector<DataUserInfor> users;
};
COMPONENT(UIGuildRecruitment, GuildPanel, scrollUserInfor, btnAcceptAll, nobody)

static std::set<std::string> answering;  // players about whom the server was told and hasn't said anything yet

// A player whose answer is still under way is not answered again: insert reports that he is there
// already, and the second tap ends here. The set belongs to no panel, so closing this one forgets
// nothing.
static void answer(const std::string& userId, bool accept) {
  if (!answering.insert(userId).second) return;
  UIGuild::refresh();
  GuildManager::answerRequest(userId, accept, [userId](GuildAnswer came) {
    // Taken out before tell redraws the screen, or his buttons would be drawn as still waiting.
    answering.erase(userId);
    tell(came);
  });
}
static void showAsking(Object& row, const DataUserInfor& user) {
  showMember(row, user);
  for (bool accept : {false, true}) {
    Button& button = *row.child(accept ? "Side/Accept" : "Side/Reject")->get<Button>();
    button.interactable = !answering.contains(user.userId);
    // A row is filled again for other players, so the old listener goes first; otherwise one tap
    // would also answer for whoever stood here before.
    button.click.clear();
    button.click.listen(button, [id = user.userId, accept] { answer(id, accept); });
  }
}

void UIGuildRecruitment::onStart() {
  GuildPanel::onStart();
  btnAcceptAll->click.listen(
      *this, [] { askGuild([](GuildManager::Done done) { GuildManager::answerRequest("", true, std::move(done)); }, [] {}); });
}
// Draws at once from the requests already known, then asks the server for them and refreshes when
// it replies. The fill function is set first, because showing rows calls for it.
void UIGuildRecruitment::Show() {
  scrollUserInfor->fill = [this](Object& row, int i) { showAsking(row, users.at(size_t(i))); };
  scrollUserInfor->show(0);
  RefreshUI();
  GuildManager::requestAsking(UIGuild::refresh);
}
void UIGuildRecruitment::RefreshUI() {
  users = GuildManager::myGuildData().memberRequestJoin;
  btnAcceptAll->object->setActive(!users.empty());
  nobody->setActive(users.empty());
  showAgain(*scrollUserInfor, int(users.size()));
}
