#include "screens/general_detail/ActorEffectTableView.h"

#include "battle/hud/SysGoodAndSkillLayer.h"
#include "data/Seid.h"
#include "data/SkillAttr.h"
#include "screens/general_detail/SelectSeidTableView.h"
#include "screens/general_detail/ShownGeneral.h"
#include "screens/roster/RosterMode.h"
#include "ui/generals/SeidElemDialogLayer.h"
#include "ui/kit/Kit.h"

namespace {

using Row = ActorEffectData;

constexpr const char* kRowPicture = "img_ui/new_actor_info/actor_info_cont_%d.png";
constexpr int kFirstEquipmentMask = 4; // among the same pictures
constexpr const char* kLock = "img_ui/bg_frame/lock_frame60.png";
constexpr const char* kVeil = "img_ui/actor_info/biography/pic_1.png";

// By ActorEffectData::Type.
constexpr struct RowLook {
    int picture;
    const char* mask; // null: the shape of the slot's kind of item
    const char* titleKey;
    Color3B titleColor;
    int slots;
} kRowLooks[] = {
    {1, kLock, "wujiang", {245, 211, 208}, Row::kSlots},      {3, kVeil, "zhiye", {248, 242, 223}, Row::kSlots},
    {2, nullptr, "zhuangbei", {215, 237, 243}, Row::kSlots},  {1, kLock, "zhudongji", {245, 211, 208}, 1},
    {3, kVeil, "tianfu", {248, 242, 223}, Row::kTalentSlots},
};

// Empty for an empty slot.
std::string iconOf(const Row& row, int slot) {
    const int id = entryOf(row.slotSeid, slot);
    if (row.getType() == Row::kOfSkill) {
        const SkillAttr* skill = id != 0 ? vxData->skillById(id) : nullptr;
        return skill ? Fmt("img/Skill/%d.png", skill->imgid + 1) : std::string();
    }
    const Seid* effect = effectInSlot(id);
    return effect ? Fmt("img/Seid/%d.png", effect->img) : std::string();
}

class ActorEffectTVCell : public ListCell {
public:
    using ListCell::init;
    bool init(ActorEffectTableView* owner) {
        table = owner;
        background = addPicture(this, Fmt(kRowPicture, 1), {0, 124}, kAtTopLeft);
        const float height = background->getContentSize().height;
        title = addLabel(background, "", {.size = 22, .anchor = kAtLeft}, {8, height - 17});
        for (int i = 0; i < std::ssize(slots); ++i) {
            Sprite* frame = addPicture(background, "img_ui/bg_frame/se_frame60.png", {46.f + 75 * i, height / 2 - 18});
            slots[i] = {frame, addCentred(frame, Sprite::create()), addCentred(frame, Sprite::create()),
                        addLabel(frame, LL("kepeizhi"),
                                 {.size = 14, .color = {150, 255, 40}, .outline = Color4B::BLACK},
                                 {middleOf(frame).x, 12})};
        }
        listenToTaps(this, [this](Touch* touch) {
            for (int i = 0; i < std::ssize(slots); ++i)
                if (slots[i].frame->isVisible() && isTouched(slots[i].frame, touch))
                    return table->slotTapped(table->getRow(getIndex()), i);
        });
        return true;
    }

    void show(int index) override {
        const Row& row = table->getRow(index);
        const RowLook& look = kRowLooks[row.getType()];
        const bool isSkill = row.getType() == Row::kOfSkill;
        uiSetPicture(background, Fmt(kRowPicture, look.picture));
        title->setString(std::string(LL(look.titleKey)) + (isSkill ? "" : LL("texiao")));
        title->setTextColor(Color4B(look.titleColor));
        const bool showsOnlyWhatHeHas = isSkill || row.getType() == Row::kOfTalents;
        for (int i = 0; i < std::ssize(slots); ++i) {
            const ActorEffectTVShow& slot = slots[i];
            slot.frame->setName(Fmt("effectSlot%d_%d", index, i));
            slot.frame->setVisible(i < look.slots && (!showsOnlyWhatHeHas || row.slotOpen.contains(i)));
            if (!slot.frame->isVisible()) continue;
            const std::string icon = iconOf(row, i);
            slot.icon->setVisible(!icon.empty());
            if (!icon.empty()) uiSetTexture(slot.icon, ITools::getInstance()->getTextureWithPath(icon));
            uiSetPicture(slot.mask, look.mask ? look.mask : Fmt(kRowPicture, kFirstEquipmentMask + i));
            slot.mask->setVisible(icon.empty() || !entryOf(row.slotOpen, i));
            slot.hint->setVisible(row.getType() == Row::kOfGeneral && !row.getOnlyCheck() && icon.empty() &&
                                  entryOf(row.slotOpen, i));
        }
    }

private:
    struct ActorEffectTVShow {
        Sprite* frame = nullptr;
        Sprite* icon = nullptr;
        Sprite* mask = nullptr;
        Label* hint = nullptr; // tells a free slot from a closed one, which has the same mask
    };

    ActorEffectTableView* table = nullptr;
    Sprite* background = nullptr;
    Label* title = nullptr;
    std::array<ActorEffectTVShow, Row::kTalentSlots> slots;
};

} // namespace

bool ActorEffectTableView::init(int heroId, EventDelegate* opener, bool isPreview) {
    if (!ListLayer::init()) return false;
    actorId = heroId;
    delegate = opener;
    recruitPreview = isPreview;
    initElemData();
    addList(this, {.view = {426, 384}, .cell = {426, 128}}, {296, 0});
    return true;
}

void ActorEffectTableView::initElemData() {
    const ShownGeneral who{actorId};
    HistoryActor& general = who.general();
    if (vxData->isExHero(actorId))
        rows = {Row::ofSkill(general), Row::ofTalents(general), Row::ofEquipment(general)};
    else
        rows = {Row::ofPassives(general, who.targetHeroId()), Row::ofEquipment(general), Row::ofJob(general)};
    for (Row& row : rows) {
        row.setActorId(actorId);
        row.setOnlyCheck(openMode == kProfileDetails);
    }
}

void ActorEffectTableView::updateActorShow(int heroId, int mode) {
    actorId = heroId;
    openMode = mode;
    initElemData();
    reloadKeepingPlace();
}

void ActorEffectTableView::RunFunction(int) {
    if (EventDelegate* opener = delegate.get()) opener->updateShow(0);
}

ListCell* ActorEffectTableView::makeCell() { return createRef<ActorEffectTVCell>(this); }

void ActorEffectTableView::slotTapped(const Row& row, int slot) {
    PlayEffect(kClickSound);
    const int effect = entryOf(row.slotSeid, slot);
    const bool isOpen = entryOf(row.slotOpen, slot);
    const bool isHisOwn = row.getType() == Row::kOfGeneral;
    if (row.getType() == Row::kOfSkill)
        openScreen(SysGoodAndSkillLayer::create(&ShownGeneral{actorId}.general()));
    else if ((isHisOwn && !isOpen) || (row.getType() == Row::kOfJob && (!isOpen || effect == 0)))
        toast(row.conditionOf(slot));
    else if (isHisOwn && !row.getOnlyCheck())
        openScreen(SelectSeidTableView::create(actorId, slot + 1, this, recruitPreview, effect));
    else if (effect != 0)
        openScreen(SeidElemDialogLayer::create(effect, 0, 0, 0));
}
