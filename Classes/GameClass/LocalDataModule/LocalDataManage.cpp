/*
 * Owns the modules of static tables and answers questions that go beyond a single one. InitModule
 * registers the modules, initialises them and loads the avatar record; ResetData deletes them and
 * runs it again. Texts come from the plist module, and gem texts are put together from the gem's
 * row in the goods module. The avatar methods share picIcons_, which holds a local and a remote
 * date for a player, and they write it to the file after a change.
 */
#include "GameClass/LocalDataModule/LocalDataManage.h"

#include "FormatText.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/AllianceData/LocalAllianceData.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LordData/LocalLordData.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/LocalDataModule/MoreMoneyData/LocalMoreMoneyDataManage.h"
#include "GameClass/LocalDataModule/PlayerKillData/LocalPlayerKillData.h"
#include "GameClass/LocalDataModule/PlistData/LocalPlistData.h"
#include "GameClass/LocalDataModule/RewardData/LocalRewardData.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"
#include "GameClass/LocalDataModule/WorldMapData/LocalWorldMapData.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

using namespace eng;

namespace {

// Stands in both dates of a player who was asked about before any date was known.
constexpr const char* kNoDate = "0000-00-00 00:00:00";
constexpr const char* kLocalDate = "localIcon";
constexpr const char* kRemoteDate = "remoteIcon";

std::string picIconPath() {
  return files::writablePath() + "PlayerIcons.plist";
}

std::string picIconKey(int playerID) {
  return "id" + std::to_string(playerID);
}

// The fold over the comma operator creates and registers the modules in the order of the template
// arguments.
template <class... Modules>
void addModules(BaseManagerFactory& registry) {
  (registry.addManager(new Modules()), ...);
}

// The member pointer selects which of the plist module's texts is read. Without that module the
// answer is an empty text.
std::string plistText(std::string (LocalPlistData::*text)(int, const std::string&) const, int id,
                      const std::string& dictionary) {
  const LocalPlistData* plists = localData<LocalPlistData>();
  return plists ? (plists->*text)(id, dictionary) : "";
}

}  // namespace

void LocalDataManage::InitModule() {
  addModules<LocalMoreMoneyDataManage, LocalWorldMapData, LocalPlayerKillData, LocalTechnicData,
             LocalLordData, LocalVipData, LocalBuildData, LocalAllianceData, LocalEquipData, LocalGoodsData,
             LocalMilitaryData, LocalRewardData, LocalPlistData>(*this);
  initAllManagers();
  InitPicIconDic();
}

void LocalDataManage::ResetData() {
  deleteAllManager();
  // Relations are appended when the tables are read, so without this a second read would double
  // them.
  relations_.clear();
  InitModule();
}

std::string LocalDataManage::GetPropertyName(int id, const std::string& dictionary) {
  return plistText(&LocalPlistData::GetPropertyName, id, dictionary);
}

std::string LocalDataManage::GetPropertyDescribe(int id, const std::string& dictionary) {
  return plistText(&LocalPlistData::GetPropertyDescribe, id, dictionary);
}

std::string LocalDataManage::GetPropertyOther(int id, const std::string& dictionary) {
  return plistText(&LocalPlistData::GetPropertyOther, id, dictionary);
}

std::string LocalDataManage::GetPropertyOutPutName(int id, const std::string& dictionary) {
  return plistText(&LocalPlistData::GetPropertyOutPutName, id, dictionary);
}

std::string LocalDataManage::GetGemName(int gemID) {
  return gemText(gemID, false);
}

std::string LocalDataManage::GetGemDescribe(int gemID) {
  return gemText(gemID, true);
}

