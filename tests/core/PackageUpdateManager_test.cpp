/*
 * Runs the resource update against a web server on this machine, which names a version and hands
 * out the packages a test has put into its folder. The manager compares that version with the
 * stored one, fetches and unpacks what lies between, and stores the new version at the end.
 * Success shows in a call to the listener, failure in the loading screen going away, and the tests
 * wait for whichever comes first. The version, the web host and the archives live in a writable
 * folder made for each test.
 */
#include "GameClass/PackageUpdateManager.h"

#include <gmock/gmock.h>

#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameConfig.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "tests/net/Peer.h"
#include "tests/net/WebServer.h"
#include "tests/support/MakeArchive.h"
#include "tests/support/Stage.h"
#include "tests/support/WritableFolder.h"

using namespace eng;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Listener : Object, PackageUpdateDelegate {
  void UpdateResourceComplete() override { ++calls; }
  int calls = 0;
};

/// A web host, and a game whose resources have version 1.0.
class Update : public Stage {
 protected:
  Update() {
    // version_ and status_ are read when a request comes, so a test can change them between two
    // updates.
    web_.Get("/hidden/vrelphp/checkResourceVersion.php",
             [this](const httplib::Request&, httplib::Response& reply) {
               reply.set_content(version_, "text/plain");
               reply.status = status_;
             });
    web_.Get("/hidden/update_package/(.*)",
             [this](const httplib::Request& request, httplib::Response& reply) {
               // Noted before the file is looked for, so a package that is missing still counts as
               // asked for.
               fetched_.push_back(request.matches[1]);
               // The folder answers "(none)" for a file that isn't there, which becomes a 404.
               const std::string package = folder_.content("web/" + fetched_.back());
               package == "(none)" ? void(reply.status = 404) : reply.set_content(package, "application/zip");
             });
    web_.start();
    // Written after the start, because the port is known only then. The old GameConfig is
    // destroyed below so that the next use reads this host.
    folder_.put("GameConfig.txt", "hidden-path = hidden\nweb-host = 127.0.0.1:" + std::to_string(web_.port));
    // Creates the web folder, into which offer writes its archives.
    folder_.put("web/none", "");
    SingleInstance<GameConfig>::destroy();
    CGameRecordModule::SharedIntance()->InitModule();
    setVersion(1, 0);
    manager_->SetDelegate(listener_.get());
    // Has to be there before an update, since update takes a missing loading screen for a failure.
    scene()->addChild(LoadingLayer::create(), 10, LoadingLayer::kTag);
  }
  ~Update() override {
    DownloadFiles::FreeInstance();
    CGameRecordModule::DestoryIntance();
    SingleInstance<GameConfig>::destroy();
  }

  // The version is kept as two whole numbers: 1.3 is 1 and 3.
  static void setVersion(int whole, int tenths) {
    const Ref<Dictionary> version = new Dictionary();
    CGameRecordModule::DictAddIntObject("VersionPoint", whole, version);
    CGameRecordModule::DictAddIntObject("VersionPointDot", tenths, version);
    CGameRecordModule::SharedIntance()->SavePackageVersion(version);
  }
  static std::string storedVersion() {
    const Dictionary* version = CGameRecordModule::SharedIntance()->GetPackageVersion();
    return version->text("VersionPoint") + "." + version->text("VersionPointDot");
  }
  void offer(const std::string& package, const std::vector<ArchiveEntry>& entries) {
    makeArchive(folder_.path() + "web/" + package, entries);
  }

  /// Until the listener was told, or the loading screen went for a message.
  void update() {
    // Returns at once if calls is already above 0 or no loading screen is up, so a second update
    // in a test needs both put right first.
    manager_->RequestUpdateResource();
    EXPECT_TRUE(
        waitFor([this] { return listener_->calls > 0 || !LoadingLayer::current(); }, [] { frame(0.25f); }));
  }

  const WritableFolder folder_;
  WebServer web_;
  // Three steps above the stored 1.0, so 1.1, 1.2 and 1.3 are missing unless a test says
  // otherwise.
  std::string version_ = "1.3";
  int status_ = 200;
  std::vector<std::string> fetched_;
  const Ref<Listener> listener_ = new Listener();
  PackageUpdateManager* manager_ = PackageUpdateManager::SharedInstance();
};

