/*
 * One confirmation dialog whose PopType decides everything: which buttons show, what the panel
 * says and whom the answer reaches. init builds the panel, then the buttons, then the content,
 * which moves or hides those buttons. The sure button goes through answer(), which turns the type
 * into a call on the opener, a repeated request or a reply to a waiting script. The opener is held
 * weakly and checked before use. Both answers end by removing the dialog.
 */
#include "ui/dialogs/PopLayer.h"

#include "core/Chess.h"
#include "core/ChessSound.h"
#include "core/Screen.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "data/TurnUrlList.h"
#include "model/History.h"
#include "net/ITools.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kTitleBelowTop = 42;
constexpr float kButtonsY = 47;
constexpr float kButtonShift = 70;
constexpr float kTextY = 132;
constexpr float kFontSize = 18;
constexpr float kTextMargin = 30;
constexpr Color4B kPriceColor{0, 255, 255, 255};

// The question of a script waits in the kernel of the screen that runs it.
void answerScript() {
    // Anything other than the story, including a missing history, counts as the battle screen.
    const bool story = history && history->activeScreenId == kStoryScreen;
    const Screen* asking = Chess::getInstance()->getScreenByID(story ? kStoryScreen : kBattleScreen);
    if (asking) asking->chess->askAnswer = 1;
}

// Cuts off fractions so that the labels of the price line start at whole coordinates.
float whole(float value) { return std::trunc(value); }

} // namespace

PopLayer* PopLayer::create(PopType type, EventDelegate* delegate, int price, int reserved) {
    return createRef<PopLayer>(type, delegate, price, reserved);
}

bool PopLayer::init(PopType type, EventDelegate* opener, int price, int) {
    if (!YxLayer::init()) return false;
    popType = type;
    delegate = opener;
    addChild(LayerColor::create(kDialogVeil));
    bgSprite = addCentred(this, uiPicture("img_ui/actor_info/bg51.png"));
    // Lets the texts and buttons fade together with the panel.
    bgSprite->setCascadeOpacityEnabled(true);
    addPicture(bgSprite, "img_ui/text/text40.png",
               {middleOf(bgSprite).x, bgSprite->getContentSize().height - kTitleBelowTop});
    // The buttons must come first: addContent moves and hides them according to the type.
    addButtons();
    addContent(price);
    return true;
}

void PopLayer::addButtons() {
    const float middle = bgSprite->getContentSize().width / 2;
    ButtonLook look{.picture = kBrownButton, .pressedPicture = kBronzeButton, .press = Press::none};
    // This replaces the whole look, so the text size and sound are set afterwards to hold for both
    // variants.
    if (popType == PopType::retry) look = {.picture = "img_ui/actor_info/menu_btn29.png", .press = Press::tint};
    look.text.size = 20;
    look.sound = kSilent; // the handlers click: openers call them too

    cancelButton =
        addButton(bgSprite, "cancel", look, {middle - kButtonShift, kButtonsY}, [this] { cancelMenu(nullptr); });
    addCentred(cancelButton, uiPicture("img_ui/text/text13.png"));
    sureButton = addButton(bgSprite, "sure", look, {middle + kButtonShift, kButtonsY}, [this] { sureMenu(nullptr); });
    addCentred(sureButton, uiPicture("img_ui/text/text32.png"));
    shopButton = addButton(bgSprite, "shop", look, {middle, kButtonsY}, [this] { goShoppingMenu(nullptr); });
    shopButton->setCaption(LL("qianwanggw"));
    // Stays hidden until the opener asks for it with setShoppingMenuVisibal.
    shopButton->setVisible(false);
}

