#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/SubModule/GuideModule/GuideModule.h"

using namespace eng;

static GuideModule* guide() {
  return ControlModuleManage::SharedIntance()->getManager<GuideModule>();
}

void GuideRegister::addNode(int step, Node* node) {
  if (node) nodes_[step] = node;
}

Node* GuideRegister::getClickNode(int step) const {
  const auto found = nodes_.find(step);
  return found == nodes_.end() ? nullptr : found->second.get();
}

int GuideRegister::getCurStep() const {
  return guide()->getStep();
}

void GuideRegister::skipStep(int count, Node* node) {
  removeLayer();
  for (const int last = getCurStep() + count; getCurStep() < last;) guide()->CTS_FinishStep(getCurStep());
  if (!node) return;
  addNode(getCurStep(), node);
  startStep(getCurStep());
  checkStartStep();
}