TEST_F(Update, FetchesAndUnpacksEachMissingPackageInTurn) {
  offer("Update1.1.zip", {{"a.txt", "1"}, {"b/b.txt", "1"}});
  // Brings a newer a.txt and three files that an update must not overwrite or add.
  offer("Update1.2.zip", {{"a.txt", "2"},
                          {"LocalPlists_General/GameSetting.xml", "x"},
                          {"Password.key", "x"},
                          {"GameConfig.txt", "x"}});
  offer("Update1.3.zip", {{"c.txt", "3"}});
  update();
  EXPECT_THAT(fetched_, ElementsAre("Update1.1.zip", "Update1.2.zip", "Update1.3.zip"));
  // a.txt holds 2 because 1.2 was unpacked after 1.1; b.txt holds 1 and c.txt 3. Another order
  // would give another number.
  EXPECT_EQ(folder_.content("a.txt") + folder_.content("b/b.txt") + folder_.content("c.txt"), "213");
  EXPECT_EQ(folder_.content("LocalPlists_General/GameSetting.xml"), "(none)") << "what is the player's stays";
  EXPECT_EQ(folder_.content("Password.key"), "(none)");
  EXPECT_NE(folder_.content("GameConfig.txt"), "x") << "the next start would ask another host";
  EXPECT_EQ(folder_.content("Update1.3.zip"), "(none)");
  EXPECT_EQ(storedVersion(), "1.3");
  EXPECT_EQ(listener_->calls, 1);
  EXPECT_FALSE(bIsUpdating);
}

TEST_F(Update, AVersionThatNeedsNoPackageLetsTheLoginGoOn) {
  // An older version such as 0.9 is stored without a download. Text that is no number, values out
  // of range and a reply with status 404 leave 1.0 in place, and the login still goes on.
  const struct {
    const char* version;
    int status;
    const char* stored;
  } cases[] = {{"1.0", 200, "1.0"},  {"0.9", 200, "0.9"},    {"", 200, "1.0"},    {"no number", 200, "1.0"},
               {"-2.0", 200, "1.0"}, {"1000.0", 200, "1.0"}, {"nan", 200, "1.0"}, {"1.3", 404, "1.0"}};
  for (const auto& [version, status, stored] : cases) {
    // The 0.9 case changes the stored version, so each case starts again from 1.0.
    setVersion(1, 0);
    version_ = version;
    status_ = status;
    listener_->calls = 0;
    update();
    EXPECT_THAT(fetched_, IsEmpty()) << version;
    EXPECT_EQ(storedVersion(), stored) << version;
    EXPECT_EQ(listener_->calls, 1) << version;
  }
}

TEST_F(Update, AFullFolderEndsTheLoginUntilThereIsRoom) {
  // Gives the game a version 1.3 to fall back on when the folder has no PackageVersion.xml of its
  // own. It equals the server's, so only storing it can fail.
  folder_.put("LocalPlists_General/PackageVersion.xml",
              "<Root><VersionPoint>1</VersionPoint><VersionPointDot>3</VersionPointDot></Root>");
  const std::string file = folder_.path() + "PackageVersion.xml";
  // The file must go first, as a directory can't be created under a name that is taken.
  std::filesystem::remove(file);
  std::filesystem::create_directory(file);  // so it can't be written
  // A new instance has to read the version again; the old one would still hold 1.0.
  CGameRecordModule::DestoryIntance();
  CGameRecordModule::SharedIntance()->InitModule();
  update();
  EXPECT_EQ(listener_->calls, 0);
  std::filesystem::remove(file);
  // The failed attempt took the loading screen away, so the next needs a new one.
  scene()->addChild(LoadingLayer::create(), 10, LoadingLayer::kTag);
  update();
  EXPECT_EQ(listener_->calls, 1);
  EXPECT_THAT(fetched_, IsEmpty()) << "nothing is missing";
}

TEST_F(Update, AFailureEndsTheLogin) {
  offer("Update1.1.zip", {{"a.txt", "1"}});
  update();
  // 1.3 isn't asked for, because each package builds on the one before.
  EXPECT_THAT(fetched_, ElementsAre("Update1.1.zip", "Update1.2.zip")) << "the second is missing";
  EXPECT_EQ(LoadingLayer::current(), nullptr);
  EXPECT_EQ(listener_->calls, 0);
  EXPECT_EQ(storedVersion(), "1.0") << "so that the next login starts over";
  EXPECT_FALSE(bIsUpdating);

  // The entry's path leads out of the folder. The package must be refused as a whole, with nothing
  // written outside and the archive deleted.
  offer("Update1.1.zip", {{"../outside.txt", "1"}});
  scene()->addChild(LoadingLayer::create(), 10, LoadingLayer::kTag);
  // The stored version is still 1.0, so the update begins with 1.1 again, and the list must show
  // only this attempt.
  fetched_.clear();
  update();
  EXPECT_THAT(fetched_, ElementsAre("Update1.1.zip"));
  EXPECT_EQ(listener_->calls, 0);
  EXPECT_FALSE(std::filesystem::exists(folder_.path() + "../outside.txt"));
  EXPECT_EQ(folder_.content("Update1.1.zip"), "(none)") << "it would only take up room";
}

}  // namespace