// Sets up the panel for each type. Types that leave messageLabel null have a fixed text or are
// filled by the opener, and setTitle does nothing for them.
void PopLayer::addContent(int price) {
    const Size size = bgSprite->getContentSize();
    const float middle = size.width / 2;
    switch (popType) {
    case PopType::filledRunOrClose:
    case PopType::filledRunSecond:
    case PopType::filledRunFirst:
        cancelButton->setPosition(124, 49);
        sureButton->setPosition(275, 49);
        return askInFilledFrame();
    case PopType::filledRun12:
    case PopType::filledRun13:
    case PopType::filledRun14:
    case PopType::filledConfirm: return askInFilledFrame();
    case PopType::filledNotice: confirmAlone(49); return askInFilledFrame();
    case PopType::shopRefresh: return addPriceLine("shoprefresh1", price, "shoprefresh2");
    case PopType::tavernRefresh: return addPriceLine("pubrefresh1", price, "pubrefresh2");
    case PopType::signLate: return addPriceLine("resignnotice1", price, "resignnotice2");
    case PopType::notice:
        // A notice has no buttons at all; its text arrives later through setTitle.
        cancelButton->setVisible(false);
        sureButton->setVisible(false);
        messageLabel = addText("", {middle, size.height / 2}, kFontSize);
        messageLabel->setTextColor(Color4B::YELLOW);
        return;
    case PopType::retry:
        confirmAlone(56);
        messageLabel = addText(LL("httpreqagain"), {middle, 192}, kFontSize);
        return;
    case PopType::scriptQuestion: messageLabel = addText(LL("keyima"), {middle, kTextY}, kFontSize); return;
    case PopType::recast: addText(LL("recastconfirm"), {middle, kTextY}, kFontSize); return;
    case PopType::updateFailed:
        confirmAlone(kButtonsY);
        messageLabel = addText(LL("updatefailed"), {middle + 30, kTextY}, kFontSize);
        return;
    case PopType::textNotice:
        confirmAlone(kButtonsY);
        messageLabel = addText("", {middle + 30, kTextY}, kFontSize);
        return;
    case PopType::teamChanged:
        confirmAlone(49);
        addText(LL("bsghcytc"), {middle, kTextY}, 16);
        return;
    case PopType::jewelInside: {
        addText(LL("ishadstoneinfo1"), {middle, kTextY}, kFontSize);
        Label* second = addText(LL("ishadstoneinfo2"), {middle, kTextY}, kFontSize);
        // The second line hangs below the first by its own height plus 3: at a height of 20 its
        // centre is at 132 - 20 - 3 = 109.
        second->setPositionY(kTextY - second->getContentSize().height - 3);
        return;
    }
    }
}

void PopLayer::askInFilledFrame() {
    if (delegate) delegate->SetPopLayerElement(bgSprite);
}

// The cancel button is only hidden, so allowGivingUp can bring it back.
void PopLayer::confirmAlone(float y) {
    cancelButton->setVisible(false);
    sureButton->setPosition(bgSprite->getContentSize().width / 2, y);
}

Label* PopLayer::addText(const std::string& text, const Vec2& position, float fontSize) {
    return addLabel(bgSprite, text, {.size = fontSize}, position);
}

// "是否花费 50元宝 刷新商店？", centred as one line.
void PopLayer::addPriceLine(const char* before, int price, const char* after) {
    // Created without a place, because the start of the line depends on the widths of all three
    // labels.
    Label* const labels[] = {addText(LL(before), {}, kFontSize), addText(LF("refreshprice", price), {}, kFontSize),
                             addText(LL(after), {}, kFontSize)};
    labels[1]->setTextColor(kPriceColor);
    float width = 0;
    for (const Label* label : labels) width += label->getContentSize().width;
    // Half the total width left of the panel's middle. With a panel of 400 and labels of 201.5 in
    // all, this is 200 - 100 = 100; a first label 60.5 wide then puts the second at 160.
    float x = whole(bgSprite->getContentSize().width / 2 - whole(whole(width) / 2));
    for (Label* label : labels) {
        label->setAnchorPoint(0, 0.5f);
        label->setPosition(x, kTextY);
        x = whole(x + label->getContentSize().width);
    }
    ScaleToBg(bgSprite);
}

