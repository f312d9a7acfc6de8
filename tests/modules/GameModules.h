#pragma once

#include <gmock/gmock.h>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/AllianceModule/AllianceNetManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "server/Fields.h"
#include "server/StandIn.h"
#include "tests/toolkit/Screen.h"

/// Player 500 in his empty city, with all modules and the game's own tables. What the server says is said by
/// the test.
class GameModules : public Screen {
 protected:
  GameModules() {
    server::loadTables();
    GeneralDataManage::sharedInstance()->SetPlayerID(500);
    GeneralDataManage::sharedInstance()->InitModule();
    ControlModuleManage::SharedIntance()->InitModule();
    SocketModule::SharedIntance()->InitAfterLogin();
    city().InitPlayerCityInfo(0, {});
  }
  ~GameModules() override {
    CustomIndicator::destoryInstance();
    SocketModule::DestoryIntance();
    ControlModuleManage::DestoryIntance();
    GeneralDataManage::destroyInstance();
    LocalDataManage::DestoryIntance();
  }

  static PlayerSceneData& city() { return *playerData<PlayerSceneData>(); }
  static LordDataManage& lord() { return *playerData<LordDataManage>(); }
  static StorageDataManage& bag() { return *playerData<StorageDataManage>(); }

  /// The server's message, whole or only its first bytes.
  template <class... Fields>
  static void answer(int group, int action, const Fields&... fields) {
    CommandMessage message = make(group, action, fields...);
    hear(message);
  }
  /// Gives the message cut behind each of its bytes but the last; `unchanged` is asked after each. The player
  /// no longer waits then, unless the server has said it unasked.
  template <bool asked = true, class F, class... Fields>
  static void answerCut(F unchanged, int group, int action, const Fields&... fields) {
    CommandMessage whole = make(group, action, fields...);
    const std::string bytes(whole.GetCmd(), whole.CmdSize());
    for (size_t size = CommandMessage::kHeaderSize; size < bytes.size(); ++size) {
      CommandMessage message;
      std::string cut = bytes.substr(0, size);
      const uint32_t body = uint32_t(size - CommandMessage::kHeaderSize);
      std::memcpy(cut.data() + CommandMessage::kHeaderSize - 4, &body, sizeof(body));
      message.Copy(cut.data(), uint32_t(cut.size()));
      if (asked) CustomIndicator::sharedInstance()->StartRunningWithoutText();
      hear(message);
      EXPECT_FALSE(find<IndicatorManager>([](auto*) { return true; })) << group << "/" << action;
      EXPECT_TRUE(unchanged()) << group << "/" << action << " cut to " << body << " bytes";
    }
  }

 private:
  static void hear(CommandMessage& message) {
    SocketModule::SharedIntance()->dispatchCommandMessage(&message);
    AllianceNetManage::GetSharedInstance()->cmdHandle(&message);  // stands outside the registry
  }
  template <class... Fields>
  static CommandMessage make(int group, int action, const Fields&... fields) {
    CommandMessage message(static_cast<unsigned short>(group));
    message.PutAction(static_cast<unsigned short>(action));
    (write(message, fields), ...);
    return message;
  }
};
