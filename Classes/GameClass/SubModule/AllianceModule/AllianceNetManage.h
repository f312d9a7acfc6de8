#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "SingleInstance.h"

/// The net module of the alliances; it stands outside the registry.
class AllianceNetManage : public CmdHandleDelegate {
 public:
  static AllianceNetManage* GetSharedInstance() { return SingleInstance<AllianceNetManage>::get(); }
};
