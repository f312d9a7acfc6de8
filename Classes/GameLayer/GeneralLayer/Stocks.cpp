#include "GameLayer/GeneralLayer/Stocks.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"

void ShowStocks(eng::BitmapLabel* magicka, eng::BitmapLabel* gold, eng::BitmapLabel* diamonds) {
  const auto show = [](eng::BitmapLabel* label, int property) {
    label->setString(std::to_string(cityValue(property)));
  };
  show(magicka, Property::Magicka);
  show(gold, Property::Gold);
  show(diamonds, Property::Diamonds);
}
