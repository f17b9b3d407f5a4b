// Codes that the makers of the game give away, each good once. The server tells which there are, and confirms each one.
#pragma once
#include "data/gift_data.h"

struct GiftCodeData {
  std::string code, parseReward;  // the gifts as JSON text

  bool check();
  Gifts reward() const;
};
struct GiftCodeGame {
  std::vector<GiftCodeData> GiftCodes;

  bool check();
  const GiftCodeData* HasCode(const std::string& input) const;
};

namespace giftCodes {
enum class Outcome { granted, unknown, noConnection };
void redeem(const std::string& code, std::function<void(Outcome)> done);
bool used(const std::string& code);
}  // namespace giftCodes
