/*
 * Takes typing for whichever box has the keyboard and lays its text out behind a clipping window.
 * A tap leads to openKeyboard, which makes the box the shared focused one; the static typing calls
 * then reach it through getFocused, edit decoded characters and hand the result to change, which
 * stores it as UTF-8 and tells the delegate. Text, placeholder and caret are placed again by show
 * from the stored state, so code that alters this state calls it afterwards. closeKeyboard undoes
 * openKeyboard, whether a tap elsewhere, the return key, disabling or leaving the scene brings it
 * about.
 */
#include "engine/EditBox.h"

#include "engine/Director.h"
#include "engine/Encoding.h"
#include "engine/EventDispatcher.h"
#include "engine/Layer.h"
#include "engine/Renderer.h"

namespace engine {

namespace {

const float kPadding = 5;
const float kCaretWidth = 2;
const int kFirstListener = -1000; // hears a touch before all others
const char* const kPasswordSign = "●";

// Shows only what lies inside it.
class ClippingBox : public Node {
public:
    // The early return comes before the push, so each pushed rectangle is popped again. The clip
    // is given in the box's own coordinates with its full transform, and so moves along with the
    // box.
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) override {
        if (!isVisible()) return;
        renderer->pushClipRect(Rect({}, getContentSize()), parentTransform * getNodeToParentTransform());
        Node::visit(renderer, parentTransform, flags);
        renderer->popClip();
    }
};

} // namespace

// At most one box has the keyboard. The pointer owns nothing, which is why the destructor has to
// clear it.
EditBox* EditBox::focused = nullptr;

EditBox* EditBox::create(const Size& size, Scale9Sprite* background) { return createRef<EditBox>(size, background); }

EditBox* EditBox::create(const Size& size, const std::string& background) {
    return create(size, background.empty() ? Scale9Sprite::create() : Scale9Sprite::create(background));
}

// Null gives an empty background, and a zero size takes that of the background. All parts must
// exist before fitParts or show runs, as both use them unchecked.
bool EditBox::init(const Size& size, Scale9Sprite* picture) {
    if (!Widget::init()) return false;
    background = picture ? picture : Scale9Sprite::create();
    background->setAnchorPoint(Vec2());
    background->setPosition(Vec2());
    addOwnChild(background, -1);
    window = new ClippingBox();
    window->autorelease();
    addOwnChild(window, 0);
    label = Label::create();
    hint = Label::create();
    hint->setTextColor(Color4B::GRAY);
    caret = LayerColor::create(Color4B::WHITE, kCaretWidth, 1);
    caret->setVisible(false);
    for (Node* part : {static_cast<Node*>(label), static_cast<Node*>(hint), caret}) {
        part->setAnchorPoint(Vec2());
        window->addChild(part);
    }
    // The parts fade and take their colour with the box.
    window->setCascadeOpacityEnabled(true);
    window->setCascadeColorEnabled(true);
    ignoreContentAdaptWithSize(false);
    setContentSize(size == Size() ? background->getContentSize() : size);
    setTouchEnabled(true);
    return true;
}

// The listener's callback holds a bare this, so it must not stay registered once the box is gone.
EditBox::~EditBox() {
    if (focused == this) focused = nullptr;
    if (elsewhere) Director::getInstance()->getEventDispatcher()->removeListener(elsewhere);
}

Widget* EditBox::createCloned() const {
    auto* picture = background->getTexture()
                        ? Scale9Sprite::createWithTexture(background->getTexture(), background->getCapInsets())
                        : Scale9Sprite::create();
    return EditBox::create(getContentSize(), picture);
}

// The clone shares the delegate but not the typing: editing and composing are left alone, so
// copying a focused box doesn't move the keyboard.
void EditBox::copyFrom(const Widget* widget) {
    const auto* model = static_cast<const EditBox*>(widget);
    delegate = model->delegate;
    text = model->text;
    placeholder = model->placeholder;
    maxLength = model->maxLength;
    flag = model->flag;
    mode = model->mode;
    for (const auto& [from, to] : {std::pair(model->label, label), std::pair(model->hint, hint)}) {
        to->setFont(from->getFont());
        to->setFontSize(from->getFontSize());
        to->setTextColor(from->getTextColor());
        to->setHorizontalAlignment(from->getHorizontalAlignment());
    }
    Widget::copyFrom(model);
}

