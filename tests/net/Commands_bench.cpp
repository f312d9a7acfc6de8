/*
 * Measures what a command costs at four depths: packed and split in memory, sent over a bare
 * socket, sent through the socket thread, and sent through the whole NetCenter with its main loop.
 * The three round trips talk to an Echo peer in the same process, so the differences between them
 * show what each layer adds. In each, the client's end has to close before the Echo is destroyed.
 */
#include <benchmark/benchmark.h>

#include <cstring>
#include <functional>

#include "Peer.h"
#include "PublicFrame/NetworkFramework/NetCenter/CPPSocketThread.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandPackage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "PublicFrame/NetworkFramework/Thread/Semaphore.h"

namespace {

constexpr int kCommands = 100;

CommandMessage typicalCommand() {
  // Eight ints and a text of 2 + 7 bytes make a body of 41 bytes, so the command has 65 and a
  // packet with it alone has 73.
  CommandMessage message(0x1008);
  message.PutAction(3).SetTargetID(1000001);
  for (int i = 0; i < 8; ++i) message.WriteInt(i);
  message.WriteString("a name");
  return message;
}

// Uses the steady clock, which doesn't jump when the system time is set.
double seconds(const std::function<void()>& run) {
  const auto begin = std::chrono::steady_clock::now();
  run();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

/// Sends back whatever comes until the connection ends.
struct Echo : Peer {
  Echo() {
    thread = std::thread([this] {
      // Serves one connection. The loop has no end of its own: it is left when the closed
      // connection makes a call throw.
      accept();
      try {
        for (;;) send(receivePacket());
      } catch (const SocketException&) {
      }
    });
  }
  // Waits for the loop above, so the client must be gone by now or this blocks. Declaring the Echo
  // before the socket gives that order, because locals are destroyed in reverse.
  ~Echo() { thread.join(); }
  std::thread thread;
};

/// One packet that holds one command.
std::string onePacket() {
  CommandMessage message = typicalCommand();
  CommandPackage package;
  package.Push(message);
  return {package.DataBytes(), package.DataSize()};
}

}  // namespace

/// Commands through packing, checksum, integrity check and splitting; `copies` tells how often the same bytes
/// could have been copied meanwhile.
static void PackCheckSplit(benchmark::State& state) {
  CommandPackage out, in;
  CommandMessage message = typicalCommand(), received;
  const double working = seconds([&] {
    for (auto _ : state) {
      // Empties the packet, which would otherwise grow by another hundred commands with each
      // iteration.
      out.Reset();
      for (int i = 0; i < kCommands; ++i) {
        message.AddCheckSum();
        out.Push(message);
      }
      in.Duplicate(out.DataBytes(), out.DataSize());
      if (!in.CheckIntegrity()) state.SkipWithError("the packet is not whole");
      while (in.PopNext(received)) benchmark::DoNotOptimize(received.CheckSum());
    }
  });
  state.SetItemsProcessed(state.iterations() * kCommands);

  constexpr int kCopies = 100000;
  // After the loop, out still holds the last packet, so the copies are as long as the real data: 8
  // + 100 * 65 = 6508 bytes.
  std::string copy(out.DataSize(), 'x');
  const double copying = seconds([&] {
    for (int i = 0; i < kCopies; ++i) {
      std::memcpy(copy.data(), out.DataBytes(), copy.size());
      // Makes the compiler treat the copied bytes as used; it could drop the memcpy otherwise.
      benchmark::ClobberMemory();
    }
  });
  // Time per iteration divided by time per copy: 20 µs of work against 0.1 µs for a copy gives
  // 200.
  state.counters["copies"] = working / static_cast<double>(state.iterations()) / (copying / kCopies);
}
BENCHMARK(PackCheckSplit);

static void RoundTripOfABareSocket(benchmark::State& state) {
  Echo echo;
  TCPClientSocket socket(IPAddress(), echo.port());
  std::string packet = onePacket();
  for (auto _ : state) {
    socket.SendData(packet.data(), static_cast<int>(packet.size()));
    // A stream may deliver the answer in pieces, so the round trip ends when as many bytes have
    // come back as were sent.
    for (size_t got = 0; got < packet.size();) {
      got += socket.RecvData(packet.data(), static_cast<int>(packet.size() - got));
    }
  }
}
// Most of a round trip is spent waiting, which CPU time wouldn't show.
BENCHMARK(RoundTripOfABareSocket)->UseRealTime();

/// Adds the waits for the connection's thread, there and back.
static void RoundTripOfTheSocketThread(benchmark::State& state) {
  struct Listener : SocketListener {
    void socketConnected() override { heard.Post(); }
    void socketDisconnected(int) override {}
    void receivedBuf(char*, int) override { heard.Post(); }
    Semaphore heard{0};
  } listener;
  Echo echo;
  const auto thread =
      std::make_shared<CPPSocketThread>(&listener, "127.0.0.1", echo.port(), PacketFraming{4, 0});
  thread->startThread();
  // Uses up the post of socketConnected. If it were left over, the first wait in the loop would
  // return before its answer had come.
  listener.heard.Wait();
  const std::string packet = onePacket();
  for (auto _ : state) {
    thread->sendBuf(packet.data(), static_cast<int>(packet.size()));
    listener.heard.Wait();
  }
  // Ends the connection, on which the Echo's destructor waits.
  thread->stopAndDestory();
}
BENCHMARK(RoundTripOfTheSocketThread)->UseRealTime();

/// Adds the wait for the main thread's loop, which comes every 0.25 s.
static void RoundTripOfTheGame(benchmark::State& state) {
  Echo echo;
  NetCenter* center = NetCenter::sharedNetCenter();
  bool answered = false;
  center->setCommandHandler([&](NetCmdStr*) { answered = true; });
  center->connectHost("127.0.0.1", echo.port());
  while (center->getState() != kNetConnected) std::this_thread::yield();
  CommandMessage message = typicalCommand();
  auto pass = std::chrono::steady_clock::now();
  int tap = 0;
  for (auto _ : state) {
    // Delays of 0, 30 and so on up to 210 ms spread the sends over the 250 ms between two passes;
    // sending right after a pass each time would measure just the longest wait. This sleep lies
    // outside the measured time.
    std::this_thread::sleep_for(std::chrono::milliseconds(tap++ % 8 * 30));  // whenever the player taps
    state.SetIterationTime(seconds([&] {
      answered = false;
      center->sendCmd(message, true);
      while (!answered) {
        // Counts on from the previous pass instead of from now, so the loop keeps its fixed beat
        // however long the work between takes.
        std::this_thread::sleep_until(pass += std::chrono::milliseconds(250));
        center->handleLoop(0);
      }
    }));
  }
  NetCenter::releaseNetCenter();
}
// Sixteen iterations go through the eight delays twice. Manual time is needed for SetIterationTime
// to count.
BENCHMARK(RoundTripOfTheGame)->UseManualTime()->Iterations(16)->Unit(benchmark::kMillisecond);
