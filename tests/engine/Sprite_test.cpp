#include "engine/graphics/Sprite.h"

#include <thread>

#include "engine/base/MainThread.h"
#include "engine/graphics/NineSlice.h"
#include "engine/graphics/StencilNode.h"
#include "engine/scene/ColorLayer.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kWhite{255, 255, 255}, kBlack{0, 0, 0};

/// A picture of blocks of `side` pixels, one letter each: r, g, b, w, or a blank.
Image blocks(const std::vector<std::string>& rows, int side) {
  Image image{int(rows[0].size()) * side, int(rows.size()) * side, {}};
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      const char c = rows[y / side][x / side];
      const auto part = [&](char letter) { return uint8_t(c == letter || c == 'w' ? 255 : 0); };
      image.pixels.insert(image.pixels.end(), {part('r'), part('g'), part('b'), uint8_t(c == ' ' ? 0 : 255)});
    }
  }
  return image;
}

class Pictures : public testing::Test {
 protected:
  /// The colours in the middle of each of the columns × rows cells of `area`, row by row from the top.
  std::string cells(Node* node, const Rect& area, int columns, int rows) {
    const Image picture = window.pictureOf(node);
    std::string letters;
    for (int y = rows - 1; y >= 0; --y) {
      for (int x = 0; x < columns; ++x) {
        const Color c = colorAt(
            picture, {area.x + (x + 0.5f) * area.width / columns, area.y + (y + 0.5f) * area.height / rows});
        letters += c == kRed     ? 'r'
                   : c == kGreen ? 'g'
                   : c == kBlue  ? 'b'
                   : c == kWhite ? 'w'
                   : c == kBlack ? ' '
                                 : '?';
      }
      if (y) letters += '/';
    }
    return letters;
  }

  WritableFolder folder;
  OffscreenWindow window;
};

TEST_F(Pictures, AreShownUprightHoweverTheyArePacked) {
  // The picture "rg / bw / gg" as it is, and below it turned by 90° clockwise.
  ASSERT_TRUE(blocks({"rg ", "bw ", "gg ", "gbr", "gwg"}, 10).save(folder.path() + "all.png", true));
  folder.put("all.plist", R"(<plist><dict>
    <key>texture</key><string>all.png</string>
    <key>frames</key><dict>
      <key>upright</key><string>0 0 20 30</string>
      <key>turned</key><string>0 30 20 30 0 0 20 30 1</string>
      <key>trimmed</key><string>0 0 20 20 0 0 40 30 0</string>
      <key>short</key><string>0 0 20</string>
      <key>outside</key><string>20 0 20 20</string>
    </dict></dict></plist>)");
  testing::internal::CaptureStderr();
  ASSERT_TRUE(SpriteFrameCache::shared()->addAtlas("all.plist"));
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "atlas \"all.plist\" has broken frames: outside short\n");

  const struct {
    const char* frame;
    int columns;
    const char* shown;
  } cases[] = {{"upright", 2, "rg/bw/gg"}, {"turned", 2, "rg/bw/gg"}, {"trimmed", 4, "rg  /bw  /    "}};
  for (const auto& c : cases) {
    Sprite* sprite = Sprite::createWithFrameName(c.frame);
    sprite->setAnchorPoint(0, 0);
    const Rect area{0, 0, c.columns * 5.f, 15};
    EXPECT_EQ(sprite->getContentSize(), area.size()) << c.frame;
    EXPECT_EQ(cells(sprite, area, c.columns, 3), c.shown) << c.frame;
  }
}

TEST_F(Pictures, MissingOnesLeaveWhatIsShown) {
  ASSERT_TRUE(blocks({"r"}, 20).save(folder.path() + "red.png"));
  folder.put("page.png", "<html>Found</html>");
  folder.put(
      "lost.plist",
      "<plist><dict><key>texture</key><string>lost.png</string><key>frames</key><dict/></dict></plist>");
  EXPECT_FALSE(SpriteFrameCache::shared()->addAtlas("lost.plist"));
  EXPECT_FALSE(SpriteFrameCache::shared()->addAtlas("red.png"));

  Sprite* sprite = Sprite::createWithFile("red.png");
  sprite->setAnchorPoint(0, 0);
  sprite->setDisplayFrame("vip_v99.png");
  sprite->setTexture(TextureCache::shared()->add("page.png"));
  sprite->setTexture(nullptr);
  EXPECT_EQ(cells(sprite, {0, 0, 10, 10}, 1, 1), "r");
  for (Sprite* nothing : {Sprite::createWithFrameName("vip_v99.png"), Sprite::createWithFile("page.png"),
                          Sprite::createWithFile("page.png", {0, 0, 9, 9}), Sprite::create()}) {
    EXPECT_EQ(nothing->getContentSize(), Size{});
    EXPECT_EQ(cells(nothing, {-5, -5, 10, 10}, 1, 1).size(), 1u);
  }
}

