/*
 * Opens the activity and welfare hubs, at a chosen entry or as a plain request does, and builds
 * the gallery pages for their panels. A state here usually sends a request, and the screen is
 * created in the reply from the JSON received. openHubAt() serves the other gallery files as well.
 * The last part reaches panels by other means, such as rewriting the reply or wrapping an entry in
 * a small hub of its own.
 */
#include "gallery/Hubs.h"

#include "net/GetNetDateTool.h"
#include "screens/activity_hub/OperateActiveLayer.h"
#include "screens/welfare/OfferRewardBuyLayer.h"
#include "screens/welfare/OfferRewardWelfareLayer.h"
#include "screens/welfare/OperateWelfareLayer.h"
#include "screens/welfare/SignLayer.h"
#include "screens/welfare/VowLayer.h"

void openHubAt(HubKinds hub, int type) {
    // The hub and type are captured by value because the reply may arrive after openHubAt() has
    // returned.
    const auto opened = [hub, type](const Json::Value& result) {
        // Both branches need a common type. Casting the first to HubLayer* lets the second convert
        // to it.
        HubLayer* screen = hub == kWelfareHub ? static_cast<HubLayer*>(OperateWelfareLayer::create(result))
                                              : OperateActiveLayer::create(result);
        openScreen(screen);
        // A type that the reply doesn't list leaves the hub open as it is and only writes to the
        // log.
        if (!screen->showEntry(type)) log("No entry of type %d", type);
    };
    ITools::getInstance()->call(hub == kWelfareHub ? "getWelfare" : "getAllActivities", NetForm::ofPlayer(),
                                Director::getInstance()->getRunningScene(), opened);
}

Gallery::State hubAt(const std::string& caption, HubKinds hub, int type) {
    return Gallery::action(caption, [hub, type] { openHubAt(hub, type); });
}

namespace {

// As the city opens them.
Gallery::State asked(const char* caption, void (GetNetDateTool::*ask)()) {
    // The singleton is fetched when the state is chosen, so building the pages at startup stores
    // just the member pointer.
    return Gallery::action(caption, [ask] { (GetNetDateTool::getInstance()->*ask)(); });
}

const Gallery::Page activities("OperateActiveLayer", {asked("活动", &GetNetDateTool::sendActiveRequest)});
const Gallery::Page welfare("OperateWelfareLayer", {asked("福利", &GetNetDateTool::sendSignRequest)});
const Gallery::Page signIn("SignNewLayer", {hubAt("签到", kWelfareHub, ActivityType::signIn)});
const Gallery::Page score("AccumulateLayer", {hubAt("活跃", kWelfareHub, ActivityType::dailyScore)});
const Gallery::Page wishes("VowLayer", {hubAt("许愿", kWelfareHub, ActivityType::wishPool)});
const Gallery::Page wishRules("VowInfoLayer", {Gallery::screen("说明", [] { return VowInfoLayer::create(); })});
const Gallery::Page bounty("NewBattleActivityLayer", {hubAt("悬赏", kWelfareHub, ActivityType::bounty)});
const Gallery::Page draws("OperateWelfareSpecialLayer", {hubAt("抽奖", kWelfareHub, ActivityType::luckyDraw)});
const Gallery::Page tasks("WelfareTaskLayer", {hubAt("军令", kWelfareHub, ActivityType::tasks)});
const Gallery::Page pass("OfferRewardBuyLayer", {Gallery::screen("高级", [] {
                             ActiveElemGoodsData tier;
                             tier.payName = "bounty_pass";
                             for (const int goodsId : {5001, 5003, 5014, 5015, 5022, 5134, 5189})
                                 tier.goods.push_back({.goodID = goodsId, .count = 3 * (goodsId - 5000), .type = 1});
                             // The same tier is passed twice, so both show equal goods. Counts
                             // grow with the id: 5001 comes 3 times and 5189 comes 567 times.
                             return OfferRewardBuyLayer::create({tier, tier}, [] {});
                         })});
const Gallery::Page tips("OfferRewardTipsLayer",
                         {Gallery::screen("说明", [] { return OfferRewardTipsLayer::create(1); })});

// --- what nothing in the game opens ---------------------------------------------------

void askForWelfare(std::function<void(const Json::Value&)> show) {
    // The callback is handed on to the request and gets the whole welfare reply, from which each
    // caller below takes what it needs.
    ITools::getInstance()->call("getWelfare", NetForm::ofPlayer(), Director::getInstance()->getRunningScene(),
                                std::move(show));
}

const Gallery::Page calendar("SignLayer", {Gallery::action("签到", [] {
                                 askForWelfare(
                                     [](const Json::Value& result) { openScreen(SignLayer::create(result)); });
                             })});

// A hub of one entry, which shows the bounty on the older panel.
constexpr int kOlderBounty = 118;
// Ties the type to the panel within the welfare hub. OlderBountyHub gives its entry this same
// type, which is how the entry leads to OfferRewardWelfareLayer.
const SignsInPanel<OfferRewardWelfareLayer> olderPanel("OlderBounty", {{kWelfareHub, kOlderBounty, kStatusRequest}});

// A welfare-styled hub with a single entry, made from one activity of the reply. The using
// declaration keeps the base's init overloads visible, which the one declared here would otherwise
// hide.
class OlderBountyHub : public HubLayer {
public:
    const char* className() const override { return "OlderBountyHub"; }
    using HubLayer::init;
    bool init(const Json::Value& activity) {
        ActiveElemData entry = readActivity(activity, true);
        // The entry is read as the bounty it is and only then given the older type. The JSON
        // itself keeps its own type.
        entry.type = kOlderBounty;
        return HubLayer::init(kWelfareLook, {entry});
    }

private:
    // Closing only takes the hub off its parent.
    void clickClose() override { removeFromParent(); }
};

const Gallery::Page olderBounty("OfferRewardWelfareLayer", {Gallery::action("悬赏", [] {
                                    askForWelfare([](const Json::Value& result) {
                                        // Every activity of the bounty type opens a hub of its
                                        // own, and a reply without one opens nothing.
                                        for (const Json::Value& activity : result["activities"])
                                            if (activity["type"] == ActivityType::bounty)
                                                openScreen(createRef<OlderBountyHub>(activity));
                                    });
                                })});

// The phone's entry is only listed where codes are sent.
const Gallery::Page
    phone("RealPhoneLayer", {Gallery::action("绑定手机", [] {
              askForWelfare([](const Json::Value& result) {
                  Json::Value activity;
                  activity["type"] = ActivityType::phone;
                  activity["titleSTR"] = "绑定手机";
                  activity["goods"]["goods"] =
                      parseJson(R"([{"goodID":5001,"count":50},{"goodID":5003,"count":50},{"goodID":5013,"count":5}])");
                  // Copying the reply keeps its other fields, and only the list of activities is
                  // replaced, by one that holds the phone entry alone.
                  Json::Value phoneOnly = result;
                  phoneOnly["activities"] = Json::arrayValue;
                  phoneOnly["activities"].append(activity);
                  OperateWelfareLayer* hub = OperateWelfareLayer::create(phoneOnly);
                  openScreen(hub);
                  // Called after the hub is opened, in the same order as in openHubAt().
                  hub->showEntry(ActivityType::phone);
              });
          })});

} // namespace
