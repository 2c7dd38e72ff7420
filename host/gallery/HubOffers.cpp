/*
 * Builds the gallery pages for the offers in the activity and welfare hubs. Nearly all of them
 * open a hub at the entry of one type through hubAt(). The dialog for choosing goods takes longer,
 * because it reads its gift from PayActivityDataModel: openGoodsOfGift() chains two requests to
 * fill that model, sets the choices in it and then opens the dialog.
 */
#include "gallery/Hubs.h"
#include "model/CustomGiftData.h"
#include "model/PayActivityDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/activity_hub/OperateActiveLayer.h"
#include "screens/paid_events/CustomGiftSelectGoodsLayer.h"

namespace {

// On the largest gift, with two of its goods chosen.
void openGoodsOfGift() {
    // Runs when the list of activities arrives. The second request needs an id from that list, so
    // the two can't be sent together.
    const auto opened = [](const Json::Value& result) {
        openScreen(OperateActiveLayer::create(result)); // brings the activity's id
        ITools::getInstance()->call(
            "getCustomizedGift",
            NetForm::ofPlayer().add(
                "aid", PayActivityDataModel::getInstance()->getAcDataByType(ActivityType::customGift)->aid),
            Director::getInstance()->getRunningScene(), [](const Json::Value& gifts) {
                PayActivityDataModel* model = PayActivityDataModel::getInstance();
                // Loading comes before the lookup and the edits below, which work on the data that
                // it fills.
                model->loadJsonByType(ActivityType::customGift, gifts);
                auto* data = dynamic_cast<CustomGiftData*>(model->getAcSpDataByType(ActivityType::customGift));
                data->curGiftIndex = 2;
                data->curSlot = 2;
                // Stored under 2, the same number as curGiftIndex above, so that the choices
                // belong to the gift being shown.
                data->itemSelectList[2] = {{0, 1}, {2, 3}};
                openScreen(CustomGiftSelectGoodsLayer::create());
            });
    };
    ITools::getInstance()->call("getAllActivities", NetForm::ofPlayer(), Director::getInstance()->getRunningScene(),
                                opened);
}

const Gallery::Page topUps("TimeLimitedContinuousChargeNode",
                           {hubAt("连续充值", kActivityHub, ActivityType::topUpDays)});
const Gallery::Page funds("TimeLimitedFundNode", {hubAt("基金", kActivityHub, ActivityType::funds)});
const Gallery::Page gifts("CustomGiftNode", {hubAt("自选礼包", kActivityHub, ActivityType::customGift)});
const Gallery::Page goods("CustomGiftSelectGoodsLayer", {Gallery::action("选物", openGoodsOfGift)});
const Gallery::Page jackpot("TurntableNode", {hubAt("奖池", kActivityHub, ActivityType::jackpot)});
const Gallery::Page wish("WishNode", {hubAt("心愿", kActivityHub, ActivityType::wishGift)});
const Gallery::Page logins("SevenDayLoginNode", {hubAt("七日登录", kWelfareHub, ActivityType::sevenLogins)});

} // namespace
