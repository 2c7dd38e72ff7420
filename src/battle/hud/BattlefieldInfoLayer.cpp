/*
 * Lays the controls of a battle over the map and shows or hides them as the battle goes on.
 * Everything is built once at the start, much of it hidden or with stand-by values, and the later
 * calls only switch, fill or move these parts. Commands and map parts hang in a group each, so
 * that a change of phase can switch them together, while the info bar and the boss displays stand
 * alone. What may be seen follows from the history, above all the side to move, the battle's type
 * and auto, and from whether a replay is running.
 */
#include "battle/hud/BattlefieldInfoLayer.h"

#include "battle/hud/BattleMiniMap.h"
#include "battle/hud/HudParts.h"
#include "battle/records/WinConditionTool.h"
#include "core/ChessFile.h"
#include "model/BattleTypes.h"
#include "ui/generals/SeidElemDialogNewLayer.h"

namespace {

constexpr float kSideMargin = 12, kEdgeMargin = 9; // of the column of commands
constexpr float kCommandStep = 74;
// Left edge of the condition rows and of the war effect's panel, clear of the column of commands.
constexpr float kBesideCommands = 86;
constexpr float kConditionStep = 23;
constexpr int kWatchedRoom = 2;
// Stands for an empty slot. An effect with this very id therefore gets no icon either.
constexpr int kNoBossSkill = 1;

constexpr const char* kAutoOff = "img_ui/war_ui/icon2_auto1.png";
constexpr const char* kAutoOn = "img_ui/war_ui/icon2_auto2.png";

Size screenSize() { return Director::getInstance()->getVisibleSize(); }
Vec2 screenOrigin() { return Director::getInstance()->getVisibleOrigin(); }
std::string weatherPicture(int weather) { return Fmt("img_ui/war_ui/weather1_%d.png", weather); }
bool isInRoom() { return history->battleType == kRoomBattle; }

struct WarEffect {
    const Seid* effect = nullptr;
    int side = 0; // 1 own, 2 enemy, 3 both
};

// The panel has room for one.
WarEffect lastWarEffect() {
    // Each valid effect overwrites the one before, so the last in the map's order remains. Ids
    // below 1 and ids without a record are passed over; if none is left, the effect stays null and
    // callers must check it.
    WarEffect last;
    for (const auto& [side, effects] : history->warSeids)
        for (const auto& [index, id] : effects)
            if (id >= 1 && vxData->m_mSeid[id]) last = {vxData->m_mSeid[id], side};
    return last;
}

const char* sideWord(int side) {
    static constexpr const char* kKeys[] = {"wofang", "dingfang", "dwfang"};
    // Sides count from 1 and the keys from 0: side 2 reads the second key. Any other number, such
    // as 0, gives an empty text and does not read outside the array.
    return side >= 1 && side <= std::ssize(kKeys) ? LL(kKeys[side - 1]) : "";
}

// Every id that can't be shown becomes kNoBossSkill: no boss hunt, no war record, a 0 in the table
// or an effect without a record. Any other result has a record, which is why addBossSlot reads it
// without a check.
int bossSkillOf(int slot) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    const int id = isBossHunt() && war ? war->boss_skill[slot] : 0;
    return id != 0 && vxData->m_mSeid[id] ? id : kNoBossSkill;
}

} // namespace

BattlefieldInfoLayer* BattlefieldInfoLayer::create(BattleControler* controler) {
    return createRef<BattlefieldInfoLayer>(controler);
}

bool BattlefieldInfoLayer::init(BattleControler* owner) {
    if (!YxLayer::init()) return false;
    controler = owner;
    setSwallow(false);
    initNomalShow();
    initBattleShow();
    return true;
}

// --- building the overview ------------------------------------------------

void BattlefieldInfoLayer::initNomalShow() {
    // Comes first, because the mini map is placed by the bar's position, 4 below its height.
    addInfoBar();
    mapGroup = uiAdd(this, Node::create(), screenOrigin());
    miniMap = uiAdd(mapGroup, BattleMiniMap::create(), infoBar->getPosition() - Vec2(0, 4 + heightOf(infoBar)),
                    kAtBottomLeft);
    // Hidden until updateMiniMapVisible shows it.
    miniMap->setVisible(false);
    commandGroup = uiAdd(this, Node::create(), screenOrigin());
    addCommands();
    addAutoToggle();
    addConditionRows();
    addWarEffect();
    // Has to follow addCommands, since it finds the end-round button by its tag and takes its
    // measure from it.
    addBossBar();
    addBossHp();
}

