#pragma once

#include <array>

#include "GameClass/SubModule/StorageModule/EquipInfo.h"
#include "engine/scene/Layer.h"
#include "engine/text/Label.h"
#include "engine/ui/ControlButton.h"
#include "engine/ui/MenuItem.h"

/// Tells about the piece of equipment that is chosen in the bag. It is sold here, and gets and loses its
/// gems.
class EquipInfoLayer : public eng::Layer {
 public:
  ENG_CREATE(EquipInfoLayer)
  bool init() override;

  void setEquipInfo(EquipInfo* piece);

 private:
  void refresh();
  void showSockets();
  void tapSocket(eng::Node* button);
  void removeGem(int socket);
  void openGems(int socket);
  void sell();

  eng::Weak<EquipInfo> piece_;
  eng::Ref<eng::Label> name_, level_, bonus_, price_, hint_;
  std::array<eng::Ref<eng::Label>, 5> attributes_;
  std::array<eng::Ref<eng::MenuItem>, 3> sockets_;
  eng::Ref<eng::Node> gold_;
  eng::Ref<eng::ControlButton> sellButton_;
};
