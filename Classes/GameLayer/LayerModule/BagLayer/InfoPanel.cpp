/*
 * Builds the pieces that the bag's side panels have in common and adds them to the panel it is
 * given. Texts and buttons are also returned, so that the caller can fill, move or hide them
 * later.
 */
#include "GameLayer/LayerModule/BagLayer/InfoPanel.h"

#include "GameLayer/GeneralLayer/UIHelper.h"

using namespace eng;

void InfoPanel::addBackground(Node* panel) {
  panel->setContentSize(kSize);
  NineSlice* background = NineSlice::createWithFile("info_white_bg.png");
  background->setPreferredSize(kSize);
  background->setAnchorPoint(0, 0);
  background->setPosition(-5, 0);
  panel->addChild(background);
}

Label* InfoPanel::addText(Node* panel, float size, Size box, Align align, Vec2 place) {
  Label* label = Label::create("", {.size = size, .box = box, .align = align});
  label->setColor(colors::black);
  label->setAnchorPoint(0, 0);
  label->setPosition(place);
  // Order 2 keeps texts above the background, whichever is added first.
  panel->addChild(label, 2);
  return label;
}

ControlButton* InfoPanel::addButton(Node* panel, const char* title, float x, ControlHandler handler) {
  auto* button = ControlButton::create(BitmapLabel::create(title, "font_chn_20.fnt"),
                                       NineSlice::createWithFrameName("btn_small_null.png"));
  button->setBackgroundForState(NineSlice::createWithFrameName("btn_small_null_gray.png"),
                                ControlState::Disabled);
  button->setPreferredSize({72, 38});
  // GoodInfoLayer repeats this 34 as kButtonHeight when it moves its discard button, so the two
  // numbers must change together.
  button->setPosition(x, 34);
  button->onClick(std::move(handler));
  panel->addChild(button);
  return button;
}
