/*
 * Shows the chosen treasure beside its next rank and carries out the refining. refreshShow derives
 * everything from the current choice, including stonesNeeded, which clickConfirm then goes by.
 * From there the path leads to the shop if stones are short, or through a question and a request
 * to onRefined. That updates the stones and the treasure and calls refreshShow again, so the pane
 * is ready for the following rank.
 */
#include "screens/treasure_making/ArtificePane.h"

#include "core/ChessApplication.h"
#include "data/TreasureRules.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/shops/AllShopLayer.h"
#include "screens/treasure_making/GoodsInfoCard.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kArrowFile = "ui_effect/ani_greenarrow/ani_greenarrow.ExportJson";
// The middle lies halfway between the two columns, 147 from each.
constexpr float kBeforeX = 136, kMiddleX = 283, kAfterX = 430;
constexpr int kResultSlot = 2;

// Null at the end of a chain, and for a treasure that is in none.
const NetRefiningData* nextRefining(int goodsId) {
    // The next rank is the row numbered one higher, so the rows of a chain must follow one another
    // without gaps. The test of the level stops at the last rank, where no + 1 would lead out of
    // the chain.
    if (!vxData->m_mRefiningNoByGoods.count(goodsId)) return nullptr;
    const NetRefiningData* step = vxData->m_mNetRefining[vxData->m_mRefiningNoByGoods[goodsId]];
    return step && step->refining_lv < kLastRefiningLevel ? vxData->m_mNetRefining[step->no + 1] : nullptr;
}

} // namespace

// --- building -------------------------------------------------------------------

void ArtificePane::initElemShow() {
    // All heights are measured down from the top of the page's background.
    const float top = page->getBackground()->getContentSize().height;
    addPicture(this, "img_ui/treasure/lianhua/frame_1.png", {566, top - 4}, kAtTopRight);
    addSlots(top - 90);
    addCards(top - 181);
    // Each hint lies in the column of the card that stays without goods in its case: the left one
    // with no treasure chosen, the right one at the last rank.
    emptyHint = addPicture(this, "img_ui/treasure/lianhua/text_1.png", {kBeforeX, top - 261});
    emptyHint->setName("text1");
    lastRankHint = addPicture(this, "img_ui/treasure/lianhua/text_2.png", {kAfterX, top - 261});
    lastRankHint->setName("text2");
    price = addPriceButton(this, "img_ui/treasure/lianhua/text_3.png", priceIcon(kArtificeStone),
                           [this] { clickConfirm(); });
}

void ArtificePane::addSlots(float y) {
    addPicture(this, "img_ui/treasure/Strengthen/cont_2.png", {kBeforeX, y});
    addPicture(this, "img_ui/treasure/lianhua/lianhua_1.png", {kBeforeX, y});
    beforeSlot = addTreasureSlot(this, {kBeforeX, y});
    addPicture(this, "img_ui/treasure/lianhua/arrow_1.png", {kMiddleX + 10, y});
    addPicture(this, "img_ui/treasure/lianhua/lianhua_2.png", {kAfterX, y});
    afterSlot = uiAdd(this, TreasureBoxSprite::create(kResultSlot, 0, 1), {kAfterX, y});
    afterSlot->setName("afterGood");
}

void ArtificePane::addCards(float top) {
    beforeCard = uiAdd(this, GoodsInfoCard::create(), {kBeforeX, top}, kAtTop);
    beforeCard->setName("leftInfo");
    afterCard = uiAdd(this, GoodsInfoCard::create(), {kAfterX, top}, kAtTop);
    afterCard->setName("rightInfo");
    // The file has to be registered first, because Armature::create finds the animation by name.
    ArmatureDataManager::getInstance()->addArmatureFileInfo(getRespath(kArrowFile, 0, 1));
    Armature* pushing = uiAdd(this, Armature::create("ani_greenarrow"), {kMiddleX, top - 57}, kAtTop);
    pushing->getAnimation()->playWithIndex(0);
    arrow = pushing;
    arrow->setName("arrow2");
}

// --- showing --------------------------------------------------------------------

