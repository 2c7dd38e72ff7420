#include "screens/main_page/GuidePlayLayer.h"

#include "model/GuideDataModel.h"
#include "screens/main_page/GuideManager.h"
#include "screens/main_page/GuideTalkNode.h"
#include "ui/kit/Kit.h"
#include "ui/kit/WaitingLayer.h"

namespace {

constexpr int kOverlayZ = 999;
constexpr Color4B kMask{0, 0, 0, 150};
constexpr float kPatienceSeconds = 2;
constexpr const char* kAwaitKey = "awaitPlace";

// Asked anew each time: a login drops the guide that played.
GuideStep* currentStep() {
    const GuideDataModel* model = GuideDataModel::getInstance();
    return model->isPlayingGuide() ? model->getCurrentStepData() : nullptr;
}

bool isClippedAway(const Node& node, const Vec2& point) {
    for (const Node* outer = node.getParent(); outer; outer = outer->getParent())
        if (!outer->opensTouchesAt(point)) return true;
    return false;
}

// The wait's layer lies between the overlay and the screens, and takes what passes the hole.
bool isWaitingForServer() {
    const auto& nodes = Director::getInstance()->getRunningScene()->getChildren();
    return std::any_of(nodes.begin(), nodes.end(), [](Node* node) { return dynamic_cast<WaitingLayer*>(node); });
}

Rect wholeScreen() { return {Vec2(), Director::getInstance()->getWinSize()}; }

// Whether the player could tap where the step holds him to.
bool canBeFollowed(GuideStep& step) {
    if (!step.types[GuideStepType::TouchLimit]) return true;
    const Rect place = step.getClickRect();
    const Vec2 middle(place.getMidX(), place.getMidY());
    if (place.size.width <= 0 || place.size.height <= 0 || !wholeScreen().containsPoint(middle)) return false;
    if (!step.followsWidget) return true;
    const Node* widget = step.getFollowedNode();
    return widget && widget->isVisibleInTree() && !isClippedAway(*widget, middle);
}

} // namespace

Weak<GuidePlayLayer> GuidePlayLayer::m_instance;

GuidePlayLayer* GuidePlayLayer::getInstance() {
    Scene* scene = Director::getInstance()->getRunningScene();
    if (!scene) return nullptr;
    if (!m_instance || m_instance->getParent() != scene) {
        m_instance = create();
        if (m_instance) scene->addChild(m_instance.get(), kOverlayZ);
    }
    return m_instance.get();
}

bool GuidePlayLayer::init() {
    if (!YxLayer::init()) return false;
    initCsbNodeAndAction("GuidePlayNode.csb");
    talk = GuideTalkNode::create();
    if (!talk || !assignUINode(optionalLayer, "OptionalLayer") || !assignUINode(mandatoryLayer, "MandatoryLayer") ||
        !assignUINode(dialogueLayer, "DialogueLayer") || !assignUINode(skipButton, "btn_skip"))
        return false;
    dialogueLayer->addChild(talk);
    addBtnEvent(skipButton, [this] { endStep(); });
    clearAll();
    setGuideSwallow(false);
    setVisible(false);
    return true;
}

// --- drawing a step -------------------------------------------------------

void GuidePlayLayer::drawGuide() {
    unschedule(kAwaitKey);
    GuideStep* step = currentStep();
    if (!step) return;
    active = true;
    if (canBeFollowed(*step)) return showStep(*step);
    clearAll();
    setVisible(false);
    passRect = endRect = Rect();
    awaited = 0;
    schedule(
        kAwaitKey, [this](float delta) { awaitPlace(delta); }, 0);
}

void GuidePlayLayer::awaitPlace(float delta) {
    GuideStep* step = currentStep();
    if (step && canBeFollowed(*step)) return drawGuide();
    awaited += delta;
    if (!step || awaited >= kPatienceSeconds) endStep();
}

void GuidePlayLayer::showStep(GuideStep& step) {
    setStepData(step);
    clearAll();
    if (step.types[GuideStepType::SoftHint]) drawOptionalLayer(step);
    if (step.types[GuideStepType::HardHighlight]) drawMandatoryLayer();
    if (step.types[GuideStepType::Dialogue]) drawDialogueLayer(step);
    skipButton->setVisible(step.canPass);
    skipButton->setTouchEnabled(true);
    setVisible(true);
}

