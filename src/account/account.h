// The player's account: by it he finds his progress on another machine. Signing in is sdk/sign_in.h; here is what the server is asked.
#pragma once
#include "account/user_record.h"
#include "base/saved.h"

namespace account {
enum class Check { refused = -1, settled = 0, otherProgress = 1 };  // what the server says of the player's account

// Sends his whole progress. isCheckTime: not if it was sent a moment ago.
void postDataUser(bool isCheckTime, std::function<void()> done = {}, std::function<void()> failed = {});
void requestSocialLogin(std::function<void(Check)> done, std::function<void()> failed = {});

enum class Side { mine, theirs, look };  // whose progress stays; look: only shows the other one
void requestSynData(Side side, std::function<void(const DataUserInfor&)> done, std::function<void()> failed = {});

// The player becomes the one of the record, and the game begins anew with it. His former save stays beside it as a file. False: it can't be
// read whole, or the former can't be kept, and nothing happens.
bool takeOver(const DataUserInfor& record);

// What buttons do, with all that follows on the screen.
void signIn();  // by whatever this version offers
void signInByGames();
void synchronise();
}  // namespace account
