// Small pieces that files attach to their objects.
#include "battle/presentation/thunder_effect.h"
#include "engine/stage/line.h"
#include "engine/ui/image.h"
#include "tests/engine/world_fixture.h"
#include "ui/image_change.h"

struct Pieces : WorldTest {
  const std::vector<Picture> three = {Picture::named("Effects/lightning1"), Picture::named("Effects/lightning2"),
                                      Picture::named("Effects/lightning3")};
};

TEST_F(Pieces, PicturesChange) {
  Object& lamp = make("Lamp");
  Image& image = lamp.add<Image>();
  ImageChange& change = lamp.add<ImageChange>();
  change.ChangeImage(0);  // there is nothing to show
  change.listSprite = three;
  // An empty picture in the middle of the list: choosing it switches the image off.
  change.listSprite[1] = {};
  int told = -1;
  change.changeCallBack.listen(change, [&](int index) { told = index; });
  // An index past the end shows the last picture, but listeners are told the 7 that was asked for.
  // Wrapped round, 7 would have led to 1, the empty one.
  change.ChangeImage(7);
  EXPECT_EQ(image.picture, three[2]);
  EXPECT_EQ(told, 7);
  change.ChangeImage(1);
  EXPECT_FALSE(image.enabled());
  EXPECT_EQ(told, 7);

  change.Fade();
  // A second call while the first fade runs must not hurry it: picture 0 shows at 0.35 s and the
  // empty one at 0.65 s.
  change.Fade();
  pass(0.35f);
  EXPECT_EQ(image.picture, three[0]);
  pass(0.3f);
  EXPECT_FALSE(image.enabled());
  change.StopFade();
  pass(0.3f);
  EXPECT_FALSE(image.enabled());
}

TEST_F(Pieces, LightningNeverShowsAFrameTwiceInARow) {
  Object& object = make("Lightning");
  ThunderEffect& lightning = object.add<ThunderEffect>();
  Line& line = object.add<Line>();
  lightning.m_LineRenderer = line;
  lightning.m_StartObject = make("Start");
  lightning.m_EndObject = make("End");
  lightning.m_SpriteList = three;
  // Start and end are the same point, so anything divided by the distance would be divided by
  // zero.
  lightning.Setup({1, 2}, {1, 2});  // no way at all
  lightning.Setup({0, 0}, {30, 0});
  EXPECT_EQ(line.points, (std::vector<vec2>{{0, 0}, {30, 0}}));
  int changes = 0;
  // Twenty changes are due in these 60 frames. If the same picture could be drawn twice in a row,
  // a third of them would go unseen and about 13 be left, fewer than the 15 allowed.
  for (int i = 0; i < 60; ++i) {
    Picture before = line.texture;
    frames(1);
    changes += line.texture != before;
  }
  EXPECT_NEAR(changes, 20, 5) << "each 0.05 s";
}
