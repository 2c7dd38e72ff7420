#include "script/Staging.h"

#include "battle/rules/ActionSingleGain.h"
#include "model/BattleTypes.h"
#include "script/commands/PresentationCommands.h"

namespace {

const char* savedLineKey(int actorId) {
    static const std::map<int, const char*> kOwnLines = {
        {3, "dwfhnp"}, {18, "qingchengjuewu"}, {26, "cangtianyisi"}, {462, "tianburongwo"}, {466, "zlmiansi"},
    };
    const auto line = kOwnLines.find(actorId);
    return line == kOwnLines.end() ? "skyz" : line->second;
}

} // namespace

ScriptBattleActorAction& addPose(ScriptHandler& list, const HistoryActor& general, BattleActor::State state,
                                 int extraFrames) {
    auto& pose = list.add<ScriptBattleActorAction>(actorIdOf(general), state);
    pose.extraFrames = extraFrames;
    return pose;
}

ScriptBattleActorAction& addReaction(ScriptHandler& list, const ActionSingleGain& entry, BattleActor::State state,
                                     int extraFrames) {
    auto& pose = addPose(list, *entry.hitActor, state, extraFrames);
    if (entry.shareActor) pose.figureActorId = entry.shareActor->actorId;
    return pose;
}

void addTurn(ScriptHandler& list, const HistoryActor& general, const HistoryActor& faced, int centredFrames) {
    list.add<ScriptBattleActorTurn>(actorIdOf(general), actorIdOf(faced), centredFrames);
}

void addChange(ScriptHandler& list, const HistoryActor& general, int hpLoss, int mpLoss, bool missed) {
    list.add<ScriptChangeActorState>(actorIdOf(general), hpLoss, mpLoss, missed);
}

void addShownChange(ScriptHandler& list, const HistoryActor& general, int hpLoss, int mpLoss) {
    addChange(list, general, hpLoss, mpLoss);
    auto& pose = addPose(list, general, BattleActor::kStanding);
    pose.hpFigure = hpLoss;
    pose.mpFigure = mpLoss;
}

void addStateAnimations(ScriptHandler& list, HistoryActor& general) {
    for (const auto& [_, buffId] : general.GetRunActionBuffList()) list.add<ScriptRunBuffAction>(&general, buffId);
}

void addVoice(ScriptHandler& list, const HistoryActor& general) {
    const ActorAttr* const hero = vxData->m_mDicHero[general.actorId];
    list.add<ScriptSoundSet>(hero ? hero->sound_fight : 0, true);
}

void addSavedLine(ScriptHandler& list, HistoryActor& general, bool copiesSpeak, bool keepsView) {
    const int identity = copiesSpeak ? general.pvpCopyActorId - 1 : general.actorId;
    list.add<ScriptActorTalk>(LL(savedLineKey(identity)), general.actorId, true, keepsView);
    general.savedHpLoss = 0;
}

bool copiesHaveTheirLines() {
    return isBattleOf({kArenaBattle, kAthleticsReplay, kCityWarReplay, kTowerBattle, kGloriousBattle, kRoomBattle,
                       kCrossServerBattle});
}

HistoryActor& bearerOf(const ActionSingleGain& entry) { return entry.shareActor ? *entry.shareActor : *entry.hitActor; }
