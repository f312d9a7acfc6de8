#include "GameClass/SubModule/AllianceModule/AllianceNetManage.h"

#include <algorithm>
#include <utility>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "engine/base/Log.h"

namespace {

AllianceInfoDataManage* data() {
  return AllianceInfoDataManage::GetIntance();
}

/// The operations' requests; each is answered with the next action.
constexpr std::pair<int, AllianceOperation::Type> kOperations[] = {
    {81, AllianceOperation::Create},
    {83, AllianceOperation::Dismiss},
    {85, AllianceOperation::HandOver},
    {87, AllianceOperation::Appoint},
    {89, AllianceOperation::Demote},
    {91, AllianceOperation::Approve},
    {93, AllianceOperation::Reject},
    {95, AllianceOperation::Expel},
    {97, AllianceOperation::AcceptInvitation},
    {99, AllianceOperation::RefuseInvitation},
    {101, AllianceOperation::Upgrade},
    {103, AllianceOperation::ChangeIntroduction},
    {105, AllianceOperation::ChangeNotice},
    {107, AllianceOperation::Contribute},
    {109, AllianceOperation::TakeWelfare},
    {111, AllianceOperation::Apply},
    {113, AllianceOperation::WithdrawApplication},
    {115, AllianceOperation::Invite},
    {117, AllianceOperation::CancelInvitation},
    {119, AllianceOperation::Leave},
    {121, AllianceOperation::Resign},
    {145, AllianceOperation::AskForHelp},
    {149, AllianceOperation::Draw},
};

/// Whether the question could be answered; else its reason is read, and nobody waits on.
bool readResult(CommandMessage* message, bool hasReason = true) {
  if (message->ReadByte() == 1) return true;
  const int reason = hasReason ? message->ReadByte() : 0;
  eng::log("The alliance question %d failed: %d", message->Action() - 1, reason);
  stopWaiting();
  return false;
}

unsigned readID(CommandMessage* message) {
  return static_cast<unsigned>(message->ReadInt());
}

std::vector<unsigned> readIDs(CommandMessage* message) {
  return message->ReadList(message->ReadInt(), [message] { return readID(message); });
}

void readPoints(CommandMessage* message, std::vector<AllianceMember>& members, int AllianceMember::*points) {
  const auto values = message->ReadList(message->ReadInt(), [message] { return message->ReadCount(); });
  for (size_t i = 0; i < values.size() && i < members.size(); ++i) members[i].*points = values[i];
}

std::vector<AllianceMember> readMembers(CommandMessage* message) {
  std::vector<AllianceMember> members;
  for (const unsigned player : readIDs(message)) members.push_back({player});
  return members;
}

/// Two ids, or an id and a list, behind the result; the second is there only on success.
template <class Second, class Taken>
void hand(CommandMessage* message, Second (*read)(CommandMessage*),
          void (AllianceInfoDataManage::*back)(bool, unsigned, Taken), bool hasReason = true) {
  const bool ok = readResult(message, hasReason);
  const unsigned id = readID(message);
  const Second second = ok ? read(message) : Second();
  if (!message->CheckError()) (data()->*back)(ok, id, second);
}

}  // namespace

void AllianceNetManage::GetAIDofAName(const std::string& name) {
  ::send(kGroup, AskByName, name);
}

u16 AllianceNetManage::actionOf(AllianceOperation::Type operation) {
  return u16(
      std::ranges::find(kOperations, operation, &std::pair<int, AllianceOperation::Type>::second)->first);
}

