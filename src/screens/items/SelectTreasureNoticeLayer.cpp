/*
 * Builds the question panel for one chosen treasure and, on a yes, passes its goods id to the
 * opener before it takes down the chooser and itself. Opener and chooser are held weakly, so each
 * is checked before use.
 */
#include "screens/items/SelectTreasureNoticeLayer.h"

#include "screens/items/ChestSlots.h"
#include "screens/items/SelectTreasureLayer.h"
#include "ui/goods/ItemIconParts.h"

bool SelectTreasureNoticeLayer::init(EventDelegate* delegate, int chosenId, SelectTreasureLayer* dialog) {
    const GoodsItem* item = vxData->m_mGoodsItem[chosenId];
    if (!item || !YxLayer::init()) return false;
    opener = delegate;
    goodsId = chosenId;
    chooser = dialog;
    initShow(*item);
    return true;
}

void SelectTreasureNoticeLayer::initShow(const GoodsItem& item) {
    Sprite* panel = addChestPanel(this);
    const float middle = middleOf(panel).x;
    addPicture(panel, "img_ui/text/text80.png", {middle, 288});
    addLabel(panel, Fmt("%s?", LL("querenxuanzegaibaowuma")), {.size = 20}, {middle, 238});
    Sprite* frame = addPicture(panel, plainIconFrame(IconSize::LARGE).rim, {middle, 177});
    addCentred(frame, itemSprite(goodsId));
    showStars(addPicture(frame, starPicture(1), {middleOf(frame).x, 11}), item);
    addLabel(panel, item.name, {.size = 16}, {middle, 125});
    addChestButtons(panel, this, false, [this] { callBackConfirm(); });
}

void SelectTreasureNoticeLayer::callBackConfirm() {
    // The opener's callback or the removals could release this layer; the local reference keeps
    // its members valid until the function ends.
    const RefPtr<Node> keep(this);
    if (opener) opener->connectingCallBack(goodsId);
    if (chooser) chooser->removeFromParent();
    removeFromParent();
}
