// The small popups that the service layer opens itself: rating, a newer version, no connection, language and age; and the reminders that
// the device shows while the game is closed.
#pragma once
#include "base/saved.h"
#include "engine/core/object.h"

class Button;
class Image;
class Label;
class CopyList;

class PopupRateCtl : public Component {
 public:
  inline static const Saved<int> done{"is_show_rate", 0};

  std::vector<Ref<Image>> stars;  // the full ones
  std::vector<Ref<Button>> starButtons;
  Ref<Button> Rate, Close;

  void onCreate() override;
  void onEnable() override { onclickStar(0); }
  void onclickStar(int count);
  void onClickRate();

 private:
  int countStar = 0;
};

class UpdateGameController : public Component {
 public:
  Ref<Label> txtTitle, txtDes;
  Ref<Button> btUpdate, btClose;

  void onCreate() override;
  void showUpdate(int status, const std::string& gameId, const std::string& link, const std::string& title, const std::string& text);
  void onClickUpdate();

 private:
  int statusUpdate = 0;  // 2: the player can't go on without it
  std::string gameidUpdate, linkUpdate;
};

class PopupNoConnectionCtr : public Component {
 public:
  Ref<Label> title, msgtxt;
  Ref<Button> btClose;

  void onCreate() override;
  void show(const std::string& heading, const std::string& message);
};

// A language is chosen with a tap and counts at once.
class WrapperChoiseLang : public Component {
 public:
  Ref<Button> btClose;
  Ref<CopyList> choices;

  void onStart() override;
  void onClose();

 private:
  void choose(const std::string& language);
  bool isCallAction = false;
};

class WrapperChoiseAge : public Component {
 public:
  Ref<Label> Agetxt;
  Ref<Button> btClose, LeftBtn, RightBtn;
  int minValue = 3, maxValue = 99, currValue = 18;
  int TimeAutoClose = -1;  // seconds; above 5 it closes by itself

  void onStart() override;
  void onClose();

 private:
  void step(int by);
  bool isCallAction = false;
};

namespace prompts {
void preloadAd();  // that follows the prompts
void showAd();
}  // namespace prompts

struct NotiData {
  int id = 0, hour = 0, minus = 0;
  std::string repeat, titleNoti, msgNoti;
};
struct NotifyObject {
  int ver = 0;
  std::vector<NotiData> data;

  static NotifyObject packaged();
  std::string data2String() const;                       // for the device's own scheduler
  std::map<std::string, NotiData> getGroupNoti() const;  // by time of day, "08:30"; of several at one time the first
};
