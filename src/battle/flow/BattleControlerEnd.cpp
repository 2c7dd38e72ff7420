// Victory, defeat and leaving the screen. isFought is false for battles that were only played back.
#include "battle/flow/Armies.h"
#include "battle/flow/BattleControler.h"
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/records/BattleReplay.h"
#include "battle/records/WinConditionTool.h"
#include "battle/rules/Figures.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/MapElem.h"
#include "core/Chess.h"
#include "core/Host.h"
#include "core/VxImage.h"
#include "data/GameIds.h"
#include "model/AchievementTool.h"
#include "script/Forces.h"

namespace {

// Closes a battle and leads out of its screen. The two endings send borrowed generals home, open
// the result through openResult and end in clearField, which sets the state to kLeaving. From then
// on leaveScreen is called until history->resultPending is 0, and then restores what the war had
// changed and takes the screen down. The order matters because the steps share the army lists in
// history: what depends on them has to run before clearField empties the scene.
void returnToAllies(HistoryActor* general) {
    HistoryActor** const own = history->ownBattleActors;
    // std::remove closes the gap and keeps the others in order; with five generals the count
    // becomes 4 and own[4] is set to null.
    history->ownBattleCount = static_cast<int>(std::remove(own, own + history->ownBattleCount, general) - own);
    own[history->ownBattleCount] = nullptr;
    if (history->friendBattleCount < History::kFriendLimit)
        history->friendBattleActors[history->friendBattleCount++] = general;
}

// Captives and allies who have joined the own army for this battle leave it again.
void dismissBorrowed() {
    for (HistoryActor* general : armyOf(kOwnCamp)) {
        // Captives are told by their remaining rounds of control and go first through this branch,
        // so one of them is not also returned to the allies.
        if (general->controlRounds > 0) {
            general->recoverState();
            general->delete_controlled_by_enemy();
        } else if (valueAt(history->joinedFromFriends, heroIdOf(general))) {
            returnToAllies(general);
        }
    }
}

void recover(const std::vector<HistoryActor*>& generals) {
    for (HistoryActor* general : generals) {
        general->recoverState();
        general->battleState = BattleActor::kStanding;
    }
}

std::vector<HistoryActor*> generalsOf(const std::vector<int>& actorIds) {
    std::vector<HistoryActor*> generals;
    // Ids without a general in the map are passed over, so the result may be shorter than the
    // list.
    for (const int actorId : actorIds)
        if (const auto found = history->actorMap.find(actorId); found != history->actorMap.end() && found->second)
            generals.push_back(found->second);
    return generals;
}

std::vector<HistoryActor*> roster() {
    std::vector<int> actorIds;
    for (const auto& [position, actorId] : history->ownHeroIndexList) actorIds.push_back(actorId);
    return generalsOf(actorIds);
}

// Some wars are fought at a level of their own, and some with one of the player's generals as an ally. Those who
// have left the field are no longer in the army.
void restoreGenerals() {
    for (HistoryActor* general : armyOf(kOwnCamp)) restoreLevel(*general);
    for (HistoryActor* general : roster()) {
        general->camp = kOwnCamp;
        restoreLevel(*general);
    }
}

void restoreItemEffects() {
    std::vector<int> actorIds;
    // The ids are copied first, because the list is cleared before the effects are worked out
    // anew.
    for (const auto& [actorId, ratio] : history->getRatioListMap()) actorIds.push_back(actorId);
    history->clearRatioList();
    for (HistoryActor* general : generalsOf(actorIds)) general->UpdataGoodEffect(1);
}

} // namespace

void BattleControler::endInVictory(bool isFought) {
    if (isFought) {
        dismissBorrowed();
        WinConditionTool::getInstance()->BattleEndSetCondition();
        screen->infoLayer->updataWinCon(true);
    }
    openResult(false, isFought);
    history->activeScreenId = kResultScene;
    clearField();
}

void BattleControler::endInDefeat(bool isFought) {
    history->activeScreenId = kResultScene;
    recover(armyOf(kOwnCamp));
    dismissBorrowed();
    // Cleared only now, since dismissBorrowed reads it to tell who came from the allies.
    history->joinedFromFriends.clear();
    // An abandoned battle shows no result, and the 0 lets leaveScreen pass at its first call.
    if (state == kAbandoned)
        history->resultPending = 0;
    else
        openResult(true, isFought);
    clearField();
    WinConditionTool::getInstance()->BattleFailedSetDate();
}

void BattleControler::openResult(bool defeat, bool isFought) {
    history->resultPending = 1;
    if (isFought) history->setCurTimer(screen->onlineSeconds);
    Layer* result = screen->settlement = BattleSuccessOrDefeatLayer::create(defeat);
    const int type = history->battleType;
    // Without a layer nobody would ever close the result, and leaveScreen would wait for good.
    if (!result)
        history->resultPending = 0;
    else if (type == kArenaBattle || type == kTowerBattle || type == kGloriousBattle || type == kCrossServerBattle)
        ChessApplication::getInstance()->AddFunctionLayer(result, 1);
    else
        openScreen(result);
}

// The units go first: the fallen would stand up again behind the result screen.
void BattleControler::clearField() {
    forgetAction();
    BattleActor::clearMoveList();
    units.removeAllElements();
    entered = false;
    recover(allArmies());
    recover(roster());
    history->clearSceneData();
    history->mapElems.removeAllElements();
    // Set last: the timer's next call goes to leaveScreen.
    state = kLeaving;
}

// False while the result screen is up.
bool BattleControler::leaveScreen(bool isFought) {
    // Stands before the wait, so it also runs on the calls made while the result is still up.
    BattleReplay::getInstance()->stopSaveReplay();
    if (history->resultPending) return false;
    AchievementTool::getInstance()->allowLoading();
    if (isFought) {
        restoreGenerals();
        restoreItemEffects();
        history->setActivityWarId(0);
    }
    // The pointer is null before the background is deleted, and a second call would delete null,
    // which does nothing.
    delete std::exchange(history->storyBackground, nullptr);
    ChessSetWindowSize(1);
    BattleScreen::resetWindow();
    Chess::getInstance()->removeScreen(screen, 0);
    history->activeScreenId = kStoryScene;
    // The cache lets go only of textures that nobody holds, so the screen has to be removed first.
    Director::getInstance()->getTextureCache()->removeUnusedTextures();
    history->clearSImage();
    return true;
}
