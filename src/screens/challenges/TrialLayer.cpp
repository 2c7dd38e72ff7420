/*
 * Builds a horizontal strip with one page of three generals per trial, and around it a fixed frame
 * of texts, emblem and buttons that describe the current trial. A drag, a choice in the drop-down
 * and the opening of the screen all end in updateRTDate, which sets curTrialId, puts the strip in
 * place and refreshes the frame. While the strip is dragged or slides, the frame's texts are
 * hidden and the challenge button is off, because they still belong to the trial before. The busy
 * flag keeps a new touch from disturbing a slide until snap has settled it.
 */
#include "screens/challenges/TrialLayer.h"

#include "core/SpriteGray.h"
#include "model/TrialData.h"
#include "screens/challenges/PracticeRewardTableView.h"
#include "screens/challenges/TrialParts.h"
#include "screens/challenges/TrialTableView.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/generals/HeroListLayer.h"
#include "ui/kit/LoopingFigure.h"

namespace {

constexpr const char* kStoredTrial = "TrialId";
constexpr Size kPage{TrialLayer::kPageWidth, 460};
// The first pedestal stands furthest right, so position 2 is on the right, position 0 in the
// middle and position 1 on the left.
constexpr int kPositionsFromRight[] = {2, 0, 1}; // of the opening generals
// Up to 4 points of movement still count as a tap that closes the list, and the strip follows only
// from 10 points sideways. A touch that ends between the two does neither.
constexpr float kTapSlop = 4, kLeastDrag = 10;
constexpr int kDragToTurn = 100;
constexpr int kListedRows = 13; // more than fit
constexpr float kFadeSeconds = 0.3f, kEmblemFadeSeconds = 1;

TrialData& trials() { return *TrialData::getInstance(); }

// Trial 1 lies at 0 and trial 3 at -1620. Ids must run from 1 without gaps, since lastStripX takes
// the number of trials for the highest id.
float stripXOf(int trialId) { return static_cast<float>(1 - trialId) * kPage.width; }

float lastStripX() { return stripXOf(std::max(vxData->m_mTrialBase.size(), 1)); }

// The player's own cheer; the others stand grey.
Sprite* makeFigure(HistoryActor& general, bool isOwn) {
    if (isOwn) return standingFigure(general.getHistoryImageFight(false));
    Sprite* figure = Sprite::create();
    showUnitFrame(figure, general.getActorSImgPath("mov", -1, true), 0);
    addSpriteGray(figure);
    return figure;
}

void fadeIn(Node* node, float seconds) {
    node->setOpacity(0);
    node->runAction(FadeIn::create(seconds));
}

} // namespace

// An absent key reads as 0, and an id that the table lacks is passed over, so curTrialId then
// keeps its default of 1.
TrialLayer::TrialLayer() {
    const int stored = UserDefault::getInstance()->getIntegerForKey(kStoredTrial);
    if (vxData->m_mTrialBase.count(stored)) curTrialId = stored;
}

TrialLayer::~TrialLayer() { trials().clearFirstData(); }

// --- building -------------------------------------------------------------

bool TrialLayer::init() {
    if (!YxLayer::init()) return false;
    background = addTrialWindow(this, [this](Sprite* window) {
        ScrollView* view = ScrollView::create(kPage);
        view->setDirection(ScrollView::Direction::HORIZONTAL);
        // The view's own scrolling stays off because the touch handlers of this layer move the
        // container themselves and must decide where it stops.
        view->setTouchEnabled(false);
        // lastStripX is zero or negative, so subtracting it widens the content: five trials give
        // 810 + 3240 = 4050 points.
        view->setContentSize({kPage.width - lastStripX(), kPage.height});
        window->addChild(view);
        strip = view->getContainer();
        view->setName("strip");
    });
    addDropDown();
    for (const auto& [trialId, _] : vxData->m_mTrialBase) {
        Node* page = uiAdd(strip, Node::create(), {-stripXOf(trialId), 0}, kAtBottomLeft);
        page->setContentSize(kPage);
        updateTrialActor(page, trialId);
    }
    initBgSprite();
    initMenuItem();
    // The first listed trial is shown at the start. The id read in the constructor counts only
    // when the list is empty.
    const std::vector<int>& opened = trialList->getTrialIds();
    updateRTDate(opened.empty() ? curTrialId : opened.front());
    return true;
}

