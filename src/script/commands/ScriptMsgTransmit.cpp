// The message command: its sub-commands by number, and the course of those that last.
#include "battle/records/WinConditionTool.h"
#include "battle/view/ActionLayer.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/MapElem.h"
#include "screens/main_page/GuideManager.h"
#include "script/CommandFamily.h"
#include "script/Forces.h"
#include "script/commands/FieldCommands.h"
#include "script/commands/Messages.h"

using namespace messages;

namespace {

// Looks up the sub-command's number in two tables and hands the lines of the text to the function
// found there. Those of the first table see only the lines and are done when they return. Those of
// the second are members that queue steps, which HandleScript takes from the front, waiting after
// each for the frames it answers. The queue is filled on the first call, before any step is taken.
// bossWaiting is shared with the action layer, which knows its address.
void grantEffects(const Lines& lines) {
    ScriptMsgTransmit::ActorAcquisitionSeid(integer(lines[2]), integer(lines[1]), lines[0]);
}

void refreshEquipment(const Lines& lines) {
    if (vxData->m_mGoodsItem[integer(lines[2])]) ScriptMsgTransmit::GoodsAcquisitionSeid();
}

void placeArmy(const Lines& lines) { ScriptMsgTransmit::DispatchEnemyAddFriend(integer(lines[0])); }

void keepEffectList(const Lines& lines) { history->scriptSeidList = numbers(lines[0]); }

// A fourth line means that no new gate takes the old one's place.
void setGate(const Lines& lines) {
    const IntMap cell = numbers(lines[1]);
    removeMapElem(cell[0], cell[1]);
    if (lines.size() == 3)
        history->mapElems.addElement(new MapElem(cell[0], cell[1], integer(lines[0]), integer(lines[2]) - 1));
}

void playSkillOnCell(const Lines& lines) {
    const IntMap values = numbers(lines[0]);
    ScriptMsgTransmit::RunSkillAction(values[0], values[1], values[2], true, true);
}

void switchFog(const Lines& lines) { history->fogOfWar = numbers(lines[0])[0] == 1; }

void tellGuide(const Lines&) { GuideManager::getInstance()->onGuide("Script", "Script"); }

void barShortcutMenu(const Lines& lines) {
    if (integer(lines[0]) >= 0) history->noShortcutWarId = integer(lines[0]);
}

// With fewer lines than it needs a sub-command does nothing.
template <class Work>
struct SubCommand {
    int number;
    // The work indexes its lines unchecked, so this must exceed the highest index it reads:
    // castSkill reads lines[4] and needs 5.
    size_t needs;
    Work work;
};

constexpr SubCommand<void (*)(const Lines&)> kDoneAtOnce[] = {
    {5, 2, setIdList},        {ScriptMsgTransmit::kSetRectangle, 2, setScriptRectangle},
    {9, 3, grantEffects},     {10, 3, refreshEquipment},
    {25, 1, placeArmy},       {26, 4, changeBuffs},
    {87, 1, keepEffectList},  {99, 1, withdrawOwn},
    {100, 3, setGate},        {111, 4, ScriptMsgTransmit::DispatchRandEnemy},
    {160, 1, addAbilities},   {200, 1, playSkillOnCell},
    {221, 3, storeCells},     {222, 3, flashCells},
    {223, 3, reviveInArea},   {224, 2, setFollowed},
    {225, 2, clearVariables}, {226, 1, flagTheFallen},
    {227, 4, markCells},      {333, 1, countEquipment},
    {334, 1, countGrades},    {444, 1, switchFog},
    {666, 0, tellGuide},      {999, 1, barShortcutMenu},
};

// Item to count; nothing for a box that is empty or unknown.
std::optional<std::map<int, int>> contentOfBox(int box) {
    const auto slot = history->boxSlotMap.find(box);
    // A slot below 1 leaves the optional unset. A valid slot without a goods group gives an empty
    // map instead, which openBox still counts as a box with content.
    if (slot == history->boxSlotMap.end() || slot->second < 1) return {};
    const auto group = history->boxGoodsMap.find(slot->second);
    std::map<int, int> items;
    if (group != history->boxGoodsMap.end()) items = group->second;
    std::erase_if(items, [](const auto& item) { return !vxData->m_mGoodsItem[item.first]; });
    return items;
}

const CommandFamily kFamily{command<ScriptMsgTransmit>(ScriptMsgTransmit::kCode)};

} // namespace

ScriptMsgTransmit::~ScriptMsgTransmit() {
    // The action layer clears bossWaiting through its address. If the command goes while the
    // close-up still runs, the layer must forget that address, or it would write into a dead
    // object.
    const ChessApplication* const application = bossWaiting ? ChessApplication::getInstance() : nullptr;
    if (application && application->GetActionLayer()) application->GetActionLayer()->forgetDoneFlag(&bossWaiting);
}

void ScriptMsgTransmit::initPara(ScriptReader& in) {
    subCommand = in.intValue();
    text = in.text();
}

void ScriptMsgTransmit::GetStringList() {
    static constexpr SubCommand<void (ScriptMsgTransmit::*)(const Lines&)> kLasting[] = {
        {112, 1, &ScriptMsgTransmit::listHidden},          {202, 1, &ScriptMsgTransmit::listLeavers},
        {210, 1, &ScriptMsgTransmit::startBossSkill},      {kSkillAtVariables, 5, &ScriptMsgTransmit::castSkill},
        {kSkillOnCells, 5, &ScriptMsgTransmit::castSkill}, {231, 1, &ScriptMsgTransmit::openBox},
        {400, 4, &ScriptMsgTransmit::changeGauge},
    };
    steps.clear();
    targets.clear();
    const Lines lines = split(text, '\n');
    for (const auto& row : kDoneAtOnce)
        if (row.number == subCommand && lines.size() >= row.needs) row.work(lines);
    for (const auto& row : kLasting)
        if (row.number == subCommand && lines.size() >= row.needs) (this->*row.work)(lines);
}

