#include "sdk/sign_in.h"

#include "engine/app/robot.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/state/files.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "sdk/sdk_manager.h"

using Done = std::function<void(const std::optional<SignedIn>&)>;

std::string standInProof(const std::string& accountId) { return "stand-in proof of " + accountId; }

enum class SignInTest { ok, refuse, late, cancel };  // how the next one goes, for the robot
ENUM(SignInTest, ok, refuse, late, cancel)
static SignInTest test = SignInTest::ok;
[[maybe_unused]] static const bool accountWord = [] {
  Robot::teach("account", [](const Robot::Words& words) {
    if (!enumFromName(words.at(1), test)) throw std::runtime_error("signing in can be ok, refuse, late or cancel");
  });
  return true;
}();

namespace {
constexpr struct {
  const char *id, *name;
} kAccounts[] = {{"free", "Robin"}, {"stronger", "Brigadier"}, {"weaker", "Recruit"}, {"refused", "Nobody"}};

std::optional<SignedIn> accountOf(const std::string& id) {
  for (auto& known : kAccounts)
    if (known.id == id) return SignedIn{id, known.name, "", id == "refused" ? "" : standInProof(id)};
  return std::nullopt;
}

// The service's own dialog.
class SignInChoice : public Component {
 public:
  Ref<CopyList> accounts;
  Ref<Button> cancel;
  std::function<void(const std::string& id)> onChosen;  // empty: none

  void onStart() override {
    cancel->click.listen(*this, [this] { choose(""); });
    accounts->show(int(std::size(kAccounts)), [this](Object& row, int i) {
      row.name = kAccounts[i].id;
      row.child("Name")->get<Label>()->text = kAccounts[i].name;
      row.get<Button>()->click.listen(*this, [this, i] { choose(kAccounts[i].id); });
    });
  }

 private:
  void choose(const std::string& id) {
    if (auto chosen = std::exchange(onChosen, nullptr)) chosen(id);
    destroy(*object);
  }
};
COMPONENT(SignInChoice, Component, accounts, cancel)

class StandInService : public SignInService {
 public:
  explicit StandInService(const char* file) : file(file) {}

  void signIn(Done done) override {
    answer = std::move(done);
    SDKManager* sdk = SDKManager::Instance();
    if (test == SignInTest::refuse || test == SignInTest::cancel || !sdk) return end("");
    if (dialog) return;
    dialog = sdk->openPopup("Popup/SignIn", sdk->popupParent()).getInChildren<SignInChoice>();
    dialog->onChosen = [this](const std::string& id) { end(id); };
  }
  std::optional<SignedIn> current() const override { return accountOf(files::read(file).value_or("")); }

 private:
  void end(const std::string& id) {
    constexpr double kNextFrame = 0.001, kLate = 4;
    auto who = id == "refused" ? std::nullopt : accountOf(id);
    if (who) files::write(file, id);
    runOnMain(
        [=, this] {
          if (Done done = std::exchange(answer, nullptr)) done(who);
        },
        test == SignInTest::late ? kLate : kNextFrame);
  }
  const char* file;
  Done answer;
  Ref<SignInChoice> dialog;
};
}  // namespace

SignInService& socialNetwork() {
  static StandInService one("signed-in-social");
  return one;
}
SignInService& gameServices() {
  static StandInService one("signed-in-games");
  return one;
}
