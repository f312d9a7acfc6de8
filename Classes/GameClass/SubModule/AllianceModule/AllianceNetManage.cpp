#include "GameClass/SubModule/AllianceModule/AllianceNetManage.h"

#include <utility>

#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/base/Log.h"

namespace {

constexpr int kGroup = 0x100c;

AllianceInfoDataManage* data() {
  return AllianceInfoDataManage::GetIntance();
}

/// Whether the question could be answered; else its reason is read, and nobody waits on.
bool readResult(CommandMessage* message, bool hasReason = true) {
  if (message->ReadByte() == 1) return true;
  const int reason = hasReason ? message->ReadByte() : 0;
  eng::log("The alliance question %d failed: %d", message->Action() - 1, reason);
  CustomIndicator::sharedInstance()->StopRunning();
  return false;
}

unsigned readID(CommandMessage* message) {
  return static_cast<unsigned>(message->ReadInt());
}

std::vector<unsigned> readIDs(CommandMessage* message) {
  return message->ReadList(message->ReadInt(), [message] { return readID(message); });
}

void readPoints(CommandMessage* message, std::vector<AllianceMember>& members, int AllianceMember::*points) {
  const std::vector<unsigned> values = readIDs(message);
  for (size_t i = 0; i < values.size() && i < members.size(); ++i) members[i].*points = int(values[i]);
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

void AllianceNetManage::ask(AllianceQuestion question, std::initializer_list<unsigned> about) {
  CommandMessage message = request(kGroup, question);
  for (const unsigned number : about) message.WriteInt(int(number));
  NetCenter::sharedNetCenter()->sendCmd(message, true);
}

void AllianceNetManage::GetAIDofAName(const std::string& name) {
  CommandMessage message = request(kGroup, AskByName);
  message.WriteString(name);
  NetCenter::sharedNetCenter()->sendCmd(message, true);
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
      {kGroup, AskHelpRequests + 1, &AllianceNetManage::GetAllianceAppealInfoBack},
  };
  parseReply(this, kReplies, message);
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
    info.memberCount = message->ReadInt();
    info.introduction = message->ReadString();
    info.notice = message->ReadString();
    info.level = message->ReadInt();
    info.construction = message->ReadInt();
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
  if (!message->CheckError()) data()->SSendARankListBack(first, last, alliances);
}

void AllianceNetManage::GetAMembersBack(CommandMessage* message) {
  const auto read = [](CommandMessage* message) {
    readID(message);  // neither is used
    readID(message);
    AllianceMembers all;
    all.managers = readMembers(message);
    all.members = readMembers(message);
    for (const auto points : {&AllianceMember::points, &AllianceMember::contributed}) {
      all.leader.*points = message->ReadInt();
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
  if (ok) state = {message->ReadInt(), readID(message)};
  if (!message->CheckError()) data()->SSendAMemberStateBack(ok, alliance, state);
}

void AllianceNetManage::GetARankStateBack(CommandMessage* message) {
  if (!readResult(message)) return;
  const ARankState state{readID(message)};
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
