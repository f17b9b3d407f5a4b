#include "sdk/sign_in.h"

#include "engine/core/time.h"

std::string standInProof(const std::string& accountId) { return "proof-of-" + accountId; }

namespace {
class StandIn : public SignInService {
  void signIn(std::function<void(const std::optional<SignedIn>&)> done) override {
    who = SignedIn{"free", "Robin", "", standInProof("free")};
    runOnMain([=, this] { done(who); }, 0.2);
  }
  std::optional<SignedIn> current() const override { return who; }
  std::optional<SignedIn> who;
};
}  // namespace
SignInService& socialNetwork() {
  static StandIn one;
  return one;
}
SignInService& gameServices() {
  static StandIn one;
  return one;
}
