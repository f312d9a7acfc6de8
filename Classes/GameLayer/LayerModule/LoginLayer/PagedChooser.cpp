/*
 * Spreads choices over pages of four in a horizontal scroller, with arrows and a page counter.
 * init() builds all pages up front, and turn() moves between them and keeps the counter in step. A
 * tap on a choice hands the id in its tag to the subclass's choose() and removes the window. A tap
 * outside the page area removes it without choosing.
 */
#include "GameLayer/LayerModule/LoginLayer/PagedChooser.h"

#include <algorithm>

#include "GameFunction.h"
#include "engine/touch/Touch.h"
#include "engine/ui/Menu.h"

using namespace eng;

static constexpr size_t kOnPage = 4;
static constexpr Size kPage{231, 83};

bool PagedChooser::init(const std::vector<Choice>& choices) {
  if (!Layer::init()) return false;
  Node* window = Node::create();
  Sprite* background = Sprite::createWithFrameName("BackImage_Notice.png");
  background->setAnchorPoint(0, 0);
  window->addChild(background);
  window->setPosition(3, (getContentSize().height - background->getContentSize().height) / 2);
  addChild(window);

  const auto arrow = [this](float x, int pages) {
    auto* button =
        MenuItemButton::itemFromFrame("Arrow2.png", "Arrow2S.png", nullptr, call(this, [this, pages] {
                                        playWAV("Sound/btn_click.wav");
                                        turn(pages);
                                      }));
    button->setAnchorPoint(0, 1);
    button->setPosition(x, 60);
    // The step's sign also sets the direction: -1 gives scale 1 and leaves the picture as it is,
    // while 1 gives -1 and mirrors it.
    button->setScale(float(-pages), 1);  // drawn pointing left
    return button;
  };
  window->addChild(Menu::create(std::vector<MenuItem*>{arrow(49, -1), arrow(267, 1)}), 1);

  std::vector<Node*> pages;
  // Runs at least once, so no choices still give one empty page, which turn() relies on for its
  // range. 4 choices make one page, 9 make three.
  do {
    pages.push_back(pageOf(choices, pages.size() * kOnPage));
  } while (pages.size() * kOnPage < choices.size());
  pages_ = ScrollLayer::nodeWithLayers(pages, 0, ScrollLayer::kHorizontal, kPage);
  pages_->setPosition(39, 51);
  window->addChild(pages_, 2);

  pageLabel_ = LabelTTFAutoResize::create("", Size{43, 22}, Align::Center, "HYb1gj", 20);
  pageLabel_->setColor({71, 27, 15});
  pageLabel_->TextShadow(colors::black, 1, 1);
  pageLabel_->setAnchorPoint(0, 1);
  pageLabel_->setPosition(137, 57);
  window->addChild(pageLabel_, 2);
  // Sets the counter's first text, such as "1/3", so the pages and the label must exist by now.
  turn(0);
  takeTouches();
  return true;
}

// Fills the places from left to right and top to bottom. The last page may be short: with 6
// choices, first = 4 gives two buttons.
Node* PagedChooser::pageOf(const std::vector<Choice>& choices, size_t first) {
  constexpr Vec2 kPlaces[kOnPage] = {{10, 85}, {116, 85}, {10, 44}, {117, 44}};
  std::vector<MenuItem*> buttons;
  for (size_t i = first; i < std::min(first + kOnPage, choices.size()); ++i) {
    const Choice& choice = choices[i];
    auto* button =
        MenuItemButton::itemFromFrameAndTitle("Btn.png", "BtnS.png", nullptr, choice.title.c_str(), 14,
                                              call(this, &PagedChooser::clickOnChoice), choice.color);
    button->setTag(choice.id);
    button->setAnchorPoint(0, 1);
    button->setPosition(kPlaces[i - first]);
    buttons.push_back(button);
  }
  Layer* page = Layer::create();
  page->addChild(Menu::create(buttons));
  return page;
}

void PagedChooser::turn(int pages) {
  const int count = int(pages_->getTotalScreens());
  // Stops at both ends instead of wrapping round: on the last of 3 pages, 2 + 1 is held at 2.
  page_ = std::clamp(page_ + pages, 0, count - 1);
  pages_->moveToPage(unsigned(page_));
  pageLabel_->setString(std::to_string(page_ + 1) + "/" + std::to_string(count));
}

void PagedChooser::clickOnChoice(Node* button) {
  playWAV("Sound/btn_click.wav");
  // Comes before the removal, so that the subclass still acts as part of the scene.
  choose(button->getTag());
  removeFromParent();
}

void PagedChooser::onTouchEnded(Touch* touch, TouchEvent*) {
  const Vec2 way = touch->getLocation() - touch->getStartLocation();
  // More than 5 in either direction counts as a swipe, which must not close the window. The
  // fraction is cut off first, so 5.9 is still a tap.
  const bool dragged = std::abs(int(way.x)) > 5 || std::abs(int(way.y)) > 5;
  // The position is converted to the scroller's own space, where the page area starts at 0, 0.
  if (!dragged && !Rect({}, kPage).contains(pages_->convertToNodeSpace(touch->getLocation())))
    removeFromParent();
}
