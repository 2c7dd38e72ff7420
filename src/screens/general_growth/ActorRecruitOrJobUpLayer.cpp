/*
 * Fills one card in two ways: for a general who has joined, with his name and effects, and for one
 * with a new job, with his jobs and what he has gained by it. Both init overloads start with
 * addCard, which creates the panel that the other helpers draw on, so it has to run before them.
 * The joined card reads mostly from the design tables, the job card from the general's own record.
 * The gains share a row counter, so the order of the calls is the order on the card.
 */
#include "screens/general_growth/ActorRecruitOrJobUpLayer.h"

#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kFanfareSound = 144;
constexpr int kLastOrdinaryGrade = 5;
constexpr float kNameX = 313, kNameY = 45;
constexpr Color4B kVeil{0, 0, 0, 180}, kSoftEdge{0, 0, 0, 100}, kHardEdge{0, 0, 0, 255}, kGainEdge{13, 25, 0, 255};
constexpr Color3B kNewColor{242, 195, 56}, kGainColor{150, 255, 40};
constexpr const char* kSeparator = "img_ui/actor_info/line1.png";

// Ordinary generals stop one level short of what their last grade allows.
int highestLevel(int heroId, int grade) {
    const NetHeroGradeup* row = vxData->m_mHeroGradeup[grade];
    // Also the sign that there is nothing to compare: the job card leaves out its limit rows when
    // the former grade answers 0.
    if (!row) return 0;
    return grade == kLastOrdinaryGrade && !vxData->isExHero(heroId) ? row->max_lv - 1 : row->max_lv;
}

} // namespace

bool ActorRecruitOrJobUpLayer::init(int heroId) {
    if (!YxLayer::init()) return false;
    // The design table is keyed one below the hero id, so hero 12 is read under 11. The effects
    // table in addEffects takes the hero id itself.
    ActorAttr* design = vxData->m_mDicHero[heroId - 1];
    // True even without a general or design, so that the card still opens and a tap can close it.
    // The effects and the name are then left out.
    if (!addCard(heroId, "img_ui/text/text54.png") || !design) return true;
    addLabel(panel, design->getActorName(), {.size = 32, .color = kNewColor, .outline = kSoftEdge, .outlineWidth = 2},
             {kNameX, kNameY});
    addEffects(heroId);
    addPicture(panel, "img_ui/text/text53.png", {middleOf(panel).x, -16});
    return true;
}

bool ActorRecruitOrJobUpLayer::init(int heroId, bool rangeUp, bool moveUp) {
    if (!YxLayer::init()) return false;
    HistoryActor* general = addCard(heroId, "img_ui/text/text42.png");
    if (!general) return true;
    const OccupationType* jobClass = general->getOccupationType();
    // One plate in the middle once his grade is past the class's cval. Up to that value, two
    // plates show the step from the old job to the new one.
    if (jobClass && general->grade > jobClass->cval) // he has the last job of his class already
        addJob(general->getJobId(), kNameX, kNewColor);
    else
        addJobs(general->getJobId());
    // Both captions get the same pair of numbers, since one value of the grade table limits both.
    // These rows take the first two places, and range and move follow below.
    if (const int before = highestLevel(heroId, general->grade - 1); before != 0)
        for (const char* limit : {"zuidadengji", "xunlianzuidazhi"})
            addRaisedLimit(limit, before, highestLevel(heroId, general->grade));
    if (rangeUp) addGain("gongjifanweizengjia", false);
    if (moveUp) addGain("yidonglishangsheng", false);
    return true;
}

void ActorRecruitOrJobUpLayer::onEnter() {
    YxLayer::onEnter();
    PlayEffect(kFanfareSound);
}