PictureButton* BattlefieldInfoLayer::addCommand(Node* parent, const std::string& name, const std::string& picture,
                                                int command) {
    // Created without a place; each caller sets it, mostly from the button's own size, which is
    // known only now.
    PictureButton* button = addButton(parent, name, {.picture = picture, .press = Press::tint}, {},
                                      [this, command] { clickMenuBack(command); });
    // The tag is the command's number, so that the button can be found again by it.
    button->setTag(command);
    return button;
}

void BattlefieldInfoLayer::addInfoBar() {
    const Vec2 corner = screenOrigin() + Vec2(screenSize().width, screenSize().height);
    infoBar = addPicture(this, "img_ui/war_ui/warinfo_bg1.png", corner, kAtTopRight);
    // Stays hidden until setSettingIsVisible is called.
    infoBar->setVisible(false);
    const float right = widthOf(infoBar), middle = heightOf(infoBar) / 2;
    addCommand(infoBar, "settings", "img_ui/war_ui/icon1_setup.png", kSettings)->setPosition(right - 28, middle);
    // The first weather picture is a placeholder until updataWeatherIcon sets the real one.
    weatherIcon = addPicture(infoBar, weatherPicture(1), {right - 93, middle});
    weatherIcon->setName("weather");

    Sprite* ground = addPicture(infoBar, "img_ui/war_ui/round_bg1.png", {right - 145, 7}, kAtRight);
    roundBar = addPicture(ground, "img_ui/war_ui/round_bar.png", leftMiddleOf(ground), kAtLeft);
    roundBar->setName("roundBar");
    // A placeholder like the 5/20 below; updataRoundShow sets both. The bar is anchored at its
    // left, so scaling lets it grow to the right.
    roundBar->setScaleX(3);
    addLabel(infoBar, LL("huih"), outlinedText(14), {right - 174, 21});
    roundLabel = addLabel(infoBar, Fmt("%d/%d", 5, 20), outlinedText(20, kAtBottomRight), {right - 193, 9});
    roundLabel->setName("round");
}

void BattlefieldInfoLayer::addCommands() {
    commandMenu = uiAdd(commandGroup, Node::create(), {});
    Node* end = addCommand(commandMenu, "endRound", "img_ui/war_ui/icon2_end.png", kEndRound);
    // Half the button plus the margins, which keeps it whole inside the corner. A button of 70 by
    // 70 sits at (47, 44), and on a screen 640 high the topmost command is at 596.
    const Vec2 lowest = middleOf(end) + Vec2(kSideMargin, kEdgeMargin);
    const Vec2 highest(lowest.x, screenSize().height - lowest.y);
    end->setPosition(lowest);
    // In a room neither ending the round nor intelligence is offered, but retreat is.
    end->setVisible(!isInRoom());

    Node* intelligence = addCommand(commandMenu, "intelligence", "img_ui/war_ui/icon2_intelligence.png", kIntelligence);
    intelligence->setPosition(lowest + Vec2(0, kCommandStep));
    intelligence->setVisible(!isInRoom());

    Node* retreat = addCommand(commandMenu, "retreat", "img_ui/war_ui/icon2_retreat.png", kRetreat);
    retreat->setPosition(highest);
    retreat->setVisible(history->battleType != kTutorialBattle && !history->guideOnMainPage);

    // It takes the place of retreat and belongs to commandGroup, not to commandMenu; otherwise it
    // would vanish when a replay hides the commands.
    replayMenu =
        addButton(commandGroup, "leaveReplay", {.picture = "img_ui/war_ui/icon2_tuichu.png", .press = Press::none},
                  highest, [this] { clickMenuExit(); });
    replayMenu->setVisible(false);
}

// It lies over the mini map, which keeps all other touches from the map while auto is on.
void BattlefieldInfoLayer::addAutoToggle() {
    autoToggle =
        addButton(mapGroup, "auto", {.picture = kAutoOff, .press = Press::tint, .anchor = kAtTopLeft},
                  {kSideMargin, screenSize().height - kEdgeMargin - kCommandStep}, [this] { clickAutoMenuBack(); });
    autoToggle->setVisible(history->battleType != kTutorialBattle);
    // Outside a room it starts disabled, and setAutoMenuEnable has to switch it on.
    autoToggle->setEnabled(isInRoom());
}

