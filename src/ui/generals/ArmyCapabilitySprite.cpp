/*
 * Builds the rows of names, bars and numbers once and refills them through updateShow(), which can
 * be called again for another general. Rows are stored in the order of the value table, so one
 * index finds a row's widgets as well as its ability and bar step; a change to the table's order
 * moves the rows too.
 */
#include "ui/generals/ArmyCapabilitySprite.h"

#include "ui/generals/PanelTitle.h"
#include "ui/kit/Kit.h"

namespace {

constexpr struct {
    const char* name;
    int ability;
    int barStep; // a full bar stands for the next multiple of it
} kValues[] = {{"yidongli", kMoveAbility, 10}, {"shiqi", kFortune, 1000},           {"baofali", kExplosion, 1000},
               {"fangyuli", kDefence, 1000},   {"jingshenli", kIntelligence, 1000}, {"gongjili", kPower, 1000}};

struct RowLook {
    const char* trough;
    const char* fill;
    // The shift moves the right edge of the number; the pitch is the distance from one row to the
    // next.
    float nameSize, numberSize, numberShift, pitch;
};

RowLook rowLook(int style) {
    if (style == ArmyCapabilitySprite::kSmallRows)
        return {"img_ui/bar/bar_bg3.png", "img_ui/bar/bar5.png", 12, 11, -2, 20};
    if (style == ArmyCapabilitySprite::kSmallestRows)
        return {"img_ui/bar/bar_bg2.png", "img_ui/bar/bar4.png", 12, 10, -4, 18};
    return {"img_ui/actor_info/0_0022_cont9.png", "img_ui/actor_info/0_0023_cont10.png", 14, 11, 0, 25};
}

int valueOf(HistoryActor& general, int ability) {
    // Movement is read as the general's speed; the other values come from getRealAbility.
    if (ability == kMoveAbility) return general.GetActorSpeed(1);
    return general.getRealAbility(ability, true, true, -1, -1, -1, false, false);
}

} // namespace

bool ArmyCapabilitySprite::init(int generalId, bool withTitle, bool withBackground, int style) {
    if (!Sprite::init()) return false;
    const RowLook look = rowLook(style);
    // Without the picture the sprite has to get a size from its rows: six at a pitch of 25 make
    // 150 + 36 = 186, at a pitch of 20 they make 156.
    if (withBackground)
        uiSetPicture(this, "img_ui/actor_info/0_0020_cont15.png");
    else
        setContentSize({202, std::size(kValues) * look.pitch + 36});

    for (const auto& value : kValues) {
        // The rows built so far set the height, so the table runs upwards: with a pitch of 25 the
        // first row is at 9, the second at 34, the last at 134.
        const Vec2 place(6, look.pitch * rows.size() + 9);
        addLabel(this, LL(value.name), {.size = look.nameSize, .outline = Color4B(0, 0, 0, 100), .anchor = kAtLeft},
                 place);
        Sprite* trough = addPicture(this, look.trough, place + Vec2(42, 0), kAtLeft);
        // The number is held at its right edge, so longer values grow towards the bar.
        const Vec2 end = trough->getPosition() + Vec2(trough->getContentSize().width + 32 + look.numberShift, 0);
        rows.push_back({addPicture(trough, look.fill, {2, middleOf(trough).y}, kAtLeft),
                        addLabel(this, "", {.size = look.numberSize, .anchor = kAtRight}, end)});
        rows.back().number->setName(value.name);
    }
    if (withTitle) addPanelTitle(this, "img_ui/actor_info/text3.png");
    updateShow(generalId);
    return true;
}

void ArmyCapabilitySprite::updateShow(int generalId) {
    const auto general = history->actorMap.find(generalId - 1);
    // For a general who isn't found the rows keep what they showed before.
    if (general == history->actorMap.end() || !vxData->m_mDicHero[generalId - 1]) return;
    for (size_t row = 0; row < rows.size(); ++row) {
        const int value = valueOf(*general->second, kValues[row].ability);
        // A negative value gives an empty bar, while the number still shows it as it is.
        const int filled = std::max(value, 0), step = kValues[row].barStep;
        // The whole-number division finds the step the value lies in, and the bar ends at the next
        // one. With a step of 1000, a value of 1500 gives 1500 / 2000, three quarters; exactly
        // 1000 gives 1000 / 2000, a half. The bar therefore never gets completely full.
        rows[row].fill->setScaleX(filled / ((filled / step + 1.0f) * step));
        rows[row].number->setString(std::to_string(value));
    }
}
