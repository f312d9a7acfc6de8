#include "GameLayer/GeneralLayer/DynamicLabel.h"

#include <cmath>

#include "engine/action/Action.h"
#include "engine/base/Text.h"

using namespace eng;

void DynamicLabel::dynamicUpdate(BitmapLabel* label, long long end, float steps, float interval) {
  const double difference = double(end) - toDouble(label->getString());
  double step = steps >= 1 ? difference / steps : difference;
  if (std::abs(step) < 1 && difference != 0) {
    step = std::copysign(1, difference);
    steps = float(std::abs(difference));
  }
  const auto count = [label, step] {
    label->setString(std::to_string((long long)(toDouble(label->getString()) + step)));
  };
  label->stopAllActions();
  label->runAction(sequence(repeat(sequence(call(label, count), delay(interval)), int(steps)),
                            call(label, [label, end] { label->setString(std::to_string(end)); })));
}
