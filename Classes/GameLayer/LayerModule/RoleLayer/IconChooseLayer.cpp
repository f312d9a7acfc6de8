#include "GameLayer/LayerModule/RoleLayer/IconChooseLayer.h"

#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "LocalizedString.h"

using namespace eng;

namespace {

constexpr int kIcons = 16;

struct Avatars : CellGrid {
  ENG_CREATE(Avatars)
  Node* createPicture(int icon) const override {
    Sprite* picture = Sprite::createWithFrameName("EP" + std::to_string(icon) + ".png");
    picture->setScale(0.85f);  // the frame shows which one is chosen
    return picture;
  }
};

}  // namespace

PagedLayer::Grid IconChooseLayer::getGrid() {
  return {.view = {22.5f, 30, 250, 130}, .columns = 4, .rows = 2, .first = {37.5f, 40}, .step = {60, 60}};
}

bool IconChooseLayer::init() {
  std::vector<CellGrid::Cell> cells;
  for (int icon = 1; icon <= kIcons; ++icon) cells.push_back({icon});
  return init(LocalizedString("选择头像", "选择头像"), Avatars::create(getGrid(), 1.f), std::move(cells));
}

bool IconChooseLayer::init(const std::string& title, CellGrid* grid, std::vector<CellGrid::Cell> cells) {
  if (!WindowLayer::init(title, {300, 200})) return false;
  cells_ = grid;
  cells_->addPageLabel({150, 35}, 12);
  cells_->showCells(std::move(cells));
  cells_->onChoose(call(this, &IconChooseLayer::cellChosen));
  addChild(cells_);
  return true;
}

void IconChooseLayer::cellChosen(int index, Node*) {
  playWAV("Sound/btn_click.wav");
  const int icon = cells_->getCells()[index].id;
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      LocalizedString("确定使用该头像", "确定使用该头像"), kAlertAsks, call(this, [this, icon] {
        netModule<PlayerInfoModule>()->CTS_ModifyPlayerIcon(icon);
        removeFromParent();
      }));
}
