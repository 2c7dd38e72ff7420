#pragma once

#include "core/VxListViewStyle.h"
#include "core/VxNodeHelper.h"

// A scrolling grid that keeps only the rows around what is seen and fills them anew as
// it scrolls. VxScrollView adds the records.
class VxGridView : public ScrollWidget, public VxNodeHelper {
public:
    bool init() override;

protected:
    VxGridView(const VxListViewStyle& style, int count) : style(style), count(count) {}
    Node* helpedNode() override { return this; }
    virtual void fill(Widget* item, int index) = 0;

private:
    void initElemShow();
    // How many rows are kept.
    int getMaxRowNum() const;
    void updateShow();
    // Moves the window by a row when the view has left its middle.
    void checkInnerPos();
    ListView* rowAt(int slot);
    void fillRow(ListView* row, int start, int end);
    Widget* itemAt(ListView* row, int column);

    VxListViewStyle style;
    int count;
    int firstRow = 0;
    int totalRows = 0;
    RefPtr<ListView> rowTemplate;
    RefPtr<Widget> itemTemplate;
};
