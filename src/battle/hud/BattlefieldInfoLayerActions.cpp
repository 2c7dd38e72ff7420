// Which actions the selected general is offered, and what the HUD's buttons do.

#include "battle/hud/BattleActorInfoLayer.h"
#include "battle/hud/BattleActorNumLayer.h"
#include "battle/hud/BattleActorStateLayer.h"
#include "battle/hud/BattleIntelligenceLayer.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/ShortcutFunctionLayer.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "data/EffectTypes.h"
#include "net/PVPDataManager.h"
#include "screens/login/SetLayer.h"

namespace {

// Shows the action buttons that the selected general may use at this moment, and turns button
// presses into orders to the controller, dialogs or unit panels. A refresh hides all action
// buttons first and then reveals the permitted ones, judging by the general's condition, the
// battle type and the gains that the battle AI has worked out. Presses arrive by command number,
// and both the order of the Command enum and the controller's state decide where they go. The unit
// panels report back here when they close, so that their tab goes dark and a tap on another tab
// can open the next panel.
constexpr int kWalkingAgain = 2; // HistoryActor::moveAgainPhase
constexpr float kHintSlide = 100, kHintSeconds = 0.1f;
constexpr float kCardHeight = 64;
// Right edges of the three tab sections, ascending as the binary search in childTouchPenetration
// needs. An edge belongs to the section on its left.
constexpr float kSectionEnds[] = {210, 322, 520};

constexpr int kBattlesWithoutItems[] = {kArenaBattle,    kTrialBattle, kTowerBattle,       kDefensiveBattle,
                                        kGloriousBattle, kBossBattle,  kCrossServerBattle, kTrialTowerBattle,
                                        kBoxBattle,      kRankBattle,  kEventPvpBattle,    kLastChapterBattle};

// An empty bag counts like a ban, so the button never leads to an empty list.
bool mayUseItems(const HistoryActor& general) {
    if (general.isHadSpecial(kBarsItems) || std::ranges::count(kBattlesWithoutItems, history->battleType)) return false;
    return !heldBattleItems().empty();
}

void tellRoomToStandBy() {
    NetData message;
    message.mainText = "0_0_3";
    PVPDataManager::getInstance()->sendMessage(PVPDataManager::kBattleClick, &message);
}

} // namespace

// --- the action menu ------------------------------------------------------

void BattlefieldInfoLayer::updateActionMenu() {
    // Hiding has to come first: offerActions returns early and leaves the buttons it has not
    // reached as they are.
    setActionMenuFalse();
    updateLandInfo();
    if (shownGeneral) offerActions();
}

void BattlefieldInfoLayer::setActionMenuFalse() {
    for (Node* button : actionMenu->getChildren()) button->setVisible(false);
    updateActionInfo();
}

// The checks run from the strictest down, and each return leaves the later buttons hidden. A
// general who is walking again gets only stand-by; in a room, stand-by and perhaps strategy are
// all there is.
void BattlefieldInfoLayer::offerActions() {
    const auto offer = [this](int command, bool possible) { actionMenu->getChildByTag(command)->setVisible(possible); };
    HistoryActor& general = *shownGeneral;
    const bool inRoom = history->battleType == kRoomBattle;
    if (general.action_finished() || BattleControler::auto_run) return;
    if (general.isHadSpecial(kConfused) || general.isHadSpecial(kAsleep)) return;
    if (!controler->screen->mayOrder(general)) return;

    offer(kStandBy, true);
    if (general.moveAgainPhase == kWalkingAgain) return;
    offer(kStrategy, general.AbilityToUseSkills() && !general.isHadSpecial(kSilenced));
    if (inRoom) return;
    offer(kItems, mayUseItems(general));

    // Both attacks depend on the cell he stands on: without a plan for it neither is offered, and
    // the pincer attack also needs an entry of its own in the plan.
    const ActionGain* planned = plannedAction();
    if (general.isHadSpecial(kBarsAttacks) || !planned) return;
    offer(kAttack, !planned->singleGains.empty());
    offer(kPincerAttack, planned->pincerMap.has_value());
}

// What he could do from the cell that he has walked to.
const ActionGain* BattlefieldInfoLayer::plannedAction() const {
    const BattleAI& ai = controler->ai;
    // With no list of candidates the best gain stands in, and it may be null. The result still
    // belongs to the AI, so use it at once and do not keep it.
    if (ai.gainList.empty()) return ai.mostGain.get();
    for (const GainPtr& candidate : ai.gainList)
        if (candidate->pointIndex == BattleActor::move_index) return candidate.get();
    return nullptr;
}

// --- the hint -------------------------------------------------------------

void BattlefieldInfoLayer::showHint(bool on) {
    hintBar->setVisible(on);
    hintText->setVisible(on);
}

void BattlefieldInfoLayer::updateActionInfo() {
    // This also turns the text on again after chooseAction or a chosen item or skill has hidden
    // it.
    showHint(shownGeneral && controler->screen->mayOrder(*shownGeneral));
    if (!hintBar->isVisible()) return;

    const bool aims = controler->state == BattleControler::kChoosingTarget;
    // The name of the chosen item or skill replaces the general hint; an item goes before a skill.
    if (aims && (controler->selectedGood || controler->selectedSkill)) {
        hintTitle->setString(controler->selectedGood ? controler->selectedGood->name : controler->selectedSkill->name);
        hintText->setVisible(false);
    } else {
        hintTitle->setString(LL(aims ? "gongji" : "yidong"));
        hintText->setString(LL(aims ? "qxzgjmb" : "dbdxdml"));
    }
    // A slide still running would go on adding its offset to the new start. From -100 the bar
    // moves by 100 and rests at 0.
    hintBar->stopAllActions();
    hintBar->setPositionX(-kHintSlide);
    hintBar->setOpacity(100);
    hintBar->runAction(Spawn::create(MoveBy::create(kHintSeconds, {kHintSlide, 0}), FadeIn::create(kHintSeconds)));
}

