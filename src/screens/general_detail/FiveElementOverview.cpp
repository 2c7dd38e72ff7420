/*
 * Draws a ring of element buttons with small attribute marks above them, and a box of attribute
 * totals. init builds the nodes and leaves the totals blank and the marks on a placeholder
 * picture; updateJewelShow has to be called to fill them, and again after a change of general or
 * jewels. Taps go to the callback with the element's index.
 */
#include "screens/general_detail/FiveElementOverview.h"

#include "core/Texts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kRingCentre{137, 137};
// Offsets from the ring's centre, by element index: the first at the top, the rest
// counter-clockwise.
constexpr Vec2 kElementPlaces[kJewelSockets] = {{0, 95}, {-109, 26}, {-70, -94}, {70, -94}, {109, 26}};
// The first line's mark for an element with no offset: 25 left of the ring's centre and 44 above
// it.
constexpr Vec2 kFirstMark{112, 181};
constexpr float kMarkStep = 25;
constexpr int kTotalsARow = 3;

} // namespace

bool FiveElementOverview::init(const Size& panel, const std::function<void(int)>& onElement) {
    if (!Node::init()) return false;
    addTotals(panel);
    Sprite* ring = addPicture(this, "img_ui/actor_info/zhubao/pic_3.png", {506, panel.height - 221});
    for (int element = 0; element < kJewelSockets; ++element) addElement(ring, element, onElement);
    return true;
}

void FiveElementOverview::addTotals(const Size& panel) {
    Sprite* box = addPicture(this, "img_ui/actor_info/zhubao/frame_2.png", {panel.width - 4, 4}, kAtBottomRight);
    const float top = box->getContentSize().height;
    addLabel(box, LL("jichusxjc"), {.size = 16, .color = {208, 173, 97}, .anchor = kAtTopLeft}, {10, top - 8});
    for (int type = 0; type < kJewelAttributes; ++type) {
        // Fills rows of three from the top left: type 4 falls in column 1 of row 1, at x 160 and y
        // top - 66.
        const Vec2 place(18 + 142 * (type % kTotalsARow), top - 38 - 28 * (type / kTotalsARow));
        Sprite* icon = addJewelAttribute(box, type, {.size = 16, .outline = Color4B::BLACK}, place, kAtTopLeft);
        const TextLook look{.size = 14, .color = kAttributeGainColor, .outline = Color4B::BLACK, .anchor = kAtRight};
        totals[type] = addLabel(icon, "", look, {icon->getContentSize().width + 84, middleOf(icon).y});
        totals[type]->setName(Fmt("addNum%d", type));
    }
}

void FiveElementOverview::addElement(Node* ring, int element, const std::function<void(int)>& onElement) {
    const ButtonLook look{.picture = Fmt("img_ui/actor_info/zhubao/frame_1_%d.png", element + 1),
                          .pressedScale = 0.98f,
                          .sound = kSilent};
    addButton(ring, Fmt("element%d", element), look, kRingCentre + kElementPlaces[element],
              [onElement, element] { onElement(element); });
    for (int line = 0; line < kJewelLines; ++line) {
        Sprite* mark = addPicture(ring, "img_ui/actor_info/zhubao/frame_3.png",
                                  kFirstMark + kElementPlaces[element] + Vec2(kMarkStep * line, 0));
        lineIcons[element][line] = addCentred(mark, uiPicture(jewelAttributeIcon(0)));
        lineIcons[element][line]->setName(Fmt("type%d_%d", element, line));
    }
}

void FiveElementOverview::updateJewelShow(int heroId) {
    // Starts from zero at every call, so repeated refreshes do not add up. Gains of 5 and 7 of the
    // same type show as +12, and a type without a gain shows +0.
    int sums[kJewelAttributes] = {};
    for (int element = 0; element < kJewelSockets; ++element)
        for (int line = 0; line < kJewelLines; ++line) {
            const JewelGain gain = jewelGainOf(heroId, element, line);
            lineIcons[element][line]->setVisible(gain.type != kNoAttribute);
            // kNoAttribute stands for no gain on this line and must not be used as an index into
            // sums.
            if (gain.type == kNoAttribute) continue;
            uiSetPicture(lineIcons[element][line], jewelAttributeIcon(gain.type));
            sums[gain.type] += gain.amount;
        }
    for (int type = 0; type < kJewelAttributes; ++type) totals[type]->setString(Fmt("+%d", sums[type]));
}
