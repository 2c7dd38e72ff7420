/*
 * Melts a batch of one, five or ten treasures in a single request. The batch row picked in the
 * drop-down decides how many slots are laid out, how many treasures the chooser may return and how
 * many the confirm needs. Picks come back from the chooser as indexes by group and are turned into
 * net ids before they become the choice. A confirm passes through the prompts to the request, and
 * its answer removes the melted treasures and empties the pane for the next batch.
 */
#include "screens/treasure_strengthening/MeltingPane.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "net/ITools.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/MenuListData.h"
#include "ui/kit/MenuListSprite.h"

namespace {

struct Batch {
    int count;
    float left, fromTop; // of its first slot
};
constexpr Batch kBatches[] = {{1, 241, 126}, {5, 89, 138}, {10, 89, 102}};
constexpr int kMostSlots = 10, kColumns = 5;
constexpr float kSlotStep = 76;
constexpr Vec2 kToSlotCentre{42, -42};
constexpr Vec2 kChooserPlace{82, 17};

} // namespace

void MeltingPane::initElemShow() {
    const float top = page->getBackground()->getContentSize().height;
    addPicture(this, "img_ui/treasure/Strengthen/cont_2.png", {187, top - 66}, kAtTopLeft);
    // The slots for the largest batch are made once; refreshShow then only hides, moves and fills
    // them.
    for (int i = 0; i < kMostSlots; ++i) meltSlots.push_back(addTreasureSlot(this, {}, false));
    addLabel(this, LL("qxzyrldbw"), {.color = kHintColour, .anchor = kAtBottom}, {281, 128});
    addBatchChooser();
}

void MeltingPane::addBatchChooser() {
    MenuListData list;
    // The key of an item is its index in kBatches, which is how takeRow reads the row that comes
    // back.
    for (int row = 0; row < std::ssize(kBatches); ++row)
        list.items[row] = Fmt("%s%d%s", LL("ronglian"), kBatches[row].count, LL("ge"));
    list.setUpOrDown(1);
    list.setMenuSpPath("img_ui/treasure/new/1/btn_3.png");
    list.setBgSpPath("img_ui/treasure/choose1_3_5.png");
    list.setDialogVec(kChooserPlace);
    list.setTag(kMeltFunction);
    list.setIsTS(1);
    uiAdd(this, MenuListSprite::create(this, &list), kChooserPlace, kAtBottomLeft)->setName("tsMenuList");
}

void MeltingPane::refreshShow() {
    const auto [count, left, fromTop] = kBatches[batch];
    // The table gives the top left corner of the first slot, measured down from the top. In the
    // batch of ten, slot 7 is in column 2 of the second line, so its centre is x = 89 + 42 + 2 *
    // 76 = 283 and y = height - 102 - 42 - 76 = height - 220.
    const Vec2 first = Vec2(left, page->getBackground()->getContentSize().height - fromTop) + kToSlotCentre;
    for (int i = 0; i < kMostSlots; ++i) {
        meltSlots[i]->setVisible(i < count);
        meltSlots[i]->setPosition(first + Vec2(kSlotStep * (i % kColumns), -kSlotStep * (i / kColumns)));
        // A position without a choice, or whose treasure is no longer found, is shown empty.
        showInSlot(meltSlots[i], chosen.contains(i) ? findOwnedTreasure(chosen.at(i)).goods : nullptr);
    }
}

// --- the choice -----------------------------------------------------------------

void MeltingPane::takeRow(int row) {
    // batch indexes kBatches unchecked everywhere else, so a row outside the table must stop here.
    if (row < 0 || row >= std::ssize(kBatches)) return;
    batch = row;
    resetShow();
}

void MeltingPane::touchTreasureBoxCallBack(TreasureBoxSprite*) {
    // The data is renewed before the indexes are worked out, so that they refer to the same lists
    // that the chooser is given.
    page->reinputData();
    TreasurePickGroups picked;
    for (const auto& [group, list] : page->getTreasures()) picked[group] = chosenIndexes(group);
    openScreen(
        TreasureSelectGoodsTableView::create(page->getTreasures(), this, function, kBatches[batch].count, picked));
}

void MeltingPane::takeGroups(const TreasurePickGroups& picked) {
    std::vector<std::string> netIds;
    for (const auto& [group, indexes] : picked)
        for (const std::string& netId : pickedIds(group, indexes)) netIds.push_back(netId);
    choose(netIds);
}

// --- the request ----------------------------------------------------------------

void MeltingPane::clickConfirm() {
    if (std::ssize(chosen) < kBatches[batch].count) return toast(LL("qxzyrldbw"));
    // Differing texts warn of treasures that have been strengthened. One that can't be found
    // counts as not strengthened.
    const bool losesLevels = std::any_of(chosen.begin(), chosen.end(), [](const auto& slot) {
        const HistoryGoods* treasure = findOwnedTreasure(slot.second).goods;
        return treasure && treasure->getStrengLv() != 0;
    });
    confirm(kWorkshopPop, {}, LL(losesLevels ? "gzbbqhsfqrrl" : "sfqrrl"),
            [this] { askToUseUp(this, chosenIds(), [this] { SendNetRequest(); }); });
}

void MeltingPane::SendNetRequest() {
    const std::vector<std::string> netIds = chosenIds();
    // The ids are captured by value, so the answer removes exactly what was sent, even if the
    // choice has changed meanwhile.
    const auto answered = [this, netIds](const Json::Value& result) {
        showRewards(result);
        // Removal has to come before reinputData, or the page would take in treasures that are
        // already used up.
        for (const std::string& netId : netIds) removeTreasure(netId);
        page->reinputData();
        toast(LL("chenggong"), News::good);
        resetShow();
    };
    ITools::getInstance()->call("goodSmelt", NetForm::ofPlayer().add("ids", netIdListText(netIds), kRawJson), this,
                                answered, {.tag = "Treasure_Melting"});
}