TEST_F(Pictures, SurviveThePurgeOfTheCaches) {
  ASSERT_TRUE(blocks({"rg"}, 20).save(folder.path() + "two.png"));
  folder.put("two.plist", R"(<plist><dict><key>texture</key><string>two.png</string>
    <key>frames</key><dict><key>green</key><string>20 0 20 20</string></dict></dict></plist>)");
  ASSERT_TRUE(SpriteFrameCache::shared()->addAtlas("two.plist"));
  Ref<Sprite> old = Sprite::createWithFrameName("green");
  drainReleasePool();
  TextureCache::shared()->removeAll();
  ASSERT_TRUE(SpriteFrameCache::shared()->addAtlas("two.plist"));
  for (Sprite* sprite : {old.get(), Sprite::createWithFrameName("green")}) {
    sprite->setAnchorPoint(0, 0);
    EXPECT_EQ(cells(sprite, {0, 0, 10, 10}, 1, 1), "g");
  }
}

TEST_F(Pictures, LoadOnAWorkerAndKeepTheFormatOfTheirTime) {
  ASSERT_TRUE((Image{1, 1, {103, 103, 103, 255}}).save(folder.path() + "gray.png"));
  struct Listener : Object {
    std::vector<Ref<Texture>> heard;
    void hear(Texture* texture) { heard.push_back(texture); }
  };
  const Ref<Listener> listener = new Listener();
  Texture::setDefaultFormat(TextureFormat::RGBA4444);
  TextureCache::shared()->addAsync("gray.png", call(listener.get(), &Listener::hear));
  TextureCache::shared()->addAsync("gray.png", call(listener.get(), &Listener::hear));
  Texture::setDefaultFormat(TextureFormat::RGBA8888);
  TextureCache::shared()->addAsync("missing.png", call(listener.get(), &Listener::hear));
  EXPECT_TRUE(listener->heard.empty());
  for (int i = 0; i < 5000 && listener->heard.size() < 3; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    runMainThreadQueue();
  }
  ASSERT_EQ(listener->heard.size(), 3u);
  EXPECT_EQ(std::ranges::count(listener->heard, nullptr), 1);

  const auto shade = [&](Texture* texture) {
    Sprite* sprite = Sprite::createWithTexture(texture);
    sprite->setScale(20);
    return int(colorAt(window.pictureOf(sprite), {1, 1}).r);
  };
  EXPECT_EQ(shade(TextureCache::shared()->find("gray.png")), 102);  // 6 · 17
  EXPECT_EQ(shade(Texture::create({1, 1, {103, 103, 103, 255}})), 103);
}

TEST_F(Pictures, KeepTheirShadesInFewBits) {
  constexpr int kSize = 4, kGray = 110;  // between 6 · 17 and 7 · 17
  const Image gray{kSize, kSize, std::vector<uint8_t>(kSize * kSize * 4, kGray)};
  Texture::setDefaultFormat(TextureFormat::RGBA4444);
  Sprite* sprite = Sprite::createWithTexture(Texture::create(gray));
  Texture::setDefaultFormat(TextureFormat::RGBA8888);
  sprite->setAnchorPoint(0, 0);
  const Image picture = window.pictureOf(sprite);
  int sum = 0;
  for (int i = 0; i < kSize * kSize; ++i)
    sum += colorAt(picture, {(float(i % kSize) + 0.5f) / 2, (float(i / kSize) + 0.5f) / 2}).r;
  EXPECT_NEAR(sum / (kSize * kSize), kGray, 2);
}

TEST_F(Pictures, AreColouredAndBlended) {
  // A backdrop of plain colour at opacity 180 over white.
  Node* scene = ColorLayer::create(colors::white, 255);
  Sprite* backdrop = Sprite::create();
  backdrop->setTextureRect({0, 0, 100, 50});
  backdrop->setColor(colors::black);
  backdrop->setOpacity(180);
  backdrop->setPosition(100, 100);
  scene->addChild(backdrop);
  // Round points between pictures leave the blending as it was.
  struct Dots : Node {
    void draw(Renderer& renderer, const Transform& toWorld, float) override {
      const Vertex dot{300, 100, 0, 0, 255, 0, 0, 255};
      renderer.points(&dot, 1, 6);
    }
  };
  scene->addChild(eng::create<Dots>());
  Sprite* light = Sprite::create();
  light->setTextureRect({0, 0, 20, 20});
  light->setBlend(Blend::Additive);
  light->setColor({100, 0, 0});
  light->setPosition(100, 100);
  scene->addChild(light);

  const Image picture = window.pictureOf(scene);
  EXPECT_EQ(colorAt(picture, {60, 100}), (Color{75, 75, 75}));
  EXPECT_EQ(colorAt(picture, {60, 130}), kWhite);
  EXPECT_EQ(colorAt(picture, {100, 100}), (Color{175, 75, 75}));
  for (const float r : {0.f, 2.4f}) EXPECT_EQ(colorAt(picture, {300 + r, 100}), kRed) << r;
  EXPECT_EQ(colorAt(picture, {303.5f, 100}), kWhite);
}

