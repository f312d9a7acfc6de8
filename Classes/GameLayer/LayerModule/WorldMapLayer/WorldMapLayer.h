#pragma once

#include <map>

#include "engine/map/TileMap.h"
#include "engine/scene/Layer.h"
#include "engine/text/Label.h"

/// The world map: the player drags it, a tap chooses a cell. It holds pictures only of what the window shows.
/// What lies over it is the `WorldMainLayer`.
class WorldMapLayer : public eng::Layer {
 public:
  ENG_CREATE(WorldMapLayer)
  static eng::Node* scene() { return eng::Node::create(); }
  /// The open map, or null.
  static WorldMapLayer* getInstance();
  bool init() override;
  ~WorldMapLayer() override;

  /// Brings the cell to the middle of the window and chooses it. (−1, −1) is the own city that has no place:
  /// then the world's middle is shown.
  void TransCameraToPlayerArea(int x, int y);

  void onTouchesBegan(const std::vector<eng::Touch*>& touches, eng::TouchEvent* event) override;
  void onTouchesMoved(const std::vector<eng::Touch*>& touches, eng::TouchEvent* event) override;
  void onTouchesEnded(const std::vector<eng::Touch*>& touches, eng::TouchEvent* event) override;
  void onTouchesCancelled(const std::vector<eng::Touch*>& touches, eng::TouchEvent* event) override;

 private:
  /// A rectangle of cells or blocks, ends included.
  struct Area {
    int left = 0, top = 0, right = -1, bottom = -1;
    bool has(int x, int y) const { return x >= left && x <= right && y >= top && y <= bottom; }
    bool operator==(const Area&) const = default;
  };
  using Place = std::pair<int, int>;

  void LoadMapInfo();
  /// Chooses a cell: frames it and has the side panel show it.
  void ShowSelectAt(int x, int y);
  void setViewPointCenter(eng::Vec2 delta);
  void moveTo(eng::Vec2 position);
  /// Puts the ground where the window is now.
  void showGround();
  /// The same for the castles and the names.
  void SetNowShowMap();
  void refresh();
  /// Asks who lives in the blocks in view that the server hasn't told of.
  void requestBlocks();
  /// The tile of the palette that belongs on the cell; 0 for bare ground.
  int chooseTile(int x, int y, int player) const;
  void showCell(int x, int y);
  void hideCell(int x, int y);
  void showName(int x, int y, int player);

  Area getCellsInView() const;
  Place GetTouchPoint(const eng::Touch* touch) const;
  /// The cell's lower-left corner on the map.
  eng::Vec2 getCorner(int x, int y) const;

  eng::Ref<eng::TileMap> tileMap_;
  eng::Ref<eng::TileLayer> castleLayer_, paletteLayer_;
  eng::Ref<eng::TileMap> land_;  // one cell for each block
  eng::Ref<eng::Sprite> selectSprite_;
  std::map<Place, eng::Ref<eng::Node>> pieces_;  // the ground, by block
  std::map<Place, eng::Ref<eng::Label>> names_;  // by cell
  Area ground_, shown_;                          // blocks, cells
  int fingers_ = 0;
  bool moved_ = false, ignored_ = false;
};
