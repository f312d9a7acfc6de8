#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/LayerModule/RankLayer/RankBoardLayer.h"

/// The rankings: a tab for each board, whose first page comes with it.
class RankLayer : public WindowLayer {
 public:
  ENG_CREATE(RankLayer)
  bool init() override;

 private:
  void chooseBoard(eng::Node* button);
  void switchToRankByRankType(RankType type);

  RankType type_ = RankLord;
  eng::Ref<RankBoardLayer> board_;
};
