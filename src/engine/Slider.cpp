/*
 * Keeps a whole number between 0 and a maximum and shows it as a ball on a bar. The number is the
 * truth: placeBall derives the ball's place and the uncovered progress picture from it. A touch
 * goes the other way, through followTouch, which turns the finger's place into a number, sets it
 * and tells the listener if it changed. Pictures are remembered by file name, and an empty name
 * means there is none.
 */
#include "engine/Slider.h"

#include "engine/ScrollGesture.h"

namespace engine {

Slider* Slider::create(const std::string& bar, const std::string& ball) {
    Slider* slider = createRef<Slider>();
    if (!slider) return nullptr;
    if (!bar.empty()) slider->loadBarTexture(bar);
    if (!ball.empty()) slider->loadSlidBallTextures(ball);
    return slider;
}

bool Slider::init() {
    if (!Widget::init()) return false;
    // Both hang from their left middle, so the progress picture can grow to the right from x 0.
    for (Scale9Sprite** part : {&bar, &progress}) {
        *part = Scale9Sprite::create();
        (*part)->setScale9Enabled(false);
        (*part)->setAnchorPoint(Vec2(0, 0.5f));
        addOwnChild(*part, 0);
    }
    ball = Sprite::create();
    ball->setAnchorPoint(Vec2(0.5f, 0.5f));
    addOwnChild(ball, 0);
    setTouchEnabled(true);
    return true;
}

void Slider::loadBarTexture(const std::string& path) {
    files[BAR] = path;
    if (path.empty())
        bar->setTexture(nullptr);
    else
        bar->setTexture(path);
    // The bar's picture decides the slider's natural size, so the size is worked out anew. The
    // progress picture has no say in it and needs only fitParts.
    adapt();
}

void Slider::loadProgressBarTexture(const std::string& path) {
    files[PROGRESS] = path;
    if (path.empty())
        progress->setTexture(nullptr);
    else
        progress->setTexture(path);
    fitParts();
}

// Replaces all three names; an empty pressed or disabled one falls back to the normal picture in
// onLookChanged.
void Slider::loadSlidBallTextures(const std::string& normal, const std::string& pressed, const std::string& disabled) {
    files[BALL] = normal;
    files[BALL_PRESSED] = pressed;
    files[BALL_DISABLED] = disabled;
    onLookChanged();
}

// Tells no event: ON_PERCENTAGE_CHANGED comes from followTouch alone.
void Slider::setPercent(int percent) {
    value = std::clamp(percent, 0, maximum);
    placeBall();
}

void Slider::setMaxPercent(int percent) {
    // A negative maximum would give std::clamp an upper bound below its lower one. Setting the
    // value again pulls it in: 80 under a new maximum of 50 becomes 50.
    maximum = std::max(percent, 0);
    setPercent(value);
}

Size Slider::getVirtualRendererSize() const {
    return files[BAR].empty() ? Widget::getVirtualRendererSize() : bar->getOriginalSize();
}

void Slider::fitParts() {
    const Size size = getContentSize();
    bar->setContentSize(size);
    bar->setPosition(Vec2(0, size.height / 2));
    progress->setPosition(Vec2(0, size.height / 2));
    placeBall();
}

void Slider::placeBall() {
    const Size size = getContentSize();
    // Width 200, value 30 and maximum 100 put the ball at 60. A maximum of 0 leaves it at the left
    // end and avoids the division.
    const float x = maximum > 0 ? size.width * static_cast<float>(value) / static_cast<float>(maximum) : 0;
    ball->setPosition(Vec2(x, size.height / 2));
    if (files[PROGRESS].empty() || size.width <= 0) return;
    // The progress picture is uncovered, not stretched.
    const Size picture = progress->getTexture()->getContentSize();
    // With the ball at 60 of 200 the part is 0.3, so a picture 180 wide shows its first 54 units,
    // drawn 60 wide. At 0 there is nothing to show and it is hidden.
    const float part = x / size.width;
    progress->setVisible(x > 0);
    progress->setTexture(progress->getTexture(), Rect(0, 0, picture.width * part, picture.height));
    progress->setContentSize(Size(x, std::min(picture.height, size.height)));
}

void Slider::onLookChanged() {
    File look = isHighlighted() ? BALL_PRESSED : BALL;
    // Disabled wins over pressed. If the chosen look has no picture, the normal one stands in, so
    // the flag given to shadePart below is true only when a disabled picture is really shown.
    if (!isBright()) look = BALL_DISABLED;
    if (files[look].empty()) look = BALL;
    if (!files[look].empty()) ball->setTexture(files[look]);
    shadePart(bar);
    shadePart(progress);
    shadePart(ball, look == BALL_DISABLED);
}

// --- touch --------------------------------------------------------------------

bool Slider::overBall(const Vec2& world) const {
    // Asked in the ball's own space, where its rectangle starts at the origin wherever the ball
    // stands.
    return Rect({}, ball->getContentSize()).containsPoint(ball->convertToNodeSpace(world));
}

// The ball is centred on its place, so at either end half of it sticks out beyond the bar and must
// still be caught.
bool Slider::hitTest(const Vec2& world) const { return Widget::hitTest(world) || overBall(world); }

void Slider::tell(EventType type) {
    if (!callback) return;
    // The listener may release the slider or set another callback while this one runs.
    const RefPtr<Node> keep(this);
    const Callback called = callback;
    called(this, type);
}

bool Slider::onTouchBegan(Touch* touch, Event* event) {
    // The distance from the ball's middle to the finger, so that a ball caught off its middle does
    // not jump: ball at 60, finger at 66, grip 6. Beside the ball it is 0, and the ball comes to
    // the finger.
    grip = overBall(touch->getLocation()) ? convertTouchToNodeSpace(touch).x - ball->getPositionX() : 0;
    if (!Widget::onTouchBegan(touch, event)) return false;
    ScrollGesture::of(touch).addScroller(this, true, false, true);
    tell(EventType::ON_SLIDEBALL_DOWN);
    // Followed at once, so a mere tap on the bar already sets the value, after ON_SLIDEBALL_DOWN.
    followTouch(touch);
    return true;
}

void Slider::onTouchMoved(Touch* touch, Event* event) {
    // A list around the slider scrolls no more once the ball has gone with the finger.
    ScrollGesture::of(touch).take(this);
    // The ball follows whatever take() has answered.
    followTouch(touch);
    Widget::onTouchMoved(touch, event);
}

void Slider::onTouchEnded(Touch* touch, Event* event) {
    // The listener is told first and may let go of the slider, which is still needed for the call
    // after it.
    const RefPtr<Node> keep(this);
    tell(EventType::ON_SLIDEBALL_UP);
    Widget::onTouchEnded(touch, event);
}

void Slider::onTouchCancelled(Touch* touch, Event* event) {
    const RefPtr<Node> keep(this);
    tell(EventType::ON_SLIDEBALL_CANCEL);
    Widget::onTouchCancelled(touch, event);
}

void Slider::followTouch(const Touch* touch) {
    const float width = getContentSize().width;
    if (width <= 0) return;
    // Finger at 106 with grip 6 on a width of 200 gives 0.5. The clamp holds the value at its ends
    // when the finger goes past them.
    const float part = std::clamp((convertTouchToNodeSpace(touch).x - grip) / width, 0.f, 1.f);
    // Rounded to the nearest step: 0.65 of a maximum of 4 is 2.6 and becomes 3, so the ball snaps
    // to 150 of 200. Moves within the same step end here without an event.
    const int wished = static_cast<int>(std::lround(part * static_cast<float>(maximum)));
    if (wished == value) return;
    setPercent(wished);
    tell(EventType::ON_PERCENTAGE_CHANGED);
}

void Slider::copyFrom(const Widget* widget) {
    const auto* model = static_cast<const Slider*>(widget);
    // File names go through the loaders, so that the pictures come with them.
    if (!model->files[BAR].empty()) loadBarTexture(model->files[BAR]);
    if (!model->files[PROGRESS].empty()) loadProgressBarTexture(model->files[PROGRESS]);
    loadSlidBallTextures(model->files[BALL], model->files[BALL_PRESSED], model->files[BALL_DISABLED]);
    maximum = model->maximum;
    value = model->value;
    callback = model->callback;
    Widget::copyFrom(model);
}

} // namespace engine
