/*
 * Checks a registry that keeps modules by id and a store that keeps numbers by property id. The
 * registry tests fill it with small modules that write to one shared Walk, so their visits and
 * deletions can still be counted once the modules are gone.
 */
#include <gmock/gmock.h>

#include <vector>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/DefineModule/BaseManagerFactory.h"

using namespace eng;
using testing::ElementsAre;

namespace {

struct Walk {
  std::vector<int> visited;
  BaseManagerFactory* emptiedBy901 = nullptr;
  int destroyed = 0;
};

class Module : public BaseManager {
 public:
  Module(int id, Walk& walk) : BaseManager(id), walk_(walk) {}
  ~Module() override { ++walk_.destroyed; }
  void initModule() override {
    if (moduleID_ == 901 && walk_.emptiedBy901) walk_.emptiedBy901->deleteAllManager();
    walk_.visited.push_back(moduleID_);
  }

 private:
  Walk& walk_;
};

TEST(Registry, WalksInAscendingIdAndRefusesATakenId) {
  // Declared before the registry, so it is destroyed after it and is still there when a module's
  // destructor counts itself.
  Walk walk;
  BaseManagerFactory registry;
  for (int id : {918, 902, 901}) EXPECT_TRUE(registry.addManager(new Module(id, walk)));
  BaseManager* first = registry.getManager(902);

  // The registry takes the module over even when it refuses it: the second 902 is deleted at once,
  // so the caller must not use or delete it afterwards.
  EXPECT_FALSE(registry.addManager(new Module(902, walk)));
  EXPECT_EQ(walk.destroyed, 1);
  EXPECT_EQ(registry.getManager(902), first);
  EXPECT_EQ(registry.getManager(7), nullptr);
  EXPECT_EQ(registry.getManager<BaseDataProperty>(902), nullptr) << "another class than expected";

  registry.initAllManagers();
  EXPECT_THAT(walk.visited, ElementsAre(901, 902, 918));
}

TEST(Registry, SurvivesBeingEmptiedByOneOfItsModules) {
  Walk walk;
  BaseManagerFactory registry;
  for (int id : {901, 902}) registry.addManager(new Module(id, walk));
  walk.emptiedBy901 = &registry;
  // 901 has the lower id and is visited first, so the registry is emptied while 902 is still
  // waiting for its turn.
  registry.initAllManagers();
  EXPECT_EQ(walk.destroyed, 2);
  EXPECT_EQ(registry.getManager(901), nullptr);
}

TEST(DataProperty, AddsAndSetsWithoutGoingBelowZero) {
  struct Case {
    double stored;
    OperateType operation;
    double value;
    double result;
  };
  // The sum is what gets limited: 3 - 5 = -2 is kept as 0, and so is -7 + 2 = -5.
  for (const auto& [stored, operation, value, result] : {
           Case{3, OperateAdd, -5, 0},
           Case{10, OperateAdd, -5, 5},
           Case{10, OperateSet, -2, 0},
           Case{10, OperateSet, 4, 4},
           Case{-7, OperateAdd, 2, 0},
       }) {
    BaseDataProperty data;
    data.SetModuleProperty(OperateAdd, 5001, stored);
    EXPECT_EQ(data.GetModuleProperty(5001), stored) << "an absent id takes the value as it is";
    data.SetModuleProperty(operation, 5001, value);
    EXPECT_EQ(data.GetModuleProperty(5001), result) << stored << " " << operation << " " << value;
  }
}

}  // namespace
