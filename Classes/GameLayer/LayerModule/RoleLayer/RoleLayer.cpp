#include "GameLayer/LayerModule/RoleLayer/RoleLayer.h"

#include "GameLayer/LayerModule/RoleLayer/RoleEquipLayer.h"
#include "GameLayer/LayerModule/RoleLayer/RolePropertyLayer.h"
#include "LocalizedString.h"

using namespace eng;

const SceneBinding<RoleLayer>& RoleLayer::sceneBinding() {
  static const SceneBinding<RoleLayer> binding = {};
  return binding;
}

void RoleLayer::onNodeLoaded(Node* node, SceneReader* reader) {
  TabWindow::onNodeLoaded(node, reader);
  for (Node* child : getChildren())
    if (auto* frame = dynamic_cast<WindowFrame*>(child)) frame->leaveRoomForTabs();
  addTabs({{LocalizedString("信息", "信息"), [] { return (Node*)RolePropertyLayer::createFromSceneFile(); }},
           {LocalizedString("装备", "装备"), [] { return (Node*)RoleEquipLayer::createFromSceneFile(); }}},
          {41.6f, 250}, {25.6f, 0});
}
