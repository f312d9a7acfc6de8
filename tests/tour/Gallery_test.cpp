/*
 * Shows the engine's drawing and input on one page: a scene is read from markup, completed in
 * code, then tapped, dragged and typed into. SceneReader creates a Gallery through the registered
 * loader, fills its members and handlers from sceneBinding, and calls onNodeLoaded, which adds
 * what the markup leaves out. Handlers write their result into the labels said_ and count_, and
 * the test reads those back from the screen. The atlas, the loader and the scene file must be in
 * place before the scene is read.
 */
#include "engine/engine.h"
#include "tests/tour/Tour.h"

using namespace eng;

namespace {

// The names and onclick words here must match those in sceneBinding, and the class must match the
// name given to registerLoader. The tags matter too: onButton prints them, and onItem tells its
// two arrows apart by them.
constexpr const char* kScene = R"(<scene class="Gallery" size="480 320">
  <nine frame="info_bg.png" anchor="0 0" size="480 320"/>
  <nine file="info_back_bg.png" pos="240 148" size="456 272"/>
  <bmtext text="Gallery" font="font_chn_28.fnt" pos="240 302"/>

  <node pos="24 262">
    <sprite frame="main_gold.png" pos="10 0"/>
    <sprite frame="main_diamond.png" pos="42 0" rotation="45"/>
    <sprite frame="main_magicka.png" pos="74 0" color="120 255 120"/>
    <sprite frame="Arrow2.png" pos="106 0" scale="-1 1"/>
    <sprite frame="main_gold.png" pos="136 0" opacity="100"/>
  </node>
  <nine file="info_white_bg.png" pos="92 190" size="144 100"/>
  <text text="A text that wraps in its box, 城墙也可以换行显示。" font-size="12" align="left" box="124 0"
        pos="30 232" anchor="0 1" color="80 50 20"/>
  <bmtext text="12:34 / 5678" font="font_number.fnt" pos="92 152"/>

  <button name="press" tag="1" title="Press" font="font_chn_20.fnt" frame="btn_null.png"
          highlighted="btn_null_gray.png" size="110 36" pos="240 258" onclick="onButton"/>
  <button name="refuse" tag="2" title="Disabled" font-size="13" frame="btn_null.png" disabled="btn_null_gray.png"
          size="110 30" pos="240 220" onclick="onButton"/>
  <menu>
    <item name="add" tag="3" normal="btn_left.png" selected="btn_left_selected.png" pos="208 186" onclick="onItem"/>
    <item name="take" tag="4" normal="btn_right.png" selected="btn_right_selected.png" pos="272 186" onclick="onItem"/>
  </menu>
  <bmtext name="count" text="0" font="font_number.fnt" pos="240 186"/>
  <node name="editPlace" pos="240 152"/>
  <text name="said" text="-" font-size="12" pos="240 126" color="80 50 20"/>

  <layer name="scrollPlace" pos="318 104" size="140 176"/>
  <node name="drawn" pos="24 24"/>
</scene>)";

