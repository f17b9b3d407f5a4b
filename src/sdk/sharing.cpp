/*
 * Turns the screen into a PNG file and reports where it lies. The packing and writing sit behind a
 * future, which a routine on the manager's object polls until it can be read.
 */
#include "sdk/sharing.h"

#include <future>

#include "engine/draw/pixels.h"
#include "engine/outside/device.h"
#include "engine/state/files.h"
#include "sdk/sdk_manager.h"

using Told = std::function<void(const std::string&)>;

// "a/b: c " becomes "a-b- c"; a caption of spaces alone becomes empty, since npos + 1 is 0.
static std::string nameFor(std::string caption) {
  for (char& c : caption)
    if (uint8_t(c) < ' ' || std::string_view("/\\:*?\"<>|").find(c) != std::string_view::npos) c = '-';
  return caption.substr(0, caption.find_last_not_of(' ') + 1);
}
static Routine tell(std::shared_future<std::string> written, Told done) {
  // A deferred future never reports a timeout, so the wait ends at once and get() does the packing
  // there.
  co_await until([file = &written] { return file->wait_for(std::chrono::seconds(0)) != std::future_status::timeout; });
  done(written.get());
}

void shareScreenShoot(const std::string& caption, Told done) {
  SDKManager& sdk = *SDKManager::Instance();
  sdk.Screenshot([&sdk, name = nameFor(caption), done = std::move(done)](const Pixels& picture) {
    std::vector<std::string> folders{device::pictures(), files::folder() + "/pictures"};
    auto when = device::switches.desktop ? std::launch::async : std::launch::deferred;  // packing takes longer than a robot's seconds
    std::shared_future written = std::async(when, [picture, name, folders]() -> std::string {
      std::string png = picture.png(false);
      return png.empty() ? "" : files::add(folders, name, ".png", png);
    });
    run(*sdk.object, tell(written, done));
  });
}
