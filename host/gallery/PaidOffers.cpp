#include "gallery/Gallery.h"
#include "model/PayActivityDataModel.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/paid_events/ChargeActivitiesLayer.h"
#include "screens/paid_events/FirstRechargeLayer.h"
#include "screens/paid_events/NewLvPayLayer.h"
#include "screens/paid_events/NewPlayerPopGiftLayer.h"
#include "screens/paid_events/PopGiftLayer.h"
#include "screens/paid_events/SysActivityLayer.h"
#include "screens/paid_events/UnparalleledShopLayer.h"

namespace {

void ask(const char* function, const NetForm& form, ITools::ResultHandler answered) {
    ITools::getInstance()->call(function, form, Director::getInstance()->getRunningScene(), std::move(answered));
}

// The veteran has long topped up.
void openFirstTopUp(std::function<void()> open) {
    ask("newRecharge", NetForm::ofPlayer().add("drill", "true", kRawJson | kBodyOnly),
        [open = std::move(open)](const Json::Value& result) {
            FirstRechargeModel::getInstance()->loadJson(result);
            open();
        });
}

const Gallery::Page firstTopUp("FirstRechargeLayer", {Gallery::action("首充", [] {
                                   openFirstTopUp([] { openScreen(FirstRechargeLayer::create()); });
                               })});
const Gallery::Page recommendation("SpecialConfirmLayer", {Gallery::action("推荐", [] {
                                       openFirstTopUp([] {
                                           const auto& products = FirstRechargeModel::getInstance()->getProducts();
                                           Director::getInstance()->getRunningScene()->addChild(
                                               SpecialConfirmLayer::create(products.rbegin()->second, nullptr));
                                       });
                                   })});

// He was offered them when he was new.
Gallery::State packFor(const char* caption, PayActivityType type, const char* pack) {
    return Gallery::screen(caption, [type, pack] {
        Json::Value offer = parseJson(pack);
        offer["timeZone"] = Json::Int64((ServerTool::getInstance()->getServerTime() + 90061) * 1000);
        PayActivityDataModel::getInstance()->loadJsonByType(type, offer);
        return NewPlayerPopGiftLayer::create(type);
    });
}

const Gallery::Page newPlayersPacks(
    "NewPlayerPopGiftLayer",
    {packFor("战役", ActivityType::newPlayerWarGift, R"({"key": "pack_war", "goods": [{"goodID": 5001, "count": 120},
        {"goodID": 5003, "count": 60}, {"goodID": 5014, "count": 5}, {"goodID": 5199, "count": 5}]})"),
     packFor("登录", ActivityType::newPlayerLoginGift, R"({"key": "pack_login", "goods": [{"goodID": 5001, "count": 60},
        {"goodID": 5002, "count": 30000}, {"goodID": 5013, "count": 10}, {"goodID": 5199, "count": 3}]})")});

const Gallery::Page timedGift("PopGiftLayer", {Gallery::screen("限时", [] {
                                  Json::Value& gift = history->playerInfo->giftInfo;
                                  gift = parseJson(R"({"code": "pack_rescue_3", "price": 30, "gift": {"giftName":
        "破釜沉舟", "remark": "精兵利器，再决胜负！", "giftGood": [{"goodID": 5001, "count": 300},
        {"goodID": 5003, "count": 200}, {"goodID": 5015, "count": 4}, {"goodID": 5391, "count": 1}]}})");
                                  gift["endtime"] =
                                      Json::Int64((ServerTool::getInstance()->getServerTime() + 2990) * 1000);
                                  return PopGiftLayer::create();
                              })});

const Gallery::Page levelPack("NewLvPayLayer", {Gallery::action("等级", [] {
                                  ask("getPlayerGift", NetForm::ofPlayer(),
                                      [](const Json::Value& result) { openScreen(NewLvPayLayer::create(result)); });
                              })});

Gallery::State topUpRewards(const char* caption, int tab) {
    return Gallery::action(caption, [tab] {
        ask("getFirstRecode", NetForm::ofPlayer(), [tab](const Json::Value& result) {
            ChargeActivitiesLayer* rewards = ChargeActivitiesLayer::create(result);
            openScreen(rewards);
            rewards->switchActivities(tab);
        });
    });
}

const Gallery::Page rewards("ChargeActivitiesLayer",
                            {topUpRewards("首充", 0), topUpRewards("68元", 1), topUpRewards("128元", 2)});

Gallery::State packOfLevels(const char* caption, const char* id) {
    return Gallery::screen(caption, [id] { return SysActivityLayer::create(nullptr, id); });
}

const Gallery::Page packs("SysActivityLayer", {packOfLevels("成长基金", "QDRMB5"), packOfLevels("免费", "QDRMBFREE")});

const Gallery::Page peerless("UnparalleledShopLayer", {Gallery::action("无双", [] {
                                 GetNetDateTool::getInstance()->sendUnparalleledShopRequest();
                             })});

} // namespace
