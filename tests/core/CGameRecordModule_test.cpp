#include "GameClass/GameRecordModule/CGameRecordModule.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include <chrono>
#include <thread>

#include "GameClass/GameRecordModule/PasswordProtection.h"
#include "GameFunction.h"
#include "MarketAPI.h"
#include "engine/base/Files.h"
#include "tests/support/WritableFolder.h"

using namespace eng;
using testing::HasSubstr;
using testing::Not;

namespace {

class Records : public testing::Test {
 protected:
  Records() {
    files::setSearchPaths({folder_.path() + "packed"});
    folder_.put("packed/LocalPlists/LoginType.plist",
                "<plist><dict><key>102</key><dict>"
                "<key>0</key><dict><key>ID</key><string>6</string></dict>"
                "<key>1</key><dict><key>ID</key><string>3</string></dict></dict></dict></plist>");
    folder_.put("packed/LocalPlists_General/GameSetting.xml", "<Root><Music>1</Music></Root>");
    folder_.put("packed/LocalPlists_General/PackageVersion.xml",
                "<Root><VersionPoint>1</VersionPoint><VersionPointDot>2</VersionPointDot></Root>");
    restart();
  }
  ~Records() override {
    CGameRecordModule::DestoryIntance();
    SingleInstance<MarketAPI>::destroy();
  }

  void restart() {
    CGameRecordModule::DestoryIntance();
    SingleInstance<MarketAPI>::destroy();
    records()->InitModule();
  }
  static CGameRecordModule* records() { return CGameRecordModule::SharedIntance(); }

  void logIn(int type, int server, const std::string& name, const std::string& password) {
    const Ref<Dictionary> login = new Dictionary();
    CGameRecordModule::DictAddIntObject("LoginType", type, login);
    CGameRecordModule::DictAddIntObject("LoginServer", server, login);
    if (type == 3) login->set("UserName", name);
    if (type == 3) login->set("Password", password);
    records()->SaveGameSettingInfo(login);
  }

