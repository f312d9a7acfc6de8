#pragma once

#include "GameClass/DefineModule/BaseManager.h"

/// Base of the controls: a feature's logic and requests.
class BaseControl : public BaseManager {
 public:
  using BaseManager::BaseManager;
};
