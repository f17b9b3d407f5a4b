// Scenes: templates whose children become the roots of the world. The old scene's roots go first, but for those marked keep.
#pragma once
#include "engine/core/template.h"

struct SceneLoad {
  bool allowed = true;  // false holds the change back once everything is read
  bool done = false;    // only after the change
  bool failed = false;
  float progress = 0;  // of the files read
  std::function<void()> between;  // when the old scene is gone, and nothing of the new one looks at anything yet

  Template scene;
  std::vector<Template> files;  // all that the scene's templates name
  size_t next = 0;
  std::vector<Object*> roots;
};
// Reads a few files a frame and changes scenes at the end of one.
std::shared_ptr<SceneLoad> loadScene(std::string_view path);
