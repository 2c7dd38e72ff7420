/*
 * Builds the whole dialog in init(), hidden buttons included, and lets the opener adjust it
 * afterwards. Labels and buttons are children of bgSprite, which addFrame() has to create first,
 * so their places are measured in the frame. Each button starts out with a callback that only
 * removes the dialog, and a setter can replace it. The setters work on nodes that init() made, so
 * they need a dialog that has been through it.
 */
#include "ui/dialogs/DJPopLayer.h"

#include "core/Texts.h"
#include "net/ServerTool.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kWordSpacing = 10;
constexpr float kTextMargin = 40;
constexpr float kButtonsY = 47;
constexpr float kButtonShift = 130;
constexpr float kButtonShiftOfThree = 170;
constexpr Color3B kNoteColor{223, 210, 139};

} // namespace

DJPopLayer* DJPopLayer::create() { return createRef<DJPopLayer>(); }

bool DJPopLayer::init() {
    if (!YxLayer::init()) return false;
    addFrame();
    const Size size = bgSprite->getContentSize();
    const float middle = size.width / 2;
    titleLabel = addLabel(bgSprite, LL("tishi"), {.size = 22}, {middle, size.height - 40});
    titleLabel->setLetterSpacing(15);
    contentLabel = addLabel(bgSprite, LL("sfjxzdqxzsb"), {.size = 18}, {middle, size.height / 2 + 44});
    // Longer lines wrap with 40 left free at either side: a frame 500 wide gives 420 to the text.
    contentLabel->setMaxLineWidth(size.width - 2 * kTextMargin); // some texts come from the server
    addCloseButton();

    cancelItem = addWordButton("cancel", kBrownButton, LL("cancel"), middle - kButtonShift);
    confirmItem = addWordButton("sure", kBronzeButton, LL("confirm"), middle + kButtonShift);
    uploadItem =
        addClosingButton("upload", {.picture = kBrownButton, .caption = LL("shangchuancundang"), .text = {.size = 20}},
                         {middle, kButtonsY});
    // It has its place between the other two, but they stand closer together until
    // setUploadFileMenu() shows it and moves them apart.
    uploadItem->setVisible(false);
    return true;
}

void DJPopLayer::addFrame() {
    addChild(LayerColor::create(kDialogVeil));
    bgSprite = addCentred(this, uiPicture("img_ui/actor_info/bg51.png"));
    // Passes the frame's opacity on to its children, so that fading the frame fades texts and
    // buttons with it.
    bgSprite->setCascadeOpacityEnabled(true);
}

PictureButton* DJPopLayer::addClosingButton(const char* name, ButtonLook look, const Vec2& place) {
    // The look is a copy, so this silences the button whatever the caller has put there and leaves
    // the caller's own look alone.
    look.sound = kSilent;
    return addButton(bgSprite, name, look, place, [this] { removeFromParent(); });
}

// Spacing follows the last letter too, so the word moves by half of it.
PictureButton* DJPopLayer::addWordButton(const char* name, const char* picture, const char* word, float x) {
    PictureButton* button = addClosingButton(
        name, {.picture = picture, .caption = word, .text = {.size = 20}, .captionShift = {kWordSpacing / 2, 0}},
        {x, kButtonsY});
    button->getCaption()->setLetterSpacing(kWordSpacing);
    return button;
}

void DJPopLayer::addCloseButton() {
    const Size size = bgSprite->getContentSize();
    closeItem =
        addClosingButton("close", {.picture = "img_ui/button/button9.png"}, {size.width - 43, size.height - 43});
    closeItem->setVisible(false);
}

void DJPopLayer::setTitle(std::string text) { contentLabel->setString(text); }

void DJPopLayer::setTitle(std::string text, std::string note) {
    // Must come first, as the note's place depends on the height of the new text. For one 40 high
    // the note goes 45 below the body's position and 10 to the right. The note is a new label on
    // each call, while the body is reused.
    contentLabel->setString(text);
    const Vec2 below(10, -5 - contentLabel->getContentSize().height);
    addLabel(bgSprite, note, {.size = 18, .color = kNoteColor}, contentLabel->getPosition() + below);
}

void DJPopLayer::setTitleColor(std::string text, Color3B color, int kerning) {
    titleLabel->setString(text);
    titleLabel->setTextColor(Color4B(color));
    titleLabel->setLetterSpacing(static_cast<float>(kerning));
}

void DJPopLayer::setTitleSize(int width) {
    // The fixed width wraps the text and is also the box in which its lines are centred.
    contentLabel->setWidth(static_cast<float>(width));
    contentLabel->setHorizontalAlignment(TextHAlignment::CENTER);
}

void DJPopLayer::setCancelTxt(std::string text) { cancelItem->setCaption(text); }

void DJPopLayer::setConfirmlTxt(std::string text) { confirmItem->setCaption(text); }

void DJPopLayer::setConfirmVisible() {
    // Cancel is only hidden and keeps its place and callback. Confirm moves to the middle, which
    // is the upload button's place too, and a later setUploadFileMenu() may move it away again.
    cancelItem->setVisible(false);
    confirmItem->setPositionX(bgSprite->getContentSize().width / 2);
}

void DJPopLayer::setUploadFileMenu(bool show) {
    // Without the authority the call changes nothing, so the two buttons keep their places.
    if (!ServerTool::getInstance()->getUploadAuthority()) return;
    uploadItem->setVisible(show);
    const float middle = bgSprite->getContentSize().width / 2;
    // Three buttons need more room. With the middle at 300, cancel and confirm stand at 170 and
    // 430, and at 130 and 470 once upload is shown between them. Passing false puts them back.
    const float shift = show ? kButtonShiftOfThree : kButtonShift;
    cancelItem->setPositionX(middle - shift);
    confirmItem->setPositionX(middle + shift);
}

void DJPopLayer::setCancelCallBack(Callback callback) { cancelItem->setCallback(std::move(callback)); }
void DJPopLayer::setConfirmCallBack(Callback callback) { confirmItem->setCallback(std::move(callback)); }
void DJPopLayer::setUploadFileCallBack(Callback callback) { uploadItem->setCallback(std::move(callback)); }