std::string LocalDataManage::gemText(int gemID, bool describe) {
  if (!ENG_CHECK(gemID >= 21011 && gemID <= 21049, "宝石id错误")) return "";
  struct Texts {
    int attribute;
    const char *name, *describe, *comment;
  };
  // The entry with attribute 0 ends the search below and must stay last. It also serves a gem
  // without a row, whose attribute reads as 0.
  constexpr Texts kTexts[] = {
      {Property::Attack, "%d级攻击宝石", "增加君主攻击属性%d", "EquipInfoView---%d级攻击宝石 标签"},
      {Property::Defence, "%d级防御宝石", "增加君主防御属性%d", "EquipInfoView---%d级防御宝石 标签"},
      {Property::Intelligence, "%d级智力宝石", "增加君主智力属性%d", "EquipInfoView---%d级智力宝石 标签"},
      {0, "%d级统兵宝石", "增加君主统兵数%d", "EquipInfoView---%d级统兵宝石 标签"},
  };
  const PropertyMap* gem = localData<LocalGoodsData>()->GetAllSingleValue(gemID);
  const Texts* texts = kTexts;
  while (texts->attribute != 0 && texts->attribute != wholeValue(gem, Property::Attribute)) ++texts;
  // The description shows the row's Amount, the name shows the level, which is the id's last
  // digit: 21034 gives 4.
  return describe ? LocalizedFormat(texts->describe, texts->comment, {wholeValue(gem, Property::Amount)})
                  : LocalizedFormat(texts->name, texts->comment, {gemID % 10});
}

// With the ids "2,5251,5202" and the id 5202, the second item matches and all of the relation's
// related ids are appended. `related` isn't cleared, and an id that stands in several matching
// relations is added several times.
void LocalDataManage::isPropertyIDRelateOther(int id, std::vector<int>& related) const {
  for (const GameIDRelateStruct& relation : relations_) {
    for (const std::string& item : countedItems(relation.ids)) {
      if (StringToInteger(item) != id) continue;
      for (const std::string& other : countedItems(relation.related))
        related.push_back(StringToInteger(other));
      // One match is enough; going on would add the same ids again if the id were listed twice.
      break;
    }
  }
}

// Answers true once for each change: the record is brought up to date before the answer, so asking
// again gives false until another remote date arrives.
bool LocalDataManage::IfCanUpgradeFromServerThenWriteLocal(int playerID) {
  if (Dictionary* icon = picIcon(playerID)) {
    const std::string remote = icon->text(kRemoteDate);
    // Nothing is to be fetched when the dates agree or when either of them is absent.
    if (!icon->has(kLocalDate) || !icon->has(kRemoteDate) || icon->text(kLocalDate) == remote) return false;
    icon->set(kLocalDate, remote);
  } else {
    addPicIcon(playerID, kNoDate);
  }
  WriteBackPicIconDicToPlist();
  return true;
}

void LocalDataManage::AddPicIconWithDate(int playerID, const std::string& date) {
  if (Dictionary* icon = picIcon(playerID)) {
    // Only the remote date moves. If it now differs from the local one, the next question about
    // this player is answered with true.
    icon->set(kRemoteDate, date);
  } else {
    addPicIcon(playerID, date);
  }
  WriteBackPicIconDicToPlist();
}

void LocalDataManage::SetLocalAndRemoteDate(int playerID, const std::string& date) {
  // Replaces the whole entry with two equal dates, so the avatar counts as current.
  addPicIcon(playerID, date);
  WriteBackPicIconDicToPlist();
}

Dictionary* LocalDataManage::picIcon(int playerID) const {
  return picIcons_->dictionary(picIconKey(playerID));
}

void LocalDataManage::addPicIcon(int playerID, const std::string& date) {
  Dictionary* icon = Dictionary::create();
  icon->set(kLocalDate, date);
  icon->set(kRemoteDate, date);
  picIcons_->set(picIconKey(playerID), icon);
}

// If the file is absent or can't be loaded, picIcons_ keeps the dictionary it already has, so it
// is never null here.
void LocalDataManage::InitPicIconDic() {
  if (files::exists(picIconPath()))
    if (Dictionary* icons = Dictionary::load(picIconPath())) picIcons_ = icons;
}

void LocalDataManage::WriteBackPicIconDicToPlist() {
  // An empty record isn't saved, which leaves a file that already exists as it is.
  if (picIcons_->count() > 0) picIcons_->save(picIconPath());
}
