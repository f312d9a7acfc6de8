/*
 * Turns server status numbers and the store's table of login types into values that the login
 * screen and its choosers show.
 */
#include "GameLayer/LayerModule/LoginLayer/LoginChoices.h"

#include "MarketAPI.h"

const ServerState* serverState(int status) {
  // The place in the table is the status number, so the order matters: 1 gives the yellow entry.
  static constexpr ServerState kStates[] = {
      {{0, 255, 0}, "正常", "(流畅)"},
      {{255, 255, 0}, "繁忙", "(繁忙)"},
      {{255, 0, 0}, "拥挤", "(拥挤)"},
      {{166, 166, 166}, "维护", "(维护)"},
  };
  return status >= 0 && status < int(std::size(kStates)) ? &kStates[status] : nullptr;
}

std::vector<LoginTypeChoice> offeredLoginTypes() {
  std::vector<LoginTypeChoice> types;
  const eng::Dictionary* offered = MarketAPI::GetSharedInstance()->getMarketShowLoginType();
  // The entries are keyed "0", "1" and so on. A key without an entry is skipped, and no table
  // gives an empty list.
  for (size_t i = 0; offered && i < offered->count(); ++i)
    if (const eng::Dictionary* type = offered->dictionary(std::to_string(i)))
      types.push_back({type->number("ID"), type->text("name")});
  return types;
}

std::string nameOfLoginType(int type) {
  for (const LoginTypeChoice& choice : offeredLoginTypes())
    if (choice.type == type) return choice.name;
  return "";
}