TEST_F(Pictures, NineSlicesKeepTheirBorders) {
  ASSERT_TRUE(blocks({"rgb", "gwg", "bgr"}, 10).save(folder.path() + "box.png"));  // thirds of 5 points
  const struct {
    Rect centre;
    Size size, asked;
    int columns, rows;
    const char* shown;
  } cases[] = {
      {{}, {15, 15}, {}, 3, 3, "rgb/gwg/bgr"},
      {{}, {30, 20}, {30, 20}, 6, 4, "rggggb/gwwwwg/gwwwwg/bggggr"},
      {{}, {6, 15}, {6, 15}, 2, 3, "rb/gg/br"},             // the borders shrink
      {{5, 0, 10, 15}, {25, 15}, {25, 15}, 1, 3, "g/w/g"},  // no border above, below and at the right
      {{5, 5, 409.5f, 260.5f}, {5, 5}, {5, 5}, 1, 1, "r"},  // beyond the picture
  };
  for (const auto& c : cases) {
    NineSlice* slice = NineSlice::createWithFile("box.png", c.centre);
    slice->setAnchorPoint(0, 0);
    if (c.asked != Size{}) slice->setPreferredSize(c.asked);
    EXPECT_EQ(slice->getContentSize(), c.size);
    EXPECT_EQ(cells(slice, {{}, c.size}, c.columns, c.rows), c.shown);
  }
  EXPECT_EQ(NineSlice::createWithFile("box.png")->getPreferredSize(), (Size{15, 15}));
}

/// Clips what lies below it.
struct View : ColorLayer {
  std::optional<Rect> getClipRect() const override { return Rect({}, getContentSize()); }
};

TEST(Clipping, FollowsScaleAndWindowAndNests) {
  const OffscreenWindow window(1280, 720);  // 2.25 pixels a point
  Node* scene = Node::create();
  scene->setScale(0.5f);
  View* outer = eng::create<View>(colors::black, uint8_t(0), Size{200, 100});
  outer->setPosition(100, 100);
  outer->setAnchorPoint(0, 0);
  scene->addChild(outer);
  View* inner = eng::create<View>(colors::black, uint8_t(0), Size{200, 100});
  inner->setPosition(100, 50);
  outer->addChild(inner);
  inner->addChild(ColorLayer::create(colors::red, 255, Size{1000, 1000}));
  View* elsewhere = eng::create<View>(colors::black, uint8_t(0), Size{50, 50});
  elsewhere->setPosition(300, 0);
  outer->addChild(elsewhere);
  elsewhere->addChild(ColorLayer::create(colors::blue, 255, Size{1000, 1000}));
  scene->addChild(ColorLayer::create(colors::green, 255, Size{20, 20}));

  const Image picture = window.pictureOf(scene);
  for (const Vec2 inside : {Vec2{101, 76}, {149, 99}, {101, 99}, {149, 76}}) {
    EXPECT_EQ(colorAt(picture, inside), kRed) << inside.x << ' ' << inside.y;
  }
  for (const Vec2 outside : {Vec2{99, 76}, {151, 76}, {101, 74}, {101, 101}, {210, 60}, {160, 60}}) {
    EXPECT_EQ(colorAt(picture, outside), kBlack) << outside.x << ' ' << outside.y;
  }
  EXPECT_EQ(colorAt(picture, {5, 5}), kGreen);
}

TEST_F(Pictures, AHoleShowsWhatLiesBelow) {
  Node* scene = ColorLayer::create(colors::white, 255);
  Sprite* hole = Sprite::create();
  hole->setTextureRect({0, 0, 40, 20});
  hole->setPosition(200, 100);
  StencilNode* curtain = StencilNode::create(hole);
  curtain->setInverted(true);
  curtain->addChild(ColorLayer::create(colors::black, 150));
  scene->addChild(curtain);
  const Image picture = window.pictureOf(scene);
  EXPECT_EQ(colorAt(picture, {200, 100}), kWhite);
  EXPECT_EQ(colorAt(picture, {181, 109}), kWhite);
  EXPECT_EQ(colorAt(picture, {179, 100}), (Color{105, 105, 105}));
  curtain->setInverted(false);
  EXPECT_EQ(colorAt(window.pictureOf(scene), {200, 100}), (Color{105, 105, 105}));
  EXPECT_EQ(colorAt(window.pictureOf(scene), {179, 100}), kWhite);
}

TEST_F(Pictures, ATurnInSpaceShowsTheirBack) {
  Sprite* sprite = Sprite::createWithTexture(Texture::create(blocks({"rg", "bw"}, 40)));
  sprite->setPosition(100, 100);
  const Rect area{80, 80, 40, 40};
  for (const auto& [degrees, shown] :
       std::map<float, const char*>{{0, "rg/bw"}, {180, "gr/wb"}, {360, "rg/bw"}}) {
    sprite->setTurn({degrees});
    EXPECT_EQ(cells(sprite, area, 2, 2), shown) << degrees;
  }
  sprite->setTurn({60});
  const Image half = window.pictureOf(sprite);
  EXPECT_EQ(colorAt(half, {92, 110}), kRed);
  EXPECT_EQ(colorAt(half, {88, 110}), kBlack);
}

}  // namespace
