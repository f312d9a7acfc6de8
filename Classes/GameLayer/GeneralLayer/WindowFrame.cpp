#include "GameLayer/GeneralLayer/WindowFrame.h"

#include "engine/graphics/NineSlice.h"
#include "engine/text/BitmapLabel.h"

using namespace eng;

bool WindowFrame::init(Size size, const std::string& title) {
  title_ = title;
  setContentSize(size);
  return true;
}

void WindowFrame::leaveRoomForTabs() {
  hasTabs_ = true;
  build();
}

void WindowFrame::setContentSize(Size size) {
  Node::setContentSize(size);
  build();
}

void WindowFrame::build() {
  removeAllChildren();
  const auto [width, height] = getContentSize();
  const auto addPlate = [this](const char* file, const Rect& place, const Rect& centre) {
    NineSlice* plate = NineSlice::createWithFile(file, centre);
    plate->setPreferredSize(place.size());
    plate->setAnchorPoint(0, 0);
    plate->setPosition(place.x, place.y);
    addChild(plate);
  };
  addPlate("info_bg.png", {{}, getContentSize()}, {});
  addPlate("info_back_bg.png",
           hasTabs_ ? Rect(10, 9, width - 20, height - 70) : Rect(8, 14, width - 18, height - 51),
           {5, 5, 409.5f, 260.5f});

  const float left = 18, right = width - 21, bottom = 23, top = height - 44;
  const std::pair<const char*, Vec2> leaves[] = {{"leaf_top_left.png", {left, top}},
                                                 {"leaf_top_right.png", {right, top}},
                                                 {"leaf_bottom_left.png", {left, bottom}},
                                                 {"leaf_bottom_right.png", {right, bottom}}};
  for (const auto& [frame, place] : leaves) {
    Sprite* leaf = Sprite::createWithFrameName(frame);
    leaf->setPosition(place);
    addChild(leaf);
  }

  if (title_.empty()) return;
  BitmapLabel* title = BitmapLabel::create(title_, "font_chn_28.fnt");
  title->setPosition(width / 2, height - 19);
  addChild(title);
}
