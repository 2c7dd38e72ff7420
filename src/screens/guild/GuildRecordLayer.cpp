/*
 * Turns the server's three lists of tributes into one scrolling column of rows. loadRecordData
 * flattens the days into tributes, and initControl then builds the frame, sizes the content by the
 * number of records and lets addRow draw each one. The screen sends no request of its own: all it
 * shows comes from the result given to init.
 */
#include "screens/guild/GuildRecordLayer.h"

#include "ui/kit/Kit.h"
#include "ui/kit/ListLayer.h"

namespace {

constexpr float kViewHeight = 328, kRowHeight = 42;
constexpr float kTimeX = 61, kTextX = 381;

// Levels count from 1, so 1 reads the first grade and 3 the last. A level outside that range gives
// an empty text instead of reading past the array.
const char* gradeText(int level) {
    constexpr const char* kGrades[] = {"putong", "gaoji", "haohua"};
    return level >= 1 && level <= std::ssize(kGrades) ? LL(kGrades[level - 1]) : "";
}

} // namespace

bool GuildRecordLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    // The records must be in place first, as initControl takes the height of the content from
    // their number.
    loadRecordData(result);
    initControl();
    return true;
}

void GuildRecordLayer::loadRecordData(const Json::Value& result) {
    // The days are read from the oldest on. Rows are stacked upwards from y = 0, so the last
    // record read ends up at the top.
    for (const char* day : {"bfyday", "yesterday", "today"})
        for (const Json::Value& record : jsonMember(result, day))
            tributes.push_back({jsonText(record, "date"), jsonText(record, "nickname"), jsonInt(record, "level")});
}

void GuildRecordLayer::initControl() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/guild/member/frame_2.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/guild/tribute/text_4.png", {size.width / 2, size.height - 30});
    Sprite* header = addPicture(frame, "img_ui/guild/member/cont_3.png", {size.width / 2, size.height - 71});
    const TextLook heading{.color = {255, 255, 126}, .anchor = kAtLeft};
    addLabel(header, LL("shijian"), heading, {kTimeX - 1, middleOf(header).y});
    addLabel(header, LL("neirong"), heading, {kTextX - 1, middleOf(header).y});
    addButton(frame, "close", {.picture = kCross, .sound = kCloseSound}, {size.width - 30, size.height - 26},
              [this] { removeFromParent(); });

    const float height = kRowHeight * static_cast<float>(tributes.size());
    Node* content = Layer::create();
    content->setContentSize(Size(size.width, height));
    float y = 0;
    // std::exchange hands the row its own y and moves y on for the next: 0, 42, 84 and so on.
    for (const Tribute& tribute : tributes) addRow(content, tribute, std::exchange(y, y + kRowHeight));
    ScrollView* view = ScrollView::create({size.width, kViewHeight}, content);
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setPosition(0, 2);
    // Lines the top of the content up with the top of the view, so that the latest rows show
    // first. Ten rows are 420 high and start at 328 - 420 = -92; five are 210 high and start at
    // 118, which leaves the gap below them.
    view->setContentOffset({0, kViewHeight - height});
    frame->addChild(view);
    if (tributes.empty()) addLabel(frame, LL("noTributes"), {.color = kEmptyColor}, {size.width / 2, 170});
}

// y is the row's lower edge, where the dividing line goes; the text sits 20 above it, about the
// middle of the 42.
void GuildRecordLayer::addRow(Node* content, const Tribute& tribute, float y) {
    const TextLook look{.size = 16, .color = {240, 240, 240}, .anchor = kAtLeft};
    addLabel(content, tribute.date, look, {kTimeX, y + 20});
    addLabel(content, LF("jinxingongfeng", tribute.nickname, gradeText(tribute.level)), look, {kTextX, y + 20});
    addPicture(content, "img_ui/guild/member/line_1.png", {middleOf(content).x, y});
}
