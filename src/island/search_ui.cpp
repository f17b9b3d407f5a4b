// Two cards slide in: the player, and whoever is found. Then the battle begins behind them.
#include "battle/hud/gameplay_ui.h"
#include "battle/level/level_manager.h"
#include "battle/run/game_manager.h"
#include "engine/core/random.h"
#include "engine/core/routine.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/motion.h"
#include "engine/ui/skeleton_view.h"
#include "island/mg_pvp.h"
#include "sound/audio_manager.h"
#include "ui/main_button.h"
#include "ui/text_mutil.h"

struct InforUserOnSearching {
  RaidPanel user;
  Ref<SkeletonView> tankPreview;
  Ref<Label> tankName;
  Ref<Rect> rectTransform;

  void Init(const DataUser& data);
};

// Show() starts two routines: writeText() moves the dots while search() waits for an opponent,
// shows him and starts the battle. search() ends writeText() once there is an answer, and Show()
// first stops a search that is still going, so that one opening can't start two battles.
class UISearchUser : public UIBase {
 public:
  InforUserOnSearching player, enemy;
  Ref<Image> imgBg;
  Ref<Label> txtSearching;
  Ref<Rect> recVs;
  Ref<Label> difficulty;
  Ref<Button> another;                     // after a defeat
  float timeMove = 0.5f, timeWait = 1.3f;  // seconds: a card's way, and how long both are shown

  void SetUp() override;
  void Show() override;
  void Back() override {}  // there is a battle to come

 private:
  Routine search();
  Routine writeText();
  void startBattle();
  Running searching, writing;
};

RECORD(InforUserOnSearching, user, tankPreview, tankName, rectTransform)
COMPONENT(UISearchUser, UIBase, player, enemy, imgBg, txtSearching, recVs, difficulty, another, timeMove, timeWait)

static constexpr float kOutside = 2000;

// Both cards are filled here, from the same kind of record, whether it is the player's or the
// opponent's.
void InforUserOnSearching::Init(const DataUser& data) {
  user.show(data.shown());
  const Tank& tank = PlayerTank::ofRecord(RewardType(data.tankUse));
  PlayerTank::dress(*tankPreview, tank, data.tankEvolution);
  UIExtention::SetText(tankName.get(), tank.name);
}

// How hard the raid will be. The first ones are easy, whoever it is.
static ELevelDiff difficultyOf(const DataUser& opponent) {
  // At level 4 the raid is still easy; from 5 on the opponent's island decides. The label and
  // startBattle() both ask here, so what is told is what is played.
  constexpr int kFirstDifficult = 5;
  if (GameRes::GetLevel(Level_type::Normal) < kFirstDifficult) return ELevelDiff::EASY;
  return islands::ConvertProgressIslandToLevel(opponent.idIsland, opponent.progressIsland).diff;
}
static void tell(Label& label, ELevelDiff difficulty) {
  bool hard = difficulty == ELevelDiff::HARD, easy = difficulty == ELevelDiff::EASY;
  UIExtention::SetText(&label, hard ? "opponent_hard" : easy ? "easy" : "normal");
  label.color = Color::hex(hard ? 0xff8a6a : easy ? 0x8fe06a : 0xffd65a);
}

void UISearchUser::SetUp() {
  UIBase::SetUp();
  another->click.listen(*this, [] { MGPvP::Instance()->searchAnother(); });
}
void UISearchUser::Show() {
  UIBase::Show();
  searching.stop();
  recVs->object->setActive(false);
  another->object->setActive(false);
  imgBg->color.a = 0;
  fadeTo(*imgBg, 1, 0.25f);
  player.Init(DataUser::GetMyData());
  // Init() has just filled this panel from the record, so this has to come after it to replace
  // what is shown.
  player.user.show(myRaidUser());
  // Both cards begin outside. The player's slides in at once, the enemy's waits there until
  // search() knows who he is.
  player.rectTransform->at.x = -kOutside;
  enemy.rectTransform->at.x = kOutside;
  slideXTo(*player.rectTransform, 0, timeMove).ease(Ease::OutBack);
  txtSearching->object->setActive(true);
  writing = run(writeText());
  searching = run(search());
}
Routine UISearchUser::writeText() {
  // From no dot to three, then from none again. It has no end of its own: search() stops it.
  for (int dots = 0;; dots = (dots + 1) % 4) {
    std::string points(dots, '.');
    UIExtention::SetText(txtSearching.get(), "searching_opponent", {points});
    co_await realSeconds(0.2f);
  }
}

