/*
 * Shows the islands side by side on a stage of their own, where the player looks around, reads
 * what houses give, starts a raid or builds. curId is the island in view: ChangeView() keeps its
 * neighbours, spawns those that lack and moves the whole row. RefreshUI() brings the screen up to
 * what MGPvP holds, but stays out while IsBuild is set. Building goes from SetupToBuild() through
 * the callbacks of build to EndBuild(), which opens a chest if there is one and then gives the
 * panels back. The stage must be open before an island is spawned.
 */
#include "island/view_ui.h"

#include "base/numbers.h"
#include "battle/run/game_manager.h"
#include "data/records.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/stage/solids.h"
#include "engine/ui/button.h"
#include "engine/ui/motion.h"
#include "island/build_sequence.h"
#include "island/island_object.h"
#include "island/mg_pvp.h"
#include "island/raid_popups.h"
#include "sdk/languages.h"
#include "sound/audio_manager.h"
#include "ui/badges.h"
#include "ui/bars.h"
#include "ui/chest_open_ui.h"
#include "ui/screen_button.h"
#include "ui/text_mutil.h"
#include "ui/ui_manager.h"

COMPONENT(UIViewIsland, UIBase, btnBack, btnNext, btnPlay, btnInforIsland, btnIdleChest, btnBuild, txtNameIsland, txtStarValue,
          txtPointIsland, txtTimeIdleChest, imgShield, imgDecorChest, panels, inforIsland, holdIslandStats, rowStatsPf, build, houseSign)

static constexpr int kAround = 1;  // shown on each side

// This screen's badge is lit by the idle chest's too, not just by points that can be built with.
static const EnterBadge islandBadges[] = {{UIName::ViewIsland, [] { return MGPvP::PointIsland > 0 || hasBadge(UIName::IdleChest); }},
                                          {UIName::AttackHistory, [] { return MGPvP::HasOtherAttack.get(); }},
                                          {UIName::IdleChest, [] { return MGPvP::CheckUnlockIdleChest() && MGPvP::idleChest().ready(); }}};

// --- the sea -----------------------------------------------------------------------------------------------------------------------------
void IslandStage::open() {
  // Closing first means that opening twice doesn't leave a second stage behind.
  close();
  stage = &instantiate(Template::named("Island/stage"));
}
void IslandStage::close() {
  // The pointer is empty before the stage is destroyed, so closing again does nothing.
  if (stage) destroy(*std::exchange(stage, nullptr));
}
// Like hold(), this needs an open stage: the pointer isn't checked.
Diorama& IslandStage::eye() const { return *stage->get<Diorama>(); }
Object& IslandStage::hold() const { return *stage->child("Hold"); }

