// The lists that give experience to generals and their gear, and celebrate a new level.
#include "battle/rules/ActionGain.h"
#include "model/BattleTypes.h"
#include "model/GeneralLimits.h"
#include "script/Forces.h"
#include "script/Staging.h"
#include "script/commands/FlowCommands.h"
#include "script/commands/PresentationCommands.h"
#include "ui/generals/ActorLevelIncrease.h"
#include "ui/generals/LevelOrTacticsIncrease.h"

namespace {

constexpr int kPopUpFrames = 58; // until it has closed by itself
constexpr int kBeat = 10;        // frames between two poses
constexpr int kFanfare = 11;

// Runs when the list reaches it, so the general is looked up again by id and may be gone by then.
void applyExperience(int actorId, int amount) {
    if (HistoryActor* general = scriptGeneral(actorId)) general->battleUpdateExp(amount);
}

void open(Layer* popUp) {
    if (popUp) ChessApplication::getInstance()->AddFunctionLayer(popUp);
}

void showItemLevel(int goodsId, int level) { open(LevelOrTacticsIncrease::create(goodsId, level)); }
void showLevel(int heroId, int) { open(ActorLevelIncrease::create(heroId)); }
void showSkill(int skillId, int heroId) { open(LevelOrTacticsIncrease::createSkill(skillId, heroId)); }

// The delay holds the list until the pop-up has closed, so that several in a row do not cover one
// another.
void addPopUp(ScriptHandler& list, void (*show)(int, int), int first, int second) {
    list.add<ScriptRunFun>(show, first, second);
    list.add<ScriptDelaySet>(kPopUpFrames);
}

// Foretells the level, because the experience itself is given only as the list runs. With 50 held,
// 200 gained and steps of 100 and 120, the pool goes 250, 150, 30 and the level rises by two,
// provided the next step needs more than 30. A step that needs 0 or less ends the count.
int levelAfter(const HistoryActor& general, int gained) {
    const int heroId = general.actorId + 1;
    int level = general.GetActorLv();
    for (int pool = general.exp + gained; level < vxData->getMaxHeroLv(heroId); ++level) {
        const int needed = vxData->getHeroGeneraExpData(heroId, level).exp;
        if (needed <= 0 || needed > pool) break;
        pool -= needed;
    }
    return level;
}

void addLevelUp(ScriptHandler& list, HistoryActor& general, int level) {
    const int heroId = general.actorId + 1;
    addPose(list, general, BattleActor::kSpinningToo).delay = kBeat;
    addPose(list, general, BattleActor::kSpinningToo, kBeat);
    addPose(list, general, BattleActor::kCheering);
    list.add<ScriptSoundSet>(kFanfare);
    // The pop-up is told the hero but not the level, so the experience has to be queued before
    // this.
    addPopUp(list, showLevel, heroId, 0);
    addPose(list, general, BattleActor::kStanding);
    for (const auto& [skillId, _] : general.get_level_up_acquisition_skill(level))
        addPopUp(list, showSkill, skillId, heroId);
}

} // namespace

void ScriptHandler::GenerateScriptUpdateGood(HistoryGoods* goods, int exp, HistoryActor* owner) {
    // addGoodsExp stands last because it changes the gear at once, while the list is built. Its
    // result decides whether there is anything to celebrate.
    if (!goods || !goods->isGoods() || goods->GetLvIsMax() || !goods->addGoodsExp(exp)) return;
    addPose(*this, *owner, BattleActor::kSpinningToo, kBeat);
    if (goods->GetGoodsType() == GoodsItem::armour) {
        addPose(*this, *owner, BattleActor::kGuarding, kBeat);
        addPose(*this, *owner, BattleActor::kStanding, kBeat);
        addPose(*this, *owner, BattleActor::kGuarding);
    } else {
        addPose(*this, *owner, BattleActor::kAttackingTwice, 2 * kBeat);
    }
    // Read after the experience was added, so this is the new level.
    addPopUp(*this, showItemLevel, goods->getGoodsId(), goods->getLevel());
    addPose(*this, *owner, BattleActor::kStanding);
}

// An action passes its gain and the amount is read from there; experience without an action comes
// with a null gain and its amount in exp.
void ScriptHandler::GenerateScriptActorGetExp(ActionGain* gain, HistoryActor* actor, int exp) {
    if (!givesExperience() || (!gain && exp <= 0)) return;
    const int level = actor->GetActorLv(), cap = actor->grade * kLevelsOfGrade;
    if (actor->camp != kOwnCamp || level > cap || level >= vxData->getMaxHeroLv(actor->actorId + 1)) {
        // Cleared so that whatever reads the gain afterwards, such as the win conditions, does not
        // count experience that nobody received.
        if (gain) gain->gainExp = 0;
        return;
    }
    const int amount = gain ? gain->gainExp : exp;
    const int reached = levelAfter(*actor, amount);
    add<ScriptRunFun>(applyExperience, actor->actorId, amount);
    // The experience is given in any case. Only the celebration is left out, when the level would
    // pass the master's or the general already stands at the cap of his grade.
    if (reached > level && reached <= history->getMasterLv() && level < cap) addLevelUp(*this, *actor, reached);
}
