/*
 * Fights a battle to its end without drawing it, and offers its beginning, its verdict and its
 * clearing to the battles that people lead. beginRefereed opens the battle screen from two
 * line-ups and seeds chance; frames then pass until the controller's state is a victory, a defeat
 * or abandoned. Results are read from the open battle, so clearRefereed comes last.
 */
#include "referee/UnwatchedBattle.h"

#include "battle/flow/Armies.h"
#include "battle/records/BattleRepelRecord.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "core/UndrawnFrame.h"
#include "data/GameIds.h"
#include "model/BattleField.h"
#include "model/BattleStart.h"
#include "model/JsonFields.h"
#include "net/ITools.h"

namespace {

BattleControler* controler() { return BattleScreen::current() ? &BattleScreen::current()->controler : nullptr; }

Json::Value describeEnds() {
    Json::Value ends(Json::arrayValue);
    for (const HistoryActor* general : allArmies()) {
        Json::Value& end = ends.append(Json::objectValue);
        end["camp"] = general->camp;
        // A general who is a copy is told under the id of the one he copies.
        end["heroID"] = general->pvpCopyActorId > 0 ? general->pvpCopyActorId : heroIdOf(general);
        end["hp"] = isOnField(general) ? general->GetCurHp() : 0;
        end["mp"] = general->GetCurMp();
        end["x"] = general->cellX;
        end["y"] = general->cellY;
    }
    return ends;
}

} // namespace

void beginRefereed(const Json::Value& battle, int battleType) {
    Json::Value sides = battle;
    // Without steps there is nothing to replay; playback is also switched off once the screen
    // exists.
    sides["zdhf"] = Json::arrayValue;
    openRecordedBattle(battleType, jsonInt(battle, "warID"), sides);
    BattleScreen::current()->setPlayback(false);
    history->autoBattle = 1;
    history->battleRecordOn = 1;
    // Drops what the opening recorded, so the first answer starts with the battle itself.
    BattleRepelRecord::getInstance()->takeSteps();
    const auto seed = static_cast<unsigned>(jsonInt(battle, "seed"));
    // Both sources of chance are seeded after the opening, so numbers drawn during it don't shift
    // the battle's.
    srand(seed);
    ITools::getInstance()->resetHmRand(seed);
}

bool isDecided() {
    // Without a screen the battle counts as abandoned, which is not decided.
    const int state = controler() ? controler()->state : BattleControler::kAbandoned;
    return state == BattleControler::kVictory || state == BattleControler::kDefeat;
}

void clearRefereed() {
    Chess* kernel = Chess::getInstance();
    kernel->removeAllScreen();
    kernel->OnTimer(); // deletes them
    ChessApplication::getInstance()->removeAllFunctionLayer();
    BattleActor::clearMoveList();
}

Json::Value fightUnwatched(const Json::Value& battle) {
    // The type under which the record will be shown: what counts in a battle depends on it.
    beginRefereed(battle, kAthleticsReplay);
    while (controler() && !isDecided() && controler()->state != BattleControler::kAbandoned)
        passUndrawnFrame(*Chess::getInstance());
    Json::Value outcome;
    // An abandoned battle skips this and leaves the outcome null.
    if (isDecided()) {
        outcome["won"] = controler()->state == BattleControler::kVictory;
        outcome["ends"] = describeEnds();
        outcome["zdhf"] = BattleRepelRecord::getInstance()->takeSteps();
    }
    clearRefereed();
    return outcome;
}
