/*
 * Fills three cards from the offer and passes the player's choice on. With room in the pool, take
 * reports at once; otherwise a second screen gets this layer as its delegate, and its report comes
 * through the same connectingCallBack.
 */
#include "screens/challenges/SelectSeidLayer.h"

#include "core/ChessApplication.h"
#include "data/TowerCards.h"
#include "screens/challenges/GameBattleSelectSeidLayer.h"
#include "ui/generals/SeidElemSprite.h"

// An offer that the table does not know leaves its card blank.
bool SelectSeidLayer::init(std::map<int, int> offered, EventDelegate* delegate) {
    if (!init(LL("zyxjnpzrxyg"), LL("qxzjnp"))) return false;
    opener = delegate;
    for (int tag = 1; tag <= kCards; ++tag) {
        // The map is this call's own copy, so a missing tag just reads as card 0.
        const Seid* effect = vxData->m_mSeid[offered[tag]];
        SeidElemSprite* icon = effect ? SeidElemSprite::create(1, 1, 0) : nullptr;
        addCard(icon, effect ? effect->sename : "");
        if (!icon) continue;
        icon->enableTouch(true);
        icon->updateShowById(offered[tag], 0, false);
    }
    return true;
}

void SelectSeidLayer::take(int card) {
    if (std::ssize(history->poolSeidMap) >= kFullCardPool)
        return openScreen(GameBattleSelectSeidLayer::create(card, this, GameBattleSelectSeidLayer::kGiveWay));
    connectingCallBack({{0, kTakeOfferedCard}, {1, card}, {2, 0}});
}

void SelectSeidLayer::connectingCallBack(std::map<int, int> report) {
    // The opener is held weakly and may be gone. The layer closes in either case.
    if (EventDelegate* tower = opener; tower && report[0] == kTakeOfferedCard) tower->connectingCallBack(report);
    removeFromParent();
}