  WritableFolder folder_;
};

TEST_F(Records, SettingsSurviveARestart) {
  EXPECT_EQ(records()->GetGameSetIntValue("Music"), 1);
  EXPECT_EQ(records()->GetGameSetIntValue("SoundEffect"), 0);
  EXPECT_EQ(records()->GetGameSetIntValue("LoginType"), 6) << "the first that the store offers";
  records()->SetGameSetIntValue("SoundEffect", 1);
  records()->SetGameSetIntValue("LoginType", 3);
  records()->SetGameSetIntValue("LoginServer", 7);
  restart();
  EXPECT_EQ(records()->GetGameSetIntValue("SoundEffect"), 1);
  EXPECT_EQ(records()->GetGameSetIntValue("LoginType"), 3);
  EXPECT_EQ(SRV_ID, 7);
}

TEST_F(Records, PasswordIsKeptProtectedAndOnlyWhenWanted) {
  records()->SetGameSetIntValue("RememberPassword", 1);
  logIn(3, 1, "ann@example.org", "geheim  99");
  EXPECT_EQ(records()->GetGameSetStringValue("Password"), "geheim  99");
  EXPECT_THAT(folder_.content("GameSetting.xml"), Not(HasSubstr("geheim")));
  struct stat info;
  ASSERT_EQ(stat((folder_.path() + "Password.key").c_str(), &info), 0);
  EXPECT_EQ(info.st_mode & 0777, 0600u);

  logIn(6, 1, "", "");
  restart();
  EXPECT_EQ(records()->GetGameSetStringValue("UserName"), "ann@example.org") << "a guest's login keeps it";
  EXPECT_EQ(records()->GetGameSetStringValue("Password"), "geheim  99");

  records()->SetGameSetIntValue("RememberPassword", 0);
  logIn(3, 1, "ann@example.org", "geheim  99");
  restart();
  EXPECT_EQ(records()->GetGameSetStringValue("Password"), "");
  EXPECT_THAT(folder_.content("GameSetting.xml"), Not(HasSubstr("protected:")));
}

TEST_F(Records, ReadsOldPasswordsButNoForeignOnes) {
  folder_.put("GameSetting.xml", "<Root><Password>clear</Password></Root>");
  restart();
  EXPECT_EQ(records()->GetGameSetStringValue("Password"), "clear");

  const std::string first = PasswordProtection::protect("secret");
  EXPECT_NE(first, PasswordProtection::protect("secret"));
  EXPECT_EQ(PasswordProtection::reveal(first), "secret");
  std::string altered = first;
  altered.back() = altered.back() == '0' ? '1' : '0';
  EXPECT_EQ(PasswordProtection::reveal(altered), "");
  EXPECT_EQ(PasswordProtection::reveal("protected:12xy"), "");
  std::remove((folder_.path() + "Password.key").c_str());
  EXPECT_EQ(PasswordProtection::reveal(first), "");
}

TEST_F(Records, FindsThePlayerOfAnEarlierLogin) {
  records()->SaveLoginInfoSetInfo(0, 1, "Ann", 11);
  records()->SaveLoginInfoSetInfo(0, 1, "Bo", 12);
  records()->SaveLoginInfoSetInfo(0, 2, "Ann", 13);
  records()->SaveLoginInfoSetInfo(0, 1, "Ann", 14);
  restart();
  EXPECT_EQ(records()->GetLastLoginPlayerID(0, 1, "Ann"), 14);
  EXPECT_EQ(records()->GetLastLoginPlayerID(0, 1, "Bo"), 12);
  EXPECT_EQ(records()->GetLastLoginPlayerID(0, 2, "Ann"), 13);
  EXPECT_EQ(records()->GetLastLoginPlayerID(0, 1, "Cy"), 0);
  EXPECT_EQ(records()->GetLastLoginPlayerID(3, 1, "Ann"), 0);
}

TEST_F(Records, ServerList) {
  const auto ids = [] {
    std::vector<int> ids;
    for (int i = 0; i < records()->GetServerCount(); ++i)
      ids.push_back(records()->GetServerIntByIndex(i, "ServerID"));
    return ids;
  };
  ASSERT_TRUE(records()->OpenServerListXML());
  for (int id : {5, 2, 150}) {
    records()->SaveServerListInfo(id, "10.0.0.1", "城" + std::to_string(id), 9300, 1, "10.0.0.1:80", id == 2);
  }
  records()->SaveServerListToXML();
  EXPECT_EQ(ids(), (std::vector{5, 2, 150}));
  EXPECT_EQ(records()->GetServerInfoByIndex(-1), nullptr);
  EXPECT_EQ(records()->GetServerInfoByIndex(3), nullptr);

  restart();
  EXPECT_EQ(ids(), (std::vector{2, 5}));
  EXPECT_EQ(records()->GetServerStringByServerID(5, "ServerName"), "城5");
  EXPECT_EQ(records()->GetServerIntByServerID(2, "isNew"), 1);
  EXPECT_EQ(records()->GetServerIntByServerID(7, "ServerPort"), 0);

  records()->OpenServerListXML();
  records()->SaveServerListInfo(1, "10.0.0.1", "one", 9300, 1, "", 0);
  records()->SaveServerListToXML();
  restart();
  EXPECT_EQ(ids(), std::vector{1});
}

TEST_F(Records, PackageVersion) {
  const auto version = [] {
    const Dictionary* version = records()->GetPackageVersion();
    return version->number("VersionPoint") * 10 + version->number("VersionPointDot");
  };
  EXPECT_EQ(version(), 12);
  const Ref<Dictionary> next = new Dictionary();
  CGameRecordModule::DictAddIntObject("VersionPoint", 1, next);
  CGameRecordModule::DictAddIntObject("VersionPointDot", 4, next);
  records()->SavePackageVersion(next);
  EXPECT_EQ(version(), 14);
  restart();
  EXPECT_EQ(version(), 14);
  folder_.put("PackageVersion.xml", "<Root/>");
  restart();
  EXPECT_EQ(version(), 12) << "the version that the resources shipped with";
  std::this_thread::sleep_for(std::chrono::milliseconds(20));  // file times have steps
  folder_.put("packed/LocalPlists_General/PackageVersion.xml", "<Root><VersionPoint>2</VersionPoint></Root>");
  restart();
  EXPECT_EQ(version(), 20) << "a newer game was installed";
}

TEST(Dictionaries, KeepDoublesExactly) {
  const Ref<Dictionary> dictionary = new Dictionary();
  EXPECT_EQ(CGameRecordModule::GetDictDoubleValue("x", dictionary), 0);
  for (const double value : {0.1, -1.0 / 3, 1e-300, 5e15}) {
    CGameRecordModule::DictAddDoubleObject("x", value, dictionary);
    EXPECT_EQ(CGameRecordModule::GetDictDoubleValue("x", dictionary), value);
  }
}

}  // namespace