// --- the screen --------------------------------------------------------------------------------------------------------------------------
void UIViewIsland::SetUp() {
  UIBase::SetUp();
  btnBack->click.listen(*this, [this] { ChangeView(curId - 1, true); });
  btnNext->click.listen(*this, [this] { ChangeView(curId + 1, true); });
  btnPlay->click.listen(*this, [] {
    audio().PlayStartGameButtonFx();
    playNextRaid();
  });
  btnInforIsland->click.listen(*this, [this] { ActiveInforIsland(!inforIsland->active()); });
  btnBuild->click.listen(*this, [this] { SetupToBuild(); });
}
void UIViewIsland::Show() {
  UIBase::Show();
  IsBuild = false;
  panels->setActive(true);
  inforIsland->setActive(false);
  if (!stage) stage.open();
  showUnseenChest();
  SpawnViewIsland(MGPvP::IslandId);
  MGPvP::Instance()->RequestAttackHistory();  // it may take shields and progress
  RefreshUI();
}
void UIViewIsland::Hide(bool hasShowOutAnim) {
  // SetupToBuild() hides these buttons. Whoever leaves while it builds gets them back here.
  TopUI::showPlusButtons(true);
  UIBase::Hide(hasShowOutAnim);
}
// The first step back only closes the panel with the stats, if it is open.
void UIViewIsland::Back() { inforIsland->active() ? ActiveInforIsland(false) : UIBase::Back(); }
void UIViewIsland::onDisable() {
  UIBase::onDisable();
  stage.close();
  // The islands hang below the stage and go with it, so the list of them is emptied as well.
  listViewIsland.clear();
}
void UIViewIsland::RefreshUI() {
  // During building the island is shown from its earlier state onwards; setting it to MGPvP's
  // progress here would break into that.
  if (IsBuild) return;
  for (ScreenButton* button : object->all<ScreenButton>()) button->RefreshUI();  // first: it shows the chest's, too
  int points = MGPvP::PointIsland;
  txtStarValue->text = std::to_string(MGPvP::StarAmount);
  // It counts from the number that is on the screen now; a text without one counts from 0.
  countTo(*txtPointIsland, std::atoi(txtPointIsland->text.c_str()), points, 0.8f);
  btnBuild->object->setActive(points > 0);
  btnIdleChest->object->setActive(MGPvP::CheckUnlockIdleChest());
  // With two shields, the pictures 0 and 1 are white and the rest are dark.
  for (size_t i = 0; i < imgShield.size(); ++i) imgShield[i]->color = Color::hex(MGPvP::ShieldAmount > int(i) ? 0xffffff : 0x3a4560);
  if (IslandObject* mine = islandShown(MGPvP::IslandId)) {
    mine->Init(mine->data, MGPvP::IslandId, MGPvP::IslandProgress);
    mine->SetShield(MGPvP::ShieldAmount > 0);
    mine->ShowSmoke(MGPvP::PointsToRepair > 0);
  }
}
void UIViewIsland::onFrame(float) {
  IslandObject* mine = curId == MGPvP::IslandId ? islandShown(curId) : nullptr;
  houseSign->object->setActive(mine);
  if (mine) showHouseSign(*houseSign, stage.eye(), *mine->curComponentFill());
  if (IsBuild || !btnIdleChest->object->active()) return;
  int64_t elapsed = MGPvP::idleChest().elapsed;
  txtTimeIdleChest->text = clockText(elapsed);
  showHeap(*imgDecorChest, elapsed);
}

// --- islands -----------------------------------------------------------------------------------------------------------------------------
IslandObject* UIViewIsland::islandShown(int id) const {
  // An island may be gone while its entry remains, so the reference is checked before its id. Null
  // means that this island isn't among those spawned.
  for (const Ref<IslandObject>& island : listViewIsland)
    if (island && island->data.Id == id) return island.get();
  return nullptr;
}
IslandObject& UIViewIsland::spawn(int id, int userIsland, int userProgress) {
  DataIsland data = islands::GetDataIsland(id);
  // The place follows from the id alone, so islands can be spawned in any order and still stand in
  // their row.
  IslandObject& island = SpawnIsland(data, stage.hold(), {kIslandsApart * float(id), 0, 0});
  island.Init(data, userIsland, userProgress);
  listViewIsland.push_back(Ref(&island));
  return island;
}
void UIViewIsland::SpawnViewIsland(int id) {
  // All go, even those near enough to stay, so that ChangeView() spawns them with the present
  // progress.
  for (const Ref<IslandObject>& island : listViewIsland)
    if (island) destroy(*island->object);
  listViewIsland.clear();
  ChangeView(id, false);
}
// Those that are near, and no others.
void UIViewIsland::ChangeView(int id, bool glide) {
  curId = std::max(0, id);
  std::erase_if(listViewIsland, [&](const Ref<IslandObject>& island) {
    // They are kept one step further than they are spawned, so that what slides out of view is
    // still there. From 3 to 4, island 5 is added, 2 stays and 1 goes.
    if (std::abs(island->data.Id - curId) <= kAround + 1) return false;
    destroy(*island->object);
    return true;
  });
  for (int near = std::max(0, curId - kAround); near <= curId + kAround; ++near)
    if (!islandShown(near)) spawn(near, MGPvP::IslandId, MGPvP::IslandProgress);
  for (const Ref<IslandObject>& island : listViewIsland) island->get<RotationObject>()->held = island->data.Id != curId;
  txtNameIsland->text = Chapter::GetNameChapter(curId);
  btnBack->object->setActive(curId > 0);
  // An earlier glide would go on pulling the row towards its own island.
  moving.stop();
  // The row moves against the island's place: island 2 stands two distances to the right, so the
  // row goes two to the left.
  vec3 at(-kIslandsApart * float(curId), 0, 0);
  if (glide)
    moving = moveTo3(stage.hold(), at, 0.5f).ease(Ease::InOutQuad);
  else
    stage.hold().setLocalPosition(at);
  if (inforIsland->active()) InitIslandStats();
}

