// What the journey's screen asks of the server: the chest, a plan, a sweep.
#include "screens/challenges/ThousandMilesWalkLayer.h"

#include "data/JourneyRules.h"
#include "model/IdLists.h"
#include "model/PassInfoTool.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/Sweeps.h"
#include "screens/challenges/ThousandCityListTableView.h"
#include "screens/welfare/AccumulateShowReward.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Kit.h"

namespace {

// Both the chest and the sweep book their rewards under this place.
constexpr const char* kGuidePlace = "CampaignLayer";

} // namespace

// --- the chest ----------------------------------------------------------------

void ThousandMilesWalkLayer::clickGetItemsMenu() {
    // Gathers what the stages of the difficulty in iHardMode still hold uncollected and shows it.
    // The collecting itself goes through getItemViewTouch and sendGetItemsRequest.
    openScreen(AccumulateShowReward::create(rewardsOfStages(uncollectedStages(mHardWarMap[iHardMode])), true, false));
}

void ThousandMilesWalkLayer::clickGetItemsMenu2() { toast(LL("wklqdgkjl")); }

// With receiveGoods above 0 the week's difficulty is already fixed, so the request goes out at
// once. At 0 the player is asked first, and callBackConfirm then sends the same request.
void ThousandMilesWalkLayer::getItemViewTouch() {
    if (PassInfoTool::getInstance()->receiveGoods > 0) return sendGetItemsRequest(shownMapId());
    ITools::getInstance()->createConfirmNode(LL("lqjlhsddqndbkgh"), kJourneyQuestionSize, this);
}

void ThousandMilesWalkLayer::sendGetItemsRequest(int type) {
    // A map id of 0 stands for nothing to collect from, so no request is made.
    if (type == 0) return;
    const auto collected = [this](const Json::Value& result) {
        // Read before the rewards are booked, so that it tells how the player stood when the reply
        // came.
        const bool isNewPlayer = history->playerInfo->getIsNoob() == 1;
        openScreen(TakeGoodsLayer::create(this, bookStageRewards(result, kGuidePlace), isNewPlayer));
        PassInfoTool* progress = PassInfoTool::getInstance();
        // The present values serve as defaults for fields that the reply leaves out. Both are set
        // before the button is reloaded, so that it is drawn from the new state.
        progress->expeditionType = jsonInt(result, "expeditionType", progress->expeditionType);
        progress->receiveGoods = jsonInt(result, "receiveGoods", progress->receiveGoods);
        reloadGetItemsBtn();
    };
    ITools::getInstance()->call("getExpeditionReceive", NetForm::ofPlayer().add("type", type), this, collected);
}

// --- the plan -----------------------------------------------------------------

void ThousandMilesWalkLayer::sendRequest(int type) {
    sendJourneyPlan(this, type, [this] { showPlannedMap(); });
}

// --- the sweep ----------------------------------------------------------------

int ThousandMilesWalkLayer::sweepPrice() {
    // The price follows from the group of the shown difficulty and the size of its set. A group
    // without victories gets an empty set through operator[] and counts as 0 stages, which is why
    // this method is not const.
    const int group = journeyGroupOf(iHardMode);
    return journeySweepPrice(group, static_cast<int>(mSweepWarMap[group].size()));
}

void ThousandMilesWalkLayer::clickSweepMenu() {
    DJPopLayer* dialog = DJPopLayer::create();
    openScreen(dialog);
    const int stages = static_cast<int>(mSweepWarMap[journeyGroupOf(iHardMode)].size());
    dialog->addSweepImg(Fmt(LL("yuanzhengsaodang"), sweepPrice()), LL("taofa"), stages);
    dialog->setCancelCallBack([dialog](Ref*) {
        PlayEffect(kClickSound);
        dialog->removeFromParent();
    });
    // The dialog holds this closure and may outlive the screen, so the screen is held weakly. The
    // price is worked out again at the tap and compared with the sweeps left then. The dialog
    // closes whichever way this goes, and last, since its removal can free it.
    dialog->setConfirmCallBack([dialog, weak = Weak<ThousandMilesWalkLayer>(this)](Ref*) {
        PlayEffect(kClickSound);
        if (ThousandMilesWalkLayer* screen = weak.get())
            sweepsLeft() < screen->sweepPrice() ? toast(LL("taofajuanbuzu")) : screen->SendSweepNetRequest();
        dialog->removeFromParent();
    });
}

void ThousandMilesWalkLayer::SendSweepNetRequest() {
    const int group = journeyGroupOf(iHardMode);
    std::vector<int> warIds;
    // Stages that already count as done this week are left out of the request.
    for (const int warId : mSweepWarMap[group])
        if (!PassInfoTool::getInstance()->spacialWeekEvent(warId)) warIds.push_back(warId);
    // The group and the price are fixed now, because iHardMode may have changed by the time the
    // reply comes.
    const auto swept = [this, group, price = sweepPrice()](const Json::Value& result) {
        bookStageRewards(result, kGuidePlace);
        if (jsonBool(result, "rechargePop")) history->setNewFirstRechargePop(true);
        bookSweep(group, price);
    };
    ITools::getInstance()->call("batchSweepWar", NetForm::ofPlayer().add("warIDs", idListText(warIds), kRawJson), this,
                                swept, {.tag = "sweepBattle"});
}

void ThousandMilesWalkLayer::bookSweep(int group, int price) {
    toast(LL("sdjlyjrbx"), News::good);
    // The exchange empties the group's set and loops over the old contents. From then on
    // sweepPrice counts 0 stages for the group, so the reloads below must come after it.
    for (const int warId : std::exchange(mSweepWarMap[group], {}))
        PassInfoTool::getInstance()->addSpacialWeekEvent(warId);
    spendSweeps(price);
    reloadSdMenuStatus();
    reloadGetItemsBtn();
    tableView->resetTableView();
}
