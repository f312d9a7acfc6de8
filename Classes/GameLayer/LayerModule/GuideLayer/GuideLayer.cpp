#include "GameLayer/LayerModule/GuideLayer/GuideLayer.h"

#include <cmath>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/SubModule/GuideModule/GuideModule.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"
#include "engine/action/Action.h"
#include "engine/graphics/StencilNode.h"
#include "engine/ui/ControlButton.h"

using namespace eng;

static Weak<GuideLayer> guideLayer;

GuideLayer* GuideLayer::getInstance() {
  return guideLayer.get();
}

bool GuideLayer::init() {
  if (!Layer::init()) return false;
  takeTouches(kPriority);
  guideLayer = this;
  return true;
}

bool GuideLayer::init(int step) {
  if (!init()) return false;
  initView(step);
  return true;
}

void GuideLayer::onExit() {
  if (guideLayer.get() == this) guideLayer = nullptr;
  Layer::onExit();
}

void GuideLayer::initView(int step) {
  step_ = step;
  const Node* button = GuideRegister::sharedInstance()->getClickNode(step);
  stencil_ = ColorLayer::create(colors::white, 255, Size{});
  StencilNode* mask = StencilNode::create(stencil_);
  mask->setInverted(true);
  mask->addChild(ColorLayer::create(colors::black, 150));
  addChild(mask);
  const std::string text = controlModule<GuideModule>()->getStepDescribe(step);
  if (button) {
    frame_ = NineSlice::createWithFrameName("guide_box.png", Rect{5, 5, 1, 1});
    frame_->setAnchorPoint(0, 0);
    addChild(frame_);
  }
  if (!text.empty()) addTextBox(text);
  if (button) {
    hand_ = Node::create();
    addChild(hand_);
    parts::sprite(hand_, "guide_hand.png", {})
        ->runAction(repeatForever(sequence(moveBy(1, {0, -20}), moveBy(1, {0, 20}))));
  }
  placeHole(button ? GuideRegister::placeOf(button) : Rect{});
  scheduleUpdate();
}

void GuideLayer::addTextBox(const std::string& text) {
  text_ = text;
  textBox_ = Node::create();
  textBox_->setAnchorPoint(0.5f, 0.5f);
  board_ = parts::sprite(textBox_, "guide_board.png", {});
  const Size board = board_->getContentSize();
  textBox_->setContentSize({board.width + 10, board.height + 10});
  board_->setPosition(board.width / 2 + 5, board.height / 2 + 5);
  person_ = parts::sprite(textBox_, "guide_person.png", {20, 50});
  label_ =
      LabelTTFAutoResize::create(text, Size{board.width - 100, board.height - 50}, Align::Left, "HYb1gj", 12);
  label_->setColor(colors::black);
  label_->setAnchorPoint(0, 0);
  textBox_->addChild(label_);
  parts::text(textBox_, LocalizedString("点击以继续", "点击继续提示"),
              {textBox_->getContentSize().width / 2 + 10, 30})
      ->runAction(repeatForever(sequence(fadeOut(1), fadeIn(1))));
  addChild(textBox_);
  addLabelByWord(label_);
}

void GuideLayer::placeHole(const Rect& hole) {
  hole_ = hole;
  stencil_->setContentSize(hole.size());
  stencil_->setPosition(hole.origin());
  const Size window = getContentSize();
  Rect hand;
  if (hand_) {
    frame_->setPreferredSize({hole.width + 2, hole.height + 2});
    frame_->setPosition(hole.x - 1, hole.y - 1);
    // Below the hole and pointing up, where there is no room above.
    const bool below = hole.y > 200;
    hand_->setScaleY(below ? -1 : 1);
    hand_->setPosition(hole.middle().x, below ? hole.y - 30 : hole.maxY() + 30);
    const Size size = hand_->getChildren().front()->getContentSize();
    hand = {hand_->getPositionX() - size.width / 2,
            hand_->getPositionY() - size.height / 2 - (below ? 0 : 20), size.width, size.height + 20};
  }
  if (!textBox_) return;
  const bool mirrored = hole != Rect{} && hole.maxX() < window.width / 2;
  for (Node* picture : {person_.get(), board_.get()}) picture->setScaleX(mirrored ? -1 : 1);
  person_->setPositionX(mirrored ? board_->getContentSize().width - 10 : 20);
  label_->setPosition(mirrored ? 25 : 75, 20);
  calculatPosition(hand);
}

