// The right half of the treasure dig: the floors' board, and the big box.
#include "core/NumberText.h"
#include "net/ITools.h"
#include "screens/activity_hub/DigTreasureChestLayer.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kColumns = 5, kCells = 25;
constexpr float kStep = 62, kBoard = 308;
constexpr int kMostTabs = 10;
constexpr const char* kDoorPicture = "img/Items/door.png";

// Offset of an index in a grid of five columns, with rows going down. Index 7 is column 2 of row
// 1, so with 62 down it gives (124, -62). The cells and the floor tabs both use it.
Vec2 gridPlace(int index, float down) {
    return {static_cast<float>(index % kColumns) * kStep, -static_cast<float>(index / kColumns) * down};
}

} // namespace

// Builds the 25 cells once; upDateShow later changes just their pictures. A cell's index in the
// vector, in its tap handler and in the floor's dugCells is the same number from 0, so the order
// must stay.
void DigTreasureChestLayer::addBoard(const Vec2& place) {
    rightBg = uiAdd(this, Node::create(), place, kAtBottomLeft);
    rightBg->setName("rightBg");
    for (int cell = 0; cell < kCells; ++cell) {
        const ButtonLook look{
            .picture = "img_ui/activity/dig/good_bg.png", .press = Press::none, .anchor = kAtTopLeft, .sound = kSilent};
        PictureButton* ground = addButton(rightBg, Fmt("cell%d", cell), look, Vec2(0, kBoard) + gridPlace(cell, kStep),
                                          [this, cell] { tapCell(cell); });
        const Size size = ground->getContentSize();
        Cell& added = cells.emplace_back();
        added.item = addCentred(ground, itemSprite(0));
        added.item->setName(Fmt("itemSp%d", cell));
        added.count = addLabel(ground, "", {.size = 12, .outline = Color4B(17, 17, 17, 255), .anchor = kAtTopRight},
                               {size.width - 4, size.height - 2});
        added.cover = addCentred(ground, uiPicture("img_ui/activity/dig/mask_1.png"));
        added.cover->setName(Fmt("maskSp%d", cell));
    }
    // A node of its own, because addFloorTabs clears all its children and the cells must not go
    // with them.
    floorTabs = uiAdd(rightBg, Node::create(), {});
}

void DigTreasureChestLayer::addBox(const Vec2& place) {
    rightLastBg = addPicture(this, "img_ui/activity/dig/final_bg.png", place, kAtBottomLeft);
    rightLastBg->setName("rightLastBg");
    const Size size = rightLastBg->getContentSize();
    // The handler reads curFloor when it is tapped, not when the button is made. The claim carries
    // the floor's number counted from 1, unlike a dig, which sends its cell counted from 0.
    rewardBox =
        addButton(rightLastBg, "rewardBox", {.picture = "img_ui/activity/dig/box_1.png", .anchor = kAtBottomLeft},
                  {104, 46}, [this] { host->claim(floors.at(curFloor).gid, {.goodID = curFloor + 1}); });
    // Shown once the box is opened, as the way back to the first floor's board.
    backMenu = addButton(rightLastBg, "backMenu",
                         {.picture = "img_ui/activity/dig/menu_3.png", .pressedScale = 0.98f, .anchor = kAtTopRight},
                         {size.width - 6, size.height - 4}, [this] { goToFloor(0); });
}

void DigTreasureChestLayer::addFloorTabs() {
    constexpr float kTop = kBoard + 52, kDown = 26;
    constexpr Color3B kPale{228, 241, 250}, kGold{250, 223, 116}, kLocked{120, 120, 120};
    floorTabs->removeAllChildren();
    // Tabs stand for floors with a board; the box, whose index is digCount(), gets none. Ten tabs
    // fill two rows of five, the second 26 lower.
    for (int floor = 0; floor < std::min(floors.digCount(), kMostTabs); ++floor) {
        // A floor can be entered by its tab once its goods are chosen. The shown one counts as
        // open even without them.
        const bool isShown = floor == curFloor, isOpen = isShown || !floors.at(floor).chosenGoods.empty();
        const ButtonLook look{.picture = Fmt("img_ui/activity/dig/menu_%d.png", isShown ? 2 : 1),
                              .caption = floors.at(floor).floorTitle,
                              .text = {.size = 14,
                                       .color = isShown  ? kGold
                                                : isOpen ? kPale
                                                         : kLocked},
                              .press = Press::none,
                              .anchor = kAtTopLeft};
        addButton(floorTabs, Fmt("chooseMenu%d", floor), look, Vec2(0, kTop) + gridPlace(floor, kDown), [this, floor] {
            goToFloor(floor);
        })->setEnabled(isOpen);
    }
}

