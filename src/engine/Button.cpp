/*
 * Stacks three pictures and a title as own children of the widget and shows at most one of the
 * pictures. Changes of picture or text go through adapt(), changes of state through
 * onLookChanged(), which picks the picture and sets the zoom. The file names decide what is shown
 * and measured, so name and texture must change together, as load() has it.
 */
#include "engine/Button.h"

#include "engine/Action.h"

namespace engine {

constexpr float kZoomSeconds = 0.05f;

Button* Button::create(const std::string& normal, const std::string& pressed, const std::string& disabled) {
    Button* button = createRef<Button>();
    if (button) button->loadTextures(normal, pressed, disabled);
    return button;
}

bool Button::init() {
    if (!Widget::init()) return false;
    for (Scale9Sprite*& picture : pictures) {
        picture = Scale9Sprite::create();
        picture->setScale9Enabled(false);
        picture->setAnchorPoint(Vec2(0.5f, 0.5f));
        picture->setVisible(false);
        addOwnChild(picture, 0);
    }
    title = Label::create();
    title->setAnchorPoint(Vec2(0.5f, 0.5f));
    addOwnChild(title, 0);
    setTouchEnabled(true);
    return true;
}

void Button::loadTextures(const std::string& normal, const std::string& pressed, const std::string& disabled) {
    load(NORMAL, normal);
    load(PRESSED, pressed);
    load(DISABLED, disabled);
}

void Button::loadTextureNormal(const std::string& path) { load(NORMAL, path); }

void Button::loadTexturePressed(const std::string& path) { load(PRESSED, path); }

void Button::loadTextureDisabled(const std::string& path) { load(DISABLED, path); }

void Button::load(Look look, const std::string& path) {
    files[look] = path;
    if (path.empty())
        pictures[look]->setTexture(nullptr);
    else
        pictures[look]->setTexture(path);
    adapt();
    onLookChanged();
}

void Button::setScale9Enabled(bool on) {
    sliced = on;
    for (Scale9Sprite* picture : pictures) picture->setScale9Enabled(on);
    // Only switching on touches the automatic size; switching off does not bring it back.
    if (on) ignoreContentAdaptWithSize(false);
    fitParts();
}

void Button::setCapInsets(const Rect& insets) {
    for (Scale9Sprite* picture : pictures) picture->setCapInsets(insets);
}

void Button::setTitleText(const std::string& text) {
    title->setString(text);
    adapt();
}

std::string Button::getTitleText() const { return title->getString(); }

void Button::setTitleColor(const Color3B& color) { title->setTextColor(Color4B(color)); }

void Button::setTitleFontSize(float size) {
    title->setFontSize(size);
    adapt();
}

void Button::setTitleFontName(const std::string& font) {
    title->setFont(font);
    adapt();
}

Size Button::getVirtualRendererSize() const {
    // The normal picture rules even while another is showing, so a press does not change the size.
    // The title counts only without that picture.
    if (!files[NORMAL].empty()) return pictures[NORMAL]->getOriginalSize();
    const Size text = title->getContentSize();
    return text == Size() ? Widget::getVirtualRendererSize() : text;
}

void Button::fitParts() {
    const Vec2 middle(getContentSize().width / 2, getContentSize().height / 2);
    // Hidden pictures are fitted as well, so a change of look needs no new layout. The anchors are
    // in the middle, so the parts zoom around it.
    for (Scale9Sprite* picture : pictures) {
        picture->setContentSize(getContentSize());
        picture->setPosition(middle);
    }
    title->setPosition(middle);
}

void Button::onLookChanged() {
    // Disabled beats pressed. A look without a file falls back to the normal picture, and
    // shadePart is then told false even for a disabled button.
    Look look = isHighlighted() ? PRESSED : NORMAL;
    if (!isBright()) look = DISABLED;
    if (files[look].empty()) look = NORMAL;
    for (Scale9Sprite* picture : pictures) {
        picture->setVisible(picture == pictures[look] && !files[look].empty());
        shadePart(picture, look == DISABLED);
    }
    shadePart(title, look == DISABLED);
    // With the default zoom of 0.1 the parts go to 1.1 and back to 1; -0.1 gives 0.9.
    zoomTo(isHighlighted() ? 1 + zoom : 1);
}

void Button::zoomTo(float scale) {
    // Scales the parts, not the button, whose own scale stays free for its user. The list names
    // Node* because the parts differ in type.
    for (Node* part : std::initializer_list<Node*>{pictures[0], pictures[1], pictures[2], title}) {
        // A release soon after a press would otherwise leave two scalings at work on one part.
        part->stopAllActions();
        if (smooth && isRunning())
            part->runAction(ScaleTo::create(kZoomSeconds, scale));
        else
            part->setScale(scale, scale);
    }
}

void Button::copyFrom(const Widget* widget) {
    const auto* model = static_cast<const Button*>(widget);
    setScale9Enabled(model->sliced);
    setCapInsets(model->pictures[NORMAL]->getCapInsets());
    for (Look look : {NORMAL, PRESSED, DISABLED})
        if (!model->files[look].empty()) load(look, model->files[look]);
    title->setFont(model->title->getFont());
    title->setFontSize(model->title->getFontSize());
    title->setTextColor(model->title->getTextColor());
    title->setString(model->title->getString());
    zoom = model->zoom;
    smooth = model->smooth;
    // Comes last, so that the adapting done by load() cannot override what is copied here.
    Widget::copyFrom(model);
}

} // namespace engine