HistoryActor* ActorRecruitOrJobUpLayer::addCard(int heroId, const char* title) {
    addChild(LayerColor::create(kVeil));
    panel = addPicture(this, "img_ui/actor_info/bg54.png", uiScreenCentre());
    // Looked up with find, so that an unknown id adds no empty entry to the game state.
    const auto found = history->actorMap.find(heroId - 1);
    HistoryActor* general = found == history->actorMap.end() ? nullptr : found->second;
    if (general) {
        const Sprite* bust = uiAdd(panel, ITools::getInstance()->getSpriteWithPath(general->getBigFacePath()),
                                   Vec2(164, 78), kAtBottomLeft);
        // The bust stands on its lower left corner at x 164, so half its width gives its middle: a
        // bust 200 wide puts the line at 264.
        addPicture(panel, kSeparator, {164 + bust->getContentSize().width / 2, 78});
    } else {
        log("no general %d to show", heroId);
    }
    addPicture(panel, title, {middleOf(panel).x, panel->getContentSize().height - 55}, kAtBottom);
    // The screen below has texts of its own there.
    const Vec2 hint(middleOf(panel).x, -54);
    // Placed by its lower left corner, hence half of 300 by 40 is taken off to centre it on the
    // hint.
    LayerColor* plate = LayerColor::create(Color4B(0, 0, 0, 220));
    plate->setContentSize({300, 40});
    uiAdd(panel, plate, hint - Vec2(150, 20), kAtBottomLeft);
    addPicture(panel, "img_ui/text/text43.png", hint);
    return general;
}

void ActorRecruitOrJobUpLayer::addEffects(int heroId) {
    // Counts only the effects that are drawn, so one missing from the table leaves no gap in the
    // rows.
    int shown = 0;
    for (const auto& [slot, offer] : vxData->m_mHeroOpenSeid[heroId]) {
        const Seid* effect = vxData->m_mSeid[offer->seid];
        if (!effect) {
            log("general %d: no effect %d", heroId, offer->seid);
            continue;
        }
        // Each row is 56 lower and the columns alternate: the first stands at (538, 223), the
        // second at (612, 167), the third at (538, 111).
        const Vec2 place(538 + 74.f * static_cast<float>(shown % 2), 223 - 56.f * static_cast<float>(shown));
        uiAdd(panel, SeidElemSprite::create(offer->seid, 0.7f, 0), place)->updateShowById(offer->seid, 0, false);
        addLabel(panel, effect->sename, {.size = 20, .outline = kSoftEdge, .anchor = kAtLeft}, place + Vec2(36, 0));
        addPicture(panel, kSeparator, place - Vec2(22, 27), kAtTopLeft);
        ++shown;
    }
}

void ActorRecruitOrJobUpLayer::addJob(int jobId, float x, const Color3B& color) {
    Sprite* plate = addPicture(panel, "img_ui/actor_info/cont13.png", {x, kNameY});
    // A job that the table lacks leaves its plate blank.
    if (const OccupationAttr* job = vxData->m_mOccupationAttr[jobId])
        addLabel(plate, job->name, {.size = 24, .color = color, .outline = kSoftEdge}, middleOf(plate));
}

void ActorRecruitOrJobUpLayer::addJobs(int jobId) {
    // Relies on the job before having the id one lower: job 8 is shown as risen from 7.
    addJob(jobId - 1, 228, Color3B::WHITE);
    addJob(jobId, 390, kNewColor);
    addPicture(panel, "img_ui/actor_info/arrow1.png", {277, kNameY}, kAtLeft);
}

Label* ActorRecruitOrJobUpLayer::addGain(const char* key, bool highlighted) {
    TextLook look{.size = 22, .anchor = kAtLeft};
    if (highlighted) {
        look.color = kGainColor;
        look.outline = kGainEdge;
    }
    // The counter moves on with each call; the third gain, with gains at 2, stands at y 104.
    const Vec2 place(514, 204 - 50.f * static_cast<float>(gains++));
    addPicture(panel, kSeparator, place - Vec2(0, 27), kAtTopLeft);
    Label* text = addLabel(panel, LL(key), look, place);
    text->setName(key);
    return text;
}

void ActorRecruitOrJobUpLayer::addRaisedLimit(const char* key, int before, int after) {
    // The caption is anchored at its left edge, so its length does not shift the numbers: the old
    // one ends at x 688, the arrow is at 724 and the new one begins at 760.
    const Vec2 place = addGain(key, true)->getPosition() + Vec2(174, 0);
    addLabel(panel, std::to_string(before), {.size = 22, .outline = kHardEdge, .anchor = kAtRight}, place);
    addPicture(panel, "img_ui/actor_info/arrow2.png", place + Vec2(36, 0));
    addLabel(panel, std::to_string(after), {.size = 22, .color = kNewColor, .outline = kHardEdge, .anchor = kAtLeft},
             place + Vec2(72, 0));
}
