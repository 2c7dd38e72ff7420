/*
 * Shows the special events as rows on the left and the details of the selected one on the right.
 * The index of a row ties everything together: it picks the entry of kEvents, the text in tipTexts
 * and the row in events. Touching a row moves the selection and refreshes the right side; the
 * button there hands the selected view to the delegate, which does the actual switching.
 */
#include "screens/county/SpecialEventLayer.h"

#include "screens/county/CountyMaps.h"
#include "ui/kit/Kit.h"

namespace {

// The order here is the order of the rows and must match that of tipTexts in init.
constexpr struct {
    const char *picture, *title, *info;
    CountyView view;
} kEvents[] = {
    {"img_ui/event/pic1.png", "img_ui/event/text5.png", "img_ui/event/text_zhou.png", kWeekView},
    {"img_ui/event/pic2.png", "img_ui/event/text4.png", "img_ui/event/text_yinqian.png", kDailyView},
    {"img_ui/event/pic3.png", "img_ui/event/text3.png", "img_ui/event/text_junshi.png", kEndlessView},
};

constexpr float kTextSize = 14;
// Upper edges of the rows: 434, 310 and 186.
constexpr float kFirstRowTop = 434, kRowStep = 124;

} // namespace

bool SpecialEventLayer::init(EventDelegate* map, int weekOpen, int kind4Count) {
    if (!YxLayer::init()) return false;
    delegate = map;
    // Has to be filled before the rows and the right side are built, as both read it. The first
    // two texts carry the counts that were passed in; the endless event has none.
    tipTexts = {Fmt("%s%d%s", LL("jrktz"), weekOpen, LL("ci")), Fmt("%s%d%s", LL("jrktz"), kind4Count, LL("geshijian")),
                LL("kwxztz")};
    bgSprite = addPicture(this, "img_ui/event/bg3.png", {}, kAtBottomLeft);
    for (int index = 0; index < std::ssize(kEvents); ++index) addRow(index);
    addRightSide();
    return true;
}

void SpecialEventLayer::addRow(int index) {
    Sprite* row = addPicture(bgSprite, "img_ui/event/bg6.png", {10, kFirstRowTop - kRowStep * index}, kAtTopLeft);
    row->setName(Fmt("event%d", index));
    addPicture(row, kEvents[index].picture, {4, middleOf(row).y}, kAtLeft);
    addPicture(row, kEvents[index].title, {300, 87});
    addLabel(row, tipTexts[index], {.size = kTextSize}, {300, 52});
    Sprite* frame = addPicture(row, "img_ui/event/select_bg1.png", middleOf(row));
    frame->setVisible(index == selectedEvent);
    // Rows are added in rising order, so a row's index is also its place in events, which
    // onTouchBegan relies on.
    events.push_back({index, row, frame});
}

void SpecialEventLayer::addRightSide() {
    // Anchored by its left corner at the right edge of bgSprite, so it continues the background
    // instead of covering it. It starts with entry 0, in step with the initial selectedEvent.
    Sprite* side = addPicture(bgSprite, "img_ui/event/bg7.png", {bgSprite->getContentSize().width, 0}, kAtBottomLeft);
    const float middle = middleOf(side).x;
    infoPicture = addPicture(side, kEvents[0].info, {middle, 366}, kAtTop);
    titlePicture = addPicture(side, kEvents[0].title, {15, 474}, kAtTopLeft);
    titlePicture->setScale(0.8f);
    tipLabel = addLabel(side, tipTexts[0], {.size = kTextSize, .anchor = kAtTopLeft}, {15, 434});
    addButton(side, "go", {.picture = kRedButton, .captionPicture = "img_ui/event/text1.png"}, {middle, 38},
              [this] { clickDispatchMenu(); });
}

bool SpecialEventLayer::onTouchBegan(Touch* touch, Event*) {
    // While hidden it declines the touch. When visible it claims even those that miss all rows.
    if (!isVisible()) return false;
    const auto touched = std::ranges::find_if(events, [&](const auto& row) { return isTouched(row.bgSp, touch); });
    if (touched == events.end()) return true;
    PlayEffect(kClickSound);
    // The old frame goes before selectedEvent changes, since that is the only record of which one
    // it was. Touching the selected row again hides its frame and shows it once more.
    events[selectedEvent].selectSp->setVisible(false);
    selectedEvent = touched->index;
    touched->selectSp->setVisible(true);
    updateRightShow();
    return true;
}

void SpecialEventLayer::updateRightShow() {
    uiSetPicture(infoPicture, kEvents[selectedEvent].info);
    uiSetPicture(titlePicture, kEvents[selectedEvent].title);
    tipLabel->setString(tipTexts[selectedEvent]);
}

void SpecialEventLayer::clickDispatchMenu() {
    if (delegate) delegate->RunFunction(kEvents[selectedEvent].view);
}
