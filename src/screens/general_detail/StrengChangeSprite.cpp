/*
 * Compares a general's five abilities at his present strengthening stage with those at the next
 * one. init() builds the labels once, and updateShow() fills them for a general and can be called
 * again for another. At the highest stage a notice takes the place of the next stage's badge.
 */
#include "screens/general_detail/StrengChangeSprite.h"

#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kCaptionColor{221, 214, 136};
constexpr const char* kBadge = "img_ui/actor_info/0_0050_icon1.png";

// Ties each caption to the ability it shows and to the stage bonus that raises it, so that a row
// cannot mix them up. The first entry is the lowest row, as y grows upwards.
constexpr struct {
    const char* key;
    int ability;
    int NetHeroEvolution::*bonus;
} kRows[kFiveAbilities] = {
    {"shiqi", kFortune, &NetHeroEvolution::fortune}, {"baofali", kExplosion, &NetHeroEvolution::burst},
    {"fangyuli", kDefence, &NetHeroEvolution::def},  {"jingshenli", kIntelligence, &NetHeroEvolution::ints},
    {"gongjili", kPower, &NetHeroEvolution::atk},
};

std::string stageName(int stage) { return LL(Fmt("shuzi%d", stage).c_str()); }

} // namespace

bool StrengChangeSprite::init(int generalId, bool withHeader) {
    if (!Sprite::init()) return false;
    const Size size = addPicture(this, "img_ui/actor_info/bg6.png", {}, kAtBottomLeft)->getContentSize();
    addRows();
    addStages();
    // Stands above the background and is not counted in the content size set below.
    if (withHeader) addPicture(this, "img_ui/actor_info/cont1.png", {size.width / 2, size.height + 2}, kAtBottom);
    // Writes to the labels, so it has to follow addRows() and addStages().
    updateShow(generalId);
    setContentSize({size.width + 1, size.height});
    return true;
}

void StrengChangeSprite::addRows() {
    const TextLook caption{
        .size = 12, .color = kCaptionColor, .outline = Color4B(0, 0, 0, 100), .anchor = kAtBottomRight};
    const TextLook value{.size = 12, .anchor = kAtBottomLeft};
    for (int row = 0; row < kFiveAbilities; ++row) {
        // Rows are 16 apart, from 4 for the first to 68 for the fifth, which leaves the stage line
        // at 90 free.
        const float y = 16.f * static_cast<float>(row) + 4;
        addLabel(this, Fmt("%s:", LL(kRows[row].key)), caption, {48, y});
        oldValues[row] = addLabel(this, "0", value, {68, y});
        oldValues[row]->setName(Fmt("numOldLab%d", row));
        addPicture(this, "img_ui/actor_info/arrow.png", {128, y + middleOf(oldValues[row]).y}, kAtLeft);
        newValues[row] = addLabel(this, "0", value, {176, y});
        newValues[row]->setName(Fmt("numNewLab%d", row));
    }
}

void StrengChangeSprite::addStages() {
    const Label* before = addLabel(this, LL("qianghuaqian"), {.size = 14, .anchor = kAtBottomRight}, {48, 90});
    addLabel(this, LL("qianghuahou"), {.size = 14, .color = {221, 214, 219}, .anchor = kAtBottomLeft}, {128, 90});
    const float y = 90 + middleOf(before).y;
    Sprite* badge = addPicture(this, kBadge, {68, y}, kAtLeft);
    stage = addLabel(badge, "", {.size = 14, .color = kCaptionColor}, middleOf(badge));
    nextBadge = addPicture(this, kBadge, {176, y}, kAtLeft);
    nextStage = addLabel(nextBadge, "", {.size = 12, .color = kCaptionColor}, middleOf(nextBadge));
    // Lies where the next stage's badge is; updateShow() shows one of the two.
    topNotice = addLabel(this, LL("yidadaozuida"), {.size = 12, .anchor = kAtLeft}, {176, y});
}

void StrengChangeSprite::updateShow(int generalId) {
    const auto found = history->actorMap.find(generalId - 1);
    // For an unknown general the labels keep what they showed before.
    if (found == history->actorMap.end()) return;
    HistoryActor* general = found->second;
    const OccupationType* jobClass = general->getOccupationType();
    // A general without an occupation is looked up under type 0.
    const auto& stages = vxData->m_mHeroEvolution[jobClass ? jobClass->evolution_type : 0];
    const int reached = general->getActorStrengLv();
    // With 10 as the highest stage, a general at 9 sees stage 10 as the next, and one at 10 sees
    // the notice.
    const bool isTop = stages.empty() || reached >= stages.rbegin()->first;

    stage->setString(stageName(reached));
    if (!isTop) nextStage->setString(stageName(reached + 1));
    nextBadge->setVisible(!isTop);
    topNotice->setVisible(isTop);

    const NetHeroEvolution *now = stages[reached], *next = stages[reached + 1];
    for (int row = 0; row < kFiveAbilities; ++row) {
        const auto bonus = kRows[row].bonus;
        const int value = general->getRealAbility(kRows[row].ability, false, true, -1, -1, -1, false, false);
        // A stage's bonus is a total, so only the difference is gained: with 30 now and 50 next, a
        // value of 200 becomes 220. A missing present stage counts as 0, and without a next one
        // both columns show the same number.
        const int gain = next ? next->*bonus - (now ? now->*bonus : 0) : 0;
        oldValues[row]->setString(std::to_string(value));
        newValues[row]->setString(std::to_string(value + gain));
    }
}
