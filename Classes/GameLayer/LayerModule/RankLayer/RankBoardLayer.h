#pragma once

#include "GameClass/SubModule/RankModule/RankControl.h"
#include "engine/text/Label.h"
#include "engine/ui/Menu.h"

/// One board, page by page. It asks for its first page at once.
class RankBoardLayer : public eng::Node {
 public:
  static RankBoardLayer* create(RankType type) { return eng::create<RankBoardLayer>(type); }
  bool init(RankType type);
  /// False while its first page hasn't come, and on an empty board.
  bool hasRows() const { return page_ != 0; }

 private:
  void turnTo(int page);
  void showPage(const RankPage& page);
  eng::Node* makeRow(const eng::Json& row, int rank);

  RankType type_ = RankLord;
  int page_ = 0;  // none yet
  eng::Ref<eng::MenuItem> before_, next_;
  eng::Ref<eng::Label> pageLabel_, refreshTime_, ownRank_;
  eng::Ref<eng::Node> rows_;
};
