/*
 * Sells goods for crystals from a grid of tiles. The shop's reply becomes a list of entries, and
 * the tiles reach back into that list by index whenever they are shown. A tap on a tile's button
 * notes the entry and opens a confirmation; when the player agrees, the request is sent, and its
 * reply updates the books, the balance and the grid.
 */
#include "screens/shops/CrystalShopLayer.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/shops/CurrencyShops.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/ItemIconParts.h"

namespace {

const Size kTile{238, 132};

// Taken from the table of shops, so the filter on entries and the balance on show use the same
// currency.
int crystal() { return shopKind(kCrystalShop).currency; }

// Outfits and generals are had once.
bool isOwned(const GoodsItem& item, int goodsId) {
    // A positive heroid marks goods that are a general; the rest are looked up as outfits.
    return item.heroid > 0 ? history->getOwnHeroList().contains(item.heroid) : ownsOutfit(goodsId);
}

class CrystalShopCell : public ListCell {
public:
    using Node::init;
    // Builds the parts once with empty texts; show fills them, and may do so again for another
    // index.
    bool init(CrystalShopLayer* shop) {
        constexpr Color3B kWhite{254, 254, 254};
        owner = shop;
        bgSp = addPicture(this, "img_ui/shop/cont_6.png", {0, kTile.height}, kAtTopLeft);
        addPicture(bgSp, "img_ui/bg_frame/eq_frame60.png", {53, 60});
        equipSp = addPicture(bgSp, "img_ui/bg_frame/eq_frame60.png", {53, 60});
        equipSp->setScale(0.8f);
        titleLab = addLabel(bgSp, "", {.size = 16, .color = kWhite, .anchor = kAtTop}, {150, 110});
        addPicture(bgSp, "img_ui/shop/icon_5_2.png", {148, 55}, kAtBottom);
        labConsume = addLabel(bgSp, "", {.size = 16, .color = kWhite}, {180, 70});
        hasIconSp = addPicture(bgSp, "img_ui/shop/icon_4.png", {23, 80}, kAtBottom);
        // The index is asked for at the tap and not bound here, so a tile that has since been
        // shown for other goods buys those.
        menu = addButton(bgSp, "buy", {.picture = kGoodsButton, .anchor = kAtTopLeft}, {112, 50},
                         [this] { owner->askToBuy(getIndex()); });
        caption = addPicture(menu, kGoodsCaption, {40, middleOf(menu).y});
        return true;
    }

    // Needs an index inside the list. The goods need no test for null, as takeEntries keeps only
    // those that the table knows.
    void show(int index) override {
        const CrystalShopCellData& entry = *owner->getElemByIndex(index);
        const GoodsItem& item = *vxData->m_mGoodsItem[entry.goodID];
        const bool isGeneral = item.heroid > 0, owned = isOwned(item, entry.goodID);
        bgSp->setName(Fmt("goods%d", entry.goodID));
        showItem(equipSp, entry.goodID);
        titleLab->setString(entry.strName);
        labConsume->setString(std::to_string(entry.price));
        hasIconSp->setVisible(owned);
        // Owned goods keep their tile, with a mark in place of the button.
        menu->setVisible(!owned);
        menu->setPicture(isGeneral ? "img_ui/actor_info/btn_2.png" : kGoodsButton);
        uiSetPicture(caption, isGeneral ? "img_ui/shop/shop_text12.png" : kGoodsCaption);
    }

    bool takesTap(const Touch* touch) const override { return isTouched(bgSp, touch); }

private:
    static constexpr const char* kGoodsButton = "img_ui/actor_info/btn_1.png";
    static constexpr const char* kGoodsCaption = "img_ui/shop/shop_text11.png";

    CrystalShopLayer* owner = nullptr;
    Sprite *bgSp = nullptr, *equipSp = nullptr, *hasIconSp = nullptr, *caption = nullptr;
    Label *titleLab = nullptr, *labConsume = nullptr;
    PictureButton* menu = nullptr;
};

} // namespace

