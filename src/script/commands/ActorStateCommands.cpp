#include "script/commands/ActorStateCommands.h"

#include "battle/rules/Figures.h"
#include "battle/view/ActionGainSprite.h"
#include "battle/view/ActionLayer.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "data/EffectTypes.h"
#include "model/BattleField.h"
#include "model/MapScroll.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/Units.h"

namespace {

constexpr int kFramesPerStep = 5; // scene files count times in these
constexpr int kMostTargets = 100;
constexpr int kOnlyGainsVariable = 4044;
constexpr int kTurnSound = 6;

// He loses no more than he has, and gains no more than he lacks.
int limitedLoss(int loss, int current, int maximum) {
    return std::max(std::min(loss, current), std::min(current - maximum, 0));
}

// What heals him in the very action that has felled him comes too late; a scene may still save him.
int limitedHpLoss(int loss, HistoryActor& general, bool isOfAction) {
    if (isOfAction && general.GetCurHp() <= 0) return 0;
    return limitedLoss(loss, general.GetCurHp(), maxHpOf(general));
}

const CommandFamily kFamily{
    command<ScriptChangeActorState>(ScriptChangeActorState::kCode),
    command<ScriptBattleActorTurn>(ScriptBattleActorTurn::kCode),
    command<ScriptBattleActorAction>(ScriptBattleActorAction::kCode),
};

} // namespace

void AreaSelection::read(ScriptReader& in) {
    for (short* coordinate : {&x1, &y1, &x2, &y2}) *coordinate = in.lowHalf();
    group = in.shortValue();
}

bool AreaSelection::covers(const HistoryActor& general) const {
    return general.cellX >= x1 && general.cellX <= x2 && general.cellY >= y1 && general.cellY <= y2;
}

bool AreaSelection::includes(int camp) const {
    switch (group) {
    case kOwn: return camp == kOwnCamp;
    case kFriends: return camp == kFriendCamp;
    case kOwnSide: return camp != kEnemyCamp;
    case kEnemies:
    case kEnemySide: return camp == kEnemyCamp;
    default: return group == kAll;
    }
}

std::vector<int> AreaSelection::actorIds() const {
    std::vector<int> found;
    for (int y = std::max<int>(y1, 0); y <= std::min<int>(y2, history->mapHeight - 1); ++y)
        for (int x = std::max<int>(x1, 0); x <= std::min<int>(x2, history->mapWidth - 1); ++x) {
            const HistoryActor* general = generalOnCell(x, y);
            if (general && includes(general->camp) && found.size() < kMostTargets) found.push_back(general->actorId);
        }
    return found;
}

ScriptChangeActorState::ScriptChangeActorState(short actorId, int hpLoss, int mpLoss, int markFigure, short, short,
                                               short flags)
    : Script(kCode), actorId(actorId), hpLoss(hpLoss), mpLoss(mpLoss), markFigure(markFigure), flags(flags),
      madeByCode(true) {}

void ScriptChangeActorState::initPara(ScriptReader& in) {
    mode = in.shortValue();
    actorId = in.shortValue();
    ownIndex = in.lowHalf();
    area.read(in);
    const int written = in.shortValue();
    state = static_cast<State>(written == 1 || written == 2 ? 3 - written : written); // files exchange these two
    in.shortValue();
    flags = in.shortValue();
    hpLoss = in.lowHalf();
    mpLoss = in.lowHalf();
}

int ScriptChangeActorState::HandleScript() {
    if (isFirstCall()) {
        getActorList();
        holdFrames = std::max(kPhases * static_cast<int>(targets.size()) - 1, 0);
    }
    for (; callCount < holdFrames; ++callCount) {
        HistoryActor* const general = scriptGeneral(targets[callCount / kPhases]);
        if (general && isPresent(*general) && runPhase(callCount % kPhases, *general)) return countDown();
    }
    return kDone;
}

void ScriptChangeActorState::getActorList() {
    targets.clear();
    if (mode == kOneGeneral) {
        actorId = static_cast<short>(resolveActorId(actorId));
        targets = {actorId};
    } else if (mode == kByArea) {
        targets = area.actorIds();
    } else if (const HistoryActor* general = mode == kByOwnIndex ? ownGeneralAt(ownIndex) : nullptr) {
        targets = {general->actorId};
    }
}

bool ScriptChangeActorState::runPhase(int phase, HistoryActor& general) {
    switch (phase) {
    case kPanel: return showPanel(general);
    case kChange: return change(general);
    case kAuras: return liftAuras(general);
    case kFirstFlag: return hasFlag(0x10);
    case kSecondFlag: return hasFlag(0x2);
    case kThirdFlag: return hasFlag(0x4);
    default: return false;
    }
}

