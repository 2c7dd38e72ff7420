/*
 * Leads the player through a list of steps, each a bright hole in a dark screen or a full picture.
 * A group is copied into steps, updateGuide() shows the one at stepIndex and moves the index on,
 * and the touch handlers answer the step shown last by its touchType. A kWaits step goes dark
 * until updateGuide() is called from outside, a kTap step moves on by itself after a pause, and
 * kReport and kSlide steps tell the delegate first. endGuide() drops the single instance, so the
 * next getInstance() starts with a new layer at step 0.
 */
#include "ui/guide/GuideLayer.h"

#include "battle/records/ActorBattleGainData.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"
#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/GameIds.h"
#include "model/BattleStart.h"
#include "model/History.h"
#include "ui/kit/Kit.h"

namespace {

enum { kBattleGroup = 0, kMainPageGroup = 1 };

constexpr int kAboveScreens = 995;
constexpr int kTutorialWar = 100;
constexpr int kTipStyle = 2;
constexpr float kNextStepSeconds = 0.3f;
constexpr float kFadeSeconds = 0.2f;
constexpr Color4B kDark{0, 0, 0, 150};
constexpr float kSlideEnd = 107; // how far a slide may lead

BattleScreen* openBattle() { return static_cast<BattleScreen*>(Chess::getInstance()->getScreenByID(kBattleScreen)); }

// The second scaling must be the inverse of the first, or the picture would grow or shrink with
// every round: 1.3 and then 1 / 1.3 lead back to the starting size.
Action* beat(float factor) {
    constexpr float kSeconds = 0.3f;
    return RepeatForever::create(
        Sequence::create(ScaleBy::create(kSeconds, factor), ScaleBy::create(kSeconds, 1 / factor)));
}

Json::Value slideMessage(double offset) {
    Json::Value message;
    message["type"] = "screenSlide";
    message["offsetX"] = offset;
    return message;
}

} // namespace

// Needs a running scene, since a new layer is added to it at once.
GuideLayer* GuideLayer::getInstance() {
    if (m_pInstance) return m_pInstance;
    GuideLayer* guide = createRef<GuideLayer>();
    if (!guide) return nullptr;
    m_pInstance = guide;
    Director::getInstance()->getRunningScene()->addChild(guide, kAboveScreens);
    return guide;
}

bool GuideLayer::init() {
    if (!YxLayer::init()) return false;
    initControl();
    initClickArea();
    curRect = Rect(0, 0, 960, 540);
    return true;
}

// --- building -------------------------------------------------------------

void GuideLayer::initControl() {
    stencilSprite = uiPicture("new_ui/hyaline/2x2.png");
    clipNode = ClippingNode::create(stencilSprite);
    // Inverted, the clip leaves out what the stencil covers, so the dark colour is drawn around
    // the hole and not in it.
    clipNode->setInverted(true);
    clipNode->setAlphaThreshold(0);
    clipNode->setPosition(Director::getInstance()->getVisibleOrigin());
    clipNode->addChild(LayerColor::create(kDark));
    addChild(clipNode);

    addHand();
    pictureSprite = uiAdd(this, Sprite::create(), uiScreenCentre());
    pictureSprite->setVisible(false);
    addSkipItem();
}

void GuideLayer::addHand() {
    constexpr const char* kHand = "img_ui/guide/icon_1_2.png";
    handSprite = addPicture(this, kHand, {});
    handSprite->setVisible(false);
    const Size size = handSprite->getContentSize();
    // The beats run on the children, so updateGuide() can stop the actions of handSprite, which
    // are its slides, without stopping them.
    addPicture(handSprite, kHand, {size.width * 0.5f, size.height * 0.5f})->runAction(beat(1.3f));
    addPicture(handSprite, "img_ui/guide/icon_1_1.png", {size.width * 0.7f, size.height * 0.3f})->runAction(beat(0.7f));
}

