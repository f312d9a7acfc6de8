#pragma once

#include "GameClass/Rules/CityRecords.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/text/BitmapLabel.h"

/// Ends running work at once, for diamonds. It closes by itself when the work is done. As it is, it speeds up
/// a building; for other work a class derived from it is read from the same file.
class CommonSpeedUpLayer : public WindowLayer, public eng::SceneFileRoot<CommonSpeedUpLayer> {
 public:
  static CommonSpeedUpLayer* createWithBuilding(int serial, bool queueIsFull = false);

  ENG_CREATE(CommonSpeedUpLayer)
  static const eng::SceneBinding<CommonSpeedUpLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;
  void onEnter() override;
  void close() override;

 protected:
  /// Null when there is none.
  virtual const TimeStruct* getWork() const;
  virtual std::string getTitle() const;
  virtual std::string getQuestion(const std::string& timeLeft) const;
  virtual void requestSpeedUp();

  bool queueIsFull_ = false;  ///< the work keeps other work waiting, which the player is told

 private:
  void refreshLayer();
  void press();
  void offerForTutorial();

  int serial_ = 0, price_ = 0;
  eng::Ref<eng::BitmapLabel> m_pLabelTitle, m_pLabel;
  eng::Ref<eng::ControlButton> m_pButtonSpeedUp;
};
