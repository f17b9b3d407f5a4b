// The player's mail: the letters on the left, the open one on the right.
#include "data/data_manager.h"
#include "data/name_ctrl.h"
#include "data/rewards.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/scroll_view.h"
#include "mail/mail.h"
#include "ui/loading_panel.h"
#include "ui/reward_list.h"
#include "ui/text_mutil.h"
#include "ui/toast.h"
#include "ui/ui_manager.h"

class MailUI : public UIBase {
 public:
  Ref<RecycleList> allItems;
  Ref<Label> mailTile, mailDesc;
  Ref<ScrollView> letter;
  Ref<RewardListUI> mailReward;
  Ref<Button> receiveButton, deleteButton, deleteAllButton, claimAllButton;
  Ref<Object> mailEmpty;

  void SetUp() override;
  void Show() override;
  void RefreshUI() override;

 private:
  void Initialized();
  void list();
  void OpenMail(int index);
  void makeRoom(size_t gifts);
  void ReceiveGift();
  void DeleteMail();
  void DeleteAllMail();
  void deleteAll();
  void ClaimAllMail();
  void changed();

  int openIndex = -1;
  bool reads = false;                        // the open one was new, or he chose it: others that come don't take its place
  inline static double lastTimeRefresh = 0;  // of the player's last look, real time; 0: never
};
COMPONENT(MailUI, UIBase, allItems, mailTile, mailDesc, letter, mailReward, receiveButton, deleteButton, deleteAllButton, claimAllButton,
          mailEmpty)

static std::vector<MailInfo>& mails() { return mailData().allMails; }
static bool hasGift(const MailInfo& mail) { return !mail.isClaim && mail.allReward() && !mail.allReward()->empty(); }

void MailUI::SetUp() {
  UIBase::SetUp();
  receiveButton->click.listen(*this, [this] { ReceiveGift(); });
  deleteButton->click.listen(*this, [this] { DeleteMail(); });
  deleteAllButton->click.listen(*this, [this] { DeleteAllMail(); });
  claimAllButton->click.listen(*this, [this] { ClaimAllMail(); });
}
void MailUI::Show() {
  constexpr double kWait = 300;
  UIBase::Show();
  allItems->fill = [this](Object& cell, int i) {
    const MailInfo& mail = mails().at(size_t(i));
    cell.child("Open")->setActive(i == openIndex);
    cell.child("New")->setActive(!mail.isRead);
    cell.child("Gift")->setActive(hasGift(mail));
    cell.child("Title")->get<Label>()->text = mail.words().title;
    Button& button = *cell.get<Button>();
    button.click.clear();
    button.click.listen(*this, [this, i] {
      reads = true;
      OpenMail(i);
    });
  };
  Initialized();
  if (lastTimeRefresh > 0 && realTime() - lastTimeRefresh <= kWait) return;
  lastTimeRefresh = realTime();
  UIExtention::SetText(mailEmpty->getInChildren<Label>(), "loading");
  later("Loading", 0.1f, [] { UIManager::Instance()->ShowUI<LoadingPanel>(UIName::LOADING, kKeepTopBar, 2)->Initialized(8); });
  getMailData([self = Ref<MailUI>(this)](bool isHeard) {
    if (!isHeard) lastTimeRefresh = 0;
    if (!self) return;
    UIExtention::SetText(self->mailEmpty->getInChildren<Label>(), isHeard ? "mail_empty" : "no_connect");
    self->cancel("Loading");
    if (!self->object->activeInTree()) return;
    UIManager::Instance()->HideUI(UIName::LOADING);
  });
}

// A letter may come while one reads.
void MailUI::RefreshUI() {
  if (!object->activeInTree() || allItems->count() == int(mails().size())) return;
  if (!reads) return Initialized();
  list();
  changed();
}

