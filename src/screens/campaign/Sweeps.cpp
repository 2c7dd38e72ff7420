/*
 * Keeps the rules of sweeping: which stages qualify, how many sweeps are left and how they are
 * paid for, free ones before tickets. offerSweeps() cuts a dialog's list to what can be paid and
 * hands it to the opener. sendSweep() and sendBatchSweep() ask the server, and takeSweeps() books
 * the reply; no sweep is spent before that.
 */
#include "screens/campaign/Sweeps.h"

#include "model/IdLists.h"
#include "model/PassInfoTool.h"
#include "net/ServerTool.h"
#include "screens/campaign/MainQuestSweepLayer.h"
#include "screens/campaign/StageParts.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Kit.h"

namespace {

void bookSweep(int warId) {
    PassInfoTool::getInstance()->AddBattleWinDate(warId, 0);
    spendSweeps(1);
}

void takeSweeps(YxLayer* screen, const Json::Value& result, const std::vector<int>& warIds, const SweepManner& manner,
                const std::function<void()>& onBooked) {
    const auto goods = (manner.takesGift ? bookSweepRewards : bookStageRewards)(result, manner.place);
    openScreen(TakeGoodsLayer::create(screen, goods, manner.marksNewPlayers && history->playerInfo->getIsNoob() == 1));
    for (const int warId : warIds) bookSweep(warId);
    // Comes after the spending, so that the callback sees the new counts. It is called in every
    // case and so must hold a function.
    onBooked();
    if (!jsonBool(result, "rechargePop")) return;
    // The flag stays in history even if the manner does not have the offer made at once.
    history->setNewFirstRechargePop(true);
    if (manner.offersAtOnce)
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(kFirstTopUpWanted, nullptr);
}

} // namespace

// Once the day is over, the stored count belongs to the old day and is taken as 0. A VIP level
// without data has no free sweeps. A quota of 5 with 3 used leaves 2.
int freeSweepsLeft() {
    const VipData* vip = vxData->m_mVipData[history->playerInfo->getVIP()];
    const int used = ServerTool::getInstance()->isDayOver() ? 0 : history->getVipSweepWarNum();
    return std::max((vip ? vip->crusade : 0) - used, 0);
}

int sweepsLeft() { return freeSweepsLeft() + history->getConsumeNum(kSweepTicket); }

void spendSweeps(int count) {
    // freeSweepsLeft() ignores the stored count once the day is over, but the sum below is built
    // on it, so the new day has to begin first.
    if (ServerTool::getInstance()->isDayOver()) ServerTool::getInstance()->beginDay();
    const int free = std::min(count, freeSweepsLeft());
    history->setVipSweepWarNum(history->getVipSweepWarNum() + free);
    // With 3 to spend, 2 free and 4 tickets, the used count rises by 2 and 3 tickets remain.
    history->consumableCounts[kSweepTicket] = std::max(history->getConsumeNum(kSweepTicket) - (count - free), 0);
}

bool isSweepable(int warId) {
    const PassInfoTool* progress = PassInfoTool::getInstance();
    return progress->getWarStarNumByWarId(warId) >= kStarsToSweep && !progress->dayWarIsPassWar(warId);
}

// Empty if the stage or its map is unknown.
std::string stageNameWithMap(int warId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    const NetMapName* map = war ? vxData->m_mNetMapName[war->mapid] : nullptr;
    return map ? Fmt("%s%s%s", map->name, LL("dot"), war->name) : std::string();
}

// The gift stays as it is unless the reply holds both of its values.
std::map<int, int> bookSweepRewards(const Json::Value& result, const char* place) {
    if (!jsonMember(result, "isGift").isNull() && !jsonMember(result, "gifttype").isNull())
        history->playerInfo->setGift(jsonInt(result, "isGift"), jsonInt(result, "gifttype"));
    return bookStageRewards(result, place);
}

void sendSweep(YxLayer* screen, int warId, const SweepManner& manner, std::function<void()> onBooked) {
    ITools::getInstance()->call(
        "sweepWar", NetForm::ofPlayer().add("warID", warId), screen,
        [=](const Json::Value& result) { takeSweeps(screen, result, {warId}, manner, onBooked); });
}

void sendBatchSweep(YxLayer* screen, const std::vector<int>& warIds, const SweepManner& manner,
                    std::function<void()> onBooked) {
    const auto onReply = [=](const Json::Value& result) {
        const Json::Value& listed = jsonMember(result, "warIDs");
        // A list in the reply decides what was swept: if 5, 6 and 7 were asked for, [5, 7] books
        // two sweeps. Without a list, all that were asked for are booked.
        std::vector<int> swept = listed.isArray() ? std::vector<int>() : warIds;
        for (const auto& [_, warId] : jsonIds(listed)) swept.push_back(warId);
        takeSweeps(screen, result, swept, manner, onBooked);
    };
    ITools::getInstance()->call("batchSweepWar", NetForm::ofPlayer().add("warIDs", idListText(warIds), kRawJson),
                                screen, onReply, {.tag = "sweepBattle"});
}

void openIdleSweep(YxLayer* screen, int mode) {
    ITools::getInstance()->call("getWaitWarIDsData", NetForm::ofPlayer(), screen, [=](const Json::Value& result) {
        openScreen(MainQuestSweepLayer::create(result, screen, mode));
    });
}

void offerSweeps(std::vector<int> warIds, EventDelegate* opener, Node* dialog) {
    // Of 12 stages with 5 sweeps left, the first 5 remain. The floor of 0 keeps a negative number
    // from turning into a huge size.
    warIds.resize(std::min<size_t>(warIds.size(), std::max(sweepsLeft(), 0)));
    if (warIds.empty()) return toast(LL("myktzdgk"));
    // Points at this function's own list, which is gone after the return, so the opener has to
    // copy what it wants to keep.
    if (opener) opener->updateRTDate(&warIds, dialog);
}
