#pragma once

#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameLayer/GeneralLayer/HeadedList.h"

/// The allies who ask for help.
class ExpAlliance : public eng::Node, public AllianceManagerProtocol {
 public:
  ENG_CREATE(ExpAlliance)
  bool init() override;
  void aDataRetrieved(Codes& codes) override;

 private:
  void load();
  void refresh();
  eng::Node* createRow(const ATroopDispatch& request);
  static void support(const ATroopDispatch& request);

  eng::Ref<HeadedList> list_;
  std::vector<ATroopDispatch> requests_;
};
