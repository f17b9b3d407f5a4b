// ./play --scene Effects: everything in assets/Effects/ and assets/Sounds/, by a tap.
#include "engine/audio/mixer.h"
#include "engine/core/assets.h"
#include "engine/stage/particles.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"

namespace {
class EffectsSample : public Component {
 public:
  Ref<RecycleList> effectList, soundList;
  Ref<Object> place;

  void onStart() override;

 private:
  void fill(RecycleList& list, std::vector<std::string> paths, std::function<void(const std::string& path)> tapped);
  void show(const std::string& effect);

  Ref<Particles> shown;
  SoundSource speaker;
};
COMPONENT(EffectsSample, Component, effectList, soundList, place)

void EffectsSample::onStart() {
  fill(*effectList, assetsIn("Effects", ".fx.json"), [this](const std::string& path) { show(path); });
  std::vector<std::string> sounds = assetsIn("Sounds", ".sound.json"), music = assetsIn("Sounds", ".music.json");
  sounds.insert(sounds.begin(), music.begin(), music.end());
  fill(*soundList, sounds, [this](const std::string& path) {
    speaker.stop();
    speaker.playOnce(Sound::named(path));
  });
  show("Effects/explosion-big");
}

// The list has only as many buttons as can be seen, and fills them anew while it scrolls.
void EffectsSample::fill(RecycleList& list, std::vector<std::string> paths, std::function<void(const std::string& path)> tapped) {
  int count = int(paths.size());
  list.fill = [this, paths, tapped](Object& cell, int index) {
    std::string path = paths[index];
    cell.getInChildren<Label>()->text = path.substr(path.find('/') + 1);
    Button& button = *cell.get<Button>();
    button.click.clear();
    button.click.listen(*this, [path, tapped] { tapped(path); });
  };
  list.show(count);
}

void EffectsSample::show(const std::string& effect) {
  if (shown) shown->stop();  // one that loops would stay for ever
  shown = playEffect(effect, place->position(), 0, 1.5f);
}
}  // namespace
