/*
 * Fills the panel of the selected level from its war's table row: title, enemy levels, map and
 * rewards. init loads the kind's layout, finds the common nodes and lets initElemShow add the
 * rest. The panels keep no selection of their own; updateShow reads it from the model, and the
 * derived versions call the base one before adding their part.
 */
#include "screens/limited_events/ActivityLevelChildNode.h"

#include "model/LimitedLoopDataModel.h"
#include "screens/campaign/StageParts.h"
#include "screens/defence_wars/FightInfo.h"
#include "screens/limited_events/EventPictures.h"
#include "screens/roster/DemandedArms.h"
#include "screens/roster/RosterMode.h"
#include "screens/story_hall/RomanceContentDialog.h"
#include "screens/story_hall/RomanceTableView.h"
#include "ui/kit/Kit.h"

bool ActivityLevelChildNode::init() {
    if (!YxNode::init()) return false;
    initCsbNodeAndAction(layout);
    Node* mapFrame = nullptr;
    ListView* aboutList = nullptr;
    // Each of these names must be in the layout of every kind, even starList, which stays hidden
    // outside the star search; init fails if one is lacking.
    if (!assignUINode(bg, "bg") || !assignUINode(titleText, "text_title") || !assignUINode(levelText, "text_level") ||
        !assignUINode(aboutList, "aboutList") || !assignUINode(describeText, "text_describe") ||
        !assignUINode(dropList, "dropList") || !assignUINode(dropCell, "dropCell") ||
        !assignUINode(battleButton, "btn_battle") || !assignUINode(mapFrame, "mapImg") ||
        !assignUINode(starList, "starList"))
        return false;
    for (ListView* list : {aboutList, dropList}) list->setScrollBarEnabled(false);
    dropCell->setVisible(false);
    starList->setVisible(false);
    mapWindow = addMapWindow(mapFrame);
    addBtnEvent(battleButton, [this] { onClickBattle(); });
    initElemShow();
    return true;
}

AcLevelData& ActivityLevelChildNode::levels() const {
    return *LimitedLoopDataModel::getInstance()->getData<AcLevelData>(kind);
}

const NetWarInfo* ActivityLevelChildNode::selectedWar() const {
    return vxData->m_mNetWarInfo[levels().getSelectedWar()];
}

void ActivityLevelChildNode::updateShow() {
    const NetWarInfo* war = selectedWar();
    // A war id that the table lacks hides the panel, and the old texts stay behind it.
    bg->setVisible(war != nullptr);
    if (!war) return;
    titleText->setString(war->name);
    levelText->setString(LL("djdjd2") + enemyLevelsText(*war) + LL("ji"));
    describeText->setString(war->describe);
    showMap(mapWindow, war->map);
    // The icons point at these goods. A deque keeps its elements in place as more are appended,
    // where a vector could move them.
    shownGoods.clear();
    listStageRewards(dropList, dropCell, war->first_reward, shownGoods);
}

// --- star search ---------------------------------------------------------------

void ActivityLevelStarNode::updateShow() {
    ActivityLevelChildNode::updateShow();
    starList->setVisible(true);
    const int stars = levels().levelStarMap[levels().getTabSelectedIndex()][levels().getSelectedLevel()];
    // Counts the pictures from 0 and is compared before it is raised: with 2 stars, pictures 0 and
    // 1 are bright and the rest dark.
    int star = 0;
    for (Node* picture : starList->getChildren())
        showPicture(static_cast<ImageView*>(picture),
                    star++ < stars ? "img_ui/war_ui/bright_star.png" : "img_ui/war_ui/dark_star.png");
}

void ActivityLevelStarNode::onClickBattle() { chooseFighters(levels().getSelectedWar(), kBoxBattle, kStageRoster); }

// --- defence -------------------------------------------------------------------

void ActivityLevelDefenceNode::onClickBattle() {
    // The tab's number doubles as the guard map's id, stored before the roster opens.
    history->guardMapId = levels().getTabSelectedIndex();
    chooseFighters(levels().getSelectedWar(), kDefensiveBattle, kDefensiveWarRoster);
}

// --- romance -------------------------------------------------------------------

void ActivityLevelRomanceNode::updateShow() {
    ActivityLevelChildNode::updateShow();
    // The battle can be started only when the player owns all the generals that the scene asks
    // for.
    setBtnTouchStatus(battleButton, ownsAll(generalsForScene(levels().getSelectedWar())));
}

void ActivityLevelRomanceNode::onClickBattle() { chooseTeamForScene(levels().getSelectedWar()); }

// --- arms challenge --------------------------------------------------------------

void ActivityLevelArmsChallengeNode::updateShow() {
    ActivityLevelChildNode::updateShow();
    // The base method returns early for a lacking war but can't stop this one, so the war is
    // checked again.
    if (const NetWarInfo* war = selectedWar()) armsText->setString(LL("bzxq") + demandedClassNames(*war));
}

void ActivityLevelArmsChallengeNode::onClickBattle() {
    history->setActivityWarId(LimitedLoopDataModel::getInstance()->getAcId());
    chooseFighters(levels().getSelectedWar(), kArmsChallengeBattle, kArmsChallengeRoster);
}
