/*
 * Draws three check boxes in a row and keeps the ticked kinds in a list, ordered by when they were
 * ticked. That list alone decides what is ticked: the marks on the boxes are redrawn from it after
 * each change. The prices come in through reset, which also unticks all, so a new price never
 * stands beside an old choice.
 */
#include "screens/treasure_making/ExclusionBar.h"

#include "ui/kit/Kit.h"

namespace {

constexpr size_t kMostTicked = 2;
constexpr float kFirstX = 20, kStep = 187;
constexpr Color3B kCaptionColour{220, 155, 94}, kPriceColour{229, 229, 229};

} // namespace

bool ExclusionBar::init() {
    if (!Node::init()) return false;
    setContentSize(addPicture(this, "img_ui/treasure/new/1/pic_1.png", {}, kAtBottomLeft)->getContentSize());
    addBox(kWeapons, "wuqi");
    addBox(kArmour, "fangju");
    addBox(kAssists, "fuzhu");
    showTicks();
    return true;
}

void ExclusionBar::addBox(Filter filter, const char* kindKey) {
    // The kinds count from 1, so the boxes begin at x 20, 207 and 394.
    const float x = kFirstX + kStep * (filter - kWeapons);
    addLabel(this, Fmt("%s%s", LL("paichu"), LL(kindKey)),
             {.size = 16, .color = kCaptionColour, .anchor = kAtBottomLeft}, {x, 32});
    addPicture(this, "img_ui/event/_0004_icon_gold.png", {x, 18}, kAtLeft);
    Label* price = addLabel(this, "", {.color = kPriceColour, .anchor = kAtLeft}, {x + 30, 18});
    price->setName(Fmt("filtergoldLab%d", filter));
    const ButtonLook look{.picture = "img_ui/treasure/new/1/cont_5.png", .press = Press::none, .anchor = kAtLeft};
    PictureButton* box = addButton(this, Fmt("filterItem%d", filter), look, {x + 122, middleOf(this).y},
                                   [this, filter] { clickFilterMenu(filter); });
    boxes[filter] = {addCentred(box, uiPicture("img_ui/treasure/new/1/icon_4.png")), price};
}

void ExclusionBar::reset(int goldPrice) {
    ticked.clear();
    for (const auto& [filter, box] : boxes) box.price->setString(std::to_string(goldPrice));
    showTicks();
}

void ExclusionBar::clickFilterMenu(Filter filter) {
    // A kind that was ticked is taken out by erase; only when nothing was removed is it added at
    // the end. With weapons and then armour ticked, a tap on assists makes three, the front goes,
    // and armour and assists remain.
    if (std::erase(ticked, filter) == 0) ticked.push_back(filter);
    if (ticked.size() > kMostTicked) ticked.erase(ticked.begin());
    showTicks();
}

bool ExclusionBar::isTicked(Filter filter) const { return std::count(ticked.begin(), ticked.end(), filter) > 0; }

void ExclusionBar::showTicks() {
    for (const auto& [filter, box] : boxes) box.tick->setVisible(isTicked(filter));
}
