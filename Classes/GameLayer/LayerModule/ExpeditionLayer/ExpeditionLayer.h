#pragma once

#include "GameClass/Rules/ArmyRules.h"
#include "GameLayer/GeneralLayer/TabWindow.h"

/// Where armies set out, and what the player's armies do.
class ExpeditionLayer : public TabWindow {
 public:
  enum Purpose { Plunder = 0, Destroy = 1, Support = 2 };

  /// Where the next army goes.
  struct Target {
    int monster = 0, player = 0;  ///< one of them; both 0: not chosen
    std::string name;
    int distance = 0;  ///< seconds without any bonus
    int seconds = 0;   ///< with all but the soldiers' own speed
  };

  /// The open one, or null.
  static ExpeditionLayer* Instance();

  ENG_CREATE(ExpeditionLayer)
  bool init() override;

  void setMonster(int monster);
  /// Shows the army again, too.
  void setEnemy(int player);
  /// An ally to help, the same way.
  void setHelpPlayerID(int player);
  const Target& getTarget() const { return target_; }
  void clearTarget() { target_ = {}; }

  Purpose getPurpose() const { return purpose_; }
  void setPurpose(Purpose purpose);

  // The soldiers of the next army stay chosen while the player looks at another tab.
  const ArmyRules::Troops& getTroops() const { return troops_; }
  void setTroops(const ArmyRules::Troops& troops) { troops_ = troops; }

  void expedition();
  /// Shows who may be attacked, or who asks for help.
  void chooseTarget();

 private:
  void setOut();
  void refresh();

  Target target_;
  Purpose purpose_ = Plunder;
  ArmyRules::Troops troops_;
};
