// The life of the game state: made once, filled at login, cleared after battles.
#include "model/History.h"

#include "battle/ActorBattleGainData.h"
#include "battle/MapElem.h"
#include "data/ChessData.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"

History* history = new History;

History::History() {
    std::fill(std::begin(requiredGenerals), std::end(requiredGenerals), -1);
    std::fill(std::begin(excludedGenerals), std::end(excludedGenerals), -1);
}

History::~History() {
    for (const auto& [id, general] : actorMap) delete general;
    delete battleStats;
    delete playerInfo;
    delete loginInfo;
}

void History::loadInitialData() {
    static constexpr int kWeathers[5][6] = {
        {0, 0, 1, 1, 3, 3}, {0, 0, 0, 0, 1, 3}, {0, 2, 2, 1, 1, 3}, {0, 3, 3, 2, 1, 1}, {4, 4, 2, 2, 4, 3},
    };
    std::copy_n(&kWeathers[0][0], 5 * 6, &weatherTable[0][0]);
    loginInfo = new LoginInfo;
    playerInfo = new PlayerInfo;
    battleStats = new ActorBattleGainData;
    initActorsByDictionaries();
}

void History::initActorsByDictionaries() {
    for (const auto& [id, row] : vxData->m_mDicHero) {
        HistoryActor*& general = actorMap[id];
        if (!general) general = new HistoryActor;
        general->init(id);
    }
}

Texture2D* History::getGoodsTexture(int goodsId) {
    return Director::getInstance()->getTextureCache()->addImage(vxData->getItemImgTexture(goodsId));
}

HistoryActor* History::FindActor(short actorId) {
    const auto found = actorMap.find(actorId);
    return found == actorMap.end() ? nullptr : found->second;
}

void History::setMoney(int total) { money = total; }
