#include "GameLayer/LayerModule/FriendLayer/SinglePlayerLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "GameLayer/LayerModule/RoleLayer/DownIcon.h"

using namespace eng;

static constexpr float kNameHeight = 13;

PlayerTile PlayerTile::of(int player) {
  const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player);
  if (!info) return {player, std::to_string(player)};
  return {player, ShortName(info->nickname, 12), info->iconId, info->lordLevel,
          info->vipFlag == 1 ? info->vipPoints : 0};
}

bool SinglePlayerLayer::init(const PlayerTile& tile, bool deletes, MenuHandler handler) {
  if (!MenuItemImage::init(Sprite::createWithFrameName("friendframe.png"), nullptr, nullptr,
                           std::move(handler)))
    return false;
  setName(std::to_string(tile.player));
  const Size frame = getContentSize();
  const Vec2 middle = Vec2{frame.width, frame.height} * 0.5f + Vec2{0, kNameHeight};
  // The name below the picture can be tapped too; the picture's middle stays the tile's place.
  setContentSize({frame.width, frame.height + kNameHeight});
  setAnchorPoint(0.5f, middle.y / getContentSize().height);
  getNormalImage()->setPosition(0, kNameHeight);
  DownIcon* icon = DownIcon::create(tile.player, tile.icon);
  icon->setScale(0.92f);
  icon->setPosition(middle);
  addChild(icon, -1);
  parts::text(this, std::to_string(tile.level), {25, kNameHeight + 15})->setColor(colors::white);
  parts::text(this, tile.name, {middle.x, kNameHeight - 4});
  ShowVipBadge(parts::sprite(this, "vip_v1.png", {60, kNameHeight + 12}), tile.player);
  if (deletes) parts::sprite(this, "close.png", {getContentSize().width - 14, getContentSize().height - 14});
  return true;
}
