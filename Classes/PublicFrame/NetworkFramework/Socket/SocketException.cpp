#include "PublicFrame/NetworkFramework/Socket/SocketException.h"

#include <cstdio>
#include <string>

static const char* const kTexts[] = {
    "Specified Host Name is Invalid\n",
    "No IP Address for this host\n",
    "DNS Error - Try again later\n",
    "Protocol Type not Supported\n",
    "Out of Kernel Memory\n",
    "IP Address is not an IPv4-mapped IPv6 address, cannot convert it to an IPv4 address\n",
    "No Descriptors left for Socket\n",
    "Permission to create Socket denied\n",
    "Out of Memory Error\n",
    "Protocol unknown or not available\n",
    "Bad Socket Descriptor\n",
    "Pointer is outside the user's address space\n",
    "The socket is already connected\n",
    "Server refused the Connection\n",
    "Timeout while attempting connection\n",
    "The Network is unreachable\n",
    "The specified IP Host is unreachable\n",
    "The provided Address is already in use\n",
    "Socket is Non-Blocking, operation currently in progress\n",
    "Socket is Non-Blocking, previous connect still in progress\n",
    "Incorrect Address Family\n",
    "Broadcast flag was not enabled\n",
    "The socket is already bound to an address\n",
    "Permission to Access the specified Port Number is denied\n",
    "Listen Operation not Supported on this Socket\n",
    "Cannot Accept Connection - not a TCP Socket\n",
    "Socket is Non-Blocking, no pending connections\n",
    "Firewall rules forbid connection\n",
    "Illegal operation on an unconnected Socket\n",
    "Socket is Non-Blocking, requested operation would block\n",
    "The send/receive was interrupted by a signal\n",
    "An invalid argument was presented\n",
    "Message too Big for atomic transmission\n",
    "Local Socket is not bound to an address/port number\n",
    "This options is unsupported at the specified Code Level\n",
    "An unknown error occured\n",
    "errReadTimeOut\n",
    "errWriteTimeOut\n",
};

static std::string text(SocketException::ErrorCodes code, int errorNumber) {
  if (code != SocketException::kUnknown || errorNumber == 0) return kTexts[code];
  char text[64];
  std::snprintf(text, sizeof(text), "An unknown error occured (errno = %#.8x)\n", errorNumber);
  return text;
}

SocketException::SocketException(ErrorCodes code, int errorNumber)
    : std::runtime_error(text(code, errorNumber)), code_(code) {}
