/*
 * Loads the shops, the VIP levels, the products for real money and the goods of the wheel and the
 * flip cards, and writes prices as players see them. The price texts rest on dollars() and yuan();
 * funConst->GoogleChannel picks currency, number and wording together, so funConst must be set
 * before one is asked for. The wheel and the flip cards add to what is there, so their loaders
 * need to run once, on empty containers.
 */
#include "data/ShopTables.h"

#include "core/Texts.h"
#include "data/CellText.h"
#include "data/FunctionConst.h"
#include "data/TableLoader.h"

// The cast to float keeps the cents: 499 gives 4.99. yuan() divides integers and drops the rest,
// so 650 gives 6.
double PurchaseData::dollars() const { return static_cast<float>(haiwai_price) / 100; }
int PurchaseData::yuan() const { return price / 100; }

std::string PurchaseData::getPrePriceStr() const {
    if (funConst->GoogleChannel) return Fmt("%s %.2f", LL("dollar"), dollars());
    return Fmt("%s %d", LL("rmb"), yuan());
}

std::string PurchaseData::getFollowPriceStr() const {
    if (funConst->GoogleChannel) return Fmt("%.2f%s", dollars(), LL("meiyuan"));
    return Fmt("%d%s", yuan(), LL("yuan"));
}

std::string PurchaseData::getGiftPriceStr() const {
    // The two texts are given different types, a double and an int, so their placeholders have to
    // match the branch.
    return funConst->GoogleChannel ? LF("dollargiftbuy", dollars()) : LF("rmbgiftbuy", yuan());
}

void ShopTables::getSjShopDatas() {
    using Goods = ShuijShopData;
    loadTable("json/dic_shuijin.json", m_mSjShop,
              {
                  {"id", &Goods::id},
                  {"good_id", &Goods::good_id},
                  {"currency", &Goods::currency},
                  {"currency2", &Goods::currency2},
                  {"consume", &Goods::consume},
                  {"consume2", &Goods::consume2},
              });
}

void ShopTables::getVipData() {
    loadTable("json/net_vip.json", m_mVipData, &VipData::vip_vl,
              {
                  {"vip_vl", &VipData::vip_vl},
                  {"exp", &VipData::exp},
                  {"expDouble", &VipData::expDouble, ifInt},
                  {"shopone_discount", &VipData::shopone_discount},
                  {"crusade", &VipData::crusade},
                  {"silverProduce", &VipData::silverProduce},
                  {"inventoryCeiling", &VipData::inventoryCeiling},
                  {"collectionTime", &VipData::collectionTime},
                  {"addReworkedNum", &VipData::addReworkedNum},
                  {"img", &VipData::img},
                  {"buygold", &VipData::buygold, ifInt},
                  {"weekGold", &VipData::weekGold},
                  {"reword", &VipData::reword, goodsMapData},
                  {"buyList", &VipData::buyList, goodsMapData, ifPresent},
              });
}

void ShopTables::getVxPAYData() {
    using Product = PurchaseData;
    // charge_id is a text, so this map has strings as keys, unlike those of the shops.
    loadTable("json/vxpay.json", m_mVxPayData, &Product::charge_id,
              {
                  {"price", &Product::price},
                  {"haiwai_price", &Product::haiwai_price},
                  {"charge_id", &Product::charge_id},
                  {"subject", &Product::subject},
                  {"body", &Product::body},
                  {"ios_productID", &Product::ios_productID},
                  {"google_productID", &Product::google_productID, ifText},
              });
}

void ShopTables::getNetZhuangPan() {
    for (const TableRow& row : TableFile("json/net_zhuanpan_xiangzi.json")) {
        // Appended, while the goods go to a slot by position; the two match only if the list
        // starts empty.
        m_vZhuanPanTimes.push_back(row.number("times"));
        m_mZhuanPanGoods.slot(row.position) = CellText::getGoodsMapData(row.text("goods"));
    }
}

void ShopTables::getShopListData() {
    loadTable("json/net_shoplist.json", m_mShopList,
              {
                  {"id", &ShopListData::id, ifInt},
                  {"open", &ShopListData::open, ifInt},
                  {"name", &ShopListData::name, ifText},
              });
}

void ShopTables::getFlipCardData() {
    // The size is taken before the slot is added, so the cards count from 0 in the order of the
    // file.
    for (const TableRow& row : TableFile("json/dic_flipCard.json"))
        m_mFlipCardGoods.slot(static_cast<int>(m_mFlipCardGoods.size())) = row.number("goodId");
}
