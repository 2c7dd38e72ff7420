/*
 * Lists enchant effects by group and lets the player tick one in each. The first init takes the
 * effects from the game's table, to look them up or to name one for a slot; the second takes the
 * caller's groups and leads through them step by step. Both fill rowsByGroup before initShow
 * builds the list. The delegate hears a single effect, or a map from group to effect after the
 * last step; the corner cross reports 0 in either case.
 */
#include "screens/treasure_strengthening/EnchantTableViewLayer.h"

#include "data/EnchantRules.h"
#include "data/Seid.h"
#include "screens/treasure_strengthening/EnchantParts.h"
#include "ui/dialogs/Question.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kRow{560, 89};
constexpr float kListTop = 325;
// Groups 0, 1 and 2 make three steps.
constexpr int kLastStep = 2;
constexpr const char* kTabPicture = "img_ui/treasure/fumo/frame_4_1.png";
constexpr const char* kFirstGroupTabPicture = "img_ui/treasure/fumo/frame_4_2.png";

class EnchantTableViewCell : public ListCell {
public:
    bool init(const EnchantTableViewLayer* list) {
        owner = list;
        addEnchantDivider(this, kRow.width, {kRow.width / 2, 0}, kAtBottom);
        seidSp = uiAdd(this, SeidElemSprite::create(1, 1, 0), {14, 45}, kAtLeft);
        nameLabel = addLabel(
            this, "", {.color = {44, 186, 21}, .outline = Color4B(13, 25, 0, 255), .anchor = kAtTopLeft}, {88, 77});
        infoLabel =
            addLabel(this, "", {.size = 16, .color = {254, 254, 254}, .anchor = kAtTopLeft, .width = 430}, {88, 50});
        box = addPicture(this, kTickBoxPicture, {514, 60}, kAtLeft);
        // The tick is a child of the box, so hiding the box hides it too.
        box->setVisible(owner->getIsShowType());
        tick = addCentred(box, uiPicture(kTickPicture));
        return true;
    }
    void show(int index) override {
        const EnchantTableViewLayer::Row& row = owner->rowAt(index);
        seidSp->updateShowByImgId(row.img);
        nameLabel->setString(row.name);
        infoLabel->setString(row.description);
        box->setName(Fmt("nomalSp%d", index));
        tick->setName(Fmt("selectSp%d", index));
        tick->setVisible(owner->getIsSelected(index));
    }

private:
    const EnchantTableViewLayer* owner = nullptr;
    SeidElemSprite* seidSp = nullptr;
    Label* nameLabel = nullptr;
    Label* infoLabel = nullptr;
    Sprite* box = nullptr;
    Sprite* tick = nullptr;
};

} // namespace

// --- building -------------------------------------------------------------------

bool EnchantTableViewLayer::init(EventDelegate* opener, int type) {
    for (const auto& [no, effect] : vxData->m_mEnchantList)
        rowsByGroup[effect->lv - 1].push_back({effect->seid, effect->img, effect->name, effect->description});
    return initShow(opener, type);
}

bool EnchantTableViewLayer::init(EventDelegate* opener, const Groups& groups, int type) {
    // initShow lays out the list and the button by this flag, so it is set first.
    multiStep = true;
    for (const auto& [group, seids] : groups)
        for (const auto& [order, seid] : seids)
            if (const Seid* effect = seid > 0 ? vxData->m_mSeid[seid] : nullptr)
                rowsByGroup[group].push_back({seid, effect->img, effect->sename, effect->Info});
    return initShow(opener, type);
}

bool EnchantTableViewLayer::initShow(EventDelegate* opener, int type) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    listType = type;
    // A slot counts from 1, so type 3 opens group 2. The clamp brings a type outside the slots to
    // the nearest group, such as 0 to group 0.
    const int firstGroup = std::clamp(type, 1, kEnchantSlots) - 1;

    addBlackBackground();
    Sprite* panel = addPicture(this, "img_ui/treasure/fumo/pannel_1.png", uiScreenCentre());
    const float middle = middleOf(panel).x;
    addPicture(panel, "img_ui/treasure/fumo/text_2.png", {middle, panel->getContentSize().height - 13}, kAtTop);
    // The step button needs room beneath the list: with it the view is 325 - 61 = 264 high,
    // without it 314.
    const float listBottom = multiStep ? 61 : 11;
    addList(panel, {.view = {kRow.width, kListTop - listBottom}, .cell = kRow}, {10, listBottom});
    addTab(panel, firstGroup);
    const ButtonLook step{
        .picture = kRedButton, .caption = LL("queding"), .text = {.size = 20, .spacing = 6}, .captionShift = {3, 0}};
    stepButton = addButton(panel, "next", step, {middle, 33}, [this] { stepOn(); });
    stepButton->setVisible(multiStep);
    addCornerCross(panel, [this] { report(0); });
    // Comes after the tab and the step button are made, because it changes both.
    updateShow(firstGroup);
    return true;
}

