// What a save has grown from. Each upload adds a mark of its own to a list that travels with the save, and the server takes only a save
// whose list has the last mark of what it holds: nobody's later progress is replaced by an earlier one, whichever machine asks, and however
// late.
#pragma once
#include "account/user_record.h"

namespace saveMarks {
void add();                                                // for the next upload
void taken(const std::string& mark);                       // the server holds the save that ended with this one
void grow(const std::string& from);                        // his progress counts as grown from that one, too
std::string heldByGame();                                  // which answers itself while there is no server
void forget();                                             // what he has now has grown from nothing that is known
std::string last();                                        // of this machine's
std::vector<std::string> of(const DataUserInfor& record);  // the oldest first
std::string lastOf(const DataUserInfor& record);           // one from before marks were kept goes by its player's id
void noteWhetherPlayed();                                  // as soon as it may be: the next upload may be weeks away
void withoutPlaying(const std::function<void()>& give);    // what comes by opening the game alone
int64_t lastPlayed(const DataUserInfor& record);           // Unix milliseconds; 0 when it doesn't know
}  // namespace saveMarks
