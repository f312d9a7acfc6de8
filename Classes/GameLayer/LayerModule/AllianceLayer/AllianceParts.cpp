/*
 * Gives the alliance windows their common steps: naming a player, closing when the alliance's
 * state no longer suits, and telling how a request went. ApplyToAlliance() sends its request
 * through whenDone(), which turns the answer into a text.
 */
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"

#include <algorithm>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "LocalizedString.h"

using namespace eng;

std::string MemberName(unsigned player) {
  const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(int(player));
  return info ? info->nickname : std::to_string(player);
}

void closeUnless(WindowLayer* window, std::function<bool(const AllianceInfo& own)> fits) {
  follow(window, [window, fits = std::move(fits), closes = false]() mutable {
    AllianceInfo own;
    // Stays open while the record is missing or the window isn't running; closes keeps close()
    // from being called twice.
    if (closes || !window->isRunning() || alliances()->GetAInfo(own) != 0 || fits(own)) return;
    closes = true;
    window->close();
  });
}

bool mayRecruit(const AllianceInfo& own) {
  return AllianceRules::mayRecruit(
      own.positionOf(unsigned(GeneralDataManage::sharedInstance()->GetPlayID())));
}

void whenDone(bool sent, Callback<> done, const char* otherwise, std::vector<AllianceRefusal> refusals) {
  // If nothing was sent, neither done nor a text follows.
  if (!sent) return;
  // Copies done, the texts and the refusals, since the answer comes after whenDone() has returned.
  const auto hear = [=](const AllianceAnswer& answer) {
    if (answer.done) return done();
    const auto found =
        std::ranges::find(refusals, AllianceRules::Refusal(answer.error), &AllianceRefusal::reason);
    const char* text = found == refusals.end() ? otherwise : found->text;
    // A null text, from the table or from otherwise, means silence.
    if (text) AlertTell(LocalizedString(text));
  };
  // Who asked is told in any case.
  alliances()->whenAnswered(call(AllianceNetManage::GetSharedInstance(), hear));
}

void ApplyToAlliance(Node* window, unsigned alliance, const char* tooEarly) {
  AllianceBasicInfo appliedTo;
  alliances()->GetAIDApped(appliedTo);
  // An id other than 0 is an application still open, and a second isn't sent.
  if (appliedTo.id != 0) return AlertTell(LocalizedString("已经有联盟申请!"));
  whenDone(alliances()->AppAlliance(alliance),
           call(window, [] { AlertTell(LocalizedString("成功发送申请.")); }), "申请失败.",
           {{AllianceRules::Dissolved, "该联盟已经解散."}, {AllianceRules::LeftToday, tooEarly}});
}
