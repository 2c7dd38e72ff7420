/*
 * Lists the effects that one slot of a general can take and asks the server for the one that is
 * picked. The layer owns the SelectSeidList, and the grid's cells and the panel at the right both
 * read their entries from it by place. A tap selects a place, which refills the panel; confirm()
 * then either shows why the entry is refused or opens a pop layer, whose answer arrives in
 * popLayerCallBack(). From there one of two requests goes out, and its reply changes the general,
 * and his source if he has one, before finish() closes the layer.
 */
#include "screens/general_detail/SelectSeidTableView.h"

#include "data/Seid.h"
#include "model/DataSetTool.h"
#include "model/GoodsSelectDataSet.h"
#include "model/ViceGenerals.h"
#include "screens/general_detail/ActorEffectData.h"
#include "screens/general_detail/ShownGeneral.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kCell{112, 115};
// The other rows are 115 high, so the first has 64 more, 32 for each header.
constexpr float kFirstRowHeight = 179; // with a header above and one below
constexpr int kStars = 5;
constexpr int kEffectSetSound = 141;
constexpr Color3B kNameColor{150, 255, 40};
constexpr Color4B kNameOutline{13, 25, 0, 255};

void showIcon(Sprite* icon, const Seid& effect) {
    uiSetTexture(icon, ITools::getInstance()->getTextureWithPath(Fmt("img/Seid/%d.png", effect.img)));
}

// Empty for an effect that can be chosen.
std::string statusOf(const SelectSeidData& entry) {
    // An entry that is not locked still gets a text when effectInSlot() finds no effect for it.
    if (!entry.isLocked) return effectInSlot(entry.opening.seid) ? "" : LF("notfujiang", entry.viceGroup);
    // Group 0 has one fixed text. In the other groups a purchased entry can still be locked, and
    // its text then names typePoint instead of the plain locked message.
    if (entry.viceGroup == 0) return LL("weikaiqi1");
    return entry.isPurchased ? LF("needxiezhu", entry.typePoint) : LL("fjwkqseid");
}

const char* frameOf(const SelectSeidData& entry) {
    // Tested first, so an entry that is both "only" and exclusive gets this frame.
    if (entry.isOnly()) return "img_ui/bg_frame/eq_frame48/eq_frame48w_6.png";
    return entry.isExclusive() ? "img_ui/bg_frame/se_frame48_2.png" : "img_ui/bg_frame/se_frame48.png";
}

// One place of the grid. init() builds every part once and show() only changes them, so a cell can
// serve one place after another; whatever depends on the place has to be set again in show().
class SelectSeidCell : public ListCell {
public:
    using ListCell::init;
    bool init(const SelectSeidList* entries) {
        // The cell keeps only a pointer to the layer's list, which therefore has to outlive it.
        list = entries;
        headers = Node::create();
        addChild(headers);
        addHeader(1, "zstx", {0, kFirstRowHeight - 1}, kAtTopLeft);
        addHeader(2, "tytx", {}, kAtBottomLeft);

        bgSp = addPicture(this, "img_ui/general/actor/select_bg.png", {});
        const Vec2 middle = middleOf(bgSp), iconPlace{middle.x, 65};
        // Holds the frame with its icon and marks, and the name, so that they can be hidden
        // together when there is no effect. The mask and the status text hang on bgSp instead and
        // stay visible then.
        effectShow = Node::create();
        bgSp->addChild(effectShow);
        frameSp = addPicture(effectShow, "img_ui/bg_frame/se_frame48.png", iconPlace);
        iconSp = addCentred(frameSp, Sprite::create());
        iconSp->setScale(0.8f);
        useSp = addPicture(frameSp, "img_ui/actor_info/icon8.png", middleOf(frameSp));
        onlySp =
            addPicture(frameSp, "img_ui/actor_info/icon23.png", {frameSp->getContentSize().width, 0}, kAtBottomRight);
        nameLab = addLabel(effectShow, "", {.size = 13, .color = kNameColor, .outline = kNameOutline}, {middle.x, 22});
        // Siblings are drawn in the order in which they are added: the mask covers the effect, the
        // status text lies on the mask, and the two highlight pictures come on top.
        maskSp = addPicture(bgSp, "img_ui/general/actor/select_lock.png", middle);
        statusLab = addLabel(
            bgSp, "", {.size = 16, .outline = Color4B::BLACK, .width = 80, .align = TextHAlignment::CENTER}, middle);
        oldSp = addPicture(bgSp, "img_ui/general/actor/select.png", middle);
        oldSp->setColor({240, 128, 128});
        selectSp = addPicture(bgSp, "img_ui/general/actor/select.png", middle);
        return true;
    }

