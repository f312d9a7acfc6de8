/*
 * Runs a draw from the tap on a card to the message about the prize. tapCard() checks points and
 * space and sends the draw, showDraw() takes the answer and has prizes_ laid out, and turnNext()
 * turns one card at a time, scheduling itself until waiting_ is empty and finish() ends it. board_
 * decides what a tap does: on FaceDown it starts a draw, on Turning it is ignored, on Turned it
 * clears the board.
 */
#include "GameLayer/LayerModule/AllianceLayer/AllianceLotteryLayer.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/AllianceData/AllianceDraw.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FlyUpMessageLayer.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "LocalizedString.h"

using namespace eng;

static void tell(const std::string& text) {
  FlyUpMessageLayer::GetsharedInstance()->setMessage(text);
}

/// An item in its cell, with its count.
static void addItem(Node* parent, const Prize& prize, Vec2 place, bool lit = false) {
  Sprite* cell = parts::sprite(parent, GetCellFrame(prize.id, lit), place);
  const Size size = cell->getContentSize();
  Sprite* picture = GetSpriteById(prize.id);
  picture->setPosition(size.width / 2, size.height / 2);
  cell->addChild(picture);
  parts::title(cell, ConvertIntToK(prize.count), "font_chn_20.fnt", {size.width - 5, 3}, {1, 0});
}

bool AllianceLotteryLayer::init() {
  constexpr size_t kColumns = 3;
  NineSlice* panel = NineSlice::createWithFile("aliance_lottery_bg.png", {30, 35, 2, 2});
  panel->setPreferredSize({202, 213});
  panel->setAnchorPoint(0, 0);
  panel->setPosition(15, 20);
  addChild(panel);
  pointsLabel_ = parts::text(this, "", {22, 241}, 12, parts::kLeft);
  costLabel_ = parts::text(this, "", {220, 241}, 12, parts::kLeft);

  Menu* menu = Menu::create();
  addChild(menu);
  for (size_t card = 0; card < kCards; ++card) {
    // Card 4 is in column 1 of row 1: 252 + 67 = 319 across and 190 - 62 = 128 up.
    const Vec2 place{252 + 67 * float(card % kColumns), 190 - 62 * float(card / kColumns)};
    cards_[card] = parts::button(menu, "tab1_image_bg", place, call(this, [this, card] { tapCard(card); }));
    cards_[card]->setName("card" + std::to_string(card));
  }
  items_ = Node::create();
  addChild(items_, 2);
  won_ = Node::create();
  addChild(won_, 2);
  follow(this, &AllianceLotteryLayer::showPoints);
  return true;
}

void AllianceLotteryLayer::showPoints() {
  if (AMemberState state; alliances()->GetAMState(state) == 0) points_ = state.points;
  cost_ = AllianceDraw::GetIntance()->GetLevelConsume(AllianceRules::kDrawLevel);
  pointsLabel_->setString(LocalizedFormat("当前贡献值:%d", "", {points_}));
  costLabel_->setString(LocalizedFormat("需要消耗贡献值:%d", "", {cost_}));
}

void AllianceLotteryLayer::tapCard(size_t card) {
  playWAV("Sound/btn_click.wav");
  if (board_ == Turning) return;
  if (board_ == Turned) return clear();
  showPoints();
  if (cost_ > points_) return tell(LocalizedString("当前盟贡不足"));
  const int pieces = playerData<StorageDataManage>()->GetAllEquipCount();
  if (!AllianceDraw::GetIntance()->fits(AllianceRules::kDrawLevel, size_t(pieces)))
    return tell(LocalizedString("背包空间不足"));
  // Kept for the answer, since fillBoard() puts the prize on this card.
  tapped_ = card;
  if (alliances()->AllianceDrawLevel(AllianceRules::kDrawLevel))
    alliances()->whenAnswered(call(this, &AllianceLotteryLayer::showDraw));
}

void AllianceLotteryLayer::showDraw(const AllianceAnswer& answer) {
  if (!answer.done) return tell(LocalizedString("抽奖失败"));
  showPoints();
  // A prize that the table doesn't have gets count 0, and showWon() and finish() then say nothing
  // about it.
  const AllianceDrawPrize* row = AllianceDraw::GetIntance()->GetDrawPrize(answer.level, answer.prize);
  // Has to come first: it empties waiting_, which fillBoard() fills, and sets FaceDown, on which
  // turnNext() does nothing.
  clear();
  fillBoard(answer.level, row && !row->prizes.empty() ? row->prizes[0] : Prize{0, answer.prize, 0});
  board_ = Turning;
  turnNext();
}

