#include "GameLayer/GeneralLayer/DynamicProgress.h"

#include "GameLayer/GeneralLayer/UIHelper.h"
#include "engine/action/Action.h"

using namespace eng;

void DynamicProgress::dynamicUpdate(NineSlice* bar, float end, Node* background, float steps,
                                    float interval) {
  const float whole = background->getContentSize().width - 2;
  const float start = bar->isVisible() ? GetFraction(bar->getPreferredSize().width, whole) : 0;
  const float step = steps >= 1 ? (end - start) / steps : 0;
  const auto setLength = [bar, background = Weak<Node>(background)](float fraction) {
    if (background) SetProgressBarLength(bar, fraction, background);
  };
  const auto move = [setLength, step, fraction = start]() mutable { setLength(fraction += step); };
  bar->stopAllActions();
  bar->runAction(sequence(repeat(sequence(call(bar, move), delay(interval)), int(steps)),
                          call(bar, [setLength, end] { setLength(end); })));
}