// Messages come from the server, as long as they like.
void PopLayer::setTitle(const char* text) {
    if (!messageLabel || !text) return;
    const float toEdge = bgSprite->getContentSize().width - messageLabel->getPositionX();
    // The line may reach equally far to both sides of the label, up to 30 short of the right edge.
    // In a panel 400 wide with the label at 230 that is 2 * (170 - 30) = 280.
    messageLabel->setMaxLineWidth(2 * (toEdge - kTextMargin));
    messageLabel->setHorizontalAlignment(TextHAlignment::CENTER);
    messageLabel->setString(text);
}

// Adds a way out to a dialog that has only its sure button. The pair is spread around where that
// button stands, so 200 becomes 130 and 270; call this once, while it is still alone in the
// middle.
void PopLayer::allowGivingUp(std::function<void()> giveUp) {
    onGiveUp = std::move(giveUp);
    const Vec2 middle = sureButton->getPosition();
    cancelButton->setVisible(true);
    cancelButton->setPosition(middle - Vec2(kButtonShift, 0));
    sureButton->setPosition(middle + Vec2(kButtonShift, 0));
}

void PopLayer::setShoppingMenuVisibal(bool visible) { shopButton->setVisible(visible); }

void PopLayer::sureMenu(Ref*) {
    // The opener may drop the dialog while it handles the answer; this reference keeps it alive
    // until the end.
    const RefPtr<Node> keep(this);
    PlayEffect(kClickSound);
    // Disabled before the answer goes out, so a second tap cannot send it twice.
    sureButton->setEnabled(false);
    answer();
    removeFromParent();
}

void PopLayer::answer() {
    EventDelegate* const opener = delegate.get();
    switch (popType) {
    // Repeats the request that requestTag names.
    case PopType::retry: return ITools::getInstance()->connectingAgain(requestTag);
    case PopType::scriptQuestion: return answerScript();
    case PopType::filledRunOrClose:
    case PopType::filledRunFirst:
        // These two types report plain 0, whereas the group below passes its own type number so
        // that one opener can tell several questions apart.
        if (opener) opener->RunFunction(0);
        return;
    case PopType::filledRunSecond:
    case PopType::filledRun12:
    case PopType::filledRun13:
    case PopType::filledRun14:
        if (opener) opener->RunFunction(static_cast<int>(popType));
        return;
    case PopType::shopRefresh:
    case PopType::tavernRefresh:
    case PopType::recast:
    case PopType::updateFailed:
    case PopType::signLate:
    case PopType::filledConfirm:
    case PopType::jewelInside:
        if (opener) opener->callBackConfirm();
        return;
    case PopType::teamChanged:
        if (opener) opener->ChildCloseLayer(static_cast<int>(popType));
        return;
    case PopType::notice:
    case PopType::filledNotice:
    // Nobody waits for an answer to a plain notice; sureMenu merely closes it.
    case PopType::textNotice: return;
    }
}

void PopLayer::cancelMenu(Ref*) { OnlyRemoveThis(); }

void PopLayer::OnlyRemoveThis() {
    const RefPtr<Node> keep(this);
    // Of all the types only this one tells its opener about a cancel, and it does so before the
    // give-up callback and the removal.
    if (popType == PopType::filledRunOrClose && delegate) delegate->ChildCloseLayer(0);
    if (onGiveUp) onGiveUp();
    PlayEffect(kClickSound);
    removeFromParent();
}

// Closes without calling the opener or the give-up callback, unlike OnlyRemoveThis.
void PopLayer::clickColseMenu(Ref*) {
    PlayEffect(kClickSound);
    removeFromParent();
}

void PopLayer::goShoppingMenu(Ref*) {
    PlayEffect(kClickSound);
    if (!turnUrlList || !funConst) return;
    const auto found = turnUrlList->urls.find(funConst->getChannelId());
    // The address is chosen by channel; a channel without an entry opens nothing. The dialog stays
    // open either way.
    if (found != turnUrlList->urls.end()) Application::openURL(found->second); // opens web pages only
}

void PopLayer::ScaleToBg(Sprite*) {
    // Starts from nothing and grows to full size within a tenth of a second.
    bgSprite->setScale(0);
    bgSprite->runAction(ScaleTo::create(0.1f, 1));
}