bool CrystalShopLayer::init(const Json::Value& shop) {
    if (!ListLayer::init()) return false;
    // Comes before the list is added, because itemCount and the tiles read the entries.
    // showCrystals in turn needs the label that addFrame makes.
    takeEntries(shop);
    addChild(LayerColor::create(kDialogVeil));
    addFrame();
    showCrystals();
    return true;
}

// Every price here is shown in crystals, so what costs another currency is left to the other shops.
void CrystalShopLayer::takeEntries(const Json::Value& shop) {
    for (const Json::Value& entry : crystalShopItems(shop)) {
        // An entry that names no currency counts as priced in crystals.
        if (jsonInt(entry, "currency", crystal()) != crystal()) continue;
        const int goodsId = jsonInt(entry, "good_id");
        if (const GoodsItem* item = vxData->m_mGoodsItem[goodsId])
            entries.push_back({jsonInt(entry, "id"), goodsId, jsonCount(entry, "consume"), item->name});
        else
            log("unknown goods %d left out of the crystal shop", goodsId);
    }
}

void CrystalShopLayer::addFrame() {
    Sprite* frame = addPicture(this, "img_ui/guild/duplicate/frame_1.png", uiScreenCentre() - Vec2(29, 20));
    const auto [w, h] = frame->getContentSize();
    addPicture(frame, "img_ui/guild/duplicate/cont_shadow.png", {w / 2, h - 28});
    addPicture(frame, "img_ui/shop/shop_text13.png", {w / 2, h - 28});
    addPicture(frame, "img_ui/shop/cont_7.png", {w / 2, h - 74});
    addPicture(frame, "img_ui/shop/bar_bg1.png", {658, h - 71});
    addPicture(frame, "img_ui/shop/icon_5_1.png", {608, h - 71});
    sjlNum = addLabel(frame, "", {.size = 16, .color = kOfferWhite}, {658, h - 71});
    // Three tiles of 238 take 714 of the view's 718.
    addList(frame, {.view = {718, 330}, .cell = kTile, .columns = 3}, {12, 6});
    addButton(frame, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight}, {w - 12, h - 10},
              [this] { removeFromParent(); });
}

void CrystalShopLayer::showCrystals() { sjlNum->setString(std::to_string(history->getConsumeNum(crystal()))); }

const CrystalShopCellData* CrystalShopLayer::getElemByIndex(int index) const {
    // The pointer leads into the vector, which is filled only during init and so does not move
    // afterwards.
    return index >= 0 && index < itemCount() ? &entries[static_cast<size_t>(index)] : nullptr;
}

ListCell* CrystalShopLayer::makeCell() { return createRef<CrystalShopCell>(this); }

void CrystalShopLayer::itemTapped(int index) {
    PlayEffect(kClickSound);
    openGoodsInfo(getElemByIndex(index)->goodID);
}

void CrystalShopLayer::askToBuy(int index) {
    // Kept as a copy and set before the dialog is created: the dialog's text and the request both
    // read it and know no index.
    asked = *getElemByIndex(index);
    openScreen(ActorPopLayer::create(kCrystalShopPop, this));
}

void CrystalShopLayer::SetPopLayerElement(Sprite* dialog) {
    addLabel(dialog, Fmt(LL("sfhfssjldhs"), std::to_string(asked.price), asked.strName), {}, middleOf(dialog));
}

void CrystalShopLayer::SendNetRequest(int id) {
    const auto book = [this](const Json::Value& result) {
        // The price is booked before showCrystals reads the balance. Rewards are shown only if the
        // reply brought no generals to welcome, and the reload takes the button off goods that are
        // now owned.
        history->onHttpConsumeReduce(result);
        if (!welcomeBoughtGenerals(result)) showRewards(result);
        showCrystals();
        reloadKeepingPlace();
    };
    ITools::getInstance()->call("buyCrystalShop", NetForm::ofPlayer().add("id", id), this, book);
}
