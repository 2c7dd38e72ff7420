/*
 * Lets the player pick treasures or materials from star groups and hands the picks to the opener.
 * The create functions pack their arguments into an Opening, and init takes it over, settles the
 * group and fills the list. A position in the list leads through candidates to an index in the
 * group, and picks are kept by that index for each group. A tap opens an info dialog, whose answer
 * comes back through RunFunction and toggles the pick. Nothing reaches the delegate before
 * clickConfirmMenu.
 */
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"

#include "core/SpriteGray.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "screens/treasure_strengthening/TreasureEntryIcon.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr int kTabs = 9;
constexpr int kPickAnswer = 3;
constexpr int kPowerMakeSlots = 5;
constexpr float kCellSide = 72;

// One square of the list. It holds a plain pointer to its picker and asks it afresh for entry, bar
// and pick, so it keeps no state that could grow stale.
class TreasureSelectGoodsCell : public ListCell {
public:
    using ListCell::init;
    bool init(TreasureSelectGoodsTableView* picker) {
        owner = picker;
        icon = uiAdd(this, createRef<TreasureEntryIcon>(), {kCellSide / 2, kCellSide / 2});
        // While a finger is down the cell looks picked; on release it falls back to the real state
        // of the pick.
        listenToPresses(
            this, [this](const Touch* touch) { return owner->itemAt(touch) == getIndex(); },
            [this](bool pressed) { icon->setSelect(pressed || owner->getChildIsSelect(getIndex())); });
        return true;
    }

    void show(int position) override {
        const TreasureTransformData& entry = *owner->getElemDataByIndex(position);
        icon->show(entry, owner->getRules().barOf(entry), owner->getChildIsSelect(position));
    }

private:
    TreasureSelectGoodsTableView* owner = nullptr;
    TreasureEntryIcon* icon = nullptr;
};

} // namespace

TreasureSelectGoodsTableView* TreasureSelectGoodsTableView::create(TreasureGroups groups, EventDelegate* delegate,
                                                                   int functionId, int group, int pickLimit,
                                                                   TreasurePicks picked, int goodsId) {
    // One number serves two uses: the goods that the old strengthening is limited to, or, for any
    // other function, the ticket.
    TreasurePickRules rules{functionId, group};
    (functionId == kOldStrengthenFunction ? rules.onlyGoods : rules.ticket) = goodsId;
    return createRef<TreasureSelectGoodsTableView>(
        Opening{std::move(groups), delegate, std::move(rules), pickLimit, {{group, std::move(picked)}}});
}

TreasureSelectGoodsTableView* TreasureSelectGoodsTableView::create(TreasureGroups groups, EventDelegate* delegate,
                                                                   int functionId, int group, TreasurePicks picked,
                                                                   std::map<int, int> used, int slot) {
    // The slot and the used entries mean different things: for a drawing, its code and the indexes
    // taken; for power making, the slot being filled and the item types taken.
    const bool isDrawing = functionId == kDrawingFunction;
    TreasurePickRules rules{functionId, group};
    (isDrawing ? rules.drawingCode : rules.powerSlot) = slot;
    (isDrawing ? rules.usedIndexes : rules.usedTypes) = std::move(used);
    return createRef<TreasureSelectGoodsTableView>(
        Opening{std::move(groups), delegate, std::move(rules), 1, {{group, picked}}, true});
}

TreasureSelectGoodsTableView* TreasureSelectGoodsTableView::create(TreasureGroups groups, EventDelegate* delegate,
                                                                   int functionId, int pickLimit,
                                                                   TreasurePickGroups picked) {
    // The picks may span several groups here, and the list opens on group 1.
    return createRef<TreasureSelectGoodsTableView>(
        Opening{std::move(groups), delegate, {functionId, 1}, pickLimit, std::move(picked)});
}

bool TreasureSelectGoodsTableView::init(Opening opening) {
    if (!ListLayer::init()) return false;
    groups = std::move(opening.groups);
    delegate = opening.delegate;
    rules = std::move(opening.rules);
    // Asked before any list is filled, because the rules keep the main treasure out of its own
    // materials.
    if (rules.function == kComposeMaterialFunction && opening.delegate)
        rules.mainTreasure = opening.delegate->GetElem(kMainTreasure);
    pickLimit = rules.function == kPowerMakeFunction ? kPowerMakeSlots : opening.pickLimit;
    picks = std::move(opening.picks);
    // A group without picks is never kept, so that picks.empty() means that nothing at all is
    // picked. The create functions may pass such a group in.
    std::erase_if(picks, [](const auto& group) { return group.second.empty(); });
    // Opened with picks, the player may confirm an empty choice and so clear them. Opened without,
    // something must be picked.
    refuseEmpty = opening.alwaysNeedsPick || picks.empty();
    curGroup = picks.empty() ? groupToOpen() : rules.openingGroup;
    // The layout comes first, since updataGoodsList needs the list and the hint for an empty
    // group.
    initElemShow();
    updataGoodsList(curGroup);
    return true;
}

