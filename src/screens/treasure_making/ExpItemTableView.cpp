/*
 * Shows the materials for levelling a treasure as a grid and keeps the chosen amount of each by
 * its index. A tap on an element is checked against the target and then only posted as a notice;
 * the choice itself changes when an answering notice brings back the element or the number picker.
 * The grid then records the amount and posts that the feed has changed. Elements read amounts and
 * target from the grid, so they can be redrawn for another index.
 */
#include "screens/treasure_making/ExpItemTableView.h"

#include "screens/treasure_making/NumSelectLayer.h"
#include "ui/goods/HoldPressEnableGoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kElemSize{55, 55};
constexpr ListLook kGrid{.view = {223, 370}, .cell = {56, 55}, .columns = 4, .emptyText = "noMaterials"};
constexpr float kIconScale = 0.8f;
constexpr int kWarningFontSize = 20;

// Icons take touches by themselves, also where the grid's edge has cut them off.
class GridIcon : public HoldPressEnableGoodsElemSprite {
public:
    bool onTouchBegan(Touch* touch, Event* event) override {
        return grid->itemAt(touch) != ListLayer::kNoItem && HoldPressEnableGoodsElemSprite::onTouchBegan(touch, event);
    }
    const ListLayer* grid = nullptr;
};

void post(const char* notice, Ref* sender) { NotificationCenter::getInstance()->postNotification(notice, sender); }

} // namespace

TreasureExp treasureExpOf(const HistoryGoods& treasure) {
    // A negative level or experience counts as 0. The steps keep only the needed amounts, in the
    // order of the star's list, without the level numbers.
    TreasureExp state{{}, std::max(0, treasure.getTreasureLv()), std::max(0, treasure.getTreasureExp())};
    for (const auto& [level, need] : vxData->m_mStarExpList[treasure.GetUIStar()]) state.steps.push_back(need);
    return state;
}

// --- an element -----------------------------------------------------------------

bool ExpItemElem::init(ExpItemTableView* owner) {
    if (!ListCell::init()) return false;
    ownerTable = owner;
    setContentSize(kElemSize);
    GridIcon* gridIcon = createRef<GridIcon>(static_cast<HistoryGoods*>(nullptr), kIconScale);
    gridIcon->grid = owner;
    icon = addCentred(this, gridIcon);
    icon->setSupDrag(true);
    icon->setClickback([this](Ref*) { clickEvent(); });

    selectMark = addCentred(icon, uiPicture("img_ui/treasure/new/3/icon_1.png"));
    Sprite* shine = addCentred(selectMark, uiPicture("img_ui/treasure/new/3/selected.png"));
    // Scales the shine to the width of the element: a picture 110 wide would get 55 / 110 = 0.5.
    shine->setScale(kElemSize.width / shine->getContentSize().width);
    countLabel = addLabel(icon, "", {.size = 11, .outline = Color4B::BLACK}, {27.5f, 10});
    lockMark = addCentred(icon, uiPicture("img_ui/treasure/frame_lock.png"));
    return true;
}

void ExpItemElem::show(int index) {
    const TreasureTransformData& material = ownerTable->getMaterials()[index];
    const HistoryGoods* treasure = material.getPtrGoods();
    const int count = ownerTable->chosenCount(index);
    setName(Fmt("expElem%d", index));
    // The copy has to be complete, wearer included, before the icon gets its address in
    // updateSprite.
    shown = treasure ? *treasure : HistoryGoods();
    shown.wearer = material.getEquipmentActorId();
    icon->updateSprite(treasure ? &shown : nullptr);
    if (!treasure) icon->updateSprite(material.getGoodsId(), true);
    countLabel->setString(treasure ? "" : Fmt("%d/%d", count, material.getConsumeNum()));
    // The mark is also what isChosen reads, so it has to be set from the grid's count on each
    // redraw, else the element would keep the state of the index it showed before.
    setChosen(count > 0);
    lockMark->setVisible(treasure && material.getNetId() == ownerTable->getTarget());
}

int ExpItemElem::getChosenCount() const { return ownerTable->chosenCount(getIndex()); }

// An experience item is a stack, a treasure a single piece, hence 1.
int ExpItemElem::getOwnedCount() const {
    return ownerTable->isExpItem(getIndex()) ? ownerTable->getMaterials()[getIndex()].getConsumeNum() : 1;
}

