/*
 * Builds the nodes of a stage on a map picture once and then refills them from a NetWarInfo as
 * often as needed. A slot leaves its factory cleared and hidden; show() gives it a stage and
 * clear() takes it away. The show() with a week day works out from the lord's progress whether the
 * stage is open and passed, and hands both to the other show(), which does the drawing. The nodes
 * tell the two kinds apart: a slot without starBg is a city, so the factories settle isCity() for
 * good.
 */
#include "screens/campaign/StageSlot.h"

#include "core/SpriteGray.h"
#include "model/PassInfoTool.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kStars = 3;
constexpr int kFirstEmptyStarTag = 1, kFirstStarTag = 4;
constexpr int kNearestDepth = 1000;
constexpr float kBobHeight = 10, kBobSeconds = 0.6f;
constexpr const char* kStar = "img_ui/event/_0041_star3.png";

} // namespace

// A week list that holds nothing but 0 stands for every day: {0} opens on day 5, while {0, 3}
// opens on day 3 but not on day 5.
bool opensOn(const NetWarInfo& war, int weekDay) {
    return war.week.count(weekDay) != 0 || (war.week.size() == 1 && war.week.count(0) != 0);
}

bool isStageUnlocked(const NetWarInfo& war) {
    // A 0 here means that no earlier stage is asked for, so the lord's level alone decides.
    const int before = war.condition_war[0];
    return history->getMasterLv() >= war.rank && (before == 0 || PassInfoTool::getInstance()->isFirstPass(before));
}

StageSlot StageSlot::addCity(Node* parent) {
    StageSlot slot;
    Sprite* city = slot.cityImg = addPicture(parent, "img_ui/county/city_icon1.png", {});
    const auto [width, height] = city->getContentSize();
    Sprite* plate = addPicture(city, "img_ui/event/_0048_cont1.png", {width / 2, 0}, kAtTop);
    slot.cityName = addLabel(plate, "", {.size = 14, .outline = Color4B::BLACK}, middleOf(plate));
    slot.selectImg = addPicture(city, "img_ui/event/_0045_light.png", {width / 2, height - kBobHeight}, kAtBottom);
    slot.selectImg->setLocalZOrder(1);
    // The upper end of the bob. The light hangs kBobHeight lower until setSelected() first puts it
    // here.
    slot.selectImgPoint = {width / 2, height};
    slot.passImg = addPicture(city, "img_ui/event/icon_mark.png", {width / 2, height / 2 - 4});
    slot.clear();
    return slot;
}

StageSlot StageSlot::addItem(Node* parent) {
    StageSlot slot;
    Sprite* frame = slot.cityImg = addPicture(parent, "img_ui/event/_0078_kuan5.png", {});
    const auto [width, height] = frame->getContentSize();
    slot.selectImg = addPicture(frame, "img_ui/event/select_bg.png", middleOf(frame));
    slot.itemImg = addPicture(frame, "img_ui/county/item_icon1.png", {width / 2, height - 4}, kAtTop);
    slot.passImg = addPicture(slot.itemImg, "img_ui/event/_0080_done.png", middleOf(slot.itemImg));
    slot.starBg = addPicture(frame, "img_ui/event/_0051_cont2.png", {width / 2, height + 2}, kAtBottom);
    // Hides just the plate: in cocos2d-x opacity is not passed on to children by default, so the
    // stars on it stay visible.
    slot.starBg->setOpacity(0);
    for (int i = 0; i < kStars; ++i) {
        Sprite* empty = addPicture(slot.starBg, "img_ui/event/_0050_star1.png", {});
        const Size star = empty->getContentSize();
        empty->setPosition(8 + i * star.width, star.height / 2);
        empty->setTag(kFirstEmptyStarTag + i);
        // Laid exactly over the empty star. Tags 1 to 3 are the empty stars and 4 to 6 those above
        // them, by which showStars() finds them.
        addPicture(slot.starBg, kStar, empty->getPosition())->setTag(kFirstStarTag + i);
    }
    const Vec2 overStars{width / 2, height - 2 + slot.starBg->getContentSize().height};
    addPicture(frame, "img_ui/event/name_ground.png", overStars, kAtBottom);
    slot.cityName = addLabel(frame, "", {.size = 12, .outline = Color4B::BLACK, .anchor = kAtBottom}, overStars);
    slot.clear();
    return slot;
}

