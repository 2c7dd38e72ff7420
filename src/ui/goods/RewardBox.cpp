/*
 * Builds a darkened panel with a scrolling view on a given layer, then places icons in it one
 * after another. The layer's nodes own the view, so add may be called only while the panel exists.
 */
#include "ui/goods/RewardBox.h"

#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr Size kPanel{278, 186}, kView{236, 114};
constexpr int kColumns = 4;
constexpr float kCell = 60;

} // namespace

RewardBox::RewardBox(YxLayer* layer, float titleDrop, int rows) {
    layer->addChild(LayerColor::create(kVeil));
    Scale9Sprite* panel =
        Scale9Sprite::create(getRespath("img_ui/Defensive_war/pannel_2.png", 0, 1), Rect(60, 60, 660, 350));
    panel->setContentSize(kPanel);
    uiAdd(layer, panel, uiScreenCentre());
    closeOnTapOutside(layer, panel);
    addLabel(panel, LL("jiangliliebiao"), {.size = 20, .color = {212, 184, 131}, .anchor = kAtTop},
             {kPanel.width / 2, kPanel.height - titleDrop});

    // The height is fixed here, so rows must cover all icons to come: five icons need two rows.
    // Three rows give 180, one row still fills the view's 114.
    const float height = std::max(kView.height, kCell * static_cast<float>(rows));
    view = ScrollView::create(kView);
    view->setName("scrollView");
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setContentSize({kView.width, height});
    // Starts at the top: 180 high content is moved by -66.
    view->setContentOffset({0, kView.height - height});
    uiAdd(panel, view, {21, 17}, kAtBottomLeft);
}

void RewardBox::add(Node* icon) {
    // Number 5 lands in column 1 of row 1, at x 61.
    const float column = static_cast<float>(count % kColumns), row = static_cast<float>(count / kColumns);
    icon->setName(Fmt("goodSp%d", count++));
    uiAdd(view, icon, {1 + kCell * column, view->getContentSize().height - kCell * row - 1}, kAtTopLeft);
}
