/*
 * Pages through the maps of one kind, three at a time, and opens the stages of the one tapped.
 * reloadList replaces the pictures of a page, and each picture's tag leads from a touch back to
 * its map. A touch shrinks the picture under it and counts as a tap only if the finger hardly
 * moves. Maps above the lord's level are grey but still answer, with a message.
 */
#include "screens/campaign/ArmsChallengeLayer.h"

#include "screens/campaign/ArmsChallengeInfoLayer.h"
#include "screens/campaign/StageMapFrame.h"
#include "screens/story_hall/RomanceContentLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kArmsMapKind = 9;
constexpr int kColumns = 3, kElementWidth = 230, kGap = 30;
constexpr float kArrowReach = 470, kArrowMargin = 10;
constexpr float kPressedScale = 0.9f, kPressSeconds = 0.05f, kTapSlop = 3;

bool isWithinReach(int mapId) { return history->getMasterLv() >= vxData->m_mNetMapName[mapId]->goLv; }

} // namespace

ArmsChallengeLayer::ArmsChallengeLayer() {
    // The lord may have risen while the stages were open.
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { reloadList(curPage); }, ArmsChallengeInfoLayer::kClosed);
    // DailyBattleLayer sends this event after a sweep.
    sweepListener = Director::getInstance()->getEventDispatcher()->addCustomListener(
        "DailyBattleShowParent", [this](EventCustom*) { initData(); });
}

ArmsChallengeLayer::~ArmsChallengeLayer() {
    NotificationCenter::getInstance()->removeAllObservers(this);
    // This listener belongs to no node and its callback uses this layer, so it must be removed
    // before the layer is gone. The RefPtr keeps it valid until then.
    Director::getInstance()->getEventDispatcher()->removeListener(sweepListener.get());
}

bool ArmsChallengeLayer::init() {
    if (!YxLayer::init()) return false;
    // The map ids must be read before the first page is built, and the arrows must exist by then
    // too, since reloadList finds them by name.
    initData();
    addBlurBackground();
    Sprite* background = addPicture(this, "img_ui/yyt/new/bg.png", uiScreenCentre());
    addHallBar(background, "img_ui/event/new/text_arm_challenge.png", [this] { removeFromParent(); });
    addArrows();
    reloadList(curPage);
    return true;
}

void ArmsChallengeLayer::onExit() {
    YxLayer::onExit();
    // Without a history only the event is skipped.
    if (history && history->getNewFirstRechargePop())
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("NEWFIRSTRECHARGELAYER_MAINUI_POP");
}

void ArmsChallengeLayer::initData() { armsMapIds = mapsOfType(kArmsMapKind); }

void ArmsChallengeLayer::addArrows() {
    const Vec2 centre = uiScreenCentre();
    ButtonLook arrow{.picture = "img_ui/event/new/btn_1.png", .anchor = kAtLeft, .sound = kSilent};
    // On a narrow screen the arrow stays 10 from the edge: a centre at 450 would give -20, and 10
    // is used.
    const Vec2 left{std::max(centre.x - kArrowReach, kArrowMargin), centre.y};
    addButton(this, "left", arrow, left, [this] { clickPagingBack(-1); })->getFace()->setFlippedX(true);
    arrow.anchor = kAtRight;
    addButton(this, "right", arrow, {centre.x + kArrowReach, centre.y}, [this] { clickPagingBack(1); });
}

void ArmsChallengeLayer::clickPagingBack(int step) {
    // Seven maps give 6 / 3, so the last page is 2; six give 5 / 3, so it is 1. The max keeps an
    // empty list at page 0.
    const int lastPage = std::max(static_cast<int>(armsMapIds.size()) - 1, 0) / kColumns;
    reloadList(std::clamp(curPage + step, 0, lastPage));
}

void ArmsChallengeLayer::reloadList(int page) {
    // Counts the maps from this page's first to the end. Of seven maps, page 2 starts at index 6
    // and has 1 left. The check comes before the old pictures are removed, so an empty page leaves
    // them in place.
    const int first = page * kColumns, left = static_cast<int>(armsMapIds.size()) - first;
    if (left <= 0) return;
    curPage = page;
    for (const auto& [_, element] : elemNodes) element->removeFromParent();
    elemNodes.clear();
    for (int column = 0; column < std::min(left, kColumns); ++column) addElement(first + column, column);
    getChildByName("left")->setVisible(page > 0);
    getChildByName("right")->setVisible(left > kColumns);
}

void ArmsChallengeLayer::addElement(int index, int column) {
    const int mapId = armsMapIds[index], tag = index + 1;
    // The columns stand at -260, 0 and 260 from the centre.
    const Vec2 place = uiScreenCentre() + Vec2((column - kColumns / 2) * (kElementWidth + kGap), -25);
    Sprite* element =
        addPicture(this, Fmt("img_ui/event/%s.png", vxData->m_mNetMapName[mapId]->dailyImg.c_str()), place);
    element->setTag(tag);
    element->setName(Fmt("elem%d", tag));
    element->setColor(isWithinReach(mapId) ? Color3B::WHITE : Color3B::GRAY);
    addPicture(element, "img_ui/yyt/new/frame_1.png", {middleOf(element).x, 0}, kAtBottom);
    elemNodes[tag] = element;
}

void ArmsChallengeLayer::scaleTouched(float scale) {
    // The tag may no longer be on the page, or may be kUntouched; either way nothing is scaled.
    if (const auto touched = elemNodes.find(touchedTag); touched != elemNodes.end())
        touched->second->runAction(ScaleTo::create(kPressSeconds, scale));
}

void ArmsChallengeLayer::letGo() {
    // Must come before the reset, as it finds the picture by touchedTag.
    scaleTouched(1);
    touchedTag = kUntouched;
}

bool ArmsChallengeLayer::onTouchBegan(Touch* touch, Event*) {
    letGo();
    for (const auto& [tag, element] : elemNodes)
        if (isTouched(element, touch)) touchedTag = tag;
    scaleTouched(kPressedScale);
    // The touch is claimed even when it hits no picture.
    return true;
}

void ArmsChallengeLayer::onTouchMoved(Touch* touch, Event*) {
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    // Measured from where the touch began. Once let go, the picture is not taken up again if the
    // finger returns.
    if (std::abs(way.x) > kTapSlop || std::abs(way.y) > kTapSlop) letGo();
}

void ArmsChallengeLayer::onTouchEnded(Touch*, Event*) {
    if (touchedTag == kUntouched) return;
    // The map is looked up first because letGo clears the tag.
    const int mapId = armsMapIds[touchedTag - 1];
    letGo();
    if (!isWithinReach(mapId)) return toast(LL("junzhudengjibuzu"));
    openScreen(ArmsChallengeInfoLayer::create(mapId));
}
