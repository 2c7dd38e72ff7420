#include "model/AcFlipCardData.h"

#include "data/ChessData.h"
#include "engine/ShowDice.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"

namespace {

constexpr int kPairs = AcFlipCardData::kCards / 2;

void post(const char* name) { NotificationCenter::getInstance()->postNotification(name); }

} // namespace

void AcFlipCardData::loadJson(const Json::Value& game) {
    times = jsonInt(game, "times");
    rewardTiers = readRewardTiers(game, "bu");
}

bool AcFlipCardData::isPlayable() const { return vxData->m_mFlipCardGoods.size() >= kPairs; }

void AcFlipCardData::initData() {
    steps = removedCount = 0;
    flipOrder.clear();
    matched.clear();
    randomCards();
}

void AcFlipCardData::randomCards() {
    std::vector<int> kinds(vxData->m_mFlipCardGoods.size());
    std::iota(kinds.begin(), kinds.end(), 0);
    std::ranges::shuffle(kinds, showDice());
    kinds.resize(kPairs);
    cards = kinds;
    cards.insert(cards.end(), kinds.begin(), kinds.end());
    std::ranges::shuffle(cards, showDice());
}

int AcFlipCardData::goodsAt(int position) const { return vxData->m_mFlipCardGoods[cards.at(position)]; }

void AcFlipCardData::flipCard(int position) {
    flipOrder.push_back(position);
    ++steps;
    post("LIMITEDLOOP_FLIPCARD_STEP");
    if (flipOrder.size() % 2 != 0) return;
    const int former = flipOrder[flipOrder.size() - 2];
    if (cards.at(former) == cards.at(position)) matched.insert({former, position});
    post("LIMITEDLOOP_FLIPCARD_FLIP");
}

void AcFlipCardData::cardActionCompleted() {
    if (++removedCount == kCards) GetNetDateTool::getInstance()->sendFlipCardRequest();
}