void AllianceNetManage::cmdHandle(CommandMessage* message) {
  static constexpr Reply<AllianceNetManage> kReplies[] = {
      {kGroup, AskAllianceOf + 1, &AllianceNetManage::GetAIDOfPlayerBack},
      {kGroup, AskDetails + 1, &AllianceNetManage::GetAInfoBack},
      {kGroup, AskRank + 1, &AllianceNetManage::GetARankBack},
      {kGroup, AskRanking + 1, &AllianceNetManage::GetARankListBack},
      {kGroup, AskMembers + 1, &AllianceNetManage::GetAMembersBack},
      {kGroup, AskApplications + 1, &AllianceNetManage::GetAppListOfAllianceBack},
      {kGroup, AskAppliedTo + 1, &AllianceNetManage::GetAppOfPlayerBack},
      {kGroup, AskInvitations + 1, &AllianceNetManage::GetInviteListOfAllianceBack},
      {kGroup, AskInvitedBy + 1, &AllianceNetManage::GetAIDInviteThePlayerBack},
      {kGroup, AskByName + 1, &AllianceNetManage::GetAIDofANameBack},
      {kGroup, AskMemberState + 1, &AllianceNetManage::GetAMemberStateOfPlayerBack},
      {kGroup, AskRankCount + 1, &AllianceNetManage::GetARankStateBack},
      {kGroup, AskWar + 1, &AllianceNetManage::WarInfoBack},
      {kGroup, AskHelpRequests + 1, &AllianceNetManage::GetAllianceAppealInfoBack, kEndsWait},
      {kGroup, 150, &AllianceNetManage::AllianceDrawBack, kEndsWait},
  };
  if (message->Cmd() == kGroup && !parseReply(this, kReplies, message) && !hearNotice(message))
    hearOperation(message);
}

bool AllianceNetManage::hearNotice(CommandMessage* message) {
  static constexpr std::pair<int, void (AllianceInfoDataManage::*)(unsigned, unsigned)> kNotices[] = {
      {48, &AllianceInfoDataManage::SSendApproveApplicationNotify},
      {49, &AllianceInfoDataManage::PromoteToManagerNotify},
      {50, &AllianceInfoDataManage::DemoteToMemberNotify},
      {51, &AllianceInfoDataManage::PromoteToPresidentNotify},
      {52, &AllianceInfoDataManage::RemovedByAllianceNotify},
      {53, &AllianceInfoDataManage::InvitedByAllianceNotify},
  };
  for (const auto& [action, hear] : kNotices) {
    if (action != message->Action()) continue;
    const unsigned player = readID(message), alliance = readID(message);
    if (!message->CheckError()) (data()->*hear)(player, alliance);
    return true;
  }
  return false;
}

void AllianceNetManage::hearOperation(CommandMessage* message) {
  const auto* operation =
      std::ranges::find(kOperations, message->Action() - 1, &std::pair<int, AllianceOperation::Type>::first);
  if (operation == std::end(kOperations)) return;
  stopWaiting();
  AllianceAnswer answer;
  answer.done = message->ReadByte() == 1;
  if (!answer.done) answer.error = message->ReadUByte();
  answer.player = readID(message);
  switch (const auto type = operation->second) {
    case AllianceOperation::Create:
      message->ReadString();
      if (answer.done) answer.alliance = readID(message);
      break;
    case AllianceOperation::Dismiss:
      if (answer.done) answer.alliance = readID(message);
      break;
    default:
      if (type >= AllianceOperation::HandOver && type <= AllianceOperation::Expel)
        answer.target = readID(message);
      answer.alliance = readID(message);
  }
  if (operation->second == AllianceOperation::Contribute) {
    answer.gold = message->ReadCount();
    message->ReadInt();  // not used
  }
  if (!message->CheckError()) data()->SSendOperationBack(operation->second, answer);
}

void AllianceNetManage::GetAIDOfPlayerBack(CommandMessage* message) {
  hand(message, readID, &AllianceInfoDataManage::SSendAIDBack, false);
}

void AllianceNetManage::GetAInfoBack(CommandMessage* message) {
  const auto read = [](CommandMessage* message) {
    AllianceBasicInfo info;
    readID(message);  // not used
    info.president = readID(message);
    info.name = message->ReadString();
    info.memberCount = message->ReadCount();
    info.introduction = message->ReadString();
    info.notice = message->ReadString();
    info.level = message->ReadCount();
    info.construction = message->ReadCount();
    return info;
  };
  hand<AllianceBasicInfo>(message, read, &AllianceInfoDataManage::SSendAInfoBack);
}

