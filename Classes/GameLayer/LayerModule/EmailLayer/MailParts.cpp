#include "GameLayer/LayerModule/EmailLayer/MailParts.h"

#include "GameLayer/GeneralLayer/WindowParts.h"

using namespace eng;

namespace mailparts {

static NineSlice* frame() {
  return NineSlice::createWithFrameName("shurukuang.png", {2, 2, 1, 1});
}

EditBox* line(Node* page, const char* caption, float y, float width) {
  parts::text(page, caption, {52, y}, 12, parts::kLeft);
  EditBox* box = EditBox::create(Size{width, 22}, frame());
  box->setFontColor(colors::black);
  box->setPosition(97 + width / 2, y);
  box->setTouchEnabled(false);
  page->addChild(box, 2);
  return box;
}

void textFrame(Node* page) {
  NineSlice* ground = frame();
  ground->setPreferredSize({370, 126});
  ground->setPosition(238, 116);
  page->addChild(ground);
}

}  // namespace mailparts
