/*
 * Sets up the picker in its own look, adds the tutorial's way of working it and narrows what can
 * be used. SysGoodAndSkillTableView fills its elements, cuts them down where needed and only then
 * builds the slots; its isUsable adds the war's forbidden skills to the base check.
 * SysGoodAndSkillLayer builds the panel, adds the ways out and then the list. The tutorial works
 * in two steps: kGuideEvent makes the list select a slot, and a childCallBack of type guide uses
 * what is selected.
 */
#include "battle/hud/SysGoodAndSkillLayer.h"

#include "battle/hud/HudParts.h"
#include "data/EffectTypes.h"

namespace {

constexpr int kOrdersSkillId = 92;

bool isForbiddenInWar(int skillId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[history->curWarId];
    // Forbidden skills count in first-chapter battles only, and a war without an entry forbids
    // nothing. The skill's id is the second half of each pair.
    if (history->battleType != kFirstChapterBattle || !war) return false;
    return std::ranges::any_of(war->forbid_skill, [skillId](const auto& entry) { return entry.second == skillId; });
}

} // namespace

// --- the list -------------------------------------------------------------

SysGoodAndSkillTableView* SysGoodAndSkillTableView::create(EventDelegate* delegate, int kind, int heroId) {
    return createRef<SysGoodAndSkillTableView>(delegate, kind, heroId);
}

bool SysGoodAndSkillTableView::init(EventDelegate* listener, int listKind, int heroId) {
    if (!YxLayer::init()) return false;
    initElemData(listKind, heroId);
    // Such a hero shows his first strategy alone. The cut has to come between filling the elements
    // and build.
    if (kind == kShowsStrategies && vxData->isExHero(heroId) && !elements.empty()) elements.resize(1);
    build(listener, {.view = kind == kPicksItems ? Rect(11, 22, 515, 380) : Rect(11, 64, 515, 340),
                     .slotWidth = 74,
                     .itemFrame = "img_ui/bg_frame/war_item60.png",
                     .itemOverlay = "img_ui/bg_frame/war_item60w.png",
                     .itemMark = "img_ui/actor_info/select_bg3.png",
                     .clicks = true});
    return true;
}

bool SysGoodAndSkillTableView::isUsable(int id) const {
    // Items skip the second check, as their ids are not skill ids and could match a forbidden one
    // by chance.
    return GoodAndSkillList::isUsable(id) && (kind == kPicksItems || !isForbiddenInWar(id));
}

// --- the picker -----------------------------------------------------------

SysGoodAndSkillLayer* SysGoodAndSkillLayer::create(BattleControler* controler, int kind, bool battleStyle,
                                                   HistoryActor* actor) {
    return createRef<SysGoodAndSkillLayer>(controler, kind, battleStyle, actor);
}

SysGoodAndSkillLayer* SysGoodAndSkillLayer::create(HistoryActor* actor) {
    return create(nullptr, kViewOnly, false, actor);
}

SysGoodAndSkillLayer::~SysGoodAndSkillLayer() {
    // A custom listener belongs to no node and stays until it is removed. Its callback holds a
    // bare pointer to the list, which would dangle once the children are gone.
    if (guideListener) Director::getInstance()->getEventDispatcher()->removeListener(guideListener);
}

bool SysGoodAndSkillLayer::init(BattleControler* controler, int pickerKind, bool isBattleStyle, HistoryActor* general) {
    if (!YxLayer::init()) return false;
    actor = general;
    build(controler, pickerKind, isBattleStyle, designOf(pickerKind));
    if (isBattleStyle)
        addBattleClose(kCloseSound);
    else
        addPlainWaysOut(pickerKind);

    SysGoodAndSkillTableView* list = SysGoodAndSkillTableView::create(this, pickerKind, actor ? actor->actorId + 1 : 0);
    addChoices(list);
    if (pickerKind != kViewOnly)
        guideListener = Director::getInstance()->getEventDispatcher()->addCustomListener(
            kGuideEvent, [list](EventCustom*) { list->guideClick(); });
    return true;
}

SysGoodAndSkillLayer::Design SysGoodAndSkillLayer::designOf(int pickerKind) {
    return {.name = {625, 383},
            .icon = {578, 363},
            .itemFrame = "img_ui/bg_frame/war_item60.png",
            .attribute = {{110, 361}, kAtCentre, {132, 361}},
            .amount = {{95, 342}, kAtLeft, Vec2(pickerKind == kItems ? 132 : 172, 342)},
            .itemHeadingY = 295,
            .itemInfoY = 262,
            .learnLevelY = 388,
            .mpShift = -20,
            .rightPlate = "img_ui/bg/bg41.png",
            .plateShade = "img_ui/bg/shadow.png",
            .useSound = kClickSound};
}

void SysGoodAndSkillLayer::addPlainWaysOut(int pickerKind) {
    const ButtonLook cross{.picture = kCross, .press = Press::tint, .anchor = kAtTopRight, .sound = kCloseSound};
    addButton(panel, "close", cross, {widthOf(panel) - 8, heightOf(panel) - 8}, [this] { removeFromParent(); });
    if (pickerKind != kItems) addDoneButton({.captionPicture = "img_ui/text/text14.png"});
}

// Who gives orders without being a leader gives them within areas of his own.
SysGoodAndSkillLayer::Areas SysGoodAndSkillLayer::areasOf(const SkillAttr& skill) const {
    // skid is one below the skill's id, so skid 91 is the skill meant here. Someone who is also a
    // leader keeps the usual areas.
    const bool hasOwnAreas = skill.skid + 1 == kOrdersSkillId && actor && actor->isHadSpecial(kOrdersWithoutLeader) &&
                             !actor->isHadSpecial(kLeader);
    if (!hasOwnAreas) return GoodAndSkillPicker::areasOf(skill);
    std::map<int, int> parameters = actor->getSpecialMap(kOrdersWithoutLeader);
    // A parameter that is not in the map counts as 0, since operator[] adds it.
    return {parameters[0], parameters[1]};
}

void SysGoodAndSkillLayer::childCallBack(Json::Value message) {
    if (jsonText(message, "type") != "guide") return;
    PlayEffect(kClickSound);
    callbackUsed();
}
