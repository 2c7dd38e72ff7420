/*
 * Lists the backpack and its dialogs in the gallery. Small helpers turn a goods id, a tab or a
 * count into a state, and the pages at the end combine them. Most dialogs are created with nullptr
 * where the game would pass something to report to, so they can be looked at without the backpack
 * behind them.
 */
#include "gallery/Gallery.h"

#include "model/HistoryGoods.h"
#include "screens/items/BackPackFunMenuSprite.h"
#include "screens/items/BackPackLayer.h"
#include "screens/items/BagUseItemLayer.h"
#include "screens/items/SelectAllTreasureLayer.h"
#include "screens/items/SelectNewTreasureLayer.h"
#include "screens/items/SelectTreasureLayer.h"
#include "screens/items/SelectTreasureNoticeLayer.h"
#include "ui/kit/Pictures.h"

namespace {

// These ids have to exist in the game's goods data. chests also uses the two ids after
// kThreeStarTicket, 839 and 840.
constexpr int kGiftBox = 831, kWeaponChest = 834, kJewelBox = 836, kThreeStarTicket = 838;
constexpr int kRangeTicket = 841, kLevelTicket = 843, kRecruitToken = 5168;
constexpr int kSword = 103, kSevenStars = 226, kSwordFragment = 5135;

Gallery::State tab(const char* caption, BackPackLayer::Tab shown) {
    return Gallery::screen(caption, [=] {
        BackPackLayer* backPack = BackPackLayer::create();
        // The tab is chosen after create, when the layer has been built.
        backPack->chooseTab(shown);
        return backPack;
    });
}

Gallery::State useOf(const char* caption, int goodsId) {
    return Gallery::screen(caption, [=] { return BagUseItemLayer::create(goodsId); });
}

Gallery::State preview(const char* caption, int chestId) {
    return Gallery::screen(caption, [=] {
        SelectTreasureLayer* contents = SelectTreasureLayer::create(chestId, nullptr);
        // The dialog is the one used for choosing. Turning use off leaves the contents to look at
        // only.
        contents->canUse(false);
        return contents;
    });
}

Gallery::State chests(const char* caption, int count) {
    return Gallery::screen(caption, [=] {
        std::map<int, int> all;
        // The tickets take turns by position. A count of 4 gives 838, 839, 840 and 838 again, and
        // 7 is enough to need a second page.
        for (int position = 0; position < count; ++position) all[position] = kThreeStarTicket + position % 3;
        SelectAllTreasureLayer* dialog = SelectAllTreasureLayer::create(all, nullptr);
        // Called directly with the sword's id, once the dialog has its tickets, so the state shows
        // a choice already made.
        dialog->connectingCallBack(kSword);
        return dialog;
    });
}

Gallery::State menuOf(const char* caption, int goodsId) {
    return Gallery::screen(caption, [=] {
        // Exists only until this callback returns, so the menu can use the pointer during create
        // but must not rely on it later.
        HistoryGoods treasure(goodsId);
        // The menu is a sprite and not a whole screen, so an empty layer carries it at the centre.
        Layer* ground = Layer::create();
        uiAdd(ground, BackPackFunMenuSprite::create(&treasure, nullptr), uiScreenCentre());
        return ground;
    });
}

const Gallery::Page backPack("BackPackLayer",
                             {tab("装备", BackPackLayer::kEquipment), tab("消耗", BackPackLayer::kConsumables),
                              tab("特殊", BackPackLayer::kSpecial), tab("道具", BackPackLayer::kProps)});

const Gallery::Page use("BagUseItemLayer", {useOf("直升券", kLevelTicket), useOf("范围券", kRangeTicket),
                                            useOf("自选箱", kJewelBox), useOf("招贤令", kRecruitToken)});

// Two forms of create are used: the first state asks by star rating, five here, while preview
// passes the id of a chest.
const Gallery::Page choice("SelectTreasureLayer",
                           {Gallery::screen("五星宝物", [] { return SelectTreasureLayer::create(5, 0, nullptr); }),
                            preview("预览", kWeaponChest), preview("礼包", kGiftBox)});

const Gallery::Page question("SelectTreasureNoticeLayer", {Gallery::screen("确认", [] {
                                 return SelectTreasureNoticeLayer::create(nullptr, kSword, nullptr);
                             })});

const Gallery::Page several("SelectAllTreasureLayer", {chests("四张", 4), chests("两页", 7)});

// Chests and fragments are opened by the same layer, which tells them apart by id.
const Gallery::Page
    opening("SelectNewTreasureLayer",
            {Gallery::screen("开箱", [] { return SelectNewTreasureLayer::create(kWeaponChest, nullptr); }),
             Gallery::screen("碎片", [] { return SelectNewTreasureLayer::create(kSwordFragment, nullptr); })});

const Gallery::Page menu("BackPackFunMenuSprite", {menuOf("三星", kSword), menuOf("七星", kSevenStars)});

} // namespace
