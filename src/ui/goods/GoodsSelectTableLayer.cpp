/*
 * Fills a list with one cell for each entry of a data set and marks the picked one. init gets the
 * set, startUseDataSet is called before its goods are read, and a tap on an icon writes pickIndex
 * and redraws the marks. Confirm calls endUseDataSet, posts the notice and fades out; cancel only
 * fades out.
 */
#include "ui/goods/GoodsSelectTableLayer.h"

#include "model/GoodsSelectDataSet.h"
#include "model/History.h"
#include "ui/goods/HoldPressEnableGoodsElemSprite.h"

namespace {

constexpr float kIconScale = 0.8f;
constexpr float kIconPlace = 30;

} // namespace

GoodsSelectTableLayer* GoodsSelectTableLayer::create(DataSetType type) {
    return createRef<GoodsSelectTableLayer>(type);
}

GoodsSelectTableLayer* GoodsSelectTableLayer::create(DataSetType type, int goodsId) {
    return createRef<GoodsSelectTableLayer>(type, goodsId);
}

bool GoodsSelectTableLayer::init(DataSetType type, int goodsId) {
    setParam = goodsId;
    // The set must be generated first, since init(type) only looks it up by its type.
    DataSetTool::getInstance()->generateDataSet(type, goodsId);
    return init(type);
}

bool GoodsSelectTableLayer::init(DataSetType type) {
    if (!YxLayer::init()) return false;
    setType = type;
    dataSet = dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->getDataSet(type));
    initCsbNodeAndAction("GoodsSelectTableNode.csb");
    if (!assignUINode(bg, "bg") || !assignUINode(btnCancel, "btn_cancel") || !assignUINode(btnConfirm, "btn_confirm") ||
        !assignUINode(listGoods, "list_goods") || !assignUINode(cellTemplate, "goodCell"))
        return false;
    listGoods->setScrollBarEnabled(false);
    cellTemplate->setVisible(false);
    addBtnEvent(btnCancel, [this] { runFadeOutAction(this, true); });
    addBtnEvent(btnConfirm, [this] {
        onClickConfirm();
        runFadeOutAction(this, true);
    });
    loadDataToShow();
    return true;
}

void GoodsSelectTableLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

void GoodsSelectTableLayer::loadDataToShow() {
    clearShow();
    generateGoodsList();
    updateSelectShow();
}

void GoodsSelectTableLayer::clearShow() {
    listGoods->removeAllItems();
    // The map holds bare pointers to icons that sat in the removed cells, so the two are emptied
    // together.
    icons.clear();
}

void GoodsSelectTableLayer::generateGoodsList() {
    if (!dataSet) return;
    dataSet->startUseDataSet();
    for (const auto& [index, entry] : dataSet->getGoodsList()) {
        const bool isBox = setType == DataSetType::GOODS_SELECT_ITEM;
        // Goods out of a box show the amount that the entry gives, others the number that the
        // player owns.
        addGoods(index, entry.goodID, isBox ? entry.count : history->getConsumeNum(entry.goodID));
    }
}

void GoodsSelectTableLayer::addGoods(int index, int goodsId, int count) {
    Widget* cell = cellTemplate->clone();
    cell->setVisible(true);
    auto* icon = HoldPressEnableGoodsElemSprite::create(0, 0, kIconScale, false);
    icon->updateSprite(goodsId, count, 0);
    icon->setPosition(kIconPlace, kIconPlace);
    icon->setSupDrag(true);
    icon->setClickback([this, index](Ref*) {
        // The key of the entry is kept, not the goods id, so two entries with the same id stay
        // apart.
        dataSet->pickIndex = index;
        updateSelectShow();
    });
    cell->addChild(icon);
    listGoods->pushBackCustomItem(cell);
    icons[index] = icon;
}

void GoodsSelectTableLayer::updateSelectShow() {
    // Without a set the map is empty, so the null dataSet is not reached here.
    for (const auto& [index, icon] : icons) icon->setSelected(dataSet->pickIndex == index);
}

void GoodsSelectTableLayer::onClickConfirm() {
    if (dataSet) dataSet->endUseDataSet();
    // The same text as kTicketChanged, so the ticket slots redraw on it.
    NotificationCenter::getInstance()->postNotification("GOODSSELECT_UPDATE", this);
}
