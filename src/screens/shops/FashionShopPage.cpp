/*
 * Shows the catalogue of outfits in tabs, narrows it by a search and sells from it. The last reply
 * is kept in shopData, and each change of tab, search or catalogue builds the rows anew from it
 * through getShopList. A tap on a ware notes its id and opens a confirmation, whose callback sends
 * the purchase. The reply books the cost, hands over what was bought and refreshes the balance.
 */
#include "screens/shops/FashionShopPage.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/shops/CurrencyShops.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kHuntCoin = 5407;
constexpr float kSoldOutShift = 15; // into the place of the currency's icon

std::string goodsName(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return item ? item->name : "";
}

// Empty for what is no outfit.
std::string wearerName(int goodsId) {
    // The keys of this table are one less than the general's number: general 12 is found under 11.
    // Goods without a general have to end at a null record.
    const ActorAttr* general = vxData->m_mDicHero[vxData->m_mShiZhuangHero[goodsId] - 1];
    return general ? general->name : "";
}

// Plain search for a part of the name, so upper and lower case differ. An empty text is found in
// every name and lets all wares through.
bool isFound(int goodsId, const std::string& searched) {
    return goodsName(goodsId).find(searched) != std::string::npos ||
           wearerName(goodsId).find(searched) != std::string::npos;
}

} // namespace

std::vector<FashionWare> getShopList(const Json::Value& shopData, int tab, const std::string& searched) {
    const Json::Value& tabs = jsonMember(shopData, "net_zhuanpan_shop");
    // shopData is still null when init fills the rows for the first time; the page then starts
    // with no wares.
    if (!tabs.isArray()) return {};
    std::vector<FashionWare> wares;
    for (const Json::Value& item : jsonMember(tabs[tab], "list")) {
        const int goodsId = jsonInt(item, "good_id");
        if (!isFound(goodsId, searched)) continue;
        // What counts is whether "unique" has a member named after the goods id, such as "7" for
        // goods 7; its value does not matter unless it is null.
        const bool isSoldOut = !jsonMember(jsonMember(shopData, "unique"), std::to_string(goodsId).c_str()).isNull();
        wares.push_back(
            {jsonInt(item, "id"), goodsId, jsonInt(item, "currency"), jsonCount(item, "consume"), isSoldOut});
    }
    // front marks where the next ware for sale goes. From sold A, B, sold C, D the swaps make B,
    // A, C, D and then B, D, C, A: wares for sale keep their order, sold out ones may not.
    auto front = wares.begin();
    for (FashionWare& ware : wares)
        if (!ware.isSoldOut) std::swap(ware, *front++);
    return wares;
}

bool FashionShopPage::init() {
    if (!YxNode::init()) return false;
    setName("shopLayer");
    initCsbNodeAndAction("FashiShopNode.csb");
    if (!assignUINode(rows.list, "ListView") || !assignUINode(rows.rowModel, "cell_row") ||
        !assignUINode(rows.tileModel, "cell_col"))
        return false;
    rows.list->setScrollBarEnabled(false);
    // Has to come before shopSwitch below, which reads the text of the search box.
    addSearchBox();
    for (int tab = 0; Button * &button : tabButtons) {
        assignUINode(button, Fmt("btn_tag%d", tab + 1));
        button->setTitleText(Fmt(LL("zhuanshucnt"), tab + 1));
        button->setTitleFontSize(20);
        button->setTitleColor(Color3B::YELLOW);
        // The handler keeps its own copy of tab, taken before the count goes up. It clears the
        // search first, because shopSwitch filters by that text.
        button->addClickEventListener([this, tab](Ref*) {
            searchBox->setText("");
            shopSwitch(tab);
        });
        ++tab;
    }
    shopSwitch(0);
    return true;
}

void FashionShopPage::addSearchBox() {
    Node* place = partOf<Node>(this, "img_cha");
    const TextBoxLook look{.picture = "img_ui/actor_info/menu_btn17.png",
                           .hint = LL("chazhao"),
                           .fontSize = 15,
                           .align = TextHAlignment::CENTER};
    searchBox = addTextBox(place, "searchBox", look, middleOf(place), [this] { editBoxReturn(); });
}

// The rows of the former catalogue stay on view until the reply replaces them.
void FashionShopPage::show() {
    showMyCnt();
    setVisible(true);
    askForCatalogue();
}

void FashionShopPage::hide() {
    searchBox->setText("");
    setVisible(false);
}

