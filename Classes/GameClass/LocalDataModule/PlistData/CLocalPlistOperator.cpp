/*
 * Loads the dictionaries into LocalPlistData, each under the name by which look-ups ask for it.
 */
#include "GameClass/LocalDataModule/PlistData/CLocalPlistOperator.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/PlistData/LocalPlistData.h"

void CLocalPlistOperator::InitModule() {
  // Pairs of name and file. The two differ for "TalentDesc", which comes from Country.plist.
  constexpr const char* kDictionaries[][2] = {
      {"EquipDescribe", "LocalPlists/EquipDescribe.plist"},
      {"GameIDName", "LocalPlists/GameIDName.plist"},
      {"Monster", "LocalPlists/Monster.plist"},
      {"TalentDesc", "LocalPlists/Country.plist"},
      {"Tools", "LocalPlists/Tools.plist"},
  };
  // A file that gives no dictionary is passed over, and its name stays unregistered.
  for (const auto& [name, file] : kDictionaries)
    if (eng::Dictionary* dictionary = eng::Dictionary::load(file))
      localData<LocalPlistData>()->SetPlistDictionary(name, dictionary);
}
