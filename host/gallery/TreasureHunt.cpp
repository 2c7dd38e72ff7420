/*
 * Shows the treasure hunt with its shops, and several paid and welfare events. Screens that need
 * the server's data are made by the answered template, which sends a request and creates the
 * screen from the reply. The others are created at once, if need be with a value lent to the
 * player or a tap carried out in code.
 */
#include "gallery/Hubs.h"

#include "core/ChessApplication.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "screens/paid_events/DailyActiveLayer.h"
#include "screens/shops/CrystalShopLayer.h"
#include "screens/shops/FashionShopPage.h"
#include "screens/shops/SjtbLayer.h"
#include "screens/welfare/AccumulatePointLayer.h"
#include "screens/welfare/CompleteSign.h"
#include "screens/welfare/NovicePursuedLayer.h"
#include "ui/kit/Kit.h"

namespace {

// Screen must be creatable from the reply's JSON alone. The template lets one function serve
// several layers.
template <class Screen>
Gallery::State answered(const char* caption, const char* function) {
    return Gallery::action(caption, [function] {
        ITools::getInstance()->call(function, NetForm::ofPlayer(), Director::getInstance()->getRunningScene(),
                                    [](const Json::Value& result) { openScreen(createRef<Screen>(result)); });
    });
}

Gallery::State huntShop(const char* caption, int tab) {
    return Gallery::action(caption, [tab] {
        // The steps depend on their order: the hunt is opened, its menu item is activated to turn
        // to the shop, and only then is the shop's tab chosen. Both parts are found by name, so
        // renaming either in the layout breaks this.
        SjtbLayer* hunt = SjtbLayer::create();
        openScreen(hunt);
        partOf<MenuItem>(hunt, "switchMenu1")->activate();
        partOf<FashionShopPage>(hunt, "shopLayer")->shopSwitch(tab);
    });
}

// The local server names no deadline.
Layer* catchUpNotice() {
    // The player's own deadline is kept as a copy, so setting the sample text cannot change it,
    // and it is put back once the notice is built.
    const std::string own = history->playerInfo->getJzTimeAt();
    history->playerInfo->setJzTimeAt("本月最后一日24时");
    Layer* notice = NovicePursuedLayer::create();
    history->playerInfo->setJzTimeAt(own);
    return notice;
}

const Gallery::Page hunt("SjtbLayer",
                         {Gallery::screen("探宝", SjtbLayer::create), huntShop("时装", 0), huntShop("珍品", 2)});
const Gallery::Page crystals("CrystalShopLayer", {answered<CrystalShopLayer>("水晶", "getCrystalShop")});
const Gallery::Page packs("NewPlayerItemsNode", {hubAt("礼包", kActivityHub, ActivityType::newPlayerPacks)});
// This page and the next ask for the same function and differ only in the layer made from the
// reply.
const Gallery::Page points("AccumulatePointLayer", {answered<AccumulatePointLayer>("今日", "getScoreActivity")});
const Gallery::Page tasks("DailyActiveLayer", {answered<DailyActiveLayer>("今日", "getScoreActivity")});
const Gallery::Page sign("CompleteSign",
                         {Gallery::screen("银两", [] { return CompleteSign::create(kSilver, 20000); })});
const Gallery::Page catchUp("NovicePursuedLayer", {Gallery::screen("追赶计划", catchUpNotice)});

} // namespace