void GuideLayer::addSkipItem() {
    const Vec2 place(Director::getInstance()->getVisibleSize().width - 80, 510);
    skipItem = addButton(this, "skip", {.picture = "img_ui/guide/guide_ban1.png", .sound = kSilent}, place, [this] {
        playSound(0);
        endGuide();
    });
    skipItem->setVisible(false);
}

void GuideLayer::initClickArea() {
    const Size screen = Director::getInstance()->getVisibleSize();
    const float right = screen.width, top = screen.height, x = right / 2, y = top / 2;
    constexpr int kWaits = GuideRect::kWaits, kTap = GuideRect::kTap, kReport = GuideRect::kReport;
    // Takes a column and a row of the battle map, while area() takes a left and bottom edge on the
    // screen.
    const auto cell = [](float column, float row, int touch) {
        return GuideRect(column, row, History::kCellSize, History::kCellSize, GuideRect::kCell, "", touch);
    };
    // Callers measure from the centre or the right edge, so the places move with the screen's
    // width: with right at 960, right - 310 and a width of 76 cover 650 to 726.
    const auto area = [](float left, float bottom, float width, float height, int touch) {
        return GuideRect(left, bottom, width, height, 3, "", touch);
    };
    const auto picture = [&screen](int number) {
        return GuideRect(Fmt("img_ui/guide/guide_battle%d.png", number), kTap, 0, screen.width, screen.height);
    };

    guideTable = {
        {kBattleGroup,
         {cell(14, 11, kTap), cell(8, 11, kTap), area(right - 310, 6, 76, 76, kTap), cell(7, 11, kWaits),
          cell(14, 10, kTap), cell(16, 10, kTap), area(right - 234, 6, 76, 76, kReport),
          area(x + 50, y - 48, 74, 74, kTap), area(x + 197, y - 222, 136, 44, kReport), cell(16, 8, kWaits),
          cell(15, 11, kTap), cell(21, 11, kWaits), cell(15, 10, kTap), cell(21, 10, kWaits)}},
        {kMainPageGroup,
         {area(x - 100, y - 80, 110, 140, kWaits), area(x - 328, y - 165, 30, 30, kWaits),
          area(x + 35, y - 198, 130, 44, kReport), area(0, 0, right, top, kWaits), picture(1), picture(2), picture(3),
          area(x + 230, y - 265, 180, 42, kWaits)}},
        {3, {area(x - 381, y + 42, 130, 42, kTap), area(x + 385, y + 150, 37, 37, kWaits)}},
        {80, {area(right - 177, 8, 68, 84, kWaits), area(x - 300, top - 100, 120, 40, kWaits)}},
    };
    guideTable[kBattleGroup][7].eventName = "SysGoodAndSkillLayer_onEvent"; // the picker of items and skills
    // steps is a copy, so this must follow the setting of eventName above, or the default group
    // would lack it.
    steps = guideTable[kBattleGroup];
}

// --- steps ----------------------------------------------------------------

void GuideLayer::updateGuide() {
    if (!hasNextStep()) {
        hidePicture();
        handSprite->setVisible(true);
        return;
    }
    const GuideRect& step = steps[static_cast<size_t>(stepIndex)];
    curRect = step.getRect();
    touchType = step.touchType;
    // A picture gets an empty hole, so the whole screen stays dark behind it.
    cutOut(step.imagePath.empty() ? curRect : Rect());
    handSprite->stopAllActions();
    handSprite->setPosition(curRect.getMidX(), curRect.getMidY());
    handSprite->setVisible(step.imagePath.empty());
    if (step.imagePath.empty())
        hidePicture();
    else
        showPicture(step);
    if (touchType == GuideRect::kSlide) slideHand();
    // From here on stepIndex is one ahead of what is on the screen; lastStep() relies on that.
    ++stepIndex;
}

