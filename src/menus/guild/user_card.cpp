// The card of another player: who he is, how strong, the tanks that he commands, and his guild.
#include "base/numbers.h"
#include "data/records.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "lane/deck.h"
#include "lane/tank_card.h"
#include "menus/guild/guild_panel.h"
#include "sdk/country_codes.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

class UIUserInfor : public UIBase {
 public:
  Ref<Image> imgFlag, imgAva, imgFrame;
  Ref<Label> txtName, txtGuildName, txtEloValue, txtPower, txtLevel;
  Ref<Object> guild, emblem, deck;
  Ref<CopyList> holdTankCard;

  // Writes all it shows straight into the parts of the card and keeps neither argument in a field.
  // guildData may be null.
  void Init(const DataUserInfor& data, const GuildData* guildData);
};
COMPONENT(UIUserInfor, UIBase, imgFlag, imgAva, imgFrame, txtName, txtGuildName, txtEloValue, txtPower, txtLevel, guild, emblem, deck,
          holdTankCard)

void UIUserInfor::Init(const DataUserInfor& data, const GuildData* guildData) {
  constexpr size_t kMostTanks = 5;  // there is no room for more
  imgFlag->picture = FlagManager::Instance().getFlagSprite(data.country, "us");
  imgAva->picture = AvatarData::GetAvata(data.avaId);
  imgFrame->picture = AvatarData::GetFrame(data.frameId);
  txtName->text = data.name;
  txtEloValue->text = std::to_string(data.eloCommander);
  txtPower->text = shortNumber(data.shownPower());
  UIExtention::SetText(txtLevel.get(), "campaign_level_x", {std::to_string(data.level)});
  std::vector<DataTankInfor> tanks = deckOf(data.tanks);
  // The min lets resize only shorten: 7 tanks become 5, while 3 stay 3. A plain resize to 5 would
  // add blank tanks to a short deck.
  tanks.resize(std::min(tanks.size(), kMostTanks));
  deck->setActive(!tanks.empty());
  // The function refers to the local `tanks`, so it may run only during this call of show. An
  // empty deck shows no cards, and its frame was hidden above.
  holdTankCard->show(int(tanks.size()), [&](Object& card, int i) { card.get<TankCardUI>()->Init(tanks[size_t(i)]); });
  // Without a known guild this part is hidden, and its name and emblem are left as they were.
  guild->setActive(guildData);
  if (!guildData) return;
  txtGuildName->text = guildData->name;
  showEmblem(*emblem, *guildData);
}

void showPlayer(const DataUserInfor& user, const GuildData* guild) {
  // The screen is opened first, and the instance that ShowUI returns is then filled for this
  // player.
  UIManager::Instance()->ShowUI<UIUserInfor>(UIName::USERINFOR, kKeepTopBar, 2)->Init(user, guild);
}