// --- content and look -------------------------------------------------------

void EditBox::setText(const std::string& value) {
    text = value;
    show();
}

void EditBox::setPlaceHolder(const std::string& value) {
    placeholder = value;
    show();
}

void EditBox::setFont(const std::string& font, float size) {
    label->setFont(font);
    setFontSize(size);
}

void EditBox::setFontSize(float size) {
    label->setFontSize(size);
    show();
}

void EditBox::setFontColor(const Color4B& color) { label->setTextColor(color); }

void EditBox::setPlaceholderFont(const std::string& font, float size) {
    hint->setFont(font);
    hint->setFontSize(size);
    show();
}

void EditBox::setPlaceholderFontColor(const Color4B& color) { hint->setTextColor(color); }

void EditBox::setMaxLength(int characters) { maxLength = std::max(characters, 0); }

void EditBox::setInputFlag(InputFlag value) {
    flag = value;
    show();
}

void EditBox::setTextHorizontalAlignment(TextHAlignment value) {
    label->setHorizontalAlignment(value);
    hint->setHorizontalAlignment(value);
    show();
}

void EditBox::fitParts() {
    background->setContentSize(getContentSize());
    window->setContentSize(getContentSize());
    show();
}

void EditBox::onLookChanged() {
    shadePart(background);
    shadePart(label);
    shadePart(hint);
}

// Puts the text into its box; while it is typed its end stays in sight.
void EditBox::show() {
    const Size& size = getContentSize();
    std::string shown = text + composing;
    // Counts characters rather than bytes, so a two-byte "é" gives one sign. Text still being
    // composed is masked too.
    if (flag == InputFlag::PASSWORD) {
        const size_t count = decodeUtf8(shown).size();
        shown.clear();
        for (size_t i = 0; i < count; ++i) shown += kPasswordSign;
    }
    const float room = std::max(size.width - 2 * kPadding, 1.0f);
    const bool lines = mode == InputMode::ANY;
    for (Label* part : {label, hint}) {
        part->setDimensions(lines ? room : 0, 0);
        part->setString(part == label ? shown : placeholder);
        const Size& taken = part->getContentSize();
        const float free = room - taken.width;
        const TextHAlignment h = part->getHorizontalAlignment();
        float x = h == TextHAlignment::LEFT ? 0 : h == TextHAlignment::CENTER ? free / 2 : free;
        // Text wider than the room is shifted left by the excess while typing. In a box 200 wide
        // the room is 190; a text of 230 gives free = -40, starts at -35 and ends at 195, just
        // inside the right padding. When not editing, it shows its beginning instead.
        if (free < 0) x = editing ? free : 0;
        float y = lines ? size.height - taken.height - kPadding : (size.height - taken.height) / 2;
        // Several lines hang from the top until they outgrow the box; then the bottom is held at
        // the padding so that the last line stays visible. With height 100 and text 130 high, y
        // would be -35 and becomes 5.
        if (lines && editing) y = std::max(y, kPadding);
        part->setPosition(kPadding + x, y);
    }
    hint->setVisible(shown.empty());
    placeCaret();
}

// Relies on the label having been placed already, so show calls it last. The caret follows the
// last letter; with no text it stands at the label's start, centred in height.
void EditBox::placeCaret() {
    const float height = label->getFontSize();
    const int count = label->getStringLength();
    Vec2 place(label->getPositionX(), (getContentSize().height - height) / 2);
    if (count > 0) {
        const Rect last = label->getLetterRect(count - 1);
        place = label->getPosition() + Vec2(last.getMaxX(), last.getMinY());
    }
    caret->setContentSize(kCaretWidth, height);
    // Keeps the caret inside the window, which would otherwise cut it off after a text that
    // reaches the right edge.
    caret->setPosition(std::min(place.x, getContentSize().width - kCaretWidth), place.y);
    caret->setColor({label->getTextColor().r, label->getTextColor().g, label->getTextColor().b});
    caret->setVisible(editing);
}

// --- typing -----------------------------------------------------------------

void EditBox::onTapped(Widget* source) {
    openKeyboard();
    Widget::onTapped(source);
}

