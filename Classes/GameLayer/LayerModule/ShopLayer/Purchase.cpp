#include "GameLayer/LayerModule/ShopLayer/Purchase.h"

#include <algorithm>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameFunction.h"

using namespace eng;

EditBox* MakeQuantityBox(Size size) {
  EditBox* box = EditBox::create(size, NineSlice::createWithFile("shurukuang.png"));
  box->setMaxLength(4);
  box->setInputMode(InputMode::Decimal);
  box->setReturnKind(ReturnKind::Done);
  box->setFontColor(colors::black);
  box->setText("1");
  return box;
}

int GetQuantity(const EditBox* box) {
  return StringToInteger(box->getText());
}

void BuyTyped(int goods, EditBox* box, const PurchaseTerms& terms) {
  if (!std::ranges::all_of(box->getText(), [](char c) { return c >= '0' && c <= '9'; })) {
    box->setText("1");
    return tell("输入数量必须为数字");
  }
  const int count = GetQuantity(box);
  if (count <= 0) return tell(terms.none);
  if (count > terms.most) return tell(terms.tooMany);
  if (playerData<StorageDataManage>()->isStorageWillFull(goods, count)) return tell(terms.bagFull);
  const double held = controlModule<TaskDataProvideModule>()->GetResourceCount(Property::Diamonds);
  if (held < double(count) * GoodsRules::price(goods, Property::Diamonds)) return tell(terms.tooPoor);
  netModule<StorageNetModule>()->CTS_OperateGoods(goods, count, Property::Diamonds);
}
