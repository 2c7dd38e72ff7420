// What the screens and polls read while the feature behind them answers nothing yet. Who
// serves a function from his feature's file deletes its line here.
#include "server/Registry.h"

namespace {

const AnswersEmpty kEmptyAnswers[] = {
    {"getHeroServantInfo", R"({"open": false})"},
    {"getPlayerGift", R"({"isOk": false})"},
    {"taskObjectStatus", R"({"status": {"main_data": {"1": {"1": {"status": 0}}}, "side_quest": {}}})"},
    {"getAllEmail", R"({"emails": []})"},
    {"getShopOne", R"({"dicSign": {}})"},
    {"getMyGuildInfo", R"({"hasGuild": false, "guilds": []})"},
    {"isPopupGift", R"({"isok": false, "gifttype": 0})"},
    {"getPopupGift", "{}"},
    {"highGetInfo", "{}"}, // no season
    {"getAllMonthActivity", R"({"activityAll": [], "activity_data": {}})"},
    {"getAllActivities", R"({"activities": {}})"},
    {"getRechargeStatus", R"({"activities": {}})"},
    {"getActivitiesFund", R"({"activities": {}})"},
    {"getTurnable", R"({"turntableGoods": {}, "turnableChestArr": []})"},
    {"getCurNounTypeData", R"({"preWeekPlayArr": []})"},
    {"getFightCurRound", R"({"curRound": -1})"},
    {"channelVerify", "{}"},
    {"saveHeroAndGoodCE", "{}"},
    // Whoever buys or claims is told when he gets nothing.
    {"buyVipGifts", nullptr},
    {"getTaskReward", nullptr},
    {"getAnswerReward", nullptr},
    {"getCardReward", nullptr},
    {"bloodReplay", nullptr},
    {"cityReplay", nullptr},
};

} // namespace