void GuidePlayLayer::setStepData(GuideStep& step) {
    const bool isLimited = step.types[GuideStepType::TouchLimit];
    passRect = isLimited ? step.getClickRect() : step.storedRect;
    endRect = isLimited ? passRect : wholeScreen();
}

void GuidePlayLayer::clearAll() {
    optionalLayer->removeAllChildren();
    mandatoryLayer->removeAllChildren();
    talk->setVisible(false);
    skipButton->setVisible(false);
}

void GuidePlayLayer::drawOptionalLayer(const GuideStep& step) {
    addPicture(optionalLayer, Fmt("img_ui/guide/%s.png", step.softImage.c_str()), Vec2());
}

void GuidePlayLayer::drawMandatoryLayer() {
    constexpr float kPulseSeconds = 0.3f, kPulse = 1.3f;
    const Vec2 middle(passRect.getMidX(), passRect.getMidY());
    Sprite* hole = uiPicture("new_ui/hyaline/2x2.png");
    hole->setScale(passRect.size.width / 2, passRect.size.height / 2);
    hole->setPosition(middle);
    LayerColor* mask = LayerColor::create(kMask);
    const Size size = mask->getContentSize();
    ClippingNode* clip = ClippingNode::create(hole);
    clip->setInverted(true);
    clip->addChild(mask);
    clip->setContentSize(size);
    clip->setAnchorPoint(0.5f, 0.5f);
    mandatoryLayer->addChild(clip);

    const Vec2 place = middle - Vec2(size.width / 2, size.height / 2);
    addPicture(mandatoryLayer, "img_ui/guide/icon_1_2.png", place)
        ->runAction(RepeatForever::create(
            Sequence::create(ScaleBy::create(kPulseSeconds, kPulse), ScaleBy::create(kPulseSeconds, 1 / kPulse))));
    Sprite* hand = addPicture(mandatoryLayer, "img_ui/guide/icon_1_1.png", place, kAtTopLeft);
    if (middle.x + hand->getContentSize().width <= size.width) return;
    hand->setFlippedX(true);
    hand->setAnchorPoint(1, 1);
}

void GuidePlayLayer::drawDialogueLayer(const GuideStep& step) {
    talk->setVisible(true);
    talk->nextDialogue();
    talk->setPosition(step.dialoguePos);
}

void GuidePlayLayer::setVisible(bool visible) {
    YxLayer::setVisible(visible);
    if (visible) runFadeInAction(this);
}

// --- touches and the end --------------------------------------------------

bool GuidePlayLayer::onTouchBegan(Touch* touch, Event*) {
    const GuideStep* step = currentStep();
    if (active && !step) endStep();
    if (!active || !step) return false;
    const Vec2 point = convertTouchToNodeSpace(touch);
    const bool counts = isVisible() && !isWaitingForServer();
    passingThrough = counts && passRect.containsPoint(point) && !step->hasNextDialoguePiece();
    startedInEndRect = counts && endRect.containsPoint(point);
    setSwallow(!passingThrough);
    return true;
}

void GuidePlayLayer::onTouchMoved(Touch* touch, Event*) { cutOffOutsideHole(touch); }

// The press below is cancelled, so the step must stay even if the finger comes back.
void GuidePlayLayer::cutOffOutsideHole(const Touch* touch) {
    if (!passingThrough || passRect.containsPoint(convertTouchToNodeSpace(touch))) return;
    passingThrough = startedInEndRect = false;
    setSwallow(true);
}

void GuidePlayLayer::onTouchEnded(Touch* touch, Event*) {
    cutOffOutsideHole(touch);
    const bool isOnPlace =
        std::exchange(startedInEndRect, false) && endRect.containsPoint(convertTouchToNodeSpace(touch));
    if (!isShowingStep() || (talk->isVisible() && talk->nextDialogue())) return;
    if (isOnPlace) endStep();
}

void GuidePlayLayer::setGuideSwallow(bool on) {
    setSwallow(on);
    skipButton->setTouchEnabled(on);
    active = on;
}

void GuidePlayLayer::endStep() {
    unschedule(kAwaitKey);
    clearAll();
    setGuideSwallow(false);
    setVisible(false);
    GuideManager::getInstance()->endStep();
}
