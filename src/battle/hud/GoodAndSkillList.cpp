/*
 * Collects the items or strategies on offer, draws them as slots and reports the selected one.
 * initElemData fixes the kind and the general and fills elements; it has to run before build,
 * which selects the first element and so sends the first report. Taps, getCellIndex and selectById
 * all end in select, and selectionChanged turns the new index into the delegate's map. The cells
 * keep no element of their own but read it from the owning list by index.
 */
#include "battle/hud/GoodAndSkillList.h"

#include "battle/hud/HudParts.h"

namespace {

constexpr int kSlotsInRow = 7;
constexpr float kRowHeight = 74;
constexpr float kTapSlop = 3;
constexpr float kNameSize = 14;
constexpr Color3B kUnusable{105, 105, 105};

} // namespace

// One slot.
class GoodAndSkillCell : public ListCell {
public:
    using ListCell::init;
    bool init(const GoodAndSkillList* owner) {
        list = owner;
        const GoodAndSkillList::Look& look = list->slotLook;
        const bool isItem = list->kind == kPicksItems;
        frameSp = addPicture(this, isItem ? look.itemFrame : "img_ui/bg_frame/se_frame60.png",
                             {std::floor(look.slotWidth / 2), kRowHeight / 2});
        goodOrSkillSp = addCentred(frameSp, Sprite::create());
        if (isItem && look.itemOverlay) addCentred(frameSp, uiPicture(look.itemOverlay));
        numLab = addLabel(frameSp, "", outlinedText(12, kAtRight), {61, 57});
        nameLab = addLabel(frameSp, "", outlinedText(kNameSize), {widthOf(frameSp) / 2, 4});
        nameLab->setLocalZOrder(1); // over the mark too
        selectSp = addCentred(frameSp, uiPicture(isItem ? look.itemMark : "img_ui/actor_info/select_bg3.png"));
        return true;
    }

    void show(int index) override {
        const int id = list->elements[index].id;
        const bool isItem = list->kind == kPicksItems;
        uiSetTexture(goodOrSkillSp, isItem ? itemIcon(*vxData->m_mGoodsItem[id]) : skillIcon(*vxData->skillById(id)));
        goodOrSkillSp->setColor(list->isUsable(id) ? Color3B::WHITE : kUnusable);
        nameLab->setString(isItem ? vxData->m_mGoodsItem[id]->name : vxData->skillById(id)->name);
        // Long names shrink to the slot's width less 2, short ones keep their size: in a slot 60
        // wide a name of 80 gets 58 / 80 = 0.725. The lower bound of 1 avoids a division by zero
        // for an empty name.
        nameLab->setScale(std::min(1.0f, (list->slotLook.slotWidth - 2) / std::max(widthOf(nameLab), 1.0f)));
        if (isItem) numLab->setString(Fmt("x%d", history->getConsumeNum(id)));
    }

    void showSelected(bool on) override { selectSp->setVisible(on); }
    bool takesTap(const Touch* touch) const override { return isTouched(frameSp, touch); }

private:
    const GoodAndSkillList* list = nullptr;
    Sprite* frameSp = nullptr;
    Sprite* goodOrSkillSp = nullptr;
    Label* numLab = nullptr;
    Label* nameLab = nullptr; // many pictures are alike
    Sprite* selectSp = nullptr;
};

// --- elements -------------------------------------------------------------

void GoodAndSkillList::initElemData(int listKind, int heroId) {
    kind = listKind;
    curActor = history->curActor;
    if (kind == kShowsStrategies) {
        // actorMap is keyed by one less than the hero id. If the general isn't in it, curActor
        // becomes null, the list stays empty and both MP getters return 0.
        const auto general = history->actorMap.find(heroId - 1);
        curActor = general != history->actorMap.end() ? general->second : nullptr;
    }
    if (kind == kPicksItems)
        for (const int goodsId : heldBattleItems()) elements.push_back({goodsId});
    else if (curActor)
        initSkillsData();
}

