/*
 * Shows the tower cards of one general in a row of places and lets the player fill or change them.
 * The roster calls show for a general, which notes each place's card in effects; a later tap goes
 * through choose, which reads that note and opens the fitting screen. The choice itself is
 * reported to the roster, not to this node.
 */
#include "screens/roster/TowerCards.h"

#include "screens/challenges/GameBattleSelectSeidLayer.h"
#include "screens/general_detail/ActorEffectData.h"
#include "screens/roster/RosterMode.h"
#include "ui/generals/SeidElemDialogLayer.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

bool TowerCards::init(EventDelegate* listener) {
    if (!Node::init()) return false;
    roster = listener;
    constexpr float kScale = 0.8f, kStep = 48;
    // Places stand 48 apart, so the three lie at x 0, 48 and 96.
    for (int slot = 0; slot < std::ssize(cards); ++slot) {
        const Vec2 place(kStep * slot, 0);
        addPicture(this, "img_ui/bg_frame/fc_frame42.png", place, kAtTopLeft)->setScale(kScale);
        SeidElemSprite* card = cards[slot] = uiAdd(this, SeidElemSprite::create(1, 0.7f, 0), place, kAtTopLeft);
        card->setName(Fmt("addSeid%d", slot));
        card->setScale(kScale);
        card->setMaskVisible(false);
        card->setAddVisible(true);
        listenToTaps(card, [this, card, slot](Touch* touch) {
            if (isTouched(card, touch)) choose(slot);
        });
    }
    return true;
}

void TowerCards::show(const HistoryActor& general) {
    for (int slot = 0; slot < std::ssize(cards); ++slot) {
        const int effect = entryOf(general.towerSeids, slot);
        // A place whose entry is no card is noted as 0, which choose takes for empty.
        effects[slot] = effectInSlot(effect) ? effect : 0;
        if (effects[slot]) cards[slot]->updateShowById(effect, 0, false);
        cards[slot]->setAddVisible(!effects[slot]);
    }
}

void TowerCards::choose(int slot) {
    PlayEffect(kClickSound);
    const int held = effects[slot];
    // With an empty pool there is nothing to pick: a held card opens its description, an empty
    // place only a message.
    if (history->poolSeidMap.empty())
        return held ? openScreen(SeidElemDialogLayer::create(held, 0, 0, 0)) : toast(LL("dqwkyjnp"));
    GameBattleSelectSeidLayer* pool =
        GameBattleSelectSeidLayer::create(slot, roster, GameBattleSelectSeidLayer::kForSlot);
    if (held) pool->setCurSeidShow(held);
    openScreen(pool);
}
