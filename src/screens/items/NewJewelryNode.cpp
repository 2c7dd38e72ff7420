/*
 * Shows the sockets of one general and keeps them up to date. init binds the widgets of the layout
 * and then listens for kJewelryUpdateNotice; updateShow(heroId) sets the general, and the notice
 * later redraws that same one. No jewel is kept here: a redraw asks jewelSocketOf again, so the
 * model must be changed before the notice is posted.
 */
#include "screens/items/NewJewelryNode.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "screens/items/NewAddJewelryLayer.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr float kEffectSide = 20;

// Puts the effect icons of a jewel into the places that the layout provides, in the order of its
// lines. Lines beyond the last place are not shown.
void updateSeidListShow(ListView* row, const JewelryPos& socket) {
    const std::vector<JewelLine> lines = jewelLinesOf(socket);
    size_t index = 0;
    for (Widget* place : row->getItems()) {
        // Clearing comes before the check below, and the loop runs on after the last line, so
        // places left over lose the icons of an earlier jewel.
        place->removeAllChildren();
        if (index == lines.size()) continue;
        Sprite* effect =
            addCentred(place, uiPicture(Fmt("img/Seid/%d.png", vxData->m_mSeid[lines[index++].seid]->img)));
        // Brings the icon to a width of 20: a picture 40 wide gets 0.5. The floor of 1 avoids a
        // division by zero.
        effect->setScale(kEffectSide / std::max(effect->getContentSize().width, 1.0f));
    }
    fitIconRow(row, static_cast<int>(index));
}

} // namespace

// The observer's lambda holds a bare this, so a notice after destruction would reach a dead node.
NewJewelryNode::~NewJewelryNode() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool NewJewelryNode::init() {
    Node* layoutRoot = LayoutLoader::createNode("NewJewelryNode.csb");
    if (!Node::init() || !layoutRoot) return false;
    uiAdd(this, layoutRoot, {}, kAtBottomLeft);
    Node* star = findChildNode("starBg", layoutRoot);
    for (int index = 0; index < kJewelSockets; ++index)
        if (!initSocket(findChildNode(Fmt("jewelry_%d", index), star), index)) return false;
    // Registered last, so a notice can't redraw sockets that are not bound yet.
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateShow(); }, kJewelryUpdateNotice);
    return true;
}

bool NewJewelryNode::initSocket(Node* widget, int index) {
    Socket& socket = socketWidgets[index];
    socket.add = findChildNode("add", widget);
    socket.iconNode = findChildNode("iconNode", widget);
    socket.seidList = dynamic_cast<ListView*>(findChildNode("seidList", widget));
    auto* touchNode = dynamic_cast<Widget*>(findChildNode("touchNode", widget));
    // A missing widget makes init fail, which lets updateJewelryShow use the pointers unchecked.
    if (!socket.add || !socket.iconNode || !socket.seidList || !touchNode) return false;
    touchNode->addClickEventListener([this, index](Ref*) { onClickAddJewelry(index); });
    return true;
}

void NewJewelryNode::updateShow(int heroId) {
    generalId = heroId;
    updateShow();
}

void NewJewelryNode::updateShow() {
    for (int index = 0; index < kJewelSockets; ++index) updateJewelryShow(index);
}

void NewJewelryNode::updateJewelryShow(int index) {
    const Socket& shown = socketWidgets[index];
    const JewelryPos socket = jewelSocketOf(generalId, index);
    // A goods id below 1 means an empty socket: it gets the add sign and no icon.
    shown.add->setVisible(socket.goodID < 1);
    shown.iconNode->removeAllChildren();
    if (socket.goodID >= 1) addCentred(shown.iconNode, itemSprite(socket.goodID));
    updateSeidListShow(shown.seidList, socket);
}

void NewJewelryNode::onClickAddJewelry(int socket) { openScreen(NewAddJewelryLayer::create(generalId, socket)); }
