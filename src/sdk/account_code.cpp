/*
 * Draws, checks and stores the account code, and derives the id that stands for it. Drawn and
 * typed codes share one check letter, so read accepts what draw makes. own first tries the stored
 * file through read and draws a new code only when there is no usable one; it hands a new code out
 * only after use has stored it.
 */
#include "sdk/account_code.h"

#include <openssl/evp.h>
#include <unistd.h>

#include <map>

#include "engine/state/files.h"

static constexpr const char* kFile = "account-code";
static constexpr std::string_view kLetters = "ABCDEFGHJKLMNPRSTUVWXYZ";  // I, O and Q look like others. A prime number of them
static constexpr size_t kLength = 12;

// The last letter: any other one in one place, or two that changed places, ask for another one.
static char checkLetter(std::string_view code) {
  // Weights run from 1 to 11. A change adds weight times difference, a swap the product of two
  // differences; neither is a multiple of 23, so the sum's remainder changes.
  size_t sum = 0;
  for (size_t i = 0; i + 1 < kLength; ++i) sum += (i + 1) * kLetters.find(code[i]);
  return kLetters[sum % kLetters.size()];
}
std::optional<std::string> accountCode::read(std::string_view typed) {
  std::string code;
  for (char letter : typed) {
    if (letter == ' ' || letter == '-' || letter == '\n') continue;
    if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
    if (kLetters.find(letter) == kLetters.npos) return std::nullopt;
    code += letter;
  }
  // The length is tested first, since checkLetter reads eleven letters without looking at the
  // size.
  if (code.size() != kLength || code.back() != checkLetter(code)) return std::nullopt;
  return code;
}
static std::string draw() {
  std::string code;
  while (code.size() + 1 < kLength) {
    unsigned char byte;
    if (getentropy(&byte, 1) != 0) return "";
    // With 23 letters this is 253, so bytes 253 to 255 are drawn again.
    constexpr size_t kEven = 256 / kLetters.size() * kLetters.size();  // above it some would come more often
    if (byte < kEven) code += kLetters[byte % kLetters.size()];
  }
  // The blank only fills the last place; checkLetter doesn't read it.
  return code + checkLetter(code + ' ');
}

std::string accountCode::own() {
  if (auto kept = files::read(kFile)) {
    if (auto code = read(*kept)) return *code;
    // A file that reads but holds no valid code is put aside before the new one is written.
    files::keepAside(kFile);
  } else if (files::exists(kFile)) {
    return "";  // it may be readable again later
  }
  std::string code = draw();
  return !code.empty() && use(code) ? code : "";
}
bool accountCode::use(const std::string& code) { return files::write(kFile, code); }

std::string accountCode::idOf(const std::string& code) {
  // Changing the rounds, the salt or the hash size changes every id, and the server would no
  // longer recognise existing players.
  constexpr int kTimes = 10'000;
  constexpr std::string_view kSalt = "account";
  constexpr size_t kMost = 1000;
  static std::map<std::string, std::string> known;
  // Cleared before the lookup, so that the reference taken next stays valid.
  if (known.size() > kMost) known.clear();
  std::string& id = known[code];
  if (!id.empty()) return id;
  unsigned char hash[16];
  PKCS5_PBKDF2_HMAC(code.data(), int(code.size()), reinterpret_cast<const unsigned char*>(kSalt.data()), kSalt.size(), kTimes, EVP_sha256(),
                    sizeof hash, hash);
  for (unsigned char byte : hash) (id += "0123456789abcdef"[byte >> 4]) += "0123456789abcdef"[byte & 15];
  return id;
}
std::string accountCode::shown(const std::string& code) {
  std::string text;
  for (size_t i = 0; i < code.size(); ++i) {
    if (i && i % 4 == 0) text += ' ';
    text += code[i];
  }
  return text;
}