void EditBox::openKeyboard() {
    if (editing || !isEnabled()) return;
    // Delegates are called below and may release the box; this reference keeps it alive until the
    // method returns.
    const RefPtr<EditBox> keep(this);
    // The former box closes first, so its delegate hears the end before this one's hears the
    // beginning.
    if (focused) focused->closeKeyboard();
    focused = this;
    editing = true;
    elsewhere = TouchListenerOneByOne::create();
    elsewhere->onTouchBegan = [this](Touch* touch, Event*) {
        if (!hitTest(touch->getLocation())) closeKeyboard();
        // Never claims the touch: the tap that closes this box still goes on to whatever lies
        // under it.
        return false;
    };
    Director::getInstance()->getEventDispatcher()->addListener(elsewhere, kFirstListener);
    show();
    if (delegate) delegate->editBoxEditingDidBegin(this);
}

// Does nothing unless editing, so repeated calls notify the delegate once. The state is cleared
// before the delegate is called, which therefore finds the box closed and may open another.
// Unfinished composed text is dropped, not added to the text.
void EditBox::closeKeyboard() {
    if (!editing) return;
    const RefPtr<EditBox> keep(this);
    editing = false;
    if (focused == this) focused = nullptr;
    Director::getInstance()->getEventDispatcher()->removeListener(elsewhere);
    elsewhere = nullptr;
    composing.clear();
    show();
    if (delegate) delegate->editBoxEditingDidEnd(this);
}

void EditBox::setEnabled(bool on) {
    if (!on) closeKeyboard();
    Widget::setEnabled(on);
}

void EditBox::onExit() {
    closeKeyboard();
    Widget::onExit();
}

// A box that was hidden or switched off meanwhile has lost the keyboard.
EditBox* EditBox::getFocused() {
    if (focused && (!focused->isVisibleInTree() || !focused->isEnabled())) focused->closeKeyboard();
    return focused;
}

// Numeric boxes take digits and a minus at any position. The others refuse control characters such
// as tab, and a line break passes only in mode ANY.
bool EditBox::takes(char32_t character) const {
    if (character == U'\n') return mode == InputMode::ANY;
    if (mode == InputMode::NUMERIC) return (character >= U'0' && character <= U'9') || character == U'-';
    return character >= U' ' && character != 0x7F;
}

void EditBox::typeText(const std::string& utf8) {
    EditBox* box = getFocused();
    if (!box) return;
    // Committed text takes the place of what was being composed.
    box->composing.clear();
    std::u32string typed = decodeUtf8(box->text);
    for (const char32_t c : decodeUtf8(utf8)) {
        // The limit is tested for each character, so a long paste is cut rather than refused: with
        // a limit of 5 and "abc" present, "xyz" adds "xy". Text from setText that is already
        // longer stays whole.
        const bool full = box->maxLength > 0 && typed.size() >= static_cast<size_t>(box->maxLength);
        if (!full && box->takes(c)) typed += c;
    }
    box->change(encodeUtf8(typed));
}

void EditBox::typeBackspace() {
    EditBox* box = getFocused();
    // What is still composed belongs to the input method.
    if (!box || !box->composing.empty()) return;
    // Removing a whole decoded character avoids leaving half of a multi-byte sequence behind.
    std::u32string typed = decodeUtf8(box->text);
    if (!typed.empty()) typed.pop_back();
    box->change(encodeUtf8(typed));
}

void EditBox::typeReturn() {
    EditBox* box = getFocused();
    if (!box || !box->composing.empty()) return;
    // The line break goes through typeText and so counts towards the maximum length.
    if (box->mode == InputMode::ANY) return typeText("\n");
    const RefPtr<EditBox> keep(box);
    box->closeKeyboard();
    // Comes after closeKeyboard, so the delegate hears editBoxEditingDidEnd before editBoxReturn.
    if (box->delegate) box->delegate->editBoxReturn(box);
}

void EditBox::composeText(const std::string& utf8) {
    EditBox* box = getFocused();
    if (!box) return;
    box->composing = utf8;
    box->show();
}

// Redraws even if the text is the same, since composed text may just have been cleared, but
// notifies the delegate only of a real change.
void EditBox::change(const std::string& value) {
    const bool changed = value != text;
    text = value;
    show();
    const RefPtr<EditBox> keep(this);
    if (changed && delegate) delegate->editBoxTextChanged(this, text);
}

} // namespace engine