// Opens the first that he hasn't read.
void MailUI::Initialized() {
  auto unread = std::ranges::find(mails(), false, &MailInfo::isRead);
  reads = unread != mails().end();
  openIndex = reads ? int(unread - mails().begin()) : mails().empty() ? -1 : 0;
  list();
  OpenMail(openIndex);
}
void MailUI::list() {  // with the one before the open one, so that he sees that there are more
  allItems->show(int(mails().size()));
  allItems->jumpTo(std::max(0, openIndex - 1));
}
// Four gifts stand in a row; more are smaller, and leave less to the text above them, which scrolls.
void MailUI::makeRoom(size_t gifts) {
  constexpr float kWidth = 700, kCell = 157, kTwoRows = 278, kLower = 158, kBoth = 490;
  float scale = gifts <= 4 ? 1 : gifts <= 10 ? 0.82f : 0.5f;
  float height = gifts <= 5 ? kCell * scale : kTwoRows;
  mailReward->object->setScale(scale);
  Rect& rect = *mailReward->get<Rect>();
  rect.size = vec2(kWidth, height) / scale;
  rect.at.y = kLower + (height - rect.size.y) / 2;  // it shrinks about its middle
  letter->get<Rect>()->size.y = gifts ? kBoth - height : kBoth;
}
void MailUI::OpenMail(int index) {
  openIndex = index;
  mailEmpty->setActive(index < 0);
  MailInfo none;
  MailInfo& mail = index < 0 ? none : mails().at(size_t(index));
  mail.isRead = true;
  auto [title, text] = mail.words();
  mailTile->text = title;
  mailDesc->text = text;
  letter->scrollTo({0, 0});
  const Gifts* gifts = mail.allReward();
  makeRoom(gifts ? gifts->size() : 0);
  mailReward->Initialized(gifts ? *gifts : Gifts{}, false);
  changed();
}
void MailUI::changed() {
  bool open = openIndex >= 0, waits = open && hasGift(mails().at(size_t(openIndex)));
  receiveButton->object->setActive(waits);
  deleteButton->object->setActive(open && !waits);
  mailReward->object->get<Group>()->alpha = waits ? 1 : 0.45f;
  claimAllButton->object->setActive(std::any_of(mails().begin(), mails().end(), hasGift));
  deleteAllButton->object->setActive(!mails().empty());
  mailData().SaveMailData();
  allItems->refill();
}

// --- what is done with them --------------------------------------------------------------------------------------------------------------
// VIP points count here: elsewhere they come with what was bought, and are only shown. A chest of the battlefield, which opens nowhere
// else, is opened.
static void receive(const Gifts& gifts) {
  Gifts all;
  for (const GiftData& gift : gifts) {
    if (gift.rewardType == RewardType::POINT_VIP) DataManager::addVipPoints(gift.amount);
    if (gift.rewardType != RewardType::CHEST_DROP) addGift(all, gift);
    for (int i = 0; gift.rewardType == RewardType::CHEST_DROP && i < std::min(gift.amount, 100); ++i)
      for (const GiftData& inside : RewardData::GetGiftChest(gift.rewardType)) addGift(all, inside);
  }
  DataManager::ReceiveGift(true, false, NameCtrl::Mail, {}, all);
}
// The event whose currency a letter brings may be over by now.
static Gifts ofUse(const MailInfo& mail) {
  Gifts gifts = hasGift(mail) ? *mail.allReward() : Gifts();
  std::erase_if(gifts, [](const GiftData& gift) { return !DataManager::isOfUse(gift.rewardType); });
  return gifts;
}
void MailUI::ReceiveGift() {
  MailInfo& mail = mails().at(size_t(openIndex));
  Gifts gifts = ofUse(mail);
  if (gifts.empty()) return UIManager::Instance()->ShowToast("event_not_running");
  mail.isClaim = true;
  changed();
  receive(gifts);
}
void MailUI::ClaimAllMail() {
  Gifts all;
  for (MailInfo& mail : mails()) {
    Gifts gifts = ofUse(mail);
    if (gifts.empty()) continue;
    mail.isRead = mail.isClaim = true;
    for (const GiftData& gift : gifts) addGift(all, gift);
  }
  if (all.empty()) return UIManager::Instance()->ShowToast("event_not_running");
  changed();
  receive(all);
}
void MailUI::DeleteMail() {
  if (openIndex < 0) return;
  MailData::neverAgain(mails().at(size_t(openIndex)).id);
  mails().erase(mails().begin() + openIndex);
  Initialized();
}
void MailUI::DeleteAllMail() {
  bool gifts = std::ranges::any_of(mails(), hasGift);  // a code that stands in a letter may be unused, too
  UIToast& toast = *UIManager::Instance()->uiToast;
  toast.ShowPopNoti(
      gifts ? "delete_gifts_too" : "delete_letters", "", [&toast] { toast.HidePopupNoti(); },
      [&toast, self = Ref<MailUI>(this)] {
        toast.HidePopupNoti();
        if (self) self->deleteAll();
      },
      "key_cancel", "delete_all");
}
void MailUI::deleteAll() {
  for (const MailInfo& mail : mails()) MailData::neverAgain(mail.id);
  mails().clear();
  Initialized();
}
