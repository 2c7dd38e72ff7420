/*
 * Common steps after a strengthening attempt. The reply is booked before the treasure is looked up
 * by its net id, so the pointer handed back is the one that holds after the booking.
 */
#include "screens/treasure_strengthening/StrengthenParts.h"

#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/ServerRecords.h"
#include "screens/items/TreasureTransformData.h"
#include "screens/treasure_making/Workshop.h"
#include "ui/kit/Kit.h"

Color4B countColour(bool enough) { return Color4B(enough ? kEnoughColour : kLackingColour); }

int strengthenBonus(int level, int goodsId) {
    // A level without a row adds 0.
    const NetStrengthen* row = vxData->m_mNetStrengthen[level];
    return row ? row->getAllPlus(goodsId) : 0;
}

HistoryGoods* bookStrengthening(const std::string& netId, const Json::Value& result) {
    bookReply(result);
    HistoryGoods* treasure = findOwnedTreasure(netId).goods;
    if (!treasure) return nullptr;
    treasure->setGoodCE(jsonInt(result, "CE", treasure->getGoodCE()));
    // A reply without goodSTlv has renewed only the power; level, effects and wearer stay as they
    // were.
    if (!result.isMember("goodSTlv")) return treasure;
    treasure->setStrengLv(jsonLevel(result, "goodSTlv"));
    if (result.isMember("sts")) treasure->setStrSeidArr(strengthenEffectsOf(result["sts"]));
    refreshWearer(netId);
    return treasure;
}

void toastStrengthened(const HistoryGoods& treasure) {
    toast(Fmt(LL("qhcg"), treasure.GetGoodsName(0), treasure.getStrengLv()), News::good);
}
