#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/base/Dictionary.h"
#include "engine/text/Label.h"
#include "engine/ui/ScrollView.h"

class MenuItemButton;

/// The player's VIP membership: how long it lasts, what its level brings, and its gift.
class VIPLayer : public WindowLayer {
 public:
  ENG_CREATE(VIPLayer)
  bool init() override;

 private:
  struct Status {
    bool isVIP = false, hasGift = false;
    int points = 0, level = 0;
    bool operator==(const Status&) const = default;
  };
  static Status getStatus();
  void showStatus(const Status& status);
  void showRestTime();
  eng::Node* getProgressLayer(const Status& status) const;
  eng::ScrollView* getVipDescScrollLayer();
  eng::Node* createDescCellLayer(int row);
  std::string getValue(int row, int level) const;
  void press();
  void showGift(eng::Node* button);

  eng::Ref<eng::Dictionary> levels_;  // "LocalPlists/vipLevels.plist"
  eng::Ref<eng::Node> status_;
  eng::Ref<eng::Label> restTime_;
  eng::Ref<MenuItemButton> button_;
};
