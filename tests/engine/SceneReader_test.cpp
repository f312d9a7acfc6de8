/*
 * Checks the reader that builds node trees from scene files. Class names lead through the shared
 * LoaderLibrary to loaders, named nodes are offered to the root of their own file, and the root is
 * told once its tree is complete. Window writes these steps into one string, so the tests can
 * compare their order. Further tests cover derived classes, files inside files, and the log line
 * for each kind of bad input.
 */
#include "engine/scenefile/SceneReader.h"

#include <gtest/gtest.h>

#include "engine/scene/Layer.h"
#include "engine/text/Label.h"
#include "engine/ui/Menu.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// A window whose derived class takes over its button.
class Window : public Layer, public SceneFileRoot<Window>, public NodeLoaderListener {
 public:
  ENG_CREATE(Window)
  static const SceneBinding<Window>& sceneBinding() {
    // One table serves all windows. A pointer to a virtual method calls the override, so Derived
    // needs no table of its own.
    static const SceneBinding<Window> it = {
        member("title", &Window::title),
        member("notALabel", &Window::notALabel),
        member("buy", &Window::buy),
        handler("onClick", &Window::onClick),
    };
    return it;
  }
  bool onAssignMemberVariable(Object* target, const std::string& name, Node* node) override {
    const bool known = SceneFileRoot::onAssignMemberVariable(target, name, node);
    // Known means that the table has the name, not that the node fits. notALabel is a plain node,
    // so its member stays null, yet it is noted without brackets.
    order += known ? name + " " : "(" + name + ") ";
    return known;
  }
  void onNodeLoaded(Node* node, SceneReader* reader) override {
    order += "loaded";
    if (readInside.empty()) return;
    // Emptied before the read, because that read makes another Window which comes through here
    // too. Otherwise each window would load the next without end.
    const std::string file = std::exchange(readInside, {});
    addChild(reader->read(file), 0, 50);
  }
  virtual void onClick(Node* sender) { order += " base" + std::to_string(sender->getTag()); }

  std::string order;
  Ref<Label> title, notALabel;
  Ref<ControlButton> buy;
  // Static, since the test sets it before the window that uses it exists.
  static std::string readInside;
};
std::string Window::readInside;

class Derived : public Window {
 public:
  ENG_CREATE(Derived)
  void onClick(Node* sender) override { order += " derived" + std::to_string(sender->getTag()); }
};

// Null if the file can't be read or if its root is not a Window.
Window* readWindow(const std::string& file) {
  return dynamic_cast<Window*>(SceneReader::create()->read(file));
}

int lines(const std::string& text) {
  return int(std::count(text.begin(), text.end(), '\n'));
}

constexpr const char* kWindow = R"(<scene class="Window" size="300 180">
  <layer class="Cell" pos="10 20" size="50 60" scale="-1 1">
    <text name="title" text="Shop" font-size="14" tag="4" z="3" pos="5 6" anchor="0 1" visible="0" color="1 2 3"/>
    <node name="notALabel" rotation="90" opacity="128" scale="2"/>
  </layer>
  <node name="unknown" pos="100%-20 50%+5" size="50% 30"/>
  <button name="buy" tag="2" title="Buy" size="110 54" swallow="0" onclick="onClick"/>
  <menu tag="7"><item tag="8" onclick="onClick"/></menu>
</scene>)";

}  // namespace

class SceneReaderTest : public testing::Test {
 protected:
  SceneReaderTest() {
    LoaderLibrary::shared()->registerLoader("Window", LoaderOf<Window>::loader());
    // The name in a file need not be that of the C++ class: Cell makes a plain Layer.
    LoaderLibrary::shared()->registerLoader("Cell", LoaderOf<Layer>::loader());
    folder.put("window.ccbi", kWindow);
  }
  ~SceneReaderTest() override {
    // The library is shared by the whole process, so names left here would reach later tests.
    LoaderLibrary::shared()->unregisterLoader("Window");
    LoaderLibrary::shared()->unregisterLoader("Cell");
    drainReleasePool();
  }
  const WritableFolder folder;
};

