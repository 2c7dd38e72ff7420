// The county map's right panel, which tells about the selected stage.
#include "screens/county/CampaignLayer.h"

#include "screens/campaign/StageParts.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kAmber{253, 179, 0}, kPale{242, 242, 242};
constexpr float kLeft = 15;
// Earned stars are found again by tag: tags 4, 5 and 6 belong to the first, second and third star,
// and updateWarInfo shows or hides them by that number.
constexpr int kStars = 3, kFirstEarnedStarTag = 4;
constexpr int kDaysInWeek = 7;
constexpr float kRewardStep = 47, kRewardGap = 3, kRewardScale = 0.7f;
// Both the visible window of the reward strip and the area in which tapReward accepts a tap, so
// the two cannot drift apart.
constexpr Size kStripView{284, 52};

// Centre of a day's name within weekInfoSp, counted from 1: day 1 lies at 91 + 25 = 116 and day 7
// at 91 + 175 = 266.
float dayColumn(int day) { return 91 + 25 * static_cast<float>(day); }

} // namespace

// --- building ---------------------------------------------------------------

void CampaignLayer::initWarInfoShow() {
    // The panel comes first because everything below is hung on it. bgSprite has to exist already,
    // and so does sweepMI, which addBattleButtons touches. The reward strip is not built here but
    // in addGoodsShowElem, which needs rightBg.
    rightBg = addPicture(bgSprite, "img_ui/event/bg2.png", {bgSprite->getContentSize().width, 0}, kAtBottomRight);
    addHeadline();
    warInfo = addLabel(rightBg, "", {.size = 14, .anchor = kAtTopLeft, .width = 282}, {kLeft, 360});
    Sprite* heading = addPicture(rightBg, "img_ui/event/_0031_cont10.png", {middleOf(rightBg).x, 264});
    addLabel(heading, LL("kehuodedejiangli"), {.size = 16, .color = kPale}, middleOf(heading));
    addPicture(rightBg, "img_ui/event/_0030_cont11.png", heading->getPosition() - Vec2(0, 44));
    addConditions();
    addBattleButtons();
}

void CampaignLayer::addHeadline() {
    const auto [width, height] = rightBg->getContentSize();
    warName = addLabel(rightBg, "", {.size = 24, .color = kAmber, .anchor = kAtTopLeft}, {kLeft, height - 18});
    Label* enemies =
        addLabel(rightBg, Fmt("%s %s", LL("dijundengchang"), LL("dengji")),
                 {.size = 16, .outline = Color4B::BLACK, .anchor = kAtTopLeft}, warName->getPosition() - Vec2(0, 38));
    // The level range starts 4 to the right of the caption's measured width, so a longer
    // translation pushes it along instead of running into it.
    enemyLv = addLabel(rightBg, "60-75", {.size = 19, .outline = Color4B::BLACK, .anchor = kAtTopLeft},
                       enemies->getPosition() + Vec2(enemies->getContentSize().width + 4, 2));

    starBg = addPicture(rightBg, "img_ui/event/_0037_cont6.png", {width - 16, height - 10}, kAtTopRight);
    starBg->setName("starBg");
    // Only the bar itself vanishes. In cocos2d-x a sprite does not pass its opacity on to its
    // children unless cascading is switched on, so the stars on it stay visible.
    starBg->setOpacity(0);
    const Rect bar = starBg->getBoundingBox();
    for (int i = 0; i < kStars; ++i) {
        // Centres of three equal thirds, in whole pixels: a bar 90 wide gets its stars at 15, 45
        // and 75. The earned star lies exactly over its empty holder, so hiding it uncovers the
        // holder.
        const Vec2 place{std::trunc(bar.size.width / 6) + std::trunc(bar.size.width / 3) * i, bar.size.height / 2};
        addPicture(starBg, "img_ui/event/_0076_star-cont.png", place);
        addPicture(starBg, "img_ui/event/_0077_star.png", place)->setTag(kFirstEarnedStarTag + i);
    }
    // The origin of the bar's box is its lower left corner, so this picture hangs 4 below the
    // stars, flush with their left edge.
    sdinfoBg = addPicture(rightBg, "img_ui/event/cont23.png", bar.origin - Vec2(0, 4), kAtTopLeft);
    sdinfoBg->setVisible(false);
}

