/*
 * Tests addresses, errors and TCP and UDP sockets on real connections within this machine.
 * Failures are reported as exceptions, so `codeOf` turns a call into the code it throws, and
 * `timeOf` measures how long one waits. Limits on time are wide, as a busy machine is slow: a call
 * that should end at once may take up to 50 seconds, against a time-out of 100.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <functional>
#include <thread>

#include "Peer.h"
#include "PublicFrame/NetworkFramework/Socket/UDPSocket.h"

using namespace std::chrono_literals;

namespace {

// Stands for a call that threw nothing.
constexpr int kNothing = -1;

// Catches only `SocketException`; anything else goes on and fails the test.
int codeOf(const std::function<void()>& run) {
  try {
    run();
  } catch (const SocketException& error) {
    return error.code();
  }
  return kNothing;
}

std::chrono::milliseconds timeOf(const std::function<void()>& run) {
  const auto begin = std::chrono::steady_clock::now();
  run();
  return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - begin);
}

/// Two ends of a connection on this machine.
struct Pair {
  // The order of these members matters: `near` connects to the listening `server`, and `far` then
  // takes that connection. One thread is enough, because the system completes the connection
  // before anybody accepts it.
  TCPServerSocket server{IPAddress(), 0, 1};
  std::unique_ptr<TCPSocket> near =
      std::make_unique<TCPClientSocket>(server.LocalIPAddress(), server.LocalPortNumber());
  std::unique_ptr<TCPSocket> far = server.AcceptClient();
};

}  // namespace

TEST(IPAddress, NamesTextsAndFamilies) {
  IPAddress address;
  EXPECT_EQ(address.GetUnmappedAddressString(), "127.0.0.1");
  address = "10.0.0.1";
  EXPECT_TRUE(address == "10.0.0.1");
  address.ConvertToAddressFamily(AF_INET6);
  EXPECT_EQ(address.Get_in_addr_length(), 16);
  EXPECT_EQ(address.GetUnmappedAddressString(), "10.0.0.1");
  EXPECT_TRUE(address == "::ffff:10.0.0.1");
  address.ConvertToAddressFamily(AF_INET);
  EXPECT_TRUE(address == "10.0.0.1");

  address.SetHostName("fe80::1", true);
  EXPECT_EQ(address.GetUnmappedAddressString(), "fe80::1");
  EXPECT_EQ(codeOf([&] { address.ConvertToAddressFamily(AF_INET); }), SocketException::kNotMapped);
  EXPECT_EQ(codeOf([&] { address.SetHostName("no such host", false); }), SocketException::kUnknownHost);
}

TEST(SocketException, TellsTheErrorNumberItHasNoTextFor) {
  // A code with its own text leaves the number out. For the unknown one it is added in
  // hexadecimal, 105 = 0x69, unless none was given.
  EXPECT_STREQ(SocketException(SocketException::kRefused, 5).what(), "Server refused the Connection\n");
  EXPECT_STREQ(SocketException(SocketException::kWriteTimeout).what(), "errWriteTimeOut\n");
  EXPECT_STREQ(SocketException(SocketException::kUnknown).what(), "An unknown error occured\n");
  EXPECT_STREQ(SocketException(SocketException::kUnknown, 105).what(),
               "An unknown error occured (errno = 0x00000069)\n");
}

TEST(TCPSocket, CarriesNumbersAndTexts) {
  Pair pair;
  EXPECT_EQ(pair.near->RemotePortNumber(), pair.server.LocalPortNumber());
  EXPECT_EQ(pair.far->RemotePortNumber(), pair.near->LocalPortNumber());
  pair.near->SendBinary16Bits(0x1234);
  pair.near->SendBinary32Bits(0x80000001);
  // Sending stops after the first delimiter, so "two" isn't part of this text. The next text has
  // no delimiter and is read up to its closing zero.
  pair.near->SendASCII("one;two", ';');
  pair.near->SendASCII("two", ';');
  unsigned char raw[2];
  // Peeking leaves the bytes for the reads below. The high byte must go first, whatever the order
  // in this machine.
  pair.far->RecvData(raw, 2, MSG_PEEK);
  EXPECT_EQ(raw[0], 0x12);
  EXPECT_EQ(pair.far->RecvBinary16Bits(), 0x1234);
  EXPECT_EQ(pair.far->RecvBinary32Bits(), 0x80000001);
  EXPECT_EQ(pair.far->RecvASCII(';'), "one;");
  EXPECT_EQ(pair.far->RecvASCII('\0'), "two");
}

TEST(TCPSocket, AClosedPeerIsAnErrorAndNoSignal) {
  Pair pair;
  pair.far.reset();
  char byte = 0;
  EXPECT_EQ(codeOf([&] { pair.near->RecvData(&byte, 1); }), SocketException::kNotConnected);
  // The first sends may still succeed, until the system learns that the other end is gone. Then an
  // exception must come, as a SIGPIPE would end the whole process.
  const auto fails = [&] { return codeOf([&] { pair.near->SendData(&byte, 1); }) != kNothing; };
  EXPECT_TRUE(waitFor(fails, [] {}));

  TCPSocket unconnected;
  EXPECT_EQ(codeOf([&] { unconnected.SendData(&byte, 1); }), SocketException::kNotConnected);
  EXPECT_EQ(codeOf([&] { unconnected.RemotePortNumber(); }), SocketException::kNotConnected);
  EXPECT_EQ(codeOf([&] { unconnected.LocalPortNumber(); }), SocketException::kNotBound);
  EXPECT_TRUE(unconnected.Close());
  // Only the call that really closes returns true.
  EXPECT_FALSE(unconnected.Close());
}

TEST(TCPSocket, AnAttemptToConnectEndsAtOnceOrAfterItsTimeOut) {
  const DeadPort port;
  TCPSocket refused;
  refused.SetNonblocking();
  refused.SetConnectTimeout(100, 0);
  EXPECT_LT(timeOf([&] {
              EXPECT_EQ(codeOf([&] { refused.Connect(IPAddress(), port); }), SocketException::kRefused);
            }),
            50s);

  // A full queue of a server that accepts nobody: the system answers no further attempt.
  TCPServerSocket busy(IPAddress(), 0, 0);
  // Takes the one place that a queue of length 0 has on Linux.
  TCPClientSocket first(IPAddress(), busy.LocalPortNumber());
  TCPSocket waiting;
  waiting.SetNonblocking();
  waiting.SetConnectTimeout(1, 0);
  EXPECT_GE(timeOf([&] {
              EXPECT_EQ(codeOf([&] { waiting.Connect(IPAddress(), busy.LocalPortNumber()); }),
                        SocketException::kConnectTimeout);
            }),
            1s);
}

TEST(TCPSocket, WaitsForReadiness) {
  Pair pair;
  // Set to the opposite of what is expected, so a call that doesn't write its results is noticed.
  bool readable = true, writable = false;
  // Running out of time is no failure here: the call returns true and clears the flag. `Select`
  // throws `kReadTimeout` instead.
  EXPECT_GE(timeOf([&] { EXPECT_TRUE(pair.near->SelectRead(readable, 0, 50000)); }), 50ms);
  EXPECT_FALSE(readable);
  EXPECT_TRUE(pair.near->SelectReadWrite(writable, readable, 5, 0));
  EXPECT_TRUE(writable);
  EXPECT_FALSE(readable);
  EXPECT_EQ(codeOf([&] { pair.near->Select(TCPSocket::kSelectRead, 0, 1000); }),
            SocketException::kReadTimeout);
  pair.far->SendData("x", 1);
  EXPECT_EQ(pair.near->Select(TCPSocket::kSelectRead, 5, 0), TCPSocket::kSelectRead);
  EXPECT_TRUE(pair.near->SelectRead(readable, 5, 0));
  EXPECT_TRUE(readable);

  // Comes before the wait and must still end it, so a wake-up has to be remembered. It doesn't
  // count as data: `readable` stays false.
  pair.far->Wake();
  EXPECT_LT(timeOf([&] { EXPECT_TRUE(pair.far->SelectRead(readable, 100, 0)); }), 50s);
  EXPECT_FALSE(readable);
}

TEST(TCPSocket, DescriptorsOfAnyNumberWork) {
  rlimit limit;
  getrlimit(RLIMIT_NOFILE, &limit);
  if (limit.rlim_max < 1300) GTEST_SKIP() << "the system allows too few descriptors";
  const rlimit before = limit;
  // Only the soft limit changes, so it can be put back at the end without special rights.
  limit.rlim_cur = 1300;
  setrlimit(RLIMIT_NOFILE, &limit);
  const int low = socket(AF_INET, SOCK_STREAM, 0);
  {
    TCPServerSocket server(IPAddress(), 0, 1);
    // Gets a number of at least 1200, beyond the 1024 descriptors that an `fd_set` of `select`
    // holds. `high` owns the copy, and `low` is closed separately.
    TCPSocket high(fcntl(low, F_DUPFD, 1200));
    high.Connect(IPAddress(), server.LocalPortNumber());
    high.SetConnected();
    bool readable = true, writable = false;
    EXPECT_TRUE(high.SelectReadWrite(writable, readable, 5, 0));
    EXPECT_TRUE(writable);
    EXPECT_FALSE(readable);
  }
  close(low);
  setrlimit(RLIMIT_NOFILE, &before);
}

TEST(TCPSocket, DestroyingItEndsACallOfAnotherThread) {
  Pair pair;
  pair.far->SendData("x", 1);
  bool readable = false;
  pair.near->SelectRead(readable, 0, 0);
  int received = 0;
  // Gets the bare pointer, because `pair.near` itself is reset while the reader is in its call.
  std::thread reader([&, socket = pair.near.get()] {
    char bytes[2];
    received = socket->RecvData(bytes, 2, MSG_WAITALL);
  });
  // Once the byte is gone, the reader waits for the second one.
  char byte;
  const auto taken = [&] {
    // As long as the byte is there, peeking succeeds; it throws once the reader has taken it.
    return codeOf([&] { pair.near->RecvData(&byte, 1, MSG_PEEK | MSG_DONTWAIT); }) != kNothing;
  };
  EXPECT_TRUE(waitFor(taken, [] {}));
  // Must end the blocked call, or `join` would wait forever. The reader then gets the one byte
  // that it had.
  pair.near.reset();
  reader.join();
  EXPECT_EQ(received, 1);
}

TEST(UDPSocket, Datagrams) {
  UDPServerSocket server(IPAddress(), 0);
  UDPConnectedSocket client(false);
  char data[8] = {};
  EXPECT_EQ(codeOf([&] { client.SendDatagram("x", 1); }), SocketException::kNotConnected);
  client.Connect(IPAddress(), server.LocalPortNumber());
  client.SendDatagram("ping", 4);
  IPAddress from;
  int port;
  EXPECT_EQ(server.ReceiveDatagram(data, sizeof(data), from, port), 4);
  server.SendDatagram("pong", 4, from, port);
  EXPECT_EQ(client.ReceiveDatagram(data, sizeof(data)), 4);
  // The buffer began as zeros and just 4 of its 8 bytes were written, so the text is terminated.
  EXPECT_STREQ(data, "pong");
}
