#pragma once

#include <string>

#include "engine/graphics/NineSlice.h"
#include "engine/scene/Layer.h"
#include "engine/text/Label.h"

/// The toast: a line on a plate that flies up from the window's middle and fades. It takes no touches and
/// goes by itself.
///
///     FlyUpMessageLayer::GetsharedInstance()->setMessage(LocalizedString("领取成功"));
class FlyUpMessageLayer : public eng::Layer {
 public:
  /// A new toast on the running scene, unseen until its message is set; the one before it goes.
  static FlyUpMessageLayer* GetsharedInstance();
  void setMessage(const std::string& text);

  ENG_CREATE(FlyUpMessageLayer)
  bool init() override;

 private:
  eng::Ref<eng::Label> label_;
  eng::Ref<eng::NineSlice> plate_;
};
