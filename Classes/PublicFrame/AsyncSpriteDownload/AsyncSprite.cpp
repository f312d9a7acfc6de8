#include "PublicFrame/AsyncSpriteDownload/AsyncSprite.h"

#include <algorithm>
#include <array>

#include "PublicFrame/AsyncSpriteDownload/NetworkOperationQueue.h"
#include "engine/base/Files.h"

using namespace eng;

/// Other players send their pictures; each is decoded while the game waits, and kept.
static constexpr size_t kMostPixels = 1024 * 1024;

AsyncSprite* AsyncSprite::createWithUrl(const std::string& url) {
  auto* sprite = eng::create<AsyncSprite>();
  sprite->setDisplayFrame("EP0.png");
  sprite->initWithUrl(url);
  return sprite;
}

static bool isPicture(const std::string& name) {
  static const std::array kEndings = {".png", ".PNG", ".jpg", ".JPG", ".jpeg", ".JPEG"};
  return std::any_of(kEndings.begin(), kEndings.end(), [&](const char* end) { return name.ends_with(end); });
}

void AsyncSprite::initWithUrl(const std::string& url) {
  const size_t slash = url.rfind('/');
  if (slash == std::string::npos || !isPicture(url)) return;
  cachePath_ = files::writablePath() + url.substr(slash + 1);
  Image image;
  if (files::exists(cachePath_) && image.load(cachePath_, kMostPixels)) {
    setTexture(Texture::create(image));
    return;
  }
  auto operation = std::make_unique<NetworkOperation>(url);
  operation->setDelegate(this);
  self_ = this;
  NetworkOperationQueue::sharedInstance()->addOperation(std::move(operation));
}

void AsyncSprite::operationDidFinish(NetworkOperation* operation) {
  const Ref<AsyncSprite> self = std::move(self_);
  unsigned size;
  const char* bytes = operation->getRawData(size);
  Image image;
  if (!image.decode(std::string(bytes, size), cachePath_, kMostPixels)) return;
  setTexture(Texture::create(image));
  image.save(cachePath_);
}

void AsyncSprite::operationDidFail(NetworkOperation*) {
  self_ = nullptr;
}
