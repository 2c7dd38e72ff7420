#include "screens/challenges/YellowSkyWarNode.h"

#include "model/PassInfoTool.h"
#include "model/YellowSkyDataModel.h"
#include "screens/campaign/StageParts.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr int kDestinyModule = YellowSkyDataModel::kDestinyModule;
constexpr int kGuardBattle = kFirstChapterBattle + 1;
constexpr float kModuleFade = 5, kWarFade = 2, kFadeMargin = 10;
constexpr Color4B kChosenModule{247, 242, 209, 255}, kOtherModule{151, 143, 125, 255};
constexpr const char* kOpenWar = "uistudio/YellowSky/bg_htmj15.png";
constexpr const char* kLockedWar = "uistudio/YellowSky/bg_htmj16.png";
constexpr const char* kModuleTexts[] = {"cellTitleText", "cellProcessText"};

YellowSkyDataModel& model() { return *YellowSkyDataModel::getInstance(); }

bool isDestinySelected() { return model().isInBossChapter() && model().selectedModule >= kDestinyModule; }

// By place; none in the boss chapter.
IntMap warsOfSelectedModule() {
    const YellowSkyModuleData* selected = model().getSelectedModule();
    return selected ? selected->warIds : IntMap();
}

std::string moduleTitle(const YellowSkyModuleData& shown) {
    if (!model().isInBossChapter()) return shown.name;
    const NetWarInfo* war = vxData->m_mNetWarInfo[model().bossStatus.warOfModule(shown.moduleId)];
    return war ? war->name : "";
}

std::string moduleProgress(const YellowSkyModuleData& shown) {
    if (!model().isInBossChapter())
        return Fmt("%d/%d", static_cast<int>(model().progress[shown.chapterId].passedWars[shown.moduleId].size()),
                   static_cast<int>(shown.warIds.size()));
    const YellowSkyBossWarChapterStatus& status = model().bossStatus;
    return shown.moduleId < kDestinyModule && status.passedWars.count(status.warOfModule(shown.moduleId)) ? "1/1"
                                                                                                          : "0/1";
}

// The key of the text that says why; null when the war may be fought.
const char* whyNotNow(int warId) {
    if (model().isCurChaCurModWarPass(warId)) return isDestinySelected() ? nullptr : "guankayitongguan";
    if (!model().isInBossChapter() || model().selectedModule <= 1) return nullptr;
    const int before = model().bossStatus.warOfModule(model().selectedModule - 1);
    return model().isCurChaCurModWarPass(before) ? nullptr : "qtgqzgk";
}

} // namespace

// --- building -------------------------------------------------------------

bool YellowSkyWarNode::init() {
    if (!YxNode::init()) return false;
    initCsbNodeAndAction("YellowSkyWarNode.csb");
    if (!bindNodes()) return false;
    initElemShow();
    return true;
}

bool YellowSkyWarNode::bindNodes() {
    return assignUINode(moduleList, "moduleList") && assignUINode(moduleListArrowImg, "moduleListArrowImg") &&
           assignUINode(moduleCell, "moduleCell") && assignUINode(lineImg, "lineImg") &&
           assignUINode(warLayout, "warLayout") && assignUINode(warTitleText, "warTitleText") &&
           assignUINode(enemyLevelNumText, "enemyLevelNumText") && assignUINode(warDescribeText, "warDescribeText") &&
           assignUINode(firstRewardList, "firstRewardList") && assignUINode(rewardList, "rewardList") &&
           assignUINode(battleBtn, "battleBtn") && assignUINode(battleText, "battleText") &&
           assignUINode(warSelectList, "warSelectList") && assignUINode(warCell, "warCell") &&
           assignUINode(mapBgImg, "mapBgImg") && assignUINode(dropCell, "dropCell") &&
           assignUINode(tipText, "tipText") && assignUINode(rewardNode, "rewardNode");
}

void YellowSkyWarNode::initElemShow() {
    for (ListView* list : {moduleList, warSelectList, firstRewardList, rewardList}) list->setScrollBarEnabled(false);
    addListViewFadeBound(moduleList, kModuleFade, kFadeMargin);
    addListViewFadeBound(warSelectList, kWarFade, kFadeMargin);
    for (Node* hidden : std::initializer_list<Node*>{moduleCell, lineImg, warCell, dropCell, rewardNode, tipText})
        hidden->setVisible(false);
    for (const char* name : kModuleTexts) addTextShadow(cellPart<Text>(moduleCell, name));
    for (Text* text : {warTitleText, warDescribeText, enemyLevelNumText, tipText}) addTextShadow(text);
    warDescribeText->setTextAreaSize({390, 100});
    mapWindow = addMapWindow(mapBgImg);
    addBtnEvent(moduleListArrowImg, [this] { listViewScrollEvent(moduleList, Direction::DOWN, 0.5f); });
    addBtnEvent(battleBtn, [this] { onClickBattle(); });
}

void YellowSkyWarNode::setVisible(bool visible) {
    YxNode::setVisible(visible);
    if (!visible) return;
    model().selectedWarIndex = 0;
    loadDataToShow();
}

void YellowSkyWarNode::loadDataToShow() {
    generateModuleList();
    onClickModuleBtn(model().selectedModule);
}

// --- the modules ----------------------------------------------------------

void YellowSkyWarNode::generateModuleList() {
    moduleList->removeAllItems();
    YellowSkyChapterData* chapter = model().getSelectedChapter();
    if (!chapter) return;
    if (model().isInBossChapter()) {
        chapter->modules.clear();
        for (int id = 1; id <= kDestinyModule; ++id) chapter->modules.slot(id) = {chapter->chapterId, id, "", {}};
    }
    for (const auto& [_, shown] : chapter->modules) addModule(shown);
    moduleList->forceDoLayout();
    setListViewChildrenFadeOpacity(moduleList, kModuleFade, kFadeMargin);
    model().selectedModule = chapter->modules.empty() ? 0 : chapter->modules.begin()->first;
}

