/*
 * Shows three battle figures for each general as numbered bars in a scrolling list. initDataList()
 * has to run before anything is drawn, because it fills the row order and the column maxima that
 * the rows and bars are built from. The panel comes next, as headings, rows and the close button
 * all hang on it.
 */
#include "ui/generals/ActorListHurtLayer.h"

#include "battle/records/ActorBattleGainData.h"
#include "core/ChessSound.h"
#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kTitleColor{247, 218, 129};
constexpr Color3B kHeadingColor{164, 202, 250};
constexpr float kRowHeight = 80;
constexpr float kViewHeight = 265;
constexpr float kGeneralX = 67;

// What is counted of each general, and where it stands.
struct Column {
    // The key into a general's values and also the number in the bar's picture name: kind 2 is
    // drawn with bar2.png.
    int kind;
    const char* heading;
    // Shared by the heading and the bars below it.
    float x;
};
// The kind that also decides the order of the rows.
constexpr int kDealt = 1;
constexpr Column kColumns[] = {{kDealt, "shtj1", 200}, {2, "shtj2", 376}, {3, "shtj3", 550}};

} // namespace

bool ActorListHurtLayer::init() {
    if (!YxLayer::init()) return false;
    initDataList();
    addChild(LayerColor::create(kGuideVeil));
    panel = addPicture(this, "img_ui/jingjichang/frame_8.png", uiScreenCentre());
    addHeadings();
    addRows();
    addCloseButton();
    closeOnTapOutside(this, panel);
    return true;
}

void ActorListHurtLayer::initDataList() {
    gainList = history->battleStats->getActorGainList();
    rowOrder.clear();
    columnMax.clear();
    std::vector<int> generals;
    for (auto& [actorIndex, values] : gainList) {
        // A general without design data gets no row, and his values don't count towards the maxima
        // that scale the bars of the others.
        if (!vxData->m_mDicHero[actorIndex]) continue;
        generals.push_back(actorIndex);
        // Both maps create a missing entry as 0, so a figure that was never recorded counts as 0
        // and no maximum falls below 0.
        for (const Column& column : kColumns)
            columnMax[column.kind] = std::max(columnMax[column.kind], values[column.kind]);
    }
    // Exchange sort by the dealt value, largest first; each pass over i leaves the largest of the
    // rest at place a. Values of 30, 90, 60 become 90, 30, 60 after the first pass and 90, 60, 30
    // after the second.
    for (size_t a = 0; a < generals.size(); ++a)
        for (size_t i = a + 1; i < generals.size(); ++i)
            if (gainList[generals[a]][kDealt] < gainList[generals[i]][kDealt]) std::swap(generals[a], generals[i]);
    // The size is read before the entry goes in, so the rows are numbered 0, 1, 2 without gaps,
    // and walking the map runs from the top row down.
    for (const int actorIndex : generals) rowOrder.emplace(static_cast<int>(rowOrder.size()), actorIndex);
}

void ActorListHurtLayer::addHeadings() {
    const Size size = panel->getContentSize();
    Label* title = addLabel(panel, LL("shtj"), {.size = 24}, Vec2(size.width / 2, size.height - 25));
    title->setLetterSpacing(2);
    title->setTextColor(Color4B(kTitleColor));
    title->enableOutline(Color4B::BLACK, 1);

    const auto heading = [&](const char* key, float x) {
        addLabel(panel, LL(key), {.size = 16, .color = kHeadingColor, .anchor = kAtTop}, Vec2(x, size.height - 58));
    };
    heading("wujiang", kGeneralX);
    for (const Column& column : kColumns) heading(column.heading, column.x);

    // The rectangle marks the part of the picture that stretches; the border around it keeps its
    // thickness when the ground takes its new size.
    auto* ground = Scale9Sprite::create(getRespath("img_ui/bg/bg32.png", 0, 1), Rect(10, 10, 680, 230));
    ground->setContentSize(size.width - 40, 270);
    uiAdd(panel, ground, Vec2(size.width / 2, size.height - 82), kAtTop);
}

void ActorListHurtLayer::addRows() {
    const float width = panel->getContentSize().width;
    const float height = kRowHeight * static_cast<float>(gainList.size());
    Layer* container = Layer::create();
    container->setContentSize(width, height);
    ScrollView* view = ScrollView::create(Size(width, kViewHeight), container);
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setDelegate(this);
    view->setPosition(Vec2(0, 20));
    // The offset is that of the container's lower edge, so this starts the list at its top. Five
    // generals make a container 400 high and an offset of 265 - 400 = -135; two make 160 and 105,
    // which hangs the short list from the upper edge.
    view->setContentOffset(Vec2(0, kViewHeight - height));
    panel->addChild(view);

    // Rows are placed by their lower edge, from the top down: in a container 400 high the first
    // stands at 320, the next at 240.
    float y = height - kRowHeight;
    for (const auto& [row, actorIndex] : rowOrder) {
        addRow(container, actorIndex, y, row + 1 == static_cast<int>(rowOrder.size()));
        y -= kRowHeight;
    }
}

void ActorListHurtLayer::addRow(Node* container, int actorIndex, float y, bool last) {
    // The battle data counts generals from 0, the face sprite is given a number counted from 1.
    SmallFaceSprite* face =
        uiAdd(container, SmallFaceSprite::create(actorIndex + 1, 2, false), Vec2(kGeneralX, y + 44));
    addLabel(face, vxData->m_mDicHero[actorIndex]->name, {.size = 12, .anchor = kAtTop},
             Vec2(face->getContentSize().width / 2, -2));
    for (const Column& column : kColumns)
        addBar(container, column.kind, gainList[actorIndex][column.kind], column.x, y);
    Sprite* line = addPicture(container, "img_ui/actor_info/line2.png", Vec2(container->getContentSize().width / 2, y));
    line->setScaleX(2.2f);
    // The line separates a row from the next one, so the last row hides it.
    line->setVisible(!last);
}

void ActorListHurtLayer::addBar(Node* container, int kind, int value, float x, float y) {
    Sprite* ground = addPicture(container, "img_ui/bar/bar_bg1.png", Vec2(x, y + 30));
    const Size size = ground->getContentSize();
    // Held at its left end, so that scaling lets the bar grow to the right.
    Sprite* bar = addPicture(ground, Fmt("img_ui/bar/bar%d.png", kind), Vec2(2, size.height / 2), kAtLeft);
    const int largest = columnMax[kind];
    // Each bar is measured against the largest value of its own column: with a maximum of 200, a
    // value of 50 fills a quarter. If the whole column is 0 the bar is empty, which also avoids
    // dividing by zero.
    bar->setScaleX(largest > 0 ? static_cast<float>(value) / static_cast<float>(largest) : 0);
    addLabel(ground, IntToString(value), {.size = 14, .color = kTitleColor, .anchor = kAtBottom},
             Vec2(size.width / 2, size.height + 3));
    addPicture(container, "img_ui/event/_0018_line3.png", Vec2(x - 85, y + 40))->setScaleY(2);
}

void ActorListHurtLayer::addCloseButton() {
    const Size size = panel->getContentSize();
    const ButtonLook cross{.picture = kCross, .press = Press::tint, .anchor = kAtTopRight, .sound = kCloseSound};
    addButton(panel, "close", cross, {size.width - 8, size.height - 8}, [this] { removeFromParent(); });
}