void GoodAndSkillList::initSkillsData() {
    // The map sorts by id and holds each skill once. emplace leaves an existing entry alone, so a
    // skill of his own stays 0 even if he could also imitate it: own 5 and 9 with imitated 9 and
    // 12 give 5:0, 9:0, 12:1.
    std::map<int, int> copiedById;
    for (const auto& [skillId, level] : skillLevelsOf(*curActor))
        if (kind == kShowsStrategies || !curActor->skillIsNuLL(skillId)) copiedById[skillId] = 0;
    if (kind == kPicksStrategies)
        for (const auto& [skillId, _] : curActor->getActorImitateSkill(-1, -1)) copiedById.emplace(skillId, 1);
    // Ids without a table entry are dropped here, which lets the cells and isUsable dereference
    // skillById without a test.
    for (const auto& [skillId, copied] : copiedById)
        if (vxData->skillById(skillId)) elements.push_back({skillId, copied});
}

const GoodAndSkillData* GoodAndSkillList::getmyElemDataListByIndex(int index) const {
    return index >= 0 && index < itemCount() ? &elements[index] : nullptr;
}

bool GoodAndSkillList::isUsable(int id) const {
    // The short circuit keeps item ids from being looked up as skills.
    return kind != kPicksStrategies || vxData->skillById(id)->BeingAbleToCastSpells(curActor);
}

int GoodAndSkillList::getCurMp() const { return curActor ? curActor->GetCurMp() : 0; }

int GoodAndSkillList::getBaseMp() const { return curActor ? curActor->getTotalAbility(kTotalMp) : 0; }

// --- slots ----------------------------------------------------------------

void GoodAndSkillList::build(EventDelegate* listener, const Look& wanted) {
    // Both must be set before the selection below: the cells take their pictures from slotLook,
    // and selectionChanged stays silent without a delegate.
    delegate = listener;
    slotLook = wanted;
    addList(this, {.view = wanted.view.size, .cell = {wanted.slotWidth, kRowHeight}, .columns = kSlotsInRow},
            wanted.view.origin);
    listenToSlots();
    getCellIndex(0);
}

ListCell* GoodAndSkillList::makeCell() { return createRef<GoodAndSkillCell>(this); }

// Unlike in other lists, a finger that slides along one axis only still selects.
void GoodAndSkillList::listenToSlots() {
    TouchListenerOneByOne* listener = TouchListenerOneByOne::create();
    listener->onTouchBegan = [this](Touch* touch, Event*) {
        touchedSlot = itemAt(touch);
        return touchedSlot != kNoItem;
    };
    listener->onTouchMoved = [this](Touch* touch, Event*) {
        // Measured from where the finger came down. A way of (40, 2) keeps the slot, (5, 4) drops
        // it, and a dropped slot stays dropped until the next touch.
        const Vec2 way = touch->getLocation() - touch->getStartLocation();
        if (std::abs(way.x) > kTapSlop && std::abs(way.y) > kTapSlop) touchedSlot = kNoItem;
    };
    listener->onTouchEnded = [this](Touch*, Event*) {
        if (touchedSlot == kNoItem) return;
        if (slotLook.clicks) PlayEffect(kClickSound);
        getCellIndex(touchedSlot);
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, getTable()->getContainer());
}

void GoodAndSkillList::getCellIndex(int index) {
    // An index out of range does nothing, which covers build on an empty list and guideClick
    // there, whose index is -1.
    if (getmyElemDataListByIndex(index)) select(index);
}

void GoodAndSkillList::selectById(int id) {
    const auto found = std::ranges::find(elements, id, &GoodAndSkillData::id);
    if (found != elements.end()) select(static_cast<int>(found - elements.begin()));
}

void GoodAndSkillList::selectionChanged() {
    const GoodAndSkillData* element = getmyElemDataListByIndex(selectedIndex());
    if (!element || !delegate) return;
    delegate->updateRTDate(
        std::map<int, int>{{kIdKey, element->id}, {kUsableKey, isUsable(element->id)}, {kCopiedKey, element->copied}});
}
