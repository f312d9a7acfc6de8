/*
 * Builds a page with quick buttons above a scrolling two-column list. Taps in both parts end in
 * the subclass's choose(), which gets the id kept in the button's tag; a quick tap then also
 * removes the window around the page. A subclass calls init() first, because addQuickChoice() puts
 * its buttons into the menu made there. Both parts share highlighted_, so marking a button in one
 * part clears the mark in the other.
 */
#include "GameLayer/LayerModule/LoginLayer/LoginChoiceTab.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/LoginLayer/LoginTabLayer.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"
#include "LocalizedString.h"
#include "engine/graphics/NineSlice.h"

using namespace eng;

static MenuItemButton* buttonOf(const std::string& title, Color color, int id, MenuHandler handler) {
  auto* button = MenuItemButton::itemFromFrameAndTitle("ServerName.png", "ServerNameS.png", nullptr,
                                                       title.c_str(), 14, std::move(handler), color);
  button->setTag(id);
  return button;
}

bool LoginChoiceTab::init() {
  if (!Layer::init()) return false;
  setContentSize(kSize);
  quickChoices_ = Menu::create();
  addChild(quickChoices_);
  return true;
}

// Highlights the new button too, so after several calls the one added last is marked.
MenuItemButton* LoginChoiceTab::addQuickChoice(const Choice& choice, float x, const char* caption,
                                               float captionX) {
  auto* label =
      LabelTTFAutoResize::create(LocalizedString(caption), Size{0, 20}, Align::Center, "HYb1gj", 12);
  label->setColor(colors::black);
  label->setAnchorPoint(0, 0.5f);
  label->setPosition(captionX, 160);
  addChild(label);

  MenuItemButton* button =
      buttonOf(choice.title, choice.color, choice.id, call(this, &LoginChoiceTab::clickOnQuickBtn));
  button->setAnchorPoint(0, 0.5f);
  button->setPosition(x, 161);
  quickChoices_->addChild(button);
  highlight(button);
  return button;
}

void LoginChoiceTab::addList(const std::vector<Choice>& choices) {
  constexpr Size kPanel{330, 120};
  constexpr float kRowHeight = 35, kColumns[] = {85, 245};
  Layer* panel = Layer::create();
  panel->setContentSize(kPanel);
  // Centred, then lowered by 15 to leave room for the quick choices: x = (400 - 330) / 2 = 35, y =
  // (190 - 120) / 2 - 15 = 20.
  panel->setPosition((kSize.width - kPanel.width) / 2, (kSize.height - kPanel.height) / 2 - 15);
  addChild(panel);
  NineSlice* background = NineSlice::createWithFile("info_white_bg.png");
  background->setPreferredSize({kPanel.width, kPanel.height + 5});
  background->setPosition(kPanel.width / 2, kPanel.height / 2);
  panel->addChild(background);

  // Rounds up to whole rows: 5 choices take 3 rows, 105 high.
  const float height = kRowHeight * float((choices.size() + 1) / 2);
  std::vector<MenuItem*> buttons;
  for (const Choice& choice : choices) {
    const size_t i = buttons.size();
    buttons.push_back(
        buttonOf(choice.title, choice.color, choice.id, call(this, &LoginChoiceTab::clickOnSelectBtn)));
    // Even places go left and odd ones right, filled from the top. With 5 choices, i = 3 lands at
    // x 245, y 105 - 20 - 35 = 50.
    buttons.back()->setPosition(kColumns[i % 2], height - 20 - kRowHeight * float(i / 2));
  }
  Node* container = Node::create();
  container->setContentSize({kPanel.width, height});
  container->addChild(Menu::create(buttons));
  const Size view{kPanel.width, kPanel.height - 20};
  list_ = ScrollView::create(view, container);
  list_->setDirection(ScrollDirection::Vertical);
  list_->setPosition(0, 10);
  // Brings the top of the list to the top of the view, so the first row shows first: 105 in a view
  // of 100 gives -5, a single row gives 65.
  list_->setContentOffset({0, view.height - height});
  panel->addChild(list_);
}

void LoginChoiceTab::highlight(MenuItemButton* button) {
  if (highlighted_) highlighted_->unselected();
  highlighted_ = button;
  button->selected();
}

// Climbs from the page to its window and on to the login view, so it works only while both are
// attached.
LoginView* LoginChoiceTab::getLoginViewContrl() const {
  return dynamic_cast<LoginView*>(getParent()->getParent());
}

void LoginChoiceTab::clickOnQuickBtn(Node* button) {
  playWAV("Sound/btn_click.wav");
  // Must come before the removal, since the subclasses' choose() finds the login view through the
  // parents.
  choose(button->getTag());
  getParent()->removeFromParent();
}

void LoginChoiceTab::clickOnSelectBtn(Node* button) {
  playWAV("Sound/btn_click.wav");
  // A row scrolled out of the view must not be chosen.
  if (!IsNodeInScrollViewVisibleRect(list_, button)) return;
  highlight(static_cast<MenuItemButton*>(button));
  choose(button->getTag());
}