// Shows the board or the box for curFloor, or neither while there are no floors. To be called
// after each change of curFloor or floors.
void DigTreasureChestLayer::upDateBigShow() {
    // hasFloors is tested first, so that an empty set of floors is not asked about its box.
    const bool hasFloors = floors.digCount() > 0, isBox = hasFloors && floors.isBox(curFloor);
    rightBg->setVisible(hasFloors && !isBox);
    rightLastBg->setVisible(isBox);
    if (isBox) {
        rewardBox->setEnabled(!floors.isBoxOpened());
        backMenu->setVisible(floors.isBoxOpened());
    } else if (hasFloors) {
        addFloorTabs();
        upDateShow();
    }
}

void DigTreasureChestLayer::upDateShow() {
    const DigTreasureData& floor = floors.at(curFloor);
    for (int cell = 0; cell < kCells; ++cell) {
        const auto& [item, count, cover] = cells[cell];
        const bool isDug = floor.dugCells.contains(cell);
        const std::optional<ActiveGoods> goods = floor.goodsIn(cell);
        const bool isDoor = floor.isDoor(cell);
        cover->setVisible(!isDug);
        // A dug cell can be empty, and then shows neither a picture nor a count.
        item->setVisible(isDug && (isDoor || goods));
        count->setVisible(isDug && goods);
        if (isDoor) uiSetTexture(item, ITools::getInstance()->getTextureWithPath(kDoorPicture));
        // Without goods there is nothing more to set. The door's picture was set above, and any
        // old picture or count in other cells is hidden.
        if (!goods) continue;
        ::showItem(item, goods->goodID);
        count->setString(IntToStringEx(goods->count));
    }
}

void DigTreasureChestLayer::goToFloor(int floor) {
    curFloor = floor;
    upDateBigShow();
    // The box has no goods to choose, so it is ruled out first. The board is drawn before this, so
    // the new floor already stands behind the dialog.
    if (!floors.isBox(floor) && floors.isChoiceOpen(floor)) updateByIndex(floor);
}

void DigTreasureChestLayer::tapCell(int cell) {
    const DigTreasureData& floor = floors.at(curFloor);
    // The door comes before the test for dug cells, which would otherwise swallow the tap on an
    // uncovered door.
    if (floor.isDoor(cell)) {
        PlayEffect(kCloseSound);
        return goToFloor(curFloor + 1);
    }
    if (floor.dugCells.contains(cell)) return;
    PlayEffect(kClickSound);
    // Digging needs chosen goods. Without them the player gets a note instead of the question
    // about the cost.
    if (!floor.chosenGoods.empty()) return askToDig(cell);
    DJPopLayer* note = DJPopLayer::create();
    note->setTitle(LL("xzjiangli"));
    note->setConfirmVisible();
    openScreen(note);
}

void DigTreasureChestLayer::askToDig(int cell) {
    // Gid and cost are copied for the handler, since a refresh can clear the floors while the
    // question is open.
    const int gid = floors.at(curFloor).gid;
    const ActiveGoods cost = floors.at(curFloor).digCost;
    const auto dig = [this, gid, cost, cell] {
        // Checked on the answer, not when the question opens, so it goes by what the player owns
        // at that moment.
        if (history->getGoodsCount(cost.goodID) < cost.count) return toast(LL("cailiaobuzu"));
        host->claim(gid, {.goodID = cell});
    };
    // Needs the panel to hang two levels below the hub; with another nesting the question would
    // land on the wrong node.
    Node* const hub = getParent()->getParent(); // a question lies on the whole screen
    askQuestion(hub, "", dig)->addGoodImg(LL("wakuangxiaohao"), cost.goodID, cost.count);
}
