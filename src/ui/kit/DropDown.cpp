/*
 * Builds the parts of a drop-down list: the button that opens it, the panel below and the cells
 * for its rows. The button carries two complete faces, one for each state, and setOpen shows one
 * of them. All parts take their measures from kDropDownRow and the same corner distances, so that
 * they line up.
 */
#include "ui/kit/DropDown.h"

#include "ui/kit/Kit.h"

namespace {

constexpr const char *kClosedGround = "img_ui/event/_0030_cont11.png", *kOpenGround = "img_ui/event/_0031_cont10.png";
// One less than the row's height leaves a thin gap between neighbouring rows.
constexpr Size kGround{kDropDownRow.width, kDropDownRow.height - 1};
constexpr float kMostHeight = 370, kFromRight = 6, kFromTop = 60;

Node* addRowGround(Node* parent, const char* picture) {
    auto* ground = Scale9Sprite::create(getRespath(picture, 0, 1), {10, 10, 250, 30});
    ground->setContentSize(kGround);
    return uiAdd(parent, ground, {}, kAtBottomLeft);
}

Label* addFace(Node* toggle, const char* picture, const TextLook& look, bool pointsUp) {
    Node* face = addRowGround(toggle, picture);
    // The arrow is turned over by a negative scale, so one picture serves both directions.
    addPicture(face, "img_ui/shilian/arrow1.png", {kGround.width - 20, kGround.height / 2})
        ->setScaleY(pointsUp ? -1 : 1);
    return addLabel(face, "", look, middleOf(face));
}

} // namespace

DropDownToggle::DropDownToggle(Node* background, std::function<void()> onTap) {
    const Size size = background->getContentSize();
    // The button has no picture, so its size must be given for it to be tapped; the faces are laid
    // on it afterwards.
    Node* toggle = addButton(background, "toggle", {.size = kGround, .press = Press::none, .anchor = kAtTopRight},
                             {size.width - kFromRight, size.height - kFromTop}, std::move(onTap));
    closedLabel =
        addFace(toggle, kClosedGround, {.size = 20, .color = {134, 139, 151}, .outline = Color4B(0, 0, 0, 150)}, false);
    // Both faces are visible at first and overlap until setOpen has been called.
    openLabel = addFace(toggle, kOpenGround, {.size = 20, .color = {244, 235, 199}, .outline = Color4B::BLACK}, true);
}

void DropDownToggle::setText(const std::string& text) const {
    // Both labels get the text, so opening and closing needs no new one. A toggle made without a
    // background has no labels and can't take this call.
    for (Label* label : labels()) label->setString(text);
}

void DropDownToggle::setOpen(bool open) const {
    // A label's parent is its face, so this hides the ground and the arrow along with the text.
    openLabel->getParent()->setVisible(open);
    closedLabel->getParent()->setVisible(!open);
}

Node* addDropDownPanel(Node* background, int rows) {
    const Size size = background->getContentSize();
    auto* panel = Scale9Sprite::create(getRespath("img_ui/recharge/fuli/pannel_2.png", 0, 1), {10, 10, 350, 160});
    // Five rows make a panel 150 high; thirteen would need 390 and are cut to 370, so the rest
    // must be scrolled to.
    panel->setContentSize({kDropDownRow.width, std::min(kDropDownRow.height * static_cast<float>(rows), kMostHeight)});
    // The panel's top lies one row below the button's top, 90 under the background's upper edge,
    // just clear of the button that is 29 high.
    return uiAdd(background, panel, {size.width - kFromRight, size.height - kFromTop - kDropDownRow.height},
                 kAtTopRight);
}

bool DropDownCell::init() {
    if (!ListCell::init()) return false;
    Node* ground = addRowGround(this, kClosedGround);
    nameLabel = addLabel(ground, "", {.size = 20, .outline = Color4B(0, 0, 0, 150)}, middleOf(ground));
    // Added after the ground and the name, the highlight is drawn over both.
    highlight = addRowGround(this, "img_ui/shilian/shilianSelected.png");
    star = addPicture(this, "img_ui/event/need_star.png", {20, 15});
    star->setName("doneSp");
    return true;
}

void DropDownCell::showRow(const std::string& name, bool isReached, bool isDone) {
    nameLabel->setString(name);
    // The name is bright once the row is reached and dark before; the star is independent of that.
    nameLabel->setTextColor(isReached ? Color4B(240, 240, 240, 255) : Color4B(80, 80, 80, 255));
    star->setVisible(isDone);
}
