/*
 * Runs the tower's screen from the server reply kept in info. init reads the opponent and the
 * floor before it makes the widgets, because the backdrop and title need the floor, and then lets
 * updateShow fill them. A reset or sweep goes out through onHttpRequest, and its reply passes
 * through takeOpponent, after a sweep also through takeFloor, back to updateShow. Once the tower
 * is cleared, floorNode is taken away and set to null, which stops later updates.
 */
#include "screens/challenges/BattleTowerLayer.h"

#include "core/ChessApplication.h"
#include "data/BattleTowerRules.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/NetForm.h"
#include "screens/challenges/ExpeditionMainLayer.h"
#include "screens/challenges/ExpeditionRuleLayer.h"
#include "screens/challenges/TowerParts.h"
#include "screens/challenges/TowerPopLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/RosterMode.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

// The last two digits of a war id are the floor, and ten floors share a backdrop until the table's
// row is known.
constexpr int kFloorsOfTier = 10, kFloorsInWarId = 100;
constexpr int kMostRewards = 5;
constexpr int kTenThousand = 10000;
constexpr int kOverIcon = 10;
constexpr float kNameWidth = 104;
constexpr Color3B kTextColor{240, 240, 240};

TextLook captionLook(const Vec2& anchor) {
    return {.size = 20, .color = kTextColor, .outline = Color4B(37, 13, 12, 255), .anchor = anchor};
}

std::string countText(int count) {
    // Exactly 10000 is still written out; 23000 becomes 2.3 with the unit's text after it.
    if (count <= kTenThousand) return std::to_string(count);
    return Fmt("%.1f%s", static_cast<double>(count) / kTenThousand, LL("cnwan"));
}

GoodsElemSprite* rewardIcon(int goodsId, int tableCount) {
    const int vip = history->playerInfo->getVIP();
    const int count = withTowerBonus(goodsId, tableCount, vip);
    GoodsElemSprite* icon = GoodsElemSprite::create(goodsId, 1, 0.8f, true);
    // The icon is given a count of 1; the real count, with the bonus for the VIP level, is written
    // on the strip below.
    icon->updateSprite(goodsId, 1, 0);
    icon->setName(Fmt("reward%d", goodsId));
    if (hasTowerBonus(goodsId, vip))
        addPicture(icon, "img_ui/qianlixing/zhumota/sign_vip.png", {0, icon->getContentSize().height}, kAtTopLeft)
            ->setLocalZOrder(kOverIcon);
    // A single piece needs no number, so the strip is left out.
    if (count <= 1) return icon;
    // The strip hides the icon's stars, which stand in the same place.
    LayerColor* strip = LayerColor::create({17, 17, 17, 255}, icon->getContentSize().width - 10, 14);
    strip->setPosition({5, 4});
    icon->addChild(strip, kOverIcon);
    addLabel(strip, countText(count), {.size = 12, .color = kTextColor}, middleOf(strip));
    return icon;
}

void offer(PictureButton* button, bool isOffered, const char* caption, const char* spentCaption) {
    // A button that is not offered is disabled and says so with its other caption.
    button->setEnabled(isOffered);
    button->setCaption(LL(isOffered ? caption : spentCaption));
}

} // namespace

