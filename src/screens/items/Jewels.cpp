/*
 * Answers the jewel screens' questions about sockets, effects, stock and prices. What is absent
 * comes back as an empty socket, an effect of 0 or a price of 0, so callers test the result.
 */
#include "screens/items/Jewels.h"

#include "core/Lookup.h"
#include "data/ChessData.h"
#include "model/Equipment.h"
#include "model/History.h"
#include "model/HistoryActor.h"

JewelryPos jewelSocketOf(int heroId, int socket) {
    const HistoryActor* general = actorOfHero(heroId);
    return general && general->jewels.count(socket) ? general->jewels.at(socket) : JewelryPos();
}

JewelLine jewelLineAt(const JewelryPos& socket, int line) {
    const auto effect = socket.seids.find(line);
    // An effect that the table lacks counts as no line, so callers may look up any effect other
    // than 0 without a test.
    if (effect == socket.seids.end() || !vxData->m_mSeid[effect->second]) return {};
    return {effect->second, entryOf(socket.numbers, effect->second)};
}

std::vector<JewelLine> jewelLinesOf(const JewelryPos& socket) {
    std::vector<JewelLine> lines;
    for (int index = 0; index < kJewelLines; ++index)
        if (const JewelLine line = jewelLineAt(socket, index); line.seid != 0) lines.push_back(line);
    return lines;
}

std::vector<int> ownedJewels() {
    std::vector<int> goodsIds;
    for (const auto& [goodsId, jewel] : vxData->m_mJewelryItem)
        if (history->getConsumeNum(goodsId) > 0) goodsIds.push_back(goodsId);
    return goodsIds;
}

int inlayPrice(int goodsId) {
    const JewelryItem* jewel = vxData->m_mJewelryItem[goodsId];
    return jewel ? jewel->consume : 0;
}

void fitIconRow(ListView* row, int shown) {
    const float side = row->getContentSize().height, gap = row->getItemsMargin();
    // Three icons of side 40 with gaps of 10 need 50 * 3 - 10 = 140. For none the sum is -10,
    // hence the floor of 0.
    row->setContentSize(Size(std::max(0.0f, (side + gap) * static_cast<float>(shown) - gap), side));
}
