// The card of another player: who he is, how strong, the tanks that he commands, and his guild.
#include "base/numbers.h"
#include "data/records.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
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

  void Init(const DataUserInfor& data, const GuildData* guildData);
};
COMPONENT(UIUserInfor, UIBase, imgFlag, imgAva, imgFrame, txtName, txtGuildName, txtEloValue, txtPower, txtLevel, guild, emblem, deck,
          holdTankCard)

static void showTank(Object& card, const DataTankInfor& info) {
  const Tank& tank = PlayerTank::ofRecord(info.tankType);
  card.get<Image>()->picture = DataManager::GetFrameCard(tank.rality);
  card.child("Picture")->get<Image>()->picture = tank.avatar(info.evolveLevel);
  card.child("Stars")->get<Label>()->text = std::to_string(int(tank.rality) + info.evolveLevel);
  card.child("Level")->get<Label>()->text = "Lv." + std::to_string(info.levelTank);
  UIExtention::SetText(card.child("Name")->get<Label>(), tank.name);
}

void UIUserInfor::Init(const DataUserInfor& data, const GuildData* guildData) {
  constexpr size_t kMostTanks = 5;  // there is no room for more
  imgFlag->picture = FlagManager::Instance().getFlagSprite(data.country, "us");
  imgAva->picture = AvatarData::GetAvata(data.avaId);
  imgFrame->picture = AvatarData::GetFrame(data.frameId);
  txtName->text = data.name;
  txtEloValue->text = std::to_string(data.eloCommander);
  txtPower->text = shortNumber(DataUserInfor::GetPower(data));
  txtLevel->text = "Lv." + std::to_string(data.level);
  std::vector<DataTankInfor> tanks = data.tanks.value_or(std::vector<DataTankInfor>());
  std::erase_if(tanks, [](const DataTankInfor& tank) { return !tank.usedModeCommander; });
  tanks.resize(std::min(tanks.size(), kMostTanks));
  deck->setActive(!tanks.empty());
  holdTankCard->show(int(tanks.size()), [&](Object& card, int i) { showTank(card, tanks[size_t(i)]); });
  guild->setActive(guildData);
  if (!guildData) return;
  txtGuildName->text = guildData->name;
  showEmblem(*emblem, *guildData);
}

void showPlayer(const DataUserInfor& user, const GuildData* guild) {
  UIManager::Instance()->ShowUI<UIUserInfor>(UIName::USERINFOR, kKeepTopBar, 2)->Init(user, guild);
}
