#pragma once

#include <list>
#include <string>
#include <vector>

#include "GameClass/DefineModule/BaseManager.h"

/// What goods do for a time.
struct PropertyTimeStruct {
  enum Target { City = 1, Army = 2 };

  int goodsID = 0;
  int target = City;  ///< whose values they are
  std::vector<int> properties;
  int during = 0, afterwards = 0;  ///< the values' value
  std::string time = {};           ///< when the seconds were counted: "2013-05-01 12:00:00"
  int seconds = 0;                 ///< left
};

/// The effects of used goods that still run. They hold values at an amount and put them back at their end.
class PropertyTimerData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::PropertyTimer;
  PropertyTimerData() : BaseManager(kModuleID) {}

  /// A second has passed.
  void updateModule(float) override;
  /// Ends all effects; the values stay as they are.
  void clearData() override { effects_.clear(); }

  /// Starts an effect. What has passed since its seconds were counted is taken off.
  void AddTimerList(PropertyTimeStruct effect);
  void LastPropertyEffect(const PropertyTimeStruct& effect);
  void ResetProValue(int target, int property, int value);
  /// Ends the first effect of the goods; the values stay as they are.
  void RemoveTimerStruct(int goodsID);
  /// Lets it end with the next second; the values get what they have afterwards.
  void EndSoon(int goodsID);

  /// Whether an effect is in the way of using the goods: of the same goods, or of others on the same value.
  bool PropertyInUse(int goodsID, int& runningGoodsID) const;
  /// Whether an effect holds the value; `goodsID` then tells whose.
  bool isEffectIDInUse(int property, int& goodsID) const;
  /// Whether a truce forbids to attack; `goodsID` is its item, else 0.
  bool isUnableBattle(int& goodsID) const;

  int GetTimeCount() const { return int(effects_.size()); }
  // Null when absent. Valid until an effect ends.
  const PropertyTimeStruct* GetTimerStruct(int goodsID) const;
  const PropertyTimeStruct* GetTimerStructBy(int index) const;

 private:
  std::list<PropertyTimeStruct> effects_;  // the oldest first
};
