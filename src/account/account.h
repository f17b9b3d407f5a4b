// The player's account: by it he finds his progress on another machine. Signing in is sdk/sign_in.h; here is what the server is asked.
#pragma once
#include "account/user_record.h"
#include "base/saved.h"
#include "engine/core/event.h"

namespace account {
inline constexpr const char* kOtherProgress = "other progress";                 // so the server's status refuses a save
enum class Answer { none = -2, refused = -1, settled = 0, otherProgress = 1 };  // none: the server can't be reached

// Sends his whole progress, after any that is still on its way. isCheckTime: not if it was sent a moment ago. When the account holds
// progress that this one hasn't grown from, nothing changes there, and the player is asked at home which one he goes on with.
void postDataUser(bool isCheckTime, std::function<void(Answer)> done = {});
inline Event<> onStored;  // the server has it, and knows him by it
bool goesOnHere();        // not before it does: another machine may be the one that others see
void requestSocialLogin(std::function<void(Answer)> done);

enum class Side { mine, theirs, look };  // whose progress stays; look: only shows the other one
void requestSynData(Side side, std::function<void(const DataUserInfor&)> done, std::function<void()> failed = {});

// The player becomes the one of the record, and the game begins anew with it. His former save stays beside it as a file. False: it can't be
// read whole, or the former can't be kept, and nothing happens. seen: the mark by which the player knew what he takes.
bool takeOver(const DataUserInfor& record, const std::string& seen);

bool isElsewhere();  // there is a server, so that other machines can find his progress

// What buttons do, with all that follows on the screen.
void signIn();  // by whatever this version offers
void signInByGames();
void synchronise();
void askWhichProgress();  // as soon as he is at home
}  // namespace account
