#include "PublicFrame/NetworkFramework/NetCenter/JAVASocketWrapper.h"

#include <gtest/gtest.h>

#include "JavaBridge.h"
#include "JavaCall.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "tests/net/Peer.h"
#include "tests/support/JavaHost.h"

namespace {

class JavaSocket : public testing::Test {
 protected:
  JavaSocket() { center_->setSocketRunningType(2); }
  ~JavaSocket() override { NetCenter::releaseNetCenter(); }
  bool reaches(int state) {
    return waitFor([&] { return center_->getState() == state; }, [] {});
  }

  JavaHost host_;
  NetCenter* center_ = NetCenter::sharedNetCenter();
};

TEST_F(JavaSocket, CarriesCommandsBothWaysOverOneConnectionAfterTheOther) {
  std::vector<int> received;
  center_->setCommandHandler([&](NetCmdStr* record) { received.push_back(record->message->Cmd()); });
  Peer peer;
  for (int connection = 0; connection < 2; ++connection) {
    center_->connectHost("127.0.0.1", peer.port());
    peer.accept();
    ASSERT_TRUE(reaches(kNetConnected));
    CommandMessage message(0x1003);
    message.WriteString("城");
    ASSERT_TRUE(center_->sendCmd(message, true));
    const std::string packet = peer.receivePacket();
    EXPECT_EQ(packet.size(), 8u + 24 + 6);
    peer.send(packet);
    peer.send(packet);
    EXPECT_TRUE(waitFor([&] { return received.size() == 2; }, [&] { center_->handleLoop(0); }));
    received.clear();
    peer.close();
    ASSERT_TRUE(reaches(kNetDisconnected));
  }
  center_->connectHost("127.0.0.1", peer.port());
  peer.accept();
  ASSERT_TRUE(reaches(kNetConnected));
  center_->close();
  EXPECT_TRUE(peer.closed());
}

TEST_F(JavaSocket, APortThatCannotBeOneIsRefused) {
  for (int port : {-1, 70000}) {
    center_->connectHost("127.0.0.1", port);
    EXPECT_TRUE(reaches(kNetDisconnected)) << port;
  }
}

TEST_F(JavaSocket, TakesNoMoreThanTheArrayHolds) {
  struct Listener : SocketListener {
    void socketConnected() override {}
    void socketDisconnected(int) override {}
    void receivedBuf(char* data, int length) override { received.emplace_back(data, length); }
    std::vector<std::string> received;
  } listener;
  JAVASocketWrapper wrapper(listener);
  JavaSocket_setSocketWrapper(&wrapper);
  for (int size : {2, 100, 0, -1})
    callJava("com/zorvi/socket/SocketCenter", "ReceiveMsg", java::Bytes{"abc", 3}, size);
  EXPECT_EQ(listener.received, (std::vector<std::string>{"ab", "abc"}));
}

}  // namespace
