#include "GameClass/CGameManageModule.h"
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameConfig.h"
#include "GameLayer/CSceneManage.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "PublicFrame/AsyncSpriteDownload/DownloadFiles.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "engine/graphics/Image.h"
#include "engine/scene/Director.h"
#include "tests/net/WebServer.h"
#include "tests/support/JavaHost.h"
#include "tests/support/MakeArchive.h"
#include "tests/tour/GameTour.h"

using namespace eng;

TEST_P(GameTour, WhatThePlayerSeesOfTheCitySurvivesTheBackground) {
  application::enterBackground();
  application::enterForeground();
  EXPECT_EQ(folder_.content("MapTmpData_0.plist"), "(none)") << "there is no city yet";

  enterCity();
  Node* map = any<ObliqueMap>()->getMainMap();
  map->setScale(1.25f);
  map->setPosition(-70, -30);
  application::enterBackground();
  const auto comeBack = [&] {
    map->setScale(1);
    map->setPosition(0, 0);
    application::enterForeground();
    return map->getScale() == 1.25f && map->getPosition() == Vec2{-70, -30};
  };
  EXPECT_TRUE(comeBack());
  picture("back_from_the_background");

  const std::string file =
      "MapTmpData_" + std::to_string(GeneralDataManage::sharedInstance()->GetPlayID()) + ".plist";
  for (const char* scale : {"0", "-1", "nan", ""}) {
    application::enterBackground();
    folder_.put(file, "<plist><dict><key>mapscale</key><string>" + std::string(scale) +
                          "</string><key>mapposx</key><string>9</string></dict></plist>");
    EXPECT_FALSE(comeBack());
    EXPECT_EQ(map->getScale(), 1) << scale;
    EXPECT_EQ(map->getPositionX(), 0) << scale;
  }
}

TEST_P(GameTour, HoursPassForTheGameAndTheConnectionStays) {
  enterCity();
  const GameDate before = CGamePlayer::SharedIntance()->GetCurGameTime();
  skip(3 * 3600);
  EXPECT_GE((CGamePlayer::SharedIntance()->GetCurGameTime() - before).time(), 3 * 3600);
  EXPECT_NE(order("world").find("\"skipped\": 10800"), std::string::npos);
  EXPECT_EQ(NetCenter::sharedNetCenter()->getState(), kNetConnected);
  EXPECT_FALSE(any<LoadingLayer>(1));
}

TEST_P(GameTour, SettingsAndTheGuestSurviveARestart) {
  const auto play = [this] {
    enterCity();
    return GeneralDataManage::sharedInstance()->GetPlayID();
  };
  const int player = play();
  CGameRecordModule::SharedIntance()->SetGameSetIntValue("Music", 0);
  restart();
  EXPECT_EQ(CGameRecordModule::SharedIntance()->GetGameSetIntValue("Music"), 0);
  EXPECT_EQ(play(), player);
}

TEST_P(GameTour, AfterAnUpdateInThreePackagesANewPictureShows) {
  // A plain red one for the background of the login.
  Image red{640, 960, {}};
  for (int i = 0; i < red.width * red.height; ++i) red.pixels.insert(red.pixels.end(), {255, 0, 0, 255});
  ASSERT_TRUE(red.save(folder_.path() + "red.png"));
  std::filesystem::create_directories(webFolder() + "update_package");
  const auto offer = [this](const char* version, const std::vector<ArchiveEntry>& entries) {
    makeArchive(webFolder() + "update_package/Update" + version + ".zip", entries);
  };
  offer("1.1", {{"Default@2x.png", "soon replaced"}});
  offer("1.2", {{"news.txt", "news"}});
  offer("1.3", {{"Default@2x.png", folder_.content("red.png")}});

  const auto showsRed = [this] {
    run(1);
    Image window;
    EXPECT_TRUE(application::saveScreenshot(folder_.path() + "window.png"));
    EXPECT_TRUE(window.load(folder_.path() + "window.png"));
    const uint8_t* leftMiddle = &window.pixels[size_t(window.height / 2) * window.width * 4];
    return leftMiddle[0] > 250 && leftMiddle[1] < 5;
  };
  EXPECT_FALSE(showsRed());
  enterCity();
  CGameManageModule::SharedIntance()->GotoScene(kSceneLogin);
  EXPECT_TRUE(showsRed());
  picture("updated");
}

TEST_P(GameTour, AnUpdateThatTricklesIsGivenUpAndTriedAgain) {
  std::filesystem::create_directories(webFolder() + "update_package");
  makeArchive(webFolder() + "update_package/Update1.1.zip", {{"news.txt", "news"}});
  // A slow line before the web host.
  const std::string host = GameConfig::shared().webHost();
  std::atomic<bool> trickles = true;
  WebServer line;
  line.Get(".*", [&](const httplib::Request& request, httplib::Response& reply) {
    if (trickles && request.path.ends_with(".zip")) {
      return reply.set_content_provider(100000, "application/zip",
                                        [](size_t, size_t, httplib::DataSink& sink) {
                                          std::this_thread::sleep_for(std::chrono::milliseconds(100));
                                          return sink.write("drop", 4);
                                        });
    }
    const auto answer = httplib::Client("http://" + host).Get(request.target);
    reply.status = answer ? answer->status : 500;
    if (answer) reply.body = answer->body;
  });
  line.start();
  folder_.put("GameConfig.txt", folder_.content("GameConfig.txt") +
                                    "\nweb-host = 127.0.0.1:" + std::to_string(line.port) + "\n");
  SingleInstance<GameConfig>::destroy();
  DownloadFiles::stallSeconds = 2;
  run(1);
  tap(any<MenuItemButton>());
  see("下载更新包失败", 30);
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  trickles = false;
  enterCity();
  EXPECT_EQ(folder_.content("news.txt"), "news");
  DownloadFiles::stallSeconds = 30;
}

/// The game inside the Java host of a store with accounts of its own.
class StoreTour : public GameTour {
 protected:
  JavaHost host_{"store-type = 103\nuser-id = store-player-7"};
};
INSTANTIATE_TEST_SUITE_P(Window, StoreTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

TEST_P(StoreTour, ALoginAtTheStoreIsOneAtTheGame) {
  enterCity();
  EXPECT_EQ(CGameRecordModule::SharedIntance()->GetLastLoginPlayerID(6, 1, "store-player-7"),
            GeneralDataManage::sharedInstance()->GetPlayID());
}

TEST_P(StoreTour, AVersionsNameMayHoldAnything) {
  host_.set("store-type = 103\nuser-id = store-player-7\nversion = 2.0 beta & more");
  order("world", R"({"web": {"checkVersion": "999"}})");
  restart();
  see("服务器正在维护,请稍后登录");
}

TEST_P(StoreTour, TheHostsSocketCarriesTheWholeLogin) {
  NetCenter::sharedNetCenter()->setSocketRunningType(2);
  enterCity();
}
