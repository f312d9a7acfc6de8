#include "GameLayer/GeneralLayer/UIHelper.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/PopupMessageView.h"
#include "MarketAPI.h"
#include "engine/action/Action.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

static constexpr ControlState kStates[] = {ControlState::Normal, ControlState::Highlighted,
                                           ControlState::Selected, ControlState::Disabled};

std::string GetGoodsBGImg(int) {
  return "tab1_image_bg.png";
}

const AttributeText kAttributeTexts[5] = {{Property::Attack, "攻击:%d"},
                                          {Property::Defence, "防御:%d"},
                                          {Property::Intelligence, "智力:%d"},
                                          {Property::Stamina, "速度:%d"},
                                          {Property::Command, "统御力:%d"}};

std::string GetCellFrame(int id, bool chosen) {
  switch (id / 10000) {
    case 6:
      return chosen ? "tab1_image_bg_green_selected.png" : "tab1_image_bg_green.png";
    case 7:
      return chosen ? "tab1_image_bg_blue_selected.png" : "tab1_image_bg_blue.png";
    case 8:
      return chosen ? "tab1_image_bg_purple_selected.png" : "tab1_image_bg_purple.png";
    default:
      return chosen ? "tab1_image_selected_bg.png" : "tab1_image_bg.png";
  }
}

static std::string frameOf(int id) {
  switch (id) {
    case Property::Magicka:
      return "main_magicka.png";
    case Property::Gold:
      return "main_gold.png";
    case Property::Diamonds:
      return "main_diamond.png";
    case Property::Experience:
      return "item_exp.png";
    default:
      return std::to_string(id >= 25105 && id <= 25109 ? id + 6 : id) + ".png";
  }
}

Sprite* GetSpriteById(int id) {
  SpriteFrame* frame = SpriteFrameCache::shared()->find(frameOf(id));
  return frame ? Sprite::createWithFrame(frame) : Sprite::createWithFrameName("EP0.png");
}

std::string GetSoldierFrame(int soldier) {
  return "army_img_" + std::to_string(soldier - Property::FirstSoldier) + ".png";
}

EquipInfo* getLordEquip(int slot) {
  const auto* storage = playerData<StorageDataManage>();
  if (!storage) return nullptr;
  const auto worn = storage->GetLordEquipList();
  const auto piece = worn.find(slot);
  return piece == worn.end() ? nullptr : piece->second;
}

void clearTips() {
  if (Node* scene = Director::shared()->getRunningScene()) scene->removeChildByTag(kEquipmentPopUp);
}

Sprite* createLoginBackground() {
  const Size window = Director::shared()->getWinSize();
  Sprite* background = Sprite::createWithFile("Default@2x.png");  // it stands upright
  background->setRotation(-90);
  background->setScale(std::max(window.width / 480, window.height / 320));
  background->setPosition(window.width / 2, window.height / 2);
  return background;
}

Sprite* createGameTitle() {
  constexpr int kStoreWithOwnTitle = 107;
  const bool own = MarketAPI::GetSharedInstance()->getMarketType() == kStoreWithOwnTitle;
  return Sprite::createWithFrameName(own ? "gametitle_tzrh.png" : "gametitle_dwpq.png");
}

Sprite* createMovingSprite(const std::string& name, int first, int last, float secondsPerFrame,
                           bool andBack) {
  std::vector<Ref<SpriteFrame>> frames;
  for (int i = first; i <= last; ++i)
    frames.push_back(SpriteFrameCache::shared()->find(name + std::to_string(i) + ".png"));
  Animation* animation = Animation::create(frames, secondsPerFrame);
  Action* once = animate(animation);
  Sprite* sprite = Sprite::create();
  sprite->runAction(repeatForever(andBack ? sequence(once, animate(animation->reversed())) : once));
  return sprite;
}

static constexpr int kOpening = 9001, kClosing = 9002;

static void scale(Node* node, Action* action, int tag) {
  node->stopActionByTag(kOpening);
  action->setTag(tag);
  node->runAction(action);
}

void SetPopAnimation(Node* node, float seconds, bool ease) {
  node->setScale(0);
  Action* opening = scaleTo(seconds, 1);
  scale(node, ease ? easeBackOut(opening) : opening, kOpening);
}

void SetExitAcimationAndRemoveNode(Node* node) {
  if (!node || node->getActionByTag(kClosing)) return;
  if (node->isRunning()) {
    scale(node, sequence(easeBackIn(scaleTo(0.3f, 0)), removeSelf()), kClosing);
  } else {
    node->removeFromParent();  // nobody would see it shrink
  }
}

void gShowPopMessage(Node* parent, const std::string& text, Vec2 place, float seconds, int kind) {
  PopupMessageView* bubble = PopupMessageView::GetsharedInstance();
  kind == 2 ? bubble->setLongMessage(text) : bubble->setMessage(text);
  bubble->setLocation(place);
  bubble->setDelayTime(seconds);
  bubble->showOn(parent, 5);
}

void ShowBeside(Node* tip, const Node* node, int tag) {
  constexpr float kMargin = 10;
  const Size window = Director::shared()->getWinSize(), size = tip->getContentSize();
  const Vec2 place = node->convertToWorldSpaceAR({});
  tip->setPosition(std::min(place.x, window.width - size.width - kMargin),
                   std::min(place.y, window.height - size.height - kMargin));
  Node* scene = Director::shared()->getRunningScene();
  scene->removeChildByTag(tag);
  scene->addChild(tip, 10, tag);
  TouchDispatcher::shared()->rest();  // its button may lie under the finger
  const Node* owner = node;
  while (owner->getParent() && owner->getParent() != scene) owner = owner->getParent();
  tip->schedule(call(tip, [tip, owner = Weak<const Node>(owner)] {
    if (!owner || !owner->isRunning()) tip->removeFromParent();
  }));
}

