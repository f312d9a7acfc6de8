#pragma once

#include <set>
#include <string>
#include <vector>

#include "GameClass/SubModule/MailModule/CMail.h"
#include "engine/scene/Layer.h"
#include "engine/ui/EditBox.h"
#include "engine/ui/MenuItem.h"
#include "engine/ui/TextField.h"

/// Writes a letter to a player, or to the whole alliance, where the player leads it.
class EmailWriteLayer : public eng::Layer {
 public:
  ENG_CREATE(EmailWriteLayer)
  bool init() override;

  /// Begins an answer to a letter with this subject.
  void writeMail(int receiver, const std::string& subject);

  void onExit() override;
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  /// 0: nobody yet.
  void setReceiveID(int id);
  static constexpr int kWholeAlliance = 9999;
  Letter getLetter() const { return {receiver_, subject_->getText(), content_->getText()}; }
  void setLetter(const Letter& letter);
  void pressBTNFriend();
  void pressBTNUnion();
  void pressBTNSend();
  void sendEmailSuc(eng::Object* done);
  std::vector<int> getReceivers() const;
  void SetReceiveName();

  int receiver_ = 0;
  Letter sending_, sent_;
  std::set<int> askedPlayers_;
  eng::Ref<eng::EditBox> receiverBox_, subject_;
  eng::Ref<eng::TextField> content_;
  eng::Ref<eng::MenuItem> union_;
  eng::Ref<eng::Node> unionLabel_;
};
