#pragma once

#include <array>

#include "GameClass/LocalDataModule/QuestData/QuestRecords.h"
#include "GameClass/SubModule/AllianceModule/AllianceRecords.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"

/// The alliance's lottery: the player turns over one of nine cards for contribution points, and the others
/// show what else there was to win.
class AllianceLotteryLayer : public eng::Node {
 public:
  static constexpr size_t kCards = 9;

  ENG_CREATE(AllianceLotteryLayer)
  bool init() override;
  void onEnter() override;

 private:
  enum Board { FaceDown, Turning, Turned };

  void showPoints();
  void tapCard(size_t card);
  void showDraw(const AllianceAnswer& answer);
  void turnNext();
  void finish();
  void clear();

  void fillBoard(int level, const Prize& won);
  void showWon();

  Board board_ = FaceDown;
  int points_ = 0, cost_ = 0;
  size_t tapped_ = 0;
  std::array<Prize, kCards> prizes_;  // id 0: none
  std::vector<size_t> waiting_;       // cards to be turned over, the next one last
  std::array<eng::Ref<eng::Node>, kCards> cards_;
  eng::Ref<eng::Node> items_, won_;  // what the board and the panel beside it show
  eng::Ref<eng::Label> pointsLabel_, costLabel_;
};
