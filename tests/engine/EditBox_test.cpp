/*
 * Plays a player who taps into text inputs and types. A tap on the box opens the edit and makes it
 * `textinput::current()`, which then gets the typed text, and the delegate writes down each call
 * it receives. One input at a time can be open, so opening another ends the first. The last test
 * does the same with a bare text field, whose delegate may refuse a change.
 */
#include "engine/ui/EditBox.h"

#include "engine/ui/ControlButton.h"
#include "engine/ui/TextField.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {

class Writer : public Object, public EditBoxDelegate {
 public:
  // Each entry ends with a space, so a whole edit can be compared as one string.
  void editBoxEditingDidBegin(EditBox*) override { log += "begin "; }
  void editBoxEditingDidEnd(EditBox*) override { log += "end "; }
  void editBoxTextChanged(EditBox*, const std::string& text) override { log += text + " "; }
  void editBoxReturn(EditBox*) override { log += "return "; }
  std::string log;
};

class EditBoxTest : public Stage {
 protected:
  EditBoxTest() {
    scene()->addChild(window);
    window->addChild(box);
    box->setPosition(100, 100);
    box->setPlaceholder("type here");
    box->setDelegate(writer.get());
  }
  // Stands in for the keyboard: without an open input the text goes nowhere.
  static void type(const std::string& text) {
    if (textinput::current()) textinput::current()->insertText(text);
  }
  std::string take() { return std::exchange(writer->log, {}); }

  Ref<Writer> writer = new Writer();
  Ref<Node> window = Node::create();
  Ref<EditBox> box = EditBox::create(Size{100, 20});
};

}  // namespace

TEST_F(EditBoxTest, TellsTheListenerWhatThePlayerDoes) {
  type("lost");
  EXPECT_EQ(box->getText(), "");
  tap({100, 100});
  type("a城");
  // One step back removes the whole character, though it has three bytes in UTF-8.
  textinput::current()->deleteBackward();
  EXPECT_EQ(take(), "begin a城 a ");
  box->setText("1");
  // The delegate hears of what the player types, not of what the game sets.
  EXPECT_EQ(take(), "");
  textinput::current()->returnPressed();
  EXPECT_EQ(take(), "return end ");
  EXPECT_FALSE(box->isEditing());
}

TEST_F(EditBoxTest, OnlyTheLengthIsLimited) {
  struct Case {
    int length;
    std::vector<const char*> typed;
    const char* text;
  };
  const Case cases[] = {
      {4, {"1", "2", "3", "4", "5"}, "1234"},
      {4, {"城堡升级了"}, "城堡升级"},
      {0, {"-5"}, "-5"},
      {0, {"12a"}, "12a"},
      {0, {"two\nlines"}, "twolines"},
  };
  box->setInputMode(InputMode::Decimal);
  for (const Case& c : cases) {
    box->setMaxLength(c.length);
    box->setText("");
    tap({100, 100});
    for (const char* text : c.typed) type(text);
    EXPECT_EQ(box->getText(), c.text);
  }
}

TEST_F(EditBoxTest, TheEditEndsWhenTheBoxCantBeSeenOrAnotherTakesOver) {
  TextStyle style;
  TextField* field = TextField::create("", style);
  scene()->addChild(field);
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"hidden", [&] { box->setVisible(false); }},
      {"in a hidden window", [&] { window->setVisible(false), frame(); }},
      {"other field", [&] { field->attach(); }},
      {"removed", [&] { window->removeFromParent(); }},
  };
  for (const auto& [name, change] : cases) {
    tap({100, 100});
    EXPECT_EQ(take(), "begin ") << name;
    change();
    EXPECT_EQ(take(), "end ") << name;
    type("x");
    EXPECT_EQ(box->getText(), "") << name;
    box->setVisible(true);
    window->setVisible(true);
  }
}

TEST_F(EditBoxTest, AButtonBesideTheBoxFindsTheEditEnded) {
  ControlButton* button = ControlButton::create();
  button->setContentSize({20, 20});
  button->setTouchPriority(-139);
  button->setPosition(200, 100);
  button->onClick(call(button, [&] { writer->log += "buy "; }));
  scene()->addChild(button);
  tap({100, 100});
  type("9");
  // A second tap within the box neither ends the edit nor begins a new one.
  tap({110, 100});
  tap({200, 100});
  // The end comes before the click, so a button's handler finds the text complete.
  EXPECT_EQ(take(), "begin 9 end buy ");
}

TEST_F(EditBoxTest, ATextFieldAsksBeforeItChanges) {
  // True means no in all three calls: the field stays closed, the text isn't inserted, the
  // character isn't deleted.
  class Guard : public Object, public TextFieldDelegate {
   public:
    bool onTextFieldAttach(TextField*) override { return closed; }
    bool onTextFieldInsertText(TextField*, const std::string& text) override { return text == "x"; }
    bool onTextFieldDeleteBackward(TextField*, const std::string& deleted) override { return deleted == "a"; }
    bool closed = true;
  };
  const Ref<Guard> guard = new Guard();
  TextStyle style;
  style.box = {100, 0};
  TextField* field = TextField::create("your mail", style);
  field->setDelegate(guard.get());
  scene()->addChild(field);
  EXPECT_FALSE(field->attach());
  guard->closed = false;
  EXPECT_TRUE(field->attach());
  // The placeholder isn't part of the text.
  EXPECT_EQ(field->getText(), "");
  type("a");
  type("x");
  // Unlike the box, the field takes return as a line break and stays open.
  textinput::current()->returnPressed();
  type("城");
  EXPECT_EQ(field->getText(), "a\n城");
  textinput::current()->deleteBackward();
  textinput::current()->deleteBackward();
  // The first two remove "城" and the line break; the third asks about "a" and is refused.
  textinput::current()->deleteBackward();
  EXPECT_EQ(field->getText(), "a");
  EXPECT_TRUE(field->detach());
  type("b");
  EXPECT_EQ(field->getText(), "a");
}
