#include "screens/treasure_making/WorkshopPane.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"
#include "ui/goods/TreasureBoxSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kMaterialSlot = 3;
constexpr float kQuestionY = 194;

int firstStarOf(int function) {
    switch (function) {
    case kResetFunction:
    case kDrawingFunction:
    case kOldStrengthenFunction:
    case kWashFunction:
    case kEnchantFunction: return 7;
    case kPowerMakeFunction:
    case kArtificeFunction:
    case kSQDecomposeFunction: return 8;
    default: return 1;
    }
}

} // namespace

bool WorkshopPane::init(WorkshopPage* owner, int functionId) {
    if (!YxNode::init()) return false;
    page = owner;
    function = functionId;
    star = firstStarOf(function);
    if (function == kCastingFunction) star = isOnTransformPage() ? 9 : 7;
    initElemShow();
    return true;
}

void WorkshopPane::resetShow() {
    chosen.clear();
    refreshShow();
}

// --- the choice -----------------------------------------------------------------

void WorkshopPane::choose(const std::vector<std::string>& netIds) {
    chosen.clear();
    for (const std::string& netId : netIds) chosen.emplace(static_cast<int>(chosen.size()), netId);
    if (isOnTransformPage()) star = pickerStar();
    refreshShow();
}

HistoryGoods* WorkshopPane::chosenTreasure() const {
    return chosen.empty() ? nullptr : findOwnedTreasure(chosen.begin()->second).goods;
}

std::vector<std::string> WorkshopPane::chosenIds() const {
    std::vector<std::string> netIds;
    for (const auto& [slot, netId] : chosen) netIds.push_back(netId);
    return netIds;
}

TreasurePicks WorkshopPane::chosenIndexes(int group) const {
    TreasurePicks indexes;
    for (int index = 0; const auto* entry = findEntry(page->getTreasures(), group, index); ++index)
        for (const auto& [slot, netId] : chosen)
            if (netId == entry->getNetId()) indexes[index] = slot;
    return indexes;
}

std::vector<std::string> WorkshopPane::pickedIds(int group, const TreasurePicks& picked) const {
    std::vector<std::string> netIds;
    for (const auto& [index, value] : picked)
        if (const auto* entry = findEntry(page->getTreasures(), group, index)) netIds.push_back(entry->getNetId());
    return netIds;
}

TreasureBoxSprite* WorkshopPane::addTreasureSlot(Node* parent, const Vec2& place, bool large) {
    TreasureBoxSprite* slot = uiAdd(parent, TreasureBoxSprite::create(kMaterialSlot, 0, large), place);
    slot->setName(Fmt("treasureBoxSp%d", ++slotCount));
    slot->setCallback([this, slot](Ref*) { touchTreasureBoxCallBack(slot); });
    return slot;
}

void WorkshopPane::touchTreasureBoxCallBack(TreasureBoxSprite*) {
    page->reinputData();
    // Refining and starring up move a treasure to another list.
    const int group = pickerStar();
    openScreen(TreasureSelectGoodsTableView::create(page->getTreasures(), this, function, group, pickLimit(),
                                                    chosenIndexes(group), 0));
}

int WorkshopPane::pickerStar() const {
    const HistoryGoods* treasure = chosenTreasure();
    return treasure ? treasure->GetUIStar() : star;
}

void WorkshopPane::takeGroups(const TreasurePickGroups& picked) {
    choose(picked.empty() ? std::vector<std::string>() : pickedIds(picked.begin()->first, picked.begin()->second));
}

// --- the confirmation -----------------------------------------------------------

void WorkshopPane::confirm(ActorPopTypeEnum kind, const std::map<int, int>& prices, const std::string& question,
                           std::function<void()> confirmed) {
    openQuestion = question;
    onConfirmed = std::move(confirmed);
    openScreen(ActorPopLayer::create(kind, this, prices));
}

void WorkshopPane::SetPopLayerElement(Sprite* background) {
    if (!openQuestion.empty()) addLabel(background, openQuestion, {.size = 20}, {middleOf(background).x, kQuestionY});
}

void WorkshopPane::popLayerCallBack(int, int) {
    if (const auto confirmed = std::exchange(onConfirmed, nullptr)) confirmed();
}