void RepairCloseButton(ControlButton* button) {
  button->setOpacity(0);
  Sprite* picture = Sprite::createWithFrameName("close.png");
  picture->setAnchorPoint(0, 0);
  button->setPreferredSize(picture->getContentSize());
  button->addChild(picture);
}

void SetControlBtnSwallowAndPriority(const NodeList& nodes, bool swallow, int priority) {
  for (Node* node : nodes) {
    auto* button = dynamic_cast<ControlButton*>(node);
    if (!button) continue;
    button->setSwallowTouches(swallow);
    button->setTouchPriority(priority);
  }
}

void SetControlButtonTitle(ControlButton* button, const std::string& title) {
  for (const ControlState state : kStates) button->setTitleForState(title, state);
}

void SetControlButtonTitleColor(ControlButton* button, Color color) {
  for (const ControlState state : kStates) button->setTitleColorForState(color, state);
}

void UseBMFontForControlButton(ControlButton* button, const std::string& fontFile) {
  for (const ControlState state : kStates) button->setTitleBitmapFontForState(fontFile, state);
}

float GetFraction(double value, double maximum) {
  return maximum > 0 ? float(value / maximum) : 0;
}

void SetProgressBarLength(NineSlice* bar, float fraction, const Node* background) {
  const bool shows = fraction >= 0.005f;
  bar->setVisible(shows);
  if (!shows) return;
  const Size size = bar->getPreferredSize();
  const float whole = background ? background->getContentSize().width - 2 : size.width;
  bar->setPreferredSize({whole * fraction, size.height});
}

void SetListCells(ScrollView* view, const std::vector<Node*>& cells) {
  const bool across = view->getDirection() == ScrollDirection::Horizontal;
  if (!across) view->setDirection(ScrollDirection::Vertical);
  Node* content = view->getContainer();
  const Size window = view->getViewSize();
  const float scrolled = view->getContentOffset().y - (window.height - content->getContentSize().height);

  Size whole;
  for (const Node* cell : cells) {
    const Size size = cell->getBoundingBox().size();
    whole = across ? Size{whole.width + size.width, std::max(whole.height, size.height)}
                   : Size{std::max(whole.width, size.width), whole.height + size.height};
  }
  const NodeList former = content->getChildren();  // they may be among the cells
  content->removeAllChildren();
  content->setContentSize(whole);
  Vec2 corner{0, whole.height};
  for (Node* cell : cells) {
    const Rect box = cell->getBoundingBox();
    if (!across) corner.y -= box.height;
    cell->setPosition(cell->getPosition() + Vec2{corner.x, across ? 0 : corner.y} - Vec2{box.x, box.y});
    if (across) corner.x += box.width;
    content->addChild(cell);
  }

  const float hiddenWidth = std::max(0.f, whole.width - window.width);
  const float hiddenHeight = std::max(0.f, whole.height - window.height);
  if (across) {
    view->setContentOffset({std::clamp(view->getContentOffset().x, -hiddenWidth, 0.f), 0});
  } else {
    view->setContentOffset({0, window.height - whole.height + std::clamp(scrolled, 0.f, hiddenHeight)});
  }
}

bool IsNodeInScrollViewVisibleRect(const ScrollView* view, const Node* node) {
  const Vec2 place = view->convertToNodeSpace(node->convertToWorldSpaceAR({}));
  return Rect({}, view->getViewSize()).contains(place);
}

std::string& ConvertNewline(std::string& text) {
  return replace_all_distinct(text, "\\n", "\n");
}

std::string GetTimeStringBySeconds(int seconds) {
  return ConvertSecondToTime(seconds);
}

std::string converSecondsToString(int seconds) {
  const int h = seconds / 3600, m = seconds / 60 % 60, s = seconds % 60;
  if (h && s) return LocalizedFormat("%d时%d分%d秒", "xx时xx分xx秒", {h, m, s});
  if (h && m) return LocalizedFormat("%d时%d分", "xx时xx分", {h, m});
  if (h) return LocalizedFormat("%d时", "xx时", {h});
  if (m && s) return LocalizedFormat("%d分%d秒", "xx分xx秒", {m, s});
  if (m) return LocalizedFormat("%d分", "xx分", {m});
  return LocalizedFormat("%d秒", "xx秒", {s});
}

std::string GetMoneyStringWithK(int amount) {
  const bool tenThousands = MarketAPI::GetSharedInstance()->getLanguageType() == 1;
  const int unit = tenThousands ? 10000 : 1000;
  if (amount < 10 * unit) return std::to_string(amount);
  return std::to_string(amount / unit) + (tenThousands ? "万" : "k");
}

void SetShadowForLabelTTF(Label* label, Vec2 offset, float opacity, float blur) {
  label->setShadow(offset, opacity, blur);
}

void SetStrokeForLabelTTF(Label* label, Color color, float size) {
  label->setOutline(size, color);
}

template <class F>
static void forEachLabel(const ControlButton* button, F change) {
  for (Node* child : button->getChildren())
    if (auto* label = dynamic_cast<Label*>(child)) change(label);
}

void SetShadowForControlButton(ControlButton* button, Vec2 offset, float opacity, float blur) {
  forEachLabel(button, [&](Label* label) { SetShadowForLabelTTF(label, offset, opacity, blur); });
}

void SetStrokeForControlButton(ControlButton* button, Color color, float size) {
  forEachLabel(button, [&](Label* label) { SetStrokeForLabelTTF(label, color, size); });
}
