#include "GameClass/CGameManageModule.h"

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "GameLayer/LayerModule/LoginLayer/CreateRoleLayer.h"
#include "tests/support/PackedResources.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {

class GameManager : public Stage {
 protected:
  ~GameManager() override { CGameManageModule::DestoryIntance(); }

  const PackedResources resources_;
  CGameManageModule* game_ = CGameManageModule::SharedIntance();
};

TEST_F(GameManager, ANewPlayerStaysToCreateHisRole) {
  auto* lord = new BaseDataProperty(ModuleID::Lord);
  for (auto [property, value] : {std::pair{5301, 1}, {5303, 0}, {5310, -1}, {5311, -1}})
    lord->SetModuleProperty(OperateSet, property, value);
  GeneralDataManage::sharedInstance()->addManager(lord);
  CGeneralLayerManage::SharedIntance()->GotoScene(kSceneBattle);
  frame();
  for (int login = 0; login < 2; ++login) {  // the second is a reconnection
    scene()->addChild(LoadingLayer::create(), 10, LoadingLayer::kTag);
    game_->GotoScene(kSceneMainCity);
    frame();
    const auto children = scene()->getChildren();
    ASSERT_EQ(children.size(), 2u) << login;
    EXPECT_TRUE(dynamic_cast<CreateRoleLayer*>(children[1]));
  }
}

}  // namespace
