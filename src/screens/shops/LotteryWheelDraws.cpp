// What the wheel asks the server, and the show of a draw.
#include "data/CellText.h"
#include "data/WheelRules.h"
#include "screens/shops/CurrencyShops.h"
#include "screens/shops/LotteryWheel.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TouchVeil.h"

namespace {

// The fast run takes 99 / 60 = 1.65 s; the last lap adds half a second, however far it goes.
constexpr int kFastSteps = 99;
constexpr float kFastStep = 1.0f / 60, kLastLap = 0.5f, kRestOnPrize = 1, kRestOnPrizes = 0.5f;

// Takes 0.15 s in all and ends at scale 1, so the node is left at its normal size.
Action* pulse() {
    constexpr float kBeat = 0.05f;
    return Sequence::create(ScaleTo::create(kBeat, 1.1f), ScaleTo::create(kBeat, 0.9f), ScaleTo::create(kBeat, 1));
}

// Replaces the whole list with the reply's instead of adding to it, so both callers must pass a
// reply that carries all claimed chests.
void takeClaimedChests(const Json::Value& result) {
    history->playerInfo->weekLotteryChests = jsonIds(jsonMember(result, "weekLotteryChestArr"));
}

} // namespace

// The prize map doubles as the mark of a finished request: while it is empty, a show asks the
// server, afterwards it redraws from what is kept. A reply without usable prizes leaves it empty,
// so the next show asks again.
void LotteryWheel::show() {
    setVisible(true);
    if (!zhuanPanMap.empty()) return switchtoFashionLayer();
    ITools::getInstance()->call("getLottery", NetForm::ofPlayer(), this,
                                [this](const Json::Value& result) { takePrizes(result); });
}

void LotteryWheel::takePrizes(const Json::Value& result) {
    takeClaimedChests(result);
    history->playerInfo->setWeekLotteryCount(jsonCount(result, "weekLotteryCount"));
    for (const Json::Value& row : jsonMember(result, "net_zhuanpan")) {
        NetZhuanPan& prize = zhuanPanMap[jsonInt(row, "id")];
        const auto goods = CellText::getGoodsMapData(jsonText(row, "goodid"));
        // One cell shows one kind of goods, so the first entry of the parsed map counts. When the
        // text holds none, a new prize keeps id 0 and count 0.
        if (!goods.empty()) std::tie(prize.goodsId, prize.count) = *goods.begin();
        prize.isRare = jsonInt(row, "rare") == 1;
    }
    // The ring has no gaps: it ends before the first id that is missing.
    int lastId = 0;
    while (zhuanPanMap.contains(lastId + 1)) ++lastId;
    // With ids 1, 2, 3 and 5, lastId is 3 and cell 5 goes. Later code turns an id into the index
    // id - 1, which a gap would shift.
    std::erase_if(zhuanPanMap, [lastId](const auto& cell) { return cell.first < 1 || cell.first > lastId; });
    if (!zhuanPanMap.empty()) switchtoFashionLayer();
}

// --- draws --------------------------------------------------------------------

void LotteryWheel::startZhuang(int times, int price) {
    // Too few points end it here: the host is told the price and no request goes out. The price
    // itself is not sent, just the number of draws.
    if (history->getConsumeNum(kWheelPoints) < price) return host.lacksPoints(price);
    for (const Cell& cell : cells) cell.light->setVisible(false);
    ITools::getInstance()->call("lottery", NetForm::ofPlayer().add("times", times), this,
                                [this](const Json::Value& result) { takeDraw(result); });
}

