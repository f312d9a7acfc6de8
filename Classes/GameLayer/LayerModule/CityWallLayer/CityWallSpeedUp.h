#pragma once

#include "GameLayer/LayerModule/DetailsLayer/CommonSpeedUpLayer.h"

/// Ends the making of wall defences at once, for diamonds:
///
///     readScene<CityWallSpeedUp>("CommonSpeedUpLayer")->open();
class CityWallSpeedUp : public CommonSpeedUpLayer {
 public:
  ENG_CREATE(CityWallSpeedUp)

 protected:
  const TimeStruct* getWork() const override;
  void requestSpeedUp() override;
};
