#include "GameLayer/LayerModule/RankLayer/RankLayer.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "LocalizedString.h"

using namespace eng;

bool RankLayer::init() {
  if (!WindowLayer::init("")) return false;
  int type = RankLord;
  for (const char* title : {"君主", "城池", "联盟", "军事", "魔能", "黄金"}) {
    const Vec2 place{40 + 60 * float(type), 305};
    parts::button(getMenu(), "btn_green", place, call(this, &RankLayer::chooseBoard),
                  LocalizedString(title, "按钮标题"))
        ->setTag(type++);
  }
  switchToRankByRankType(RankLord);
  return true;
}

void RankLayer::chooseBoard(Node* button) {
  playWAV("Sound/btn_click.wav");
  const auto type = RankType(button->getTag());
  if (type != type_ || !board_->hasRows()) switchToRankByRankType(type);
}

void RankLayer::switchToRankByRankType(RankType type) {
  if (board_) board_->removeFromParent();
  type_ = type;
  board_ = RankBoardLayer::create(type);
  addChild(board_, 1);
}
