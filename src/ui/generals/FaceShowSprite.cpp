/*
 * Builds a general's card once and refills the same parts for whichever general it is given.
 * addPortrait() has to come first, since power, pips and ball all hang on the quality frame that
 * it makes; updateShowById() then needs all of them. The combat power is left to a PowerRoll,
 * which a scheduled step drives until it has finished. A tap is armed when the touch begins and
 * reported to the opener when it ends.
 */
#include "ui/generals/FaceShowSprite.h"

#include "core/ChessSound.h"
#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "net/ITools.h"
#include "ui/generals/TrainingBall.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kArrowFile = "ui_effect/ani_jiantou/ani_jiantou.ExportJson";
constexpr const char* kPip = "img_ui/actor_info/job_icon1.png";
constexpr const char* kHighPip = "img_ui/actor_info/job_icon2.png"; // from the sixth stage on
// The cutout of the face picture that the card shows: left, top, width and height.
constexpr Rect kFaceCrop{74, 9, 136, 176};
constexpr Vec2 kCorner{0, 0}, kLeft{0, 0.5f};
constexpr Vec2 kBallPlace{132, 200};
constexpr Color4B kTextColor{240, 240, 240, 255};
constexpr Color4B kOutlineColor{17, 17, 17, 100};
constexpr float kBallScale = 0.28f, kArrowScale = 0.7f;
constexpr int kCardTapped = 1; // what the opener hears

// The tutorial finds the card's parts by name.
template <class T>
T* addPart(const char* name, Node* parent, T* part, const Vec2& place, const Vec2& anchor = {0.5f, 0.5f}) {
    part->setName(name);
    return uiAdd(parent, part, place, anchor);
}

} // namespace

FaceShowSprite* FaceShowSprite::create(int generalId, EventDelegate* delegate) {
    return createRef<FaceShowSprite>(generalId, delegate);
}

FaceShowSprite::FaceShowSprite() {
    // Has to happen before init(), because addPower() creates the arrow from this file.
    ArmatureDataManager::getInstance()->addArmatureFileInfo(getRespath(kArrowFile, 0, 1));
}

FaceShowSprite::~FaceShowSprite() {
    // Undoes the constructor's registration, so the path must be the same in both.
    ArmatureDataManager::getInstance()->removeArmatureFileInfo(getRespath(kArrowFile, 0, 1));
}

bool FaceShowSprite::init(int id, EventDelegate* opener) {
    if (!YxSprite::init()) return false;
    delegate = opener;
    generalId = id;
    addPortrait();
    addPower();
    addPips();
    addBall();
    updateShowById(id);
    // Children don't give a sprite a size, so the card takes over that of its frame for those who
    // lay it out.
    setContentSize(cardFrame->getContentSize());
    return true;
}

// --- building -------------------------------------------------------------

void FaceShowSprite::addPortrait() {
    cardFrame = addPicture(this, "img_ui/bg_frame/fc_frameBig.png", {}, kCorner);
    const Size size = cardFrame->getContentSize();
    // This face, like the cost of 10 and the level of 99 below, only stands in until
    // updateShowById() fills in a general.
    face = addPart("faceSp", cardFrame, ITools::getInstance()->getSpriteWithPath("img/Face/1.png"),
                   {size.width / 2, size.height - 4}, {0.5f, 1});
    face->setTextureRect(kFaceCrop);
    // Added to the card after the frame that holds the face, so it is drawn over the face.
    qualityFrame = addPart("faceBgSpw", this, uiPicture("img_ui/bg_frame/fc_frameBigw_1.png"), middleOf(cardFrame));

    const Vec2 centre = middleOf(qualityFrame);
    costLabel = addPart("costLab", qualityFrame, makeLabel("10", {.size = 18}), centre + Vec2(-52, 81));
    costLabel->setTextColor(kTextColor);
    levelLabel = addPart("lvLab", qualityFrame, makeLabel("99", {.size = 12}), centre + Vec2(35, -84));
    levelLabel->setTextColor(kTextColor);
    levelLabel->enableOutline(kOutlineColor, 1);
}

void FaceShowSprite::addPower() {
    powerGround = addPicture(qualityFrame, "img_ui/new_actor_info/frame_2.png", middleOf(qualityFrame) + Vec2(0, -62));
    powerTitle = addPart("CESp", powerGround, uiPicture("img_ui/new_actor_info/text_2.png"), {26, 2}, kCorner);
    // Begins with the value last shown for this general, from which showPower() lets it roll.
    Label* number = Label::createWithBMFont(getRespath("img_ui/num/num_zhanlismall.fnt", 0, 1),
                                            IntToString(PowerRoll::lastShown(generalId)));
    power.number = addPart("CENum", powerTitle, number, {powerTitle->getContentSize().width + 2, -17}, kCorner);
    // Gets its place only in showPower(), as that depends on the width of the number.
    power.arrow = addPart("CEArrow", powerTitle, Armature::create("ani_jiantou"), {}, kLeft);
    power.arrow->setScale(kArrowScale);
    power.arrow->getAnimation()->play("ani_up");
}

