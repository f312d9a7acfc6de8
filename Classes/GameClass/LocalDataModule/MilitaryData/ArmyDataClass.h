/*
 * Holds the values of one monster army. The id is fixed on construction, InitArmyData sets the
 * plain values in one call, and the bonus lists grow by one entry for each Add call. Before
 * InitArmyData the plain values read as 0.
 */
#pragma once

#include <vector>

/// A monster army of the static table.
class ArmyDataClass {
 public:
  explicit ArmyDataClass(int armyID) : id_(armyID) {}

  // Ten of the parameters are ints, so swapped arguments would compile unnoticed. Note that time
  // comes before level.
  void InitArmyData(int type, int time, int level, int attack, int recovery, int sixth, int count, int gold,
                    int magicka, int exp, float extra) {
    type_ = type;
    time_ = time;
    level_ = level;
    attack_ = attack;
    recovery_ = recovery;
    sixth_ = sixth;
    count_ = count;
    gold_ = gold;
    magicka_ = magicka;
    exp_ = exp;
    extra_ = extra;
  }

  /// Shares one number space with the player ids.
  int GetArmyID() const { return id_; }
  /// 0 ordinary, 1 elite.
  int GetArmyType() const { return type_; }
  int GetArmyLevel() const { return level_; }
  /// Seconds of the march to it.
  int GetArmyTime() const { return time_; }
  int GetAttackValue() const { return attack_; }
  int GetRecoveryValue() const { return recovery_; }
  int GetArmyCount() const { return count_; }

  // What beating it brings.
  int GetArmyMoney() const { return gold_; }
  int GetArmyMagicka() const { return magicka_; }
  int GetArmyExp() const { return exp_; }

  // Appends without looking for the id, so adding it twice makes two entries.
  void AddEquipTolist(float rate, int id) { equipment_.push_back({rate, id}); }
  void AddGemTolist(float rate) { gems_.push_back(rate); }
  int CheckGetEquit() const { return 0; }

 private:
  // AddEquipTolist fills this as {rate, id}, so the order of the fields matters.
  struct EquipmentBonus {
    float rate;
    int id;
  };

  int id_;
  int type_ = 0, level_ = 0, time_ = 0;
  int attack_ = 0, recovery_ = 0, sixth_ = 0, count_ = 0;
  int gold_ = 0, magicka_ = 0, exp_ = 0;
  std::vector<EquipmentBonus> equipment_;
  std::vector<float> gems_;
  float extra_ = 0;
};