    void show(int place) override {
        const SelectSeidData* entry = list->at(place);
        headers->setVisible(place == 0);
        // The item count is made of whole rows, so the list can have places without an entry. Such
        // a cell hides its picture but may still carry the headers.
        bgSp->setVisible(entry != nullptr);
        bgSp->setName(Fmt("seid%d", place));
        // Height of the picture's middle in the cell. An ordinary row is 115 high and its middle
        // is near 57; in the first row the lower header pushes it up by 32, to 89 of 179.
        bgSp->setPosition(kCell.width / 2, place < SelectSeidList::kColumns ? 89 : 57);
        // The parts keep what they showed last, which does no harm while bgSp hides them.
        if (!entry) return;
        const Seid* effect = effectInSlot(entry->opening.seid);
        effectShow->setVisible(effect != nullptr);
        if (effect) {
            showIcon(iconSp, *effect);
            nameLab->setString(effect->sename);
        }
        uiSetPicture(frameSp, frameOf(*entry));
        useSp->setVisible(entry->equipSlot != 0);
        onlySp->setVisible(entry->isOnly());
        maskSp->setVisible(entry->isLocked);
        statusLab->setString(statusOf(*entry));
    }

    void showSelected(bool on) override {
        selectSp->setVisible(on);
        // Both marks lie at the same spot, so the old one gives way while its own place is
        // selected and returns when another place is.
        oldSp->setVisible(!on && getIndex() == list->getOldPlace());
    }

    // Only the picture counts, so a tap on a header strip or on a place without an entry selects
    // nothing.
    bool takesTap(const Touch* touch) const override { return bgSp->isVisible() && isTouched(bgSp, touch); }

private:
    void addHeader(int number, const char* key, const Vec2& place, const Vec2& anchor) {
        Sprite* strip = addPicture(headers, Fmt("img_ui/actor_info/hero_title_%d.png", number), place, anchor);
        addLabel(strip, LL(key), {.size = 15, .outline = Color4B::BLACK, .anchor = kAtLeft}, {5, middleOf(strip).y});
    }

    const SelectSeidList* list = nullptr;
    Node* headers = nullptr; // the first place carries those of its row
    Sprite* bgSp = nullptr;
    Node* effectShow = nullptr;
    Sprite* frameSp = nullptr;
    Sprite* iconSp = nullptr;
    Sprite* useSp = nullptr;
    Sprite* onlySp = nullptr;
    Label* nameLab = nullptr;
    Sprite* maskSp = nullptr;
    Label* statusLab = nullptr;
    Sprite* oldSp = nullptr; // marks what was highlighted at first
    Sprite* selectSp = nullptr;
};

int chosenTicket() {
    // The data set is shared through DataSetTool. The cast yields null when there is none or when
    // it is of another type, and the request then carries ticket 0.
    const auto* tickets =
        dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->getDataSet(DataSetType::ACTOR_EFFECT));
    return tickets ? tickets->getUsedGoodId() : 0;
}

} // namespace

