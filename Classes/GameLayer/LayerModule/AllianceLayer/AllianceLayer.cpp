/*
 * Opens the right window for the player and holds the five tabs of his alliance. openAlliance()
 * needs the alliance's id: if that isn't there, openWhenKnown() shows the indicator and calls
 * openAlliance() again once it is. With an id of 0 the player gets DiplomacyLayer instead.
 */
#include "GameLayer/LayerModule/AllianceLayer/AllianceLayer.h"

#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceBaseInfoLayer.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceContributeLayer.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceLotteryLayer.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceMemberLayer.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceWelfareLayer.h"
#include "GameLayer/LayerModule/AllianceLayer/DiplomacyLayer.h"
#include "LocalizedString.h"
#include "engine/scene/Director.h"

using namespace eng;

/// While the player's alliance is still being asked for.
static void openWhenKnown() {
  CustomIndicator::sharedInstance()->StartRunningWithoutText();
  Node* waiting = Node::create();
  // The node carries the follower and is removed as soon as the id is there, so that the window
  // isn't opened a second time.
  Director::shared()->getRunningScene()->addChild(waiting);
  follow(waiting, [waiting] {
    unsigned alliance;
    if (alliances()->GetAID(alliance) != 0) return;
    waiting->removeFromParent();
    CustomIndicator::sharedInstance()->StopRunning();
    AllianceLayer::openAlliance();
  });
}

void AllianceLayer::openAlliance() {
  constexpr int kZOrder = 10;
  unsigned alliance;
  if (alliances()->GetAID(alliance) != 0) return openWhenKnown();
  // Either window goes by kTag, so the tag alone doesn't tell which of them is open.
  alliance ? create()->open(kZOrder, kTag) : DiplomacyLayer::create()->open(kZOrder, kTag);
}

bool AllianceLayer::init() {
  if (!TabWindow::init(LocalizedString("联盟"))) return false;
  alliances()->UpdateAInfo();
  alliances()->onNotice(call(this, &AllianceLayer::hearNotice));
  getFrame()->leaveRoomForTabs();
  addTabs({{LocalizedString("联盟信息"), keptPage<AllianceBaseInfoLayer>()},
           {LocalizedString("联盟福利"), keptPage<AllianceWelfareLayer>()},
           {LocalizedString("联盟成员"), keptPage<AllianceMemberLayer>()},
           {LocalizedString("联盟贡献"), keptPage<AllianceContributeLayer>()},
           {LocalizedString("抽奖"), keptPage<AllianceLotteryLayer>()}},
          {21, 250}, {0, 0});
  followAlliances(this, &AllianceLayer::isKnown);
  // An id of 0 counts just when the record is there; closeUnless() lets a missing one pass.
  closeUnless(this, [](const AllianceInfo& own) { return own.id != 0; });
  return true;
}

bool AllianceLayer::isKnown() {
  AllianceInfo own;
  return alliances()->GetAInfo(own) == 0;
}

void AllianceLayer::hearNotice(AllianceNotice notice) {
  if (notice == AllianceExpelled) AlertTell(LocalizedString("您已经被联盟管理员移出联盟了。"));
}