void UIViewIsland::ActiveInforIsland(bool isActive) {
  inforIsland->setActive(isActive);
  if (isActive) InitIslandStats();
}
// What each house gives; grey until it stands.
void UIViewIsland::InitIslandStats() {
  // The last house that isn't locked: on the player's own island the one he has reached, on
  // earlier islands 99 and so all of them, on later ones -1 and so none.
  int mine = MGPvP::IslandId, current = curId == mine ? islands::GetCurrentIdxHouse(mine, MGPvP::IslandProgress) : curId < mine ? 99 : -1;
  size_t row = 0;
  // Asked anew each time, because instantiate() below adds to these children.
  auto rows = [&] { return holdIslandStats->children(); };
  auto groups = islands::GetStatsIsland(curId);
  for (int house = 0; house < int(groups.size()); ++house)
    for (const DataStatsIsland& bonus : groups[house].data) {
      Object& shown = row < rows().size() ? *rows()[row] : instantiate(*rowStatsPf, holdIslandStats.get());
      ++row;
      shown.setActive(true);
      UIExtention::SetValue(shown.child("Text")->get<Label>(), textOf(bonus));
      shown.child("Lock")->setActive(house > current);
    }
  // Rows are used again for the next island. If that one has fewer bonuses, those left over are
  // hidden.
  for (; row < rows().size(); ++row) rows()[row]->setActive(false);
}

// --- building ----------------------------------------------------------------------------------------------------------------------------
void UIViewIsland::SetupToBuild() {
  if (IsBuild || pending("End") || MGPvP::PointIsland <= 0) return;  // the chest of a finished island comes first
  IsBuild = true;
  ActiveInforIsland(false);
  panels->setActive(false);
  TopUI::showPlusButtons(false);
  if (UIController* tabs = UIManager::Instance()->controllerUI.get()) tabs->object->setActive(false);
  // Shared, because the callbacks and the delayed start below still need it when this method has
  // returned.
  auto building = std::make_shared<Building>(MGPvP::SetupToBuild());
  ChangeView(building->from.idIsland, true);
  build->nextIsland = [this](int id) { nextIsland(id); };
  build->onCompleteBuild = [this, building] { EndBuild(*building); };
  // Half a second is what the glide takes. ChangeView() has also made sure that the island is
  // there to be found.
  later("Build", 0.5f, [this, building] {
    IslandObject& island = *islandShown(building->from.idIsland);
    // Back to what stood before, so that the building can be seen from its beginning.
    island.Init(island.data, building->from.idIsland, building->from.progress);
    build->begin(stage.eye(), island, building->from, building->points, building->toRepair);
  });
}
void UIViewIsland::showUnseenChest() {
  Building building;
  // Taken out as it is read, so the chest is shown once. A Building with nothing but a chest then
  // goes the same way as a finished one.
  building.lastChest = std::exchange(MGPvP::Instance()->unseenChest, {});
  if (!building.lastChest.empty()) EndBuild(building);
}
void UIViewIsland::nextIsland(int id) {
  ChangeView(id, true);
  // A little longer than the glide of 0.5 seconds, so that building goes on when the island has
  // arrived.
  later("Next", 0.6f, [this, id] {
    IslandObject& island = *islandShown(id);
    // It may have been spawned with progress that MGPvP already counts; here it has to begin
    // empty.
    island.Init(island.data, id, 0);
    build->go(island);
  });
}
void UIViewIsland::EndBuild(const Building& building) {
  // The chest can outlast this screen, so the end holds a reference it can check, and does nothing
  // if the screen is gone or hidden.
  auto end = [self = Ref<UIViewIsland>(this)] {
    if (!self || !self->object->active()) return;
    self->IsBuild = false;
    self->panels->setActive(true);
    TopUI::showPlusButtons(true);
    if (UIController* tabs = UIManager::Instance()->controllerUI.get()) tabs->object->setActive(true);
  };
  if (building.lastChest.empty()) return later("End", 0.8f, end);
  // The building is copied: the one from showUnseenChest() is gone long before the 0.8 seconds are
  // over. While "End" is pending, SetupToBuild() refuses to start.
  later("End", 0.8f, [building, end] {
    auto& chest = *UIManager::Instance()->ShowUI<ChestOpenUI>(UIName::CHEST_OPEN_UI, 0, 2);
    chest.OnComplete = end;
    chest.OpenGift(building.lastChest);
  });
}
