/*
 * Keeps one NetPortStr for each connection type and serves them all from a scheduled loop.
 * Connecting picks the socket implementation and gives it to the port, which also acts as its
 * listener. Each round of handleLoop first hands the received records to the handler, then looks
 * after the connected ports: it closes flooded or silent ones, sends heartbeats and flushes.
 */
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

#include <algorithm>

#include "PublicFrame/NetworkFramework/NetCenter/CPPSocketWrapper.h"
#include "PublicFrame/NetworkFramework/NetCenter/JAVASocketWrapper.h"
#include "SingleInstance.h"
#include "engine/base/Log.h"
#include "engine/base/NotificationCenter.h"
#include "engine/base/Scheduler.h"

static constexpr int kHeartbeatSeconds = 15;
static constexpr int STMAXHEARTBEATINTERVAL = 70;

NetCenter* NetCenter::sharedNetCenter() {
  return SingleInstance<NetCenter>::get();
}
void NetCenter::releaseNetCenter() {
  SingleInstance<NetCenter>::destroy();
}

void NetCenter::startNetCenter(float interval) {
  eng::Scheduler::shared()->schedule(eng::call(this, &NetCenter::handleLoop), interval);
}

void NetCenter::stopNetCenter() {
  eng::Scheduler::shared()->unschedule(eng::call(this, &NetCenter::handleLoop));
}

// The first connect of a type comes through here too, so the log line is normal then.
NetPortStr* NetCenter::findNPofType(int type) {
  const auto port =
      std::find_if(ports_.begin(), ports_.end(), [&](const auto& p) { return p->type() == type; });
  if (port != ports_.end()) return port->get();
  eng::log("getNPState can not find np of type %d", type);
  return nullptr;
}

void NetCenter::connectNetPort(int type, bool useTX, const char* host, int port) {
  if (!host) {
    eng::log("host 为NULL");
    return;
  }
  NetPortStr* found = findNPofType(type);
  if (!found) found = ports_.emplace_back(std::make_unique<NetPortStr>(type)).get();
  // Only a port in another state gets a new socket; the port object itself is reused after a
  // close.
  if (found->state() == kNetConnecting || found->state() == kNetConnected) {
    eng::log("当前type正在连接或者已经连接");
    return;
  }
  std::unique_ptr<SocketWrapper> socket;
  if (carriedByJava_) {
    socket = std::make_unique<JAVASocketWrapper>(*found);
  } else {
    socket = std::make_unique<CPPSocketWrapper>(*found);
  }
  found->connect(std::move(socket), useTX, host, port);
}

void NetCenter::closeNetPort(int type) {
  if (NetPortStr* port = findNPofType(type)) port->close();
}

int NetCenter::getNPState(int type) {
  const NetPortStr* port = findNPofType(type);
  return port ? port->state() : kNetNone;
}

bool NetCenter::sendCmdToNetPort(int type, CommandMessage& message, bool checksum) {
  NetPortStr* port = findNPofType(type);
  return port && port->send(message, checksum);
}

void NetCenter::handleLoop(float) {
  bool anyCame = false;
  // By index: a handler may open another connection.
  for (size_t i = 0; i < ports_.size(); ++i) {
    for (NetCmdStr& record : ports_[i]->takeReceived()) {
      if (handler_) handler_(&record);
      anyCame = true;
    }
  }
  // One notice for the whole round, after the handler has had every record, however many there
  // were. Without a handler the records are still taken and the notice is still posted.
  if (anyCame) eng::NotificationCenter::shared()->post("MESSAGES_CAME");
  for (const auto& port : ports_) {
    if (port->state() != kNetConnected) continue;
    // At most one of these steps applies per round, and closing goes before a heartbeat: after 71
    // seconds without receiving, the port is closed even if a heartbeat is due. Exactly 70 is
    // still accepted.
    if (port->isFlooded()) {
      eng::log("The server sends too much");
      port->close();
    } else if (port->receiveSilence() > STMAXHEARTBEATINTERVAL) {
      eng::log("netport   STMAXHEARTBEATINTERVAL expired");
      port->close();
    } else if (port->sendSilence() > kHeartbeatSeconds) {
      // A bare header with command id 0 and no body, sent only once nothing has gone out for more
      // than 15 seconds.
      CommandMessage heartbeat;
      port->send(heartbeat, true);
    }
    port->flush();
  }
}
