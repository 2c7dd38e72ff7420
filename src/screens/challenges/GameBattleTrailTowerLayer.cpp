/*
 * Shows one floor of the tower and leads from its challenge button to the roster. The server's
 * reply is first read into members and the shared history, and the view is built from those. A
 * challenge may need a choice of cards, which comes back through connectingCallBack; sendCards
 * then takes the server's answer, refreshes the pool's count and opens the roster. The card list
 * reads its cards from history too, so the maps there must be filled before it opens.
 */
#include "screens/challenges/GameBattleTrailTowerLayer.h"

#include "core/ChessApplication.h"
#include "data/TowerCards.h"
#include "net/GetNetDateTool.h"
#include "net/NetForm.h"
#include "screens/challenges/GameBattleSelectSeidLayer.h"
#include "screens/challenges/SelectSeidLayer.h"
#include "screens/challenges/TowerParts.h"
#include "screens/challenges/TrailTowerRankLayer.h"
#include "screens/challenges/TrailTowerRankRewardLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/RosterMode.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kBackdropTier = 4;
constexpr int kRuleParagraphs = 4;

// Writes the cards as a JSON array. Key 0 holds the action and is left out, as are ids that the
// table does not know: {0: action, 1: 12, 2: 15} gives [12,15] if both are known, and a report
// with the action alone gives [].
std::string knownCardsOf(const std::map<int, int>& report) {
    std::string list;
    for (const auto& [key, card] : report)
        if (key >= 1 && key < std::ssize(report) && vxData->m_mSeid[card])
            list += (list.empty() ? "" : ",") + std::to_string(card);
    return "[" + list + "]";
}

} // namespace

// The shared card maps are emptied before init reads the reply, since takeCards leaves a map alone
// when the reply has no field for it, and old cards would stay.
GameBattleTrailTowerLayer::GameBattleTrailTowerLayer() {
    history->poolSeidMap.clear();
    history->warSeidMap.clear();
}

bool GameBattleTrailTowerLayer::init(Json::Value result) {
    if (!YxLayer::init()) return false;
    mInfo = std::move(result);
    // The order matters: initShow writes iLayer and the pool's size, which initData reads, and
    // updateShow needs the enemyNode that initShow makes.
    initData();
    initShow();
    updateShow(kEnemies);
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendGetTrailTowerRequestInfo(); });
    return true;
}

// --- the view -----------------------------------------------------------------

void GameBattleTrailTowerLayer::initShow() {
    addChild(LayerColor::create(kTowerVeil));
    Sprite* backdrop = addPicture(this, towerBackdrop(kBackdropTier), uiScreenCentre());
    backdrop->setName("Bg");
    frameTower(backdrop)->setString(Fmt("%s%d%s", LL("di"), iLayer, LL("ceng")));
    addCornerClose(backdrop, 10, [this] { removeFromParent(); });
    // The rules button is made first because its width decides where the two others begin.
    addRankButtons(backdrop, addRulesButton(backdrop, [this] { explain(); })->getContentSize().width);
    addPool(backdrop);
    addButton(backdrop, "challenge", towerButton("img_ui/actor_info/menu_btn29.png", "tiaozhan", kAtBottom),
              {middleOf(backdrop).x, 30}, [this] { challenge(); });
    enemyNode = uiAdd(backdrop, createRef<TowerEnemies>(), {});
}

void GameBattleTrailTowerLayer::addRankButtons(Node* backdrop, float helpWidth) {
    // Twice the middle is the upper right corner. With a rules button 60 wide, the ranking's right
    // edge lies 90 from the side; with a ranking button 50 wide, the right edge of the rewards
    // lies 70 further left, at 160.
    const Vec2 corner = middleOf(backdrop) * 2 - Vec2(std::floor(helpWidth + 30), 60);
    const Node* ranking =
        addButton(backdrop, "ranking", {.picture = "img_ui/city_battle/icon_rank.png", .anchor = kAtTopRight}, corner,
                  [this] { showRanking(); });
    addButton(backdrop, "rankRewards", {.picture = "img_ui/Defensive_war/icon_1.png", .anchor = kAtTopRight},
              corner - Vec2(std::floor(ranking->getContentSize().width + 20), 0),
              [] { openScreen(TrailTowerRankRewardLayer::create()); });
}