/// The card that was tapped shows what was won, the others what else there is, of the gems only one.
void AllianceLotteryLayer::fillBoard(int level, const Prize& won) {
  std::vector<Prize> others, gems;
  if (const auto* rows = AllianceDraw::GetIntance()->GetDrawPrizeList(level)) {
    for (const AllianceDrawPrize& row : *rows) {
      if (row.prizes.empty() || row.prizes[0].id == won.id) continue;
      auto& list = GoodsRules::isGem(row.prizes[0].id) ? gems : others;
      // Prizes with the same id show once, with the count of the first row.
      if (std::ranges::find(list, row.prizes[0].id, &Prize::id) == list.end()) list.push_back(row.prizes[0]);
    }
  }
  if (!gems.empty()) others.push_back(gems[size_t(GetRandNum(0, int(gems.size())))]);
  // Shuffles from the end: the last of the first "left" prizes changes places with one of them.
  // GetRandNum() has to stay below its second argument, or the index runs out of the list.
  for (size_t left = others.size(); left > 1; --left)
    std::swap(others[left - 1], others[size_t(GetRandNum(0, int(left)))]);
  // Cuts the list to nine or pads it with empty prizes; with 5 others, four places stay empty. The
  // tapped place is overwritten afterwards, so at most eight others show.
  others.resize(kCards);
  std::ranges::copy_n(others.begin(), kCards, prizes_.begin());
  prizes_[tapped_] = won;

  // Filled backwards, as turnNext() takes from the end: with card 4 tapped and no gaps it holds 8
  // 7 6 5 3 2 1 0 4, so 4 turns first, then 0, 1, 2.
  for (size_t card = kCards; card-- > 0;)
    if (card != tapped_ && prizes_[card].id != 0) waiting_.push_back(card);
  waiting_.push_back(tapped_);
}

void AllianceLotteryLayer::turnNext() {
  // A call scheduled earlier may come when onEnter() has already finished the board.
  if (board_ != Turning) return;
  if (waiting_.empty()) return finish();
  const size_t card = waiting_.back();
  waiting_.pop_back();
  addItem(items_, prizes_[card], cards_[card]->getPosition(), card == tapped_);
  if (card == tapped_) showWon();
  // Nine cards turn at 0 to 2.4 seconds, and the tenth call, at 2.7, finishes.
  scheduleOnce(call(this, &AllianceLotteryLayer::turnNext), 0.3f);
}

void AllianceLotteryLayer::showWon() {
  const Prize& prize = prizes_[tapped_];
  if (prize.count == 0) return;  // nobody knows it
  addItem(won_, prize, {116, 145});
  const auto add = [this](const std::string& text, float top) {
    auto* label = LabelTTFAutoResize::create(text, "HYb1gj", 12, {170, 0}, Align::Center, VerticalAlign::Top);
    label->setColor(colors::black);
    label->setAnchorPoint(0.5f, 1);
    label->setPosition(116, top);
    won_->addChild(label);
  };
  add(LocalizedFormat("你所获得的奖励:%s", "", {GetGoodsName(prize.id)}), 215);
  add(GetGoodsDescribe(prize.id), 108);
}

void AllianceLotteryLayer::finish() {
  board_ = Turned;
  const Prize& prize = prizes_[tapped_];
  if (prize.count == 0) return;
  const bool inBag = prize.type == 3 || prize.type > 6;
  tell(LocalizedFormat(inBag ? "你所获得的奖励 %s+%d 已放入背包" : "你所获得的奖励 %s+%d 系统已发送", "",
                       {GetGoodsName(prize.id), prize.count}));
}

void AllianceLotteryLayer::clear() {
  board_ = FaceDown;
  waiting_.clear();
  items_->removeAllChildren();
  won_->removeAllChildren();
}

void AllianceLotteryLayer::onEnter() {
  // The loop below runs through the remaining cards at once; it ends when turnNext() finds none
  // and calls finish(), which sets Turned.
  Node::onEnter();
  while (board_ == Turning) turnNext();  // the player left it while it turned
}
