/*
 * Shows a main general's vice slots and the frames of the effects that they give, or a notice for
 * any other general. init builds all nodes once, and refresh only fills or hides them, so each
 * show method has to undo what the previous general left behind. Changes go out through
 * selectHeroServant, and takeReply books the answer on both the main and the vice general.
 */
#include "screens/general_detail/ViceGeneralPage.h"

#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_detail/ActorEffectData.h"
#include "screens/general_detail/ChooseViceGeneralLayer.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kSlotStep = 138;
constexpr float kButtonScale = 0.7f; // the common button, made to fit under a slot
constexpr int kFramesInLine = 6;
constexpr int kAssistFrame = kAssistSources; // it follows the sources that it depends on

// The bar below tells the level.
std::string withoutStep(const std::string& effectName) {
    // Cuts the name at its first digit: "abc12" becomes "abc". A name without digits stays whole,
    // as substr then gets npos for its length. Cutting at a digit cannot split a UTF-8 character.
    return effectName.substr(0, effectName.find_first_of("0123456789"));
}

} // namespace

bool ViceGeneralPage::init() {
    if (!DetailPage::init()) return false;
    addNotice();
    content = uiAdd(this, Node::create(), {});
    for (const auto& [key, y] : {std::pair("dangqianfujiang", 360.f), {"huodedexiaoguo", 159.f}}) {
        Sprite* strip = addPicture(content, "img_ui/Defensive_war/frame_7.png", {296, y}, kAtBottomLeft);
        addLabel(strip, LL(key), {.size = 16, .anchor = kAtLeft}, {15, middleOf(strip).y});
    }
    for (int slot = 1; slot <= kViceSlots; ++slot) addSlot(slot);
    for (int place = 0; place < std::ssize(frames); ++place) addEffectFrame(place);
    return true;
}

void ViceGeneralPage::addNotice() {
    notice = addPicture(this, "img_ui/general/actor/bg.png", {getContentSize().width - 8, 14}, kAtBottomRight);
    Sprite* strip = addPicture(notice, "img_ui/general/actor/titlebg.png", middleOf(notice));
    addLabel(strip, LL("zhujiangtishi"), {.size = 20, .width = 290, .align = TextHAlignment::CENTER}, middleOf(strip));
}

void ViceGeneralPage::addSlot(int slot) {
    // Slots count from 1, the array and the positions from 0: slot 2 is slots[1] and stands 138 to
    // the right of slot 1.
    const float shift = kSlotStep * (slot - 1);
    Slot& nodes = slots[slot - 1];
    Sprite* base = addPicture(content, "img_ui/general/actor/icon1.png", {305 + shift, 234}, kAtBottomLeft);
    nodes.emptyLab = addLabel(base, LL("weipeizhi"), {.size = 20}, middleOf(base));
    nodes.pedestal = addPicture(base, "img_ui/qianlixing/new/pic_1.png", {middleOf(base).x, 30});
    nodes.figure = uiAdd(nodes.pedestal, Sprite::create(), middleOf(nodes.pedestal) - Vec2(0, 10), kAtBottom);

    // Both buttons of a slot share one place; showSlot leaves one of them visible. The helper may
    // capture by reference because it runs only inside addSlot, while the tap handlers outlive it
    // and so copy the slot number.
    const auto addSlotButton = [&](const char* name, int picture, std::function<void()> onTap) {
        PictureButton* button = addButton(content, Fmt("%s%d", name, slot),
                                          {.picture = Fmt("img_ui/actor_info/btn_%d.png", picture),
                                           .captionPicture = Fmt("img_ui/general/actor/text%d.png", picture),
                                           .anchor = kAtBottomLeft},
                                          {325 + shift, 200}, std::move(onTap));
        button->setScale(kButtonScale);
        return button;
    };
    nodes.assign = addSlotButton("assignVice", 1, [this, slot] {
        openScreen(ChooseViceGeneralLayer::create(shown().targetHeroId(), slot, &screen));
    });
    nodes.takeOff = addSlotButton("takeOffVice", 2, [this, slot] { takeOff(slot); });
}

