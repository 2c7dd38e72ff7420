/*
 * Holds the month event's configuration and answers which activities can be opened. loadJson
 * clears the old state, then reads the general part, the list of activities and their contents, in
 * this order: contents are keyed by activity id, and acIdTypeMap, filled from the list, turns the
 * id into a kind. makeData picks the class for a kind, and the model owns the object until a reset
 * or newer content deletes it. Coin counts also go into history's consumables.
 */
#include "model/LimitedLoopDataModel.h"

#include "model/AcActorTrainingData.h"
#include "model/AcAnswerData.h"
#include "model/AcArmsChallengeData.h"
#include "model/AcBreakData.h"
#include "model/AcCalendarData.h"
#include "model/AcDefenceData.h"
#include "model/AcFlipCardData.h"
#include "model/AcMineData.h"
#include "model/AcRomanceData.h"
#include "model/AcShopData.h"
#include "model/AcSignData.h"
#include "model/AcStarData.h"
#include "model/History.h"
#include "model/JsonFields.h"

namespace {

// Null for a kind without a data class. The caller owns the new object.
AcSpecificData* makeData(LimitedLoopAcType kind) {
    switch (kind) {
    case AC_DEFENCE: return new AcDefenceData;
    case AC_STAR: return new AcStarData;
    case AC_ROMANCE: return new AcRomanceData;
    case AC_BREAK: return new AcBreakData;
    case AC_ARMS_CHALLENGE: return new AcArmsChallengeData;
    case AC_MINE: return new AcMineData;
    case AC_ANSWER: return new AcAnswerData;
    case AC_FLIP_CARD: return new AcFlipCardData;
    case AC_SIGN: return new AcSignData;
    case AC_SHOP: return new AcShopData;
    case AC_CALENDAR: return new AcCalendarData;
    case AC_ACTOR_TRAINING: return new AcActorTrainingData;
    default: return nullptr;
    }
}

} // namespace

LimitedLoopDataModel* LimitedLoopDataModel::getInstance() {
    static LimitedLoopDataModel instance;
    return &instance;
}

LimitedLoopDataModel::~LimitedLoopDataModel() { resetData(); }

void LimitedLoopDataModel::loadJson(const Json::Value& config) {
    resetData();
    loadInfoData(config);
    loadAcData(config);
    loadAcSpeciaficData(config);
    isOfToday = true;
}

void LimitedLoopDataModel::resetData() {
    isOfToday = false;
    acDataMap.clear();
    // The kinds stay as keys with null pointers, which getData passes on as null, and a second
    // reset finds nothing left to delete.
    for (auto& [kind, data] : acSpecificDataMap) delete std::exchange(data, nullptr);
}

void LimitedLoopDataModel::loadInfoData(const Json::Value& config) {
    setBgImgStr(jsonText(config, "bg_img"));
    setFgImgStr(jsonText(config, "FrontImg"));
    setTitleImgStr(jsonText(config, "title_img"));
    std::map<int, int> place = jsonIds(jsonMember(config, "title_pos"));
    titlePosX = static_cast<float>(place[0]);
    titlePosY = static_cast<float>(place[1]);
    // Of the coins in the list, the first one is taken here.
    const Json::Value& coins = jsonMember(jsonMember(config, "activityCoin"), "list");
    if (coins.isArray() && !coins.empty()) {
        setCoinGoodId(jsonInt(coins[0], "goodID"));
        setCoinNum(jsonCount(coins[0], "count"));
    }
    const int coin = jsonInt(config, "coin_goodId");
    if (coin > 0) history->consumableCounts[coin] = jsonCount(config, "coin_num");
    setAcId(jsonInt(config, "acId"));
}

void LimitedLoopDataModel::loadAcData(const Json::Value& config) {
    const Json::Value& activities = jsonMember(config, "activityAll");
    if (!activities.isArray()) return;
    for (const Json::Value& activity : activities) {
        AcData data;
        data.loadJson(activity);
        // Filed by kind, so a later activity of the same kind replaces the earlier one, while both
        // ids still lead to that kind.
        acDataMap[data.type] = data;
        acIdTypeMap[data.id] = data.type;
    }
}

void LimitedLoopDataModel::loadAcSpeciaficData(const Json::Value& config) {
    const Json::Value& contents = jsonMember(config, "activity_data");
    if (!contents.isObject()) return;
    for (const std::string& id : contents.getMemberNames()) {
        const auto found = acIdTypeMap.find(std::atoi(id.c_str()));
        // An id that the list didn't name falls to AC_NONE, for which makeData has no case, so its
        // entry stays null.
        const LimitedLoopAcType kind = found == acIdTypeMap.end() ? AC_NONE : found->second;
        AcSpecificData*& data = acSpecificDataMap[kind];
        // Two ids may share a kind; the earlier object is then freed and the last content counts.
        // The pointer is null while the new data loads, so it doesn't dangle if loading throws.
        delete std::exchange(data, nullptr);
        data = loadAcSpecificDataList(contents[id], kind);
    }
}

AcSpecificData* LimitedLoopDataModel::loadAcSpecificDataList(const Json::Value& content, LimitedLoopAcType kind) {
    AcSpecificData* data = makeData(kind);
    // The cast holds because makeData gives AcCalendarData for this kind. The activity list is
    // loaded before the content.
    if (kind == AC_CALENDAR) static_cast<AcCalendarData*>(data)->loadActivityList();
    if (data) data->loadJson(content);
    return data;
}

bool LimitedLoopDataModel::isActivityOpen(LimitedLoopAcType kind) const {
    const auto activity = acDataMap.find(kind);
    if (activity == acDataMap.end() || activity->second.status != AcData::kOpen) return false;
    if (kind == AC_SHOP) return true; // it opens empty
    const auto* data = getData<AcSpecificData>(kind);
    return data && data->isPlayable();
}

// Books the balance of each coin in the list, while the last one remains as the event's coin.
void LimitedLoopDataModel::loadActivityCoinJson(const Json::Value& coin) {
    const Json::Value& list = jsonMember(coin, "list");
    if (!list.isArray()) return;
    for (const Json::Value& goods : list) {
        setCoinGoodId(jsonInt(goods, "goodID"));
        setCoinNum(jsonCount(goods, "count"));
        history->consumableCounts[getCoinGoodId()] = getCoinNum();
    }
}
