/*
 * Builds the card once and then refills the same nodes for whichever general is asked for. init()
 * runs the three add methods, fills the card through updateShow() and takes on the background's
 * size; addPortrait() comes first because the other two hang their parts on background.
 * updateShow() combines the hero's fixed data with the player's record of him and hands them to
 * showName(), showStars() and showPower(). The power number rolls on a timer that runs only while
 * PowerRoll has steps left.
 */
#include "screens/general_detail/ActorDetailsInfoSprite.h"

#include "ui/generals/TrainingBall.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kStar = "img_ui/actor_info/0_0051_icon2.png";
constexpr const char* kHighStar = "img_ui/actor_info/0_0051_icon2_2.png"; // from the sixth stage on
constexpr float kStarPitch = 18, kNameSize = 18, kBallScale = 0.28f;
constexpr Vec2 kBallPlace{30, 25};
constexpr Color4B kOutline{0, 0, 0, 255};

// Returns the node with its own type, so that creating, naming and storing it fit in one
// expression.
template <class T>
T* named(const char* name, T* node) {
    node->setName(name);
    return node;
}

} // namespace

bool ActorDetailsInfoSprite::init(int id, EventDelegate* opener) {
    if (!Sprite::init()) return false;
    delegate = opener;
    addPortrait();
    addPower();
    addInfoStrip();
    updateShow(id);
    setContentSize(background->getContentSize());
    return true;
}

// --- building -------------------------------------------------------------------

void ActorDetailsInfoSprite::addPortrait() {
    background = addPicture(this, "img_ui/actor_info/bg2_03.png", {0, -8}, kAtBottomLeft);
    const Size size = background->getContentSize();
    actorImg = named("actorImg", uiAdd(background, Sprite::create(), {size.width / 2, 1}, kAtBottom));
    nameBgSp = named("nameBgSp", uiAdd(background, Sprite::create(), {10, 186}, kAtTopLeft));
    // A width of 20 has room for one letter of size 18, so the name wraps after each letter and
    // reads from top to bottom.
    const TextLook downwards{
        .size = kNameSize, .color = {240, 220, 103}, .outline = Color4B(0, 0, 0, 150), .width = 20};
    nameLab = named("nameLab", addLabel(nameBgSp, "", downwards, {}));
    ballSp = named("ballSp", uiAdd(background, TrainingBall::create(1, this, 0), kBallPlace));
    ballSp->setScale(kBallScale);
    heroType = named("heroType", uiAdd(background, Sprite::create(), kBallPlace));
    jobName = named("jobName", addLabel(background, "", {.size = 16, .outline = kOutline, .anchor = kAtTopRight},
                                        {size.width - 8, 26}));
    // Lifts the job above the cost, the power frame and the info strip, which are added to the
    // same background later and would otherwise be drawn over it.
    jobName->setLocalZOrder(1);
    Sprite* cost = addPicture(background, "img_ui/actor_info/0_0049_icon_cost.png", {262, 162});
    costLab = named("costLab", addLabel(cost, "", {.size = 14, .outline = kOutline}, middleOf(cost)));
}

void ActorDetailsInfoSprite::addPower() {
    Sprite* frame = addPicture(background, "img_ui/new_actor_info/frame_1.png", {middleOf(background).x, 0}, kAtBottom);
    powerTitle = named("CESp", addPicture(frame, "img_ui/new_actor_info/text_1.png", {0, 4}, kAtBottomLeft));
    // The number and the arrow are children of the title, so hiding it hides all three while their
    // values are still updated.
    powerTitle->setVisible(false);
    Label* number = Label::createWithBMFont(getRespath("img_ui/num/num_zhanlibig.fnt", 0, 1), "0");
    power.number = named("CENum", uiAdd(powerTitle, number, {powerTitle->getContentSize().width + 4, 4}, kAtLeft));
    power.arrow = named("CEArrow", uiAdd(powerTitle, arrowFile.play("ani_up"), {}, kAtLeft));
    power.arrow->setVisible(false);
}

void ActorDetailsInfoSprite::addInfoStrip() {
    infoBgSp = addPicture(background, "img_ui/actor_info/0_0052_cont2.png", {0, -33}, kAtBottomLeft);
    const float right = infoBgSp->getContentSize().width, line = middleOf(infoBgSp).y;
    Sprite* strengthened = addPicture(infoBgSp, "img_ui/actor_info/0_0050_icon1.png", {23, line + 2});
    strengNum = named("strengNum", addLabel(strengthened, "", {.size = 14}, middleOf(strengthened)));
    campSp = named("campSp2", uiAdd(infoBgSp, Sprite::create(), {60, line}));
    for (int i = 0; i < kStars; ++i) {
        stars[i] = addPicture(infoBgSp, kStar, {0, line});
        stars[i]->setName(Fmt("star%d", i + 1));
    }
    addLabel(infoBgSp, LL("dengji"), {.size = 14}, {right - 50, line});
    levelLab = named("levelLab", addLabel(infoBgSp, "", {.size = 18, .anchor = kAtRight}, {right - 6, line}));
}

// --- filling --------------------------------------------------------------------

