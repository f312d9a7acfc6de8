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
  /// Null once it has ended.
  NetPortStr* getSocketByTag(int tag) const;
  void removeSocket(int tag) { sockets_.erase(tag); }
  void clearSockets() { sockets_.clear(); }

  /// Whether the command was taken.
  bool writeCmdIntoWriteBuffer(CommandMessage& command);

  // The received commands that the delegates have not had yet, oldest first.
  void pushCmd(std::unique_ptr<CommandMessage> command) { received_.push_back(std::move(command)); }
  /// Null when there is none.
  std::unique_ptr<CommandMessage> popCmd();
  void clearCmdVector() { received_.clear(); }
  size_t cmdVectorSize() const { return received_.size(); }

 private:
  struct Socket {
    Socket(int tag, const char* host, int port) : host(host), port(port), connection(tag) {}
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
  std::deque<std::unique_ptr<CommandMessage>> received_;
  std::vector<eng::Weak<CmdHandleDelegate>> delegates_;
};