void YellowSkyWarNode::addModule(const YellowSkyModuleData& shown) {
    if (!moduleList->getItems().empty()) appendCopy(moduleList, lineImg);
    Widget* cell = appendCopy(moduleList, moduleCell);
    cell->setTag(shown.moduleId);
    cell->setName(Fmt("module%d", shown.moduleId));
    cellPart<Text>(cell, "cellTitleText")->setString(moduleTitle(shown));
    cellPart<Text>(cell, "cellProcessText")->setString(moduleProgress(shown));
    cellPart(cell, "cellArrowImg")
        ->runAction(RepeatForever::create(
            Sequence::create(FadeTo::create(1, 80), FadeTo::create(2, 255), DelayTime::create(3))));
    addBtnEvent(cell, ButtonClickEffect::NONE, [this, id = shown.moduleId] { onClickModuleBtn(id); });
}

void YellowSkyWarNode::onClickModuleBtn(int moduleId) {
    model().selectedModule = moduleId;
    updateModuleBtnStatus();
    generateWarList();
    updateWarShow();
}

void YellowSkyWarNode::updateModuleBtnStatus() {
    for (Widget* cell : moduleList->getItems()) {
        if (!dynamic_cast<engine::Button*>(cell)) continue;
        const bool isChosen = cell->getTag() == model().selectedModule;
        cell->setBright(!isChosen);
        cellPart(cell, "cellArrowImg")->setVisible(isChosen);
        for (const char* name : kModuleTexts)
            cellPart<Text>(cell, name)->setTextColor(isChosen ? kChosenModule : kOtherModule);
    }
}

// --- the wars of a module -------------------------------------------------

void YellowSkyWarNode::generateWarList() {
    warSelectList->removeAllItems();
    bool isReached = true;
    for (const auto& [place, warId] : warsOfSelectedModule()) {
        auto* cell = static_cast<ImageView*>(appendCopy(warSelectList, warCell));
        cell->setTag(place);
        cell->setName(Fmt("war%d", warId));
        cellPart<Text>(cell, "warCellText")->setString(LF("guanka", place + 1));
        cell->loadTexture(getRespath(isReached ? kOpenWar : kLockedWar, 0, 1));
        isReached = isReached && model().isCurChaCurModWarPass(warId);
        addBtnEvent(cell, [this, index = place] {
            model().selectedWarIndex = index;
            updateWarShow();
            updateWarListBtnStatus();
        });
    }
    warSelectList->forceDoLayout();
    setListViewChildrenFadeOpacity(warSelectList, kWarFade, kFadeMargin);
    model().selectedWarIndex = 0;
    updateWarListBtnStatus();
}

void YellowSkyWarNode::updateWarListBtnStatus() {
    const IntMap warIds = warsOfSelectedModule();
    bool isReached = true;
    for (Widget* cell : warSelectList->getItems()) {
        const bool isPassed = model().isCurChaCurModWarPass(warIds[cell->getTag()]);
        const bool isChosen = cell->getTag() == model().selectedWarIndex;
        cell->setTouchEnabled(isReached && !isChosen);
        cellPart(cell, "passImg")->setVisible(isPassed);
        cellPart(cell, "warSelectedImg")->setVisible(isChosen);
        isReached = isReached && isPassed;
    }
}

// --- the selected war -----------------------------------------------------

void YellowSkyWarNode::updateWarShow() {
    const NetWarInfo* war = vxData->m_mNetWarInfo[model().getSelectedWarId()];
    warLayout->setVisible(war != nullptr);
    if (!war) return;
    warTitleText->setString(war->name);
    enemyLevelNumText->setString(std::to_string(war->enemy_lv[0]));
    warDescribeText->setString(war->describe);
    showMap(mapWindow, war->map);

    shownGoods.clear();
    listStageRewards(firstRewardList, dropCell, war->first_reward, shownGoods);
    listStageRewards(rewardList, dropCell, war->reward, shownGoods);
    if (PassInfoTool::getInstance()->isFirstPass(war->warid)) // these come only once
        for (Widget* reward : firstRewardList->getItems())
            addCentred(reward, uiPicture("img_ui/warSelect/award_taken.png"));
    cellPart(warLayout, "firstRewardListTitle")->setVisible(!firstRewardList->getItems().empty());
    cellPart(warLayout, "rewardListTitle")->setVisible(!rewardList->getItems().empty());

    const bool isPassed = model().isCurChaCurModWarPass(war->warid);
    const char* const passedKey = model().isInBossChapter() && !isDestinySelected() ? "yitongguan" : "battlechuji";
    battleText->setString(LL(isPassed ? passedKey : "tiaozhan"));
    battleBtn->setVisible(model().isInBossChapter() || !isPassed);
}

void YellowSkyWarNode::onClickBattle() {
    const int warId = model().getSelectedWarId();
    if (const char* reason = whyNotNow(warId)) return toast(LL(reason));
    const auto [battleType, roster] = isDestinySelected() ? std::pair{kLastChapterBattle, kChapterLastBossRoster}
                                      : model().isInBossChapter() ? std::pair{kGuardBattle, kChapterBossRoster}
                                                                  : std::pair{kFirstChapterBattle, kStageRoster};
    openScreen(ActorListLayer::createForBattle(roster, battleType, warId, false));
}
