/*
 * Sets up the plain picker: it supplies the sizes, pictures and ways out, while GoodAndSkillList
 * and GoodAndSkillPicker do the shared work. The layer first builds its panel from designOf, then
 * makes the list with itself as the delegate, hands it to addChoices and lastly adds a button to
 * leave by. That button comes after the list because its presence can depend on how many items the
 * list holds.
 */
#include "battle/hud/SelectGoodAndSkillLayer.h"

namespace {

constexpr const char* kItemFrame = "img_ui/bg_frame/eq_frame60w.png";

} // namespace

SelectGoodAndSkillTableView* SelectGoodAndSkillTableView::create(EventDelegate* delegate, int mode, int heroId) {
    return createRef<SelectGoodAndSkillTableView>(delegate, mode, heroId);
}

bool SelectGoodAndSkillTableView::init(EventDelegate* listener, int mode, int heroId) {
    if (!YxLayer::init()) return false;
    initElemData(mode, heroId);
    build(listener, {.view = mode == kPicksItems ? Rect(10, 15, 515, 380) : Rect(10, 57, 510, 340),
                     .slotWidth = 73,
                     .itemFrame = kItemFrame,
                     .itemMark = "img_ui/actor_info/select_bg2.png"});
    return true;
}

SelectGoodAndSkillLayer* SelectGoodAndSkillLayer::create(BattleControler* controler, int mode, bool battleStyle) {
    return createRef<SelectGoodAndSkillLayer>(controler, mode, battleStyle, nullptr);
}

SelectGoodAndSkillLayer* SelectGoodAndSkillLayer::create(HistoryActor* general) {
    return createRef<SelectGoodAndSkillLayer>(nullptr, kShowsStrategies, false, general);
}

bool SelectGoodAndSkillLayer::init(BattleControler* controler, int mode, bool isBattleStyle, HistoryActor* general) {
    if (!YxLayer::init()) return false;
    actor = general;
    build(controler, mode, isBattleStyle, designOf(mode));
    // Hero ids run one above actor ids, so actor 11 is asked for as hero 12; 0 means that no
    // general was given.
    GoodAndSkillList* list = SelectGoodAndSkillTableView::create(this, mode, general ? general->actorId + 1 : 0);
    addChoices(list);
    // Items have no way out in the plain style but using one, so there must be one.
    if (isBattleStyle)
        addBattleClose(kClickSound);
    else if (mode != kPicksItems || list->itemCount() == 0)
        addDoneButton({.caption = LL("guanbi"), .sound = kSilent});
    return true;
}

SelectGoodAndSkillLayer::Design SelectGoodAndSkillLayer::designOf(int mode) {
    // Only kPicksItems gets the item layout; kShowsStrategies shares that of kPicksStrategies.
    const bool isItem = mode == kPicksItems;
    return {.name = {615, 388},
            .nameColor = {9, 182, 9},
            .icon = {578, 368},
            .itemFrame = kItemFrame,
            .attribute =
                isItem ? Caption{{100, 364}, kAtCentre, {120, 364}} : Caption{{100, 366}, kAtCentre, {122, 366}},
            .amount = isItem ? Caption{{100, 347}, kAtCentre, {120, 347}} : Caption{{85, 347}, kAtLeft, {162, 347}},
            .itemHeadingY = 305,
            .itemInfoY = 277,
            .learnLevelY = 400,
            .rightPlate = "img_ui/bg/bg6.png"};
}
