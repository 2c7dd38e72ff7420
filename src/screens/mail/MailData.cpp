/*
 * Turns the server's mail list into MailData for the mail screens. requestMails() fetches the
 * reply and hands on its raw list; readMails() converts each entry, puts the unread ones first and
 * stores their number in the game state. The times become finished text here, so they don't run on
 * while a screen is open.
 */
#include "screens/mail/MailData.h"

#include "core/Calendar.h"
#include "core/ChessFile.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "net/ITools.h"

namespace {

constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;
constexpr int kUnreadStatus = 1;

MailData readMail(const Json::Value& entry, TimeLeft manner) {
    MailData mail;
    mail.setMailId(jsonText(entry, "objID"));
    mail.setSenderId(jsonInt(entry, "img"));
    mail.setMailTitle(jsonText(entry, "title"));
    mail.setMailContent(jsonText(entry, "content"));
    mail.setMailSender(jsonText(entry, "sendName"));
    mail.setMailTime(dateText(jsonLong(entry, "sendTime") / kSecond, "%Y/%m/%d", false));
    // Any status but 1 counts as read.
    mail.setMailIsRead(jsonInt(entry, "statu") == kUnreadStatus ? MailData::kUnread : MailData::kRead);
    mail.setMailDelTime(mailDeletionText(jsonLong(entry, "unix"), manner));
    for (const Json::Value& goods : jsonMember(entry, "goods"))
        mail.goods[jsonInt(goods, "goodID")] = jsonCount(goods, "count");
    mail.setMailType(mail.goods.empty() ? MailData::kPlain : MailData::kWithGoods);
    return mail;
}

} // namespace

std::string mailDeletionText(int64_t milliseconds, TimeLeft manner) {
    // The unit is chosen before rounding: 23 hours 40 minutes gives 24 hours when rounded, not 1
    // day, and 23 when cut. A time of 36 hours is 1.5 days, so 2 or 1. Below half a minute both
    // manners give 0 minutes.
    const auto [unit, key] = milliseconds >= kDay    ? std::pair(kDay, "tian")
                             : milliseconds >= kHour ? std::pair(kHour, "xiaoshi")
                                                     : std::pair(kMinute, "fenzhong");
    const double units = static_cast<double>(milliseconds) / static_cast<double>(unit);
    const double whole = manner == TimeLeft::rounded ? std::nearbyint(units) : std::trunc(units);
    return std::to_string(static_cast<int64_t>(whole)) + LL(key) + LL("houshanchu");
}

std::vector<MailData> readMails(const Json::Value& allEmail, TimeLeft manner) {
    std::vector<MailData> mails;
    for (const Json::Value& entry : allEmail) mails.push_back(readMail(entry, manner));
    // Stable, so each group keeps the server's order. The result points at the first read mail,
    // and its distance from the start is the number of unread ones.
    const auto firstRead = std::stable_partition(
        mails.begin(), mails.end(), [](const MailData& mail) { return mail.getMailIsRead() == MailData::kUnread; });
    history->unreadEmailCount = static_cast<int>(firstRead - mails.begin());
    return mails;
}

void requestMails(Ref* screen, std::function<void(const Json::Value&)> onList) {
    ITools::getInstance()->call(
        "getAllEmail", NetForm::ofPlayer(), screen,
        [heard = std::move(onList)](const Json::Value& result) { heard(jsonMember(result, "allEmail")); });
}
