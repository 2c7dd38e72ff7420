// What the dialog shows beside a plain text: coloured texts, items, sweep tickets.
#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "net/ITools.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/goods/TicketPanel.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kNeededAndOwned = 5133; // its amount reads "2/7"
constexpr Color3B kTextColor{240, 240, 240};
constexpr Color3B kCountColor{225, 225, 166};
constexpr Color3B kSweepCountColor{249, 249, 161};
constexpr Color3B kSweepHeaderColor{255, 133, 0};
constexpr Color3B kGoodsCountColor{254, 254, 254};
constexpr Color4B kGoodsCountEdge{34, 34, 34, 255};
constexpr Size kGoodsView{380, 80};
// The view is 380 wide, so exactly five icons of 76 fit before the row has to be scrolled.
constexpr float kGoodsStep = 76;
constexpr int kTenThousand = 10000;

std::string iconName(int index) { return Fmt("goodSp%d", index); }

// Only counts above 10000 are shortened, and the division drops the rest: 10000 stays "10000",
// while 25000 becomes "2" followed by the cnwan text.
std::string countText(int count) {
    return count > kTenThousand ? Fmt("%d%s", count / kTenThousand, LL("cnwan")) : std::to_string(count);
}

} // namespace

DJPopLayer* DJPopLayer::create(int count) { return createRef<DJPopLayer>(count); }

bool DJPopLayer::init(int count) {
    if (!YxLayer::init()) return false;
    addFrame();
    const Size size = bgSprite->getContentSize();
    const float middle = size.width / 2;
    addPicture(bgSprite, "img_ui/event/paiqian/text_2.png", {middle, size.height - 30}, kAtTop);
    // The sentence is built from three runs so that the count in the middle can have its own
    // colour. The closing text is formatted with the count as well.
    RichText* text = uiAdd(bgSprite, uiRichText(500, TextHAlignment::CENTER), {middle, size.height / 2 + 60});
    addRuns(text, {LL("yijianpaiqiantxt1"), std::to_string(count), LF("yijianpaiqiantxt2", count)},
            {kTextColor, kCountColor, kTextColor}, {20, 20, 20});
    Sprite* ticket = uiAdd(bgSprite, history->getGoodsSprite(kSweepTicket), {352, 203});
    ticket->setScale(0.6f);
    addTicketPanel(bgSprite, ticketsOwnedText());
    addCloseButton();

    cancelItem = addClosingButton(
        "cancel", {.picture = kBrownButton, .captionPicture = "img_ui/event/paiqian/text_3_1.png"}, {middle - 130, 55});
    confirmItem = addClosingButton(
        "sure", {.picture = kBronzeButton, .captionPicture = "img_ui/event/paiqian/text_3_2.png"}, {middle + 130, 55});
    return true;
}

// Joins the three lists by index into one line of differently styled runs. The shortest list sets
// the number of runs, so three texts with two colours show two texts, and an empty list shows
// nothing. The index serves as both the tag and the place of a run.
void DJPopLayer::addRuns(RichText* text, const std::vector<std::string>& texts, const std::vector<Color3B>& colors,
                         const std::vector<int>& sizes) {
    const size_t count = std::min({texts.size(), colors.size(), sizes.size()});
    for (size_t i = 0; i < count; ++i) {
        const int index = static_cast<int>(i);
        text->insertElement(
            RichElementText::create(index, colors[i], 255, texts[i], uiFont(), static_cast<float>(sizes[i])), index);
    }
}

void DJPopLayer::setRichTxt(std::vector<std::string> texts, std::vector<Color3B> colors, std::vector<int> sizes,
                            int width) {
    // The rich text takes the place of the plain label, which is hidden but stays in the panel.
    contentLabel->setVisible(false);
    RichText* text = uiRichText(static_cast<float>(width), TextHAlignment::CENTER);
    uiAdd(bgSprite, text, middleOf(bgSprite) + Vec2(0, 50));
    addRuns(text, texts, colors, sizes);
}

void DJPopLayer::addGoodImg(std::string text, int goodsId, int amount) {
    setTitle(text);
    const Vec2 middle = middleOf(bgSprite);
    contentLabel->setPositionY(middle.y + 50);
    Sprite* plate = addPicture(bgSprite, "img_ui/actor_info/cont12.png", middle);
    Sprite* picture = ITools::getInstance()->getSpriteWithPath(itemPicture(goodsId));
    uiAdd(bgSprite, picture, middle + Vec2(-50, 0))->setScale(0.5f);
    // For this one item the amount is set against what history reports: an amount of 2 with a
    // consume number of 7 reads "2/7". Other items show the bare amount.
    const std::string shown =
        goodsId == kNeededAndOwned ? Fmt("%d/%d", amount, history->getConsumeNum(goodsId)) : std::to_string(amount);
    addLabel(plate, shown, {.size = 18}, middleOf(plate) + Vec2(10, 0));
}