bool BattleTowerLayer::init(Json::Value towerInfo) {
    if (!YxLayer::init()) return false;
    info = std::move(towerInfo);
    takeOpponent();
    takeFloor();
    // The replies to a reset or sweep do not pass here, so they leave deadHeroes as it is.
    if (!info.isNull()) history->deadHeroes = jsonIdSet(jsonMember(info, "dealHeroObj"));

    addChild(LayerColor::create(kTowerVeil));
    // Floors 1 to 10 give 1 and floor 11 gives 2. Floor 0, which stands when the server named
    // none, gives 1 as well, since the division cuts towards zero. updateShow replaces the picture
    // by the lv of the floor's row.
    panel = addPicture(this, towerBackdrop((floor - 1) / kFloorsOfTier + 1), uiScreenCentre());
    title = frameTower(panel);
    title->setString(LF("disguan", std::to_string(floor)));
    addCornerClose(panel, 10, [this] {
        // The expedition's screen may still stand behind this one without its panel, and has to go
        // together with it.
        ExpeditionMainLayer::removeHidden();
        removeFromParent();
    });
    addRulesButton(panel, [] { openScreen(ExpeditionRuleLayer::create(ExpeditionRuleLayer::kOfBattleTower)); });

    // Parent of all that a cleared tower no longer shows, so that removeLayer can take it away in
    // one step.
    floorNode = uiAdd(panel, Node::create(), {});
    const float top = panel->getContentSize().height;
    // The lowest floors stand in daylight, against which the figures could not be read.
    LayerColor* shade = LayerColor::create({0, 0, 0, 130}, 330, 64);
    shade->setPosition({20, top - 128});
    floorNode->addChild(shade);
    enemyName = addValue("diren", "enemyName", {30, top - 70});
    levelNum = addValue("dengji", "levelNum", {198, top - 70});
    formationType = addValue("zhenxing", "formationType", {30, top - 98});
    fightNum = addValue("zhanli", "fightNum", {198, top - 98});
    rewardNode = uiAdd(floorNode, Node::create(), {});
    enemyNode = uiAdd(floorNode, createRef<TowerEnemies>(), {});
    addActions();
    // Must come last: it writes to the labels, the reward and enemy nodes and the reset button
    // made above.
    updateShow(floor);
    return true;
}

// --- the server's word; what it leaves out stays as it is ---------------------------

void BattleTowerLayer::takeOpponent() {
    if (jsonMember(info, "id").isString()) history->setCurWarStringId(jsonText(info, "id"));
    if (jsonMember(info, "name").isString()) opponent.name = jsonText(info, "name");
    // The present value is passed as the fallback, here and below, which is how a field that the
    // reply lacks keeps what it had.
    opponent.level = jsonLevel(info, "lv", opponent.level);
    opponent.formationId = jsonInt(info, "formationId", opponent.formationId);
    opponent.power = jsonCount(info, "CE", opponent.power);
    // The line-up and the outfits are replaced together, so that no outfit of the former opponent
    // remains on a new team.
    if (const Json::Value& heroes = jsonMember(info, "heros"); heroes.isArray()) {
        opponent.lineUp = jsonIds(heroes);
        opponent.dressed = takeEnemyOutfits(jsonMember(info, "enemyHeroGoodArr"), jsonIdSet(heroes));
    }
    preWeekWarId = jsonInt(info, "preWeekWarID", preWeekWarId);
    resetsLeft = jsonInt(info, "weekResetCount", resetsLeft);
    // The fallback is the flag itself, read as 1 or 0, so a reply without "isPass" changes
    // nothing.
    cleared = jsonInt(info, "isPass", cleared) == 1;
}

void BattleTowerLayer::takeFloor() {
    // Without a whole number here both history's war id and the floor stay as they are.
    if (!jsonMember(info, "curWarID").isInt()) return;
    history->curWarId = jsonInt(info, "curWarID");
    // A war id that ends in 07 means floor 7.
    floor = history->curWarId % kFloorsInWarId;
}

// 0 asks for a new opponent, any other number for the sweep; callBackListClick passes its count
// straight on.
void BattleTowerLayer::onHttpRequest(int sweep) {
    const auto onReply = [this, sweep](const Json::Value& result) {
        // Replaced first, since takeOpponent and takeFloor read from info and not from the reply.
        info = result;
        takeOpponent();
        if (sweep) {
            showRewards(result, true);
            // A reset changes the opponent on the same floor, so only a sweep moves the floor.
            takeFloor();
        }
        updateShow(floor);
    };
    ITools::getInstance()->call(sweep ? "nounSweepWar" : "nounResetEnemy", NetForm::ofPlayer(), this, onReply,
                                {.tag = sweep ? "SWEEPWAR" : "RESETBATTLE"});
}

// --- the view -----------------------------------------------------------------------

Label* BattleTowerLayer::addValue(const char* key, const char* name, const Vec2& place) {
    Label* caption = addLabel(floorNode, Fmt("%s:", LL(key)), captionLook(kAtTopLeft), place);
    // The value hangs on its caption, 8 points beyond the caption's width, and so moves along when
    // a translation is longer or shorter.
    Label* value = addLabel(
        caption, "", {.size = 20, .color = {243, 199, 120}, .outline = Color4B(50, 33, 2, 255), .anchor = kAtLeft},
        {caption->getContentSize().width + 8, middleOf(caption).y});
    value->setName(name);
    return value;
}

