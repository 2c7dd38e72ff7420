// Books what replies bring and take.
#include "core/ChessApplication.h"
#include "data/Bounds.h"
#include "data/ChessData.h"
#include "model/Balances.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "screens/general_growth/ActorRecruitOrJobUpLayer.h"

namespace {

constexpr int kGeneralTips = -99;

// The records of "goods", which some replies hold in lists of lists.
std::vector<ConsumeElem> goodsOf(const Json::Value& result, bool nested) {
    std::vector<ConsumeElem> records;
    const auto append = [&records](const Json::Value& list) {
        if (!list.isArray()) return;
        for (const Json::Value& record : list) records.emplace_back().loadJson(record);
    };
    const Json::Value& goods = jsonMember(result, "goods");
    if (!nested)
        append(goods);
    else if (goods.isArray())
        std::for_each(goods.begin(), goods.end(), append);
    return records;
}

// An item that is one of its own need not say so.
int amountOf(const ConsumeElem& record) {
    const GoodsItem* item = vxData->m_mGoodsItem[record.goodID];
    return item && !item->consumable ? std::max(record.count, 1) : record.count;
}

bool holds(const std::vector<ConsumeElem>& goods, int goodsId) {
    return std::any_of(goods.begin(), goods.end(),
                       [goodsId](const ConsumeElem& record) { return record.goodID == goodsId; });
}

} // namespace

std::map<int, int> History::onHttpGoodsAdd(Json::Value result, bool collect, bool nested, bool addBalances) {
    std::vector<ConsumeElem> goods = goodsOf(result, nested);
    const Json::Value& made = jsonMember(result, "curMakeGood");
    if (made.isObject()) goods.emplace_back().loadJson(made);
    const Ids rises = takeTotals(result, goods);
    Ids gained;
    for (ConsumeElem& record : goods) {
        // What a total holds already is not booked again.
        const bool hasTotalElsewhere = !addBalances && record.goodID <= kArenaCoin;
        if (packGoodsAdd(&record, !rises.count(record.goodID) && !hasTotalElsewhere).empty()) continue;
        if (const int amount = amountOf(record)) gained[record.goodID] += amount;
    }
    // What there is now of some goods, those just gained included.
    for (const auto& [goodsId, count] : jsonIds(jsonMember(result, "curCount")))
        if (isKeptGoods(goodsId)) consumableCounts[goodsId] = count;
    takeGenerals(jsonMember(result, "hero"));
    takeActivityCoins(jsonMember(jsonMember(result, "activityCoin"), "list"));
    for (const auto& [goodsId, rise] : rises)
        if (rise > 0) gained.emplace(goodsId, rise);
    return collect ? gained : Ids();
}

// The result says how much each balance that the reply names has risen.
std::map<int, int> History::takeTotals(const Json::Value& result, const std::vector<ConsumeElem>& goods) {
    Ids rises;
    for (const Balance& balance : allBalances()) {
        const Json::Value& total = jsonMember(result, balance.member);
        // VIP experience comes with purchases alone, and other replies use the name of
        // the arena coin for counts of theirs.
        if (!total.isInt() || balance.goodsId == kVipExp) continue;
        if (balance.goodsId == kArenaCoin && !holds(goods, kArenaCoin)) continue;
        rises[balance.goodsId] = boundedCount(total.asInt()) - balance.get(*this);
        balance.set(*this, boundedCount(total.asInt()));
    }
    return rises;
}

void History::takeGenerals(const Json::Value& heroes) {
    Ids joined;
    const auto join = [&](Json::Value record) {
        const int heroId = jsonInt(record, "heroID");
        if (!vxData->m_mDicHero[heroId - 1]) {
            log("unknown general %d left out", heroId);
            return;
        }
        initNetHeroElem(playerInfo->addHero(record), true, -1, nullptr, false);
        if (isOwnActor(heroId)) joined[heroId] = 1;
    };
    if (heroes.isObject()) join(heroes);
    if (heroes.isArray()) std::for_each(heroes.begin(), heroes.end(), join);
    // Over the list of all that was gained, which the caller opens afterwards.
    constexpr int kOverList = 1;
    ChessApplication* application = ChessApplication::getInstance();
    if (joined.size() == 1 && application)
        application->AddFunctionLayer(ActorRecruitOrJobUpLayer::create(joined.begin()->first), kOverList);
    if (joined.size() > 1) ITools::getInstance()->createGlobalGoodList(joined, kGeneralTips);
}

void History::takeActivityCoins(const Json::Value& coins) {
    if (!coins.isArray()) return;
    LimitedLoopDataModel* event = LimitedLoopDataModel::getInstance();
    for (const Json::Value& coin : coins) {
        const int goodsId = jsonInt(coin, "goodID");
        const int count = jsonCount(coin, "count");
        consumableCounts[goodsId] = count;
        if (goodsId != event->getCoinGoodId()) continue;
        event->setCoinNum(count);
        NotificationCenter::getInstance()->postNotification("LIMITEDLOOP_COIN_UPDATE");
    }
}

void History::onHttpConsumeReduce(Json::Value result) {
    const Json::Value& consumed = jsonMember(result, "consume");
    if (!consumed.isArray()) return;
    for (const Json::Value& record : consumed) {
        const int goodsId = jsonInt(record, "goodID");
        const auto owned = consumableCounts.find(goodsId);
        if (owned != consumableCounts.end() && isKeptGoods(goodsId))
            owned->second = std::max(0, owned->second - jsonCount(record, "count"));
    }
}