// The order of the checks matters. Without a target, items are refused but a treasure's tap is
// passed on. With one, a full target refuses everything, items go to the number picker's notice,
// and the target can't be fed to itself. Only a strengthened treasure that is not yet chosen needs
// the question; taking it back does not.
void ExpItemElem::clickEvent() {
    const HistoryGoods* target = findOwnedTreasure(ownerTable->getTarget()).goods;
    if (!target && ownerTable->isExpItem(getIndex())) return toast(LL("qxzsjwp"));
    if (!target) return switchSelect();
    if (treasureExpOf(*target).isFull()) return toast(LL("jyym"));
    if (ownerTable->isExpItem(getIndex())) return post(kExpItemTappedNotice, this);
    if (shown.netId == target->netId) return toast(LL("sjwp"));
    if (shown.getStrengLv() < 1 || isChosen()) return switchSelect();
    // The element is the delegate of the question, so a yes arrives in callBackConfirm and goes on
    // to switchSelect.
    ITools::getInstance()->createConfirmNode(LL("zbyqh"), kWarningFontSize, this);
}

void ExpItemElem::switchSelect() { post(kTreasureTappedNotice, this); }

// --- the grid -------------------------------------------------------------------

ExpItemTableView::ExpItemTableView() : ListLayer(false) {
    NotificationCenter* centre = NotificationCenter::getInstance();
    centre->addObserver(
        this, [this](Ref*) { resetTable(); }, kFeedClearedNotice);
    centre->addObserver(
        this, [this](Ref* picker) { selectNumEvent(picker); }, kFeedCountedNotice);
    centre->addObserver(
        this, [this](Ref* element) { selectEvent(element); }, kFeedToggledNotice);
}

// The observers hold this grid's pointer, so each notice registered in the constructor has to be
// removed here; a new one belongs in both places.
ExpItemTableView::~ExpItemTableView() {
    for (const char* notice : {kFeedClearedNotice, kFeedCountedNotice, kFeedToggledNotice})
        NotificationCenter::getInstance()->removeObserver(this, notice);
}

bool ExpItemTableView::init() {
    if (!ListLayer::init()) return false;
    addList(this, kGrid);
    return true;
}

// The order gives the indexes their meaning: with 5 items and 3 treasures, 0 to 4 are items and 5
// to 7 treasures. The old choice has to go, since its indexes may now mean other materials.
void ExpItemTableView::setMaterials(const TreasureList& expItems, const TreasureList& treasures) {
    materials = expItems;
    expItemCount = static_cast<int>(expItems.size());
    for (const TreasureTransformData& treasure : treasures) appendEntry(materials, treasure);
    resetTable();
}

int ExpItemTableView::chosenTreasureCount() const {
    // Counts the keys from expItemCount on. With 5 items and the choice {1: 20, 5: 1, 7: 1} that
    // is 2. It works because the map holds no entry with a count of 0.
    return static_cast<int>(std::distance(chosenCountMap.lower_bound(expItemCount), chosenCountMap.end()));
}

void ExpItemTableView::setChosenCount(int index, int count) {
    if (count > 0 && index >= 0 && index < itemCount())
        chosenCountMap[index] = count;
    else
        chosenCountMap.erase(index);
}

void ExpItemTableView::resetTable() {
    chosenCountMap.clear();
    reloadFromStart();
}

void ExpItemTableView::selectNumEvent(Ref* sender) {
    auto* picker = static_cast<NumSelectLayer*>(sender);
    setChosenCount(picker->getElemIndex(), picker->getNum());
    // The picker's values are read before this, as it may be gone once its parent lets go of it.
    picker->removeFromParent();
    post(kFeedChangedNotice, this);
    reloadKeepingPlace();
}

void ExpItemTableView::selectEvent(Ref* sender) {
    const auto* element = static_cast<ExpItemElem*>(sender);
    // The element's mark is taken as the new state, so whoever posts the notice has to call
    // setChosen first. No reload is needed, because the mark already shows the result.
    setChosenCount(element->getIndex(), element->isChosen() ? 1 : 0);
    post(kFeedChangedNotice, this);
}
