// Who the player is on other machines. In place of game services stands his account's code, with which he is signed in from the first
// start; another one that he types takes its place. There is no social network, but for robot plays.
#pragma once
#include <functional>
#include <optional>
#include <string>

struct SignedIn {
  std::string id, name, avatar;  // avatar: an address
  std::string proof;             // for our server, that he is this one. Never logged or put into an address
};

class SignInService {
 public:
  virtual ~SignInService() = default;
  // None: refused or cancelled. In a later frame; a new call takes the place of one that is under way.
  virtual void signIn(std::function<void(const std::optional<SignedIn>&)> done) = 0;
  virtual std::optional<SignedIn> current() const = 0;  // without asking the player
};
SignInService& socialNetwork();
SignInService& gameServices();

// The robot's "account stronger" says whom the next sign-in brings, and from then on the server knows a few players from elsewhere.
namespace madeUpAccounts {
bool exist();
std::string proofOf(const std::string& id);
}  // namespace madeUpAccounts
