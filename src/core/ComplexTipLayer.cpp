/*
 * Builds a dialog whose list holds one item for each row that shows something. Both init methods
 * load the layout through initDialog, fill the list through add, which reports heights, and then
 * shrink the list if the rows need less than its designed height. Confirming calls the opener
 * before the dialog leaves its parent; cancelling just removes it.
 */
#include "core/ComplexTipLayer.h"

#include "core/ChessFile.h"
#include "data/ChessData.h"

namespace {

constexpr const char* kFont = "fonts/SourceHanSansCN-Regular.ttf";
constexpr float kTextWidth = 500;
constexpr float kSingleRowRoom = 2;

// A list item of that size with the node in its middle.
Layout* itemAround(Node* node, const Size& size) {
    Layout* item = Layout::create();
    item->setContentSize(size);
    node->setAnchorPoint(0.5f, 0.5f);
    node->setPosition(size.width / 2, size.height / 2);
    item->addChild(node);
    return item;
}

} // namespace

// The struct has goodsId before amount, the reverse of the parameters, so the order of the
// initializer matters.
ComplexTipNodeData ComplexTipLayer::creatData(NodeType type, std::string text, int fontSize, int amount, int goodsId) {
    return {type, std::move(text), fontSize, goodsId, amount};
}

ComplexTipLayer* ComplexTipLayer::create(std::list<ComplexTipNodeData> rows, EventDelegate* delegate) {
    return createRef<ComplexTipLayer>(std::move(rows), delegate);
}

ComplexTipLayer* ComplexTipLayer::create(ComplexTipNodeData row, EventDelegate* delegate) {
    return createRef<ComplexTipLayer>(row, delegate);
}

// Rows that give no item add neither height nor gap.
bool ComplexTipLayer::init(std::list<ComplexTipNodeData> rows, EventDelegate* opener) {
    if (!initDialog(opener)) return false;
    float height = 0;
    for (const ComplexTipNodeData& row : rows) height += add(getNodeByNodeType(row));
    const Size size = showList->getContentSize();
    // Three items have two gaps: heights of 30 with a margin of 10 make 90 + 20 = 110. The max
    // keeps an empty list from wrapping below zero.
    const auto gaps = static_cast<float>(std::max<size_t>(showList->getItems().size(), 1) - 1);
    // Higher contents leave the list at its designed size, and it scrolls.
    if (height <= size.height) showList->setContentSize(size.width, height + gaps * showList->getItemsMargin());
    return true;
}

bool ComplexTipLayer::init(const ComplexTipNodeData& row, EventDelegate* opener) {
    if (!initDialog(opener)) return false;
    float height = add(initStringNode(row));
    // A text row is already complete with the label above; a row of type NONE shows its text
    // alone.
    if (row.type != NodeType::TEXT) height += add(getNodeByNodeType(row));
    const Size size = showList->getContentSize();
    if (height <= size.height) showList->setContentSize(size.width, height + kSingleRowRoom);
    return true;
}

// Fails without the list, since both init methods use it right afterwards.
bool ComplexTipLayer::initDialog(EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    initCsbNodeAndAction("ComplexTipsNode.csb");
    Widget *confirmButton = nullptr, *cancelButton = nullptr;
    assignUINode(confirmButton, "btn_confirm");
    assignUINode(cancelButton, "btn_cancel");
    if (!assignUINode(showList, "showList")) return false;
    showList->setScrollBarEnabled(false);
    addBtnEvent(confirmButton, [this] { confirm(); });
    addBtnEvent(cancelButton, [this] { removeFromParent(); });
    return true;
}

void ComplexTipLayer::confirm() {
    // The opener's callback may itself remove the dialog; this reference keeps it alive until the
    // method ends.
    const RefPtr<Node> keep(this);
    if (delegate) delegate->callBackConfirm();
    removeFromParent();
}

// Null counts as height 0, so callers can pass on what getNodeByNodeType returns.
float ComplexTipLayer::add(Widget* item) {
    if (!item) return 0;
    showList->pushBackCustomItem(item);
    return item->getContentSize().height;
}

Widget* ComplexTipLayer::getNodeByNodeType(const ComplexTipNodeData& row) {
    switch (row.type) {
    case NodeType::GOLD: return initGoldNode(row);
    case NodeType::TEXT: return initStringNode(row);
    case NodeType::ITEM: return initItemNode(row);
    case NodeType::NONE: return nullptr;
    }
    return nullptr;
}

// The width limit must be set before the size is read, as the item takes the height of the wrapped
// text.
Widget* ComplexTipLayer::initStringNode(const ComplexTipNodeData& row) {
    Label* label = Label::createWithTTF(row.text, getRespath(kFont, 0, 1), static_cast<float>(row.fontSize));
    label->setMaxLineWidth(kTextWidth);
    label->setHorizontalAlignment(TextHAlignment::CENTER);
    return itemAround(label, label->getContentSize());
}

// The item takes its size from the first child of the loaded tree, hence the check that there is
// one.
Widget* ComplexTipLayer::initGoldNode(const ComplexTipNodeData& row) {
    Node* tree = LayoutLoader::createNode("GoldNode.csb");
    if (!tree || tree->getChildrenCount() == 0) return nullptr;
    if (auto* text = dynamic_cast<Text*>(findChildNode("Text_1", tree))) text->setString(std::to_string(row.amount));
    return itemAround(tree, tree->getChildren().front()->getContentSize());
}

// A gold row with its picture exchanged for that of the goods; the amount is filled in there.
Widget* ComplexTipLayer::initItemNode(const ComplexTipNodeData& row) {
    Widget* item = initGoldNode(row);
    auto* image = dynamic_cast<ImageView*>(findChildNode("Image_1", item));
    if (image) image->loadTexture(vxData->getItemImgTexture(row.goodsId));
    return item;
}
