#pragma once

#include "GameClass/DefineModule/BaseManagerFactory.h"
#include "SingleInstance.h"

/// The data modules of the logged-in player, and the player's id.
class GeneralDataManage : public BaseManagerFactory {
 public:
  static GeneralDataManage* sharedInstance() { return SingleInstance<GeneralDataManage>::get(); }
  static void destroyInstance() { SingleInstance<GeneralDataManage>::destroy(); }

  /// Replaces every data module by a new one.
  void InitModule();
  void ResetData() { clearAllManager(); }
  void Update(float dt);

  /// 0 until the login.
  int GetPlayID() const { return playerID_; }
  void SetPlayerID(int playerID) { playerID_ = playerID; }

  /// Seconds that the player's army marches between two points of the world map.
  int GetConsumeTime(float x1, float y1, float x2, float y2);

 private:
  int playerID_ = 0;
};

/// A data module of the player: `playerData<StorageDataManage>()`; null before the login. Don't keep it: the
/// next login replaces it.
template <class T>
T* playerData() {
  return GeneralDataManage::sharedInstance()->getManager<T>();
}
