/*
 * Checks how CGeneralLayerManage calls its delegates at each handleLoop: in the order of adding,
 * once each, and with a list that changes while it is being walked. Each View appends its letter
 * to one shared string, which tick() clears and returns, so a single text shows who was called and
 * when.
 */
#include "GameLayer/CGeneralLayerManage.h"

#include <gmock/gmock.h>

#include <functional>

using namespace eng;
using testing::ElementsAre;

namespace {

/// Writes its letter at each tick.
class View : public Object, public ViewUpdateDelegate {
 public:
  View(char letter, std::string& ticks) : letter_(letter), ticks_(ticks) {}
  void Update(float) override {
    ticks_ += letter_;
    if (onUpdate) onUpdate();
  }
  std::function<void()> onUpdate;

 private:
  char letter_;
  std::string& ticks_;
};

class ViewLoop : public testing::Test {
 protected:
  std::string tick() {
    ticks_.clear();
    manager_->handleLoop(0.5f);
    return ticks_;
  }
  // Declared before the views, which keep a reference to it.
  std::string ticks_;
  const Ref<CGeneralLayerManage> manager_ = new CGeneralLayerManage();
  const Ref<View> a_ = new View('a', ticks_), b_ = new View('b', ticks_);
  Ref<View> c_ = new View('c', ticks_);
};

TEST_F(ViewLoop, CallsEachOnceInTheOrderOfAdding) {
  for (View* view : {a_.get(), b_.get(), a_.get(), c_.get()}) manager_->addDelegate(view);
  EXPECT_EQ(tick(), "abc");
  manager_->removeDelegate(b_.get());
  manager_->removeDelegate(b_.get());
  EXPECT_EQ(tick(), "ac");
  // No removeDelegate here: the manager must neither keep the view alive nor call it.
  c_ = nullptr;
  EXPECT_EQ(tick(), "a") << "one that is gone without a word";
}

TEST_F(ViewLoop, ChangesDuringATick) {
  manager_->addDelegate(a_.get());
  manager_->addDelegate(b_.get());
  a_->onUpdate = [&] {
    manager_->removeDelegate(a_.get());
    manager_->removeDelegate(b_.get());
    manager_->addDelegate(c_.get());
  };
  EXPECT_EQ(tick(), "a") << "the removed one is not called any more, the new one waits";
  EXPECT_EQ(tick(), "c");

  manager_->addDelegate(b_.get());
  // b is removed and added while its turn is still to come, and keeps that turn.
  c_->onUpdate = [&] {
    manager_->removeDelegate(b_.get());
    manager_->addDelegate(b_.get());
  };
  EXPECT_EQ(tick(), "cb") << "adding again takes the removal back";
}

}  // namespace