// Header and text go to two different setters. The ticket count is a label of its own so that it
// can be coloured apart from the sentence.
void DJPopLayer::addSweepImg(std::string text, std::string header, int count) {
    setTitleColor(header, kSweepHeaderColor, 2);
    setTitle(text);
    contentLabel->setTextColor(Color4B(kTextColor));
    contentLabel->setPositionY(bgSprite->getContentSize().height / 2 + 50);
    // The number is a child of contentLabel, so 120 counts from that label's own left edge and the
    // number moves along with it. It is added after setTitle because its height is taken from the
    // label's middle.
    addLabel(contentLabel, std::to_string(count), {.size = 20, .color = kSweepCountColor},
             {120, middleOf(contentLabel).y});
    addTicketPanel(bgSprite, ticketsOwnedText());
}

void DJPopLayer::addGoodsListView(std::string text, std::map<int, int> goods) {
    // Kept in a member because pressGoods needs the number of icons long after this call. The map
    // is sorted by item id, which fixes the order of the icons from left to right.
    goodsList = std::move(goods);
    setTitle(text);
    contentLabel->setPosition(middleOf(bgSprite) + Vec2(0, 50));
    Node* row = Layer::create();
    ScrollView* view = ScrollView::create(kGoodsView, row);
    view->setDirection(ScrollView::Direction::HORIZONTAL);
    view->setPosition(100, 100);
    bgSprite->addChild(view);
    // pressGoods looks the view up under this name, so the name has to be the same in both places.
    namedNodes["scrollView"] = view;
    int index = 0;
    for (const auto& [goodsId, count] : goodsList) addGoodsIcon(row, index++, goodsId, count);
    // index now equals the number of icons: seven give a width of 532, which scrolls in the 380
    // wide view, and three give 228, which fits.
    view->setContentSize(Size(kGoodsStep * static_cast<float>(index), 40));
    listenToGoods(row);
}

// Places one icon by its index, so number 3 starts at 228, and registers it under iconName(index).
// The touch code finds icons by that name, so the indices must run from 0 without gaps.
void DJPopLayer::addGoodsIcon(Node* row, int index, int goodsId, int count) {
    GoodsElemSprite* icon = GoodsElemSprite::create(goodsId, 1, 1, false);
    uiAdd(row, icon, {kGoodsStep * static_cast<float>(index), 40}, kAtLeft);
    icon->updateSprite(goodsId, 1, 0);
    icon->closeTouchFun(); // the row tells drags from taps
    namedNodes[iconName(index)] = icon;
    // A single item carries no number.
    if (count <= 1) return;
    addLabel(icon, countText(count),
             {.size = 12, .color = kGoodsCountColor, .outline = kGoodsCountEdge, .anchor = kAtBottom},
             {middleOf(icon).x, 2});
}

// A tap on an icon tells about the item, a drag moves the row.
void DJPopLayer::listenToGoods(Node* row) {
    TouchListenerOneByOne* listener = TouchListenerOneByOne::create();
    listener->onTouchBegan = [this](Touch* touch, Event*) {
        pressGoods(touch);
        // A one-by-one listener gets the later moves and the end of a touch only if it claims the
        // beginning, so this holds even when no icon was hit.
        return true;
    };
    listener->onTouchMoved = [this](Touch* touch, Event*) {
        // Once the touch counts as a drag the choice is dropped for good; coming back to the icon
        // does not restore it.
        if (isDragged(touch)) touchedGoods = -1;
    };
    listener->onTouchEnded = [this](Touch*, Event*) {
        if (touchedGoods < 0) return;
        // The cast relies on addGoodsIcon storing nothing but GoodsElemSprite under these names.
        static_cast<GoodsElemSprite*>(namedNodes[iconName(touchedGoods)])->addGoodsInfoLayer();
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, row);
}

// Sets touchedGoods to the index of the icon under the finger, or leaves it at -1. It needs the
// view and icons that addGoodsListView registers.
void DJPopLayer::pressGoods(const Touch* touch) {
    touchedGoods = -1;
    const auto* view = static_cast<ScrollView*>(namedNodes["scrollView"]);
    // Icons scrolled out of the window still have a position and could be hit there, so a touch
    // outside the visible part is turned away first.
    if (!Rect({}, view->getViewSize()).containsPoint(view->convertTouchToNodeSpace(touch))) return;
    for (int i = 0; i < static_cast<int>(goodsList.size()); ++i) {
        if (!isTouched(namedNodes[iconName(i)], touch)) continue;
        touchedGoods = i;
        return;
    }
}
