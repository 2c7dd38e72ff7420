/*
 * Shows the player's main quest, a tab for each branch line, and the selected line's quest and
 * helpful screens. What is drawn comes from the model, which also holds the selected branch, so
 * that must be set before drawing. Init picks a branch, finds the layout's nodes and then draws;
 * later the notifications repeat the same full redraw. A click on a quest's button either hands a
 * claim to the model or opens another screen.
 */
#include "screens/limited_events/TargetSystemLayer.h"

#include "core/LayerManager.h"
#include "model/TargetSystemModel.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

// Whichever of these arrives, the whole screen is redrawn; the callback ignores the sender.
constexpr const char* kEvents[] = {"TARGETSYSTEM_REFRESH_MAIN", "TARGETSYSTEM_REFRESH_BRANCHTAB",
                                   "TARGETSYSTEM_REFRESH_BRANCHQUEST",
                                   // posted when all lines are loaded, and so the last tab's red point too
                                   "GAMEMAINPAGE_UPDATE_REDPOINT"};
// Set on the red point of each tab, so that updateBranchShow can find it again inside the tab.
constexpr const char* kRedPointName = "branchRedPointArm";
constexpr const char *kGoToButton = "img_ui/button/batton1_1.png", *kClaimButton = "img_ui/button/batton1_2.png";
constexpr int kMainLine = 1, kBranchLine = 2; // of a claim
constexpr Size kAwardCell{60, 60}, kQuestTextArea{408, 42};
constexpr float kAwardScale = 0.8f;
constexpr Vec2 kTabRedPoint{117, 49};
// The arrows take touches only beyond this number: with 4 tabs they are off, with 5 they are on.
constexpr size_t kTabsInSight = 4;
constexpr float kScrollSeconds = 0.5f;
constexpr Color4B kSelectedTab{254, 254, 254, 255}, kOtherTab{133, 137, 144, 255};

// Each refresh comes through here again, so the old icons must go first or they would pile up. The
// list spaces its items by their size, which the plain 60 by 60 cell supplies around the scaled
// icon.
void fillAwards(ListView* awards, const IntMap& reward) {
    awards->removeAllItems();
    for (const auto& [goodsId, count] : reward) {
        Widget* cell = Widget::create();
        cell->setContentSize(kAwardCell);
        GoodsElemSprite* icon = GoodsElemSprite::create(goodsId, count, kAwardScale, false);
        icon->updateSprite(goodsId, count, 0);
        icon->setScale(kAwardScale);
        addCentred(cell, icon);
        awards->pushBackCustomItem(cell);
    }
}

} // namespace

TargetSystemLayer::TargetSystemLayer() : model(TargetSystemModel::getInstance()) {
    for (const char* name : kEvents)
        NotificationCenter::getInstance()->addObserver(
            this, [this](Ref* sender) { onCallUpdateShow(sender); }, name);
}

// The callbacks hold a bare pointer to this layer, so they must not outlive it.
TargetSystemLayer::~TargetSystemLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool TargetSystemLayer::init() {
    if (!YxLayer::init()) return false;
    initElemData();
    if (!initElemShow()) return false;
    loadDataToShow();
    return true;
}

void TargetSystemLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

// Opening the screen selects the first branch again, whatever was chosen before. With no branches
// the selection is 0.
void TargetSystemLayer::initElemData() {
    const auto branches = model->getBranches();
    model->curBranch = branches.empty() ? 0 : branches.begin()->first;
}

bool TargetSystemLayer::initElemShow() {
    initCsbNodeAndAction("TargetSystemNode.csb");
    Widget* closeBtn = nullptr;
    if (!assignUINode(closeBtn, "closeBtn") || !initMain() || !initBranches()) return false;
    addBtnEvent(closeBtn, [this] { runFadeOutAction(this, true); });
    return true;
}

// One missing node fails the whole init. The update methods rely on that and use the nodes without
// checking them.
bool TargetSystemLayer::initMain() {
    if (!assignUINode(questContentText, "questContentText") || !assignUINode(questAwardImg, "questAwardImg") ||
        !assignUINode(mainQuest.awards, "awardsList") || !assignUINode(mainQuest.button, "goToImg") ||
        !assignUINode(mainQuest.buttonText, "goToText") || !assignUINode(completeText, "completeText") ||
        !assignUINode(mainRedPointArm, "mainRedPointArm"))
        return false;
    addTextShadow(questContentText);
    mainQuest.awards->setScrollBarEnabled(false);
    // The animation is added once and keeps playing; later only its holder is shown or hidden.
    mainRedPointArm->addChild(redPoints.play());
    addBtnEvent(mainQuest.button, [this] { onClickMainGoTo(); });
    return true;
}

