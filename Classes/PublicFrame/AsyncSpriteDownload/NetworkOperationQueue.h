#pragma once

#include <list>
#include <memory>

#include "PublicFrame/AsyncSpriteDownload/NetworkOperation.h"
#include "engine/base/Object.h"

/// Runs up to 10 operations at a time and reports each, once it has ended, from the main thread's frame.
class NetworkOperationQueue : public eng::Object {
 public:
  static NetworkOperationQueue* sharedInstance();

  /// From now on `update` runs in every frame.
  void startUpdate();
  void addOperation(std::unique_ptr<NetworkOperation> operation);
  /// No call reaches the delegate any more.
  void cancelOperationsForDelegate(NetworkOperationDelegate* delegate);
  bool isIdle() const { return running_.empty() && waiting_.empty(); }
  void update(float) override;

 private:
  using Operations = std::list<std::unique_ptr<NetworkOperation>>;
  Operations running_, waiting_;
};
