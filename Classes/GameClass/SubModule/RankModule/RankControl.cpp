#include "GameClass/SubModule/RankModule/RankControl.h"

#include <algorithm>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameConfig.h"
#include "GameDate.h"
#include "GameFunction.h"

using namespace eng;

static RankPage toPage(int number, const Json& answer) {
  RankPage page{number,
                std::max(answer["count"].number(), 0),
                answer["pm"].text(),
                GameDate(answer["refreshtime"].number()).text(),
                {}};
  std::ranges::copy_if(answer["data"], std::back_inserter(page.rows), &Json::isObject);
  return page;
}

void RankControl::RequestRankData(int page, RankType type, Callback<const RankPage&> done) {
  const int player = GeneralDataManage::sharedInstance()->GetPlayID();
  const std::string address = GameConfig::shared().url("vrelphp/rank/index.php", WEB_HOSTNAME) +
                              "?p=" + std::to_string(page) + "&t=" + std::to_string(type) +
                              "&id=" + std::to_string(player);
  const auto finish = [this, page, done = std::move(done), request = ++requests_](const HttpReply& reply) {
    if (request != requests_) return;  // the connection was lost and the player has gone on meanwhile
    stopWaiting();
    const auto answer = reply.ok() ? Json::parse(reply.body) : std::nullopt;
    if (!answer || !answer->isObject()) return tell("获取排行失败");
    done(toPage(page, *answer));
  };
  startWaitingForHost();  // the transfer has its own time-out
  httpGet(address, call(this, finish));
}
