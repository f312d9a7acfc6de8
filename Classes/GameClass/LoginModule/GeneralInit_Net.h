#pragma once

class CommandMessage;

/// Hands the main-city reply to the loader that asked for it.
class GeneralInit_Net {
 public:
  void InitModule() {}
  void cmdHandle(CommandMessage* message);
};