void AllianceNetManage::GetARankBack(CommandMessage* message) {
  hand<int>(
      message, [](CommandMessage* message) { return message->ReadInt(); },
      &AllianceInfoDataManage::SSendARankBack);
}

void AllianceNetManage::GetARankListBack(CommandMessage* message) {
  const bool ok = readResult(message);
  const int first = message->ReadInt(), last = message->ReadInt();
  const std::vector<unsigned> alliances = ok ? readIDs(message) : std::vector<unsigned>();
  if (ok && !message->CheckError()) data()->SSendARankListBack(first, last, alliances);
}

void AllianceNetManage::GetAMembersBack(CommandMessage* message) {
  const auto read = [](CommandMessage* message) {
    readID(message);  // neither is used
    readID(message);
    AllianceMembers all;
    all.managers = readMembers(message);
    all.members = readMembers(message);
    for (const auto points : {&AllianceMember::points, &AllianceMember::contributed}) {
      all.leader.*points = message->ReadCount();
      readPoints(message, all.managers, points);
      readPoints(message, all.members, points);
    }
    return all;
  };
  hand<AllianceMembers>(message, read, &AllianceInfoDataManage::SSendAMemberListBack);
}

void AllianceNetManage::GetAppListOfAllianceBack(CommandMessage* message) {
  hand(message, readIDs, &AllianceInfoDataManage::SSendAAppListBack);
}

void AllianceNetManage::GetAppOfPlayerBack(CommandMessage* message) {
  hand(message, readID, &AllianceInfoDataManage::SSendAppOfPlayerBack);
}

void AllianceNetManage::GetInviteListOfAllianceBack(CommandMessage* message) {
  hand(message, readIDs, &AllianceInfoDataManage::SSendAllianceInviteListBack);
}

void AllianceNetManage::GetAIDInviteThePlayerBack(CommandMessage* message) {
  hand(message, readID, &AllianceInfoDataManage::SSendAIDInviteThePlayerBack);
}

void AllianceNetManage::GetAIDofANameBack(CommandMessage* message) {
  const bool ok = readResult(message);
  const std::string name = message->ReadString();
  const unsigned alliance = ok ? readID(message) : 0;
  if (!message->CheckError()) data()->SSendAIDByANameBack(name, alliance);
}

void AllianceNetManage::GetAMemberStateOfPlayerBack(CommandMessage* message) {
  const bool ok = readResult(message);
  readID(message);  // the player
  const unsigned alliance = readID(message);
  AMemberState state;
  if (ok) state = {message->ReadCount(), readID(message)};
  if (!message->CheckError()) data()->SSendAMemberStateBack(ok, alliance, state);
}

void AllianceNetManage::GetARankStateBack(CommandMessage* message) {
  if (!readResult(message)) return;
  const ARankState state{unsigned(message->ReadCount())};
  if (!message->CheckError()) data()->SSendARankStateBack(state);
}

void AllianceNetManage::WarInfoBack(CommandMessage* message) {
  const auto read = [](CommandMessage* message) {
    return AWarInfo{readID(message), readID(message), readID(message)};
  };
  hand<AWarInfo>(message, read, &AllianceInfoDataManage::SSendAWarInfoBack);
}

void AllianceNetManage::GetAllianceAppealInfoBack(CommandMessage* message) {
  const auto requests = message->ReadList(message->ReadUShort(), [message] {
    return ATroopDispatch{readID(message), message->ReadString(), message->ReadUByte()};
  });
  if (!message->CheckError()) data()->SSendAllianceTroopDispatchBack(requests);
}

void AllianceNetManage::AllianceDrawBack(CommandMessage* message) {
  AllianceAnswer answer{.done = readResult(message)};
  int points = 0;
  if (answer.done) {
    answer.level = message->ReadInt();
    answer.prize = message->ReadInt();
    points = message->ReadCount();
  }
  if (!message->CheckError()) data()->SSendAllianceDrawBack(answer, points);
}
