/*
 * Shows the trials as a row of picture cards that scrolls sideways, and opens the one that is
 * tapped. Cards are made in the order of the trial table, and each carries its trial's id as its
 * tag. One listener on the scroll container finds the tapped card and passes that tag to
 * openTrial.
 */
#include "screens/challenges/TrialChooseLayer.h"

#include "model/TrialData.h"
#include "screens/challenges/TrialLayer.h"
#include "screens/challenges/TrialParts.h"
#include "ui/generals/HeroListLayer.h"

namespace {

constexpr Size kView{750, 370};
constexpr float kCardStep = 280;

// An open trial leads to its screen, a closed one to the list of its open_hero. The id must be in
// the trial table, as the entry is used unchecked; the cards' tags come from there.
void openTrial(int trialId) {
    PlayEffect(kClickSound);
    if (TrialData::getInstance()->isCurWarOpen(trialId)) return openScreen(TrialLayer::create());
    openScreen(HeroListLayer::create(vxData->m_mTrialBase[trialId]->open_hero));
}

} // namespace

bool TrialChooseLayer::init() {
    if (!YxLayer::init()) return false;
    initShow();
    initTouch();
    return true;
}

void TrialChooseLayer::initShow() {
    // The view is made inside this callback, which has to run before addTrialWindow returns, since
    // the lines below use scrollView.
    Sprite* window = addTrialWindow(this, [this](Sprite* sky) {
        scrollView = uiAdd(sky, ScrollView::create(kView), {30, 15}, kAtBottomLeft);
    });
    addTrialCorner(this, window, 12, kCloseSound);
    scrollView->setName("scrollView");
    scrollView->setDirection(ScrollView::Direction::HORIZONTAL);
    scrollView->setBounceable(false);
    // Four trials, for example, need 4 * 280 = 1120, of which 750 are in view.
    scrollView->setContentSize({kCardStep * static_cast<float>(vxData->m_mTrialBase.size()), kView.height});
    scrollView->getContainer()->setName("containerLayer");
    for (const auto& [_, trial] : vxData->m_mTrialBase) addCard(*trial);
}

void TrialChooseLayer::addCard(const TrialBase& trial) {
    // The number of cards so far is the place of this one. Place 0 takes picture 1 and is centred
    // at 140, place 1 takes picture 2 and is centred at 420.
    const int place = static_cast<int>(cards.size());
    Sprite* card = addPicture(scrollView, Fmt("img_ui/yyt/new/pic_%d.png", place + 1),
                              {kCardStep * (static_cast<float>(place) + 0.5f), kView.height / 2});
    card->setName(Fmt("spNode%d", place));
    card->setTag(trial.id);
    cards.push_back(card);

    const Size size = card->getContentSize();
    const Vec2 framePlace = middleOf(card) + Vec2(0, 4);
    addPicture(card, "img_ui/yyt/new/frame_1.png", framePlace);
    // A closed trial gets a cover and ends here, without name or floor.
    if (!TrialData::getInstance()->isCurWarOpen(trial.id))
        return addPicture(card, "img_ui/yyt/new/frame_1_cut.png", framePlace)->setName(Fmt("closeSp%d", place));
    addTrialName(card, trial.name, 24, {size.width / 2, size.height - 50});
    addTrialFloor(card, {size.width / 2, size.height - 85})->setString(trialFloorText(trial));
}

void TrialChooseLayer::initTouch() {
    listenToTaps(scrollView->getContainer(), [this](Touch* touch) {
        // Cards scrolled out of view still have a position on the screen, so a tap outside the
        // view must be dropped before the search or it could open one of them.
        if (!scrollView->getViewRect().containsPoint(touch->getLocation())) return;
        const auto card = std::ranges::find_if(cards, [touch](const Sprite* one) { return isTouched(one, touch); });
        if (card != cards.end()) openTrial((*card)->getTag());
    });
}
