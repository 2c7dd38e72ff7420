#include "core/VxGridView.h"

namespace {

constexpr int kSpareRows = 4;
constexpr const char* kFilled = "item";

} // namespace

bool VxGridView::init() {
    if (!ScrollWidget::init()) return false;
    initElemShow();
    if (!rowTemplate || !itemTemplate) return false;
    if (style.columnCount > 0)
        totalRows = (count + style.columnCount - 1) / style.columnCount;
    else
        totalRows = count > 0 ? 1 : 0;
    setInnerContainerSize({getContentSize().width, static_cast<float>(totalRows) * style.itemSize.height});
    updateShow();
    return true;
}

void VxGridView::initElemShow() {
    initCsbNodeAndAction("VxListView.csb");
    ListView* row = nullptr;
    Widget* item = nullptr;
    assignUINode(row, "rowList");
    assignUINode(item, "itemLayout");
    if (!row || !item) return;
    rowTemplate = row;
    itemTemplate = item;
    item->removeFromParent();
    row->removeFromParent();
    removeAllChildren();
    csbRoot = nullptr;

    setContentSize(style.listSize);
    itemTemplate->setContentSize(style.itemSize);
    rowTemplate->setContentSize(style.getRowSize());
    rowTemplate->setItemsMargin(style.columnMargin);
    rowTemplate->setAnchorPoint(0.5f, 0);
    rowTemplate->setPositionX(getContentSize().width / 2);
    setBounceEnabled(true);
    setScrollBarEnabled(false);
    rowTemplate->setBounceEnabled(true);
    rowTemplate->setScrollBarEnabled(false);
    addEventListener([this](Ref*, EventType type) {
        if (type == EventType::CONTAINER_MOVED) checkInnerPos();
    });
}

int VxGridView::getMaxRowNum() const {
    const float height = rowTemplate->getContentSize().height;
    return (height > 0 ? static_cast<int>(getContentSize().height / height) : 0) + kSpareRows;
}

void VxGridView::updateShow() {
    const int columns = style.columnCount;
    if (columns < 1) return;
    const int start = firstRow * columns;
    const int end = std::min(count, start + getMaxRowNum() * columns);
    // A window that ends with its row is followed by an empty one while there is room.
    const int slots = std::min(getMaxRowNum(), (end - start) / columns + 1);
    for (int slot = 0; slot < slots; ++slot) {
        ListView* row = rowAt(slot);
        row->setPositionY(getInnerContainerSize().height -
                          static_cast<float>(firstRow + slot + 1) * style.itemSize.height);
        fillRow(row, start + slot * columns, end);
    }
    while (getChildrenCount() > slots) removeChild(getChildren().back());
}

ListView* VxGridView::rowAt(int slot) {
    if (slot < getChildrenCount()) return static_cast<ListView*>(getChildren()[static_cast<size_t>(slot)]);
    auto* row = static_cast<ListView*>(rowTemplate->clone());
    addChild(row);
    return row;
}

void VxGridView::fillRow(ListView* row, int start, int end) {
    const int filled = std::clamp(end - start, 0, style.columnCount);
    for (int column = 0; column < filled; ++column) fill(itemAt(row, column), start + column);
    while (static_cast<int>(row->getItems().size()) > filled) row->removeLastItem();
}

Widget* VxGridView::itemAt(ListView* row, int column) {
    if (Widget* present = row->getItem(column)) return present->getChildByName<Widget>(kFilled);
    Widget* place = itemTemplate->clone();
    row->pushBackCustomItem(place);
    Widget* item = style.itemWidget->clone();
    item->setAnchorPoint(0.5f, 0.5f);
    item->setNormalizedPosition({0.5f, 0.5f});
    item->setName(kFilled);
    place->addChild(item);
    return item;
}

void VxGridView::checkInnerPos() {
    const float height = rowTemplate->getContentSize().height;
    const float hidden = getInnerContainerSize().height + getInnerContainerPosition().y - getContentSize().height;
    const float offset = hidden - static_cast<float>(firstRow) * height;
    if (offset > 1.5f * height && firstRow < totalRows - getMaxRowNum())
        ++firstRow;
    else if (offset < 0.5f * height && firstRow > 0)
        --firstRow;
    else
        return;
    updateShow();
}
