#include "screens/login/AgeChildrenTableView.h"

namespace {

constexpr Size kViewSize{440, 360};

} // namespace

bool AgeChildrenTableView::init() {
    if (!Layer::init()) return false;
    text = AgeChildrenCell::create();
    addList(this, {.view = kViewSize, .cell = {kViewSize.width, text->getCellHeight()}});
    scrollOnlyIfLonger();
    return true;
}
