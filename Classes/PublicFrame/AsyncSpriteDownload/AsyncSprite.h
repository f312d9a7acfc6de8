#pragma once

#include <string>

#include "PublicFrame/AsyncSpriteDownload/NetworkOperation.h"
#include "engine/graphics/Sprite.h"

/// A sprite whose picture is at an address. It shows a placeholder until that is there, and keeps the picture
/// in the writable folder under the last part of the address, for good.
class AsyncSprite : public eng::Sprite, public NetworkOperationDelegate {
 public:
  static AsyncSprite* createWithUrl(const std::string& url);

  void operationDidFinish(NetworkOperation* operation) override;
  void operationDidFail(NetworkOperation* operation) override;

 private:
  void initWithUrl(const std::string& url);

  std::string cachePath_;
  /// While the picture is on its way: a closed screen doesn't wait for the transfer to end.
  eng::Ref<AsyncSprite> self_;
};