// --- buttons --------------------------------------------------------------

void BattlefieldInfoLayer::clickMenuBack(int command) {
    // During automatic battle or a walk every button is dead, the settings and tabs included.
    if (history->autoBattle || controler->state == BattleControler::kWalking) return;
    // The ranges are tested from the top down, so the enum's order matters. Tabs become panel
    // numbers from 1: kCountsTab is 11, and 11 - 10 + 1 gives panel 2.
    if (command >= kAttributesTab) return openUnitPanel(command - kAttributesTab + 1);
    if (command >= kPincerAttack) return chooseAction(command);

    BattleScreen* screen = controler->screen;
    if (command == kSettings) return openScreen(SetLayer::create(screen));
    // Settings open in other states too; the three commands below wait until the player may
    // command freely.
    if (controler->state != BattleControler::kFreeCommand) return;
    if (command == kEndRound) screen->nextRound();
    if (command == kIntelligence) openScreen(BattleIntelligenceLayer::create(screen, false));
    if (command == kRetreat) openScreen(ShortcutFunctionLayer::create(screen, ShortcutFunctionLayer::kRetreat, 0, 0));
}

void BattlefieldInfoLayer::chooseAction(int command) {
    switch (command) {
    case kPincerAttack: return controler->SelectAction(BattleControler::kPincerAttack);
    case kAttack: return controler->SelectAction(BattleControler::kAttackAlone);
    case kStandBy:
        // In a room the order goes out as a message and the controller is not called here.
        if (history->battleType == kRoomBattle) return tellRoomToStandBy();
        return controler->SelectAction(BattleControler::kStandBy);
    default:
        controler->SelectAction(command == kStrategy ? BattleControler::kStrategy : BattleControler::kItem);
        showHint(false);
    }
}

// Goes past the checks of clickMenuBack, so the caller must pick a moment when a skill may be
// chosen.
void BattlefieldInfoLayer::guideClickSkill() {
    PlayEffect(kClickSound);
    chooseAction(kStrategy);
}

void BattlefieldInfoLayer::clickAutoMenuBack() {
    if (history->battleType != kRoomBattle) return setAutoMenuState(!history->autoBattle);
    if (controler->state == BattleControler::kOpening || controler->state == BattleControler::kTitle) return;
    // In a room the switch lives in the battle's data: the message goes out, then the local copy
    // is flipped and the button follows it.
    PVPDataManager::getInstance()->sendMessage(PVPDataManager::kAutoBattle, nullptr);
    Json::Value& data = history->netBattleData;
    const int turnedOn = jsonInt(data, "autoPVPBattle") ? 0 : 1;
    data["autoPVPBattle"] = turnedOn;
    showAutoOn(turnedOn);
}

void BattlefieldInfoLayer::clickMenuExit() {
    controler->screen->openLayer = this; // the replay waits for the answer
    openScreen(ShortcutFunctionLayer::create(controler->screen, ShortcutFunctionLayer::kLeaveBattle, 0, 0));
}

// --- the unit panels ------------------------------------------------------

void BattlefieldInfoLayer::openUnitPanel(int panel) {
    if (!shownGeneral) return;
    MenuItem* tab = tabs[panel - 1];
    const Vec2 corner = tab->getPosition() + Vec2(0, heightOf(tab) + 2), middle = corner + Vec2(widthOf(tab) / 2, 0);
    if (panel == UnitPanel::kAttributes) uiAdd(this, BattleActorInfoLayer::create(shownGeneral, this), corner);
    if (panel == UnitPanel::kCounts)
        uiAdd(this, BattleActorNumLayer::create(shownGeneral, this), middle - Vec2(114, 0));
    if (panel == UnitPanel::kStates)
        uiAdd(this, BattleActorStateLayer::create(shownGeneral, this), middle - Vec2(190, 0));
    // The menu has already unlit the item before calling back, so it is lit again here and stays
    // so until RunFunction.
    tab->selected();
}

void BattlefieldInfoLayer::RunFunction(int panel) {
    if (panel >= 1 && panel <= kTabs) tabs[panel - 1]->unselected();
}

void BattlefieldInfoLayer::childTouchPenetration(Touch* touch, int panel) {
    // The card starts at the visible origin, so the touch is measured from there.
    const Vec2 point = convertTouchToNodeSpace(touch) - Director::getInstance()->getVisibleOrigin();
    if (point.y > kCardHeight) return;
    // For x = 250 the first edge not below it is 322, at index 1, so section 2. Past 520 the
    // result is 4, which is no tab.
    const int touched = static_cast<int>(std::ranges::lower_bound(kSectionEnds, point.x) - kSectionEnds) + 1;
    // A tap on the closing panel's own tab does not open it again.
    if (touched <= kTabs && touched != panel) openUnitPanel(touched);
}
