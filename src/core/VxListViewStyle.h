#pragma once

// The measures of a grid, taken from a list that stands in a layout: as many columns as
// fit, or as many as the first row of the list has.
struct VxListViewStyle {
    // From the list's first child: an item, or a row that is a list of items. A list
    // without children gives a grid that shows nothing.
    explicit VxListViewStyle(ListView* list);
    VxListViewStyle(ListView* list, Widget* item);

    // Of a full row. Counts the columns.
    Size getRowSize();

    RefPtr<ListView> listView;
    RefPtr<Widget> itemWidget;
    Size listSize;
    Size itemSize;
    float rowMargin = 0;
    float columnMargin = 0;
    bool automaticColumns = true;
    int columnCount = 0;
};
