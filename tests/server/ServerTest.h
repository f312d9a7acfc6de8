#pragma once

#include <gtest/gtest.h>

#include <chrono>

#include "PublicFrame/NetworkFramework/NetCenter/CommandPackage.h"
#include "RC4Encrypt.h"
#include "server/Inhabitants.h"
#include "server/StandIn.h"
#include "tests/net/Bytes.h"
#include "tests/net/Peer.h"
#include "tests/support/BuildFolder.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

/// A client that speaks the protocol by itself.
class TestClient : public Wire {
 public:
  explicit TestClient(int port) { connected(std::make_unique<TCPClientSocket>(IPAddress(), port)); }

  template <class... Fields>
  void tell(uint16_t group, uint16_t action, const Fields&... fields) {
    CommandMessage command(group);
    command.PutAction(action).SetTargetID(player);
    (write(command, fields), ...);
    command.AddCheckSum();
    CommandPackage packet;
    packet.Push(command);
    send({packet.DataBytes(), packet.DataSize()});
  }
  /// The next command that is no heartbeat, and no news of a finished quest unless the test is about them.
  CommandMessage next() {
    CommandMessage command;
    const auto isNews = [&] { return command.Cmd() == 0x100d && command.Action() == 9; };
    do {
      const std::string packet = receivePacket();
      command.Copy(packet.data() + CommandPackage::kHeaderSize, packet.size() - CommandPackage::kHeaderSize);
    } while (command.Cmd() == 0 || (isNews() && !hearsQuests));
    return command;
  }
  template <class... Fields>
  CommandMessage ask(uint16_t group, uint16_t action, const Fields&... fields) {
    tell(group, action, fields...);
    CommandMessage answer = next();
    EXPECT_EQ(answer.Cmd(), group);
    EXPECT_EQ(answer.Action(), action + 1);
    return answer;
  }

  /// What the server answers to an account command.
  Login account(uint16_t group, int type, const std::string& name = "", const std::string& password = "",
                int playerID = 0, uint16_t action = 1) {
    Login login;
    login.set_logintype(type);
    login.set_playerid(playerID);
    login.set_username(name);
    login.set_strpassword(*RC4Encrypt::Encrypt(password));
    CommandMessage answer = ask(group, action, login);
    EXPECT_TRUE(ReadLogin(answer, login));
    return login;
  }
  /// The whole login of a guest; 0 makes a new player.
  void enter(int playerID = 0) { check(account(0x1001, server::Account::Guest, "", "", playerID)); }
  void check(const Login& login) {
    ASSERT_EQ(ask(0x1004, 1, login.playerid(), login.key()).ReadByte(), 1);
    player = login.playerid();
  }

  int player = 0;
  bool hearsQuests = false;
};

/// The whole server, in this process.
class ServerTest : public testing::Test {
 protected:
  ServerTest() {
    server::loadTables();
    start();
  }
  /// With nobody else in it, so that nobody disturbs a test, or with its inhabitants.
  void start(server::WebHost::Options web = {}, bool inhabited = false) {
    server.reset();
    std::string text;
    EXPECT_TRUE(eng::files::read(buildFolder() + "server/world/start.json", text));
    server::World world = server::World::read(text);
    if (inhabited) server::populate(world);
    server = std::make_unique<server::StandIn>(std::move(world), 0, std::move(web));
  }
  TestClient client() { return TestClient(server->game().port()); }

  const WritableFolder folder;
  const PackedResources resources;
  std::unique_ptr<server::StandIn> server;
};
