#pragma once

#include "GameClass/SubModule/StorageModule/EquipInfo.h"
#include "GameLayer/LayerModule/RoleLayer/IconChooseLayer.h"

/// Lets the player choose one of his gems for a socket. Those of a type that the piece has are left out.
class GemSelectLayer : public IconChooseLayer {
 public:
  ENG_CREATE(GemSelectLayer)
  bool init(EquipInfo* piece, int socket);

 private:
  std::vector<CellGrid::Cell> findGems() const;
  void showGems(const std::vector<CellGrid::Cell>& gems);
  void cellChosen(int index, eng::Node* cell) override;
  void insert();

  eng::Weak<EquipInfo> piece_;
  int socket_ = 0;
  eng::Ref<eng::Node> none_;
  std::array<eng::Ref<eng::MenuItem>, 2> buttons_;
};
