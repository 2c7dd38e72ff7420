#include "screens/roster/EffectRows.h"

#include "battle/hud/SysGoodAndSkillLayer.h"
#include "model/Loans.h"
#include "screens/roster/RosterEntries.h"
#include "screens/roster/RosterMode.h"
#include "ui/generals/SeidElemDialogLayer.h"
#include "ui/kit/Kit.h"

namespace {

enum Row { kOwnRow, kJobRow };
constexpr int kInRow = ActorEffectData::kSlots;

} // namespace

bool EffectRows::init(float height) {
    if (!Node::init()) return false;
    for (int slot = 0; slot < std::ssize(slots); ++slot) {
        const Vec2 place(75 * (slot % kInRow + 1), height * (slot / kInRow == kOwnRow ? 0.75f : 0.25f));
        Sprite* frame = addPicture(this, "img_ui/bg_frame/se_frame60.png", place);
        frame->setName(Fmt("bgSpSeid%d", slot));
        slots[slot] = {frame, addCentred(frame, Sprite::create()), addCentred(frame, Sprite::create())};
        listenToTaps(frame, [this, frame, slot](Touch* touch) {
            if (isTouched(frame, touch)) read(slot);
        });
    }
    return true;
}

void EffectRows::show(int heroId) {
    shownHero = heroId;
    rows.clear();
    HistoryActor* general = rosterGeneral(heroId);
    if (!general) return;
    // None of his own is locked here, so that each can be read before he is paid for.
    rows = {ActorEffectData::ofGeneral(*general, serverHeroId(heroId), {{0, 1}}), ActorEffectData::ofJob(*general)};
    for (int slot = 0; slot < std::ssize(slots); ++slot) {
        const auto& [frame, icon, mask] = slots[slot];
        const ActorEffectData& row = rows[slot / kInRow];
        const Seid* effect = effectInSlot(entryOf(row.slotSeid, slot % kInRow));
        icon->setVisible(effect != nullptr);
        if (effect) uiSetTexture(icon, ITools::getInstance()->getTextureWithPath(Fmt("img/Seid/%d.png", effect->img)));
        uiSetPicture(mask, slot / kInRow == kJobRow ? "img_ui/actor_info/biography/pic_1.png"
                                                    : "img_ui/bg_frame/lock_frame60.png");
        mask->setVisible(!effect || entryOf(row.slotOpen, slot % kInRow) == 0);
    }
}

void EffectRows::read(int slot) const {
    HistoryActor* general = rosterGeneral(shownHero);
    if (rows.empty() || !general) return;
    const int index = slot % kInRow;
    const bool isOwn = slot / kInRow == kOwnRow, isSpecial = vxData->isExHero(shownHero);
    if (isSpecial && isOwn) return openScreen(SysGoodAndSkillLayer::create(general));

    const ActorEffectData& row = rows[slot / kInRow];
    const bool isFilled = slots[slot].icon->isVisible();
    const bool isLocked = isOwn ? entryOf(row.slotOpen, index) == 0 : !isFilled && !isSpecial;
    if (isLocked) return toast(row.conditionOf(index));
    if (isFilled) openScreen(SeidElemDialogLayer::create(entryOf(row.slotSeid, index), 0, 0, 0));
}
