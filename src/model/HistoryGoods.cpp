#include "model/HistoryGoods.h"

#include "core/Fmt.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/PlayerInfo.h"

HistoryGoods::HistoryGoods(int id) { setGoods(id); }

HistoryGoods::HistoryGoods(HistoryGoods* other) : HistoryGoods(*other) { wearer = -1; }

HistoryGoods::HistoryGoods(ConsumeElem* record) {
    setGoods(record->goodID);
    netId = record->id;
    level = record->level;
    goodsExp = record->exp;
    strengLv = record->goodSTlv;
    strSeids = record->sts;
    enchantSeids = record->attach;
    std::copy_n(record->RandomAttr, int{kRandomAttrs}, randomAttrs);
    treasureLv = record->treasureLv;
    treasureExp = record->treasureExp;
    reworkedNum = record->reworkedNum;
    tatter = record->tatter;
    boxId = record->boxID;
    goodCE = record->CE;
}

HistoryGoods::HistoryGoods(GoodsElem* record) : HistoryGoods(static_cast<ConsumeElem*>(record)) {
    wearer = record->heroID > 0 ? record->heroID : -1;
}

void HistoryGoods::setGoods(int id) {
    setNull();
    goodsId = goodsSort = id;
    good = vxData->m_mGoodsItem[id];
}

void HistoryGoods::setGoods(HistoryGoods* other) {
    const int wornBy = wearer;
    *this = *other;
    wearer = wornBy;
}

void HistoryGoods::setSGoods(int id, int heroId, int ce) {
    goodsId = goodsSort = id;
    good = vxData->m_mGoodsItem[id];
    wearer = heroId;
    goodCE = ce;
}

void HistoryGoods::setNull() { *this = HistoryGoods(); }
