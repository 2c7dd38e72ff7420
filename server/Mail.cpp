// A player's mails stand in his record as "mails", the newest first, in the form of the reply.
#include "server/Mail.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"

namespace {

constexpr int64_t kMilliseconds = 1000;
constexpr long kKeptFor = 30 * kDay;

enum Status { kUnread = 1, kRead = 2 };

int64_t millisecondsLeft(const Json::Value& mail, long now) {
    return jsonLong(mail, "sendTime") + (kKeptFor - now) * kMilliseconds;
}

Json::Value keptMails(const Json::Value& player, long now) {
    Json::Value kept(Json::arrayValue);
    for (const Json::Value& mail : jsonMember(player, "mails"))
        if (millisecondsLeft(mail, now) > 0) kept.append(mail);
    return kept;
}

Json::Value* findMail(Json::Value& player, const std::string& id, long now) {
    for (Json::Value& mail : player["mails"])
        if (jsonText(mail, "objID") == id && millisecondsLeft(mail, now) > 0) return &mail;
    return nullptr;
}

const ServesFunction getAllEmail("getAllEmail", [](ServerCall& call) {
    Json::Value result;
    result["allEmail"] = keptMails(call.player, call.now);
    for (Json::Value& mail : result["allEmail"]) {
        mail["unix"] = Json::Int64(millisecondsLeft(mail, call.now));
        mail["sendTime"] = Json::Int64(inChina(jsonLong(mail, "sendTime") / kMilliseconds) * kMilliseconds);
    }
    return result;
});

const ServesFunction setEmailStatu("setEmailStatu", [](ServerCall& call) {
    Json::Value* mail = findMail(call.player, jsonText(call.fields, "objID"), call.now);
    if (!mail) return call.refuse("邮件不存在或已过期。");
    std::map<int, int> goods;
    for (const Json::Value& entry : jsonMember(*mail, "goods"))
        goods[jsonInt(entry, "goodID")] = jsonInt(entry, "count");
    if (!goods.empty() && jsonInt(*mail, "statu") != kUnread) return call.refuse("附件已经领取。");
    if (!openChoiceChests(goods, chestChoicesOf(call.fields))) return call.refuse("所选物品有误。");
    (*mail)["statu"] = kRead;
    Json::Value result;
    result["isTrue"] = 1;
    giveGoods(call.player, goods, result);
    return result;
});

} // namespace

void sendMail(Json::Value& player, const Mail& mail, long now) {
    const int number = jsonInt(player, "mailsReceived") + 1;
    Json::Value letter;
    letter["objID"] = std::to_string(number);
    letter["title"] = mail.title;
    letter["content"] = mail.content;
    letter["sendName"] = mail.sender;
    letter["img"] = mail.senderFace;
    letter["sendTime"] = Json::Int64(now * kMilliseconds);
    letter["statu"] = kUnread;
    letter["goods"] = goodsRecords(mail.goods);
    player["mailsReceived"] = number;
    player["mails"] = keptMails(player, now);
    player["mails"].insert(0, letter);
}

bool hasUnreadMail(const Json::Value& player, long now) {
    const Json::Value& mails = jsonMember(player, "mails");
    return std::any_of(mails.begin(), mails.end(), [now](const Json::Value& mail) {
        return jsonInt(mail, "statu") == kUnread && millisecondsLeft(mail, now) > 0;
    });
}
