#pragma once

#include <vector>

#include "GameDate.h"
#include "engine/base/Callback.h"

/// Hears when the players' records that it asked for have come:
///
///     queue->setDelegate(this);
///     queue->Request(missing);
class PlayerInfoQueueInitDelegate {
 public:
  /// Players that don't exist have no record now either.
  virtual void PlayerInfoQueueInitComplete(const std::vector<int>& ids) {}
  virtual void PlayerInfoQueueInitError(const std::vector<int>& ids) {}

 protected:
  ~PlayerInfoQueueInitDelegate() = default;
};

enum PlayerInfoQueueDataManageType { PlayerInfoQueueType0 = 0, PlayerInfoQueueType1 = 1 };

/// Queues of requests for other players' public records, by ten. Nothing in the game needs them: screens call
/// `FetchPlayers`, modules `PlayerInfoModule::CTS_PlayersInfo`. Queue 0 only stores what arrives, queue 1
/// tells the listeners too.
class PlayerInfoQueueDataManage : public eng::Object {
 public:
  /// Null for other types than 0 and 1.
  static PlayerInfoQueueDataManage* GetsharedInstance(int type);
  static void DestroyInstance(int type);

  /// For the requests from now on; each keeps its listener until its answer.
  void setDelegate(eng::Listener<PlayerInfoQueueInitDelegate> listener) { listener_ = listener; }
  /// An empty list asks nothing and tells nobody.
  void Request(const std::vector<int>& ids);

  // Records that nobody waits for: fed ids are asked for ten at a time, while no other request is under way.

  void Feed(const std::vector<int>& ids);
  void Request();
  /// `Request()`, but not twice within a second.
  void Update();

 private:
  explicit PlayerInfoQueueDataManage(int type) : type_(type) {}

  int type_;
  eng::Listener<PlayerInfoQueueInitDelegate> listener_;
  GameDate lastSendTime_;
  std::vector<int> waitingIds_;
  int underWay_ = 0;
};
