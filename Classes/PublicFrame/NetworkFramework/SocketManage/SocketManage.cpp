#include "PublicFrame/NetworkFramework/SocketManage/SocketManage.h"

#include <algorithm>
#include <utility>

#include "PublicFrame/NetworkFramework/NetCenter/CPPSocketWrapper.h"
#include "PublicFrame/NetworkFramework/Socket/SocketException.h"
#include "SingleInstance.h"
#include "engine/base/Scheduler.h"

static constexpr int kSocketHeartbeatSeconds = 6;

SocketManage* SocketManage::Instance() {
  return SingleInstance<SocketManage>::get();
}
void SocketManage::purgeInstance() {
  SingleInstance<SocketManage>::destroy();
}

void SocketManage::startSchedule(float interval) {
  eng::Scheduler::shared()->schedule(eng::call(this, &SocketManage::handleLoop), interval);
}

void SocketManage::handleLoop(float) {
  std::vector<int> tags;  // delegates may add and remove sockets
  for (const auto& [tag, socket] : sockets_) tags.push_back(tag);
  for (const int tag : tags) handleSocket(tag);
  handleCommand();
}

void SocketManage::handleSocket(int tag) {
  const auto found = sockets_.find(tag);
  if (found == sockets_.end()) return;
  const std::shared_ptr<Socket> socket = found->second;
  NetPortStr& connection = socket->connection;
  const int state = connection.state();
  for (NetCmdStr& record : connection.takeReceived()) {
    record.message->setTag(tag);
    pushCmd(std::move(record.message));
  }
  if (state == kNetDisconnected) {
    sockets_.erase(found);
    if (socket->connected) {
      handleSocketsState(*socket, "socket disconnected", kSocketDisconnected);
    } else {
      const SocketException reason(static_cast<SocketException::ErrorCodes>(connection.endReason()));
      const bool timeout = reason.code() == SocketException::kConnectTimeout;
      handleSocketsState(*socket, reason.what(), timeout ? kSocketConnectTimeout : kSocketConnectFailed);
    }
  } else if (state == kNetConnected) {
    if (tag != -1 && connection.sendSilence() > kSocketHeartbeatSeconds) {
      CommandMessage heartbeat;
      connection.send(heartbeat, true);
    }
    connection.flush();
    if (!std::exchange(socket->connected, true)) {
      handleSocketsState(*socket, "socket connected", kSocketConnected);
    }
  }
}

std::unique_ptr<CommandMessage> SocketManage::popCmd() {
  if (received_.empty()) return nullptr;
  auto command = std::move(received_.front());
  received_.pop_front();
  return command;
}

void SocketManage::handleCommand() {
  const auto command = popCmd();
  if (command) updateDelegates([&](CmdHandleDelegate& delegate) { delegate.cmdHandle(command.get()); });
}

void SocketManage::handleSocketsState(const Socket& socket, const char* text, SocketState state) {
  updateDelegates([&](CmdHandleDelegate& delegate) {
    delegate.notifySocketState(socket.host.c_str(), socket.port, socket.connection.type(), text, state);
  });
}

template <class Call>
void SocketManage::updateDelegates(Call call) {
  for (size_t i = 0; i < delegates_.size(); ++i) {
    if (const eng::Ref<CmdHandleDelegate> delegate = delegates_[i].get()) call(*delegate);
  }
  std::erase_if(delegates_, [](const auto& delegate) { return !delegate; });
}

void SocketManage::addDelegate(CmdHandleDelegate* delegate) {
  if (std::find(delegates_.begin(), delegates_.end(), delegate) == delegates_.end()) {
    delegates_.push_back(delegate);
  }
}

void SocketManage::removeDelegate(CmdHandleDelegate* delegate) {
  // Its place stays for now: the delegates may be walked at this moment.
  std::replace(delegates_.begin(), delegates_.end(), eng::Weak(delegate), eng::Weak<CmdHandleDelegate>());
}

void SocketManage::removeAllDelegates() {
  for (auto& delegate : delegates_) delegate = nullptr;
}

void SocketManage::newSocket(const char* host, int port, int tag) {
  auto& socket = sockets_[tag];
  if (socket) return;
  socket = std::make_shared<Socket>(tag, host, port);
  socket->connection.connect(std::make_unique<CPPSocketWrapper>(socket->connection), true, host, port);
}

NetPortStr* SocketManage::getSocketByTag(int tag) const {
  const auto socket = sockets_.find(tag);
  return socket == sockets_.end() ? nullptr : &socket->second->connection;
}

bool SocketManage::writeCmdIntoWriteBuffer(CommandMessage& command) {
  NetPortStr* socket = getSocketByTag(command.getTag());
  return socket && socket->send(command, true);
}
