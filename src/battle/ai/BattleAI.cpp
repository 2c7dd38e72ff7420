// Placeholder
#include "battle/ai/BattleAI.h"

#include "battle/rules/Resolution.h"
#include "battle/view/BattleActor.h"

void BattleAI::ClearGainList() { gainList.clear(); }
void BattleAI::setCurMostGain(const ActionGain* gain) {
    curMostGain = gain ? std::make_unique<ActionGain>(*gain) : nullptr;
}
GainPtr BattleAI::getCurMostGain() const { return curMostGain ? std::make_unique<ActionGain>(*curMostGain) : nullptr; }

void BattleAI::GenerateMoveList(HistoryActor* mover, bool) {
    actor = mover;
    BattleActor::clearMoveList();
    BattleActor::moveList = new DList<MovePath>(true);
    BattleActor::moveList->addElement(new MovePath(mover->cellX, mover->cellY, 0));
}
void BattleAI::GenerateDispatchMoveList(HistoryActor* mover) { GenerateMoveList(mover, false); }
int BattleAI::GetMoveAttr(int, int, short, bool) const { return kOpenCell; }
int GetShockMoveAttr(int, int, int, short) { return BattleAI::kOpenCell; }

void BattleAI::GenerateAttackGainList(int, bool) {}
void BattleAI::GenerateSkillGainList(SkillAttr*, int) {}
void BattleAI::GenerateGoodGainList(GoodsItem*, int) {}
void BattleAI::GenerateBossSkillGainList(SkillAttr*, HistoryActor*) {}

GainPtr BattleAI::GetAttackGain(int, int, int, int, HistoryActor*, bool, int) { return std::make_unique<ActionGain>(); }
void BattleAI::GeneratePincerAttackGain(ActionGain*) {}
GainPtr BattleAI::GetSkillGain(SkillAttr*, int, int, int, int) { return std::make_unique<ActionGain>(); }
GainPtr BattleAI::GetAimlessSkillActionGain(SkillAttr*, int, int) { return nullptr; }
GainPtr BattleAI::GetBossSkillGain(SkillAttr*, int, int, int, int) { return std::make_unique<ActionGain>(); }
bool BattleAI::GetTowerEnable(int, int, int, int, int) const { return false; }

void BattleAI::GenerateMostGain() {
    mostGain = std::make_unique<ActionGain>();
    mostGain->pointIndex = ActionGain::kNothingFound;
}
void BattleAI::GeneratePoZhenAttackMostGain(const Ids&) { GenerateMostGain(); }
void BattleAI::UpdateMostGain(ActionGain*, ActionGain*, int, int, int) {}

void BattleAI::GenerateAttackType(bool) {}
void BattleAI::GenerateSkillType(SkillAttr*, HistoryActor*) {}
void BattleAI::GenerateSkillType(ActionGain*) {}
float BattleAI::GetAttackTwiceProbably(HistoryActor*, bool) { return 0; }
float BattleAI::GetSkillTwiceProbably(HistoryActor*, SkillAttr*, bool) { return 0; }

void BattleAI::GenerateRealGain() { resolveAction(*actor, *mostGain, *this); }
void BattleAI::GenerateGain_AttackType(HistoryActor*, int, int, int, bool) { GenerateMostGain(); }
void BattleAI::GenerateGain_SkillType(SkillAttr*, HistoryActor*, int, int, int) { GenerateMostGain(); }
void BattleAI::GenerateGain_AimlessSkillType(SkillAttr*, HistoryActor*, int) { GenerateMostGain(); }
bool BattleAI::GenerateAttackHighestGain(HistoryActor*, int, const Ids*) { return false; }

void BattleAI::saveBattleAI(DMemoryWriter*) const {}
void BattleAI::readBattleAI(DMemoryReader*) {}