void BattlefieldInfoLayer::addConditionRows() {
    // The rows go down from the upper margin in steps of 23: on a screen 640 high they hang at
    // 631, 608 and so on. Their texts stay empty until updataWinCon names them.
    Vec2 place(kBesideCommands, screenSize().height - kEdgeMargin);
    int number = 0;
    for (ConditionRow& row : conditionRows) {
        row.ground = addPicture(commandGroup, "img_ui/war_ui/condition_bg1.png", place, kAtTopLeft);
        row.text = addLabel(row.ground, "", outlinedText(16, kAtLeft), leftMiddleOf(row.ground, 26));
        row.text->setName(Fmt("winCon%d", ++number));
        place.y -= kConditionStep;
    }
}

void BattlefieldInfoLayer::addWarEffect() {
    const auto [effect, side] = lastWarEffect();
    const bool isShown = history->battleType == kEventPvpBattle || history->battleType == kRankBattle;
    // Two kinds of battle show the panel, and only if an effect was found; without this check the
    // null effect would be read below.
    if (!isShown || !effect) return;
    Sprite* panel = addPicture(commandGroup, "img_ui/war_ui/war_hero_bg11.png",
                               {kBesideCommands, screenSize().height - kEdgeMargin}, kAtTopLeft);
    const float middle = widthOf(panel) / 2, top = heightOf(panel);
    addLabel(panel, LL("zctx"), {.size = 18, .color = {255, 244, 174}, .outline = Color4B(28, 18, 1, 255)},
             {middle, top - 20})
        ->setLetterSpacing(4);

    // Red marks an effect for the enemy alone. One for both sides is green, like one for the own
    // side.
    const Color3B color = side == kEnemyCamp ? Color3B(255, 100, 100) : Color3B(100, 255, 100);
    addLabel(panel, Fmt("(%s%s)", sideWord(side), LL("wujiang")),
             {.size = 14, .color = color, .outline = Color4B(13, 25, 0, 255), .anchor = kAtTop}, {middle, top - 30});
    addLabel(panel, effect->Info, {.size = 14, .anchor = kAtTopLeft, .width = 260}, {35, top - 60});
}

void BattlefieldInfoLayer::addBossBar() {
    constexpr float kIndent = 22;
    // The bar is measured by the end-round button, so that it stands beside the column at the
    // level of the topmost command.
    const Vec2 command = middleOf(commandMenu->getChildByTag(kEndRound));
    bossBar = addPicture(this, "img_ui/war_ui/war_bossbar_1.png",
                         {command.x + 90, screenSize().height - kEdgeMargin - command.y}, kAtLeft);
    bossBar->setVisible(false);
    // Fill and dividing lines share this start, and the fill is anchored at its left, so
    // updataRoundShow can let it grow to the right by scaling.
    const Vec2 start = leftMiddleOf(bossBar, kIndent) - Vec2(0, 1);
    bossBarFill = addPicture(bossBar, "img_ui/war_ui/war_bossbar_2.png", start, kAtLeft);
    bossBarFill->setName("bossBarFill");
    addPicture(bossBar, "img_ui/war_ui/war_bossbarline.png", start, kAtLeft);
    addLabel(bossBar, LL("bossskillround"),
             {.size = 18, .color = {254, 254, 254}, .outline = Color4B(17, 17, 17, 255), .anchor = kAtBottomLeft},
             {kIndent, heightOf(bossBar)});
    for (int slot = 0; slot < kBossSlots; ++slot) addBossSlot(slot);
}

void BattlefieldInfoLayer::addBossSlot(int slot) {
    // The slots are 135 apart, at 157, 292 and so on.
    Sprite* frame = addPicture(bossBar, "img_ui/war_ui/terrain_frame.png", Vec2(157 + 135 * slot, -4), kAtTop);
    // The icon is added to the bar later and would otherwise be drawn over the frame and its mask.
    frame->setLocalZOrder(1); // over its icon
    // Made before the return for empty slots, since updataRoundShow switches the masks of all
    // slots and would meet a null one.
    bossMasks[slot] = addCentred(frame, uiPicture("img_ui/war_ui/terrain_iconBlackBg.png"));
    bossMasks[slot]->setName(Fmt("seidMask%d", slot));

    const int effectId = bossSkillOf(slot);
    if (effectId == kNoBossSkill) return;
    const ButtonLook look{
        .picture = Fmt("img/Seid/%d.png", vxData->m_mSeid[effectId]->img), .press = Press::none, .sound = kSilent};
    // The frame hangs from its top edge, so half its height down is its middle. The callback keeps
    // its own copy of the id.
    Node* icon = addButton(bossBar, Fmt("seidIcon%d", slot), look, frame->getPosition() - Vec2(0, heightOf(frame) / 2),
                           [effectId] { openScreen(SeidElemDialogNewLayer::create(effectId)); });
    scaleToWidth(icon, widthOf(frame) * 0.8f);
}

