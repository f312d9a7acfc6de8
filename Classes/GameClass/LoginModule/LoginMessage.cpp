#include "GameClass/LoginModule/LoginMessage.h"

void write(CommandMessage& message, const Login& login) {
  const std::string bytes = login.SerializeAsString();
  message.WriteBinary(bytes.data(), bytes.size());
}

bool ReadLogin(CommandMessage& message, Login& login) {
  unsigned int size;
  const char* bytes = message.ReadBinary(size);
  if (bytes && login.ParseFromArray(bytes, static_cast<int>(size))) return true;
  login.Clear();
  return false;
}