void GuideLayer::cutOut(const Rect& area) {
    // A hole 76 wide needs a scale of 38, as 38 * 2 = 76.
    stencilSprite->setScale(area.size.width * 0.5f, area.size.height * 0.5f); // it is 2 by 2
    stencilSprite->setPosition(area.getMidX(), area.getMidY());
    clipNode->setStencil(stencilSprite);
}

void GuideLayer::showPicture(const GuideRect& step) {
    uiSetPicture(pictureSprite, step.imagePath);
    pictureSprite->setVisible(true);
    pictureShown = true;
    touchEnabled = false;
    // Drops an earlier fade together with its callback, which would otherwise switch touches on
    // too soon.
    pictureSprite->stopAllActions();
    pictureSprite->setOpacity(0);
    pictureSprite->runAction(Sequence::create(DelayTime::create(step.delay), FadeIn::create(kFadeSeconds),
                                              CallFunc::create([this] { touchEnabled = true; })));
}

void GuideLayer::hidePicture() {
    pictureSprite->setVisible(false);
    pictureShown = false;
}

void GuideLayer::slideHand() {
    constexpr float kMargin = 50;
    // Overrides the middle position set by updateGuide(). In an area from 0 to 300 the hand goes
    // from 250 to 50, then jumps back.
    const Vec2 from(curRect.getMaxX() - kMargin, curRect.getMidY());
    const Vec2 to(curRect.getMinX() + kMargin, curRect.getMidY());
    handSprite->setPosition(from);
    handSprite->runAction(
        RepeatForever::create(Sequence::create(MoveTo::create(2, to), DelayTime::create(0.2f), Place::create(from))));
}

void GuideLayer::waitNextGuide() {
    curRect = Rect();
    cutOut(curRect);
    hidePicture();
    handSprite->setVisible(false);
}

void GuideLayer::skipNextGuide(float) {
    // Must come before updateGuide(): showPicture() switches touches off again until its picture
    // has faded in.
    touchEnabled = true;
    updateGuide();
}

const GuideRect* GuideLayer::lastStep() const {
    // Null before the first step has been shown.
    const auto shown = static_cast<size_t>(stepIndex);
    return shown >= 1 && shown <= steps.size() ? &steps[shown - 1] : nullptr;
}

void GuideLayer::passToNext() {
    waitNextGuide();
    touchEnabled = false;
    // Set up before the event goes out, so that a listener who ends the guide also removes this
    // timer with the layer.
    scheduleOnce(&GuideLayer::skipNextGuide, kNextStepSeconds);
    // No step has been shown since the tap, so lastStep() is still the one just passed. The name
    // is copied because a listener may change steps.
    const std::string event = lastStep() ? lastStep()->eventName : "";
    if (!event.empty()) Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(event);
}

void GuideLayer::endGuide() {
    // Removal may give up the last other reference, so this one keeps the layer alive to the end
    // of the function. Callers must not use a member after it returns.
    const RefPtr<Node> keep(this);
    history->guideActive = false;
    m_pInstance = nullptr;
    setDelegate(nullptr);
    removeFromParent();
}

// --- touches --------------------------------------------------------------

bool GuideLayer::isBattleBusy() const {
    const BattleScreen* battle = mainPageMode ? nullptr : openBattle();
    if (!battle) return false;
    const int state = battle->controler.state;
    // Touches count only while the player may give a command or choose a target or a way; in other
    // states onTouchBegan() takes them without effect.
    return state != BattleControler::kFreeCommand && state != BattleControler::kChoosingTarget &&
           state != BattleControler::kChoosingWay;
}

bool GuideLayer::onTouchBegan(Touch* touch, Event*) {
    stepTouched = false;
    if (!touchEnabled || isBattleBusy()) return true;
    if (touchType == GuideRect::kSlide || touchType == GuideRect::kReport) {
        // These steps are answered in onTouchEnded(), which does nothing unless this is set.
        stepTouched = true;
        return true;
    }
    bool inside = curRect.containsPoint(convertTouchToNodeSpace(touch));
    if (!pictureShown && !inside) return true;
    if (pictureShown) {
        const GuideRect* shown = lastStep();
        if (!shown || (!shown->isPicture && !mainPageMode)) {
            hidePicture();
            return true;
        }
        inside = false; // nothing below a picture is touched
    }
    return passStep(inside);
}