void ActorDetailsInfoSprite::updateShow(int id) {
    generalId = id;
    // Hero ids count from 1, these tables from 0: hero 12 is found at 11. If either entry is
    // missing, the card keeps the contents it had.
    ActorAttr* design = vxData->m_mDicHero[id - 1];
    const auto found = history->actorMap.find(id - 1);
    if (!design || found == history->actorMap.end()) return;
    HistoryActor& general = *found->second;

    // The bust is taller than the card, which shows its upper part.
    uiSetTexture(actorImg, ITools::getInstance()->getTextureWithPath(general.getBigFacePath()));
    const Size bust = actorImg->getContentSize();
    // The rectangle starts at the top of the texture, so the cut falls at the bottom. The 1 makes
    // up for the bust standing one unit above the card's edge: on a card 400 high, a bust of 520
    // shows its upper 399, and one of 300 shows whole.
    actorImg->setTextureRect({0, 0, bust.width, std::min(bust.height, background->getContentSize().height - 1)});
    showName(design->getActorName());
    ballSp->updateShowById(id);
    const OccupationAttr* job = vxData->m_mOccupationAttr[general.getJobId()];
    jobName->setString(job ? job->name : "");
    costLab->setString(std::to_string(general.getActorCost()));
    showStars(general.grade);

    // Special generals don't train.
    ballSp->setVisible(design->hero_type == 0);
    heroType->setVisible(design->hero_type != 0);
    if (design->hero_type != 0) uiSetPicture(heroType, Fmt("img_ui/actor_info/herotype_%d.png", design->hero_type));
    uiSetPicture(campSp, Fmt("img_ui/actor_info/camp_%d.png", design->camp));
    strengNum->setString(LL(Fmt("shuzi%d", general.getActorStrengLv()).c_str()));
    levelLab->setString(std::to_string(general.GetActorLv()));
    showPower(general);
}

void ActorDetailsInfoSprite::showName(const std::string& name) {
    // Measures an unwrapped label instead of counting bytes, as one letter may take several.
    // Full-width letters are as wide as the font size: 54 / 18 gives 3. Narrower letters count for
    // less.
    const int letters = static_cast<int>(makeLabel(name, {.size = kNameSize})->getContentSize().width / kNameSize);
    uiSetPicture(nameBgSp, letters <= 3 ? "img_ui/actor_info/name_bg1.png" : "img_ui/actor_info/name_bg2.png");
    nameLab->setString(name);
    // Names of one or two letters are spaced wider, to fill the same plate as those of three.
    nameLab->setLineHeight(letters <= 2 ? 24 : 18);
    nameLab->setPosition(middleOf(nameBgSp) + Vec2(2, -1));
}

void ActorDetailsInfoSprite::showStars(int quality) {
    // Centres the visible stars. For quality 3 the first stands 9 * 2 = 18 left of the middle, and
    // the row is -18, 0, 18. From quality 5 on the row keeps its five places.
    const float first = middleOf(infoBgSp).x - kStarPitch / 2 * static_cast<float>(std::min<int>(quality, kStars) - 1);
    for (int i = 0; i < kStars; ++i) {
        // Stages above five replace plain stars from the left: quality 7 shows two high stars and
        // three plain ones.
        uiSetPicture(stars[i], i < quality - kStars ? kHighStar : kStar);
        stars[i]->setVisible(i < quality);
        stars[i]->setPositionX(first + kStarPitch * static_cast<float>(i));
    }
}

void ActorDetailsInfoSprite::showPower(const HistoryActor& general) {
    // A new power may arrive while the last one is still rolling; the check keeps the timer that
    // is already running.
    if (power.start(generalId, general) && !isScheduled(&ActorDetailsInfoSprite::scheduleFun))
        schedule(&ActorDetailsInfoSprite::scheduleFun, PowerRoll::kInterval);
    centrePower();
}

void ActorDetailsInfoSprite::centrePower() {
    const Size title = powerTitle->getContentSize();
    // The 9 is the gap of 4 before the number and 5 after it. The arrow's width counts even while
    // it is hidden. With a title of 60, a number of 80 and an arrow of 20 the row is 169 wide; in
    // a frame whose middle is 150 it starts at 65.5, rounded down to 65.
    const float beforeArrow = title.width + power.number->getContentSize().width + 9;
    power.arrow->setPosition(beforeArrow, title.height / 2);
    const float row = beforeArrow + power.arrow->getContentSize().width;
    powerTitle->setPositionX(std::floor(middleOf(powerTitle->getParent()).x - row / 2));
}

void ActorDetailsInfoSprite::scheduleFun(float) {
    if (!power.tick()) unschedule(&ActorDetailsInfoSprite::scheduleFun);
}

// Holds until the next updateShow(), which decides by the hero's type again.
void ActorDetailsInfoSprite::canShowBall(bool visible) { ballSp->setVisible(visible); }

// The ball is brought up to date first, then the news goes on to the opener, if it still exists.
void ActorDetailsInfoSprite::ChildCloseLayer(int) {
    ballSp->updateShowById(generalId);
    if (EventDelegate* opener = delegate.get()) opener->ChildCloseLayer(0);
}
