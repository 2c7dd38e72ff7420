/*
 * Builds both tabs' items once, at init, from the game tables and the player's belongings, and
 * shows one of them at a time in a grid. tabType decides which vector itemCount(), the cells and a
 * tap refer to, so a change of tab is a change of tabType and a reload. A cell holds no data of
 * its own but asks the grid for the item at its index.
 */
#include "screens/general_growth/FaceTableView.h"

#include "core/SpriteGray.h"
#include "ui/kit/Kit.h"
#include "ui/kit/RoundFace.h"

namespace {

// Hero ids start at 1 and the hero table at 0, so hero 5 is looked up at 4. Faces whose hero is
// not in the table are left out.
std::vector<FaceDataShow> avatars() {
    std::vector<FaceDataShow> found;
    for (const auto& [position, face] : vxData->m_mFaceData)
        if (const ActorAttr* general = vxData->m_mDicHero[face->hero - 1])
            found.push_back({general->face + 1, history->playerInfo->getFaceCircleID(), history->isOwnActor(face->hero),
                             face->info});
    return found;
}

// A frame stays the player's when he has used its item up.
std::vector<FaceDataShow> frames() {
    std::vector<FaceDataShow> found;
    for (const auto& [id, frame] : vxData->m_mFaceBgData) {
        const bool isFree = frame->itid == 0;
        // An itid of 0 means free for everyone. A negative one, or one that the goods table lacks,
        // drops the frame from the list.
        if (isFree || (frame->itid > 0 && vxData->m_mGoodsItem[frame->itid]))
            found.push_back({history->playerInfo->getFaceID(), frame->facebg,
                             isFree || history->consumableCounts.count(frame->itid), frame->info});
    }
    return found;
}

class FaceCell : public ListCell {
public:
    using ListCell::init;
    bool init(const FaceTableView* owner) {
        list = owner;
        frame = addPicture(this, faceFramePicture(1), {10, 9}, kAtBottomLeft);
        face = addRoundFace(frame, {.top = 55});
        mark = addCentred(frame, uiPicture("img_ui/face/faceSelected_1.png"));
        return true;
    }

    void show(int index) override {
        const FaceDataShow& item = *list->getElemByIndex(index);
        uiSetPicture(frame, faceFramePicture(item.frameId));
        showRoundFace(face, item.faceId);
        face->setVisible(list->getTab() == kAvatarTab);
        // Grey is set or taken off each time, so a cell shown again for another item keeps nothing
        // of the last one.
        for (Sprite* part : {frame, face}) item.owned ? removeSpriteGray(part) : addSpriteGray(part);
    }

    void showSelected(bool selected) override { mark->setVisible(selected); }
    bool takesTap(const Touch* touch) const override { return isTouched(frame, touch); }

private:
    const FaceTableView* list = nullptr;
    Sprite* frame = nullptr;
    Sprite* face = nullptr;
    Sprite* mark = nullptr;
};

} // namespace

bool FaceTableView::init(Chosen heard) {
    if (!ListLayer::init()) return false;
    onChosen = std::move(heard);
    // In the order of FaceTab, which indexes this array.
    items = {avatars(), frames()};
    // Stable, so the table's order holds within each part: of items 1 to 4 with 2 and 4 owned, the
    // result is 2, 4, 1, 3.
    for (std::vector<FaceDataShow>& tab : items)
        std::stable_partition(tab.begin(), tab.end(), [](const FaceDataShow& item) { return item.owned; });
    addList(this, {.view = {496, 380}, .cell = {100, 100}, .columns = 5, .selects = true}, {10, 12});
    return true;
}

void FaceTableView::upDateShowByType(FaceTab tab) {
    // Before the reload, as the list's count and its cells are read through tabType.
    tabType = tab;
    reloadFromStart();
    const PlayerInfo& player = *history->playerInfo;
    // Stays kNoItem when what the player wears is not in this tab.
    int worn = kNoItem;
    for (int index = 0; index < itemCount(); ++index) {
        const FaceDataShow& item = items[tab][index];
        if (item.faceId == player.getFaceID() && item.frameId == player.getFaceCircleID()) worn = index;
    }
    select(worn);
}

const FaceDataShow* FaceTableView::getElemByIndex(int index) const {
    return index >= 0 && index < itemCount() ? &items[tabType][index] : nullptr;
}

ListCell* FaceTableView::makeCell() { return createRef<FaceCell>(this); }
