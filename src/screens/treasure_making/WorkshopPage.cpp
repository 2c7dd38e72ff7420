#include "screens/treasure_making/WorkshopPage.h"

#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "screens/treasure_making/OperationMenuLayer.h"
#include "screens/treasure_making/WorkshopPane.h"
#include "screens/treasure_strengthening/TreasurePickRules.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kFrameShift{-30, -25};
constexpr Vec2 kConfirmPlace{283, 38}, kRulePlace{536, 424};
constexpr Vec2 kMenuPlace{1, 11};
constexpr int kAbovePanes = 1;
const std::set<int> kWorksOnOne = {kCastingFunction, kWashFunction,   kArtificeFunction,  kEnchantFunction,
                                   kLevelUpFunction, kUpStarFunction, kStrengthenFunction};
constexpr const char* kRepairedNotice = "TREASURE_XIUFU_EVENT";

} // namespace

WorkshopPage::~WorkshopPage() { NotificationCenter::getInstance()->removeObserver(this, kRepairedNotice); }

bool WorkshopPage::initFrame(OperationMenuLayer* pageMenu) {
    if (!pageMenu || !YxLayer::init()) return false;
    setTag(kind);
    setSwallow(false);
    reinputData();
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { reinputData(); }, kRepairedNotice);

    bgSp = addPicture(this, "img_ui/treasure/new/1/frame_1.png", uiScreenCentre() + kFrameShift);
    bgSp->setName("bgSp");
    Sprite* panel = addPicture(bgSp, "img_ui/treasure/new/1/cont_4.png", {4, 4}, kAtBottomLeft);
    addPicture(panel, "img_ui/treasure/new/1/cont_4_shadow.png", {0, middleOf(panel).y}, kAtLeft);
    rightNode = uiAdd(bgSp, Node::create(), {panel->getContentSize().width, 0}, kAtBottomLeft);
    rightNode->setName("rightNode");

    const ButtonLook confirm{.picture = kRedButton};
    confirmButton = addButton(rightNode, "maskMenuItem", confirm, kConfirmPlace, [this] { curPane->clickConfirm(); });
    confirmCaption = addCentred(confirmButton, uiPicture("img_ui/treasure/new/1/text_7.png"));
    ruleButton = addButton(rightNode, "infMenuItem", {.picture = "img_ui/treasure/new/1/icon_3.png"}, kRulePlace,
                           [this] { showRules(); });
    confirmButton->setLocalZOrder(kAbovePanes);
    ruleButton->setLocalZOrder(kAbovePanes);

    menu = pageMenu;
    addMenu(panel);
    return true;
}

// --- the menu -------------------------------------------------------------------

void WorkshopPage::addMenu(Node* panel) {
    const Size view{OperationMenuLayer::kWidth, panel->getContentSize().height - 2 * kMenuPlace.y};
    scrollView = ScrollView::create(view, menu);
    scrollView->setName("scrollView");
    scrollView->setDirection(ScrollView::Direction::VERTICAL);
    scrollView->setPosition(kMenuPlace);
    panel->addChild(scrollView);
    scrollMenuTo(view.height - menu->getContentSize().height);
}

void WorkshopPage::scrollMenuTo(float offset) {
    const float top = scrollView->getViewSize().height - menu->getContentSize().height;
    scrollView->setContentOffset({0, std::max(top, std::min(offset, 0.f))});
}

void WorkshopPage::setContentOffset(int height, int shift) {
    const float offset = scrollView->getContentOffset().y;
    scrollView->setContentSize(Size(OperationMenuLayer::kWidth, height));
    scrollMenuTo(offset - shift);
}

void WorkshopPage::revealEntry(int menuIndex) {
    scrollMenuTo(std::max(scrollView->getContentOffset().y, -menu->bottomOf(menuIndex)));
}

void WorkshopPage::selectInMenu(int menuIndex, int childIndex) {
    menu->setSelectElem(menuIndex, childIndex);
    revealEntry(menuIndex);
}

void WorkshopPage::childCallBack(Json::Value message) {
    if (jsonText(message, "type") == "OperationMenuLayer")
        setCurFunction(jsonInt(message, "select"), jsonInt(message, "index"));
}

// --- the switch -----------------------------------------------------------------

void WorkshopPage::openFunction(int function, int childIndex) {
    const std::optional<MenuPlace> place = findInMenu(menu->getTable(), function);
    if (!place) {
        showPane(function);
        return;
    }
    setCurFunction(place->entry, place->child + childIndex);
    selectInMenu(place->entry, place->child + childIndex);
}

bool WorkshopPage::showPane(int function) {
    WorkshopPane*& pane = funcPageMap[function];
    if (!pane) {
        pane = makePane(function);
        if (!pane) return false;
        uiAdd(rightNode, pane, {}, kAtBottomLeft);
    }
    const std::string carried = treasureInWork();
    if (curPane) {
        curPane->resetShow();
        curPane->setVisible(false);
    }
    curFunction = function;
    curPane = pane;
    showFrame(function);
    pane->setVisible(true);
    pane->resetShow();
    carryOver(carried);
    return true;
}

std::string WorkshopPage::treasureInWork() const {
    const HistoryGoods* treasure = curPane && kWorksOnOne.count(curFunction) ? curPane->chosenTreasure() : nullptr;
    return treasure ? treasure->netId : "";
}

// One sword is strengthened, cast and washed in turn, and need not be looked for each time.
void WorkshopPage::carryOver(const std::string& netId) {
    const HistoryGoods* treasure = findOwnedTreasure(netId).goods;
    if (!treasure || !kWorksOnOne.count(curFunction)) return;
    const int group = treasure->GetUIStar();
    const TreasurePickRules rules{curFunction, group};
    if (!rules.offersTab(group)) return;
    for (const int index : rules.candidates(treasureDataMap[group], group)) {
        const TreasureTransformData& entry = treasureDataMap[group][index];
        if (entry.getNetId() == netId && rules.canPick(entry, {}) && !rules.refusalOf(entry, group))
            return curPane->choose({netId});
    }
}