// Answers whether the touch ends here.
bool GuideLayer::passStep(bool inside) {
    // The tap has answered the last step. It ends the guide and is not passed on, even if it was
    // inside the hole.
    if (!hasNextStep()) {
        BattleScreen* battle = openBattle();
        if (battle && battle->tipBox) battle->tipBox->updateSprite(LL("guidenotice"), kTipStyle, 0);
        endGuide();
        return true;
    }
    // The timer is not started here: the next step comes when updateGuide() is called from
    // outside.
    if (touchType == GuideRect::kWaits) waitNextGuide();
    if (touchType == GuideRect::kTap) passToNext();
    // A tap in the hole goes on to the real button or cell below, which is how the player performs
    // the step.
    return !inside;
}

void GuideLayer::onTouchMoved(Touch* touch, Event*) {
    if (!stepTouched || touchType != GuideRect::kSlide || !delegate) return;
    const float moved = touch->getDelta().x;
    slideOffset += moved;
    delegate->childCallBack(slideMessage(moved));
}

void GuideLayer::onTouchEnded(Touch* touch, Event*) {
    if (!std::exchange(stepTouched, false)) return;
    if (!delegate) return endGuide();
    if (touchType == GuideRect::kSlide) {
        tellEndOfSlide();
    } else {
        // A finger lifted outside the area leaves the step as it is, to be tapped again.
        if (!curRect.containsPoint(convertTouchToNodeSpace(touch))) return;
        EventDelegate* listener = delegate; // it hears of one tap
        // Cleared before the call, so that a listener set during it for the next step is kept.
        setDelegate(nullptr);
        Json::Value message;
        message["type"] = "guide";
        listener->childCallBack(message);
    }
    if (!hasNextStep())
        endGuide();
    else
        passToNext();
}

// Whatever the finger did, the screen below ends up one step to the left.
void GuideLayer::tellEndOfSlide() {
    slideOffset = std::min(slideOffset, kSlideEnd);
    // The moves already sent and this one add up to -107: after a drag of -40 it sends -67. At
    // -107 or beyond nothing is sent. The cap above keeps the correction from passing -214.
    if (slideOffset > -kSlideEnd) delegate->childCallBack(slideMessage(-kSlideEnd - slideOffset));
}

// --- what drives it -------------------------------------------------------

void GuideLayer::setDelegate(EventDelegate* listener) {
    delegate = listener;
    // Only this starts the sum of a slide again; the end of a slide does not.
    slideOffset = 0;
}

void GuideLayer::setGuideIndx(int group) {
    steps.clear();
    skipItem->setVisible(false);
    const auto found = guideTable.find(group);
    // find() and not the subscript, which would add an empty group for an unknown number.
    // stepIndex is not touched, so a group starts at its first step only if none has been shown.
    if (found == guideTable.end()) return endGuide();
    steps = found->second;
}

void GuideLayer::setIsMainPage() {
    history->guideOnMainPage = true;
    // From now on the state of a battle no longer holds back touches.
    mainPageMode = true;
    steps = guideTable[kMainPageGroup];
    skipItem->setVisible(false);
}

void GuideLayer::dispatchFunction() {
    // The records are set and emptied before the battlefield opens, so that it does not start with
    // the counts, gains or script flags of an earlier battle.
    history->battleType = kTutorialBattle;
    history->enemyBattleCount = 0;
    history->curWarId = kTutorialWar;
    forgetScriptGains();
    history->battleStats->clearData();
    std::fill(std::begin(history->scriptFlags), std::end(history->scriptFlags), 0);
    Chess::getInstance()->removeAllScreen();
    ChessApplication::getInstance()->removeAllFunctionLayer();
    openBattlefield();
}