void GameBattleTrailTowerLayer::addPool(Node* backdrop) {
    const float top = backdrop->getContentSize().height;
    addPicture(backdrop, "img_ui/event/sp_bg.png", {49, top - 60}, kAtTop);
    Sprite* shadow = addPicture(backdrop, "img_ui/bg/shadow.png", {70, top - 75}, kAtTopLeft);
    addButton(backdrop, "pool", {.picture = "img_ui/pedigree/pedigree_icon1.png", .anchor = kAtTop}, {50, top - 70},
              [this] { showPool(); });
    shadowTxt =
        addLabel(shadow, "", {.size = 14, .outline = Color4B::BLACK, .anchor = kAtLeft}, {5, middleOf(shadow).y});
    shadowTxt->setName("shadowTxt");
    updateShow(kPoolCount);
}

void GameBattleTrailTowerLayer::updateShow(int kind) {
    if (kind == kEnemies) enemyNode->show(mEnemyHeroMap, mEnemyFashionMap);
    if (kind == kPoolCount)
        shadowTxt->setString(
            Fmt("%s:%d/%d", LL("dqjnp"), static_cast<int>(history->poolSeidMap.size()), kFullCardPool));
}

// --- the buttons --------------------------------------------------------------

void GameBattleTrailTowerLayer::explain() { openScreen(GuidePopLayer::createRules("wjtfgz", kRuleParagraphs)); }

void GameBattleTrailTowerLayer::showPool() {
    if (history->poolSeidMap.empty()) return toast(LL("wjnp"));
    // The 1 has no effect, because the value only goes into a report and kViewPool makes none.
    openScreen(GameBattleSelectSeidLayer::create(1, this, GameBattleSelectSeidLayer::kViewPool));
}

void GameBattleTrailTowerLayer::showRanking() {
    ITools::getInstance()->call("getGauntletRank", NetForm::ofPlayer(), this,
                                [](const Json::Value& result) { openScreen(TrailTowerRankLayer::create(result)); },
                                {.tag = "getGauntletRank_request"});
}

// A due reset comes before an offered card. Without war cards there is nothing to choose, so an
// empty selection is sent at once and no list opens.
void GameBattleTrailTowerLayer::challenge() {
    if (bResetPools && history->warSeidMap.empty())
        connectingCallBack({{0, kResetCardPool}});
    else if (bResetPools)
        openScreen(GameBattleSelectSeidLayer::create(1, this, GameBattleSelectSeidLayer::kNewPool));
    else if (bAddPool)
        openScreen(SelectSeidLayer::create(mSelectSeidMap, this));
    else
        openRoster();
}

// Taken by value, since [] on a map adds a missing key. Actions other than these two send nothing.
// {0: kTakeOfferedCard, 1: 3, 2: 40} sends id 3 and seid 40.
void GameBattleTrailTowerLayer::connectingCallBack(std::map<int, int> report) {
    if (report[0] == kTakeOfferedCard)
        sendCards("selectGauntletSeid", "selectGauntletSeid_request",
                  NetForm::ofPlayer().add("id", report[1]).add("seid", report[2]));
    if (report[0] == kResetCardPool)
        sendCards("resetGauntletSeid", "resetGauntletSeid_request",
                  NetForm::ofPlayer().add("ids", knownCardsOf(report), kRawJson));
}

void GameBattleTrailTowerLayer::sendCards(const char* function, const char* tag, const NetForm& form) {
    // takeCards runs first: the count is read from history, and the flags in the reply decide
    // whether the next challenge asks for cards again.
    const auto onReply = [this](const Json::Value& result) {
        takeCards(result);
        updateShow(kPoolCount);
        openRoster();
    };
    ITools::getInstance()->call(function, form, this, onReply, {.tag = tag});
}

void GameBattleTrailTowerLayer::openRoster() {
    // The type has to be set before the loop that reckons the generals anew. These values stay set
    // even if no roster can be made.
    history->battleType = kTrialTowerBattle;
    history->battleWarDifficulty = 0;
    history->curWarId = iWarId;
    for (const auto& [actorId, general] : history->actorMap)
        if (!general->towerSeids.empty()) general->UpdataGoodEffect(1); // cards count only under this type
    ActorListLayer* roster = ActorListLayer::create(kTrialTowerRoster, true, 0);
    if (!roster) return;
    roster->setEventDelegate(this); // cards that go to generals leave the pool
    roster->TrialTowerCallBack();
    openScreen(roster);
}
