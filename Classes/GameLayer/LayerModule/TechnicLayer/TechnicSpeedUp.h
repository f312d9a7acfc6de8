#pragma once

#include "GameLayer/LayerModule/DetailsLayer/CommonSpeedUpLayer.h"

/// Ends the running research at once, for diamonds.
class TechnicSpeedUp : public CommonSpeedUpLayer {
 public:
  static TechnicSpeedUp* createForResearch(bool queueIsFull);

  ENG_CREATE(TechnicSpeedUp)

 protected:
  const TimeStruct* getWork() const override;
  std::string getTitle() const override;
  std::string getQuestion(const std::string& timeLeft) const override;
  void requestSpeedUp() override;
};