bool TargetSystemLayer::initBranches() {
    if (!assignUINode(branchNode, "branchNode") || !assignUINode(branchList, "branchList") ||
        !assignUINode(branchLeftArrowImg, "branchLeftArrowImg") ||
        !assignUINode(branchRightArrowImg, "branchRightArrowImg") || !assignUINode(branchTagCell, "branchTagCell") ||
        !assignUINode(tagLineImg, "tagLineImg") || !assignUINode(branchQuestImg, "branchQuestImg") ||
        !assignUINode(questTargetContentText, "questTargetContentText") ||
        !assignUINode(questGuideContentText, "questGuideContentText") ||
        !assignUINode(branchQuest.awards, "branchAwardsList") || !assignUINode(branchQuest.button, "branchGoToImg") ||
        !assignUINode(branchQuest.buttonText, "branchGoToText") ||
        !assignUINode(completeBranchImg, "completeBranchImg") || !assignUINode(roadList, "roadList") ||
        !assignUINode(roadCell, "roadCell"))
        return false;
    for (ListView* list : {branchList, branchQuest.awards, roadList}) list->setScrollBarEnabled(false);
    for (Text* text : {questTargetContentText, questGuideContentText}) {
        addTextShadow(text);
        // Both texts stay inside a fixed area of 408 by 42, so a long one wraps instead of growing
        // sideways.
        text->ignoreContentAdaptWithSize(false);
        text->setTextAreaSize(kQuestTextArea);
    }
    addBtnEvent(branchQuest.button, [this] { onClickBranchGoTo(); });
    addBtnEvent(branchLeftArrowImg, [this] { listViewScrollEvent(branchList, Direction::LEFT, kScrollSeconds); });
    addBtnEvent(branchRightArrowImg, [this] { listViewScrollEvent(branchList, Direction::RIGHT, kScrollSeconds); });
    return true;
}

void TargetSystemLayer::loadDataToShow() {
    updateMainShow();
    updateBranchShow();
    updateBranchQuestShow();
    updateGrowingRoadShow();
}

// --- the quests -----------------------------------------------------------

void TargetSystemLayer::showQuest(const QuestNodes& nodes, const IntMap& reward, bool canReceive,
                                  const char* goToKey) const {
    // One button serves two purposes: a finished quest gives it the claim picture and caption, any
    // other the picture and the caller's caption for going there. The click handlers ask the model
    // again and do not depend on what was drawn here.
    fillAwards(nodes.awards, reward);
    nodes.button->loadTexture(getRespath(canReceive ? kClaimButton : kGoToButton, 0, 1));
    nodes.buttonText->setString(LL(canReceive ? "lingqu" : goToKey));
}

void TargetSystemLayer::updateMainShow() {
    const TargetMainQuest* quest = model->getCurrentMainQuest();
    // The casts give the list a single element type, without which the loop does not compile.
    for (Node* node : {questAwardImg, static_cast<Node*>(mainQuest.awards), static_cast<Node*>(mainQuest.button)})
        node->setVisible(quest != nullptr);
    completeText->setVisible(!quest);
    mainRedPointArm->setVisible(quest && model->getCurrentMainStatus());
    questContentText->setString(quest ? quest->content : "-");
    if (quest) showQuest(mainQuest, quest->reward, model->getCurrentMainStatus(), "qianwang");
}

void TargetSystemLayer::updateBranchQuestShow() {
    const TargetBranchQuest* quest = model->getCurrentBranchQuest();
    branchQuestImg->setVisible(quest != nullptr);
    completeBranchImg->setVisible(!quest);
    // The texts and awards of the previous quest stay as they were, but their panel is already
    // hidden.
    if (!quest) return;
    questGuideContentText->setString(quest->guideContent);
    questTargetContentText->setString(quest->targetContent + model->getCurrentBranchProcess());
    showQuest(branchQuest, quest->reward, model->getCurrentBranchCanReceive(), "quwancheng");
}

// --- the branch lines -------------------------------------------------------