// Must run before addToggle, which hides dropDown at once, and before the first updateRTDate,
// which highlights a row of trialList.
void TrialLayer::addDropDown() {
    dropDown = addDropDownPanel(background, kListedRows);
    trialList = TrialTableView::create(this);
    dropDown->addChild(trialList);
}

void TrialLayer::initBgSprite() {
    const Size size = background->getContentSize();
    firstKillPanel = addPicture(background, "img_ui/shilian/cont_1.png", {14, size.height - 60}, kAtTopLeft);
    firstKillPanel->setCascadeOpacityEnabled(true);
    nameLabel = addTrialName(background, "", 18, {size.width / 2, size.height - 180});
    nameLabel->setName("trialName");
    floorLabel = addTrialFloor(background, {size.width / 2, size.height - 205});
}

void TrialLayer::initMenuItem() {
    const float middle = background->getContentSize().width / 2;
    addTrialCorner(this, background, 182, kSilent);
    addToggle();
    challengeButton = addButton(background, "challenge",
                                {.picture = "img_ui/actor_info/menu_btn29.png",
                                 .captionPicture = "img_ui/shilian/text_2.png",
                                 .anchor = kAtBottomLeft},
                                {middle + 30, 14}, [this] { challenge(); });
    // The trial is looked up at the moment of the tap. During a drag that is still the trial the
    // drag started from, as curTrialId changes only when the strip settles.
    addButton(background, "rewards",
              {.picture = kBronzeButton, .captionPicture = "img_ui/shilian/text_2_1.png", .anchor = kAtBottomRight},
              {middle - 30, 14}, [this] {
                  if (const TrialBase* trial = vxData->m_mTrialBase[curTrialId])
                      openScreen(PracticeRewardTableView::create(trial->mapid));
              });
}

void TrialLayer::addToggle() {
    toggle = DropDownToggle(background, [this] { setDropDownOpen(!dropDown->isVisible()); });
    setDropDownOpen(false);
}

void TrialLayer::updateTrialActor(Node* page, int trialId) {
    const TextLook nameLook{.color = {233, 247, 255}, .outline = Color4B(1, 25, 29, 255), .anchor = kAtTop};
    Sprite* ground = addPicture(page, "img_ui/shilian/icon_2.png", {kPage.width / 2, kPage.height - 306}, kAtTop);
    Vec2 place{ground->getContentSize().width - 65, ground->getContentSize().height * 7 / 10};
    for (const int position : kPositionsFromRight) {
        Sprite* pedestal = addPicture(ground, "img_ui/shilian/icon_1.png", place);
        const Size size = pedestal->getContentSize();
        // The step to the left comes before the check below, so a general without data leaves an
        // empty pedestal and the next one keeps its place.
        place.x -= size.width + 76;

        const int heroId = vxData->m_mTrialBase[trialId]->open_hero[position];
        // Both hero tables are keyed one below the id: hero 5 is found under 4. isOwnActor takes
        // the id unchanged.
        ActorAttr* design = vxData->m_mDicHero[heroId - 1];
        const auto general = history->actorMap.find(heroId - 1);
        if (!design || general == history->actorMap.end()) continue;
        uiAdd(pedestal, makeFigure(*general->second, trials().isOwnActor(heroId)), {size.width / 2, size.height + 15});
        addLabel(pedestal, design->getActorName(), nameLook, {size.width / 2, -6});
    }
}

// --- the current trial ----------------------------------------------------

