#pragma once

#include <stdexcept>

/// A socket or address operation that failed.
class SocketException : public std::runtime_error {
 public:
  enum ErrorCodes {
    kUnknownHost = 0,
    kNoAddress = 1,
    kResolver = 2,
    kProtocolType = 3,
    kKernelMemory = 4,
    kNotMapped = 5,
    kNoDescriptors = 6,
    kNoPermission = 7,
    kMemory = 8,
    kProtocol = 9,
    kBadDescriptor = 10,
    kBadPointer = 11,
    kAlreadyConnected = 12,
    kRefused = 13,
    kConnectTimeout = 14,
    kNetworkUnreachable = 15,
    kHostUnreachable = 16,
    kAddressInUse = 17,
    kInProgress = 18,
    kStillInProgress = 19,
    kAddressFamily = 20,
    kNoBroadcast = 21,
    kAlreadyBound = 22,
    kPortDenied = 23,
    kNoListen = 24,
    kNoAccept = 25,
    kNoPending = 26,
    kFirewall = 27,
    kNotConnected = 28,
    kWouldBlock = 29,
    kInterrupted = 30,
    kBadArgument = 31,
    kTooBig = 32,
    kNotBound = 33,
    kNoOption = 34,
    kUnknown = 35,
    kReadTimeout = 36,
    kWriteTimeout = 37,
  };

  /// `errorNumber` is told by the text of `kUnknown` only.
  explicit SocketException(ErrorCodes code, int errorNumber = 0);
  ErrorCodes code() const { return code_; }

 private:
  ErrorCodes code_;
};
