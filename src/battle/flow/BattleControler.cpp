// Placeholder
#include "battle/flow/BattleControler.h"

#include "battle/view/BattleActor.h"

BattleControler::BattleControler() = default;
BattleControler::~BattleControler() = default;
BattleControler* BattleControler::onInit() { return currentControler = this; }
void BattleControler::onDestroy() {
    if (currentControler == this) currentControler = nullptr;
}
BattleActor* BattleControler::getBattleActor(int) { return nullptr; }
void BattleControler::ClearGain() {}
void BattleControler::ClearGain(std::map<int, int>) {}
std::map<int, int> BattleControler::getPincerMap() { return {}; }
void BattleControler::calculateFogMap() {}
void BattleControler::Resetbust_style() {}
void BattleControler::Ontimer() {}
void BattleControler::OntimerAuto() {}
void BattleControler::OnlinetimerAuto() {}
void BattleControler::GenerateActorList() {}
void BattleControler::EnterBattle() {}
void BattleControler::battleInit(bool) {}
void BattleControler::RoundStartOwn() {}
void BattleControler::RoundStartEnemy() {}
void BattleControler::RoundStartFriend() {}
void BattleControler::RoundStartFriendNew() {}
void BattleControler::startNextRound() {}
void BattleControler::ShowMoveRegion() {}
void BattleControler::getMoveListAtkGain() {}
void BattleControler::CancelMoveRegion() {}
void BattleControler::MoveActor(int) {}
void BattleControler::MoveActorAddAtack(int) {}
void BattleControler::DispatchActorMove(int) {}
void BattleControler::setActorLastXAndY(int, int, int) {}
void BattleControler::CancelMoveActor() {}
void BattleControler::SelectAction(int) {}
void BattleControler::SelectSkill(SkillAttr*, int) {}
void BattleControler::SelectGood(GoodsItem*) {}
ActionGain* BattleControler::getActionGain(int, int) { return nullptr; }
ActionSingleGain* BattleControler::getSingleGain(int, int, int) { return nullptr; }
void BattleControler::chooseAction(ActionGain*) {}
void BattleControler::ActorDoAction() {}
void BattleControler::SetActionfinish(HistoryActor*) {}
void BattleControler::autoRunAction() {}
void BattleControler::onTriggerActionFinished() {}
int BattleControler::needAssault(HistoryActor*, HistoryActor*, int&, int&) { return 0; }
int BattleControler::needAssault(HistoryActor*, HistoryActor*) { return 0; }
int BattleControler::needAssaultRev(HistoryActor*, HistoryActor*, int&, int&) { return 0; }
int BattleControler::needAssaultRev(HistoryActor*, HistoryActor*) { return 0; }
int BattleControler::ActorAssault(HistoryActor*, HistoryActor*, int&, int&, int, bool) { return 0; }
void BattleControler::need_pursuit_attack(int, int) {}
void BattleControler::processSpecialSkill() {}
bool BattleControler::canSkillBack(HistoryActor*) { return false; }
void BattleControler::processSkillBack() {}
void BattleControler::ShowBossSkill(int, HistoryActor*) {}
void BattleControler::BossDoAction() {}
