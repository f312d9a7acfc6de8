#include "GameLayer/LayerModule/RoleLayer/DownIcon.h"

#include <cstdio>

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameFunction.h"
#include "PublicFrame/AsyncSpriteDownload/AsyncSprite.h"
#include "engine/base/Files.h"

using namespace eng;

static Sprite* createUploaded(int playerId) {
  const std::string file = "GAvatar" + std::to_string(playerId) + ".png";
  // A newer one is fetched in the place of that which lies here.
  if (LocalDataManage::SharedIntance()->IfCanUpgradeFromServerThenWriteLocal(playerId))
    std::remove((files::writablePath() + file).c_str());
  return AsyncSprite::createWithUrl("http://" + LOGIN_HOSTNAME + "//vrel_avatar//" + file);
}

bool DownIcon::init(int playerId, int iconId) {
  setAnchorPoint(0.5f, 0.5f);
  setUserID_iconID(playerId, iconId);
  return true;
}

void DownIcon::setUserID_iconID(int playerId, int iconId) {
  removeAllChildren();
  if (iconId < 0 || iconId > kUploaded) iconId = 0;
  Sprite* picture = iconId == kUploaded ? createUploaded(playerId)
                                        : Sprite::createWithFrameName("EP" + std::to_string(iconId) + ".png");
  setContentSize(picture->getContentSize());
  picture->setPosition(getContentSize().width / 2, getContentSize().height / 2);
  addChild(picture);
}