// The one asked for, or the highest that has anything when that is empty.
int TreasureSelectGoodsTableView::groupToOpen() {
    const auto offers = [this](int group) { return !rules.candidates(groups[group], group).empty(); };
    // If group 3 is asked for and has nothing, the search runs from 9 down to 1 and takes the
    // first tab that is offered and filled. If none is, the empty group 3 opens after all.
    if (rules.openingGroup == 0 || offers(rules.openingGroup)) return rules.openingGroup;
    for (int group = kTabs; group > 0; --group)
        if (rules.offersTab(group) && offers(group)) return group;
    return rules.openingGroup;
}

// --- layout ---------------------------------------------------------------

void TreasureSelectGoodsTableView::initElemShow() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/guild/guild/sub_interface/frame_2.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addButton(frame, "close", {.picture = kCross, .sound = kCloseSound}, {size.width - 30, size.height - 26},
              [this] { removeFromParent(); });
    if (rules.function == kStrengthenFunction && rules.openingGroup == 0) {
        const TextLook look{.size = 20, .color = {255, 205, 165}, .outline = Color4B::BLACK, .anchor = kAtTop};
        addLabel(frame, LL("qxzqhq"), look, {size.width / 2, size.height - 14});
    } else {
        addPicture(frame, "img_ui/treasure/new/3/pic_1.png", {size.width / 2, 370}, kAtTop);
        addPicture(frame, "img_ui/treasure/new/3/text_1.png", {size.width / 2, size.height - 14}, kAtTop);
        addTabs(frame);
    }
    const char* emptyText = rules.function == kComposePaneFunction ? nullptr : "noTreasuresHere"; // that has a picture
    addList(frame, {.view = {648, 257}, .cell = {kCellSide, kCellSide}, .columns = 9, .emptyText = emptyText}, {4, 70});
    addButton(frame, "confirm",
              {.picture = kRedButton, .captionPicture = "img_ui/text/text14.png", .anchor = kAtBottom},
              {size.width / 2, 12}, [this] { clickConfirmMenu(); });
    emptyHint = addCentred(frame, uiPicture("img_ui/treasure/bg_no_max_treasure.png"));
}

void TreasureSelectGoodsTableView::addTabs(Node* frame) {
    const TabLook look{"img_ui/treasure/new/3/1.png", "img_ui/treasure/new/3/2.png", {kCellSide, 0}};
    TabBar* tabs = TabBar::create(look, [this](int tab) {
        // The tab bar counts from 0 and the groups from 1. A tap on the open tab is ignored, as a
        // reload would send the list back to its start.
        if (tab + 1 != curGroup) updataGoodsList(tab + 1);
    });
    // The first tab's middle lies at 40, half a cell from the list's left edge at 4. Nine tabs of
    // 72 then span the list's 648.
    uiAdd(frame, tabs, {4 + kCellSide / 2, 351});
    for (int tab = 1; tab <= kTabs; ++tab) {
        // The picture numbers run two ahead of the tabs: tab 1 uses text_3 and tab 9 uses text_11.
        const std::string caption = "img_ui/treasure/new/3/text_" + std::to_string(tab + 2);
        PictureButton* button =
            tabs->addPictureTab("tab" + std::to_string(tab), caption + "_1.png", caption + "_2.png");
        // The open group's tab stays enabled even when the rules do not offer it.
        button->setEnabled(tab == curGroup || rules.offersTab(tab));
        // Grey alone hardly differs from the captions' cream.
        if (!button->isEnabled()) button->getFace()->setOpacity(90);
        // A line stands halfway between two neighbours, 36 from the first tab's middle, and none
        // follows the last tab.
        if (tab < kTabs) addPicture(tabs, "img_ui/actor_info/0_0001_line.png", {(tab - 0.5f) * kCellSide, 0});
    }
    tabs->choose(curGroup - 1);
}

ListCell* TreasureSelectGoodsTableView::makeCell() { return createRef<TreasureSelectGoodsCell>(this); }

