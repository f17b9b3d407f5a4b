// The device plugin: one place that calls it, by class, method and ordered arguments. What stands behind is exchangeable; on a desktop a
// stand-in answers from the locale and the clock. Some answers come later, as messages to a component by method name.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

struct Activity {  // the app's window, which most methods want first
  bool operator==(const Activity&) const = default;
};
using PluginValue = std::variant<std::monostate, Activity, bool, int, int64_t, float, double, std::string>;
using PluginArguments = std::vector<PluginValue>;

// Some classes are made into objects, which report to a listener by method name, from threads of their own.
using PluginListener = std::function<void(const std::string& method, const PluginArguments& arguments)>;
class PluginObject {
 public:
  virtual ~PluginObject() = default;
  virtual PluginValue call(const std::string& method, const PluginArguments& arguments) = 0;  // may throw
};

class PluginClasses {
 public:
  virtual ~PluginClasses() = default;
  virtual PluginValue call(const std::string& className, const std::string& method, const PluginArguments& arguments) = 0;  // may throw
  // Throws when there is no such class.
  virtual std::unique_ptr<PluginObject> create(const std::string& className, PluginListener listener);
};
PluginClasses& plugin();
void usePlugin(PluginClasses* other);  // none: the desktop's again

// Brings a class along that a desktop has no plugin for.
using MakePluginObject = std::function<std::unique_ptr<PluginObject>(PluginListener)>;
void addPluginClass(const std::string& className, MakePluginObject make);

// So it is with methods that the device's own classes lack.
using PluginMethod = std::function<PluginValue(const PluginArguments&)>;
void addPluginMethod(const std::string& method, PluginMethod call);

inline int pluginViews = 0;  // of the plugin that fill the screen now: the game stands still below them

// A message from the plugin, from any thread: its receiver runs on the main thread in a later frame.
void sendPluginMessage(const std::string& method, const std::string& text);
void onPluginMessage(const std::string& method, std::function<void(const std::string&)> receiver);

namespace GameHelperAndroid {
std::string getCountryCode(bool isRequestPermission);  // the answer that counts comes as the message HandleGetCountryCode
std::string getLanguageCode();
void getAdsIdentify();  // answered by HandleGetAdsIdentify
void Vibrate(int amplitude, int length);
void setRemoveAds4OpenAds(int isRemove);
void configAppOpenAd(int typeShow, int showAtOpen, int isShowFirst, int deltaTimeShow, const std::string& adId);
void showAppOpenAd(bool isShowFirst);
bool isOpenAdLoaded();
void setAllowShowOpen(bool isAllow);
void appReview();
void showCMP(bool isTest);
void setupEnviromentNotify(const std::string& activityClass, const std::string& icon);
void setupLocalNotifyNotify(const std::string& data);
int64_t CurrentTimeMilisReal();
}  // namespace GameHelperAndroid
