#include "GameLayer/LayerModule/CityWallLayer/CityWallCell.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/SceneFile.h"
#include "GameLayer/GeneralLayer/UIHelper.h"

using namespace eng;

CityWallCell* CityWallCell::createWithDefence(int defence, Callback<> choosing) {
  auto* card = readScene<CityWallCell>("CityWallCell");
  card->defence_ = defence;
  card->choosing_ = std::move(choosing);
  card->picture_->setDisplayFrame("Battle_cityLost_" + std::to_string(defence - Property::Traps) + ".png");
  const auto value = [defence](int property) {
    return localData<LocalMilitaryData>()->GetSingleProperty({defence, 0}, property);
  };
  const int gold = value(Property::Gold);
  card->cost_->setString(std::to_string(gold ? gold : value(Property::Magicka)));
  if (gold) card->currency_->setDisplayFrame("resource_gold.png");
  std::string describe = GetGoodsDescribe(defence);
  formatText(ConvertNewline(describe), {value(Property::Attack)}, describe);
  card->describe_->setString(describe);
  return card;
}

const SceneBinding<CityWallCell>& CityWallCell::sceneBinding() {
  using This = CityWallCell;
  static const SceneBinding<This> binding = {
      member("front", &This::front_),       member("back", &This::back_),
      member("plate", &This::plate_),       member("picture", &This::picture_),
      member("name", &This::name_),         member("describe", &This::describe_),
      member("currency", &This::currency_), member("cost", &This::cost_),
      member("time", &This::time_),         clicks({{1, &This::press}, {3, &This::turn}}),
  };
  return binding;
}

void CityWallCell::refreshLayer(bool isChosen) {
  const auto* city = playerData<PlayerSceneData>();
  name_->setString(GetGoodsName(defence_) + ":" + std::to_string(cityValue(defence_)));
  time_->setString(
      converSecondsToString(CityRules::defenceSeconds(city->GetModuleDoubleProList(), defence_, 1)));
  plate_->setDisplayFrame(isChosen ? "image_selected_bg.png" : "image_bg.png");
}

void CityWallCell::press() {
  if (isTurned()) return turn();
  choosing_();
}