// Whoever has seen enough begins at once.
static bool tappedBeside(const Button& button) {
  const Pointer* finger = input().pointer();
  // A press on the button itself doesn't count, or asking for another opponent would begin the
  // battle with this one.
  return finger && finger->pressed && !isOnTopAt(finger->at, *button.object);
}
Routine UISearchUser::search() {
  using enum MGPvP::ERequestState;
  MGPvP* raids = MGPvP::Instance();
  // The search takes a second or two even if the answer is there already.
  co_await realSeconds(looksRandom().range(1.0f, 2.0f));
  co_await until([raids] { return raids->requestState != NOT_REQUEST; });
  // A failed request ends the wait as well. The replacement has to be asked for before
  // currentUserAttack is read below.
  if (raids->requestState == ERROR) raids->GetFakeUser();
  writing.stop();
  txtSearching->object->setActive(false);
  enemy.Init(raids->currentUserAttack);
  tell(*difficulty, difficultyOf(raids->currentUserAttack));
  raids->keep();
  co_await slideXTo(*enemy.rectTransform, 0, 0.5f).ease(Ease::OutBack);

  audio().PlayMatchUserFx();
  co_await seconds(0.3f);
  recVs->object->setActive(true);
  recVs->object->setScale(6);
  recVs->at = {0, 0};
  co_await scaleTo(*recVs->object, 1, 0.3f).ease(Ease::OutBack);
  constexpr float kDecides = 1.5f;
  // In a revenge the opponent is settled, so no other is offered.
  bool offers = !raid().isRevenge && raids->hasLost();
  another->object->setActive(offers);
  // With the usual timeWait that is 1.3 seconds, or 2.8 when there is something to decide. Enter
  // or a tap beside the button ends it sooner.
  double end = gameTime() + timeWait + (offers ? kDecides : 0);
  co_await until([this, end] { return gameTime() >= end || enterPressed() || tappedBeside(*another); });
  // Taken away before the battle starts, so that nobody can ask for another opponent once it is
  // being built.
  another->object->setActive(false);
  startBattle();
  co_await nextFrame();  // it is being built: the cards wait for it

  // These three run side by side and only the enemy's card is awaited. It takes longest, 0.35
  // seconds, so the others have arrived when Hide() comes.
  slideXTo(*player.rectTransform, -kOutside, 0.3f).ease(Ease::InQuad);
  slideYTo(*recVs, 1500, 0.25f).ease(Ease::InQuad);
  fadeTo(*imgBg, 0, 0.3f);
  co_await slideXTo(*enemy.rectTransform, kOutside, 0.35f).ease(Ease::InQuad);
  Hide();
}
void UISearchUser::startBattle() {
  const DataUser& opponent = MGPvP::Instance()->currentUserAttack;
  int level = GameRes::GetLevel(Level_type::Normal);
  battle.gameMode = GameMode::ADVENTURE;
  // Mode and difficulty are set before PlayGame() starts the level.
  LevelManager::Instance()->ChooseDiffLevel(GameMode::ADVENTURE, difficultyOf(opponent));
  // A usual raid is fought at the player's own level. For a revenge the level is worked out from
  // his level, what he has built, and the opponent's island, progress and stars.
  if (raid().isRevenge)
    level = islands::levelOfRevenge(level, MGPvP::built(), {opponent.idIsland, opponent.progressIsland, opponent.sumStar});
  GameManager::Instance()->PlayGame(level, true);
}
