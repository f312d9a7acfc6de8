#pragma once

#include <array>

#include "GameClass/Rules/ArmyRules.h"
#include "GameLayer/GeneralLayer/CountPicker.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// The barracks, where recruits become soldiers.
class MakeSoldiersLayer : public WindowLayer {
 public:
  /// For the building with this serial.
  static MakeSoldiersLayer* createWithBuilding(int serial) { return eng::create<MakeSoldiersLayer>(serial); }
  bool init(int serial);
  void close() override;

 private:
  void addClasses();
  void showLevels();
  void addChoice();
  void choose(int index);
  /// The colours tell what bounded the player's choice: they stay while only time passes.
  void refresh(bool recolour);
  void refreshAll() { refresh(true); }
  void countChanged(bool tooMany);
  void train();
  void trained();
  int level(int index) const;
  /// How many more soldiers the lord may lead.
  int room() const;

  int serial_ = 0, chosen_ = 0;
  std::array<eng::Ref<MenuItemButton>, 6> classes_;
  std::array<eng::Ref<eng::Node>, 6> levels_;  // on the classes
  std::array<eng::Ref<LabelTTFAutoResize>, 6> counts_;
  eng::Ref<LabelTTFAutoResize> recruits_, growth_, troops_;
  eng::Ref<eng::BitmapLabel> cost_, perSoldier_, count_;
  eng::Ref<CountPicker> picker_;
  eng::Ref<MenuItemButton> train_, buyRecruits_, buyMagicka_;
};
