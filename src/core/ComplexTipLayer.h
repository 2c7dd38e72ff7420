#pragma once

#include "core/ComplexTipNodeData.h"
#include "core/YxLayer.h"

// A question with what it costs: rows of text, of gold and of items, in a list that
// scrolls when they are many. The confirm button tells the opener, both close the dialog.
// Usually made through ITools.
class ComplexTipLayer : public YxLayer {
public:
    static ComplexTipNodeData creatData(NodeType type, std::string text, int fontSize, int amount, int goodsId);
    static ComplexTipLayer* create(std::list<ComplexTipNodeData> rows, EventDelegate* delegate);
    // The row's text with its gold or item below.
    static ComplexTipLayer* create(ComplexTipNodeData row, EventDelegate* delegate);
    const char* className() const override { return "ComplexTipLayer"; }

    using YxLayer::init;
    bool init(std::list<ComplexTipNodeData> rows, EventDelegate* delegate);
    bool init(const ComplexTipNodeData& row, EventDelegate* delegate);

private:
    bool initDialog(EventDelegate* opener);
    // Returns the item's height.
    float add(Widget* item);
    // Null for a row that shows nothing.
    Widget* getNodeByNodeType(const ComplexTipNodeData& row);
    Widget* initStringNode(const ComplexTipNodeData& row);
    Widget* initGoldNode(const ComplexTipNodeData& row);
    Widget* initItemNode(const ComplexTipNodeData& row);
    void confirm();

    Weak<EventDelegate> delegate;
    ListView* showList = nullptr;
};
