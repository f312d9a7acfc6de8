#include "GameLayer/CSceneManage.h"

#include "GameLayer/BattleScene.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapLayer.h"
#include "engine/scene/Director.h"

using namespace eng;

void CSceneManage::GotoScene(int type) {
  switch (type) {
    case kSceneWorldMap:
      scene_ = WorldMapLayer::scene();
      break;
    case kSceneBattle:
      scene_ = BattleScene::scene();
      break;
    default:
      scene_ = Node::create();
  }
  Director::shared()->replaceScene(scene_);
}