void TrialLayer::updateRTDate(int trialId) {
    if (!vxData->m_mTrialBase.count(trialId)) return;
    curTrialId = trialId;
    strip->stopAllActions();
    busy = false;
    strip->setPosition({stripXOf(trialId), 0});
    // This does not come back as a choice: the list keeps quiet towards its delegate while it is
    // highlighted from here.
    trialList->highlightTrial(trialId);
    updateTrialInfo(trialId);
}

void TrialLayer::updateTrialInfo(int trialId) {
    const TrialBase& trial = *vxData->m_mTrialBase[trialId];
    toggle.setText(trial.name);
    nameLabel->setString(trial.name);
    floorLabel->setString(trialFloorText(trial));
    showFirstKill(trialId);

    const Size size = background->getContentSize();
    // Each refresh replaces the emblem, so a pointer to the old one must not be kept across this
    // call. It has to exist before setInfoVisible, which touches it without a check.
    if (emblem) emblem->removeFromParent();
    emblem = uiAdd(background, emblems.play(Fmt("animal_%d", trial.img)), {size.width / 2, size.height - 60}, kAtTop);
    emblem->setName("shilianBg");
    // Undoes what onTouchMoved hid and switched off. A trial already passed keeps its challenge
    // button disabled.
    setInfoVisible(true);
    challengeButton->setEnabled(!trials().isCurGIdPass(trialId));
}

void TrialLayer::showFirstKill(int trialId) {
    Sprite* const panel = firstKillPanel;
    panel->removeAllChildren();
    const Size size = panel->getContentSize();
    const FirstData* first = trials().getFirstData(trialId);
    if (!first) {
        Label* vacant = addLabel(panel, LL("xuweiyidai"), {.size = 16, .anchor = kAtTop}, middleOf(panel));
        vacant->setTextColor({136, 146, 173, 125});
        return vacant->setName("xuwei");
    }
    addLabel(panel, first->nickname, {.anchor = kAtTop}, {size.width / 2, size.height - 33})->setName("firstName");
    constexpr float kDigitStep = 9; // less than their pictures' width, or 12 would read as 1 and 2
    Vec2 place{size.width * 11 / 20, size.height - 61};
    addPicture(panel, "img_ui/shilian/text_1.png", place, kAtTopRight)->setName("huangzuBg");
    const char* name = "vipBg";
    // The level is held to two digits at most. Level 12 puts the 1 at place and the 2 nine points
    // further right; the first digit is named vipBg and the second vipBg2.
    for (const char digit : std::to_string(std::clamp(first->vipLevel, 0, 99))) {
        Sprite* picture = addPicture(panel, Fmt("img_ui/num/vip1_%d.png", digit - '0'), place, kAtTopLeft);
        picture->setName(std::exchange(name, "vipBg2"));
        place.x += kDigitStep;
    }
}

void TrialLayer::setInfoVisible(bool visible) {
    for (Node* node : std::initializer_list<Node*>{firstKillPanel, nameLabel, floorLabel, emblem})
        node->setVisible(visible);
    for (Label* label : toggle.labels()) label->setVisible(visible);
}

void TrialLayer::setDropDownOpen(bool open) {
    dropDown->setVisible(open);
    toggle.setOpen(open);
}

// With generals missing, the tap opens a list of them instead of the roster. They are numbered
// afresh from 0, so if only position 1 is owned, positions 0 and 2 become entries 0 and 1. The
// trial is stored only when the roster is opened.
void TrialLayer::challenge() {
    const TrialBase* trial = vxData->m_mTrialBase[curTrialId];
    if (!trial) return;
    if (!trials().isCurWarOpen(curTrialId)) {
        std::map<int, int> missing;
        for (const auto& [_, heroId] : trial->open_hero)
            if (!trials().isOwnActor(heroId)) missing.emplace(static_cast<int>(missing.size()), heroId);
        return openScreen(HeroListLayer::create(missing));
    }
    UserDefault::getInstance()->setIntegerForKey(kStoredTrial, curTrialId);
    UserDefault::getInstance()->flush();
    openScreen(ActorListLayer::createForBattle(kStageRoster, kTrialBattle, trials().getCurWarId(curTrialId)));
}

