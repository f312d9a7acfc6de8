#include "GameLayer/LayerModule/ChatLayer/ChatLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/SubModule/ChatModule/PlayerChatDataManager.h"
#include "LocalizedString.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

static const char* channelPrefix(int type) {
  switch (type) {
    case ChatWorld:
      return LocalizedString("[name-世界,id-0,color-100-200-50]", "世界");
    case ChatCountry:
      return LocalizedString("[name-国家,id-0,color-100-200-50]", "国家");
    case ChatAlliance:
      return LocalizedString("[name-联盟,id-0,color-100-200-50]", "联盟");
    default:
      return "";
  }
}

static std::vector<ChatPiece> piecesOf(const ChatData& line) {
  std::vector<ChatPiece> pieces = parseChatText(channelPrefix(line.type));
  if (line.type != ChatSystem) {
    const bool isOwnPrivate = line.type == ChatPrivate && !line.receiverName.empty();
    const std::string name =
        isOwnPrivate ? LocalizedFormat("对%s说", "对%s说", {line.receiverName}) : line.senderName;
    pieces.push_back({.text = name,
                      .isName = true,
                      .color = {255, 255, 0},
                      .player = line.senderId,
                      .vipLevel = line.vipLevel});
  }
  for (ChatPiece& piece : parseChatText(line.content)) pieces.push_back(std::move(piece));
  return pieces;
}

bool ChatLayer::init(int type, Size size) {
  setContentSize(size);
  view_ = ScrollView::create(size);
  view_->setDirection(ScrollDirection::Vertical);
  addChild(view_);
  setChatType(type);
  for (const char* event : {"CHAT_MESSAGE_BACK", "SYSTEM_MESSAGE_BACK"})
    NotificationCenter::shared()->observe(event, call(this, &ChatLayer::ShowNewMessage));
  return true;
}

void ChatLayer::setChatType(int type) {
  type_ = type;
  lines_.clear();
  for (const ChatData& line : playerData<PlayerChatDataManager>()->GetChatData(type)) add(piecesOf(line));
  arrange();
}

void ChatLayer::ShowNewMessage(Object* object) {
  const ChatData line = dynamic_cast<TDataType<ChatData>*>(object)->GetValue();
  if (line.type != type_ && (type_ != ChatAll || line.type == ChatSystem)) return;
  add(piecesOf(line));
  arrange();
}

void ChatLayer::showNotice(const char* text) {
  add({{text}});
  arrange();
}

void ChatLayer::add(const std::vector<ChatPiece>& pieces) {
  constexpr size_t kMost = 30;
  if (lines_.size() == kMost) lines_.pop_front();
  lines_.push_back(ChatLine::create(pieces, getContentSize().width));
}

/// From the top down; what has no room scrolls up and out.
void ChatLayer::arrange() {
  Node* content = view_->getContainer();
  content->removeAllChildren(false);
  float height = 0;
  for (const ChatLine* line : lines_) height += line->getContentSize().height;
  height = std::max(height, getContentSize().height);
  content->setContentSize({getContentSize().width, height});
  for (ChatLine* line : lines_) {
    height -= line->getContentSize().height;
    line->setPosition(0, height);
    content->addChild(line);
  }
  view_->setContentOffset({});
}
