/*
 * Darkens the screen and lays a board on it with a title, a close button and a text that scrolls
 * up and down. initControl() takes the notice once and passes its content to addText(), which
 * makes a page as high as the text and shows it through a window of fixed height.
 */
#include "screens/login/NoticeLayer.h"

#include "core/ChessSound.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "ui/kit/Kit.h"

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
    // A copy is taken, so later changes don't reach the board. When there is no notice, an empty
    // one stands in and the board still opens.
    const NoticeData notice = vxData->m_pNotice ? *vxData->m_pNotice : NoticeData();
    const Vec2 centre = uiScreenCentre();
    addChild(LayerColor::create(Color4B(0, 0, 0, 100)));
    Sprite* board = addPicture(this, "img_ui/bg/bg14.png", centre);
    addLabel(this, notice.title, {.size = 20, .color = Color3B::YELLOW}, centre + Vec2(0, 190));

    addButton(this, "close", {.picture = "img_ui/button/button6.png", .press = Press::none, .sound = kCloseSound},
              centre + Vec2(220, 200), [this] { callBackClose(); });
    addText(board, notice.content);
}

void NoticeLayer::addText(Sprite* board, const std::string& content) {
    const float width = board->getContentSize().width;
    Label* text = makeLabel(content, {.size = 16, .width = kTextWidth});
    text->setLineHeight(kLineHeight);
    // A whole number here keeps the offset below whole too.
    const float height = std::trunc(text->getContentSize().height);
    Layer* page = Layer::create();
    page->setContentSize(width, height);
    uiAdd(page, text, {kTextLeft, 0}, kAtBottomLeft);

    ScrollView* window = ScrollView::create({width, kWindowHeight}, page);
    window->setDirection(ScrollView::Direction::VERTICAL);
    uiAdd(board, window, {0, 50}, kAtBottomLeft);
    // The offset is that of the page's lower edge. A text 500 high gets 335 - 500 = -165 and a
    // short one of 200 gets 135; in both cases its upper edge is at 335.
    window->setContentOffset({0, kWindowHeight - height}); // the first line on top
}

void NoticeLayer::callBackClose() { removeFromParent(); }
