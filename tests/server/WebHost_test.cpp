#include "server/WebHost.h"

#include <filesystem>

#include "GameConfig.h"
#include "ServerTest.h"

namespace {

struct WebHostTest : ServerTest {
  std::string get(const std::string& path) {
    httplib::Client web("127.0.0.1", server->web().port());
    const auto answer = web.Get(path);
    if (!answer) return "(no answer)";
    return answer->status == 200 ? answer->body : std::to_string(answer->status);
  }
  /// Below the hidden folder, with the doubled slashes of clients.
  std::string page(const std::string& name) {
    return get("//" + GameConfig::shared().url(name, "host").substr(12));
  }
};

}  // namespace

TEST_F(WebHostTest, AnswersWhatAClientAsksBeforeItsLogin) {
  EXPECT_EQ(page("vrelphp//checkVersion.php?gameVersion=1.0&gameVersionType=102"), "0");
  EXPECT_EQ(page("vrelphp/show.php?gameVersionType=102"), "0_0");
  const std::string list = page("vrelphp/server_list.php");
  EXPECT_NE(list.find("\"Port\":" + std::to_string(server->game().port())), std::string::npos);
  EXPECT_NE(list.find("\"Web\":\"127.0.0.1:" + std::to_string(server->web().port())), std::string::npos);
  EXPECT_EQ(get("/vrelphp/show.php"), "404") << "only below the hidden folder";
}

TEST_F(WebHostTest, ServesTheRankings) {
  EXPECT_TRUE(page("vrelphp/rank/index.php?p=1&t=5&id=1000001").starts_with(R"({"data":[)"));
  for (const char* board : {"6", "-1", "99999999999"})
    EXPECT_EQ(page(std::string("vrelphp/rank/index.php?t=") + board), "404") << board;
}

TEST_F(WebHostTest, ServesPackagesAndAvatars) {
  EXPECT_EQ(page("vrelphp/checkResourceVersion.php"), "1.0");
  folder.put("web/update_package/Update1.1.zip", "first");
  folder.put("web/update_package/Update1.2.zip", "second");
  folder.put("web/update_package/Update1.4.zip", "behind a gap");
  folder.put("web/vrel_avatar/GAvatar1000001.png", "picture");
  folder.put("web/secret.txt", "secret");
  start({.folder = folder.path() + "web"});
  EXPECT_EQ(page("vrelphp/checkResourceVersion.php"), "1.2");
  EXPECT_EQ(page("update_package/Update1.2.zip"), "second");
  EXPECT_EQ(get("//vrel_avatar//GAvatar1000001.png"), "picture");
  EXPECT_EQ(page("update_package/Update1.3.zip"), "404");
  EXPECT_EQ(page("update_package/../secret.txt"), "404");
  EXPECT_EQ(get("/vrel_avatar/%2e%2e/secret.txt"), "404");
  EXPECT_EQ(get("/" + std::string(8000, 'a')), "404");
}

TEST_F(WebHostTest, ReportedPaymentsAreCredited) {
  TestClient wire = client();
  wire.enter();
  const std::string player = std::to_string(wire.player);
  const auto diamonds = [&] {
    return server->game().use([&](server::World& world) { return world.player(wire.player)->city[5006]; });
  };
  const double before = diamonds();
  EXPECT_EQ(get("/store/paid?player=" + player + "&offer=4&payment=a"), "credited");
  CommandMessage push = wire.next();
  EXPECT_EQ(push.Cmd(), 0x1017);
  EXPECT_EQ(push.Action(), 6);
  EXPECT_EQ(push.ReadByte(), 1);
  EXPECT_EQ(push.ReadInt(), 4);
  EXPECT_EQ(push.ReadInt(), 1400) << "the table's 1280 and a bonus";
  EXPECT_EQ(diamonds(), before + 1400);

  EXPECT_EQ(get("/store/paid?player=" + player + "&offer=4&payment=a"), "credited") << "told again";
  TestClient other = client();
  other.enter();
  EXPECT_EQ(get("/store/paid?player=" + std::to_string(other.player) + "&offer=4&payment=a"), "404")
      << "another has paid it";
  EXPECT_EQ(diamonds(), before + 1400);
  server->game().use([](server::World& world) {
    world.offers.push_back({7, server::Offer::DiamondsForGold});
  });
  for (const char* offer : {"77", "7"}) {
    EXPECT_EQ(get("/store/paid?player=" + player + "&offer=" + offer + "&payment=b"), "404");
    EXPECT_EQ(wire.next().ReadByte(), 0);
  }
  EXPECT_EQ(get("/store/paid?player=5&offer=1&payment=b"), "404");
  for (const std::string& number : {std::string(), std::string("%ff"), std::string(65, 'b')})
    EXPECT_EQ(get("/store/paid?player=" + player + "&offer=1&payment=" + number), "404") << number;
  EXPECT_EQ(diamonds(), before + 1400);
}
