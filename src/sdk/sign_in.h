// Who the player is elsewhere: a social network, and the platform's game services. Behind each is a stand-in that knows a few accounts and
// lets the player choose one. Like a real service, it knows him again at the next start.
#pragma once
#include <functional>
#include <optional>
#include <string>

struct SignedIn {
  std::string id, name, avatar;  // avatar: an address
  std::string proof;             // for our server, that he is this one. Never stored, logged or put into an address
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

std::string standInProof(const std::string& accountId);  // what the stand-ins hand out, and the server's stand-in believes
