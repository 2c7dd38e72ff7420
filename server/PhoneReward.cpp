// The welfare hub's reward for a bound phone. The number belongs to the account, the reward to the
// role; who bound his before gets it too, for proving it again.
#include "model/JsonFields.h"
#include "server/Accounts.h"
#include "server/Activities.h"
#include "server/FormOrder.h"
#include "server/PhoneCodes.h"
#include "server/ServerOptions.h"

namespace {

constexpr int kRow = 1;
constexpr int kSecondsToNextCode = 60;
constexpr const char* kBindPhone = "requestSmsPhone";

// The panel would offer again what the player has had. Without codes nobody can earn it.
bool canBeHad(const ServerCall& call, const Activity& activity) {
    return call.options.development && timesClaimed(call.player, rowsOf(activity).front()) == 0;
}

const ServesActivity
    reward(ActivityType::phone,
           {.earned = [](const ServerCall& call, const ActivityRow&) { return call.function == kBindPhone ? 1 : 0; },
            .isOpen = canBeHad});

const ServesFunction bindPhone(kBindPhone, [](ServerCall& call) {
    const std::vector<Activity> running = runningActivities(call);
    const auto activity = std::ranges::find_if(
        running, [](const Activity& each) { return jsonInt(*each.design, "type") == ActivityType::phone; });
    if (activity == running.end()) return call.refuse("活动已经结束。");
    const std::string phone = jsonText(call.fields, "mobilePhoneNumber");
    const std::string bound = jsonText(call.account.record, "phone");
    if (!bound.empty() && bound != phone) return call.refuse("与已绑定的手机号码不符。");
    if (jsonInt(call.fields, "type") == 0) {
        const std::string obstacle = sendPhoneCode(call.account, phone, call.options, call.now);
        if (!obstacle.empty()) return call.refuse(obstacle);
        Json::Value result;
        result["ttl"] = kSecondsToNextCode;
        return result;
    }
    if (!takePhoneCode(call.account, phone, jsonText(call.fields, "smsCode"), call.now))
        return call.refuse("验证码有误。");
    call.world.changeAccount(call.account, "phone") = phone;
    return claimActivity(call, activity->id, kRow);
});

const FormOrder phoneForm(kBindPhone, "gameToken&type&mobilePhoneNumber"); // the code is left out

} // namespace
