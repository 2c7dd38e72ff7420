/*
 * Two widgets that each wrap one Label: the label draws, the widget decides about size. Setters
 * pass their value on and call adapt() where the change may alter the size of the text.
 * getVirtualRendererSize answers how large the text is by itself, and fitParts fits the label to
 * the widget. init makes the label, so no setter may run before it. Copies are read back from the
 * model's label, and from fields for what the widget has to remember itself.
 */
#include "engine/Text.h"

namespace engine {

Text* Text::create(const std::string& text, const std::string& font, float size) {
    Text* widget = createRef<Text>();
    if (!widget) return nullptr;
    // Font and size go to the label directly, so adapt() runs at most once here, from setString.
    widget->label->setFont(font);
    widget->label->setFontSize(size);
    widget->setString(text);
    return widget;
}

bool Text::init() {
    if (!Widget::init()) return false;
    label = Label::create();
    // The label's lower left corner stays on the widget's, so fitParts only has to give it a size
    // and never a place.
    label->setAnchorPoint(Vec2(0, 0));
    addOwnChild(label, 0);
    return true;
}

void Text::setString(const std::string& text) {
    if (label->getString() == text) return;
    label->setString(text);
    adapt();
}

const std::string& Text::getString() const { return label->getString(); }

int Text::getStringLength() const { return label->getStringLength(); }

void Text::setFontSize(float size) {
    label->setFontSize(size);
    adapt();
}

float Text::getFontSize() const { return label->getFontSize(); }

void Text::setFontName(const std::string& font) {
    label->setFont(font);
    adapt();
}

void Text::setTextColor(const Color4B& color) { label->setTextColor(color); }

Color4B Text::getTextColor() const { return label->getTextColor(); }

void Text::setTextAreaSize(const Size& size) {
    area = size;
    // With 200 x 50, a widget that keeps its own size simply takes it. With 200 x 0 one axis is
    // free, so the widget is switched to follow its content, even if it had a size of its own
    // before.
    const bool fixed = size.width > 0 && size.height > 0;
    if (fixed && !isIgnoreContentAdaptWithSize()) return setContentSize(size);
    ignoreContentAdaptWithSize(true);
    adapt();
}

void Text::setTextHorizontalAlignment(TextHAlignment value) { label->setHorizontalAlignment(value); }

void Text::setTextVerticalAlignment(TextVAlignment value) { label->setVerticalAlignment(value); }

void Text::enableOutline(const Color4B& color, float width) {
    label->enableOutline(color, width);
    // Replayed through the copy's own enableOutline, so that the copy remembers it too and can be
    // copied in turn.
    outline = [color, width](Text* copy) { copy->enableOutline(color, width); };
    adapt();
}

void Text::enableShadow(const Color4B& color, const Vec2& offset) {
    label->enableShadow(color, offset);
    shadow = [color, offset](Text* copy) { copy->enableShadow(color, offset); };
}

void Text::disableEffects() {
    label->disableEffects();
    // Kept any longer, these would bring the effects back in the next copy.
    outline = shadow = nullptr;
    adapt();
}

void Text::setLineSpacing(float points) {
    lineSpacing = points;
    label->setLineSpacing(points);
    adapt();
}

void Text::setLetterSpacing(float points) {
    label->setLetterSpacing(points);
    adapt();
}

// The label always has the box that it is drawn in; asking for the text's own size
// takes it away for a moment.
Size Text::getVirtualRendererSize() const {
    const Size box = label->getDimensions();
    // Equal for a widget that follows its text, as fitParts then gave the label the area itself. A
    // widget of 200 x 50 with no area differs: its label is measured at 0 x 0 and then gets 200 x
    // 50 back.
    if (box == area) return label->getContentSize();
    label->setDimensions(area.width, area.height);
    const Size size = label->getContentSize();
    label->setDimensions(box.width, box.height);
    return size;
}

void Text::fitParts() {
    const Size box = isIgnoreContentAdaptWithSize() ? area : getContentSize();
    if (label->getDimensions() != box) label->setDimensions(box.width, box.height);
}

void Text::onLookChanged() { shadePart(label); }

void Text::copyFrom(const Widget* widget) {
    // The cast is unchecked: the model has to be a Text.
    const auto* model = static_cast<const Text*>(widget);
    label->setFont(model->label->getFont());
    label->setFontSize(model->label->getFontSize());
    label->setTextColor(model->label->getTextColor());
    label->setAlignment(model->label->getHorizontalAlignment(), model->label->getVerticalAlignment());
    label->setLetterSpacing(model->label->getLetterSpacing());
    // Through the setter, since the field must be filled as well as the label. 0 is the field's
    // initial value and is left out.
    if (model->lineSpacing != 0) setLineSpacing(model->lineSpacing);
    if (model->outline) model->outline(this);
    if (model->shadow) model->shadow(this);
    area = model->area;
    label->setString(model->getString());
    Widget::copyFrom(model);
}

// --- bitmap fonts ---------------------------------------------------------------

TextBMFont* TextBMFont::create(const std::string& text, const std::string& fntFile) {
    TextBMFont* widget = createRef<TextBMFont>();
    if (!widget) return nullptr;
    if (!fntFile.empty()) widget->setFntFile(fntFile);
    widget->setString(text);
    return widget;
}

bool TextBMFont::init() {
    if (!Widget::init()) return false;
    label = Label::create();
    // Goes with fitParts, which places this anchor in the middle of the widget.
    label->setAnchorPoint(Vec2(0.5f, 0.5f));
    addOwnChild(label, 0);
    return true;
}

void TextBMFont::setString(const std::string& text) {
    label->setString(text);
    adapt();
}

const std::string& TextBMFont::getString() const { return label->getString(); }

void TextBMFont::setFntFile(const std::string& path) {
    file = path;
    label->setBMFont(path);
    adapt();
}

Size TextBMFont::getVirtualRendererSize() const { return label->getContentSize(); }

// In the middle of a size that was set, never stretched to it.
void TextBMFont::fitParts() { label->setPosition(Vec2(getContentSize().width / 2, getContentSize().height / 2)); }

void TextBMFont::onLookChanged() { shadePart(label); }

void TextBMFont::copyFrom(const Widget* widget) {
    const auto* model = static_cast<const TextBMFont*>(widget);
    // The setter also keeps the path, so a copy of the copy finds its font.
    if (!model->file.empty()) setFntFile(model->file);
    label->setString(model->getString());
    Widget::copyFrom(model);
}

} // namespace engine
