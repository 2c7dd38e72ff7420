// The bag: items of their own, and the counts of everything else.
#include "core/Lookup.h"
#include "core/VxImage.h"
#include "data/Bounds.h"
#include "data/ChessData.h"
#include "model/Balances.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "net/ITools.h"

namespace {

constexpr int kNewGeneralLevel = 3;

} // namespace

int History::getGoodsCount(int goodsId) {
    const Balance* balance = goodsId == kVipExp ? nullptr : findBalance(goodsId);
    return balance ? balance->get(*this) : getConsumeNum(goodsId);
}

int History::getConsumeNum(int goodsId) const { return entryOf(consumableCounts, goodsId); }

int History::getGoodsNum(int itemId) const {
    const GoodsItem* item = vxData->m_mGoodsItem[itemId];
    if (!item || item->consumable) return getConsumeNum(itemId);
    int number = 0;
    for (int i = 0; i < bagGoods.size(); ++i) number += bagGoods.elementAt(i)->getGoodsId() == itemId;
    return number;
}

std::string History::packGoodsAdd(ConsumeElem* record, bool withBalances) {
    const GoodsItem* item = vxData->m_mGoodsItem[record->goodID];
    if (!item) {
        log("unknown goods %d left out", record->goodID);
        return "";
    }
    const Balance* balance = findBalance(record->goodID);
    if (balance) {
        if (withBalances) balance->set(*this, balance->get(*this) + record->count);
    } else if (item->heroid > 0) {
        welcomeGeneral(item->heroid);
    } else if (!item->consumable) {
        bagGoods.addElement(new HistoryGoods(record));
        rememberOutfit(*bagGoods.elementAt(bagGoods.size() - 1));
    } else if (isKeptGoods(record->goodID)) {
        consumableCounts[record->goodID] = boundedCount(consumableCounts[record->goodID] + record->count);
    }
    return item->name + "x" + std::to_string(std::max(record->count, 1));
}

// Goods that stand for a general bring him as he comes from the recruiting hall.
void History::welcomeGeneral(int heroId) {
    if (isOwnActor(heroId)) return;
    ActorJoinOwnDate date;
    date.setActorId(heroId);
    date.setLv(kNewGeneralLevel);
    date.setSTLv(1);
    NewActorJoinOwn(&date, true, -1, nullptr, true);
}

// A general knows all the outfits that there are for him and gains by them, worn or not.
void History::rememberOutfit(const HistoryGoods& item) {
    if (item.GetGoodsType() != GoodsItem::outfit) return;
    const auto general = actorMap.find(item.getGoodAttr()->shizhuang - 1);
    if (general == actorMap.end()) return;
    general->second->outfitItems[item.getGoodsId()] = item.getGoodCE();
    general->second->UpdataGoodEffect(1);
}

void History::packGoodsReduce(int goodsId, std::string netId, int count) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    if (!item || item->consumable) {
        const auto owned = consumableCounts.find(goodsId);
        if (owned != consumableCounts.end()) owned->second = std::max(0, owned->second - count);
        return;
    }
    for (int i = 0; i < bagGoods.size(); ++i)
        if (bagGoods.elementAt(i)->netId == netId) {
            bagGoods.removeElementAt(i);
            return;
        }
}

bool History::ReduceNetGoods(std::map<int, int> cost, int) {
    for (const auto& [goodsId, count] : cost)
        if (getGoodsCount(goodsId) < count) return false;
    for (const auto& [goodsId, count] : cost) {
        const Balance* balance = findBalance(goodsId);
        if (balance)
            balance->set(*this, balance->get(*this) - count);
        else if (count > 0)
            consumableCounts[goodsId] -= count;
    }
    return true;
}

bool History::isOwnFashionGood(int goodsId) {
    for (int i = 0; i < bagGoods.size(); ++i)
        if (bagGoods.elementAt(i)->getGoodsId() == goodsId) return true;
    for (const auto& [position, actorId] : ownHeroIndexList)
        if (actorMap[actorId]->equipSlots[HistoryActor::kOutfitSlot]->getGoodsId() == goodsId) return true;
    return false;
}

std::string History::GetGoodsImagePath(int goodsId) { return vxData->getItemImgTexture(goodsId); }

Texture2D* History::getGoodsTexture(int goodsId) {
    return Director::getInstance()->getTextureCache()->addImage(GetGoodsImagePath(goodsId));
}

Sprite* History::getGoodsSprite(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    const int imageId = item ? item->image_id : 0;
    return ITools::getInstance()->getSpriteWithPath("img/Items/" + std::to_string(imageId) + ".png");
}

VxImage* History::GetGoodImage(unsigned short imageId) {
    const auto [place, isNew] = itemImages.try_emplace(imageId);
    if (isNew) place->second = CreateLocalImageFile(("img/Items/" + std::to_string(imageId) + ".png").c_str());
    return place->second;
}
