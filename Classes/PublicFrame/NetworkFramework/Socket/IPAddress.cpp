#include "PublicFrame/NetworkFramework/Socket/IPAddress.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <algorithm>
#include <cstring>

#include "PublicFrame/NetworkFramework/Socket/SocketException.h"

static constexpr char kMapped[12] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, '\xff', '\xff'};

IPAddress::IPAddress() {
  *this = in_addr{htonl(INADDR_LOOPBACK)};
}

void IPAddress::SetHostName(const char* name, bool ipv6) {
  addrinfo wanted{};
  wanted.ai_family = ipv6 ? AF_INET6 : AF_INET;
  wanted.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  switch (const int error = getaddrinfo(name, nullptr, &wanted, &found)) {
    case 0:
      break;
    case EAI_NONAME:
      throw SocketException(SocketException::kUnknownHost);
    case EAI_AGAIN:
    case EAI_FAIL:
      throw SocketException(SocketException::kResolver);
#ifdef EAI_NODATA
    case EAI_NODATA:
      throw SocketException(SocketException::kNoAddress);
#endif
    default:
      throw SocketException(SocketException::kUnknown, error);
  }
  if (ipv6) {
    *this = reinterpret_cast<const sockaddr_in6*>(found->ai_addr)->sin6_addr;
  } else {
    *this = reinterpret_cast<const sockaddr_in*>(found->ai_addr)->sin_addr;
  }
  freeaddrinfo(found);
}

void IPAddress::SetAddress(const char* bytes, bool ipv6) {
  family_ = ipv6 ? AF_INET6 : AF_INET;
  bytes_.fill(0);
  std::copy_n(bytes, Get_in_addr_length(), bytes_.begin());
}

IPAddress& IPAddress::operator=(const char* name) {
  SetHostName(name, false);
  return *this;
}

IPAddress& IPAddress::operator=(const in_addr& address) {
  SetAddress(reinterpret_cast<const char*>(&address), false);
  return *this;
}

IPAddress& IPAddress::operator=(const in6_addr& address) {
  SetAddress(reinterpret_cast<const char*>(&address), true);
  return *this;
}

bool IPAddress::operator==(const IPAddress& other) const {
  return family_ == other.family_ && bytes_ == other.bytes_;
}

bool IPAddress::operator==(const char* name) const {
  IPAddress other;
  other.SetHostName(name, family_ == AF_INET6);
  return *this == other;
}

bool IPAddress::isMapped() const {
  return family_ == AF_INET6 && std::equal(std::begin(kMapped), std::end(kMapped), bytes_.begin());
}

void IPAddress::ConvertToAddressFamily(int family) {
  if (family == family_) return;
  if (family == AF_INET6) {
    std::copy_n(bytes_.begin(), 4, bytes_.begin() + sizeof(kMapped));
    std::copy(std::begin(kMapped), std::end(kMapped), bytes_.begin());
    family_ = AF_INET6;
  } else if (family != AF_INET) {
    throw SocketException(SocketException::kProtocolType);
  } else if (!isMapped()) {
    throw SocketException(SocketException::kNotMapped);
  } else {
    SetAddress(std::array(bytes_).data() + sizeof(kMapped), false);
  }
}

std::string IPAddress::GetUnmappedAddressString() const {
  char text[INET6_ADDRSTRLEN] = "";
  if (isMapped()) {
    inet_ntop(AF_INET, bytes_.data() + sizeof(kMapped), text, sizeof(text));
  } else {
    inet_ntop(family_, bytes_.data(), text, sizeof(text));
  }
  return text;
}

void SocketAddress::SetIPAddress(const IPAddress& address) {
  SetIPAddressWildCard(address.GetAddressFamily() == AF_INET6);
  void* bytes = any_.sa_family == AF_INET6 ? static_cast<void*>(&v6_.sin6_addr) : &v4_.sin_addr;
  std::memcpy(bytes, address.Get_in_addr(), address.Get_in_addr_length());
}

void SocketAddress::SetIPAddressWildCard(bool ipv6) {
  v6_ = {};
  any_.sa_family = ipv6 ? AF_INET6 : AF_INET;
}

void SocketAddress::SetPortNumber(int port) {
  (any_.sa_family == AF_INET6 ? v6_.sin6_port : v4_.sin_port) = htons(static_cast<uint16_t>(port));
}

void SocketAddress::GetIPAddress(IPAddress& address) const {
  if (any_.sa_family == AF_INET6) {
    address = v6_.sin6_addr;
  } else {
    address = v4_.sin_addr;
  }
}

void SocketAddress::GetPortNumber(int& port) const {
  port = ntohs(any_.sa_family == AF_INET6 ? v6_.sin6_port : v4_.sin_port);
}
