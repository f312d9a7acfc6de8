#pragma once

#include <set>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/Rules/VipBonus.h"
#include "GameDate.h"

/// A player's VIP membership.
struct CVIPPlayer {
  int id = 0;
  GameDate begin, end;
  int points = 0;  ///< the level follows from them, also after the membership has ended
  bool active = false;
};

/// The player's VIP membership as the server told it last. Of everybody else nothing is known.
class VIPManager : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::VIP;
  VIPManager() : BaseDataProperty(kModuleID) {}

  bool IsVIP(int player) const;
  int GetVIPLevel(int player) const;
  /// 0 when nothing is known.
  int VIPPoint(int player) const;
  /// Seconds until the membership ends; below 0 when the server hasn't ended it yet.
  int VIPRestTime(int player) const;
  /// What the logged-in player's level brings. False, with 0, when he is no VIP.
  bool GetVipBonusData(VIP_Bonus kind, int& value) const;

  /// Whether the gift of the present points waits for him.
  bool IsCanGetVIPGift(int player) const;
  /// Asks for it; false when there is none.
  bool GetVIPGift(int player);
  bool IsGetVIPGift(int gift, int player) const { return player == own_.id && received_.contains(gift); }

  void AddVIPPlayer(const CVIPPlayer& player) { own_ = player; }
  /// The logged-in player has it.
  void AddVIPGift(int gift) { received_.insert(gift); }
  /// Forgets everything and asks the server.
  void RefreshVIP();
  void ClearData();

 private:
  CVIPPlayer own_;
  std::set<int> received_;  // gifts
};
