/*
 * Builds a dimmed overlay about one general when init runs, and afterwards reads no data again.
 * init looks the general up twice, in the design table and among the player's actors, and needs
 * both entries before it builds anything. The frame then goes to addPerson and addTroop, which
 * place their nodes relative to it and keep no state.
 */
#include "screens/general_detail/BiographiesLayer.h"

#include "screens/general_detail/JobKind.h"
#include "ui/kit/Kit.h"

namespace {

void addPerson(Node* frame, HistoryActor& general, ActorAttr& design) {
    constexpr float kBustHeight = 216; // between the name plate and the title
    Sprite* face =
        uiAdd(frame, ITools::getInstance()->getSpriteWithPath(general.getBigFacePath()), {143, 138}, kAtBottom);
    // Shrinks a tall bust to fit but never enlarges a small one: a height of 432 gives 0.5, while
    // 108 would give 2 and stays at 1.
    face->setScale(std::min(1.0f, kBustHeight / face->getContentSize().height));
    Sprite* plate = addPicture(frame, "img_ui/qianlixing/new/cont_1.png", {110, 114});
    addLabel(plate, std::to_string(general.GetActorLv()), {.color = {11, 223, 254}, .anchor = kAtRight},
             middleOf(plate) - Vec2(18, 0));
    addLabel(plate, design.getActorName(), {.anchor = kAtLeft}, middleOf(plate));
    addLabel(frame, design.info, {.size = 16, .anchor = kAtTopLeft, .width = 310},
             {240, frame->getContentSize().height - 78});
}

void addTroop(Node* frame, HistoryActor& general) {
    constexpr float kHeading = 68;
    addLabel(frame, Fmt("%s:", LL("buduiqingbao")), {.anchor = kAtLeft}, {14, kHeading});
    addLabel(frame, LL("shuxing"), {.size = 16, .anchor = kAtLeft}, {484, kHeading});
    addPicture(frame, jobKindPicture(general), {524, kHeading}, kAtLeft);
    // A job without an entry in the table leaves the description out; the heading and the job
    // picture still appear.
    if (const OccupationAttr* job = vxData->m_mOccupationAttr[general.getJobId()])
        addLabel(frame, job->info, {.size = 16, .anchor = kAtTopLeft, .width = 540}, {14, 46});
}

} // namespace

bool BiographiesLayer::init(int generalId) {
    // Both lookups are keyed from 0 while generalId counts from 1, hence the minus one.
    ActorAttr* design = vxData->m_mDicHero[generalId - 1];
    const auto general = history->actorMap.find(generalId - 1);
    if (!YxLayer::init() || !design || general == history->actorMap.end()) return false;
    addChild(LayerColor::create({0, 0, 0, 200}));
    Sprite* frame = addPicture(this, "img_ui/actor_info/biography/frame_1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/actor_info/biography/text_1.png", {size.width / 2, size.height - 28});
    addPerson(frame, *general->second, *design);
    addTroop(frame, *general->second);
    const ButtonLook cross{.picture = kCross, .press = Press::tint, .sound = kCloseSound};
    addButton(frame, "close", cross, {size.width - 20, size.height - 20}, [this] {
        removeFromParent();
    })->setScale(0.8f);
    return true;
}