void CampaignLayer::addConditions() {
    const auto addBand = [&](float y) {
        return addPicture(rightBg, "img_ui/event/_0032_cont9.png", {middleOf(rightBg).x, y});
    };
    Sprite* days = addBand(121);
    weekInfoSp = addPicture(days, "img_ui/event/text8.png", {4, middleOf(days).y}, kAtLeft);
    weekInfoSp->setName("weekInfoSp");
    const float line = middleOf(weekInfoSp).y;
    // The mark of today's column is added before the names, so the day's name is drawn on top of
    // it. It is placed once, for the weekday that maps was built with.
    addPicture(weekInfoSp, "img_ui/event/_0023_mark.png", {dayColumn(maps.getWeekDay()), line});
    for (int day = 1; day <= kDaysInWeek; ++day) {
        // The seventh day has a text key of its own; days 1 to 6 use their number, such as shuzi3
        // for day 3. The tag is the day, by which updateWarInfo recolours the name.
        const std::string key = day == kDaysInWeek ? "ri" : Fmt("shuzi%d", day);
        addLabel(weekInfoSp, LL(key.c_str()), {.size = 16}, {dayColumn(day), line})->setTag(day);
    }
    Sprite* level = addBand(87);
    rank = addLabel(level, LL("ranklv"), {.size = 16, .color = kAmber}, middleOf(level));
}

void CampaignLayer::addBattleButtons() {
    constexpr float kLine = 30;
    const auto raised = [](const char* picture, const char* caption) {
        return ButtonLook{.picture = picture, .captionPicture = caption, .captionShift = {0, 3}};
    };
    // Shared by dispatchMI and menuItem: both start the same battle, and updateButtons shows one
    // or the other depending on the view.
    const auto fight = [this] { clickBattleBack(); };
    crusadeMI = addButton(rightBg, "crusadeMI", raised("img_ui/event/_0022_button1.png", "img_ui/event/text9.png"),
                          {88, kLine}, [this] { clickSweepBack(false); });
    dispatchMI = addButton(rightBg, "dispatchMI", raised("img_ui/event/_0021_button2.png", "img_ui/event/text10.png"),
                           {232, kLine}, fight);
    menuItem = addButton(rightBg, "menuItem", {.picture = kRedButton, .captionPicture = "img_ui/event/text1.png"},
                         {middleOf(rightBg).x, kLine}, fight);
    // All stay hidden until updateButtons knows the view and the stage. sweepMI is not made in
    // this function and must not be null by now.
    for (Node* button : {crusadeMI, dispatchMI, menuItem, sweepMI}) button->setVisible(false);
}

void CampaignLayer::addGoodsShowElem() {
    // Must run before the first updateWarInfo, which fills this strip. Taps are heard on the
    // container, and tapReward works out which icon was meant.
    scrollView = uiAdd(rightBg, ScrollView::create(kStripView, nullptr), {18, 194}, kAtBottomLeft);
    scrollView->setDirection(ScrollView::Direction::HORIZONTAL);
    listenToTaps(scrollView->getContainer(), [this](Touch* touch) { tapReward(touch); });
}

// --- showing a stage --------------------------------------------------------

