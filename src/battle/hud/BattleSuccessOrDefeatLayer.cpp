/*
 * Decides how a finished battle is settled and handles the way out of its panel. init takes one of
 * three paths by battle type: show a result already known, send the type's own report, or count
 * stars and go through InitBattleData. Every way of leaving passes through letBattleGoOn, which
 * clears resultPending, before the layer is removed at once or after a short wait. clickAgainMenu
 * does so only after the server has accepted the next war, or when a hero is barred from it.
 */
#include "battle/hud/BattleSuccessOrDefeatLayer.h"

#include "battle/flow/WarStart.h"
#include "battle/records/ActorBattleGainData.h"
#include "battle/records/WinConditionTool.h"
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "model/BattleField.h"
#include "model/BattleTypes.h"
#include "model/JsonFields.h"
#include "screens/roster/BattleOpening.h"
#include "ui/generals/ActorListHurtLayer.h"
#include "ui/kit/Kit.h"

namespace {

using Settlement = BattleSuccessOrDefeatLayer;

constexpr int kMostStars = 3;
constexpr float kAdviceWidth = 240, kAdviceSlop = 4;
constexpr float kLadderFarewell = 0.6f, kToastFarewell = 1; // seconds
constexpr int kStatisticsZ = 10;

// A type that is neither here nor judged by the server is settled as a stage, with stars.
const std::map<int, Settlement::Mode> kOwnReports = {
    {kArenaBattle, Settlement::kArena},
    {kTowerBattle, Settlement::kTower},
    {kDefensiveBattle, Settlement::kDefence},
    {kGloriousBattle, Settlement::kGlorious},
    {kCrossServerBattle, Settlement::kCrossServer},
    {kTrialTowerBattle, Settlement::kTrialTower},
};

bool barsAnyOf(const NetWarInfo& war, const std::vector<int>& team) {
    return std::any_of(team.begin(), team.end(), [&](int heroId) { return war.avoid_hid.count(heroId); });
}

} // namespace

bool BattleSuccessOrDefeatLayer::init(bool defeat) {
    if (!YxLayer::init()) return false;
    isDefeat = defeat;
    // The tutorial owes no report either, but gets its panel in the last branch below.
    isSettled = isBattleOf({kAthleticsReplay, kCityWarReplay, kRoomBattle, kTutorialBattle});
    if (isBattleOf({kAthleticsReplay, kCityWarReplay, kRoomBattle})) {
        // The server has judged these itself.
        starCount = kMostStars;
        // A status that is no integer leaves the decision to the flag given to init.
        const Json::Value& status = jsonMember(history->netBattleData, "status");
        (status.isInt() ? status.asInt() <= 0 : isDefeat) ? SetFailShow() : SetWinShow();
    } else if (const auto own = kOwnReports.find(history->battleType); own != kOwnReports.end()) {
        pvpHurtText = history->battleStats->getPvpHurtList();
        onHttpRequest(own->second);
    } else {
        countStars();
        // A boss hunt counts as won however it ended, and gets all stars whatever countStars
        // found.
        if (isBossHunt()) isDefeat = false;
        if (isBossHunt() || isBattleOf({kTutorialBattle})) starCount = kMostStars;
        isBattleOf({kTutorialBattle}) ? SetWinShow() : InitBattleData();
    }
    return true;
}

void BattleSuccessOrDefeatLayer::countStars() {
    for (const auto& [_, result] : WinConditionTool::getInstance()->ReachConditionResult(true))
        reachedConditionCount += result > 0;
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    // star_limit[n - 1] is the number of conditions needed for n stars. With limits 1, 2, 3 and
    // two conditions reached, the count drops from 3 to 2 and stays there. Without a war record it
    // remains 3.
    starCount = kMostStars;
    while (war && starCount > 0 && reachedConditionCount < war->star_limit[starCount - 1]) --starCount;
}

// --- the defeat panel's advice ------------------------------------------------