void FashionShopPage::editBoxReturn() {
    PlayEffect(kClickSound);
    showReloadList();
}

void FashionShopPage::showMyCnt() {
    partOf<ImageView>(this, "img_icon")->loadTexture(itemPicture(kHuntCoin));
    partOf<Text>(this, "tex_cnt")->setString(std::to_string(history->getConsumeNum(kHuntCoin)));
}

void FashionShopPage::shopSwitch(int tab) {
    curShopTab = tab;
    // The button of the open tab is disabled, which marks it and keeps it from being tapped again:
    // for tab 1 only the second button is off.
    for (int each = 0; Button * button : tabButtons) button->setEnabled(each++ != tab);
    showReloadList();
}

void FashionShopPage::showReloadList() {
    const std::vector<FashionWare> wares = getShopList(shopData, curShopTab, searchBox->getText());
    rows.fill(static_cast<int>(wares.size()), [&](Node* cell, int index) {
        const FashionWare& ware = wares[static_cast<size_t>(index)];
        showWare(cell, ware.goodsId);
        showPrice(cell, ware);
    });
}

// What is no outfit shows its own picture, and tells about itself.
void FashionShopPage::showWare(Node* cell, int goodsId) {
    const std::string wearer = wearerName(goodsId);
    partOf<Text>(cell, "Text_2")->setString(wearer.empty() ? goodsName(goodsId) : goodsName(goodsId) + "-" + wearer);

    Node* stand = partOf<Node>(cell, "img_hero_di");
    // The picture depends on both the wearer and the goods. Without a positive number there is no
    // figure to show, and the icon of the goods takes its place.
    if (const int image = vxData->m_mShiZhuangImg[vxData->m_mShiZhuangHero[goodsId]][goodsId]; image > 0)
        showUnitFrame(uiAdd(stand, Sprite::create(), {37.75f, 5}, kAtBottom), Fmt("img/UnitS/%d_1_mov.png", image), 0);
    else
        addCentred(stand, itemSprite(goodsId));
    partOf<Widget>(stand, "p_hero_select")->addClickEventListener([goodsId](Ref*) {
        if (!openGeneralOf(HistoryGoods(goodsId))) openGoodsInfo(goodsId);
    });
}

void FashionShopPage::showPrice(Node* cell, const FashionWare& ware) {
    auto* icon = partOf<ImageView>(cell, "img_cell_icon");
    auto* price = partOf<Text>(cell, "tex_cell_cnt");
    icon->loadTexture(itemPicture(ware.currency));
    icon->setVisible(!ware.isSoldOut);
    price->setString(ware.isSoldOut ? LL("rmbgiftfinish") : std::to_string(ware.price));
    partOf<Node>(cell, "p_un")->setVisible(ware.isSoldOut);
    // The shift is relative, so a second call on the same cell would move the text again.
    // Returning here also leaves a sold out ware without a handler for buying.
    if (ware.isSoldOut) return price->setPositionX(price->getPositionX() - kSoldOutShift);

    // Copies the ware, since the list it comes from ends with showReloadList while the button
    // lives on.
    partOf<Widget>(cell, "select")->addClickEventListener([this, ware](Ref*) {
        // The confirmation brings no id back; popLayerCallBack buys whatever is noted here.
        buyId = ware.id;
        openScreen(ActorPopLayer::create(
            kPayGoodsPop, this,
            {{ActorPopLayer::kJadeSealPrice, ware.price}, {ActorPopLayer::kPaidGoods, ware.currency}}));
    });
}

void FashionShopPage::askForCatalogue() {
    ITools::getInstance()->call("getCrystalShop", NetForm::ofPlayer(), this, [this](const Json::Value& result) {
        shopData = result;
        showReloadList();
    });
}

void FashionShopPage::sendNetRequest(int id) {
    const auto book = [this](const Json::Value& result) {
        history->onHttpConsumeReduce(result);
        // Generals are presented on their own screens, so that branch only adds the goods.
        // Otherwise the rewards are shown and the catalogue is fetched again, which brings the
        // sold out marks up to date.
        if (welcomeBoughtGenerals(result)) {
            history->onHttpGoodsAdd(result, true, false, false);
        } else {
            showRewards(result);
            askForCatalogue();
        }
        // Needs the cost to be booked first, or the label would show the old balance.
        showMyCnt();
        toast(Fmt("%s%s", LL("goumai"), LL("chenggong")), News::good);
    };
    ITools::getInstance()->call("buyCrystalShop", NetForm::ofPlayer().add("id", id), this, book);
}
