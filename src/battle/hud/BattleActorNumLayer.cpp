/*
 * Shows five counters of a general as bars with numbers: his Hp and Mp, his experience, and that
 * of his weapon and armour. Each source is first brought into a Counter, so that addCounter can
 * draw them all alike. A full counter shows a whole bar and "MAX", whatever its numbers are.
 */
#include "battle/hud/BattleActorNumLayer.h"

#include "battle/hud/HudParts.h"
#include "model/GeneralLimits.h"

namespace {

constexpr int kItemLevelExp = 100;
constexpr int kGearBar = 4; // both items share its picture

struct Counter {
    int current = 0;
    int maximum = 0;
    bool full = false;
};

Counter experienceOf(const HistoryActor& general) {
    const int heroId = general.actorId + 1;
    // At the highest level there is no next one to count towards, so the table is not asked and
    // both numbers stay 0.
    if (general.level >= vxData->getMaxHeroLv(heroId)) return {.full = true};
    return {general.exp, vxData->getHeroGeneraExpData(heroId, general.level).exp};
}

Counter itemExperienceOf(const HistoryActor& general, int slot) {
    const HistoryGoods* item = general.equipSlots.at(slot);
    // An empty slot counts as 0/100 and so shows an empty bar.
    if (!item->isGoods()) return {0, kItemLevelExp};
    return {item->getGoodsExp(), kItemLevelExp, item->GetLvIsMax()};
}

void addCounter(Node* panel, int row, const Counter& counter) {
    Sprite* icon = addPicture(panel, Fmt("img_ui/war_ui/ui_icon%d.png", row + 1), Vec2(18, 144 - 30 * row), kAtLeft);
    Sprite* ground =
        addPicture(panel, "img_ui/war_ui/round2_bg1.png", icon->getPosition() + Vec2(widthOf(icon) + 9, 0), kAtLeft);
    // Rows 0 to 3 use bars 1 to 4; row 4 would ask for 5 and is held at 4.
    addPicture(ground, Fmt("img_ui/war_ui/round2_bar%d.png", std::min(row + 1, kGearBar)), leftMiddleOf(ground),
               kAtLeft)
        ->setScaleX(counter.full ? 1 : filledShare(counter.current, counter.maximum));
    const std::string text = counter.full ? "MAX" : Fmt("%d/%d", counter.current, counter.maximum);
    addLabel(ground, text, outlinedText(12), middleOf(ground))->setName(Fmt("counter%d", row));
}

} // namespace

BattleActorNumLayer* BattleActorNumLayer::create(HistoryActor* actor, EventDelegate* delegate) {
    return createRef<BattleActorNumLayer>(actor, delegate);
}

bool BattleActorNumLayer::init(HistoryActor* actor, EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    m_delegate = delegate;
    Sprite* tip = addFrame("img_ui/war_ui/war_hero_bg6.png", 0, 0);
    tip->setPositionX(widthOf(m_panel) / 2);

    // Hidden health borrows the full flag, so both rows read "MAX" and give no numbers away.
    const bool hidden = hidesHealth(*actor);
    // The position in this array picks the icon and the bar's picture, so the order must match the
    // numbered pictures.
    const Counter counters[] = {
        {actor->GetCurHp(), actor->getTotalAbility(kTotalHp), hidden},
        {actor->GetCurMp(), actor->getTotalAbility(kTotalMp), hidden},
        experienceOf(*actor),
        itemExperienceOf(*actor, kWeaponSlot),
        itemExperienceOf(*actor, kArmourSlot),
    };
    for (int row = 0; row < std::ssize(counters); ++row) addCounter(m_panel, row, counters[row]);
    return true;
}
