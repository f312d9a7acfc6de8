/*
 * Lets a test write its own table archive and load it through the same singletons as the game. The
 * constructor points the file search at a WritableFolder and starts the singletons anew, pack()
 * then writes the archive, and load() reads it and returns what went to stderr. Tests must pack
 * before they load, and can load again to mimic a further login.
 */
#pragma once

#include <gtest/gtest.h>

#include <map>

#include "GameClass/LocalDataModule/CLocalDataBaseOperator.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/PlistData/CLocalPlistOperator.h"
#include "GameClass/LocalDataModule/AllianceData/AllianceDraw.h"
#include "GameConfig.h"
#include "tests/support/MakeArchive.h"
#include "tests/support/WritableFolder.h"

// Matches do not overlap: "aa" is found once in "aaa", as the search resumes behind each match.
inline int occurrences(const std::string& text, const std::string& part) {
  int count = 0;
  for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + part.size())) ++count;
  return count;
}

/// A fresh registry whose tables come from an archive made here.
class StaticTables : public testing::Test {
 protected:
  using Tables = std::map<std::string, std::string>;  // rows by table name, without the header line

  StaticTables() {
    eng::files::setSearchPaths({folder_.path() + "packed/"});
    folder_.put("packed/GameConfig.txt", "archive-password = secret\n");
    SingleInstance<GameConfig>::destroy();
    LocalDataManage::DestoryIntance();
    AllianceDraw::DestoryIntance();
    LocalDataManage::SharedIntance()->InitModule();
  }
  ~StaticTables() override {
    LocalDataManage::DestoryIntance();
    SingleInstance<GameConfig>::destroy();
  }

  void pack(const std::string& file, const Tables& tables, const char* password = "secret") {
    std::vector<ArchiveEntry> entries;
    for (const auto& [name, rows] : tables) entries.push_back({"csv/" + name + ".csv", "header\n" + rows});
    makeArchive(folder_.put(file, ""), entries, password);
  }

  /// What each login does. Returns what was logged.
  std::string load() {
    testing::internal::CaptureStderr();
    LocalDataManage::SharedIntance()->ResetData();
    CLocalDataBaseOperator().InitModule();
    CLocalPlistOperator().InitModule();
    return testing::internal::GetCapturedStderr();
  }

  const WritableFolder folder_;
};
