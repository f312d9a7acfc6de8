#pragma once

#include <vector>

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/BitmapLabel.h"
#include "engine/ui/EditBox.h"
#include "engine/ui/ScrollView.h"

/// The quick shop: a few goods that the player lacks just now, to buy and use on the spot. The first one is
/// chosen.
///
///     FastShop::createWithGoodIDVec(Item::kActionPotions)->open();
class FastShop : public WindowLayer, public eng::ScrollViewDelegate {
 public:
  static FastShop* createWithGoodIDVec(const std::vector<int>& ids) { return eng::create<FastShop>(ids); }
  bool init(const std::vector<int>& ids);
  /// The player to scout, for scouting items.
  void setSpyID(int player) { spiedPlayer_ = player; }

  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
  void scrollViewDidScroll(eng::ScrollView* view) override;

 private:
  eng::Node* createGoodCell(int id, bool chosen);
  void addGoodRow();
  void choose(eng::Node* button);
  void refresh();
  void buy();
  void use();

  std::vector<int> ids_;
  int chosen_ = 0, spiedPlayer_ = 0;
  eng::Ref<eng::Node> chosenCell_;
  eng::Ref<eng::Sprite> arrow_;  // more goods lie to the right
  eng::Ref<eng::Label> name_, description_;
  eng::Ref<eng::EditBox> quantity_;
  eng::Ref<eng::MenuItem> useButton_;
  std::vector<eng::Ref<eng::MenuItem>> buttons_;
  std::vector<eng::Ref<eng::BitmapLabel>> counts_;
};
