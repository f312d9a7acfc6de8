#include "GameLayer/LayerModule/ChatLayer/ChatLine.h"

#include <map>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"
#include "GameLayer/LayerModule/ChatLayer/ChatPlayerMenu.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "engine/text/Label.h"
#include "engine/ui/Menu.h"

using namespace eng;

namespace {

constexpr float kFontSize = 10;

ChatPiece parseToken(std::string_view inside, bool isPlayer) {
  std::map<std::string, std::string> values;
  for (const std::string& item : split(inside, ','))
    if (const size_t equals = item.find('='); equals != item.npos)
      values[item.substr(0, equals)] = split(item, '=')[1];

  ChatPiece piece{.text = values["name"], .isName = true};
  (isPlayer ? piece.player : piece.goods) = toInt(values["id"]);
  const std::vector<std::string> color = split(values["color"], '-');
  if (color.size() >= 3) {
    piece.color = {uint8_t(toInt(color[0])), uint8_t(toInt(color[1])), uint8_t(toInt(color[2]))};
  } else if (isPlayer && color.empty()) {
    piece.color = {255, 255, 0};
  }
  return piece;
}

/// How many of the characters have room.
size_t countFitting(std::u32string_view text, float room) {
  const auto fits = [&](size_t count) {
    return measureText(encodeUtf8(text.substr(0, count)), {.size = kFontSize, .box = {}}).width <= room;
  };
  size_t fitting = 0, tooMany = text.size() + 1;
  while (tooMany - fitting > 1) {
    const size_t middle = (fitting + tooMany) / 2;
    (fits(middle) ? fitting : tooMany) = middle;
  }
  return fitting;
}

Label* makeLabel(const std::string& text, Color color) {
  Label* label = Label::create(text, kFontSize);
  label->setAnchorPoint(0, 0);
  label->setColor(color);
  SetShadowForLabelTTF(label, {1, 1}, 0.7f, 0.3f);
  return label;
}

/// Goods and players that a tap shows.
Node* makeToken(const ChatPiece& piece) {
  Label* label = makeLabel("[" + piece.text + "]", piece.color);
  Size size = label->getContentSize();
  MenuItem* token = MenuItem::create();
  token->addChild(label);
  if (piece.vipLevel > 0) {
    constexpr float kScale = 0.7f;
    Sprite* badge = Sprite::createWithFrameName("vip_v" + std::to_string(piece.vipLevel) + ".png");
    badge->setAnchorPoint(0, 0);
    badge->setPosition(size.width, -1);
    badge->setScale(kScale);
    token->addChild(badge);
    size.width += badge->getContentSize().width * kScale + 2;
  }
  token->setContentSize(size);
  token->setAnchorPoint(0, 0);
  const bool isOwn = piece.player == GeneralDataManage::sharedInstance()->GetPlayID();
  token->setEnabled(piece.goods != 0 || (piece.player != 0 && !isOwn));
  token->onClick(call(token, [piece, token] {
    constexpr int kFirstEquipment = 60000;
    if (piece.player != 0) {
      ChatPlayerMenu::show(token, {piece.player, piece.text});
    } else if (piece.goods < kFirstEquipment) {
      ItemShowLayer::create(piece.goods)->showOnScreen(token);
    } else {
      auto* card = EquipShowLayer::createFromSceneFile({piece.goods}, false, nullptr, false);
      card->setOperateButtonVisible(false);
      card->showOnScreen(token);
    }
  }));
  return token;
}

}  // namespace

std::vector<ChatPiece> parseChatText(std::string_view text) {
  constexpr std::string_view kOpeners = "[<(", kClosers = "]>)";
  std::vector<ChatPiece> pieces;
  while (!text.empty()) {
    const size_t begin = text.find_first_of(kOpeners);
    const size_t end = begin == text.npos ? begin : text.find(kClosers[kOpeners.find(text[begin])], begin);
    const std::string_view plain = text.substr(0, end == text.npos ? end : begin);
    if (!plain.empty()) pieces.push_back({std::string(plain)});
    if (end == text.npos) break;
    if (text[begin] != '(')
      pieces.push_back(parseToken(text.substr(begin + 1, end - begin - 1), text[begin] == '<'));
    text.remove_prefix(end + 1);
  }
  return pieces;
}

bool ChatLine::init(const std::vector<ChatPiece>& pieces, float width) {
  Menu* menu = Menu::create();
  float x = 0, y = 0;
  const auto add = [&](Node* piece) {
    piece->setPosition(x, y);
    menu->addChild(piece);
    x += piece->getContentSize().width;
  };
  const auto startRow = [&] {
    x = 0;
    y -= kRowHeight;
  };
  for (const ChatPiece& piece : pieces) {
    if (piece.isName) {
      Node* token = makeToken(piece);
      if (x > 0 && x + token->getContentSize().width > width) startRow();
      add(token);
      continue;
    }
    const std::u32string text = decodeUtf8(piece.text);
    for (std::u32string_view rest = text; !rest.empty();) {
      const size_t count = std::max<size_t>(countFitting(rest, width - x), x == 0);
      if (count > 0) add(makeLabel(encodeUtf8(rest.substr(0, count)), piece.color));
      rest.remove_prefix(count);
      if (!rest.empty()) startRow();
    }
  }
  setContentSize({width, kRowHeight - y});
  menu->setPosition(0, -y);
  addChild(menu);
  return true;
}