void ViceGeneralPage::addEffectFrame(int place) {
    EffectFrame& nodes = frames[place];
    // Frames fill lines of six: place 7 is the second of the second line, at x 310 + 69 = 379 and
    // y 98 - 74 = 24.
    const int line = place / kFramesInLine;
    nodes.frame = addPicture(content, "img_ui/bg_frame/eq_frame48.png",
                             Vec2(310 + 69 * (place % kFramesInLine), 98 - 74 * line), kAtBottomLeft);
    nodes.icon = addCentred(nodes.frame, SeidElemSprite::create(1, 0.8f, 0));
    nodes.icon->setName(Fmt("viceEffect%d", place));
    nodes.icon->setMaskVisible(false);
    // Added after the icon so that it lies over it.
    addPicture(nodes.frame, "img_ui/bg_frame/se_frame48_2.png", middleOf(nodes.frame));
    nodes.nameLab = addLabel(nodes.frame, "", {.size = 12, .outline = Color4B::BLACK}, {middleOf(nodes.frame).x, 8});
    Sprite* trough = addPicture(nodes.frame, "img_ui/general/actor/line1_1.png", {-1, -18}, kAtBottomLeft);
    // Kept because showLevel cuts the fill to a share of the full trough, and the fill's own size
    // changes with each cut.
    nodes.bar = trough->getContentSize();
    nodes.fill = addPicture(trough, "img_ui/general/actor/line1_2.png", {0, middleOf(trough).y}, kAtLeft);
    nodes.levelLab = addLabel(trough, "", {.size = 12, .outline = Color4B::BLACK}, middleOf(trough));
}

void ViceGeneralPage::refresh() {
    const bool isMain = general().getGeneralType() == kMainGeneral;
    notice->setVisible(!isMain);
    content->setVisible(isMain);
    // The slots and effects keep their old contents while hidden; the next main general overwrites
    // them.
    if (!isMain) return;
    for (int slot = 1; slot <= kViceSlots; ++slot) showSlot(slot);
    showEffects();
}

void ViceGeneralPage::showSlot(int slot) {
    const Slot& nodes = slots[slot - 1];
    const int viceId = viceInSlot(general(), slot);
    // Taken and known are separate questions. A slot may hold an id that knownGeneral does not
    // find: then the figure stays hidden, but the take-off button still shows, so the slot can be
    // emptied.
    const bool isTaken = viceId > 0;
    HistoryActor* vice = knownGeneral(viceId);
    nodes.emptyLab->setVisible(!isTaken);
    nodes.pedestal->setVisible(vice != nullptr);
    if (vice) showUnitFrame(nodes.figure, vice->getActorSImgPath("mov", 0, true), 0);
    nodes.assign->setVisible(!isTaken);
    nodes.takeOff->setVisible(isTaken);
    for (PictureButton* button : {nodes.assign, nodes.takeOff}) button->setEnabled(!shown().isLocked());
}

