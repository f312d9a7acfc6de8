#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoQueueDataManage.h"

#include <algorithm>

#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"

namespace {
eng::Ref<PlayerInfoQueueDataManage> queues[2];
}

PlayerInfoQueueDataManage* PlayerInfoQueueDataManage::GetsharedInstance(int type) {
  if (type != PlayerInfoQueueType0 && type != PlayerInfoQueueType1) return nullptr;
  if (!queues[type]) queues[type] = new PlayerInfoQueueDataManage(type);
  return queues[type];
}

void PlayerInfoQueueDataManage::DestroyInstance(int type) {
  if (GetsharedInstance(type)) queues[type] = nullptr;
}

void PlayerInfoQueueDataManage::Request(const std::vector<int>& ids) {
  if (ids.empty()) return;
  ++underWay_;
  const auto done = [this, ids, listener = listener_](bool arrived) {
    --underWay_;
    if (type_ == PlayerInfoQueueType0 || !listener) return;
    arrived ? listener->PlayerInfoQueueInitComplete(ids) : listener->PlayerInfoQueueInitError(ids);
  };
  SocketModule::SharedIntance()->getManager<PlayerInfoModule>()->CTS_PlayersInfo(ids, call(this, done));
}

void PlayerInfoQueueDataManage::Feed(const std::vector<int>& ids) {
  waitingIds_.insert(waitingIds_.end(), ids.begin(), ids.end());
  waitingIds_.erase(std::ranges::unique(waitingIds_).begin(), waitingIds_.end());
}

void PlayerInfoQueueDataManage::Request() {
  if (underWay_ > 0) return;
  const auto end = waitingIds_.begin() + std::min<size_t>(waitingIds_.size(), 10);
  const std::vector<int> next(waitingIds_.begin(), end);
  waitingIds_.erase(waitingIds_.begin(), end);
  Request(next);
}

void PlayerInfoQueueDataManage::Update() {
  const GameDate now;
  if ((now - lastSendTime_).time() < 1) return;
  lastSendTime_ = now;
  Request();
}