void CampaignLayer::updateWarInfo(int warId) {
    // A slot must be selected and the table must hold warId, since both are dereferenced
    // unchecked. The slot supplies the player's stars and access, the war the fixed texts and
    // rewards, so warId has to be the selected slot's stage.
    const NetWarInfo& war = *vxData->m_mNetWarInfo[warId];
    const StageSlot& slot = *selectedSlot();
    // Without an entry for the map the name picture stays as it was.
    if (const NetMapName* map = vxData->m_mNetMapName[war.mapid])
        uiSetPicture(stateName, Fmt("img_ui/county/text_county%d.png", map->text_county_img));
    warName->setString(war.name);
    enemyLv->setString(enemyLevelsText(war));
    // With starNum 2 the stars tagged 4 and 5 show and the one tagged 6 is hidden.
    for (int i = 0; i < kStars; ++i) starBg->getChildByTag(kFirstEarnedStarTag + i)->setVisible(i < slot.starNum);
    uiSetPicture(sdinfoBg, slot.hasAllStars() ? "img_ui/event/cont21.png" : "img_ui/event/cont23.png");
    warInfo->setString(war.describe);
    for (int day = 1; day <= kDaysInWeek; ++day)
        weekInfoSp->getChildByTag(day)->setColor(opensOn(war, day) ? Color3B::WHITE : Color3B::GRAY);
    // Rank 0 means that the stage asks for no rank, so the line disappears.
    rank->setVisible(war.rank != 0);
    rank->setString(Fmt("%s %d", LL("ranklv"), war.rank));
    updateButtons(slot);
    updateGoodsShowElem(war);
}

// Only side stages are swept from here.
void CampaignLayer::updateButtons(const StageSlot& slot) {
    // Side stages show the pair crusadeMI and dispatchMI along with stars and sweepMI; the other
    // views get the single menuItem, which shares the pair's place at the bottom of the panel.
    const bool sweeps = curView == kSideView;
    for (Node* node : std::initializer_list<Node*>{starBg, sdinfoBg, sweepMI, crusadeMI, dispatchMI})
        node->setVisible(sweeps);
    menuItem->setVisible(!sweeps);
    if (sweeps) updateSweepBattleData();
    // Sweeping asks for all stars on top of a playable stage; fighting asks only that it is
    // playable.
    crusadeMI->setEnabled(slot.isPlayable() && slot.hasAllStars());
    dispatchMI->setEnabled(slot.isPlayable());
    menuItem->setEnabled(slot.isPlayable());
}

// Icons are pooled: they are made when a stage has more rewards than any before it and are reused
// afterwards. Hiding them all first keeps the surplus of a longer list from showing, as when three
// rewards follow five.
void CampaignLayer::updateGoodsShowElem(const NetWarInfo& war) {
    for (GoodsElemSprite* icon : rewardIcons) icon->setVisible(false);
    int count = 0;
    for (const auto& [_, reward] : war.reward) {
        // count grows by one per reward and the pool grows with it, so it can equal the pool's
        // size but never pass it.
        if (count == std::ssize(rewardIcons)) {
            GoodsElemSprite* icon = GoodsElemSprite::create(0, 1, kRewardScale, false);
            icon->closeTouchFun();
            icon->setName(Fmt("reward%d", count));
            const Vec2 place{kRewardGap + kRewardStep * count, kStripView.height / 2};
            rewardIcons.push_back(uiAdd(scrollView->getContainer(), icon, place, kAtLeft));
        }
        rewardIcons[count]->setVisible(true);
        // The icon keeps pointing at its entry in rewardGoods. A std::map leaves its entries in
        // place when it grows, which a vector would not.
        showStageReward(rewardIcons[count], rewardGoods[count], reward);
        ++count;
    }
    // Three rewards give 47 * 3 + 6 = 147, less than the strip's 284; from six on (288) there is
    // something to scroll. The offset is then reset, or a new stage would open at the last one's
    // scroll position.
    scrollView->setContentSize(Size(kRewardStep * count + 2 * kRewardGap, kStripView.height));
    scrollView->setContentOffset({});
}

void CampaignLayer::tapReward(const Touch* touch) {
    // Icons that are scrolled out of the strip lie over the map, unseen.
    if (!Rect({}, kStripView).containsPoint(scrollView->convertToNodeSpace(touch->getLocation()))) return;
    // Pooled icons that are hidden keep their places, so visibility is checked before the touch.
    for (GoodsElemSprite* icon : rewardIcons)
        if (icon->isVisible() && isTouched(icon, touch)) return icon->addGoodsInfoLayer();
}
