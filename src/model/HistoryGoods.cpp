#include "model/HistoryGoods.h"

#include <numeric>

#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/PlayerInfo.h"

namespace {

constexpr int kExpOfLevel = 100;

} // namespace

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

bool HistoryGoods::isConsume() const { return good && good->consumable; }
bool HistoryGoods::isTreasure() const { return good && good->treasure > 0; }
bool HistoryGoods::isAssist() const { return GetGoodsType() == GoodsItem::accessory; }
bool HistoryGoods::isOnly() const { return good && good->isOnlyOne != 0; }
int HistoryGoods::GetGoodsType() const { return good ? good->goodsKind : 0; }
int HistoryGoods::GetServerGoodsType() const { return good ? good->type : 0; }
int HistoryGoods::getItId() const { return good ? good->itid : 0; }
int HistoryGoods::GetGoodsStar() const { return good ? good->star : 0; }
int HistoryGoods::GetUIStar() const { return good ? good->GetUIStar() : 0; }
int HistoryGoods::GetUIBgFrame() const { return good ? good->GetUIBgFrame() : 0; }
int HistoryGoods::getImageId() const { return good ? good->image_id : 0; }
int HistoryGoods::GetHeroId() const { return good ? good->heroid : 0; }
int HistoryGoods::GetMaxLv() const { return good ? good->max_lv : 0; }
int HistoryGoods::GetNetStrengGoodsId() const { return good ? good->nextgood : 0; }
int HistoryGoods::GetNetStrengExGoodsId() const { return good ? good->nextgood2 : 0; }

std::string HistoryGoods::GetGoodsName(int count) const {
    const std::string name = good ? good->name : "";
    return count < 1 ? name : name + "x" + std::to_string(count);
}

std::string HistoryGoods::GetAttributeInfo() const {
    const ItemType* type = good ? vxData->m_mItemType[good->itid] : nullptr;
    return type ? type->itname : "---";
}

std::map<int, int> HistoryGoods::getSeid() const { return good ? good->seid : IntMap(); }

bool HistoryGoods::EnableEquip(int heroId) const {
    const auto general = history->actorMap.find(heroId - 1);
    if (!good || general == history->actorMap.end()) return false;
    if (good->no_hid.count(heroId) || general->second->GetActorLv() < good->fit_lv) return false;
    if (good->job_limit.empty() || good->hid.count(heroId)) return true;
    const OccupationType* job = general->second->getOccupationType();
    return job && good->job_limit.count(job->cid);
}

bool HistoryGoods::addGoodsExp(int gained) {
    const int former = level;
    goodsExp += gained;
    level += goodsExp / kExpOfLevel;
    goodsExp %= kExpOfLevel;
    return level > former;
}

int HistoryGoods::getAllRandomAttr() const { return std::accumulate(randomAttrs, std::end(randomAttrs), 0); }

int HistoryGoods::getCanReworkNum() const {
    const VipData* vip = vxData->m_mVipData[history->playerInfo->getVIP()];
    return vip ? vip->addReworkedNum : 0;
}

bool HistoryGoods::enableReworked() const { return good && good->dianfeng == 0 && getCanReworkNum() >= reworkedNum; }

int HistoryGoods::GetGoodsHp() const { return attribute(health); }
int HistoryGoods::GetGoodsAtk() const { return attribute(attack); }
int HistoryGoods::GetGoodsInts() const { return attribute(intelligence); }
int HistoryGoods::GetGoodsDef() const { return attribute(defence); }
int HistoryGoods::GetGoodsBurst() const { return attribute(burst); }
int HistoryGoods::GetGoodsFortune() const { return attribute(fortune); }
int HistoryGoods::GetGoodsMp() const { return good ? grown(good->mp, good->mp_up) : 0; }

int HistoryGoods::GetPrimaryAbility() const {
    if (!good) return 0;
    const int raised = vxData->m_mTreasureLevelUpAttr[good->itid];
    if (raised >= health && raised <= fortune) return attribute(static_cast<Attribute>(raised));
    switch (good->goodsKind) {
    case GoodsItem::weapon: return GetGoodsAtk();
    case GoodsItem::armour: return GetGoodsDef();
    case GoodsItem::accessory: return GetGoodsInts();
    default: return 0;
    }
}

// Items without stars grow with their level.
int HistoryGoods::grown(int base, float growth) const {
    return good->star ? base : static_cast<int>(base + (level - 1) * growth);
}

int HistoryGoods::attribute(Attribute kind) const {
    if (!good) return 0;
    const std::pair<int, float> designs[] = {
        {good->hp, good->hp_up},   {good->atk, good->atk_up},     {good->ints, good->ints_up},
        {good->def, good->def_up}, {good->burst, good->burst_up}, {good->fortune, good->fortune_up},
    };
    const auto& [base, growth] = designs[kind - health];
    int value = grown(base, growth);
    if (vxData->m_mTreasureLevelUpAttr[good->itid] == kind) {
        const IntMap& gains = vxData->m_mStarAttrList[good->GetUIStar()];
        for (int reached = 0; reached < treasureLv; ++reached) value += gains[reached];
    }
    if (kind == health) return value;
    const NetStrengthen* strengthened = strengLv > 0 ? vxData->m_mNetStrengthen[strengLv] : nullptr;
    if (strengthened) value += value * strengthened->getAllPlus(goodsId) / 100;
    return value + randomAttrs[kind - attack];
}
