/*
 * Turns the reply about all activities into the entries of the activity hub and leaves the list
 * and its panels to HubLayer. Two of the entries, the new players' packs and the jackpot, come
 * from members of their own in the reply and are shaped here to look like ordinary activities. The
 * others are read from the list of activities. The layer adds its own way of closing and an event
 * that it sends on leaving.
 */
#include "screens/activity_hub/OperateActiveLayer.h"

#include "data/FunctionConst.h"
#include "data/GameIds.h"
#include "model/PayActivityDataModel.h"
#include "net/GetNetDateTool.h"

namespace {

constexpr int kActivityRedPoints = 0;
// Goods ids of the two stones, used as keys for the two prices of a jackpot draw.
constexpr int kPointStone = 5189, kLimitedStone = 5199;

constexpr HubLook kLook{.kind = kActivityHub,
                        .frame = "img_ui/recharge/bottom_frame.png",
                        .listPlace = {99, 80},
                        .panelPlace = {249, 73},
                        .closePlace = {75, 79}};

ActiveElemData newPlayersPacks(const Json::Value& gift) {
    ActiveElemData entry;
    // The type serves as activity id and red point id too, so the hub can treat this entry like
    // one from the list.
    entry.type = entry.activeId = entry.redPointId = ActivityType::newPlayerPacks;
    entry.titleStr = LL("xslb");
    // endDate counts in thousandths of what endTime counts: 1700000000000 becomes 1700000000.
    entry.endTime = jsonLong(gift, "endDate") / 1000;
    entry.newPlayerMap = readNewPlayerPacks(gift);
    return entry;
}

// Appends, so the order of the calls is the order of the prizes: jackpot() puts the big ones
// first. Anything but an array adds nothing.
void addPrizes(ActiveElemData& entry, const Json::Value& prizes, bool isBig) {
    if (!prizes.isArray()) return;
    for (const Json::Value& prize : prizes)
        entry.prizes.push_back({.goodID = jsonInt(prize, "goodID"),
                                .count = jsonCount(prize, "count"),
                                .id = jsonInt(prize, "id"),
                                .isBig = isBig,
                                .isReceive = jsonBool(prize, "isReceive")});
}

ActiveElemData jackpot(const Json::Value& turntable) {
    ActiveElemData entry;
    entry.type = entry.activeId = entry.redPointId = ActivityType::jackpot;
    entry.titleStr = jsonText(turntable, "titleSTR");
    entry.endTime = jsonLong(turntable, "endDate") / 1000;
    entry.turnRestRound = jsonCount(turntable, "round");
    entry.costMap = {{kPointStone, jsonCount(turntable, "consume")},
                     {kLimitedStone, jsonCount(turntable, "limitConsume")}};
    addPrizes(entry, jsonMember(turntable, "bigPrize"), true);
    addPrizes(entry, jsonMember(turntable, "normalGoods"), false);
    return entry;
}

// The welfare hub has a lucky draw of its own, and one store allows no gift codes.
bool isListed(const ActiveElemData& entry) {
    if (entry.type == ActivityType::luckyDraw) return entry.specialType < 1;
    return entry.type != ActivityType::giftCode ||
           std::string(funConst->TalkingDataChannelId.getChar()) != "IOSZHENGSHIBAN";
}

std::vector<ActiveElemData> entriesOf(const Json::Value& result) {
    std::vector<ActiveElemData> entries;
    const Json::Value& gift = jsonMember(result, "noviceGift");
    // A gift whose list is empty makes no entry at all.
    if (!jsonMember(gift, "list").empty()) entries.push_back(newPlayersPacks(gift));
    const Json::Value& turntable = jsonMember(result, "turntableActive");
    if (turntable.isObject()) entries.push_back(jackpot(turntable));
    for (const Json::Value& activity : activitiesByRedPoint(jsonMember(result, "activities"), kActivityRedPoints)) {
        // Types with a load request have their data in PayActivityDataModel. It is given the raw
        // record here, because the entry built below is a different form of it and goes to the hub
        // alone.
        if (panelOfType(kActivityHub, jsonInt(activity, "type")).request.load)
            PayActivityDataModel::getInstance()->loadSingleBaseData(activity);
        ActiveElemData entry = readActivity(activity, false);
        if (isListed(entry)) entries.push_back(std::move(entry));
    }
    // Done last, so that the two entries made by hand get the kind as well as those from the list.
    for (ActiveElemData& entry : entries) entry.redPointKind = kActivityRedPoints;
    return entries;
}

} // namespace

bool OperateActiveLayer::init(const Json::Value& result) {
    if (!HubLayer::init(kLook, entriesOf(result))) return false;
    // Names the request that brings a fresh reply of the kind init() takes.
    reopenWith(&GetNetDateTool::sendActiveRequest);
    return true;
}

void OperateActiveLayer::clickClose() {
    PlayEffect(kCloseSound);
    removeFromParent();
}

void OperateActiveLayer::onExit() {
    // Sent from onExit() and not from clickClose(), since onExit() also runs when the layer goes
    // by another way, such as a change of scene.
    HubLayer::onExit();
    if (history && history->getNewFirstRechargePop())
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("NEWFIRSTRECHARGELAYER_MAINUI_POP");
}