void GuideLayer::calculatPosition(const Rect& hand) {
  const Size window = getContentSize(), size = textBox_->getContentSize();
  const Vec2 middle{window.width / 2, window.height / 2 + 20};
  const auto area = [](const Rect& rect) { return rect.width * rect.height; };
  float best = INFINITY;
  constexpr float kStep = 10, kMargin = 30;  // the helper stands beside the board
  for (float x = size.width / 2 + kMargin; x <= window.width - size.width / 2 - kMargin; x += kStep) {
    for (float y = size.height / 2 + kMargin; y <= window.height - size.height / 2; y += kStep) {
      const Rect box(x - size.width / 2 - kMargin, y - size.height / 2 - kMargin, size.width + 2 * kMargin,
                     size.height + kMargin);
      const float covered = area(box.intersection(hole_)) + area(box.intersection(hand));
      const float cost = 1000 * covered + std::hypot(x - middle.x, y - middle.y);
      if (cost >= best) continue;
      best = cost;
      textBox_->setPosition(x, y);
    }
  }
}

void GuideLayer::addLabelByWord(LabelTTFAutoResize* label) {
  label->setString("");
  letterIndex_ = 0;
  schedule(call(this, &GuideLayer::displayLabel), 0.01f);
}

void GuideLayer::displayLabel(float) {
  if (isTextShown()) return unschedule(call(this, &GuideLayer::displayLabel));
  const auto continues = [this] {
    return letterIndex_ < text_.size() && (text_[letterIndex_] & 0xC0) == 0x80;
  };
  do ++letterIndex_;
  while (continues());
  label_->setString(text_.substr(0, letterIndex_));
}

void GuideLayer::update(float) {
  auto* guide = GuideRegister::sharedInstance();
  const bool aside = GuideRegister::isInterrupted();
  setVisible(!aside);
  if (aside) return;
  if (guide->getCurStep() != step_ || !guide->canShow(step_)) {
    guide->startStep(step_);
    return removeFromParent();
  }
  const Node* button = guide->getClickNode(step_);
  if (const Rect hole = button ? GuideRegister::placeOf(button) : Rect{}; hole != hole_) placeHole(hole);
}

bool GuideLayer::onTouchBegan(Touch* touch, TouchEvent*) {
  beganInHole_ = hole_.contains(convertToNodeSpace(touch->getLocation()));
  return isVisible();
}

void GuideLayer::onTouchEnded(Touch* touch, TouchEvent*) {
  const Vec2 place = touch->getLocation();
  const bool hasHole = hole_ != Rect{};
  if (hasHole && beganInHole_ && hole_.contains(convertToNodeSpace(place))) return finish();
  if (!hasHole && isTextShown()) return finish();
  if (!textBox_ || !Rect({}, textBox_->getContentSize()).contains(textBox_->convertToNodeSpace(place)))
    return;
  label_->setString(text_);
  letterIndex_ = text_.size();
}

void GuideLayer::finish() {
  auto* guide = GuideRegister::sharedInstance();
  const Ref<Node> button = guide->getClickNode(step_);
  const Ref<Node> alive(this);
  controlModule<GuideModule>()->CTS_FinishStep(step_);
  guide->removeNode(step_);
  removeFromParent();
  if (auto* item = dynamic_cast<MenuItem*>(button.get())) item->activate();
  if (auto* control = dynamic_cast<ControlButton*>(button.get()))
    control->sendEvent(ControlEvent::TouchUpInside);
  guide->checkStartStep();
}
