/*
 * Types quantities into a purchase box and opens the settings window, then looks at which texts
 * are on the screen. No server reply is involved: the purchase is judged from the bag and the
 * diamonds as they are set before each try.
 */
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/LayerModule/SettingLayer/SettingLayer.h"
#include "GameLayer/LayerModule/ShopLayer/Purchase.h"
#include "tests/modules/GameModules.h"

TEST_F(GameModules, ARefusedPurchaseTellsTheFirstReason) {
  constexpr int kCard = 24109;  // costs 10 diamonds
  const PurchaseTerms terms{9998, "none", "too many", "full", "poor"};
  eng::EditBox* box = MakeQuantityBox({40, 20});
  scene()->addChild(box);
  for (const bool full : {true, false}) {
    bag().clearData();
    for (int id = 30001; full && !bag().isStorageFull(); ++id) bag().AddGood(id, 1);
    const struct {
      const char *typed, *reason;
      // The reasons come in a fixed order: not a number, nothing typed, over the limit, no room,
      // too poor. At 10 each, 9998 cost 99980 and 3 cost 30, so 99979 and 29 are one short and 30
      // is just enough. A null reason means no message at all.
      int diamonds;
    } cases[] = {{"1 ", "输入数量必须为数字", 0},
                 {"-1", "输入数量必须为数字", 0},
                 {"", "none", 0},
                 {"9999", "too many", 0},
                 {"9998", full ? "full" : "poor", 99979},
                 {"3", full ? "full" : "poor", 29},
                 {"3", full ? "full" : nullptr, 30}};
    for (const auto& [typed, reason, diamonds] : cases) {
      city().SetModuleProperty(OperateSet, Property::Diamonds, diamonds);
      box->setText(typed);
      BuyTyped(kCard, box, terms);
      EXPECT_EQ(find<CustomAlertLayer>([](auto*) { return true; }) != nullptr, reason != nullptr) << typed;
      EXPECT_TRUE(!reason || shows(reason)) << typed;
      // Otherwise the next try would find this message.
      CustomAlertLayer::GetsharedInstance()->closeButtonCallBack();
    }
  }
}

TEST_F(GameModules, TheAccountButtonFitsTheLogin) {
  const std::pair<int, const char*> cases[] = {{0, "账号"}, {1, "退出"}, {3, nullptr}, {6, "账号"}};
  for (const auto& [login, title] : cases) {
    CGameRecordModule::SharedIntance()->SetGameSetIntValue("LoginType", login);
    const eng::Ref<SettingLayer> window = SettingLayer::create();
    scene()->addChild(window);
    // Both texts are looked for each time, so the wrong button is noticed as well as a missing
    // one; with a null title neither may show.
    for (const char* text : {"账号", "退出"})
      EXPECT_EQ(shows(text), title && std::string(title) == text) << login << " " << text;
    window->removeFromParent();
  }
}
