/*
 * Mends a broken treasure at the cost of another one that the player picks. The candidate lists
 * are built once, at opening, and the picker's answer is resolved against them to a net id. That
 * id goes out with the broken treasure's own when the player confirms, and only the server's reply
 * changes the model and closes the layer. Both treasures are kept as net ids and looked up again
 * when needed.
 */
#include "screens/treasure_making/TreasureRepairLayer.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "screens/items/TreasureFunction.h"
#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kMaterialSlot = 3;

} // namespace

bool TreasureRepairLayer::init(const HistoryGoods* broken) {
    if (!broken || !YxLayer::init()) return false;
    brokenId = broken->netId;
    // The picker opens with this star until an answer brings another.
    pickStar = broken->GetUIStar();
    initData();

    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("RepairNode.csb");
    Widget *holder = nullptr, *confirmButton = nullptr, *closeButton = nullptr;
    // The slot needs its holder, so the layer fails without it, while either button may be absent
    // from the layout.
    if (!assignUINode(holder, "p_show")) return false;
    treasureBox = addCentred(holder, TreasureBoxSprite::create(kMaterialSlot, 0, 1));
    treasureBox->setName("treasureBox");
    treasureBox->setCallback([this](Ref*) { touchTreasureBoxCallBack(); });
    if (assignUINode(confirmButton, "btn_ok"))
        addBtnEvent(confirmButton, [this] {
            if (chosenId.empty()) return toast(LL("qxzxhbw"));
            askToUseUp(this, {chosenId}, [this] { sendNetRequest(); });
        });
    if (assignUINode(closeButton, "btn_c")) addBtnEvent(closeButton, [this] { removeFromParent(); });
    return true;
}

void TreasureRepairLayer::initData() {
    // Unlike the workshop's lists, these put a treasure of the bag before its like on a general.
    const auto rankOf = [](const TreasureTransformData& entry) {
        // Pairs compare the goods sort first. At equal sort, true ranks above false, so an entry
        // with actor id 0 precedes one with actor id 12.
        return std::pair(entry.getPtrGoods()->getGoodsSort(), entry.getEquipmentActorId() < 1);
    };
    materialMap.clear();
    for (auto& [star, list] : ownedTreasuresByStar()) {
        std::stable_sort(list.begin(), list.end(),
                         [&](const auto& one, const auto& other) { return rankOf(one) > rankOf(other); });
        // The copy keeps the sorted order. Entries whose tatter is 1 stay out, so a treasure still
        // marked broken cannot be given up.
        for (const TreasureTransformData& entry : list)
            if (entry.getPtrGoods()->getTatter() != 1) appendEntry(materialMap[star], entry);
    }
}

void TreasureRepairLayer::touchTreasureBoxCallBack() {
    openScreen(TreasureSelectGoodsTableView::create(materialMap, this, kRepairFunction, pickStar, 1, pickedMap, 0));
}

void TreasureRepairLayer::updateRTDate(std::map<int, std::map<int, int>> picked) {
    chosenId.clear();
    pickedMap.clear();
    // The answer maps a star to entry indexes and their values: {5: {2: 1}} sets pickStar to 5 and
    // chooses entry 2 of that list. An empty answer clears the choice but keeps the star.
    if (!picked.empty()) std::tie(pickStar, pickedMap) = *picked.begin();
    for (const auto& [index, value] : pickedMap)
        if (const TreasureTransformData* entry = findEntry(materialMap, pickStar, index)) chosenId = entry->getNetId();
    showInSlot(treasureBox, findOwnedTreasure(chosenId).goods);
}

void TreasureRepairLayer::sendNetRequest() {
    NetForm form = NetForm::ofPlayer();
    form.add("mid", brokenId).add("mergeid", chosenId);
    // The id is captured by value, so the reply removes the treasure that was sent even if the
    // slot has changed meanwhile.
    ITools::getInstance()->call("tatterRollBack", form, this, [this, givenUpId = chosenId](const Json::Value&) {
        onHttpRequestCompleted(givenUpId);
    });
}

void TreasureRepairLayer::onHttpRequestCompleted(const std::string& givenUpId) {
    // The notices run other code that may drop this layer, so a reference holds it until the last
    // line.
    const RefPtr<Node> keep(this);
    if (HistoryGoods* mended = findOwnedTreasure(brokenId).goods) mended->setTatter(0);
    refreshWearer(brokenId);
    treasureBox->setIsNULL();
    // The slot is emptied before its treasure goes, and the notices follow the removal so that
    // listeners read the new state.
    removeTreasure(givenUpId);
    for (const char* notice : {"EQU_RE_SCE", "TREASURE_XIUFU_EVENT"})
        NotificationCenter::getInstance()->postNotification(notice, this);
    toast(Fmt("%s%s", LL("xiufu"), LL("chenggong")), News::good);
    removeFromParent();
}