void BattlefieldInfoLayer::addBossHp() {
    // Has no place yet; miniMapInit sets it once the map's height is known. The label is empty
    // until hurtBossHp fills it.
    bossHpFrame = addPicture(this, "img_ui/war_ui/war_frame_1.png", {}, kAtTopRight);
    bossHpFrame->setVisible(false);
    bossHpLabel = uiAdd(bossHpFrame, Label::createWithBMFont(getRespath("img_ui/num/num_damage.fnt", 0, 1), ""),
                        {widthOf(bossHpFrame) - 15, heightOf(bossHpFrame) - 30}, kAtTopRight);
}

// --- phases ---------------------------------------------------------------

void BattlefieldInfoLayer::setBattleShow(int phase) {
    // While another side moves, the commands and the unit card go away. The toggle remains if auto
    // is on, so that it can still be switched off. In a room the usual display goes on.
    if (history->turnSide != kOwnCamp && !isInRoom()) {
        commandGroup->setVisible(false);
        unitCard->setVisible(false);
        miniMap->updateActorSprite();
        autoToggle->setVisible(history->autoBattle);
        return;
    }
    showCommands();
    // Called before the phases are told apart, because in a room it also sets the toggle, and that
    // has to happen in every phase.
    const bool autoPermitted = permitAuto();
    if (phase != kOverview && phase != kUnitFocus) return;

    const bool overview = phase == kOverview;
    commandGroup->setVisible(overview);
    // A replay hides the map parts and the boss bar even in the overview, but not the boss's hit
    // points.
    mapGroup->setVisible(overview && !replaying);
    unitCard->setVisible(!overview);
    bossBar->setVisible(overview && isBossHunt() && !replaying);
    bossHpFrame->setVisible(overview && isBossHunt());
    if (!overview) return;
    // Comes after the group has been shown and decides about the toggle alone, which auto may not
    // be permitted for.
    autoToggle->setVisible(autoPermitted);
    miniMap->updateActorSprite();
}

// In a room this also sets the toggle, since who only watches may not use it.
bool BattlefieldInfoLayer::permitAuto() {
    if (isInRoom()) {
        const bool watches = jsonInt(jsonMember(history->netBattleData, "pvpData"), "roomType") == kWatchedRoom;
        autoToggle->setEnabled(!watches);
        // A watcher's toggle is disabled, and the answer false hides it in the overview as well.
        if (watches) return false;
        autoToggle->setVisible(true);
    }
    return !history->fogOfWar && history->battleType != kTutorialBattle;
}

void BattlefieldInfoLayer::setReplayMenuState() {
    // The flag outlasts this call: setBattleShow and showCommands ask for it, or the next change
    // of phase would bring the hidden parts back.
    replaying = true;
    // The list's type is spelled out because the parts are pointers to different classes, from
    // which no common type can be deduced.
    for (Node* part : std::initializer_list<Node*>{mapGroup, autoToggle, actionMenu, commandMenu, bossBar})
        part->setVisible(false);
    replayMenu->setVisible(true);
}

void BattlefieldInfoLayer::setSettingIsVisible() { infoBar->setVisible(true); }

// --- round, weather, conditions -------------------------------------------

void BattlefieldInfoLayer::updataRoundShow() {
    const int round = history->GetCurRound(), limit = history->GetMaxRound();
    roundLabel->setString(Fmt("%d/%d", round, limit));
    // The share is turned into a width of the ground behind the bar. With a share of 0.25, a
    // ground of 120 and a bar picture of 4 the scale is 7.5, which makes the bar 30 wide.
    roundBar->setScaleX(filledShare(round, limit) * widthOf(roundBar->getParent()) / widthOf(roundBar));

    // A boss's skills take turns.
    const int openSlot = (round + kBossSlots - 1) % kBossSlots;
    bossBarFill->setScaleX(filledShare(openSlot + 1, kBossSlots));
    // The mask darkens every slot except the one whose turn it is.
    for (int slot = 0; slot < kBossSlots; ++slot) bossMasks[slot]->setVisible(slot != openSlot);
}

