/*
 * Fills a list with the lines of the pedigree table and opens the recruiting roster for the one
 * that is tapped. When a target hero is given, his line is selected and its roster opens after a
 * short delay. The entries are built once; when a roster reports back through ChildCloseLayer(),
 * only their ownership flags are read again. Cells fetch their entry from the book by index.
 */
#include "screens/general_growth/HeroPedigreeTableView.h"

#include "core/ChessApplication.h"
#include "model/PassInfoTool.h"
#include "screens/roster/ActorListLayer.h"
#include "script/scenes/ActorTalkLayer.h"
#include "ui/kit/Kit.h"

namespace {

// In seconds, before the target's roster opens by itself.
constexpr float kOpeningDelay = 0.5f;
// Width and height of a cell; the picture also hangs from this height, at the top of its cell.
constexpr float kPitch = 190;
constexpr int kFirstRecruit = 2; // until he has joined, the adviser urges the player on
constexpr int kAdviser = 18;     // an actor id

// Changes only the flags; the heroes must already be in the map as keys.
void markOwned(HeroPedigreeData& entry) {
    for (auto& [heroId, owned] : entry.heroOwned) owned = history->isOwnActor(heroId);
}

class HeroPedigreeCell : public ListCell {
public:
    using ListCell::init;
    bool init(const HeroPedigreeTableView* owner) {
        book = owner;
        picture = uiAdd(this, Sprite::create(), {20, kPitch}, kAtTopLeft);
        lock = addPicture(picture, "img_ui/pedigree/new/pic_0.png", {75, 87});
        hint = addLabel(lock, "", {.size = 14, .color = Color3B::RED, .width = 80, .align = TextHAlignment::CENTER},
                        middleOf(lock));
        return true;
    }

    void show(int index) override {
        const HeroPedigreeData& entry = *book->getDataElemByIndex(index);
        uiSetPicture(picture, Fmt("img_ui/pedigree/new/pic_%d.png", entry.imgId));
        picture->setName(Fmt("pedigree%d", entry.id));
        // The hint is a child of the lock and vanishes with it, so its text can be set for open
        // lines too.
        lock->setVisible(!entry.isOpen);
        hint->setString(vxData->m_mPedigree[entry.id]->open_info);
    }
    bool takesTap(const Touch* touch) const override { return isTouched(picture, touch); }

private:
    const HeroPedigreeTableView* book = nullptr;
    Sprite* picture = nullptr;
    Sprite* lock = nullptr;
    Label* hint = nullptr;
};

} // namespace

bool HeroPedigreeTableView::init(int heroId) {
    if (!YxLayer::init()) return false;
    targetHeroId = heroId;
    // The entries have to exist before the list is built and before entryOfTarget() searches them.
    initElemData();
    initShowElem();
    select(entryOfTarget());
    // A hero that the table lacks opens no roster. The selected index is read when the delay is
    // over, not now.
    if (vxData->m_mDicHero[heroId - 1])
        scheduleOnce(
            "OPENLAYER", [this](float) { openRecruitView(selectedIndex(), targetHeroId); }, kOpeningDelay);
    return true;
}

void HeroPedigreeTableView::onEnter() {
    ListLayer::onEnter();
    // The adviser speaks only if the book was opened without a target, the first recruit has not
    // joined and the player has jade seals to spend.
    if (targetHeroId > 0 || history->isOwnActor(kFirstRecruit) || history->getJadeSeal() <= 0) return;
    ActorTalkChildLayer* talk = ActorTalkChildLayer::create("", nullptr);
    talk->addInfo(kAdviser, ActorTalkInfo::kRight, {{0, LL("jrzm")}});
    openScreen(talk);
    talk->nextTalk();
}

// Whether a line is open is not looked up again here; that stays as it was when the book was
// built.
void HeroPedigreeTableView::ChildCloseLayer(int) {
    for (HeroPedigreeData& entry : entries) markOwned(entry);
}

const HeroPedigreeData* HeroPedigreeTableView::getDataElemByIndex(int index) const {
    return index >= 0 && index < itemCount() ? &entries[static_cast<size_t>(index)] : nullptr;
}

ListCell* HeroPedigreeTableView::makeCell() { return createRef<HeroPedigreeCell>(this); }

void HeroPedigreeTableView::initElemData() {
    for (const auto& [id, line] : vxData->m_mPedigree) {
        // The ordinary line gets no picture in the book.
        if (id == kOrdinaryPedigree) continue;
        HeroPedigreeData& entry = entries.emplace_back();
        entry.id = id;
        entry.imgId = line->img;
        // A line with warID 0 is open from the start; any other opens once its stage has been
        // passed.
        entry.isOpen = line->warID == 0 || PassInfoTool::getInstance()->isFirstPass(line->warID);
        // Puts in the keys, for which markOwned() then finds the real values.
        for (const auto& [heroId, place] : line->hero_list) entry.heroOwned[heroId] = false;
        markOwned(entry);
    }
}

void HeroPedigreeTableView::initShowElem() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/pedigree/new/frame_1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/pedigree/new/text_1.png", {size.width / 2, size.height - 25.5f});
    addList(frame, {.view = {650, 427}, .cell = {kPitch, kPitch}, .columns = 3, .selects = true}, {85, 10});
    const ButtonLook cross{.picture = kCross, .press = Press::tint, .anchor = kAtTopRight, .sound = kBackSound};
    addButton(frame, "close", cross, {size.width - 10, size.height - 10}, [this] { removeFromParent(); });
}

// Of several lines that hold him the last counts; without one the first entry.
int HeroPedigreeTableView::entryOfTarget() const {
    // Runs from the end, so a hero in entries 1 and 3 gives 3. Index 0 is accepted whether it
    // holds him or not, which leaves kNoItem for an empty book alone.
    for (int index = itemCount() - 1; index >= 0; --index)
        if (index == 0 || getDataElemByIndex(index)->heroOwned.contains(targetHeroId)) return index;
    return kNoItem;
}

void HeroPedigreeTableView::openRecruitView(int index, int focusedHeroId) {
    const HeroPedigreeData* entry = getDataElemByIndex(index);
    // An index outside the book, as from an empty one, opens nothing.
    if (!entry) return;
    ActorListLayer* roster = ActorListLayer::create(kRecruitRoster, false, entry->id);
    // Makes the roster report back to ChildCloseLayer().
    roster->setEventDelegate(this);
    roster->setRecuritInfo(entry->isOpen, entry->id);
    // A tap passes 0 and leaves the roster without a focused general.
    if (focusedHeroId > 0) roster->setCurTeamListHeroId(focusedHeroId, 1);
    openScreen(roster);
}
