#pragma once

class PlayerInfoQueueInitDelegate;

enum PlayerInfoQueueDataManageType { PlayerInfoQueueType0 = 0, PlayerInfoQueueType1 = 1 };

/// Asks for other players' public records, one batch at a time.
class PlayerInfoQueueDataManage {
 public:
  /// Null for other types than 0 and 1.
  static PlayerInfoQueueDataManage* GetsharedInstance(int type) {
    static PlayerInfoQueueDataManage queues[2];
    return type == 0 || type == 1 ? &queues[type] : nullptr;
  }

  void setDelegate(PlayerInfoQueueInitDelegate* listener) { listener_ = listener; }

 private:
  PlayerInfoQueueInitDelegate* listener_ = nullptr;
};
