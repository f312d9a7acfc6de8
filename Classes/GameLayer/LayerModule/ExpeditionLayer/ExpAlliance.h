#pragma once

#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameLayer/GeneralLayer/HeadedList.h"

/// The allies who ask for help.
class ExpAlliance : public eng::Node {
 public:
  ENG_CREATE(ExpAlliance)
  bool init() override;

 private:
  std::vector<ATroopDispatch> findRequests();
  void show(const std::vector<ATroopDispatch>& requests);
  void refresh();
  eng::Node* createRow(const ATroopDispatch& request);
  static void support(const ATroopDispatch& request);

  eng::Ref<HeadedList> list_;
  std::vector<ATroopDispatch> requests_;
  bool waits_ = false;
};
