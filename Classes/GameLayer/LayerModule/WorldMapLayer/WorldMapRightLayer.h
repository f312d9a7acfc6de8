#pragma once

#include <array>

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/RoleLayer/DownIcon.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Layer.h"
#include "engine/text/Label.h"
#include "engine/ui/Menu.h"

/// The panel at the right edge of the world map: what stands on one cell, and what the player can do there.
/// It shows who lives there now, so it follows the map's data by itself; who moves the camera names the cell.
class WorldMapRightLayer : public eng::Layer {
 public:
  ENG_CREATE(WorldMapRightLayer)
  bool init() override;
  /// Null while the world map is closed.
  static WorldMapRightLayer* getInstance();

  /// Shows this cell, sliding in where it is out. A cell beside the map stands for the player himself, who
  /// has no place then.
  void PlayerInfoUpdate(int x, int y);
  /// The same cell as it is now.
  void RefreshView();
  int GetCellx() const { return x_; }
  int GetCelly() const { return y_; }
  /// 0 for an empty cell.
  int getPlayerID() const;
  bool getIsShow() const { return shown_; }
  bool covers(eng::Vec2 place) const { return background_->isTouchableAt(place); }

 private:
  enum Row { Id, Place, Lord, Level, Alliance, State, City, Civilisation, RowCount };
  using Texts = std::array<std::string, RowCount>;
  enum Action { War, Friend, Relocate, Bookmark, Scout, ActionCount };

  void addButton(eng::Menu* menu, Action action, const char* title, eng::Vec2 place, void (*press)(int));
  /// His picture and his buttons; returns what the rows tell of him.
  Texts showPlayer(int id);
  void appear();
  void closeButtonCallBack();

  bool shown_ = false;
  int x_ = -1, y_ = -1;
  int icon_ = -1, iconOwner_ = -1;
  float textScale_ = 1;
  eng::Ref<DownIcon> head_;
  eng::Ref<eng::Sprite> background_, vip_;
  std::array<eng::Ref<MenuItemButton>, ActionCount> buttons_;
  std::array<eng::Ref<eng::Label>, RowCount> values_;
};