void BattleTowerLayer::addActions() {
    resetMenu = addButton(floorNode, "resetMenu", towerButton(kBronzeButton, "chongzhi", kAtBottomLeft), {164, 16},
                          [this] { askToReset(); });
    sweepMenu = addButton(floorNode, "sweepMenu", towerButton(kBronzeButton, "taofa", kAtBottomLeft), {319, 16},
                          [this] { askToSweep(); });
    addButton(floorNode, "FightBtn", towerButton("img_ui/actor_info/menu_btn29.png", "tiaozhan", kAtBottomLeft),
              {474, 16}, [this] { fight(); });
}

void BattleTowerLayer::updateShow(int shownFloor) {
    if (!floorNode) return;
    // Reached once at most with the node still there; the next call already stops at the null
    // floorNode.
    if (cleared) return removeLayer();
    const ExpeditionTowerData* row = vxData->m_mExpeditionTower[shownFloor];
    // A floor without a row in the table leaves the former view untouched.
    if (!row) return;
    uiSetPicture(panel, towerBackdrop(row->lv));
    title->setString(LF("disguan", std::to_string(shownFloor)));
    showRewardRow(row->reward);

    const NetPvpFormation* formation = vxData->m_mPvpFormation[opponent.formationId];
    enemyName->setString(opponent.name);
    shrinkToWidth(enemyName, kNameWidth);
    levelNum->setString(std::to_string(opponent.level));
    // An unknown formation shows an empty name; the rest of the opponent is still filled in.
    formationType->setString(formation ? formation->name : "");
    fightNum->setString(std::to_string(opponent.power));
    enemyNode->show(opponent.lineUp, opponent.dressed);
    offer(resetMenu, resetsLeft != 0, "chongzhi", "yichongzhi");
}

void BattleTowerLayer::showRewardRow(const IntMap& rewards) {
    const float top = panel->getContentSize().height;
    rewardNode->removeAllChildren();
    float shown = 0;
    for (const auto& [goodsId, count] : rewards) {
        // Stops after five icons, however many rewards the row has.
        if (shown == kMostRewards) break;
        // The icons run leftwards from 721 in steps of 59, so the third stands at 603. The count
        // goes up here, once for each icon.
        uiAdd(rewardNode, rewardIcon(goodsId, count), {721 - 59 * shown++, top - 70}, kAtTopRight);
    }
    // The caption gives way to the icons by 50 for each: it stands at 686 without any and at 536
    // with three.
    addLabel(rewardNode, Fmt("%s:", LL("jiangli")), captionLook(kAtRight), {686 - 50 * shown, top - 94});
}

void BattleTowerLayer::removeLayer() {
    // The labels and buttons go with their parent, so their pointers must not be used after this.
    // The null left in floorNode is what updateShow tests.
    std::exchange(floorNode, nullptr)->removeFromParent();
    addPicture(panel, "img_ui/qianlixing/zhumota/pic_5.png", middleOf(panel) + Vec2(0, 60))->setName("cleared");
}

// --- the three actions ----------------------------------------------------------------

void BattleTowerLayer::askToReset() {
    askQuestion(this, LL("tiantishilianchongzhi"), [this] {
        // Looked at when the player agrees, not when the question is put, so the latest reply
        // counts.
        if (resetsLeft < 1) return toast(LL("resetmaxnum"));
        onHttpRequest(0);
    });
}

void BattleTowerLayer::askToSweep() {
    // Last week's war id, less the tower's base and the floors that are kept out of sweeps, gives
    // the number to sweep. With less than 1 there is nothing to offer.
    const int floors = preWeekWarId - kBattleTowerBase - kUnsweptFloors;
    if (floors < 1) return toast(LL("buketaofa"));
    openScreen(TowerPopLayer::create(floors, this));
    offer(sweepMenu, false, "taofa", "yisaodang");
}

void BattleTowerLayer::fight() {
    history->battleType = kTowerBattle;
    history->battleWarDifficulty = 0;
    ActorListLayer* roster = ActorListLayer::create(kBattleTowerRoster, true, 0);
    if (!roster) return;
    // Hands over the latest reply, so after a reset or sweep the roster gets the present opponent
    // and not the first one.
    roster->addExpeditionDispatchData(info);
    openScreen(roster);
}
