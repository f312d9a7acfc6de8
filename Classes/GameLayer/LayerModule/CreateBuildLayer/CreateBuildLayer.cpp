/*
 * Shows a sideways list with a card for each of seven building types, and points the tutorial at
 * one of them when its step asks for that. Loading builds the cards first, because both the
 * refresh and the tutorial look them up inside cards_. After that, followed data refresh the
 * stocks and pass on to the cards, while a card that starts placing a building removes the whole
 * window.
 */
#include "GameLayer/LayerModule/CreateBuildLayer/CreateBuildLayer.h"

#include "GameClass/DefineModule/BuildingType.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/Stocks.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/CreateBuildLayer/CreateBuildCell.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"

using namespace eng;

const SceneBinding<CreateBuildLayer>& CreateBuildLayer::sceneBinding() {
  using This = CreateBuildLayer;
  static const SceneBinding<This> binding = {
      member("m_pLabelTitle", &This::m_pLabelTitle),
      member("m_pLabelMagicka", &This::m_pLabelMagicka),
      member("m_pLabelGold", &This::m_pLabelGold),
      member("m_pLabelDiamond", &This::m_pLabelDiamond),
  };
  return binding;
}

void CreateBuildLayer::onNodeLoaded(Node* node, SceneReader* reader) {
  WindowLayer::onNodeLoaded(node, reader);
  m_pLabelTitle->setString(LocalizedString("建造", "CreateBuildLayer-建造标题"));
  addBuildCells();
  follow(this, &CreateBuildLayer::refreshLayer);
  startGuide();
}

void CreateBuildLayer::addBuildCells() {
  std::vector<Node*> cards;
  for (const int type :
       {BuildingType::GoldMine, BuildingType::MagickaValve, BuildingType::Barracks, BuildingType::Warehouse,
        BuildingType::Academy, BuildingType::Blacksmith, BuildingType::GuardTower}) {
    Node* card = CreateBuildCell::createWithType(type, call(this, [this] { removeFromParent(); }));
    // The building type serves as the tag by which startGuide() finds its card again.
    card->setTag(type);
    cards.push_back(card);
  }
  cards_ = ScrollView::create(Size{444, 194});
  cards_->setDirection(ScrollDirection::Horizontal);
  cards_->setPosition(18, 78);
  SetListCells(cards_, cards);
  addChild(cards_, 0, 100);
}

void CreateBuildLayer::refreshLayer() {
  ShowStocks(m_pLabelMagicka, m_pLabelGold, m_pLabelDiamond);
  // The cast holds because addBuildCells() puts only CreateBuildCell objects into the list.
  for (Node* card : cards_->getContainer()->getChildren())
    static_cast<CreateBuildCell*>(card)->refreshLayer();
}

void CreateBuildLayer::startGuide() {
  // Static, so that the iterator captured by the delayed call below still points into a living map
  // when the call runs.
  static const std::map<int, int> kBuildings = {{GuideStep::ChooseWarehouse, BuildingType::Warehouse},
                                                {GuideStep::ChooseGoldMine, BuildingType::GoldMine},
                                                {GuideStep::ChooseMagickaValve, BuildingType::MagickaValve},
                                                {GuideStep::ChooseAcademy, BuildingType::Academy},
                                                {GuideStep::ChooseBarracks, BuildingType::Barracks}};
  const auto step = kBuildings.find(GuideRegister::sharedInstance()->getCurStep());
  // Steps that choose no building leave the list alone. Otherwise the offset is the card's x
  // negated: a card at x 300 gives -300, which brings it to the left edge.
  if (step == kBuildings.end()) return;
  // To the left, so that the tutorial's text has room beside it.
  cards_->setContentOffset({-cards_->getContainer()->getChildByTag(step->second)->getBoundingBox().x, 0},
                           true);
  // The button is offered half a second later, after the animated scroll has had time to move it.
  scheduleOnce(call(this,
                    [this, step] {
                      auto* card = cards_->getContainer()->getChildByTag<CreateBuildCell>(step->second);
                      GuideRegister::sharedInstance()->offer(step->first, card->getControlButton());
                    }),
               0.5f);
}
