// ./play --scene Words: texts, settings, chance, and a request that fails politely.
#include "engine/core/random.h"
#include "engine/outside/http.h"
#include "engine/state/settings.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"

namespace {
class WordsSample : public Component {
 public:
  Ref<CopyList> languages;
  Ref<Label> visits, dice, answer;
  Ref<InputField> diary;
  Ref<Button> roll, ask;

  void onStart() override;

 private:
  void askServer();
};
COMPONENT(WordsSample, Component, languages, visits, dice, answer, diary, roll, ask)

void WordsSample::onStart() {
  const char* lines[] = {"Ready for battle!", "Bereit für die Schlacht!", "Prêt au combat !", "Готов к бою!", "Έτοιμοι για μάχη!",
                         "Savaşa hazır!",     "Sẵn sàng chiến đấu!",      "戦闘準備完了！",   "准备战斗！",   "전투 준비 완료!",
                         "พร้อมรบแล้ว!",        "युद्ध के लिए तैयार!",          "جاهز للمعركة",     "מוכנים לקרב"};
  languages->show(int(std::size(lines)), [&](Object& line, int i) { line.get<Label>()->text = lines[i]; });

  int count = settings().get("sample_visits", 0) + 1;  // written at the end of this frame, and there again after a crash
  settings().set("sample_visits", count);
  visits->text = "Visits so far: " + std::to_string(count);
  diary->set(settings().get("sample_diary", ""));
  diary->changed.listen(*this, [](const std::string& text) { settings().set("sample_diary", text); });

  auto throwDice = [this] {
    dice->text = "Dice: " + std::to_string(playRandom().range(1, 7)) + " and " + std::to_string(playRandom().range(1, 7));
  };
  throwDice();
  roll->click.listen(*this, throwDice);
  ask->click.listen(*this, [this] { askServer(); });
}

// The answer comes in a later frame, when this screen may be gone.
void WordsSample::askServer() {
  answer->text = "Asking ...";
  sendHttp({.url = "http://127.0.0.1:9/", .timeLimit = 5}, [label = answer](const HttpAnswer& reply) {
    if (label) label->text = reply.ok ? reply.body : "No answer: " + reply.error;
  });
}
}  // namespace