void StageSlot::show(const NetWarInfo& war, int weekDay) {
    const PassInfoTool* progress = PassInfoTool::getInstance();
    const bool open = isStageUnlocked(war) && opensOn(war, weekDay);
    const bool fought = isCity() ? progress->nomalWarIsPassWar(war.warid) : progress->dayWarIsPassWar(war.warid);
    show(war, open, open && fought);
    // Has to follow the other show(), which makes the slot visible in any case. A closed city
    // stays on the map in grey, a closed item disappears.
    cityImg->setVisible(isCity() || isOpen);
}

// Sets the state before the pictures, as showStars() reads starNum, isOpen and isPassed. A
// selection is lost here, so a caller that refreshes a selected slot has to select it again.
void StageSlot::show(const NetWarInfo& war, bool open, bool passed) {
    warId = war.warid;
    starNum = PassInfoTool::getInstance()->getWarStarNumByWarId(warId);
    isOpen = open;
    isPassed = passed;
    const Color3B shade = isPassed ? Color3B::GRAY : Color3B::WHITE;

    cityImg->setName(std::to_string(warId));
    cityImg->setVisible(true);
    cityImg->setPosition(static_cast<float>(war.x), static_cast<float>(war.y));
    // Stages lower on the map are drawn in front: y 200 gives 800, which covers y 300 with its
    // 700.
    cityImg->setLocalZOrder(kNearestDepth - war.y);
    cityImg->setColor(shade);
    cityName->setString(war.name);
    passImg->setVisible(isPassed);
    setSelected(false);
    for (Sprite* picture : {cityImg, itemImg})
        if (picture) isOpen ? removeSpriteGray(picture) : addSpriteGray(picture);
    if (isCity()) {
        uiSetPicture(cityImg, Fmt("img_ui/county/city_icon%d.png", war.img));
    } else {
        uiSetPicture(itemImg, Fmt("img_ui/county/item_icon%d.png", war.img));
        cityName->setColor(shade);
        showStars(war.star_garde);
    }
}

// A grade counts half stars, and is shown over those that were earned.
void StageSlot::showStars(int grade) {
    for (int i = 0; i < kStars; ++i) {
        auto* star = static_cast<Sprite*>(starBg->getChildByTag(kFirstStarTag + i));
        const bool isEarned = isOpen && starNum > i;
        // Grade 5 leaves 5, 3 and 1 halves, capped below to two full stars and a half one. Grade 3
        // leaves 3, 1 and -1, so the third star shows only if it was earned, and then with the
        // plain picture. A grade above 6 is ignored.
        const int halves = grade <= 2 * kStars ? grade - 2 * i : 0;
        star->setVisible(isEarned || halves > 0);
        star->setColor(isEarned && isPassed ? Color3B::GRAY : Color3B::WHITE);
        uiSetPicture(star, halves > 0 ? Fmt("img_ui/event/event_star2_%d.png", std::min(halves, 2)) : kStar);
    }
}

void StageSlot::clear() {
    warId = -1;
    starNum = 0;
    isOpen = isPassed = false;
    setSelected(false);
    cityImg->setName("");
    cityImg->setVisible(false);
}

void StageSlot::setSelected(bool on) {
    selected = on;
    selectImg->setVisible(on);
    // MoveBy is relative, so an old bob must stop and the light go back to its starting point;
    // otherwise selecting twice would add up two movements and let it drift.
    selectImg->stopAllActions();
    if (!on || !isCity()) return;
    selectImg->setPosition(selectImgPoint);
    selectImg->runAction(RepeatForever::create(Sequence::create(MoveBy::create(kBobSeconds, Vec2(0, -kBobHeight)),
                                                                MoveBy::create(kBobSeconds, Vec2(0, kBobHeight)))));
}

bool StageSlot::hasAllStars() const { return starNum >= kStars; }
