#include "screens/login/NoticeLayer.h"

#include "core/ChessSound.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "ui/kit/UiParts.h"

namespace {

constexpr float kWindowHeight = 335;
constexpr float kTextLeft = 64, kTextWidth = 405, kLineHeight = 25;

} // namespace

bool NoticeLayer::init() {
    if (!Layer::init()) return false;
    initControl();
    return true;
}

void NoticeLayer::initControl() {
    const NoticeData notice = vxData->m_pNotice ? *vxData->m_pNotice : NoticeData();
    const Vec2 centre = uiScreenCentre();
    addChild(LayerColor::create(Color4B(0, 0, 0, 100)));
    Sprite* board = uiAdd(this, uiPicture("img_ui/bg/bg14.png"), centre);
    uiAdd(this, uiLabel(notice.title, 20), centre + Vec2(0, 190))->setColor(Color3B::YELLOW);

    const std::string cross = "img_ui/button/button6.png";
    auto* close =
        MenuItemSprite::create(uiPicture(cross), uiPicture(cross), [this](Ref* item) { callBackClose(item); });
    close->setPosition(centre + Vec2(220, 200));
    addChild(Menu::create(close));
    addText(board, notice.content);
}

void NoticeLayer::addText(Sprite* board, const std::string& content) {
    const float width = board->getContentSize().width;
    Label* text = uiLabel(content, 16, kTextWidth);
    text->setLineHeight(kLineHeight);
    const float height = std::trunc(text->getContentSize().height);
    Layer* page = Layer::create();
    page->setContentSize(width, height);
    uiAdd(page, text, {kTextLeft, 0}, {0, 0});

    ScrollView* window = ScrollView::create({width, kWindowHeight}, page);
    window->setDirection(ScrollView::Direction::VERTICAL);
    uiAdd(board, window, {0, 50}, {0, 0});
    window->setContentOffset({0, kWindowHeight - height}); // the first line on top
}

void NoticeLayer::callBackClose(Ref*) {
    PlayEffect(kCloseSound);
    removeFromParent();
}
