/*
 * Makes one-time codes for phone numbers and checks them. Without a text service, codes are made
 * in development alone and written to the log.
 */
#include "server/PhoneCodes.h"

#include "server/Accounts.h"
#include "server/Secrets.h"
#include "server/ServerOptions.h"

namespace {

constexpr long kCodeSeconds = 600;
constexpr int kCodeTries = 5;

struct PhoneCode {
    std::string code;
    long until = 0;
    int tries = kCodeTries;
};
// Each thread has its own map, so a code can be taken only on the thread that made it.
thread_local std::map<std::string, PhoneCode> phoneCodes; // by account and number

} // namespace

std::string sendPhoneCode(const Account& account, const std::string& phone, const ServerOptions& options, long now) {
    if (phone.size() != kPhoneDigits) return "请输入正确的手机号码。";
    if (!options.development) return "短信服务未开通。";
    // Adding 1000000 and cutting the first digit keeps leading zeros: 42 becomes "000042".
    const std::string digits = std::to_string(1000000 + std::stoul(randomHex(4), nullptr, 16) % 1000000).substr(1);
    // Asking again replaces the old code and restores all five tries.
    phoneCodes[account.id + phone] = {digits, now + kCodeSeconds};
    options.log("code for " + phone.substr(phone.size() - 4) + ": " + digits);
    return "";
}

bool takePhoneCode(const Account& account, const std::string& phone, const std::string& code, long now) {
    const auto sent = phoneCodes.find(account.id + phone);
    if (sent == phoneCodes.end()) return false;
    const bool isRight = isSameSecret(sent->second.code, code);
    const bool isOver = sent->second.until < now;
    // A right code works once, and the fifth wrong one removes it.
    if (isRight || isOver || --sent->second.tries <= 0) phoneCodes.erase(sent);
    return isRight && !isOver;
}
