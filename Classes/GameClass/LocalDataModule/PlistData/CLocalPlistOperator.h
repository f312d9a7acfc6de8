#pragma once

/// Reads the dictionaries of names and descriptions.
class CLocalPlistOperator {
 public:
  void InitModule();
};
