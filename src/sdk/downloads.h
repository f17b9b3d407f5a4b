// Fetches pictures and files from the web into the cache folder, one at a time each. A file that is there is never fetched again. What the
// game itself packs is named by its resource path, and counts as fetched.
#pragma once
#include <functional>
#include <string>

#include "engine/draw/picture.h"

class ImageLoader {
 public:
  // The callback gets the picture, from the cache or the web, and frees it one day; it is never called when there is none.
  static void loadImageTexture(const std::string& url, std::function<void(Picture)> done = {});
  static bool isCached(const std::string& url);
  static Picture fromCache(const std::string& url);  // none when it isn't there, or damaged

  // How addresses become file names; other parts of the game look into the cache by it. 0 text, 1 picture, 2 other data.
  static std::string url2nameData(const std::string& url, int typeData);
  static Picture cached(const std::string& name);  // none when it isn't there
};

class DownLoadUtil {
 public:
  using Done = std::function<void(int state)>;  // 1 the file is in place, -1 it isn't

  // Without a path: into the cache, and only when it isn't there yet. Paths lie in the data folder.
  static void downloadText(const std::string& url, const std::string& path = "", Done done = {}) {
    download(url, path, 0, std::move(done));
  }
  static void downloadImg(const std::string& url, const std::string& path = "", Done done = {}) { download(url, path, 1, std::move(done)); }
  static std::string pathCache() { return "caches"; }

 private:
  static void download(const std::string& url, std::string path, int typeData, Done done);
};