// It leads back to the first group, unless the list is about one slot.
void EnchantTableViewLayer::addTab(Node* panel, int group) {
    const bool leadsBack = multiStep || listType == kReadOnly;
    const ButtonLook look{.picture = kTabPicture,
                          .caption = enchantSlotTitle(group),
                          .text = {.size = 16, .color = {242, 242, 242}},
                          .press = Press::none,
                          .anchor = kAtTopLeft,
                          .sound = leadsBack ? kClickSound : kSilent};
    tab = addButton(panel, "clickBg0", look, {20, panel->getContentSize().height - 54}, [this, leadsBack] {
        if (leadsBack) updateShow(0);
    });
}

// --- the rows -------------------------------------------------------------------

int EnchantTableViewLayer::itemCount() const {
    // Uses find, because operator[] would add a missing group and cannot be called in a const
    // method.
    const auto rows = rowsByGroup.find(curGroup);
    return rows == rowsByGroup.end() ? 0 : static_cast<int>(rows->second.size());
}

ListCell* EnchantTableViewLayer::makeCell() { return createRef<EnchantTableViewCell>(this); }

void EnchantTableViewLayer::updateShow(int group) {
    // itemCount and getIsSelected read curGroup, so it is set before the list reloads.
    curGroup = group;
    tab->setPicture(group == 0 ? kFirstGroupTabPicture : kTabPicture);
    stepButton->setCaption(LL(group == kLastStep ? "baocun" : "xiayibu"));
    reloadFromStart();
}

bool EnchantTableViewLayer::getIsSelected(int position) const {
    const auto ticked = selPosByGroup.find(curGroup);
    return ticked != selPosByGroup.end() && ticked->second == position;
}

void EnchantTableViewLayer::setSelectedList(const std::map<int, int>& selected) {
    for (const auto& [group, seid] : selected) {
        const std::vector<Row>& rows = rowsByGroup[group];
        // Ticks are kept as positions, so the effect is looked up among the group's rows; one that
        // is not there leaves the group's tick as it was.
        const auto found =
            std::find_if(rows.begin(), rows.end(), [wanted = seid](const Row& row) { return row.seid == wanted; });
        if (found != rows.end()) selPosByGroup[group] = static_cast<int>(found - rows.begin());
    }
    reloadFromStart();
}

// --- choosing -------------------------------------------------------------------

void EnchantTableViewLayer::itemTapped(int position) {
    PlayEffect(kClickSound);
    // In a list without tick boxes a tap only makes the sound.
    if (!getIsShowType()) return;
    const bool ticks = !getIsSelected(position);
    if (ticks)
        selPosByGroup[curGroup] = position;
    else
        selPosByGroup.erase(curGroup);
    reloadKeepingPlace();

    const int seid = ticks ? rowAt(position).seid : 0;
    // With steps the choice is stored, 0 for a cleared tick, and sent only at the end. Otherwise a
    // fresh tick asks at once, and clearing one asks nothing.
    if (multiStep)
        resultByGroup[curGroup] = seid;
    else if (ticks)
        askQuestion(this, LL("syzzsfmq"), [this, seid] { report(seid); });
}

void EnchantTableViewLayer::stepOn() {
    // Going on needs no tick; from group 2 the whole map is sent and the list closes.
    if (curGroup < kLastStep) return updateShow(curGroup + 1);
    if (delegate) delegate->updateRTDate(resultByGroup);
    removeFromParent();
}

void EnchantTableViewLayer::report(int seid) {
    if (delegate) delegate->updateRTDate(seid);
    removeFromParent();
}