void BattlefieldInfoLayer::updataWeatherIcon() {
    const int weather = history->getCurAir();
    // With weather 0 the last picture stays, and an unchanged weather does not load its picture
    // again.
    if (weather == 0 || weather == shownWeather) return;
    uiSetPicture(weatherIcon, weatherPicture(weather));
    shownWeather = weather;
}

void BattlefieldInfoLayer::updataWinCon(bool atEnd) {
    std::map<int, int> results = WinConditionTool::getInstance()->ReachConditionResult(atEnd);
    const History::Ids& conditions = history->warConditionList;
    // True in the first call alone, which writes the descriptions. The war's conditions must
    // therefore be known by then.
    const bool isFirst = !std::exchange(conditionsNamed, true);
    for (int index = 0; index < kConditionRows; ++index) {
        ConditionRow& row = conditionRows[index];
        // If there is any condition, all rows show their ground, even those without a text.
        row.ground->setVisible(!conditions.empty());
        const auto condition = conditions.find(index);
        // Once decided, a row keeps its colour, whatever later results say.
        if (condition == conditions.end() || row.decided != 0) continue;
        const NetWarCondition* record = vxData->m_pWarConditions[condition->second];
        if (isFirst && record) row.text->setString(record->describe);

        // A condition missing from the results gets 0 here and so counts as undecided.
        const int result = results[condition->second];
        if (result != 1 && result != -1) continue;
        row.decided = result;
        uiSetPicture(row.ground, result == 1 ? "img_ui/war_ui/condition_bg2.png" : "img_ui/war_ui/condition_bg3.png");
        row.text->setTextColor(result == 1 ? Color4B(0, 255, 0, 255) : Color4B(255, 0, 0, 255));
    }
}

void BattlefieldInfoLayer::hurtBossHp(int hp) { bossHpLabel->setString(std::to_string(hp)); }

// --- auto and the mini map ------------------------------------------------

// On auto they do nothing, and would only look broken.
void BattlefieldInfoLayer::showCommands() {
    const bool usable = !history->autoBattle;
    // A running replay keeps the commands hidden even when auto is off; the settings button
    // depends on auto alone.
    commandMenu->setVisible(usable && !replaying);
    infoBar->getChildByName("settings")->setVisible(usable);
}

void BattlefieldInfoLayer::showAutoOn(bool on) { autoToggle->setPicture(on ? kAutoOn : kAutoOff); }

// Changes the picture and the battle's real state, unlike showAutoOn. showCommands must come last,
// because it reads the flag set just before.
void BattlefieldInfoLayer::setAutoMenuState(bool on) {
    showAutoOn(on);
    history->autoBattle = on;
    showCommands();
}

void BattlefieldInfoLayer::setAutoMenuEnable(bool enabled) { autoToggle->setEnabled(enabled); }

void BattlefieldInfoLayer::updateAutoMenuState() {
    // In a room the picture follows the battle data from the server; history->autoBattle is left
    // as it is.
    if (isInRoom()) showAutoOn(jsonInt(history->netBattleData, "autoPVPBattle") != 0);
}

void BattlefieldInfoLayer::updateMiniMapVisible(int mode) {
    // Each mode is handled by one of the two lines, and any other value leaves the mini map as it
    // is.
    if (mode == kToggleMiniMap) miniMap->setVisible(!miniMap->isVisible());
    if (mode == kShowMiniMap || mode == kHideMiniMap) miniMap->setVisible(mode == kShowMiniMap);
}

void BattlefieldInfoLayer::miniMapInit() {
    miniMap->loadBg();
    // The mini map is reckoned at a tenth of the field, in whole numbers: a field 960 high gives
    // 96, one of 955 gives 95. The frame with the boss's hit points then goes 111 or 110 below the
    // mini map's position, clear of it.
    const int miniHeight = history->mapHeight * History::kCellSize / 10;
    bossHpFrame->setPosition(miniMap->getPosition() - Vec2(5, miniHeight + 15));
}
