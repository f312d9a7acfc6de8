#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "GameClass/LocalDataModule/AllianceData/LocalAllianceData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

// What the alliance's windows and pages have in common.

inline AllianceInfoDataManage* alliances() {
  return AllianceInfoDataManage::GetIntance();
}
/// The player's nickname, his id until his record is here.
std::string MemberName(unsigned player);

/// As `follow`, for what the server is asked for: `show` returns false while some of it is on its way, and
/// the player waits for that under the busy indicator.
template <class T>
void followAlliances(T* node, bool (T::*show)()) {
  follow(node, [node, show, waits = false]() mutable {
    if (const bool waited = std::exchange(waits, !(node->*show)()); waits == waited) return;
    waits ? CustomIndicator::sharedInstance()->StartRunningFor(node)
          : CustomIndicator::sharedInstance()->StopRunning();
  });
}

/// Closes the window as soon as it isn't for the player any more: `fits` tells by his alliance, whose id is 0
/// without one.
void closeUnless(WindowLayer* window, std::function<bool(const AllianceInfo& own)> fits);
inline bool isWithoutAlliance(const AllianceInfo& own) {
  return own.id == 0;
}
bool mayRecruit(const AllianceInfo& own);

inline const char* const kOperationFailed = "操作失败,请重试!";

/// What the player reads when the server refuses an operation for this reason.
struct AllianceRefusal {
  AllianceRules::Refusal reason;
  const char* text;
};
/// For the operation that was just sent: calls `done` when it has succeeded, else tells why it hasn't, for
/// reasons without a text of their own `otherwise`. Null tells nothing.
///
///     whenDone(alliances()->DismissAlliance(), call(this, &ShopLayer::close), "操作失败,请重试!");
void whenDone(bool sent, eng::Callback<> done, const char* otherwise = nullptr,
              std::vector<AllianceRefusal> refusals = {});

/// Applies for the player, who reads how that went. `tooEarly` is for who has left an alliance today.
void ApplyToAlliance(eng::Node* window, unsigned alliance, const char* tooEarly);
