#include "GameLayer/LayerModule/BagLayer/BagEquipLayer.h"

#include "GameLayer/GeneralLayer/GeneralEquipLayer.h"
#include "GameLayer/LayerModule/BagLayer/EquipInfoLayer.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

bool BagEquipLayer::init() {
  if (!Layer::init()) return false;
  auto* panel = EquipInfoLayer::create();
  panel->setPosition(215, 16);
  addChild(panel, 1);  // the tips of its sockets reach over the pieces
  auto* pieces = GeneralEquipLayer::create(true);
  pieces->setPosition(17, 16);
  pieces->onPick(call(panel, &EquipInfoLayer::setEquipInfo));
  addChild(pieces);
  if (!pieces->getCells().empty()) pieces->choose(0);
  // The next tap must not sell another piece that is the same.
  NotificationCenter::shared()->observe("OPERATE_EQUIP_BACK", call(pieces, [pieces] { pieces->choose(-1); }));
  return true;
}
