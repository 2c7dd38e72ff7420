#include "ui/generals/ActorListHurtLayer.h"

#include "battle/records/ActorBattleGainData.h"
#include "core/ChessSound.h"
#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/kit/DialogParts.h"
#include "ui/kit/PictureButton.h"

namespace {

constexpr Color4B kTitleColor{247, 218, 129, 255};
constexpr Color4B kHeadingColor{164, 202, 250, 255};
constexpr float kRowHeight = 80;
constexpr float kViewHeight = 265;
constexpr float kGeneralX = 67;

// What is counted of each general, and where it stands.
struct Column {
    int kind;
    const char* heading;
    float x;
};
constexpr int kDealt = 1;
constexpr Column kColumns[] = {{kDealt, "shtj1", 200}, {2, "shtj2", 376}, {3, "shtj3", 550}};

} // namespace

bool ActorListHurtLayer::init() {
    if (!YxLayer::init()) return false;
    initDataList();
    addChild(LayerColor::create(kGuideVeil));
    panel = uiAdd(this, uiPicture("img_ui/jingjichang/frame_8.png"), uiScreenCentre());
    addHeadings();
    addRows();
    addCloseButton();
    return true;
}

void ActorListHurtLayer::initDataList() {
    gainList = history->battleStats->getActorGainList();
    rowOrder.clear();
    columnMax.clear();
    std::vector<int> generals;
    for (auto& [actorIndex, values] : gainList) {
        if (!vxData->m_mDicHero[actorIndex]) continue;
        generals.push_back(actorIndex);
        for (const Column& column : kColumns)
            columnMax[column.kind] = std::max(columnMax[column.kind], values[column.kind]);
    }
    for (size_t a = 0; a < generals.size(); ++a)
        for (size_t i = a + 1; i < generals.size(); ++i)
            if (gainList[generals[a]][kDealt] < gainList[generals[i]][kDealt]) std::swap(generals[a], generals[i]);
    for (const int actorIndex : generals) rowOrder.emplace(static_cast<int>(rowOrder.size()), actorIndex);
}

void ActorListHurtLayer::addHeadings() {
    const Size size = panel->getContentSize();
    Label* title = uiAdd(panel, uiLabel(LL("shtj"), 24), Vec2(size.width / 2, size.height - 25));
    title->setLetterSpacing(2);
    title->setTextColor(kTitleColor);
    title->enableOutline(Color4B::BLACK, 1);

    const auto heading = [&](const char* key, float x) {
        uiAdd(panel, uiLabel(LL(key), 16), Vec2(x, size.height - 58), {0.5f, 1})->setTextColor(kHeadingColor);
    };
    heading("wujiang", kGeneralX);
    for (const Column& column : kColumns) heading(column.heading, column.x);

    auto* ground = Scale9Sprite::create(getRespath("img_ui/bg/bg32.png", 0, 1), Rect(10, 10, 680, 230));
    ground->setContentSize(size.width - 40, 270);
    uiAdd(panel, ground, Vec2(size.width / 2, size.height - 82), {0.5f, 1});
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
    view->setContentOffset(Vec2(0, kViewHeight - height));
    panel->addChild(view);

    float y = height - kRowHeight;
    for (const auto& [row, actorIndex] : rowOrder) {
        addRow(container, actorIndex, y, row + 1 == static_cast<int>(rowOrder.size()));
        y -= kRowHeight;
    }
}

void ActorListHurtLayer::addRow(Node* container, int actorIndex, float y, bool last) {
    SmallFaceSprite* face =
        uiAdd(container, SmallFaceSprite::create(actorIndex + 1, 2, false), Vec2(kGeneralX, y + 44));
    uiAdd(face, uiLabel(vxData->m_mDicHero[actorIndex]->name, 12), Vec2(face->getContentSize().width / 2, -2),
          {0.5f, 1});
    for (const Column& column : kColumns)
        addBar(container, column.kind, gainList[actorIndex][column.kind], column.x, y);
    Sprite* line =
        uiAdd(container, uiPicture("img_ui/actor_info/line2.png"), Vec2(container->getContentSize().width / 2, y));
    line->setScaleX(2.2f);
    line->setVisible(!last);
}

void ActorListHurtLayer::addBar(Node* container, int kind, int value, float x, float y) {
    Sprite* ground = uiAdd(container, uiPicture("img_ui/bar/bar_bg1.png"), Vec2(x, y + 30));
    const Size size = ground->getContentSize();
    Sprite* bar = uiAdd(ground, uiPicture(Fmt("img_ui/bar/bar%d.png", kind)), Vec2(2, size.height / 2), {0, 0.5f});
    const int largest = columnMax[kind];
    bar->setScaleX(largest > 0 ? static_cast<float>(value) / static_cast<float>(largest) : 0);
    uiAdd(ground, uiLabel(IntToString(value), 14), Vec2(size.width / 2, size.height + 3), {0.5f, 0})
        ->setTextColor(kTitleColor);
    uiAdd(container, uiPicture("img_ui/event/_0018_line3.png"), Vec2(x - 85, y + 40))->setScaleY(2);
}

void ActorListHurtLayer::addCloseButton() {
    const Size size = panel->getContentSize();
    uiAddMenu(panel, uiTintingButton("img_ui/actor_info/0_0003_icon_close.png", [this](Ref*) { close(); }),
              {size.width - 8, size.height - 8}, {1, 1});
}

void ActorListHurtLayer::close() {
    PlayEffect(kCloseSound);
    removeFromParent();
}

bool ActorListHurtLayer::onTouchBegan(Touch* touch, Event*) {
    closeArmed = panel->isVisible() && !panel->getBoundingBox().containsPoint(convertTouchToNodeSpace(touch));
    return true;
}

void ActorListHurtLayer::onTouchMoved(Touch* touch, Event*) {

    if (isDragged(touch)) closeArmed = false;
}

void ActorListHurtLayer::onTouchEnded(Touch*, Event*) {
    if (std::exchange(closeArmed, false)) close();
}