class Gallery : public Layer,
                public SceneFileRoot<Gallery>,
                public NodeLoaderListener,
                public EditBoxDelegate {
 public:
  ENG_CREATE(Gallery)
  static const SceneBinding<Gallery>& sceneBinding() {
    // Built on the first call and shared by later ones; it holds member pointers, not the nodes of
    // one gallery.
    static const SceneBinding<Gallery> it = {
        member("refuse", &Gallery::refuse_),           member("count", &Gallery::count_),
        member("editPlace", &Gallery::editPlace_),     member("said", &Gallery::said_),
        member("scrollPlace", &Gallery::scrollPlace_), member("drawn", &Gallery::drawn_),
        handler("onButton", &Gallery::onButton),       handler("onItem", &Gallery::onItem),
    };
    return it;
  }

  // The bound members are already set here, which is why the places named in the markup can be
  // filled now.
  void onNodeLoaded(Node*, SceneReader*) override {
    refuse_->setEnabled(false);
    edit_ = EditBox::create(Size{130, 26}, NineSlice::createWithFrameName("shurukuang.png"));
    edit_->setPlaceholder("Type here");
    edit_->setFontColor({80, 50, 20});
    // Counted in characters, not bytes. Of "Hello, 城堡 and more" the first 12 stay, "Hello, 城堡 an",
    // and one backspace leaves the "Hello, 城堡 a" that the test expects.
    edit_->setMaxLength(12);
    edit_->setDelegate(this);
    edit_->setName("edit");
    editPlace_->addChild(edit_);
    TextStyle style;
    style.box = {140, 0};
    style.size = 10;
    TextField* letter = TextField::create("A longer letter", style);
    letter->setPosition(92, 118);
    letter->setPlaceholderColor({160, 130, 90});
    letter->setColor({80, 50, 20});
    addChild(letter);
    addRows();
    addDrawn();
  }
  void editBoxReturn(EditBox* box) override { said_->setString("Wrote " + box->getText()); }

  void onButton(Node* sender) { said_->setString("Button " + std::to_string(sender->getTag())); }
  void onItem(Node* sender) {
    // The label itself holds the count: its text is read, changed by one and written back. Tag 3
    // subtracts, and other tags add.
    count_->setString(std::to_string(toInt(count_->getString()) + (sender->getTag() == 3 ? -1 : 1)));
  }

 private:
  void addRows() {
    constexpr int kRows = 12;
    constexpr float kHeight = 36;
    const Size size = scrollPlace_->getContentSize();
    Node* rows = Node::create();
    rows->setContentSize({size.width, kRows * kHeight});
    scroll_ = ScrollView::create(size, rows);
    scroll_->setName("scroll");
    scroll_->setDirection(ScrollDirection::Vertical);
    // Starts at the top. The rows are 12 * 36 = 432 high and the view is 176, so the offset is
    // -256; an offset of 0 would show the bottom.
    scroll_->setContentOffset({0, size.height - kRows * kHeight});
    scrollPlace_->addChild(scroll_);
    for (int i = 0; i < kRows; ++i) {
      ControlButton* row = ControlButton::create("Row " + std::to_string(i + 1), "HYb1gj", 13.f);
      row->setBackgroundFrameForState(SpriteFrameCache::shared()->find("tips.png"), ControlState::Normal);
      row->setTitleColorForState({80, 50, 20}, ControlState::Normal);
      row->setPreferredSize({size.width - 4, kHeight - 4});
      // Y grows upwards, so the first row gets the highest place: row 1 is centred at 11.5 * 36 =
      // 414 and row 12 at 18.
      row->setPosition(size.width / 2, (float(kRows - i) - 0.5f) * kHeight);
      // Lets the touch go on to the scroll view as well; otherwise a drag that begins on a row
      // could not scroll.
      row->setSwallowTouches(false);
      // Captures i by value, since the loop variable is gone by the time a row is tapped.
      row->onClick(call(this, [this, i] { said_->setString("Chose row " + std::to_string(i + 1)); }));
      rows->addChild(row);
    }
  }

  /// A row of what is drawn in ways of its own.
  void addDrawn() {
    float x = 0;
    // Sets the nodes side by side, 72 apart, starting at x 0, 72, 144 and 216.
    const auto place = [&](Node* node) {
      node->setPosition(x, 0);
      drawn_->addChild(node);
      x += 72;
    };

    ColorLayer* faded = ColorLayer::create(colors::orange, 128, Size{60, 60});
    place(faded);

    Sprite* shape = Sprite::createWithFrameName("main_diamond.png");
    shape->setPosition(30, 30);
    StencilNode* hole = StencilNode::create(shape);
    // Inverted, the diamond is cut out of the blue square, which is drawn around it.
    hole->setInverted(true);
    hole->addChild(ColorLayer::create(colors::blue, 200, Size{60, 60}));
    place(hole);

    Sprite* card = Sprite::createWithFrameName("btn_freeDiamond.png");
    place(card);
    // A sprite is placed by its centre, but the 60 by 60 layers by their corner, so 30 each way
    // brings the card in line with them.
    card->setPosition(card->getPosition() + Vec2{30, 30});
    card->runAction(orbitCamera(0.2f, 1, 0, 0, 50, 0, 0));

    ParticleSystem* fountain = ParticleSystem::createFireworks();
    fountain->setDisplayFrame(SpriteFrameCache::shared()->find("item_gold.png"));
    fountain->speed = {90, 20};
    place(fountain);
    fountain->setPosition(fountain->getPosition() + Vec2{30, 0});
  }

  Ref<ControlButton> refuse_;
  Ref<BitmapLabel> count_;
  Ref<Label> said_;
  Ref<Node> editPlace_, drawn_;
  Ref<Layer> scrollPlace_;
  Ref<EditBox> edit_;
  Ref<ScrollView> scroll_;
};

}  // namespace

TEST_P(Tour, Gallery) {
  // The scene names frames of this atlas, so it has to be loaded before the reader looks them up.
  ASSERT_TRUE(SpriteFrameCache::shared()->addAtlas("commPacker.plist"));
  LoaderLibrary::shared()->registerLoader("Gallery", LoaderOf<Gallery>::loader());
  folder_.put("gallery.ccbi", kScene);
  Node* gallery = SceneReader::create()->read("gallery.ccbi");
  ASSERT_NE(gallery, nullptr);
  const Size window = Director::shared()->getWinSize();
  // Centres the 480 by 320 page in windows of other sizes.
  gallery->setPosition((window.width - 480) / 2, (window.height - 320) / 2);
  show(gallery);
  run(1);
  picture("gallery");

  // Covers both sound formats, wav and mp3; zero would mean that nothing was played.
  EXPECT_NE(sound::playEffect("Sound/btn_click.wav"), 0);
  EXPECT_NE(sound::playEffect("Sound/new_mail.mp3"), 0);

  tap(named("press"));
  EXPECT_TRUE(showing("Button 1"));
  tap(named("refuse"));
  // The disabled button must not reach onButton, which would have written its tag 2.
  EXPECT_FALSE(showing("Button 2"));
  tap(named("take"));
  tap(named("take"));
  tap(named("add"));
  // Two up and one down from 0.
  EXPECT_TRUE(showing("1"));

  // A tap presses a row; a drag only scrolls, and brings others up.
  tap(showing("Row 2"));
  EXPECT_TRUE(showing("Chose row 2"));
  // Row 6 begins 180 below the top of the rows, just outside the 176 that show at first. Dragging
  // by 80 brings it in, and the text must still name row 2, as a drag chooses nothing.
  drag(showing("Row 4"), {0, 80});
  run(0.5f);
  EXPECT_TRUE(showing("Chose row 2"));
  tap(showing("Row 6"));
  EXPECT_TRUE(showing("Chose row 6"));
  picture("gallery_scrolled");

  tap(named("edit"));
  type("Hello, 城堡 and more");
  press(SDLK_BACKSPACE);
  picture("gallery_typing");
  press(SDLK_RETURN);
  EXPECT_TRUE(showing("Wrote Hello, 城堡 a"));

  // Attached directly instead of by a tap, so typing goes to this field. The second text has to be
  // added to the first and not replace it.
  ASSERT_TRUE(any<TextField>()->attach());
  type("The wall is built, the gate is closed, and ");
  type("城里很安静。");
  EXPECT_TRUE(mentioning("安静"));
  picture("gallery_end");
}
