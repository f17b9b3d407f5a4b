// Who fills a billboard, which boards are used again, and what becomes of taps: with providers and services that do as they are told.
#include "ads/absent_networks/ad_audio_helper.h"
#include "ads/absent_networks/adverty_helper.h"
#include "ads/absent_networks/gadsme_helper.h"
#include "ads/absent_networks/google_helper.h"
#include "ads/inworld/ad_canvas_helper.h"
#include "base/saved.h"
#include "engine/core/json.h"
#include "engine/input/input.h"
#include "engine/stage/sprite.h"
#include "engine/stage/stage.h"
#include "sdk/fir_helper.h"
#include "sdk/game_helper.h"
#include "tests/data/player_fixture.h"

namespace {
std::string asked;  // provider and size, in turn

class Declines : public BaseAdCanvas {
 public:
  BaseAdCanvasObject* genAd(AdCanvasSize size, const AdPlace&) override {
    asked += std::to_string(int(TypeAdCanvas)) + (size == AdCanvasSize::Size4x3Video ? "v" : "");
    return nullptr;
  }
};
// Lets the JSON written by declining() name this class as a component.
COMPONENT(Declines, BaseAdCanvas)

struct Gadsme : GadsmeService {
  std::string told;
  void init() override { told += "init "; }
  void setMainCamera(Camera*) override {}
  void setConsent(const std::string& text) override { told += text + " "; }
  void handleTaps(bool) override {}
  void interact(GadsmePlacement&) override { told += "tap "; }
};
struct Adverty : AdvertyService {
  std::string told;
  // Kept from init(), so the test can say which object the service has filled, and when.
  std::function<void(Object&)> activated;
  void init(const Settings& settings, std::function<void(Object&)> tell) override {
    told += settings.consent;
    activated = std::move(tell);
  }
  void updateConsent(const std::string& text) override { told += "," + text; }
  void setMainCamera(Camera*) override {}
};
struct Values : RemoteValues {
  std::map<std::string, std::string> values;
  // Never answers. Tests fill the map and call FIRhelper::OnParseGameKeys() themselves.
  void fetch(std::function<void(bool, const std::string&)>) override {}
  std::string text(const std::string& key) const override { return values.contains(key) ? values.at(key) : ""; }
};

class Billboards : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    asked.clear();
    input() = Input();
    useRemoteValues(&values);
  }
  void TearDown() override {
    // The services are locals of the test bodies, so these static pointers mustn't be carried into
    // the next test.
    GadsmeHelper::service = nullptr;
    AdvertyHelper::service = nullptr;
    useRemoteValues(nullptr);
    input() = Input();
    PlayerTest::TearDown();
  }
  Object& build(const std::string& json) {
    std::unique_ptr<Object> original(buildObject(parseJson(json, "test"), "test", "Built"));
    return instantiate(*original);
  }
  // A provider with one board of the usual size, as a service would fill it.
  void board(const std::string& provider, const std::string& object, const std::string& unit) {
    // The unit is pasted inside the braces of Picture, right after its Sprite, so it has to be
    // empty or begin with a comma. The mesh is named by its path from the board, "Front/Picture".
    build(R"({ "AdCanvasHelper": { "listAdRes": ["Provider"] }, "children": [ { "name": "Provider", ")" + provider +
          R"(": { "TypeAdCanvas": "GadsMe", "listAds": ["Board"] }, "children": [ { "name": "Board", ")" + object +
          R"(": { "listAdInfo": [ { "mesh": "Front/Picture" } ] }, "children": [ { "name": "Front", "children": [
          { "name": "Picture", "Sprite": { "size": [6, 5] })" +
          unit + " } ] } ] } ] } ] }");
    frames(1);
  }
  // Builds a helper with providers P0, P1 and so on that all decline. There are four type names,
  // so four is the highest number it can take. The number a provider logs is that of its type,
  // which for these tests is the same as its place in the list.
  void declining(int providers) {
    std::string names, children;
    for (int i = 0; i < providers; ++i) {
      std::string name = "\"P" + std::to_string(i) + "\"", type[] = {"GadsMe", "AdVerty", "Bidstack", "Google"};
      names += (i ? ", " : "") + name;
      children += (i ? ", " : "") + ("{ \"name\": " + name + ", \"Declines\": { \"TypeAdCanvas\": \"" + type[i] + "\" } }");
    }
    build("{ \"AdCanvasHelper\": { \"listAdRes\": [" + names + "] }, \"children\": [" + children + "] }");
    frames(1);
    // Turned off after the first frame, so that plain turns are tested without requests for video.
    // A test that wants video turns it on again.
    helper().isDeviceStrong = false;
  }
  AdCanvasHelper& helper() { return *AdCanvasHelper::Instance(); }
  static BaseAdCanvasObject* place(AdPlace where = {}) { return AdCanvasHelper::GenAd(AdCanvasSize::Size6x5, where); }
  Values values;
};
}  // namespace

TEST_F(Billboards, ProvidersTakeTurnsAsConfigured) {
  declining(3);
  struct {
    const char *order, *first, *second;
    int excluded = -1;
  } cases[] = {{"1,1,0", "110", "110"}, {"0,1,x,7", "010", "101"},  {",,", "012", "012"},
               {"7", "", ""},           {"0,0,1", "111", "111", 0}, {"0", "", "", 0}};
  for (auto& c : cases) {
    helper().initListAdcanvas(c.order);
    for (const char* expected : {c.first, c.second}) {
      asked.clear();
      EXPECT_EQ(AdCanvasHelper::GenAd(AdCanvasSize::Size6x5, {}, c.excluded), nullptr);
      EXPECT_EQ(asked, expected) << c.order;
    }
    helper().initListAdcanvas("0");  // the next case begins with its first
    place();
  }
  saved::write("cf_adcanvas_enable", 0);
  // The loop ended with a place(), which has left its own entries in the log.
  asked.clear();
  place();
  EXPECT_EQ(asked, "");
}

TEST_F(Billboards, StrongDevicesGetAVideoBoardNowAndThen) {
  declining(3);
  helper().isDeviceStrong = true;
  helper().initListAdcanvas("0,2");
  // Two calls make six attempts: 0, 2, 0, then 2, 0, 2. The fifth is provider 0's third and asks
  // for video. Provider 2's attempts in between don't bring that moment closer.
  place(), place();
  EXPECT_EQ(asked, "02020v2") << "provider 2 has none, and doesn't count";
}

TEST_F(Billboards, TheGameHangsOnePosterAtATime) {
  instantiate(Template::named("Ads/Billboards"));
  frames(1);
  helper().isDeviceStrong = false;
  BaseAdCanvasObject* board = place({.position = vec3(0, 2, 10)});
  ASSERT_TRUE(board);
  // Turned half round, the board must still show its picture the right way, which a positive
  // horizontal scale in the world stands for.
  board->object->setLocalTurn({0, 180, 0});
  EXPECT_GT(board->listAdInfo[0].mesh->object->worldScale().x, 0) << "mirrored";
  EXPECT_TRUE(board->listAdInfo[0].mesh->running());
  // The board is in use, so there is none to give. FreeAll() hides it, and the next call returns
  // the very same object, not a new one.
  EXPECT_EQ(place(), nullptr) << "one is enough";
  AdCanvasHelper::FreeAll();
  EXPECT_FALSE(board->object->active());
  EXPECT_EQ(place(), board);
}

TEST_F(Billboards, TheOperatorsPicturesTakeTurnsOnAllOfThem) {
  instantiate(Template::named("Ads/Billboards"));
  frames(1);
  // Two entries for the 6x5 size. The first has two pictures, separated by a comma, and a link;
  // the second has no link, and so its board's link is empty.
  values.values["adcanvas_df_v1_android"] =
      R"({"6x5": [{"img": "Ads/Posters/mark,Ads/Posters/rocket", "link": "https://example.org"}, {"img": "Ads/Posters/burger"}]})";
  FIRhelper::OnParseGameKeys();
  helper().initListVideo("0,1");
  helper().isDeviceStrong = true;
  // Two entries asked three times: first, second and the first again. The board is freed at the
  // end of each turn so that there is one to give.
  for (const char* link : {"https://example.org", "", "https://example.org"}) {
    BaseAdCanvasObject* board = place();
    ASSERT_TRUE(board);
    // The default picture is not expected at once; the board gets five frames to load it.
    frames(5);
    EXPECT_TRUE(board->listAdInfo[0].isLoadDefault);
    EXPECT_EQ(board->link(), link);
    AdCanvasHelper::FreeAll();
  }
}

TEST_F(Billboards, FollowWhomTheyAreToldTo) {
  instantiate(Template::named("Ads/Billboards"));
  Object& tank = make("Tank");
  frames(1);
  BaseAdCanvasObject& board = *place({.position = vec3(0, 0, 10), .target = &tank, .stateLookat = 2, .isFloowY = true});
  // The board stands at height 0. A target that rises to 0.8 leaves it there, one at 1.5 makes it
  // follow.
  tank.setPosition(vec2(0, 0.8f));
  pass(0.5f);
  EXPECT_EQ(board.object->position().y, 0) << "a bump";
  tank.setPosition(vec2(0, 1.5f));
  frames(1);
  // One frame brings it 7.5 / 60 = 0.125 closer, a twelfth of the way, so it glides and doesn't
  // jump. Half a second later it must be within 0.11 of the tank's height.
  EXPECT_NEAR(board.object->position().y, 7.5f / 60, 1e-3f);
  pass(0.5f);
  EXPECT_NEAR(board.object->position().y, 1.5f, 0.11f);
}

TEST_F(Billboards, AServiceIsToldOfShortTapsThatNothingCovers) {
  Gadsme service;
  GadsmeHelper::service = &service;
  GameHelper& device = make("Sdk").add<GameHelper>();
  Camera& camera = make("Camera").add<Camera>();
  board("GadsmeHelper", "GadsmeObject", R"(, "GadsmePlacement": {})");
  // An image over the whole screen, above the board. The cases rename it, as its name decides
  // whether a tap goes through to the ad.
  Object& above = build(
      R"({ "Canvas": {}, "Rect": { "anchors": "stretch" }, "children": [ { "name": "Play", "Rect": { "anchors": "stretch" }, "Image": {} } ] })");
  AdCanvasHelper::OnChangeCamera(&camera);
  AdCanvasHelper::InitClick(true, 100, "SafeArea");
  BaseAdCanvasObject& shown = *place({.position = vec3(0, 0, 10)});
  EXPECT_FALSE(shown.listAdInfo[0].mesh->running()) << "no ad yet";
  // A board is handed out before it has anything to show; its mesh starts running when the
  // placement says that its content is there.
  shown.listAdInfo[0].mesh->object->get<GadsmePlacement>()->contentLoaded();
  EXPECT_TRUE(shown.listAdInfo[0].mesh->running());

  struct {
    const char* over;
    vec2 way;
    int milliseconds;
    // "Safe" lets the tap through though InitClick() was given "SafeArea", so names aren't
    // compared whole. A way of 10 in both directions still counts, 11 in one doesn't. 1900
    // milliseconds are short enough, 2100 are too long.
    bool counts;
  } cases[] = {{"Play", {0, 0}, 100, false},
               {"SafeArea", {0, 0}, 100, true},
               {"Safe", {10, -10}, 1900, true},
               {"SafeArea", {11, 0}, 100, false},
               {"SafeArea", {0, 0}, 2100, false}};
  for (auto& c : cases) {
    service.told.clear();
    above.children()[0]->name = c.over;
    vec2 middle = screenSize() / 2.0f;
    input().pressPointer(0, middle, true);
    frames(1);
    input().beginFrame();
    // The press is measured by the clock and not by frames, so two seconds can go by in a single
    // frame here.
    clocks().utc += c.milliseconds;
    input().pressPointer(0, middle + c.way, false);
    frames(1);
    input().beginFrame();
    EXPECT_EQ(service.told, c.counts ? "tap " : "") << c.over << c.way.x << " " << c.milliseconds;
  }
  EXPECT_FALSE(device.isAlowShowOpen) << "whoever comes back from there sees no ad for it";
  // A tap passed on to the service counts as leaving the game through an ad: the flag stays down
  // while the app is away and comes back within half a second of the return.
  world().appPause(true);
  pass(5);
  EXPECT_FALSE(device.isAlowShowOpen);
  world().appPause(false);
  pass(0.5f);
  EXPECT_TRUE(device.isAlowShowOpen);
}

TEST_F(Billboards, AnAbsentServiceHasNoneAndOneThatIsThereFillsThem) {
  board("AdvertyHelper", "AdvertyObject", "");
  EXPECT_EQ(place(), nullptr);
  world().clear();
  Adverty service;
  // Set before board(), because the helper hands the service its saved consent when it starts.
  AdvertyHelper::service = &service;
  saved::write("mem_iab_tcv2", std::string("known consent"));
  board("AdvertyHelper", "AdvertyObject", "");
  // "short" is neither passed on nor saved, unlike the longer text after it. That is why told has
  // one update and the saved value is the second text.
  GameHelper::CBRequestGDPR(1, "short");
  GameHelper::CBRequestGDPR(1, "another consent");
  EXPECT_EQ(service.told, "known consent,another consent");
  EXPECT_EQ(saved::read("mem_iab_tcv2", std::string()), "another consent");
  BaseAdCanvasObject& shown = *place();
  // The service may name an object that belongs to no board, and this must leave the board
  // unloaded. It loads when its own mesh object is named.
  service.activated(make("Elsewhere"));
  EXPECT_FALSE(shown.isLoaded());
  service.activated(*shown.listAdInfo[0].mesh->object);
  EXPECT_TRUE(shown.isLoaded() && shown.listAdInfo[0].mesh->running());
}

TEST_F(Billboards, RemoteConfigurationChangesTurnsAndPictures) {
  declining(2);
  EXPECT_EQ(AdCanvasHelper::cf_adcanvas_alshow, 0);
  values.values = {{"adcanvas_df_v1_android", R"({ "6x5": [ { "img": "a,b", "link": "b" }, { "img": "c", "link": "linkvalue" } ] })"},
                   {"adcanvas_cf_list_show_and", "1"}};
  FIRhelper::OnParseGameKeys();
  // The saved form puts # between entries, and ; between the pictures and the link. The first
  // entry's link "b" is left out, "linkvalue" is kept.
  EXPECT_EQ(saved::read("adcanvas_v1_6x5", std::string()), "a,b#c;linkvalue");
  EXPECT_EQ(AdCanvasHelper::cf_adcanvas_alshow, 1);
  place();
  // The new order holds provider 1 alone. There are two providers, so one call makes two attempts,
  // both at 1.
  EXPECT_EQ(asked, "11");
  // An index past the two entries, as an earlier and longer list may leave behind. The next
  // picture is then the first entry's, followed by the second and the first again.
  saved::write("adcanvas_6x5_idx", 5);
  auto next = [&] { return helper().getTTDefault(AdCanvasSize::Size6x5, [](auto) {}); };
  EXPECT_EQ(next()->urlImgs, (std::vector<std::string>{"a", "b"}));
  EXPECT_EQ(next()->urlStore, "linkvalue");
  EXPECT_EQ(next()->urlImgs.size(), 2u);
}

TEST_F(Billboards, WhatSleepsCanBeWoken) {
  Object& all = build(
      R"({ "AdAudioHelper": { "listAdRes": ["Odeeo", "Audiomob"] }, "children": [ { "name": "Odeeo", "OdeeoAd": {} }, { "name": "Audiomob", "AudiomobAd": {} },
    { "name": "Bidstack", "BidstackHelper": { "listPlacementsWithType": [ { "type": "P_V4x3", "listPlacements": ["a", "b"] } ] } }, { "name": "Google", "GoogleHelper": {} } ] })");
  frames(1);
  auto& bidstack = *all.getInChildren<BidstackHelper>();
  std::string ids;
  // The ids of a type go round: a, b, a. A type that isn't listed gives an empty id, which is why
  // the sum below is just "aba".
  for (int i = 0; i < 3; ++i) ids += bidstack.getPlacementId(BidstackHelper::Placement::P_V4x3);
  EXPECT_EQ(ids + bidstack.getPlacementId(BidstackHelper::Placement::P_300x50), "aba");
  auto& google = *all.getInChildren<GoogleHelper>();
  // Here # separates groups and ; the ids within a group.
  google.initListIds("a;b#c");
  EXPECT_EQ(google.listIds, (std::vector<std::vector<std::string>>{{"a", "b"}, {"c"}}));
  saved::write("count_full_4_point", 4);
  AdAudioHelper::show(AdAudioHelper::Where::byOffset);
  AdAudioHelper::hide();
  EXPECT_FALSE(all.child("Odeeo")->active());
}
