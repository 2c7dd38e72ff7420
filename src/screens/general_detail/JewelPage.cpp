/*
 * Shows a general's jewels through a socket node, or through an overview of five elements once
 * initJewelShow has swapped it in. refresh feeds both, and a tap on an element opens the layer for
 * its lines.
 */
#include "screens/general_detail/JewelPage.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "model/HistoryActor.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_detail/AddJewelSeidLayer.h"
#include "screens/general_detail/FiveElementOverview.h"
#include "screens/items/NewJewelryNode.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kSocketsPlace{294, 0};

} // namespace

bool JewelPage::init() {
    sockets = NewJewelryNode::create();
    if (!DetailPage::init() || !sockets) return false;
    setName("jewelPage");
    uiAdd(this, sockets, kSocketsPlace, kAtBottomLeft);
    return true;
}

void JewelPage::refresh() {
    sockets->updateShow(shown().actorId);
    // Null until initJewelShow has run.
    if (overview) overview->updateJewelShow(shown().actorId);
}

void JewelPage::initJewelShow() {
    sockets->setVisible(false);
    overview = FiveElementOverview::create(getContentSize(), [this](int element) { openElement(element); });
    addChild(overview);
    // Has to follow the assignment of overview, or the new node would stay unfilled.
    refresh();
}

void JewelPage::openElement(int element) {
    // A locked general's elements ignore taps.
    if (shown().isLocked()) return;
    PlayEffect(kClickSound);
    openScreen(AddJewelSeidLayer::create(element, general().actorId, &screen));
}
