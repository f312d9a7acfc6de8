#pragma once

#include <array>

#include "GameLayer/GeneralLayer/PopupActiveAreaView.h"
#include "GameLayer/GeneralLayer/ProgressBarLayer.h"
#include "engine/scenefile/SceneReader.h"
#include "engine/ui/ControlButton.h"

class DownIcon;

/// The lord's page with what he is: his name and place, his level, and his attributes, to which the player
/// gives free points.
class RolePropertyLayer : public eng::Layer,
                          public eng::SceneFileRoot<RolePropertyLayer>,
                          public eng::NodeLoaderListener {
 public:
  static RolePropertyLayer* createFromSceneFile();

  ENG_CREATE(RolePropertyLayer)
  static const eng::SceneBinding<RolePropertyLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;

 private:
  struct Attribute {
    eng::Ref<ProgressBarLayer> bar;
    eng::Ref<PopupActiveAreaView> tip;
  };

  void addPlayer();
  void showPlayer();
  void showAlliance();
  void addAttributes();
  void addPointRefresh();
  void refreshIcon();
  void addEditStrip();
  void addPoint(eng::Node* button);
  void openIcons();
  void openPointReset();

  std::array<Attribute, 5> attributes_;
  int scale_ = 1000;  // of all their bars; it only grows
  eng::Ref<DownIcon> icon_;
  eng::Ref<ProgressBarLayer> experience_;
  eng::Ref<eng::MenuItem> m_btnAvatar;
  eng::Ref<eng::Label> m_labIDValue, m_labNameValue, m_labPositionValue, m_labAllianceValue,
      m_labTotalArmyValue, m_labCityLevelValue, m_labLevelValue;
  eng::Ref<eng::BitmapLabel> m_labPointLast, m_labExp, m_labAttack_p, m_labDefense_p, m_labIntel_p,
      m_labSpeed_p, m_labArmyLimit_p;
  eng::Ref<eng::ControlButton> m_btnAddAtk, m_btnAddDef, m_btnAddInt;
};