void TreasureSelectGoodsTableView::updataGoodsList(int group) {
    curGroup = group;
    // Must be renewed with curGroup, since positions and picks are read through both together.
    candidates = rules.candidates(groups[group], group);
    emptyHint->setVisible(rules.function == kComposePaneFunction && candidates.empty());
    reloadFromStart();
}

// --- picking --------------------------------------------------------------

const TreasureTransformData* TreasureSelectGoodsTableView::getElemDataByIndex(int position) const {
    // A position outside the list gives null, which RunFunction and getChildIsSelect rely on.
    return position >= 0 && position < itemCount() ? findEntry(groups, curGroup, candidates[position]) : nullptr;
}

// Looks the group up without operator[], which would add an empty group to picks.
const TreasurePicks& TreasureSelectGoodsTableView::shownPicks() const {
    static const TreasurePicks kNone;
    const auto found = picks.find(curGroup);
    return found == picks.end() ? kNone : found->second;
}

bool TreasureSelectGoodsTableView::getChildIsSelect(int position) const {
    return getElemDataByIndex(position) && shownPicks().count(candidates[position]);
}

void TreasureSelectGoodsTableView::itemTapped(int position) {
    // The dialog answers with a number only, so the tapped place is remembered here for
    // RunFunction.
    tappedPosition = position;
    const TreasureTransformData& entry = *getElemDataByIndex(position);
    const bool notPicked = !getChildIsSelect(position);
    HistoryGoods* treasure = entry.getPtrGoods();
    GoodsInfoDialogLayer* dialog = treasure
                                       ? GoodsInfoDialogLayer::create(treasure, this, entry.getEquipmentActorId(),
                                                                      notPicked, rules.canPick(entry, shownPicks()))
                                       : GoodsInfoDialogLayer::create(entry.getGoodsId(), this, notPicked);
    if (!dialog) return;
    dialog->initBattltShow();
    dialog->viewKind = GoodsInfoDialogLayer::kGeneralView;
    dialog->resetGoodAttachPos();
    openScreen(dialog);
}

void TreasureSelectGoodsTableView::RunFunction(int answer) {
    const TreasureTransformData* entry = getElemDataByIndex(tappedPosition);
    if (answer != kPickAnswer || !entry) return;
    // A refusal comes before the toggle and leaves the picks as they are.
    if (const char* refusal = rules.refusalOf(*entry, curGroup)) return toast(LL(refusal));
    if (getChildIsSelect(tappedPosition))
        unpick(candidates[tappedPosition]);
    else if (makeRoomForPick())
        picks[curGroup][candidates[tappedPosition]] = rules.function == kPowerMakeFunction ? rules.powerSlot : 1;
    reloadKeepingPlace();
}

void TreasureSelectGoodsTableView::unpick(int index) {
    picks[curGroup].erase(index);
    // Drops the group with its last pick, to keep the rule that no group in picks is empty.
    if (picks[curGroup].empty()) picks.erase(curGroup);
}

// Counts the picks of all groups. At the limit melting refuses, while other functions drop the
// first pick in the order of the open list. If the open group shows no pick, all are cleared: with
// a limit of 1 and a pick in group 3, a pick in group 5 replaces it.
bool TreasureSelectGoodsTableView::makeRoomForPick() {
    size_t picked = 0;
    for (const auto& [group, indexes] : picks) picked += indexes.size();
    if (std::cmp_less(picked, pickLimit)) return true;
    if (rules.function == kMeltFunction) {
        toast(LL("cailiaoyiman"));
        return false;
    }
    const auto first =
        std::find_if(candidates.begin(), candidates.end(), [this](int index) { return shownPicks().count(index); });
    if (first == candidates.end())
        picks.clear();
    else
        unpick(*first);
    return true;
}

void TreasureSelectGoodsTableView::clickConfirmMenu() {
    if (picks.empty() && refuseEmpty) return toast(LL("cailiaobuzu"));
    // Holds the layer until the function ends, so that its members outlast the opener's handler
    // and the removal from the parent.
    const RefPtr<Node> keep(this);
    // A look into another tab does not lose the pick.
    if (shownPicks().empty() && !picks.empty()) curGroup = picks.begin()->first;
    if (EventDelegate* opener = delegate) {
        // Each opener gets the form it expects: one group with its picks, the picks alone where
        // the group is already settled, or the picks of all groups.
        switch (rules.function) {
        case kDrawingFunction:
        case kComposePaneFunction:
        case kStrengthenFunction: opener->updateRTDate(curGroup, shownPicks()); break;
        case kComposeMaterialFunction: opener->updateRTDate(shownPicks()); break;
        default: opener->updateRTDate(picks);
        }
    }
    removeFromParent();
}