void ViceGeneralPage::showEffects() {
    auto sources = history->getGeneralSeidDataList(&general());
    // Puts all frames back to their blank state first, since the loop over the sources touches
    // only frames that have an entry.
    for (const EffectFrame& nodes : frames) {
        nodes.frame->setVisible(!general().servantMap.empty());
        nodes.icon->setVisible(!sources.empty());
        nodes.icon->enableTouch(!sources.empty());
        nodes.fill->setVisible(false);
        nodes.levelLab->setString("Lv0");
        nodes.showName("");
    }
    if (sources.empty()) return;

    const NetAdjutantDate* kind = viceKindOf(general());
    const int kindId = kind ? kind->type_no : 0;
    for (auto& [source, entry] : sources) {
        // The assist frame sits in the middle of the row, so sources from kAssistFrame on move one
        // place further: source kAssistFrame lands in frame kAssistFrame + 1.
        const EffectFrame& nodes = frames[source < kAssistFrame ? source : source + 1];
        const int level = entry[kViceLevel], span = entry[kViceNextThreshold] - entry[kViceThreshold];
        nodes.icon->updateSpecialShowById(entry[kViceEffect], source, kindId, level, entry[kViceTotal]);
        if (const Seid* effect = effectInSlot(entry[kViceEffect])) nodes.showName(withoutStep(effect->sename));
        // The bar shows the way from this threshold to the next: with thresholds 100 and 200, a
        // total of 150 fills half. If the next threshold is not higher, the bar is full, which
        // also avoids a division by zero.
        nodes.showLevel(level, level > 0,
                        span > 0 ? static_cast<float>(entry[kViceTotal] - entry[kViceThreshold]) / span : 1);
    }
    // The assist effect has no entry of its own; its level is worked out from the other sources.
    // The label shows the step looked up for that level, while the level itself decides whether
    // the effect counts as reached.
    const int lowest = assistLevelOf(sources), step = vxData->m_mAdjutantTypeByLv[lowest];
    frames[kAssistFrame].icon->updateSpecialShowById(0, kViceSources, kindId, lowest, step);
    frames[kAssistFrame].showLevel(step, lowest > 0, 1);
    frames[kAssistFrame].showName(LL("xiezhu"));
}

void ViceGeneralPage::EffectFrame::showName(const std::string& name) const {
    nameLab->setString(name);
    // Has to follow each new text, as the width to fit depends on it.
    shrinkToWidth(nameLab, frame->getContentSize().width);
}

void ViceGeneralPage::EffectFrame::showLevel(int level, bool isReached, float share) const {
    fill->setVisible(isReached);
    // Cuts the picture instead of scaling it, so its drawing is not squeezed. Rounding down keeps
    // whole pixels: half of a width of 61 is 30.
    fill->setTextureRect({0, 0, std::floor(share * bar.width), bar.height});
    levelLab->setString(isReached ? Fmt("Lv%d", level) : LL("wu"));
}

void ViceGeneralPage::takeOff(int slot) {
    // Looks up the occupant at the time of the tap, as the slot may have changed since the button
    // was made.
    const int viceId = viceInSlot(general(), slot);
    if (viceId <= 0) return toast(LL("cuowu"));
    screen.updateRTDate(
        std::map<int, int>{{kMainId, shown().targetHeroId()}, {kViceId, viceId}, {kSlot, slot}, {kAssigns, 0}});
}

void ViceGeneralPage::selectHeroServant(std::map<int, int> choice) {
    NetForm form = NetForm::ofPlayer();
    // The map is taken by value because operator[] may insert: a key that the caller left out is
    // sent as 0. For kAssigns, 0 means taking the vice general off.
    form.add("heroID", choice[kMainId])
        .add("pos", choice[kSlot])
        .add("servantID", choice[kViceId])
        .add("type", choice[kAssigns]);
    ITools::getInstance()->call("selectHeroServant", form, this,
                                [this, who = shown()](const Json::Value& result) { takeReply(who, result); },
                                {.tag = "SELECTHEROSERVANT"});
}

void ViceGeneralPage::takeReply(const ShownGeneral& who, const Json::Value& result) {
    // A reply about another main general leaves this one alone, but its vice part below is still
    // booked.
    if (jsonInt(result, "heroID") == who.targetHeroId())
        for (HistoryActor* main : who.withSource()) {
            bookViceLinks(*main, result, "heroObj");
            main->setHeroCE(jsonCount(result, "CE", main->getHeroCE()));
            main->UpdataGoodEffect(1);
        }
    const Json::Value& links = jsonMember(result, "servantObj");
    // A null servantObj leaves the vice general's links as they are; an empty one would clear
    // them.
    if (HistoryActor* vice = knownGeneral(jsonInt(result, "servantID")); vice && !links.isNull())
        vice->servantMap = jsonIds(links);
    screen.ChildCloseLayer(0);
    toast(LL("chenggong"), News::good);
}
