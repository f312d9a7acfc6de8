#pragma once

#include <netinet/in.h>
#include <sys/socket.h>

#include <array>
#include <string>

/// An IPv4 or IPv6 address; 127.0.0.1 at first. Failures are `SocketException`s.
class IPAddress {
 public:
  IPAddress();
  IPAddress(const in_addr& address) { *this = address; }
  IPAddress(const in6_addr& address) { *this = address; }

  /// Looks the name up (numeric addresses too); may take seconds.
  void SetHostName(const char* name, bool ipv6);
  /// 4 or 16 bytes in network order.
  void SetAddress(const char* bytes, bool ipv6);
  IPAddress& operator=(const char* name);
  IPAddress& operator=(const in_addr& address);
  IPAddress& operator=(const in6_addr& address);

  bool operator==(const IPAddress& other) const;
  bool operator==(const char* name) const;

  /// IPv4 becomes its IPv4-mapped IPv6 form; only such a form can go back.
  void ConvertToAddressFamily(int family);
  /// The numeric text; an IPv4-mapped address reads like the IPv4 address.
  std::string GetUnmappedAddressString() const;
  int GetAddressFamily() const { return family_; }
  const char* Get_in_addr() const { return bytes_.data(); }
  int Get_in_addr_length() const { return family_ == AF_INET6 ? 16 : 4; }

 private:
  bool isMapped() const;

  int family_ = AF_INET;
  std::array<char, 16> bytes_{};
};

/// An address and a port as the socket calls take them.
class SocketAddress {
 public:
  void SetIPAddress(const IPAddress& address);
  void SetIPAddressWildCard(bool ipv6);
  void SetPortNumber(int port);
  void GetIPAddress(IPAddress& address) const;
  void GetPortNumber(int& port) const;
  socklen_t SizeOf() const { return any_.sa_family == AF_INET ? sizeof(v4_) : sizeof(v6_); }
  operator sockaddr*() { return &any_; }

 private:
  union {
    sockaddr any_;
    sockaddr_in v4_;
    sockaddr_in6 v6_{};
  };
};
