/*
 * Shows the goods of the event shop in rows of four and opens the buy pop-up for the one tapped.
 * The cells are built once, and loadDataToShopList then fills them from the shared AcShopData, at
 * the start and again on each kPurchased notice. The cells map ties an item's index to its widget,
 * so a refresh changes texts and pictures without rebuilding the list. Without a shop record the
 * layer still opens, but with no goods.
 */
#include "screens/limited_events/LimitedLoopShopLayer.h"

#include "model/AcShopData.h"
#include "model/LimitedLoopDataModel.h"
#include "screens/limited_events/EventPictures.h"
#include "screens/limited_events/LimitedLoopShopBuyLayer.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

// Marks the goods sprite that addCell puts into a cell, so that loadDataToShopList can find it
// again.
constexpr int kIconTag = 99;
constexpr int kColumns = 4;

// Null while the event has no shop. A reload of the event makes another.
AcShopData* shop() { return LimitedLoopDataModel::getInstance()->getData<AcShopData>(AC_SHOP); }

} // namespace

// The observer added in init calls into this layer, so it must not outlive it.
LimitedLoopShopLayer::~LimitedLoopShopLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool LimitedLoopShopLayer::init() {
    if (!YxLayer::init()) return false;
    addBlurBackground();
    if (!initElemShow()) return false;
    initShopList();
    loadDataToShopList();
    showAbout();
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { loadDataToShopList(); }, kPurchased);
    return true;
}

bool LimitedLoopShopLayer::initElemShow() {
    initCsbNodeAndAction("LimitedLoopShopNode.csb");
    Widget* closeButton = nullptr;
    if (!assignUINode(bg, "bg") || !assignUINode(shopList, "list_shop") || !assignUINode(headModel, "shopCellTop") ||
        !assignUINode(rowModel, "shopCell") || !assignUINode(cellModel, "itemCell") ||
        !assignUINode(closeButton, "btn_close"))
        return false;
    shopList->setScrollBarEnabled(false);
    cellPart<ListView>(rowModel, "list_ban")->setScrollBarEnabled(false);
    for (Widget* model : {headModel, rowModel, cellModel}) model->setVisible(false);
    addBtnEvent(closeButton, [this] { close(); });
    return true;
}

void LimitedLoopShopLayer::showAbout() {
    const auto& activities = LimitedLoopDataModel::getInstance()->acDataMap;
    // The period comes from the activity's entry, not from the shop record, so it is shown even
    // when there is no shop.
    if (const auto found = activities.find(AC_SHOP); found != activities.end())
        cellPart<Text>(bg, "text_time")
            ->setString(Fmt(LL("hdsj"), Fmt("%s-%s", found->second.startTime, found->second.endTime)));
    if (!shop()) return;
    if (!shop()->bgImg.empty()) showEventPicture(cellPart<ImageView>(bg, "img_leftBg"), shop()->bgImg);
    if (!shop()->titleImg.empty()) showEventPicture(cellPart<ImageView>(bg, "img_title"), shop()->titleImg);
    auto* description = cellPart<Text>(bg, "text_describe");
    description->setTextAreaSize({150, 200});
    description->setString(shop()->content);
}

// --- the list -----------------------------------------------------------------

// An empty row at the end keeps the last goods clear of the edge.
void LimitedLoopShopLayer::initShopList() {
    appendCopy(shopList, headModel);
    Widget* row = appendCopy(shopList, rowModel);
    if (shop())
        for (const auto& [index, _] : shop()->shopItems) {
            // A full row calls for the next one. The first item goes into the row made above: 0 %
            // 4 is 0 too, and without the check for empty that row would stay blank. Nine goods
            // fill rows of 4, 4 and 1.
            if (!cells.empty() && cells.size() % kColumns == 0) row = appendCopy(shopList, rowModel);
            addCell(cellPart<ListView>(row, "list_ban"), index);
        }
    appendCopy(shopList, rowModel);
}

void LimitedLoopShopLayer::addCell(ListView* row, int index) {
    Widget* cell = cells[index] = appendCopy(row, cellModel);
    cell->setName(Fmt("item%d", index));
    uiAdd(cellPart(cell, "itemNode"), GoodsElemSprite::create(0, 1, 0.8f, false), {20, 20})->setTag(kIconTag);
    listenSilently(cellPart<Widget>(cell, "btn_buy"), [this, index] { onClickBuyBtn(index); });
}

void LimitedLoopShopLayer::loadDataToShopList() {
    if (!shop()) return;
    for (const auto& [index, cell] : cells) {
        const AcShopData::ShopItem& item = shop()->shopItems[index];
        static_cast<GoodsElemSprite*>(cellPart(cell, "itemNode")->getChildByTag(kIconTag))
            ->updateSprite(item.goodsId, item.count, 0);
        cellPart<Text>(cell, "text_num")->setString(std::to_string(item.consume.count));
        showItemPicture(cellPart<ImageView>(cell, "img_coin"), item.consume.goodsId);
        cellPart<Text>(cell, "text_buyNum")->setString(LF("xgdd", shop()->boughtCounts[index], item.time));
    }
}

void LimitedLoopShopLayer::onClickBuyBtn(int index) {
    if (!shop()) return;
    // Set before the pop-up is created, because its init already reads the chosen item from the
    // record. The limit is checked here, so the pop-up can start with a count of 1.
    shop()->selectedIndex = index;
    if (shop()->leftToBuy(index) > 0)
        openScreen(LimitedLoopShopBuyLayer::create());
    else
        toast(LL("gmcsydsx"), News::good);
}
