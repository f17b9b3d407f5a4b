// "Share": a picture of what the player is proud of, without the buttons.
#pragma once
#include "engine/core/routine.h"

class Group;

class ShareButton : public Component {
 public:
  std::vector<Ref<Group>> hides;  // itself among them
  std::vector<Ref<Group>> shows;  // only there
  std::string caption;            // a text's key
  std::string about;              // fills its place

  void onCreate() override;
  void onDisable() override { pose(false); }

 private:
  void pose(bool isPosing);
  Routine share();
};
