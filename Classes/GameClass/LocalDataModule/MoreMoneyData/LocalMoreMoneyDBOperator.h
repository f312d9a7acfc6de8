#pragma once

class LocalMoreMoneyDataManage;

/// Reads the table of recharge offers.
class LocalMoreMoneyDBOperator {
 public:
  void InitModule();

 private:
  void InitRechargeInfoList();

  LocalMoreMoneyDataManage* data_ = nullptr;
};