// A step, then the frames that it takes.
int ScriptMsgTransmit::HandleScript() {
    if (isFirstCall()) {
        GetStringList();
        holdFrames = 0;
    }
    if (callCount < holdFrames) return countDown();
    if (steps.empty()) return kDone;
    // The step leaves the queue before it runs, because it may itself add to the queue, as
    // awaitBoss does. holdFrames keeps the previous step's value until the new one returns, and
    // dismiss relies on that.
    const Step step = std::move(steps.front());
    steps.pop_front();
    holdFrames = step();
    callCount = 0;
    return countDown();
}

void ScriptMsgTransmit::addStep(std::function<void()> work, int frames) {
    steps.push_back([work = std::move(work), frames] {
        work();
        return frames;
    });
}

// --- entrances and exits -----------------------------------------------------

void ScriptMsgTransmit::listHidden(const Lines& lines) {
    constexpr int kFramesApart = 4;
    constexpr int kEntranceSound = 15;
    // Who appears is settled now, while listing; the steps only show him. Three hidden enemies
    // give three steps, four frames apart.
    for (const auto& [x, y] : cellsOf(groups(lines[0]), true))
        for (HistoryActor* enemy : armyOf(kEnemyCamp))
            if (enemy->cellX == x && enemy->cellY == y && enemy->hidden && enemy->GetCurHp() > 0)
                addStep(
                    [enemy] {
                        showOnField(*enemy);
                        playSound(kEntranceSound);
                    },
                    kFramesApart);
}

// A line is a place of the own list, from 1, and whether he leaves.
void ScriptMsgTransmit::listLeavers(const Lines& lines) {
    constexpr int kFramesBeforeFirst = 20;
    for (const std::string& line : lines) {
        const IntMap values = numbers(line);
        if (values[1] == 1 && values[0] >= 1 && values[0] <= history->ownBattleCount)
            steps.push_back([this, general = history->ownBattleActors[values[0] - 1]] { return dismiss(*general); });
    }
    // The pause is added last but goes in front, so it is spent only when somebody leaves.
    if (!steps.empty()) steps.push_front([] { return kFramesBeforeFirst; });
}

// Whom nobody sees takes as long as the one before him.
int ScriptMsgTransmit::dismiss(const HistoryActor& general) const {
    BattleActor* const unit = BattleControler::getBattleActor(general.actorId);
    // One who is hidden or has no unit gives back the frames of the step before; if he is the
    // first to leave, that is the opening pause of 20.
    return unit && general.hidden != 1 ? unit->setState(BattleActor::kLeaving) : holdFrames;
}

// --- skills and changes ------------------------------------------------------

void ScriptMsgTransmit::startBossSkill(const Lines& lines) {
    const IntMap values = numbers(lines[0]);
    RunSkillBossAction(values[0], values[1], values[2]);
    awaitBoss();
}

// The action layer tells when the close-up is over.
void ScriptMsgTransmit::awaitBoss() {
    steps.push_back([this] {
        // While the flag is set, the step queues itself again and waits as many frames as the
        // flag's value. Once it is 0 nothing is added, and the empty queue ends the command.
        if (bossWaiting) awaitBoss();
        return bossWaiting;
    });
}

void ScriptMsgTransmit::castSkill(const Lines& lines) {
    const bool isAtVariables = subCommand == kSkillAtVariables;
    const GroupMap area = groups(lines[1]);
    const Cell first = isAtVariables ? cellInVariables(area[0]) : Cell{area[0][0], area[0][1]};
    // A first cell of 0,0 lists no step, so the command ends without effect.
    if (first == Cell{0, 0}) return;
    const IntMap damage = numbers(lines[2]);
    // The values go by the order of SkillHurtData's fields, so a field moved there shifts them
    // here; the empty braces leave cells unfilled. The calls below take no arguments, so this has
    // to be set first.
    hurtData = {integer(lines[0]), area, {}, damage[0], damage[1], ChessData::getMapData(lines[3], true),
                integer(lines[4])};
    isAtVariables ? getRangeActor() : getAreaActor();
    runSkillActionScript();
}

void ScriptMsgTransmit::changeGauge(const Lines& lines) {
    const IntMap value = numbers(lines[1]), heroIds = numbers(lines[3]);
    // The text gives hero ids, which are one above actor ids: 1 to 10 becomes 0 to 9.
    change = {integer(lines[0]), value[0] == 1, value[1], groups(lines[2]), heroIds[0] - 1, heroIds[1] - 1};
    get400ActorList();
    run400Script();
}

// --- treasure boxes ----------------------------------------------------------

void ScriptMsgTransmit::openBox(const Lines& lines) {
    constexpr int kFramesToOpen = 14, kFramesWhenEmpty = 4;
    const int box = integer(lines[0]);
    const auto items = contentOfBox(box);
    // The first step does nothing but wait, 14 frames for a box with content and 4 for one
    // without; the second shows the result.
    addStep([] {}, items ? kFramesToOpen : kFramesWhenEmpty);
    addStep([this] { showBoxReward(); });
    if (!items) return;
    for (const auto& [itemId, count] : *items)
        if (history->curActor) showItemOver(history->curActor->actorId, itemId);
    ++WinConditionTool::getInstance()->openedBoxes[box];
}

void ScriptMsgTransmit::showBoxReward() const {
    // The box is looked up again when the step runs, so its entries have to last until then.
    if (const auto items = contentOfBox(integer(text)))
        ITools::getInstance()->createGlobalGoodList(*items, 0);
    else
        showTip(LL("getboxnull"));
}