bool SelectSeidTableView::init(int heroId, int slot, EventDelegate* opener, bool recruitPreview, int preselectSeid) {
    // The map counts from 0 and hero ids from 1: general 5 is under key 4. The later calls of
    // ShownGeneral::general() rely on this check, since they look him up without testing.
    if (!ListLayer::init() || !history->actorMap.contains(heroId - 1)) return false;
    generalId = heroId;
    slotPos = slot;
    delegate = opener;
    // Has to be filled before initElemShow(), because the grid takes its item count and its cells'
    // content from it.
    list = SelectSeidList(generalId, slotPos, preselectSeid);
    initElemShow(recruitPreview);
    // Comes after initElemShow(), as a change of selection leads to updateRightShow(), which
    // writes to the labels made there.
    select(list.getOldPlace());
    // Fills or hides the panel even if select() reported no change, for example with no old place
    // to highlight.
    updateRightShow();
    return true;
}

// All cells share the address of the member, so it stays valid for as long as the layer lives.
ListCell* SelectSeidTableView::makeCell() { return createRef<SelectSeidCell>(&list); }

float SelectSeidTableView::rowLength(int row) const { return row == 0 ? kFirstRowHeight : kCell.height; }

void SelectSeidTableView::initElemShow(bool recruitPreview) {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/actor_info/bg8.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addList(frame, {.view = {472, 395}, .cell = kCell, .columns = SelectSeidList::kColumns}, {4, 10});
    Sprite* panel = addPicture(frame, "img_ui/actor_info/bg9.png", {size.width, 0}, kAtBottomRight);
    addDetails(panel);
    Sprite* bar = addPicture(frame, "img_ui/actor_info/cont10.png", {0, size.height}, kAtTopLeft);
    addPicture(bar, "img_ui/book_ui/cont_Shadow2.png", middleOf(bar));
    addPicture(bar, "img_ui/actor_info/text1.png", middleOf(bar));
    addPicture(frame, "img_ui/bg/bg_frame2.png", middleOf(frame));
    addButton(frame, "close", {.picture = kCross}, {size.width - 30, size.height - 27}, [this] { removeFromParent(); });

    PictureButton* sure =
        addButton(panel, "confirm",
                  {.picture = kRedButton, .captionPicture = "img_ui/actor_info/text11.png", .press = Press::tint},
                  {middleOf(panel).x, 40}, [this] { confirm(); });
    const ShownGeneral who{generalId};
    // For a general who stands for another one, recruitPreview is not asked: he must be owned, or
    // the battle must be an event battle. For all others the preview alone hides the button. The
    // effects can be looked through in either case.
    sure->setVisible(who.source() ? who.general().ownFlag || history->battleType == kEventBattle : !recruitPreview);
}

void SelectSeidTableView::addDetails(Node* panel) {
    // A node of its own, so that updateRightShow() can hide all the details at once while the
    // panel and its confirm button stay.
    details = uiAdd(panel, Node::create(), {}, kAtBottomLeft);
    details->setContentSize(panel->getContentSize());
    const Vec2 iconPlace{48, 356};
    iconSp = addCentred(addPicture(details, "img_ui/bg_frame/se_frame60.png", iconPlace), Sprite::create());
    seidName = addLabel(details, "", {.size = 16, .color = kNameColor, .outline = kNameOutline, .anchor = kAtLeft},
                        iconPlace + Vec2(45, 0));
    const Label* heading =
        addLabel(details, LL("shuoming"), {.size = 16, .color = {255, 255, 166}, .anchor = kAtTopLeft}, {14, 306});
    infoLab = addLabel(details, "", {.size = 14, .anchor = kAtTopLeft, .width = 234},
                       {14, 304 - heading->getContentSize().height});
    // This label, the next one and the stars get their real height in updateRightShow(), because
    // it depends on how many lines the description takes.
    openLevelLab = addLabel(details, "", {.size = 16, .anchor = kAtTopLeft}, {14, 0});
    openGradeLab = addLabel(details, Fmt("%s: ", LL("xuyaodepinzhi")), {.size = 16, .anchor = kAtTopLeft}, {14, 0});
    for (int i = 0; i < kStars; ++i)
        stars.push_back(addPicture(details, "img_ui/actor_info/0_0051_icon2.png",
                                   {16 + openGradeLab->getContentSize().width + 18 * i, 0}, kAtLeft));
    addPriceBox();
}

