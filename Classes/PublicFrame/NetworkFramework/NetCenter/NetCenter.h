#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "PublicFrame/NetworkFramework/NetCenter/NetPortStr.h"
#include "engine/base/Object.h"

/// The connections to servers that speak the command protocol; the game opens one. Everything is called on
/// the main thread, which also gets the received commands.
class NetCenter : public eng::Object {
 public:
  /// Gets each received command in the order of arrival. The record is gone after the call.
  using CommandHandler = std::function<void(NetCmdStr*)>;

  static NetCenter* sharedNetCenter();
  static void releaseNetCenter();
  static constexpr float kLoopSeconds = 0.25f;
  /// From now on received commands are handed on, and idle connections kept alive, at this interval; 0: in
  /// every frame, for where one answer leads to the next request.
  void startNetCenter(float interval = kLoopSeconds);
  void stopNetCenter();
  void setCommandHandler(CommandHandler handler) { handler_ = std::move(handler); }

  /// Who carries the connections opened from now on: 1 a thread of our own (the default), 2 or 0 the Java
  /// host.
  void setSocketRunningType(int type) { carriedByJava_ = type != 1; }

  // The connection to the game server.
  void connectHost(const char* host, int port) { connectNetPort(0, false, host, port); }
  void close() { closeNetPort(0); }
  /// A `NetPortState`.
  int getState() { return getNPState(0); }
  /// Whether the command was taken; only then an answer can come.
  bool sendCmd(CommandMessage& message, bool checksum) { return sendCmdToNetPort(0, message, checksum); }

  // Any connection, by its type.
  void connectNetPort(int type, bool useTX, const char* host, int port);
  void closeNetPort(int type);
  int getNPState(int type);
  bool sendCmdToNetPort(int type, CommandMessage& message, bool checksum);
  /// Null when there never was one.
  NetPortStr* findNPofType(int type);

  void handleLoop(float);

 private:
  std::vector<std::unique_ptr<NetPortStr>> ports_;  // only ever grows
  CommandHandler handler_;
  bool carriedByJava_ = false;
};
