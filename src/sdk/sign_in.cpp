/*
 * Signs the player in by an account code typed into a dialog, or by whatever the robot has
 * announced. Both services are one class and differ in whether they know codes. signIn keeps the
 * caller's callback, end settles who it is, and the callback runs later on the main loop with what
 * current then says.
 */
#include "sdk/sign_in.h"

#include "engine/app/robot.h"
#include "engine/core/template.h"
#include "engine/core/time.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "sdk/account_code.h"
#include "sdk/sdk_manager.h"

using Done = std::function<void(const std::optional<SignedIn>&)>;

// --- for the robot -----------------------------------------------------------------------------------------------------------------------
namespace {
struct Next {  // sign-in
  std::string who;
  bool isLate = false;
};
// Nothing clears it, so once the robot has spoken each later sign-in of both services goes by it.
std::optional<Next> comes;
}  // namespace
[[maybe_unused]] static const bool accountWord = [] {
  Robot::teach("account", [](const Robot::Words& words) {
    constexpr std::string_view kKnown[] = {"free", "stronger", "weaker", "refuse"};
    if (!std::ranges::count(kKnown, words.at(1))) throw std::runtime_error("signing in can bring free, stronger or weaker, or refuse");
    comes = {words[1], words.size() > 2 && words[2] == "late"};
  });
  return true;
}();
bool madeUpAccounts::exist() { return comes.has_value(); }
std::string madeUpAccounts::proofOf(const std::string& id) { return "proof of " + id; }

namespace {
// Asks for the code of his account.
class SignInDialog : public Component {
 public:
  Ref<InputField> code;
  Ref<Button> confirm, cancel;
  Ref<Label> wrong, own;
  std::function<void(const std::string& code)> onEnd;  // empty: none

  void onStart() override {
    wrong->object->setActive(false);
    own->text = accountCode::shown(accountCode::own());
    confirm->click.listen(*this, [this] {
      auto typed = accountCode::read(code->text);
      // A code that can't be read shows the warning and leaves the dialog open.
      wrong->object->setActive(!typed);
      if (typed) end(*typed);
    });
    cancel->click.listen(*this, [this] { end(""); });
  }

 private:
  void end(const std::string& chosen) {
    // Emptied before the call, so a second press can't report twice.
    if (auto done = std::exchange(onEnd, nullptr)) done(chosen);
    destroy(*object);
  }
};
COMPONENT(SignInDialog, Component, code, confirm, cancel, wrong, own)

class Service : public SignInService {
 public:
  explicit Service(bool knowsCodes) : knowsCodes(knowsCodes) {}

  void signIn(Done done) override {
    answer = std::move(done);
    if (comes) return end(comes->who == "refuse" ? "" : comes->who, comes->isLate);
    SDKManager* sdk = SDKManager::Instance();
    if (!knowsCodes || !sdk) return end("", false);
    // The open dialog serves the newest caller, whose callback has just replaced the earlier one.
    if (dialog) return;
    dialog = sdk->openPopup("Popup/SignIn", sdk->popupParent()).getInChildren<SignInDialog>();
    // Cancelling, or a code that use() turns down, ends as "", which means not signed in.
    dialog->onEnd = [this](const std::string& code) { end(!code.empty() && accountCode::use(code) ? code : "", false); };
  }
  std::optional<SignedIn> current() const override {
    if (!madeUp.empty()) return SignedIn{madeUp, "", "", madeUpAccounts::proofOf(madeUp)};
    std::string code = knowsCodes ? accountCode::own() : "";
    return code.empty() ? std::nullopt : std::optional(SignedIn{accountCode::idOf(code), "", "", code});
  }

 private:
  // A refusal comes as "" and so also wipes an earlier made-up player. When two answers are
  // scheduled, the first takes the callback and the second finds none.
  void end(const std::string& who, bool isLate) {
    constexpr double kNextFrame = 0.001, kLate = 4;
    if (comes) madeUp = who;
    auto tell = [this, signedIn = !who.empty()] {
      if (Done done = std::exchange(answer, nullptr)) done(signedIn ? current() : std::nullopt);
    };
    runOnMain(tell, isLate ? kLate : kNextFrame);
  }
  bool knowsCodes;
  std::string madeUp;
  Done answer;
  Ref<SignInDialog> dialog;
};
}  // namespace

SignInService& socialNetwork() {
  static Service one(false);
  return one;
}
SignInService& gameServices() {
  static Service one(true);
  return one;
}