void FaceShowSprite::addPips() {
    const Vec2 centre = middleOf(qualityFrame);
    for (int i = 0; i < kPips; ++i) {
        // The base stays visible for good; the pip laid over it is what showPips() switches, so a
        // missing stage shows as an empty base.
        Sprite* base = uiPicture("img_ui/actor_info/job_icon.png");
        const Vec2 place(centre.x - 60 + static_cast<float>(i) * base->getContentSize().width, centre.y - 87);
        uiAdd(qualityFrame, base, place, kLeft);
        pips[i] = addPicture(qualityFrame, kPip, place, kLeft);
        pips[i]->setName(Fmt("jobIcon%d", i + 1));
    }
}

void FaceShowSprite::addBall() {
    // The ball and the type badge share one place, and each fill shows just one of them.
    ball = addPart("ballSp", qualityFrame, TrainingBall::create(1, delegate, 0), kBallPlace);
    ball->setScale(kBallScale);
    heroType = addPart("heroType", qualityFrame, uiPicture("img_ui/actor_info/herotype_1.png"), kBallPlace);
}

// --- filling --------------------------------------------------------------

void FaceShowSprite::updateShowById(int id) {
    // Remembered because showPower() starts the roll under this id.
    generalId = id;
    // Ids count from 1, the map and the design table from 0. For a general who isn't found the
    // card keeps its previous contents.
    const auto found = history->actorMap.find(id - 1);
    const ActorAttr* design = vxData->m_mDicHero[id - 1];
    if (found == history->actorMap.end() || !design) return;
    HistoryActor& general = *found->second;

    ball->updateShowById(id);
    uiSetPicture(qualityFrame, Fmt("img_ui/bg_frame/fc_frameBigw_%d.png", design->quality));
    // A new texture leaves the cutout from addPortrait() in force, so the face is cropped as
    // before.
    face->setTexture(ITools::getInstance()->getTextureWithPath(general.getBigFacePath()));
    costLabel->setString(IntToString(general.getActorCost()));
    levelLabel->setString(Fmt("%d %s", general.GetActorLv(), LL("ji")));
    showBallOrBadge(design->hero_type);
    showPips(general.grade);
    showPower(general);
}

// The extended generals don't train.
void FaceShowSprite::showBallOrBadge(int type) {
    // Type 0 loads no picture; the badge is merely hidden and the ball shown instead.
    if (type) uiSetPicture(heroType, Fmt("img_ui/actor_info/herotype_%d.png", type));
    heroType->setVisible(type != 0);
    ball->setVisible(type == 0);
}

// Ten stages on five pips: from the sixth on they turn into the higher kind one by one.
void FaceShowSprite::showPips(int quality) {
    for (int i = 0; i < kPips; ++i) {
        // Stage 7 gives 7 - 5 = 2, so the first two pips take the higher picture and all five are
        // visible. Stage 3 gives -2: none is of the higher kind, and only the first three show.
        uiSetPicture(pips[i], i < quality - kPips ? kHighPip : kPip);
        pips[i]->setVisible(i < quality);
    }
}

void FaceShowSprite::showPower(const HistoryActor& general) {
    // A refill can come while the number is still rolling; the step already scheduled then carries
    // on and isn't scheduled a second time.
    if (power.start(generalId, general) && !isScheduled(&FaceShowSprite::scheduleFun))
        schedule(&FaceShowSprite::scheduleFun, PowerRoll::kInterval);
    const Size title = powerTitle->getContentSize();
    // The number begins 2 beyond the title, so the 4 leaves a gap of 2 between number and arrow.
    power.arrow->setPosition(title.width + power.number->getContentSize().width + 4, title.height / 2);
}

void FaceShowSprite::scheduleFun(float) {
    // Once the roll reports its end the step stops, until a later fill starts it again.
    if (!power.tick()) unschedule(&FaceShowSprite::scheduleFun);
}

// Lasts only until the next fill, which sets the ball's visibility again by the general's type.
void FaceShowSprite::canShowBall(bool visible) { ball->setVisible(visible); }

// --- taps -----------------------------------------------------------------

bool FaceShowSprite::onTouchBegan(Touch* touch, Event*) {
    // Cleared first, so that no earlier touch can leave the card armed when this one is refused or
    // lands on the ball.
    tapArmed = false;
    // A hidden card doesn't claim the touch, which leaves it to others.
    if (!isVisibleInTree()) return false;
    // The ball answers for itself: one tap opens one screen.
    const bool isOnBall =
        ball->isVisible() && Rect({}, ball->getContentSize()).containsPoint(ball->convertTouchToNodeSpace(touch));
    // The touch is claimed here but not armed, so its end reports nothing.
    if (isOnBall || !delegate || !isTouched(cardFrame, touch)) return true;
    PlayEffect(0);
    tapArmed = true;
    return true;
}

void FaceShowSprite::onTouchEnded(Touch* touch, Event*) {
    // The exchange disarms the card whatever follows, so one touch reports at most once. The
    // finger must also lift on the frame, and the opener is checked again because he is held
    // weakly and may have gone since the touch began.
    if (std::exchange(tapArmed, false) && delegate && isTouched(cardFrame, touch)) delegate->updateShow(kCardTapped);
}
