#include "core/VxListViewStyle.h"

VxListViewStyle::VxListViewStyle(ListView* list, Widget* item)
    : listView(list), itemWidget(item), listSize(list->getContentSize()), rowMargin(list->getItemsMargin()) {
    if (item) itemSize = item->getContentSize();
}

VxListViewStyle::VxListViewStyle(ListView* list) : VxListViewStyle(list, list->getItem(0)) {
    const auto* row = dynamic_cast<ListView*>(itemWidget.get());
    if (!row) return;
    const int columns = static_cast<int>(row->getItems().size());
    columnMargin = row->getItemsMargin();
    automaticColumns = columns <= 1;
    if (!automaticColumns) columnCount = columns;
    itemWidget = row->getItem(0);
    itemSize = itemWidget ? itemWidget->getContentSize() : Size();
}

Size VxListViewStyle::getRowSize() {
    const float step = itemSize.width + columnMargin;
    if (automaticColumns) columnCount = step > 0 ? static_cast<int>((listSize.width + columnMargin) / step) : 0;
    if (columnCount < 1) return {0, itemSize.height};
    const auto columns = static_cast<float>(columnCount);
    return {columns * itemSize.width + (columns - 1) * columnMargin, itemSize.height};
}