void SelectSeidTableView::addPriceBox() {
    Sprite* box = addPicture(details, "img_ui/actor_info/cont9.png", {middleOf(details).x, 100});
    const Vec2 middle = middleOf(box);
    addLabel(box, LL("genghuanfeiyong"), {.size = 16, .color = {227, 213, 165}, .anchor = kAtLeft}, {12, middle.y});
    // Adds one line of the box and returns its label. The label is anchored at its right end, 14
    // from the box's right edge, so a longer number grows to the left.
    const auto addPrice = [&](const char* icon, float y) {
        addPicture(box, icon, {middle.x, y})->setScale(0.8f);
        return addLabel(box, "", {.size = 16, .anchor = kAtRight}, {2 * middle.x - 14, y});
    };
    silverLab = addPrice("img_ui/event/_0007_icon_sliver.png", middle.y + 12);
    goldLab = addPrice("img_ui/event/_0004_icon_gold.png", middle.y - 12);
}

void SelectSeidTableView::updateRightShow() {
    const SelectSeidData* entry = list.at(selectedIndex());
    // Null both without a selected entry and for an entry without an effect; the panel is empty in
    // both cases.
    const Seid* effect = entry ? effectInSlot(entry->opening.seid) : nullptr;
    details->setVisible(effect != nullptr);
    if (!effect) return;
    const ActorOpenSeid& opening = entry->opening;
    showIcon(iconSp, *effect);
    seidName->setString(effect->sename);
    infoLab->setString(effect->Info);

    openLevelLab->setString(Fmt("%s: %d", LL("xuyaodedengji"), opening.open_lv));
    // The labels are stacked from the top down, so each text has to be set before its lower edge
    // is measured. With the description ending at 201.5, this label goes to 191.5, cut to 191, and
    // the next one starts 2 below this one's lower edge.
    openLevelLab->setPositionY(std::trunc(infoLab->getBoundingBox().getMinY() - 10));
    openGradeLab->setPositionY(std::trunc(openLevelLab->getBoundingBox().getMinY() - 2));
    for (int i = 0; i < kStars; ++i) {
        // The first star is shown even for grade 0; grade 3 shows the stars 0, 1 and 2.
        stars[i]->setVisible(i == 0 || i < opening.grade);
        stars[i]->setPositionY(openGradeLab->getBoundingBox().getMidY());
    }
    const HistoryActor& general = ShownGeneral{generalId}.general();
    // Red only marks a demand that the general does not meet. Whether the effect may be taken is
    // decided by refusalOf() in confirm().
    openLevelLab->setTextColor(Color4B(general.GetActorLv() < opening.open_lv ? Color3B::RED : Color3B::WHITE));
    openGradeLab->setTextColor(Color4B(general.grade < opening.grade ? Color3B::RED : Color3B::WHITE));

    // A price is in one currency, so the other label shows 0: an entry for 300 silver reads 300
    // and 0, a free one 0 and 0.
    silverLab->setString(std::to_string(entry->costsSilver() ? entry->price() : 0));
    goldLab->setString(std::to_string(entry->costsSilver() ? 0 : entry->price()));
}

void SelectSeidTableView::confirm() {
    const SelectSeidData* entry = list.at(selectedIndex());
    if (!entry) return;
    // An empty refusal means that the entry may be taken; any other text is shown and nothing is
    // sent.
    if (const std::string refusal = list.refusalOf(*entry); !refusal.empty()) return toast(refusal);
    // The price picks the kind of pop, and that kind comes back to popLayerCallBack(), where it
    // helps to pick the request.
    openScreen(ActorPopLayer::create(entry->price() > 0 ? kBuyEffectPop : kTakeEffectPop, this, generalId,
                                     entry->costsSilver() ? ActorPopLayer::kSilverPrice : ActorPopLayer::kGoldPrice,
                                     entry->price()));
}

