/*
 * Holds one number and keeps the buttons, the slider and both labels agreed on it. The plus, the
 * minus and the slider go through setNum, which checks the range and redraws with showNum. confirm
 * posts the layer itself, so that an observer can read getElemIndex and getNum from it.
 */
#include "screens/treasure_making/NumSelectLayer.h"

#include "screens/treasure_making/ExpItemTableView.h"

bool NumSelectLayer::init(const ExpItemElem* elem, int useful) {
    if (!elem || !YxLayer::init()) return false;
    elemIndex = elem->getIndex();
    curNum = elem->getChosenCount();
    numLimit = std::min(elem->getOwnedCount(), useful);

    initCsbNodeAndAction("NumSelectNode.csb");
    Text* maxNumLabel = nullptr;
    Widget *plus = nullptr, *minus = nullptr, *cancelButton = nullptr, *confirmButton = nullptr;
    if (!assignUINode(maxNumLabel, "maxNum") || !assignUINode(nowNumLabel, "nowNum") ||
        !assignUINode(numTextLabel, "numText") || !assignUINode(numSlider, "Slider"))
        return false;
    if (assignUINode(plus, "plus")) addBtnEvent(plus, [this] { setNum(curNum + 1); });
    if (assignUINode(minus, "minus")) addBtnEvent(minus, [this] { setNum(curNum - 1); });
    if (assignUINode(cancelButton, "btn_cancel")) addBtnEvent(cancelButton, [this] { removeFromParent(); });
    if (assignUINode(confirmButton, "btn_confirm")) addBtnEvent(confirmButton, [this] { confirm(); });

    maxNumLabel->setString(std::to_string(numLimit));
    numSlider->setMaxPercent(numLimit);
    numSlider->addEventListener([this](Ref*, Slider::EventType) { setNum(numSlider->getPercent()); });
    showNum();
    return true;
}

void NumSelectLayer::setNum(int wanted) {
    // What is out of range is ignored, not clamped: at a limit of 5, plus asks for 6 and the
    // number stays 5.
    if (wanted < 0 || wanted > numLimit) return;
    curNum = wanted;
    showNum();
}

void NumSelectLayer::showNum() {
    nowNumLabel->setString(std::to_string(curNum));
    numTextLabel->setString(std::to_string(curNum));
    numSlider->setPercent(curNum);
}

void NumSelectLayer::confirm() {
    // Observers run inside postNotification and may remove this layer, so the reference keeps it
    // alive until the call returns.
    const RefPtr<Node> keep(this);
    NotificationCenter::getInstance()->postNotification(kFeedCountedNotice, this);
}
