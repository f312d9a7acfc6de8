#include "engine/action/ActionManager.h"

#include "engine/base/TargetList.h"
#include "engine/scene/Node.h"

namespace eng {

namespace {
struct Run : TargetItem {
  using TargetItem::TargetItem;

  void end() {
    ended = true;
    letTargetsGo();
  }
  void letTargetsGo() {
    if (!removed) action->keepTargets(false);  // else steps may follow that need them
  }

  Ref<Action> action;
  bool started = false, removed = false;
};
}  // namespace

struct ActionManager::Entries : TargetList<Run> {
  Run* current = nullptr;
};

ActionManager::ActionManager() : entries_(new Entries()) {}

ActionManager::~ActionManager() {
  delete entries_;
}

ActionManager* ActionManager::shared() {
  static auto* it = new ActionManager();  // nodes stop their actions until the very end
  return it;
}

void ActionManager::run(Node* node, Action* action, bool paused) {
  Run& run = entries_->add(node);
  run.action = action;
  run.paused = paused;
  action->keepTargets(!paused);
}

void ActionManager::stopByTag(Node* node, int tag) {
  const Action* action = find(node, tag);
  if (!action) return;
  entries_->forEach(node, [&](Run& run) {
    if (run.action == action) run.end();
  });
}

void ActionManager::stopAll(Node* node) {
  entries_->forEach(node, [](Run& run) { run.end(); });
}

Action* ActionManager::find(const Node* node, int tag) const {
  Action* found = nullptr;
  entries_->forEach(node, [&](Run& run) {
    if (run.action->getTag() == tag) found = run.action;  // the first that was run
  });
  return found;
}

void ActionManager::pause(Node* node) {
  entries_->forEach(node, [](Run& run) {
    run.paused = true;
    run.letTargetsGo();
  });
}

void ActionManager::resume(Node* node) {
  entries_->forEach(node, [&](Run& run) {
    entries_->resume(run);
    run.action->keepTargets(true);
  });
}

void ActionManager::beginFrame() {
  entries_->beginFrame();
}

void ActionManager::tick(float seconds) {
  entries_->tick([&](Run& run, Object* node) {
    Run* const outer = std::exchange(entries_->current, &run);
    if (!std::exchange(run.started, true)) run.action->start(static_cast<Node*>(node));
    if (run.action->step(seconds) >= 0) run.ended = true;
    if (run.ended) run.action->keepTargets(false);
    entries_->current = outer;
  });
}

bool ActionManager::isStopped() const {
  const Run* run = entries_->current;
  return run && run->ended && !run->removed;
}

bool ActionManager::isRemoved() const {
  return entries_->current && entries_->current->removed;
}

void ActionManager::setRemoved() {
  if (entries_->current) entries_->current->removed = true;
}

}  // namespace eng
