#include "GameLayer/LayerModule/ExpeditionLayer/ExpTargetLayer.h"

#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/MonsterList.h"
#include "GameLayer/LayerModule/ExpeditionLayer/PlayerList.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"

using namespace eng;

static Weak<ExpTargetLayer> targetLayer;

template <PlayerList::Kind kind>
static Node* createPlayers() {
  return PlayerList::create(kind);
}

ExpTargetLayer* ExpTargetLayer::Instance() {
  return targetLayer.get();
}

bool ExpTargetLayer::init() {
  if (!TabWindow::init(LocalizedString("目标", "出征目标界面标题"))) return false;
  targetLayer = this;
  getFrame()->leaveRoomForTabs();
  std::vector<Tab> tabs = {{LocalizedString("普通怪", "出征目标－野怪"), [] { return CreateMonsterList(0); }},
                           {LocalizedString("精英怪", "出征目标－精英"), [] { return CreateMonsterList(1); }},
                           {LocalizedString("仇人", "出征目标－仇人"), createPlayers<PlayerList::Enemies>},
                           {LocalizedString("已宣战", "出征目标－已宣战"), createPlayers<PlayerList::Wars>}};
  const bool destroys = ExpeditionLayer::Instance()->getPurpose() == ExpeditionLayer::Destroy;
  if (destroys) tabs[0].createPage = tabs[1].createPage = nullptr;  // monsters have nothing to destroy
  addTabs(tabs, {21, 250}, {0, 0}, destroys ? 3 : 0);
  scheduleOnce(call(this, [] { GuideRegister::sharedInstance()->checkStartStep(); }), 0.5f);
  return true;
}

void ExpTargetLayer::close() {
  if (auto* expedition = ExpeditionLayer::Instance()) expedition->setVisible(true);
  TabWindow::close();
}