void ArtificePane::refreshShow() {
    HistoryGoods* treasure = chosenTreasure();
    // Three cases follow: a treasure with a next rank, a treasure without one, and no treasure. In
    // the last two next is null.
    const NetRefiningData* next = treasure ? nextRefining(treasure->getGoodsId()) : nullptr;
    showInSlot(beforeSlot, treasure);
    beforeCard->updateGoodInfo(treasure);
    if (next) {
        // Set before the slot and the card below are updated, as both show this one preview.
        preview.setGoods(next->good_id);
        afterSlot->updateTBoxShow(&preview);
    } else if (treasure) {
        afterSlot->setIsMAX();
    } else {
        afterSlot->ArtificeRightNull();
    }
    afterCard->updateGoodInfo(next ? &preview : nullptr);
    arrow->setVisible(next != nullptr);
    emptyHint->setVisible(!treasure);
    lastRankHint->setVisible(treasure && !next);

    // Whole stones only; the remainder is dropped. A result of 0 makes clickConfirm treat the
    // treasure as having nothing to refine.
    stonesNeeded = next ? next->consume / kConsumeOfArtificeStone : 0;
    price.amount->setString(std::to_string(stonesNeeded));
    // Stays enabled at the last rank too, where clickConfirm answers the tap with a message or, on
    // the transform page, with nothing.
    price.button->setEnabled(treasure != nullptr);
}

// --- refining -------------------------------------------------------------------

void ArtificePane::clickConfirm() {
    if (stonesNeeded < 1 || !chosenTreasure()) {
        if (!isOnTransformPage()) toast(LL("qxzyrldbw"));
        return;
    }
    // Having exactly the number needed is enough.
    if (history->getGoodsCount(kArtificeStone) < stonesNeeded) return offerShop();
    askToSpend(this, LL("sfzfyxfy"), kArtificeStone, stonesNeeded, [this] {
        sendArtifice();
        return true;
    });
}

void ArtificePane::offerShop() {
    // Zeros for goods and amount, since this question spends nothing. The shop opens only once the
    // server's reply brings its contents.
    askToSpend(this, Fmt("%s,%s", LL("cailiaobuzu"), LL("buzugoumai")), 0, 0, [this] {
        const auto open = [](const Json::Value& result) { openScreen(AllShopLayer::create(result, kArenaShop)); };
        ITools::getInstance()->call("arenaGetShop", NetForm::ofPlayer(), this, open, {.tag = "arenaGetShop_Request"});
        return true;
    });
}

void ArtificePane::sendArtifice() {
    // Asked again because the choice may have changed while the question was open.
    if (!chosenTreasure()) return;
    // The reply comes later, so the callback keeps the id and not the pointer; onRefined finds the
    // treasure by it, wherever it is by then.
    const std::string netId = chosenTreasure()->getNetIdS();
    const auto refined = [this, netId](const Json::Value& result) { onRefined(netId, result); };
    ITools::getInstance()->call("dfsqQualityUp", NetForm::ofPlayer().add("id", netId), this, refined,
                                {.tag = "Artifact_Artifice"});
}

void ArtificePane::onRefined(const std::string& netId, const Json::Value& result) {
    // In this reply alone the member counts stones, not arena coins.
    if (jsonMember(result, "arenaCoin").isInt())
        history->consumableCounts[kArtificeStone] = jsonCount(result, "arenaCoin");
    // The stones are already updated at this point, so their count is right even if the treasure
    // or the new goods cannot be found.
    const auto [treasure, wearer] = findOwnedTreasure(netId);
    const int goodsId = jsonInt(result, "goodID");
    if (!treasure || !vxData->m_mGoodsItem[goodsId]) return;
    // Comes before setSGoods, so the message carries the name from before the refining.
    toast(Fmt(LL("lhcg"), treasure->GetGoodsName(0)), News::good);
    treasure->setSGoods(goodsId, wearer, jsonCount(result, "newCE"));
    refreshWearer(netId);
    // Works out the next rank and its price from the new goods id.
    refreshShow();
}
