#pragma once

#include "GameClass/Rules/BattleReport.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/ui/ScrollView.h"

/// How a battle ended: a page with the gains, and one with the losses.
class BattleReportLayer : public WindowLayer, public eng::ScrollViewDelegate {
 public:
  /// Opens the report as soon as the players' records are known.
  static void show(const BattleReport& report);

  static BattleReportLayer* create(const BattleReport& report) {
    return eng::create<BattleReportLayer>(report);
  }
  bool init(const BattleReport& report);
  void close() override;
  void scrollViewDidScroll(eng::ScrollView* goods) override;

 private:
  eng::Node* createResultPage();
  eng::Node* createGoods();
  eng::Node* createDetailPage();
  eng::Node* createSummary(const CBattleResult& side);
  void turnTo(bool details);
  void turnDefenders(int step);
  void offerForTutorial();

  const CBattleResult& own() const;
  const CBattleResult& other() const;

  BattleReport report_;
  eng::Ref<eng::Node> resultPage_, detailPage_;
  eng::Ref<eng::Node> moreGoods_;  // the arrow, if not all fit
  eng::Ref<eng::MenuItem> back_, previous_, next_;
  std::vector<eng::Ref<eng::Node>> defenders_;  // one table is shown at a time
  int defender_ = 0;
};
