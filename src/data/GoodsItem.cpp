/*
 * Works out an item's kind from the slot of its type, and the stars, frame, picture and texts that
 * screens show for it.
 */
#include "data/GoodsItem.h"

#include "core/ChessFile.h"
#include "data/ChessData.h"

// An unknown type or a slot past the list leaves goodsKind as it was; consumable follows it either
// way.
void GoodsItem::InitGoodsType() {
    static constexpr int kinds[] = {accessory, weapon, armour, consumed, outfit};
    const ItemType* type = vxData->m_mItemType[itid];
    if (type && type->itpos < std::size(kinds)) goodsKind = kinds[type->itpos];
    consumable = goodsKind == consumed;
}

int GoodsItem::GetUIStar() const {
    if (lingwei) return 9;
    if (dianfeng == 5) return 8;
    return dianfeng ? dianfeng + 2 : star;
}

// Here dianfeng outranks lingwei, unlike in GetUIStar: with dianfeng 2 and lingwei set the frame
// is 12 but the stars are 9.
int GoodsItem::GetUIBgFrame() const {
    if (dianfeng && dianfeng != 5) return dianfeng + 10;
    if (newgood) return 10;
    if (lingwei) return 9;
    return dianfeng == 5 ? 8 : star;
}

std::string GoodsItem::getImgTexture() const {
    return getRespath(("img/Items/" + std::to_string(image_id) + ".png").c_str(), 0, 0);
}

std::string GoodsItem::GetAttributeInfo() const {
    const ItemType* type = vxData->m_mItemType[itid];
    return type ? type->itname : "";
}

std::string GoodsItem::GetJobItem() const {
    std::string names;
    for (const auto& [_, type] : vxData->m_mOccupationType)
        if (job_limit.count(type->cid)) names += (names.empty() ? "" : ",") + type->name;
    return names;
}
