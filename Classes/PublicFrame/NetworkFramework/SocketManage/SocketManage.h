#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetPortStr.h"

/// What delegates hear of a connection.
enum SocketState {
  kSocketConnected = 1,
  kSocketDisconnected = 2,
  kSocketConnectTimeout = 8,
  kSocketConnectFailed = 9,
};

/// Several connections at once, each known by its tag: a command goes out on the one that its own tag names,
/// and a received one carries the tag of its connection. Packets begin with a 2-byte big-endian size.
class SocketManage : public eng::Object {
 public:
  static SocketManage* Instance();
  static void purgeInstance();

  /// Each pass hands one received command to all delegates.
  void startSchedule(float interval);
  void handleLoop(float);

  void addDelegate(CmdHandleDelegate* delegate);
  void removeDelegate(CmdHandleDelegate* delegate);
  void removeAllDelegates();

  /// Connects, unless the tag is taken; the delegates hear of the outcome. Tag -1 sends no heartbeats.
  void newSocket(const char* host, int port, int tag);
  void removeSocket(int tag) { sockets_.erase(tag); }
  void clearSockets() { sockets_.clear(); }

  /// Whether the command was taken.
  bool writeCmdIntoWriteBuffer(CommandMessage& command);

 private:
  struct Socket {
    Socket(int tag, const char* host, int port) : host(host), port(port), connection(tag, true) {}
    const std::string host;
    const int port;
    NetPortStr connection;
    bool connected = false;
  };

  void handleSocket(int tag);
  void handleCommand();
  void handleSocketsState(const Socket& socket, const char* text, SocketState state);
  template <class Call>
  void updateDelegates(Call call);

  std::map<int, std::shared_ptr<Socket>> sockets_;
  std::deque<NetCmdStr> received_;
  std::vector<eng::Weak<CmdHandleDelegate>> delegates_;
};
