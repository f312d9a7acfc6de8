#pragma once

#include "GameLayer/GeneralLayer/TurningCard.h"
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"
#include "engine/scenefile/SceneReader.h"

/// A type of building that the player can build: what it costs and still needs and, on the back, what it is
/// for. A tap builds it.
class CreateBuildCell : public TurningCard, public eng::SceneFileRoot<CreateBuildCell> {
 public:
  /// `placing` runs when the player goes on with placing the building.
  static CreateBuildCell* createWithType(int type, eng::Callback<> placing);

  ENG_CREATE(CreateBuildCell)
  static const eng::SceneBinding<CreateBuildCell>& sceneBinding();

  void refreshLayer();
  eng::Node* getControlButton() const { return build_; }

 private:
  bool isComplete() const;
  void press();

  int type_ = 0;
  BuildPrice price_;
  eng::Callback<> placing_;
  eng::Ref<eng::ControlButton> build_;
  eng::Ref<eng::Sprite> picture_, currencyIcon_;
  eng::Ref<eng::BitmapLabel> name_, count_, time_, costLabel_, needs_;
  eng::Ref<eng::Label> describe_;
};
