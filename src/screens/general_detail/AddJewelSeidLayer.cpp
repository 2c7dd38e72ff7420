#include "screens/general_detail/AddJewelSeidLayer.h"

#include "core/ChessApplication.h"
#include "core/Texts.h"
#include "screens/general_detail/ShowJewelSeidLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr float kRowStep = 53;

} // namespace

bool AddJewelSeidLayer::init(int element, int actor, EventDelegate* listener) {
    if (!YxLayer::init()) return false;
    elementIndex = element;
    actorId = actor;
    opener = listener;
    addChild(LayerColor::create(kVeil));
    Sprite* bg = addPicture(this, "img_ui/actor_info/zhubao/pannel_1.png", uiScreenCentre());
    bg->setName("Bg");
    addPicture(bg, "img_ui/actor_info/zhubao/text_9.png", {middleOf(bg).x, bg->getContentSize().height - 22}, kAtTop);
    for (int line = 0; line < kJewelLines; ++line) addRow(bg, line);
    closeOnTapOutside(this, bg);
    updateShow();
    return true;
}

void AddJewelSeidLayer::addRow(Node* bg, int line) {
    const float top = bg->getContentSize().height - kRowStep * line;
    bars[line].build(bg, {20, top - 113}, 16);
    const ButtonLook look{.picture = "img_ui/city_battle/btn_4_1.png",
                          .caption = LL("xiangqian"),
                          .text = {.color = {254, 254, 254}, .outline = Color4B(32, 117, 158, 255)},
                          .captionShift = {3, 0},
                          .anchor = kAtTopLeft};
    PictureButton* button = addButton(bg, Fmt("button%d", line), look, {238, top - 98}, [this, line] {
        openScreen(ShowJewelSeidLayer::create(elementIndex, line, actorId, this));
    });
    button->getCaption()->setLetterSpacing(6);
}

void AddJewelSeidLayer::updateShow() {
    for (int line = 0; line < kJewelLines; ++line) bars[line].show(jewelGainOf(actorId + 1, elementIndex, line));
}

void AddJewelSeidLayer::updateState() {
    updateShow();
    if (EventDelegate* listener = opener) listener->updateShow(0);
}
