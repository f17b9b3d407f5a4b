/*
 * Passes calls to the device plugin in use and brings its later answers back to the game. The
 * GameHelperAndroid functions pack their arguments in order and go through plugin(), which yields
 * DesktopPlugin unless usePlugin has set another. Answers that come later travel through
 * sendPluginMessage, which moves them to the main thread and hands them to the receiver registered
 * under that method name.
 */
#include "sdk/plugin.h"

#include <ctime>
#include <mutex>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/outside/device.h"
#include "sdk/replaceable.h"

namespace {
// A static inside a function is made at its first use, so other files can register methods while
// their own globals are still being set up. The two maps further down work the same way.
auto& addedMethods() {
  static std::map<std::string, PluginMethod> all;
  return all;
}
const std::string kUtil = "trovik.plugin.util.GameUtil", kTime = "trovik.plugin.util.TimeUtil";

// Answers what a desktop knows; the rest does nothing and is logged.
class DesktopPlugin : public PluginClasses {
 public:
  PluginValue call(const std::string& className, const std::string& method, const PluginArguments& arguments) override {
    if (className == kTime) {
      time_t now = clocks().utc / 1000;
      std::tm local{};
      localtime_r(&now, &local);
      // Local time as milliseconds: the offset comes in seconds, so at UTC+7 it adds 25,200,000.
      // Whatever method of this class is called gets this answer.
      return clocks().utc + int64_t(local.tm_gmtoff) * 1000;
    }
    // Looked up before the built-in answers, so an added method replaces one of the same name. The
    // class name plays no part.
    if (auto added = addedMethods().find(method); added != addedMethods().end()) return added->second(arguments);
    if (method == "getCountryCode") {
      sendPluginMessage("HandleGetCountryCode", device::country());
      return device::country();
    }
    if (method == "getLanguageCode") return device::language();
    if (method == "getAdsIdentify") {
      sendPluginMessage("HandleGetAdsIdentify", "");  // a desktop has none
      return {};
    }
    // Needs a real answer: the empty value at the end would make ask<bool> throw.
    if (method == "isOpenAdLoaded") return false;
    if (method != "vibrate") logInfo("plugin: " + method + " does nothing here (" + std::to_string(arguments.size()) + " arguments)");
    return {};
  }
};

auto& madeClasses() {
  static std::map<std::string, MakePluginObject> all;
  return all;
}
Replaceable<PluginClasses, DesktopPlugin> inUse;
auto& receivers() {
  static std::map<std::string, std::function<void(const std::string&)>> all;
  return all;
}

template <class T>
T ask(const std::string& className, const std::string& method, const PluginArguments& arguments) {
  PluginValue answer = plugin().call(className, method, arguments);
  // The type must match exactly, as nothing is converted: an int where an int64_t is expected
  // throws as well.
  if (const T* value = std::get_if<T>(&answer)) return *value;
  throw std::runtime_error("the plugin's " + method + " gave another kind of answer");
}
}  // namespace

PluginClasses& plugin() { return inUse.get(); }
void usePlugin(PluginClasses* other) { inUse.other = other; }

void addPluginClass(const std::string& className, MakePluginObject make) { madeClasses()[className] = std::move(make); }
void addPluginMethod(const std::string& method, PluginMethod call) { addedMethods()[method] = std::move(call); }
std::unique_ptr<PluginObject> PluginClasses::create(const std::string& className, PluginListener listener) {
  auto found = madeClasses().find(className);
  if (found == madeClasses().end()) throw std::runtime_error("there is no plugin class " + className);
  return found->second(std::move(listener));
}

void sendPluginMessage(const std::string& method, const std::string& text) {
  runOnMain(
      [method, text] {
        // Looked up when the message is delivered, not when it is sent, so a receiver registered
        // in between still gets it. Without a receiver the message is dropped.
        auto found = receivers().find(method);
        if (found != receivers().end()) found->second(text);
      },
      0.001);
}
// One receiver per method: a later one replaces the earlier. The map has no lock, so register on
// the main thread, where messages are delivered.
void onPluginMessage(const std::string& method, std::function<void(const std::string&)> receiver) {
  receivers()[method] = std::move(receiver);
}

namespace GameHelperAndroid {
std::string getCountryCode(bool ask_) { return ask<std::string>(kUtil, "getCountryCode", {Activity(), ask_}); }
std::string getLanguageCode() { return ask<std::string>(kUtil, "getLanguageCode", {Activity()}); }
void getAdsIdentify() { plugin().call(kUtil, "getAdsIdentify", {Activity()}); }
void Vibrate(int amplitude, int length) { plugin().call(kUtil, "vibrate", {Activity(), amplitude, length}); }
void setRemoveAds4OpenAds(int isRemove) { plugin().call(kUtil, "setRemoveAds4OpenAds", {Activity(), isRemove}); }
// Arguments are matched by position and keep their type, so isShowFirst travels as an int here but
// as a bool in showAppOpenAd.
void configAppOpenAd(int typeShow, int showAtOpen, int isShowFirst, int deltaTimeShow, const std::string& adId) {
  plugin().call(kUtil, "configAppOpenAd", {Activity(), typeShow, showAtOpen, isShowFirst, deltaTimeShow, adId});
}
void showAppOpenAd(bool isShowFirst) { plugin().call(kUtil, "showAppOpenAd", {isShowFirst}); }
bool isOpenAdLoaded() { return ask<bool>(kUtil, "isOpenAdLoaded", {}); }
void setAllowShowOpen(bool isAllow) { plugin().call(kUtil, "setAllowShowOpen", {isAllow}); }
void appReview() { plugin().call(kUtil, "appReview", {Activity()}); }
void showCMP(bool isTest) { plugin().call(kUtil, "ShowconsentCMP", {Activity(), isTest}); }
void setupEnviromentNotify(const std::string& activityClass, const std::string& icon) {
  plugin().call(kUtil, "setupEnviromentNotify", {Activity(), activityClass, icon});
}
void setupLocalNotifyNotify(const std::string& data) { plugin().call(kUtil, "setupPushNotify", {Activity(), data}); }
int64_t CurrentTimeMilisReal() { return ask<int64_t>(kTime, "getTimeLocal", {Activity()}); }
}  // namespace GameHelperAndroid