bool ScriptChangeActorState::showPanel(HistoryActor& general) {
    const bool onlyGains = scriptVariable(kOnlyGainsVariable) == 1;
    workingHpLoss = limitedHpLoss(onlyGains ? -std::abs(hpLoss) : hpLoss, general, madeByCode);
    workingMpLoss = limitedLoss(onlyGains ? -std::abs(mpLoss) : mpLoss, general.GetCurMp(), maxMpOf(general));

    BattleScreen* const screen = battleScreen();
    if (!screen || !madeByCode) return false;
    if (hpLoss || mpLoss) {
        showUnlessOnScreen(general);
        if (screen->gainSprite) screen->gainSprite->updateSprite(&general, -workingHpLoss, -workingMpLoss);
    } else if (BattleActor* unit = markFigure ? BattleControler::getBattleActor(general.actorId) : nullptr) {
        unit->missShown = true;
    }
    return true;
}

bool ScriptChangeActorState::change(HistoryActor& general) const {
    constexpr State kFirstShown{0}, kLastShown{5};
    const int leastHp = !madeByCode && general.GetCurHp() > 0 ? 1 : 0;
    general.SetCurHp(std::max(general.GetCurHp() - workingHpLoss, leastHp), 0);
    general.SetCurMp(std::max(general.GetCurMp() - workingMpLoss, 0), 0);
    return state >= kFirstShown && state <= kLastShown;
}

bool ScriptChangeActorState::liftAuras(HistoryActor& general) const {
    enum { kLifts = 0x80, kFirstAuras = 0x400, kSecondAuras = 0x1000 };
    if (hasFlag(0x8 | 0x40 | 0x100)) return true;
    if (hasFlag(kFirstAuras)) {
        if (hasFlag(kLifts)) general.rangeEffects.erase(kStateAura);
        return true;
    }
    if (hasFlag(0x800)) return true;
    if (!hasFlag(kSecondAuras)) return false;
    if (hasFlag(kLifts)) general.rangeEffects.erase(kHelpfulAura);
    return true;
}

void ScriptBattleActorTurn::initPara(ScriptReader& in) {
    actorId = in.shortValue();
    facedId = in.shortValue();
    direction = in.shortValue();
    in.shortValue();
    delay = std::max(in.shortValue() * kFramesPerStep, 0);
    hold = std::max(in.shortValue() * kFramesPerStep, 0);
}

int ScriptBattleActorTurn::HandleScript() {
    if (isFirstCall()) {
        holdFrames = delay + hold;
        actorId = static_cast<short>(resolveActorId(actorId));
        facedId = static_cast<short>(resolveActorId(facedId));
    }
    if (HistoryActor* general = callCount == delay ? scriptGeneral(actorId) : nullptr) turn(*general);
    return countDown();
}

void ScriptBattleActorTurn::turn(HistoryActor& general) const {
    if (const HistoryActor* faced = scriptGeneral(facedId); !faced)
        setFacing(general, direction);
    else if (faced != &general)
        setFacing(general, general.getActionDirect(faced->cellX, faced->cellY));
    if (hold == 0) return;
    centerUnlessOnScreen(general);
    playSound(kTurnSound);
}

void ScriptBattleActorAction::initPara(ScriptReader& in) {
    actorId = in.shortValue();
    state = in.shortValue();
    delay = std::max(in.shortValue() * kFramesPerStep, 0);
    extraFrames = in.shortValue() * kFramesPerStep;
}

int ScriptBattleActorAction::HandleScript() {
    if (isFirstCall() && delay != 0) holdFrames = delay + 1;
    if (callCount == delay) pose();
    if (holdFrames == 0) holdFrames = 1;
    return countDown();
}

void ScriptBattleActorAction::pose() {
    actorId = static_cast<short>(resolveActorId(actorId));
    const bool isCurrent = actorId == kCurrentGeneral && history->curActor;
    BattleActor* const unit = unitOnField(isCurrent ? history->curActor->actorId : actorId);
    if (!unit || unit->actor->GetCurHp() <= 0) return;
    holdFrames = delay + unit->setState(state, 0) + extraFrames;

    BattleActor* const other = figureActorId >= 0 ? BattleControler::getBattleActor(figureActorId) : nullptr;
    BattleActor& showing = other ? *other : *unit;
    if (hpFigure) showing.hpGain = -hpFigure;
    if (mpFigure) showing.mpGain = -mpFigure;
    if (extraFigure) showing.extraGain = -extraFigure;
    if (shieldFigure) showing.markedGain = -shieldFigure;
    if (otherFigure) showing.otherGain = -otherFigure;
    showing.strongStyle = criticalMark;
}

int ScriptBattleFightEnd::HandleScript() {
    // Giving a state brings a unit onto the field, so those who are off it keep theirs.
    for (const HistoryActor* general : allArmies())
        if (BattleActor* unit = unitOnField(general->actorId)) unit->setState(BattleActor::kStanding, 0);
    return kDone;
}

int ScriptRunAction::HandleScript() {
    ActionLayer* const layer = battleScreen() ? ChessApplication::getInstance()->GetActionLayer() : nullptr;
    if (layer && (effectId || !effectName.empty()))
        layer->RunAction(effectId, effectKind, attacker, target, effectName, onAttacker);
    if (skillSoundId > 0) ChessPlayNetSound(skillSoundId, "skill");
    return kDone;
}

int ScriptRunBuffAction::HandleScript() {
    if (BattleScreen* screen = battleScreen()) screen->addArmBuff(actor, buffId, true);
    return kDone;
}
