#pragma once

#include "GameLayer/GeneralLayer/TurningCard.h"
#include "engine/graphics/Sprite.h"
#include "engine/scenefile/SceneReader.h"

/// A type of wall defence and, on the back of its card, what it does. A tap chooses it.
class CityWallCell : public TurningCard, public eng::SceneFileRoot<CityWallCell> {
 public:
  static CityWallCell* createWithDefence(int defence, eng::Callback<> choosing);

  ENG_CREATE(CityWallCell)
  static const eng::SceneBinding<CityWallCell>& sceneBinding();

  void refreshLayer(bool isChosen);

 private:
  void press();

  int defence_ = 0;
  eng::Callback<> choosing_;
  eng::Ref<eng::Sprite> plate_, picture_, currency_;
  eng::Ref<eng::Label> name_, describe_;
  eng::Ref<eng::BitmapLabel> cost_, time_;
};
