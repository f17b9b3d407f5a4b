/*
 * Lets the player try looks on a figure that belongs to the caller and choose one. ShowUI must
 * come first, as it sets the tank and the figure that the handlers use. A tapped tile changes
 * previewed and the figure; skinSelected changes when the select button is pressed.
 */
#include "garage/skins_ui.h"

#include "data/data_manager.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/lists.h"
#include "engine/ui/skeleton_view.h"
#include "sound/audio_manager.h"
#include "ui/text_mutil.h"

COMPONENT(UISkinsSlt, Component, back, skins, buttonSelect, selectText)

// In the skeleton's file "default" stands first, then the tank's own look, which is skin -1, and then those that were won.
static void dress(SkeletonView& figure, int skin) {
  // Skin -1 becomes index 1 and skin 0 index 2, so "default" at 0 is passed over.
  figure.setSkin(skin + 2);
  figure.setUpPose();
}

void UISkinsSlt::onCreate() {
  SidePanel::onCreate();
  buttonSelect->click.listen(*this, [this] {
    tank->skinSelected() = previewed;
    audio().PlayPickItemFx();
  });
}
void UISkinsSlt::ShowUI(Tank& of, SkeletonView& figure) {
  tank = &of;
  skeletonGraphic = Ref<SkeletonView>(&figure);
  previewed = tank->skinSelected();
  refresh();
}
void UISkinsSlt::PreviewSkin(int skin) {
  previewed = skin;
  dress(*skeletonGraphic, skin);
  refresh();
}
void UISkinsSlt::refresh() {
  if (!tank) return;
  bool worn = previewed == tank->skinSelected();
  buttonSelect->interactable = !worn;
  UIExtention::SetText(selectText.get(), worn ? "Selected" : "Select");
  skins->show(2, [this](Object& tile, int i) {
    // Tile 0 is skin -1, tile 1 is skin 0.
    int skin = i - 1;
    tile.name = std::to_string(i);
    SkeletonView& figure = *tile.child("Tank")->get<SkeletonView>();
    // Initialising is left out while the tile already holds this tank's skeleton; dress follows in
    // both cases, since the skin may differ.
    if (!(figure.data == tank->skeletonDataVer2)) {
      figure.data = tank->skeletonDataVer2;
      figure.initialise();
    }
    dress(figure, skin);
    tile.child("Open")->setActive(skin == previewed);
    tile.child("Tick")->setActive(skin == tank->skinSelected());
    Button& button = *tile.get<Button>();
    button.click.clear();
    button.click.listen(*this, [this, skin] { PreviewSkin(skin); });
  });
}
