/*
 * Sends recharge replies of group 0x1017 and VIP replies of group 0x1019 and checks the offers
 * kept, the amounts credited and the gift. Offers have to be listed before a payment can be
 * matched to one; a payment without a known offer falls back to the amount in the message. All of
 * it ends in the city's properties or the bag.
 */
#include <cmath>

#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyControl.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "tests/modules/GameModules.h"

namespace {

using Offer = std::tuple<i32, u8, f32, f32>;
// An offer's second field. An offer with another number, such as 5, credits nothing.
enum : u8 { ForGold = 0, ForMoney = 1, ForMagicka = 2 };

class Recharge : public GameModules {
 protected:
  static const auto& offers() { return playerData<MoreMoneyDataManage>()->GetRechargeInfoList(); }
  static void offer(const List<u16, Offer>& offers) { answer(0x1017, 2, u8(1), offers); }
  static double held(int property) { return city().GetModuleProperty(property); }
};

TEST_F(Recharge, OffersAreKeptAsFarAsTheyCanBeUsed) {
  answerCut([] { return offers().empty(); }, 0x1017, 2, u8(1), List<u16, Offer>{{1, ForMoney, 6.f, 60.f}});
  // Only the first is kept: a price that is no number or negative and an amount too large to hold
  // are dropped one by one, without losing the rest of the list.
  offer({{1, ForMoney, 6.f, 60.f},
         {2, ForMoney, NAN, 60.f},
         {3, ForMoney, 6.f, 1e38f},
         {4, ForMoney, -1.f, 60.f}});
  EXPECT_EQ(offers().size(), 1u);
  offer({{4, ForMoney, 128.f, 1408.f}});
  EXPECT_EQ(offers().size(), 2u) << "those that aren't listed again stay";
  answer(0x1017, 2, u8(0), u8(3));
  EXPECT_EQ(offers().size(), 2u);

  auto* data = playerData<MoreMoneyDataManage>();
  // 1408 / 1280 - 1 = 0.1, the share on top of the table's amount.
  EXPECT_FLOAT_EQ(data->GetRechargeDiscount(4), 0.1f) << "over the table's 1280";
  EXPECT_EQ(data->GetRechargeDiscount(1), 0);
  EXPECT_FALSE(data->IsDiscountRecharge(1));
  offer({{77, ForMoney, 1.f, 5.f}});
  // An offer the table doesn't know counts as a discount, though no rate can be worked out for it.
  EXPECT_TRUE(data->IsDiscountRecharge(77));
  EXPECT_EQ(data->GetRechargeDiscount(77), 0) << "the table has none";
}

TEST_F(Recharge, WhatTheServerSaysOfAPaymentIsCredited) {
  offer({{4, ForMoney, 128.f, 1400.f},
         {7, ForGold, 100.f, 5000.f},
         {8, ForMagicka, 100.f, 3000.f},
         {99, ForMoney, 1.f, 1.f},
         {9, 5, 1.f, 1.f}});
  // The cases run in order on one balance. Offer 7 fails at 0 diamonds; later 1400 + 30 + 60 + 5 =
  // 1495 are there to pay its 100.
  city().SetModuleProperty(OperateSet, Property::Diamonds, 0);
  city().SetModuleProperty(OperateSet, Property::StorageCap, 500);
  const struct {
    i32 offer, amount;
    int diamonds, gold, magicka;
    bool told;
  } cases[] = {
      {7, 5000, 0, 0, 0, false},      // too poor
      {4, 1, 1400, 0, 0, true},       // the offer's own amount
      {99, 30, 30, 0, 0, true},       // the amount that was chosen
      {55, 60, 60, 0, 0, true},       // forgotten by a new connection
      {99, 5, 5, 0, 0, false},        // a small gift
      {7, 5000, -100, 500, 0, true},  // as much as the warehouse takes
      {8, 3000, -100, 0, 500, true}, {9, 5000, 0, 0, 0, false},
  };
  for (const auto& [offer, amount, diamonds, gold, magicka, told] : cases) {
    const double before[] = {held(Property::Diamonds), held(Property::Gold), held(Property::Magicka)};
    answer(0x1017, 6, u8(1), offer, amount);
    EXPECT_EQ(held(Property::Diamonds) - before[0], diamonds) << offer;
    // For gold and magicka only the sign is compared, so the 500 in the table just means that
    // something came. Diamonds are compared exactly.
    EXPECT_EQ(held(Property::Gold) - before[1] > 0, gold > 0) << offer;
    EXPECT_EQ(held(Property::Magicka) - before[2] > 0, magicka > 0) << offer;
    EXPECT_EQ(shows("充值成功"), told) << offer << " " << amount;
    // Closes the message, or the next case would still find the text of this one.
    CustomAlertLayer::GetsharedInstance()->closeButtonCallBack();
  }
  const double diamonds = held(Property::Diamonds);
  answerCut([&] { return held(Property::Diamonds) == diamonds; }, 0x1017, 6, u8(1), i32(4), i32(1400));
  // Code 0 in a refusal must not show its text, which speaks of success; the others tell their
  // reason.
  for (const auto& [error, text] :
       {std::pair{0, "充值成功"}, {1, "充值信息ID不存在"}, {2, "充值玩家ID不存在"}}) {
    answer(0x1017, 6, u8(0), u8(error));
    EXPECT_EQ(shows(text), error != 0) << error;
  }
  EXPECT_EQ(held(Property::Diamonds), diamonds);
}

TEST_F(Recharge, AVipGiftIsTakenOnce) {
  auto* vip = playerData<VIPManager>();
  const auto tell = [](bool active, int points, int gift, bool received) {
    answer(0x1019, 2, u8(1), u8(active), i32(points), "2026-01-01 00:00:00", "2099-01-01 00:00:00", i32(gift),
           u8(received));
  };
  // Sent without a waiting indicator, since the server tells the membership unasked.
  answerCut<false>([&] { return !vip->IsVIP(500); }, 0x1019, 2, u8(1), u8(1), i32(10), "2026-01-01 00:00:00",
                   "2099-01-01 00:00:00", i32(25110), u8(0));
  EXPECT_FALSE(vip->IsCanGetVIPGift(500));
  tell(true, 5, 0, false);
  EXPECT_FALSE(vip->IsCanGetVIPGift(500)) << "too few points";
  tell(true, 10, 25110, false);
  EXPECT_TRUE(vip->IsCanGetVIPGift(500));
  EXPECT_FALSE(vip->IsCanGetVIPGift(501));
  // A cut answer must leave the gift claimable, or the player could lose it without getting the
  // goods.
  answerCut([&] { return vip->IsCanGetVIPGift(500); }, 0x1019, 4, u8(1), i32(25110));
  answer(0x1019, 4, u8(0), u8(0));
  EXPECT_TRUE(vip->IsCanGetVIPGift(500)) << "refused";
  answer(0x1019, 4, u8(1), i32(25110));
  EXPECT_FALSE(vip->IsCanGetVIPGift(500));
  EXPECT_EQ(bag().GetGoodCount(25110), 1);
  tell(true, 100, 25111, true);
  EXPECT_FALSE(vip->IsCanGetVIPGift(500)) << "taken before";
  // The end date is still far off, so it is the active flag that closes the gift. The level is
  // kept and follows the points: 300 give level 3.
  tell(false, 300, 25112, false);
  EXPECT_FALSE(vip->IsCanGetVIPGift(500)) << "the membership is over";
  EXPECT_EQ(vip->GetVIPLevel(500), 3);
}

}  // namespace