// A line that is told of later gets the last tab, whatever its id.
void TargetSystemLayer::updateBranchShow() {
    const auto branches = model->getBranches();
    branchNode->setVisible(!branches.empty());
    for (const auto& [id, _] : branches) {
        const TargetBranch* branch = model->getBranchData(id);
        // Each refresh passes here, so a branch that has its tab is skipped. One whose data is not
        // there yet gets no tab now and is tried again at the next refresh.
        if (branch && !branchTabs.contains(id)) addBranchTab(id, branch->title);
    }
    for (Widget* arrow : {branchLeftArrowImg, branchRightArrowImg})
        arrow->setTouchEnabled(branchTabs.size() > kTabsInSight);
    for (const auto& [id, tab] : branchTabs) {
        // The selected tab shows its disabled picture and takes no touches, so tapping it again
        // does nothing.
        const bool isSelected = id == model->curBranch;
        tab->setBright(!isSelected);
        tab->setTouchEnabled(!isSelected);
        cellPart<Text>(tab, "tagText")->setTextColor(isSelected ? kSelectedTab : kOtherTab);
        // Tabs are not taken away, so a tab's branch may be absent from the model's map; its red
        // point is then hidden. Only the first entry of a branch counts: if the second is
        // claimable but the first is not, the point stays hidden.
        const auto state = branches.find(id);
        const bool canReceive =
            state != branches.end() && !state->second.empty() && state->second.begin()->second.claimable;
        cellPart(tab, kRedPointName)->setVisible(canReceive);
    }
}

void TargetSystemLayer::addBranchTab(int id, const std::string& title) {
    // A dividing line goes before each tab but the first, so three tabs make five items in the
    // list. An item's index is therefore not the tab's number.
    if (!branchTabs.empty()) appendCopy(branchList, tagLineImg);
    Widget* tab = appendCopy(branchList, branchTagCell);
    tab->setName(Fmt("branch%d", id));
    Armature* redPoint = redPoints.play();
    redPoint->setName(kRedPointName);
    uiAdd(tab, redPoint, kTabRedPoint);
    cellPart<Text>(tab, "tagText")->setString(title);
    addBtnEvent(tab, ButtonClickEffect::NONE, [this, id] { onClickBranch(id); });
    branchTabs[id] = tab;
}

void TargetSystemLayer::onClickBranch(int id) {
    // The selection must change first, because the three redraws below read it from the model.
    model->curBranch = id;
    updateBranchShow();
    updateBranchQuestShow();
    updateGrowingRoadShow();
}

void TargetSystemLayer::updateGrowingRoadShow() {
    // Cleared before the branch is looked up, so a branch without data leaves an empty list and
    // not the rows of the one before.
    roadList->removeAllItems();
    const TargetBranch* branch = model->getBranchData(model->curBranch);
    if (!branch) return;
    for (const auto& [_, roadId] : branch->roadIds) {
        const TargetRoad* road = model->getRoadData(roadId);
        if (!road) continue;
        Widget* cell = appendCopy(roadList, roadCell);
        cellPart<ImageView>(cell, "roadIconImg")
            ->loadTexture(getRespath(Fmt("img_ui/road/%s.png", road->icon).c_str(), 0, 1));
        cellPart<Text>(cell, "roadTitleText")->setString(road->title);
        cellPart<Text>(cell, "roadContentText")->setString(road->content);
        // The handler keeps the model's pointer to the road, so the road must stay where it is for
        // as long as the row can be tapped.
        addBtnEvent(cellPart<Widget>(cell, "arrowImg"), [this, road] { goTo(road->goToType, road->close); });
    }
}

// --- where the buttons lead -------------------------------------------------

void TargetSystemLayer::onClickMainGoTo() {
    const TargetMainQuest* quest = model->getCurrentMainQuest();
    if (!quest) return;
    // A claim comes before the way to the quest and leaves this screen open. Nothing is redrawn
    // here; that is left to the notifications.
    if (model->getCurrentMainStatus()) return model->receiveItem(kMainLine);
    goTo(quest->goToType, quest->close);
}

void TargetSystemLayer::onClickBranchGoTo() {
    const TargetBranchQuest* quest = model->getCurrentBranchQuest();
    if (!quest) return;
    if (model->getCurrentBranchCanReceive()) return model->receiveItem(kBranchLine);
    goTo(quest->goToType, quest->close);
}

void TargetSystemLayer::goTo(int feature, bool closes) {
    // The other screen is made first, and this one fades out after it only if the target asks for
    // that.
    GetSystem<LayerManager>()->createLayer(feature);
    if (closes) runFadeOutAction(this, true);
}