// Every touch is kept from the battle's buttons, which still lie below.
bool BattleSuccessOrDefeatLayer::onTouchBegan(Touch* touch, Event*) {
    touchedRow = -1;
    const auto ground = failNodes.find("fail_Bg");
    // Only the defeat panel has this node. While its confirm button is still hidden, the touch is
    // swallowed but picks no advice.
    if (ground == failNodes.end() || !ground->second->getChildByName("confirm")->isVisible()) return true;
    for (const auto& [name, marker] : failNodes) {
        if (!name.starts_with("arrow") || marker->getTag() <= 0) continue;
        // The row is measured in the marker's own space, from its left edge across the text beside
        // it.
        const Rect row(0, 0, kAdviceWidth, marker->getBoundingBox().size.height);
        if (row.containsPoint(marker->convertToNodeSpace(touch->getLocation()))) touchedRow = marker->getTag();
    }
    return true;
}

void BattleSuccessOrDefeatLayer::onTouchMoved(Touch* touch, Event*) {
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    // A finger that strays more than 4 either way is dragging, and its release must not choose the
    // row.
    if (std::abs(way.x) > kAdviceSlop || std::abs(way.y) > kAdviceSlop) touchedRow = -1;
}

void BattleSuccessOrDefeatLayer::onTouchEnded(Touch*, Event*) {
    // touchedRow counts from 1 and adviceRow from 0, so a touched 3 passes as 2 and reaches
    // setFailString as 3.
    if (touchedRow > 0) goAndRemoveLayer(touchedRow - 1);
}

// --- leaving --------------------------------------------------------------------

void BattleSuccessOrDefeatLayer::letBattleGoOn(bool again) {
    // Must come before the close sound, which it would cut off. The again button has already
    // played its own.
    AudioEngine::getInstance()->stopAllEffects();
    if (!again) PlayEffect(kCloseSound);
    history->resultPending = 0;
    history->setIsDailyAgain(again);
}

void BattleSuccessOrDefeatLayer::removeLayer(Ref* button) {
    letBattleGoOn(false);
    if (isBattleOf({kArenaBattle, kGloriousBattle, kCrossServerBattle})) {
        // The ladder's screen needs a reply before it opens.
        static_cast<Node*>(button)->setVisible(false);
        return scheduleOnce(&BattleSuccessOrDefeatLayer::scheduleRemove, kLadderFarewell);
    }
    removeFromParent();
}

void BattleSuccessOrDefeatLayer::goAndRemoveLayer(int adviceRow) {
    letBattleGoOn(false);
    history->setFailString(adviceRow + 1);
    removeFromParent();
}

void BattleSuccessOrDefeatLayer::getHurtListLayer() {
    ChessApplication::getInstance()->AddFunctionLayer(ActorListHurtLayer::create(), kStatisticsZ);
}

int BattleSuccessOrDefeatLayer::nextWarId() {
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    if (!war) return 0;
    const IntMap& wars = vxData->m_mMapWarIds[war->mapid];
    // The first id above the current one: among 101, 102 and 105, 102 is followed by 105.
    const auto next = wars.upper_bound(history->curWarId);
    return next == wars.end() ? 0 : next->first;
}

// A trial goes on with its next war; all else is fought once more.
void BattleSuccessOrDefeatLayer::clickAgainMenu() {
    if (!history->resultPending) return; // he is leaving already
    std::vector<int> team;
    // Hero ids are one above actor ids; avoid_hid and the form for the server are given hero ids.
    for (const HistoryActor* general : armyOf(kOwnCamp)) team.push_back(general->actorId + 1);
    const bool goesOn = isBattleOf({kTrialBattle});
    const int warId = goesOn ? nextWarId() : history->curWarId;
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war) return toast(LL("dailynotopen"));
    if (goesOn && barsAnyOf(*war, team)) {
        toast(LL("nowar"));
        // The team cannot enter the next war, so he leaves as if he had confirmed, a second later
        // to let the message be read.
        letBattleGoOn(false);
        return scheduleOnce(&BattleSuccessOrDefeatLayer::scheduleRemove, kToastFarewell);
    }

    history->setCurWarStringId("");
    const auto onReply = [this, warId](const Json::Value& result) {
        if (!takeBattleId(result)) return;
        // Changed only now, so that a refused request leaves the current war and the panel as they
        // were.
        history->curWarId = warId;
        forgetBattleComments();
        takeBattleComments(jsonMember(result, "barrage"));
        letBattleGoOn(true);
        removeFromParent();
    };
    ITools::getInstance()->call("VerificationWar", warStartForm(warId, team), this, onReply,
                                {.tag = "Dispatch_Request"});
}
