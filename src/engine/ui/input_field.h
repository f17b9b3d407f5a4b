// A line of text that the player types. It breaks where the label wraps it.
#pragma once
#include "engine/ui/pointing.h"

class Label;

class InputField final : public Component, public PointerTaker {
 public:
  std::string text;
  int limit = 0;  // letters; 0: any number
  Ref<Label> typed, placeholder;
  Ref<Object> caret;  // below the label

  Event<const std::string&> changed;
  Event<const std::string&> ended;  // confirmed, or the player went elsewhere

  void set(const std::string& text);
  void edit();
  void end();
  bool editing() const;

  void clicked(const Touch&) override;
  void onCreate() override { show(); }
  void onFrame(float) override;
  void onDisable() override { end(); }

 private:
  void type(const std::string& letters);
  void show();
  vec2 caretPlace(size_t place) const;
  size_t at = 0;  // the caret, in bytes
  double moved = 0;
};
bool typingText();  // keys belong to a field now, not to the game
