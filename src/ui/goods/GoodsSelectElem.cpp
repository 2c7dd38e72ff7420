/*
 * Shows the state of one data set and writes the player's taps back into it. init gets the set and
 * the nodes, then draws; a tap on the icon opens the list of goods, and a tap on the touch area
 * flips isUsed. That flip is not drawn directly: it goes out as kTicketChanged, and the observer
 * from the constructor brings it back to updateShow.
 */
#include "ui/goods/GoodsSelectElem.h"

#include "core/ChessApplication.h"
#include "core/ChessFile.h"
#include "core/Texts.h"
#include "model/History.h"
#include "net/ITools.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/GoodsSelectTableLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kIconScale = 0.8f;

void prompt(const char* key) { toast(LL(key)); }

} // namespace

GoodsSelectElem::GoodsSelectElem()
    : selectedImagePath(getRespath("img_ui/treasure/frame_select1.png", 0, 1)),
      unselectedImagePath(getRespath("img_ui/treasure/frame_select0.png", 0, 1)) {
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateShow(); }, kTicketChanged);
}

// The observer's lambda holds a bare this, so it must go before the object does.
GoodsSelectElem::~GoodsSelectElem() { NotificationCenter::getInstance()->removeObserver(this, kTicketChanged); }

bool GoodsSelectElem::init(DataSetType type) {
    if (!Node::init()) return false;
    dataSetType = type;
    dataSet = dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->generateDataSet(type));
    dataReady = dataSet != nullptr;
    initCsbNodeAndAction("GoodsSelectElem.csb");
    Node* itemNode = nullptr;
    Widget* touch = nullptr;
    if (!assignUINode(itemNode, "itemNode") || !assignUINode(selectImg, "selectImg") ||
        !assignUINode(numText, "text_num") || !assignUINode(touch, "touch"))
        return false;
    itemIcon = GoodsElemSprite::create(0, 0, kIconScale, false);
    itemIcon->setCallback([this](Ref*) { openChoice(); });
    itemNode->addChild(itemIcon);
    addBtnEvent(touch, ButtonClickEffect::NONE, [this] { onClickSelect(); });
    updateShow();
    return true;
}

void GoodsSelectElem::updateShow() {
    // The observer exists from the constructor on, so a notice can arrive before init is done. The
    // icon is made after the other nodes were found, so once it is there they are too.
    if (!itemIcon) return;
    if (dataSet) dataSet->verifyData();
    const int ticket = dataSet ? dataSet->getSelectGoodId() : 0;
    selectImg->loadTexture(dataSet && dataSet->isUsed ? selectedImagePath : unselectedImagePath);
    itemIcon->updateSprite(ticket, 1, 0);
    // With three owned this reads "3/1": the number owned against the one that is needed.
    numText->setString(ticket > 0 ? Fmt("%d/%d", history->getConsumeNum(ticket), 1) : LL("noticketyet"));
}

void GoodsSelectElem::resetShow() {
    if (dataSet) dataSet->updateDataSet();
    updateShow();
}

void GoodsSelectElem::onClickSelect() {
    if (!dataReady) return;
    if (!dataSet->getSelectGoodId()) return prompt("myxzdyq");
    dataSet->isUsed = !dataSet->isUsed;
    NotificationCenter::getInstance()->postNotification(kTicketChanged, this);
}

void GoodsSelectElem::openChoice() {
    if (!dataReady) return;
    if (dataSet->getGoodsList().empty()) return prompt("mykydyq");
    Layer* choice = GoodsSelectTableLayer::create(dataSetType);
    if (choice) ChessApplication::getInstance()->AddFunctionLayer(choice);
}