// Takes over everything the reply changes before any light moves. The goods and heroes are kept in
// members because endDraw shows them after the animation.
void LotteryWheel::takeDraw(const Json::Value& result) {
    lotteryGoods = bookQuietly(result, false);
    PlayerInfo& player = *history->playerInfo;
    // The present value is the fallback, so a reply without the field leaves luck as it was; the
    // week's count is treated alike.
    player.setLuck(jsonCount(result, "luck", player.getLuck()));
    player.setWeekLotteryCount(jsonCount(result, "weekLotteryCount", player.getWeekLotteryCount()));
    lotteryHeroes.clear();
    for (const Json::Value& card : jsonMember(result, "heroes")) lotteryHeroes.push_back(jsonInt(card, "goodID"));
    std::vector<int> lotteryIds;
    // An id with no prize on the ring is dropped, since lightCells would use it as an index into
    // cells.
    for (const auto& [draw, id] : jsonIds(jsonMember(result, "ids")))
        if (zhuanPanMap.contains(id)) lotteryIds.push_back(id);
    // Who leaves now, or draws again, would not see these prizes, and the generals would not join.
    veil = TouchVeil::cover(getParent()->getParent());
    // The number of usable ids decides, not the number of draws asked for. Ten draws of one cell
    // still count as ten; if no id is usable, the light runs without a target.
    if (lotteryIds.size() > 1)
        lightCells(lotteryIds);
    else
        runLightTo(lotteryIds.empty() ? 0 : lotteryIds.front());
}

// Ends on index cellId - 1. For cell 5 the last lap makes five moves of 0.1 s, over indexes 0 to
// 4. For 0 that loop is skipped, so nothing is divided by zero and the light rests where the fast
// run ended.
void LotteryWheel::runLightTo(int cellId) {
    // The remainder lets the steps go round the ring: with 10 cells, step 98 lands on index 8.
    // There must be at least one cell.
    const auto placeOf = [this](int step) { return cells[step % cells.size()].button->getPosition(); };
    std::vector<Action*> steps;
    for (int step = 0; step < kFastSteps; ++step) steps.push_back(MoveTo::create(kFastStep, placeOf(step)));
    for (int step = 0; step < cellId; ++step)
        steps.push_back(MoveTo::create(kLastLap / static_cast<float>(cellId), placeOf(step)));
    // endDraw stands last in the sequence, so the veil stays until the light has rested on the
    // prize.
    steps.insert(steps.end(), {pulse(), DelayTime::create(kRestOnPrize), CallFunc::create([this] { endDraw(); })});
    bgLight->setPosition(placeOf(0));
    bgLight->setVisible(true);
    bgLight->runAction(Sequence::create(steps));
}

void LotteryWheel::lightCells(const std::vector<int>& cellIds) {
    // The set visits each cell once, while the count runs over the full list: ids 3, 3, 7 light
    // two cells, marked 2 and 1.
    for (const int id : std::set(cellIds.begin(), cellIds.end())) {
        const Cell& cell = cells[id - 1];
        cell.hits->setString(std::to_string(std::ranges::count(cellIds, id)));
        cell.light->setVisible(true);
        cell.light->runAction(pulse());
    }
    // This wait starts together with the pulses and outlasts them, 0.5 s against 0.15 s, so
    // endDraw is called once for all cells.
    runAction(Sequence::create(DelayTime::create(kRestOnPrizes), CallFunc::create([this] { endDraw(); })));
}

// Both shows finish here, and it needs the veil and the results that takeDraw set.
void LotteryWheel::endDraw() {
    bgLight->setVisible(false);
    veil->removeFromParent();
    for (const int card : lotteryHeroes) onGetHero(card);
    switchtoFashionLayer();
    openScreen(TakeGoodsLayer::create(nullptr, lotteryGoods, false));
}

// --- the week's chests --------------------------------------------------------

void LotteryWheel::tapChest(int index) {
    // Below the needed number of draws a tap just shows what the chest holds. The server counts
    // chests from 1, so index 0 is claimed as number 1.
    if (history->playerInfo->getWeekLotteryCount() >= vxData->m_vZhuanPanTimes[index])
        return lotteryCountChest(index + 1);
    openScreen(TakeGoodsLayer::create(nullptr, vxData->m_mZhuanPanGoods[index], false));
}

void LotteryWheel::lotteryCountChest(int number) {
    const auto claimed = [this](const Json::Value& result) {
        // Must come before the page is redrawn, so that it is drawn with the new list of claimed
        // chests.
        takeClaimedChests(result);
        showRewards(result);
        switchtoFashionLayer();
    };
    ITools::getInstance()->call("lotteryCountChest", NetForm::ofPlayer().add("id", number), this, claimed);
}
