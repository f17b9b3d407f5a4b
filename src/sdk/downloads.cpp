/*
 * Downloads pictures and files through two queues and keeps them in the cache folder under names
 * derived from their addresses. A request first looks for the file; if it is missing, the request
 * joins a queue, which looks again when its turn comes and only then goes to the web. The answer
 * is written to disk and the callback told. Reader and writer must derive the name with the same
 * typeData, or the cached file isn't found.
 */
#include "sdk/downloads.h"

#include <deque>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/outside/http.h"
#include "engine/state/files.h"

// One transfer at a time; the next begins when the last one has called back. One whose file came meanwhile needs none: served tells.
class Transfers {
 public:
  void add(const std::string& url, std::function<bool()> served, std::function<void(const HttpAnswer&)> done) {
    waiting.push_back({url, std::move(served), std::move(done)});
    next();
  }

 private:
  struct Entry {
    std::string url;
    std::function<bool()> served;
    std::function<void(const HttpAnswer&)> done;
  };
  void next() {
    if (busy) return;
    while (!waiting.empty() && waiting.front().served()) waiting.pop_front();
    if (waiting.empty()) return;
    busy = true;
    // Moved out before pop_front destroys the entry.
    Entry entry = std::move(waiting.front());
    waiting.pop_front();
    sendHttp({.url = entry.url, .longestSilence = 30}, [this, done = std::move(entry.done)](const HttpAnswer& answer) {
      // Cleared before the callback, so a download added from inside it can start at once; the
      // next() below then finds busy set and returns.
      busy = false;
      // An exception that escaped here would skip next() and leave the queue standing until
      // something else is added.
      try {
        done(answer);
      } catch (const std::exception& e) {
        logError(std::string("trokit: after a download: ") + e.what());
      }
      next();
    });
  }
  std::deque<Entry> waiting;
  bool busy = false;
};
// Two queues, so a long file doesn't hold up the pictures.
static Transfers pictures, downloads;

// Three bytes become four letters, with '=' for what is missing at the end: "a" gives the group
// 0x610000, whose upper two sixes of bits are 24 and 16, so "YQ==".
static std::string base64(std::string_view bytes) {
  static constexpr char kLetters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  std::string text;
  for (size_t i = 0; i < bytes.size(); i += 3) {
    uint32_t group = 0;
    for (size_t j = 0; j < 3; ++j) group = group << 8 | (i + j < bytes.size() ? (unsigned char)bytes[i + j] : 0);
    for (size_t j = 0; j < 4; ++j) text += i + j > bytes.size() ? '=' : kLetters[group >> (18 - 6 * j) & 63];
  }
  return text;
}
// A short, stable stand-in for names that no file system takes.
static std::string hashed(std::string_view text) {
  // Two running values take in each byte differently; together they give 32 hex digits.
  uint64_t a = 14695981039346656037u, b = 1099511628211u;
  for (unsigned char c : text) {
    a = (a ^ c) * 1099511628211u;
    b = (b + c) * 6364136223846793005u + 1442695040888963407u;
  }
  char name[40];
  std::snprintf(name, sizeof name, "%016llx%016llx", (unsigned long long)a, (unsigned long long)b);
  return name;
}

std::string ImageLoader::url2nameData(const std::string& url, int typeData) {
  size_t dot = url.rfind('.');
  // An ending is a dot with two to four characters after it and no slash behind. It is cut off
  // before encoding and put back, so ".png" stays readable in the file name.
  bool hasEnding = dot != url.npos && url.size() - dot >= 3 && url.size() - dot <= 5 && url.find('/', dot) == url.npos;
  std::string ending = hasEnding ? url.substr(dot) : typeData == 1 ? ".jpg" : typeData == 0 ? ".txt" : ".dat";
  std::string base = base64(hasEnding ? std::string_view(url).substr(0, dot) : std::string_view(url));
  // Base64 can contain '/', which would split the name into folders.
  std::replace(base.begin(), base.end(), '/', '_');
  constexpr size_t kLongestName = 240;
  // 180 bytes encode to 240 letters and are kept; 181 give 244 and are replaced by the hash of the
  // whole address.
  return (base.size() > kLongestName ? hashed(url) : base) + ending;
}

static std::string cachePath(const std::string& name) { return DownLoadUtil::pathCache() + "/" + name; }

Picture ImageLoader::cached(const std::string& name) {
  auto bytes = files::exists(cachePath(name)) ? files::read(cachePath(name)) : std::nullopt;
  Picture picture = bytes ? Picture::fromBytes(*bytes) : Picture();
  if (bytes && !picture) files::remove(cachePath(name));  // damaged: the next request fetches it again
  return picture;
}

// Looks only whether the file exists; a damaged one counts here, while fromCache decodes it and
// gives none.
bool ImageLoader::isCached(const std::string& url) { return Picture::exists(url) || files::exists(cachePath(url2nameData(url, 1))); }
Picture ImageLoader::fromCache(const std::string& url) { return Picture::exists(url) ? Picture::named(url) : cached(url2nameData(url, 1)); }

void ImageLoader::loadImageTexture(const std::string& url, std::function<void(Picture)> done) {
  if (Picture::exists(url)) {
    if (done) runOnMain([done, url] { done(Picture::named(url)); });
    return;
  }
  std::string name = url2nameData(url, 1);
  // Asked now and again when the turn comes, as an earlier transfer may have brought the same
  // picture. Without a callback the file's existence is enough; with one it must also decode, and
  // a damaged file, removed by cached, leads to a new fetch.
  auto served = [name, done] {
    if (!files::exists(cachePath(name))) return false;
    if (!done) return true;
    Picture picture = cached(name);
    if (picture) runOnMain([done, picture] { done(picture); });
    return bool(picture);
  };
  if (served()) return;
  pictures.add(url, served, [name, done](const HttpAnswer& answer) {
    if (!answer.ok) return logInfo("trokit: a picture can't be fetched: " + answer.error);
    // Decoded before it is written, so an error page sent as an answer doesn't land in the cache.
    Picture picture = Picture::fromBytes(answer.body);
    if (!picture) return logInfo("trokit: what was fetched is no picture");
    files::write(cachePath(name), answer.body);
    if (done) done(picture);
  });
}

void DownLoadUtil::download(const std::string& url, std::string path, int typeData, Done done) {
  // A path of two characters or fewer counts as none. With a real path the file is fetched even if
  // it exists, because served then stays false.
  bool toCache = path.size() <= 2;
  if (toCache) {
    path = cachePath(ImageLoader::url2nameData(url, typeData));
    if (files::exists(path)) {
      // Called before download returns, unlike the later ways, so the caller must be ready for it
      // by then.
      if (done) done(1);
      return;
    }
  }
  auto served = [toCache, path, done] {
    bool there = toCache && files::exists(path);
    if (there && done) runOnMain([done] { done(1); });
    return there;
  };
  downloads.add(url, served, [path, done](const HttpAnswer& answer) {
    bool ok = answer.ok && files::write(path, answer.body);
    if (!ok) logInfo("trokit: DownLoadUtil err=" + answer.error);
    if (done) done(ok ? 1 : -1);
  });
}