void SelectSeidTableView::popLayerCallBack(int kind, int) {
    // The pop hands back no entry, so the selection is read again. Without one, or for a pop of
    // another kind, nothing is sent.
    const SelectSeidData* entry = list.at(selectedIndex());
    if (!entry || (kind != kBuyEffectPop && kind != kTakeEffectPop)) return;
    // Only a free effect for a main general goes to sendAddSeid(). A priced one for him, and
    // either kind for any other general, goes to sendEquipStunt().
    if (kind == kTakeEffectPop && ShownGeneral{generalId}.general().getGeneralType() == kMainGeneral)
        sendAddSeid(*entry);
    else
        sendEquipStunt(*entry);
}

// For a main general this only buys the effect; he places it by choosing it again.
void SelectSeidTableView::sendEquipStunt(const SelectSeidData& entry) {
    // The reply comes later, so the callback holds copies of the general's data and of the id
    // rather than the reference to the entry.
    const ShownGeneral who{generalId};
    const int openId = entry.opening.open_id;
    const auto equip = [this, who, openId](const Json::Value& result) {
        for (HistoryActor* general : who.withSource()) {
            general->OpenPassive(openId);
            general->EquipPassive(slotPos, openId);
            // Follows the change of the slot, so that the effects are worked out with the new
            // passive in place.
            general->UpdataGoodEffect(1);
            // The present value is handed over as the fallback, as it is for silver and gold
            // below.
            general->setHeroCE(jsonCount(result, "CE", general->getHeroCE()));
        }
        // Silver and gold belong to the player, not to a general, so they are set once, outside
        // the loop.
        history->setMoney(jsonCount(result, "silver", history->getMoney()));
        history->setGold(jsonCount(result, "gold", history->getGold()));
        history->onHttpConsumeReduce(result);
        finish(std::string(who.general().getGeneralType() == kMainGeneral ? LL("goumai") : "") + LL("chenggong"));
    };
    ITools::getInstance()->call("equipStunt",
                                who.form().add("pos", slotPos).add("Spos", openId).add("ticketID", chosenTicket()),
                                this, equip, {.tag = "REQUEST_EQUIP_PASSIVE"});
}

void SelectSeidTableView::sendAddSeid(const SelectSeidData& entry) {
    const ShownGeneral who{generalId};
    const auto place = [this, who](const Json::Value& result) {
        for (HistoryActor* general : who.withSource()) {
            // A group of effects is replaced only if the reply has it; otherwise the general keeps
            // what he had.
            if (const Json::Value& own = jsonMember(result, "ownSeid"); !own.isNull())
                general->ownSeids = jsonIdGroups(own);
            if (const Json::Value& outfit = jsonMember(result, "fashionSeid"); !outfit.isNull())
                general->fashionSeids = jsonIdGroups(outfit);
            general->UpdataGoodEffect(1);
        }
        finish(std::string(LL("biangeng")) + LL("chenggong"));
    };
    NetForm form = who.form();
    form.add("pos", slotPos).add("servantID", entry.actorId).add("type", 0).add("seid", entry.opening.seid);
    ITools::getInstance()->call("selectHeroAddSeid", form, this, place, {.tag = "SELECTHEROADDSEID"});
}

void SelectSeidTableView::finish(const std::string& notice) {
    // The opener is held weakly and may be gone by the time the reply arrives; the rest is done
    // without him.
    if (EventDelegate* opener = delegate.get()) opener->RunFunction(slotPos);
    ChessPlayByPath(kEffectSetSound);
    toast(notice, News::good);
    // Must stay last: leaving the parent can free this layer, and slotPos is still read above.
    removeFromParent();
}
