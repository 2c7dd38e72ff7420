/*
 * Works out how far the player is with an activity's rows and runs the countdowns that go with
 * them. A server reply is first turned into a map of progress, which stateOfRow then weighs
 * against the row's own demands. What has already been claimed is kept apart from that map, in the
 * activityCounters of the player's info, which takeTimesClaimed writes and timesClaimed reads.
 * Both countdowns end in replaceCountdown, so a label carries one at a time.
 */
#include "screens/activity_hub/ActiveRows.h"

#include "core/Lookup.h"
#include "ui/kit/Countdown.h"

namespace {

constexpr int kOnlyNumber = 1; // the key of a progress that is one number

// Of a kind that is opened before it is had, for any treasure of its stars.
bool isChoiceChest(int goodsId) {
    constexpr int kChoiceChest = 995;
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return item && item->type == kChoiceChest && item->canUse == 0;
}

// Says whether the row's demand is met, without regard to whether it was claimed. Types without a
// case here count as not reached.
bool isReached(const ActiveElemData& entry, const ActiveElemGoodsData& row, const ActiveProgress& progress) {
    switch (entry.type) {
    case ActivityType::firstTopUp: return !history->playerInfo->purchaseRecord.empty();
    case ActivityType::topUps:
    case ActivityType::oneDeed: return entryOf(progress, kOnlyNumber) >= row.price;
    case ActivityType::severalDeeds: return entryOf(progress, row.gid) != 0;
    case ActivityType::loginDays: return history->playerInfo->getLoginNum() >= row.price;
    case ActivityType::generalLevel:
        // Heroes count from 1 and actorMap from 0. Ownership is asked first, so the map is not
        // touched for a hero the player lacks.
        return history->isOwnActor(row.heroId) && history->actorMap[row.heroId - 1]->GetActorLv() >= row.heroLv;
    default: return false;
    }
}

void replaceCountdown(Label* label, Countdown::Wording wording, int64_t end, std::function<void()> onEnd = nullptr) {
    constexpr const char* kName = "countdown";
    // The countdown is found again by the name it gets below. It goes before the test of the end,
    // so a label that loses its end stops counting too.
    label->removeChildByName(kName);
    label->setVisible(end > 0);
    if (end <= 0) return;
    Countdown* countdown = Countdown::on(label, std::move(wording));
    countdown->setName(kName);
    countdown->runUntil(end, std::move(onEnd));
}

} // namespace

ActiveProgress readActiveProgress(int type, const Json::Value& result, bool inWholeUnits) {
    switch (type) {
    case ActivityType::topUps: {
        const int money = jsonCount(result, "money");
        return {{kOnlyNumber, inWholeUnits ? hundredthsOf(money) : money}};
    }
    case ActivityType::oneDeed: return {{kOnlyNumber, jsonCount(result, "num")}};
    case ActivityType::spendingWheel: return {{kOnlyNumber, jsonCount(result, "useCount")}};
    case ActivityType::timedGift: {
        // The reply names the gid, but the caller looks under the one common key, so just the
        // count of the lowest gid is kept, or 0 if there is none.
        const std::map<int, int> bought = jsonIds(jsonMember(result, "obj"));
        return {{kOnlyNumber, bought.empty() ? 0 : bought.begin()->second}};
    }
    default: return jsonIds(jsonMember(result, "obj"));
    }
}

int timesClaimed(const ActiveElemData& entry, int gid) {
    // Looks up with find, so that asking about an activity adds no empty entry for it.
    const auto& counters = history->playerInfo->activityCounters;
    const auto rows = counters.find(entry.activeId);
    return rows == counters.end() ? 0 : entryOf(rows->second, gid);
}

void takeTimesClaimed(const ActiveElemData& entry, const std::map<int, int>& times) {
    // Overwrites the counts instead of adding to them; gids that the reply leaves out keep theirs.
    for (const auto& [gid, claimed] : times) history->playerInfo->activityCounters[entry.activeId][gid] = claimed;
}

RowState stateOfRow(const ActiveElemData& entry, const ActiveElemGoodsData& row, const ActiveProgress& progress) {
    // Here progress holds purchases by gid, and a limit below 1 counts as 1. With time 3, two
    // purchases leave the row outOfReach and the third makes it taken; with time 0, the first one
    // does.
    if (entry.isRmb)
        return entryOf(progress, row.gid) >= std::max(row.time, 1) ? RowState::taken : RowState::outOfReach;
    if (entry.type == ActivityType::exchange) return RowState::exchange;
    // Asked before isReached, since a claimed row usually still meets its demand and would turn
    // claimable again.
    if (timesClaimed(entry, row.gid) != 0) return RowState::taken;
    return isReached(entry, row, progress) ? RowState::claimable : RowState::outOfReach;
}

std::map<int, int> choiceChestsOf(const ActiveElemGoodsData& row) {
    // The keys run from 0 across all goods: two of chest A and one of chest B give 0 and 1 for A,
    // 2 for B.
    std::map<int, int> chests;
    for (const ActiveGoods& goods : row.goods)
        if (isChoiceChest(goods.goodID))
            for (int chest = 0; chest < goods.count; ++chest)
                chests.emplace(static_cast<int>(chests.size()), goods.goodID);
    return chests;
}

void countToEnd(Label* label, const ActiveElemData& entry, std::function<void()> onEnd) {
    replaceCountdown(label, timeLeftText, entry.endTime, std::move(onEnd));
}

void countToClaimEnd(Label* label, const ActiveElemData& entry, std::function<void()> onClaimDays) {
    // Without this, an unknown end of 0 would become 172800 once the claim days are added, and the
    // label would show a countdown. onClaimDays is not called in this case.
    if (entry.endTime <= 0) return countToEnd(label, entry);
    const auto wording = [heard = std::move(onClaimDays)](int seconds) mutable {
        if (seconds > kClaimSeconds) return timeLeftText(seconds - kClaimSeconds);
        // The exchange empties heard, so later ticks find nothing to call. With 172801 seconds
        // left the label still shows 1 second to the end; at 172800 the call is made and the
        // wording changes.
        if (const auto hear = std::exchange(heard, nullptr)) hear();
        return claimTimeText(seconds);
    };
    replaceCountdown(label, wording, entry.endTime + kClaimSeconds);
}