// --- dragging the strip ---------------------------------------------------

bool TrialLayer::onTouchBegan(Touch* touch, Event*) {
    if (busy)
        finger = Finger::ignored;
    else
        finger = dropDown->isVisible() && !isTouched(dropDown, touch) ? Finger::closesList : Finger::drags;
    stripStartX = strip->getPositionX();
    return true;
}

void TrialLayer::onTouchMoved(Touch* touch, Event*) {
    if (finger == Finger::ignored) return;
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    if (std::abs(way.x) > kTapSlop || std::abs(way.y) > kTapSlop) finger = Finger::drags;
    // The clamp holds the strip between the last page and the first. Pulling beyond either end
    // leaves x unchanged, so moved stays false and the frame is not hidden.
    const float x = std::clamp(strip->getPositionX() + touch->getDelta().x, lastStripX(), 0.0f);
    if (std::abs(way.x) < kLeastDrag || x == strip->getPositionX()) return;
    moved = true;
    strip->setPositionX(x);
    setInfoVisible(false);
    challengeButton->setEnabled(false);
}

// Both states are reset as they are read, so the next touch starts afresh. A touch that never
// moved the strip causes no slide.
void TrialLayer::onTouchEnded(Touch*, Event*) {
    if (std::exchange(finger, Finger::ignored) == Finger::closesList) setDropDownOpen(false);
    if (std::exchange(moved, false)) slideToPage();
}

void TrialLayer::onTouchCancelled(Touch* touch, Event* event) { onTouchEnded(touch, event); }

// On to the next page after a long drag, back after a short one, slowing down.
void TrialLayer::slideToPage() {
    const float x = strip->getPositionX();
    // Counts the points past the last whole page, so a drag over several pages is judged by its
    // remainder: 960 points count as 150.
    const int beyond = static_cast<int>(std::abs(x - stripStartX)) % kPageWidth;
    if (beyond == 0 || x <= lastStripX()) return snap();
    // From -810 to -960 gives 150, enough to turn: way is -(810 - 150) = -660 and the strip ends
    // at -1620. From -810 to -860 gives only 50, so way is +50 and it returns.
    const int way = (beyond >= kDragToTurn ? kPageWidth - beyond : -beyond) * (x > stripStartX ? 1 : -1);
    const int eighth = way / 8, sixteenth = way / 16;
    const auto move = [](int distance, float seconds) {
        return MoveBy::create(seconds, {static_cast<float>(distance), 0});
    };
    busy = true;
    // The integer divisions lose points, which the last move makes up. For -660 the moves are
    // -492, -82, -41, -41 and -4. The pause keeps the frame hidden and touches ignored for another
    // half second.
    strip->runAction(Sequence::create(move(6 * eighth, 0.2f), move(eighth, 0.1f), move(sixteenth, 0.1f),
                                      move(sixteenth, 0.2f), move(way - 7 * eighth - 2 * sixteenth, 0.4f),
                                      DelayTime::create(0.5f), CallFunc::create([this] { snap(); })));
}

// The slide is counted in whole points and may end a fraction short of its page.
void TrialLayer::snap() {
    // A strip at -1619.5 gives 1.9994, rounded to 2, hence trial 3. The fades must follow this
    // call, which shows the labels again and creates the emblem that is to fade in.
    updateRTDate(static_cast<int>(std::lround(-strip->getPositionX() / kPage.width)) + 1);
    for (Node* node : std::initializer_list<Node*>{firstKillPanel, nameLabel, floorLabel}) fadeIn(node, kFadeSeconds);
    fadeIn(emblem, kEmblemFadeSeconds);
}
