#include "model/PlayerInfo.h"

#include "data/ChessData.h"
#include "model/DataSetTool.h"
#include "model/GuideDataModel.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "model/TargetSystemModel.h"
#include "net/ITools.h"
#include "net/ServerTool.h"

PlayerInfo::PlayerInfo() {
    for (int i = 0; i < static_cast<int>(std::size(stationLevels)); ++i) {
        stationLevels[i] = 10 * (i + 1);
        stationGainTable[i] = 11 * (i + 1);
    }
}

PlayerInfo::~PlayerInfo() { deleteRecords(); }

void PlayerInfo::deleteRecords() {
    for (const auto& [id, hero] : heroes) delete hero;
    for (const GoodsElem* item : goods) delete item;
    for (const ConsumeElem* item : consumes) delete item;
}

void PlayerInfo::reset() {
    deleteRecords();
    Ids kept = std::move(manualStates);
    *this = PlayerInfo();
    manualStates = std::move(kept);
    GuideDataModel::getInstance()->resetData();
    DataSetTool::getInstance()->clearAll();
    TargetSystemModel::getInstance()->resetNetData();
    LimitedLoopDataModel::getInstance()->resetData();
}

int PlayerInfo::getMasterLv() const { return history->getMasterLv(); }

void PlayerInfo::setVipExpAddLv(int total) {
    vipTotalExp = total;
    vip = 0;
    vipExp = total;
    for (const auto& [level, row] : vxData->m_mVipData) {
        if (row->exp > total) break;
        vip = level;
        vipExp = total - row->exp;
    }
}

// --- garrisons ------------------------------------------------------------

int PlayerInfo::getGainByLv(int level) const {
    const int* bound = std::lower_bound(std::begin(stationLevels), std::end(stationLevels), level);
    return stationGainTable[std::min<size_t>(bound - stationLevels, std::size(stationGainTable) - 1)];
}

void PlayerInfo::refreshMapStationCoinGain(int mapId) {
    int gain = 0;
    for (const int heroId : stationActors[mapId]) {
        const auto general = history->actorMap.find(heroId - 1);
        if (general != history->actorMap.end()) gain += getGainByLv(general->second->GetActorLv());
    }
    stationGains[mapId] = gain;
}

// --- the timed gift -------------------------------------------------------

void PlayerInfo::setGift(int state, int type) {
    giftType = type;
    setIsGift(state);
}

void PlayerInfo::setIsGift(int state) {
    isGift = state == 0;
    if (!isGift) giftInfo = Json::Value();
    const bool isOver = jsonLong(giftInfo, "endtime") / 1000 - ServerTool::getInstance()->getServerTime() < 1;
    if (isGift && isOver)
        SendGetGiftInfoRequest();
    else
        NotificationCenter::getInstance()->postNotification("SETUPGIT");
}

void PlayerInfo::SendGetGiftInfoRequest() {
    ITools::getInstance()->call("getPopupGift", NetForm::ofPlayer().add("gifttype", giftType), this,
                                &PlayerInfo::onHttpRequestCompleted, {.waits = false});
}

void PlayerInfo::onHttpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    if (!reply) return;
    giftInfo = reply.result;
    NotificationCenter::getInstance()->postNotification("SETUPGIT");
}

// The tutorial listens to the level itself.
void PlayerInfo::handleGuideStep(int, int, const char*) {}