TEST_F(SceneReaderTest, MakesTheTreeThenBindsThenTellsTheRoot) {
  testing::internal::CaptureStderr();
  Window* window = readWindow("window.ccbi");
  const std::string logged = testing::internal::GetCapturedStderr();
  ASSERT_NE(window, nullptr);
  EXPECT_EQ(window->order, "title notALabel (unknown) buy loaded");
  EXPECT_EQ(window->getContentSize(), (Size{300, 180}));
  EXPECT_EQ(window->getName(), "Window");

  ASSERT_NE(window->title, nullptr);
  EXPECT_EQ(window->title->getString(), "Shop");
  EXPECT_EQ(window->title->getTag(), 4);
  EXPECT_EQ(window->title->getZOrder(), 3);
  // Percentages refer to the parent's 300 by 180: x is 300 - 20 = 280, y is 90 + 5 = 95, and the
  // width is half of 300.
  EXPECT_EQ(window->getChildren()[1]->getBoundingBox(), (Rect{280, 95, 150, 30})) << "counted from the whole";
  EXPECT_EQ(window->title->getPosition(), (Vec2{5, 6}));
  EXPECT_EQ(window->title->getAnchorPoint(), (Vec2{0, 1}));
  EXPECT_EQ(window->title->getColor(), (Color{1, 2, 3}));
  EXPECT_FALSE(window->title->isVisible());
  const Node* cell = window->title->getParent();
  EXPECT_EQ(cell->getContentSize(), (Size{50, 60}));
  EXPECT_EQ(cell->getScaleX(), -1);
  EXPECT_EQ(cell->getScaleY(), 1);
  EXPECT_EQ(window->buy->getContentSize(), (Size{110, 54}));
  EXPECT_FALSE(window->buy->doesSwallowTouches());

  // A member of another kind stays null, and the rest of the file counts.
  EXPECT_EQ(window->notALabel, nullptr);
  EXPECT_NE(logged.find("notALabel"), std::string::npos);
  // Only the member of the wrong kind is logged. The name that the window doesn't know passes
  // without a line.
  EXPECT_EQ(lines(logged), 1) << logged;
}

TEST_F(SceneReaderTest, ATakenClassNameIsReplacedAndItsHandlersAreVirtual) {
  LoaderLibrary::shared()->registerLoader("Window", LoaderOf<Derived>::loader());
  Window* window = readWindow("window.ccbi");
  ASSERT_NE(window, nullptr);
  // Drops what loading wrote, so that only the clicks are compared.
  window->order.clear();
  window->buy->sendEvent(ControlEvent::TouchUpInside);
  window->getChildByTag(7)->getChildByTag<MenuItem>(8)->activate();
  EXPECT_EQ(window->order, " derived2 derived8");
}

TEST_F(SceneReaderTest, FilesMayHoldFiles) {
  folder.put("outer.ccbi",
             R"(<scene class="Window"><scene file="window.ccbi" name="title" tag="9" pos="1 2"/></scene>)");
  // The inner window reads a third one with the same reader while the outer file is still being
  // read, so a read inside a read must not disturb the state of the outer one.
  Window::readInside = "window.ccbi";  // by the inner one, which is loaded first
  Window* outer = readWindow("outer.ccbi");
  ASSERT_NE(outer, nullptr);
  Window* inner = outer->getChildByTag<Window>(9);
  ASSERT_NE(inner, nullptr);
  EXPECT_EQ(inner->getPosition(), (Vec2{1, 2}));
  EXPECT_NE(inner->title, nullptr) << "its members are its own";
  // The third window, added with tag 50 by onNodeLoaded.
  EXPECT_NE(inner->getChildByTag<Window>(50)->buy, nullptr);
  // Both windows below have a button called buy, but names are bound only to the root of the file
  // they stand in.
  EXPECT_EQ(outer->buy, nullptr);
}

TEST_F(SceneReaderTest, ABadFileIsOneLogLineAndTheGameGoesOn) {
  const struct {
    const char *content, *logged;
    // False if the fault costs the whole file, true if only the faulty part is lost and a window
    // still comes back.
    bool readable;
  } cases[] = {
      {"", "bad.ccbi", false},
      {"<scene class=\"Window\"><node></scene>", "bad.ccbi", false},
      {"<plist/>", "holds no scene", false},
      {"<scene class=\"Shop\"/>", "class Shop", false},
      {"<scene class=\"Window\"><scene file=\"bad.ccbi\"/></scene>", "holds itself", true},
      {"<scene class=\"Window\">\n<spirte pos=\"1 1\"/></scene>", "bad.ccbi:2: no node is called spirte",
       true},
      {"<scene class=\"Window\">\n<node position=\"1 1\"/></scene>", "bad.ccbi:2: no attribute position",
       true},
      {"<scene class=\"Window\"><node pos=\"1\"/></scene>", "pos takes 2 numbers", true},
      {"<scene class=\"Window\"><layer class=\"Shop\"/></scene>", "class Shop", true},
      {"<scene class=\"Window\"><button onclick=\"onClik\"/></scene>", "nothing handles onClik", true},
  };
  for (const auto& it : cases) {
    // Each case replaces the same file, so the reader must not answer from an earlier read.
    folder.put("bad.ccbi", it.content);
    testing::internal::CaptureStderr();
    EXPECT_EQ(readWindow("bad.ccbi") != nullptr, it.readable) << it.content;
    const std::string logged = testing::internal::GetCapturedStderr();
    EXPECT_NE(logged.find(it.logged), std::string::npos) << logged;
    // This holds for the file that holds itself as well: the inner read has to stop at once, with
    // a single message.
    EXPECT_EQ(lines(logged), 1) << logged;
  }
  EXPECT_EQ(readWindow("missing.ccbi"), nullptr);
}
