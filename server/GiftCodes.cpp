// Codes that bring goods, each once for a player. server_giftCode has them in capitals; players type as they like.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

const ServesFunction redeem("duihuan", [](ServerCall& call) {
    std::string code = jsonText(call.fields, "code");
    for (char& letter : code) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    const Json::Value& gift = serverRowNamed("server_giftCode", "code", code);
    if (gift.isNull()) return call.refuse("兑换码有误。");
    Json::Value& isUsed = call.player["giftCodes"][code];
    if (isUsed.asBool()) return call.refuse("此兑换码已经使用过。");
    isUsed = true;
    Json::Value result;
    giveGoods(call.player, goodsOfText(jsonText(gift, "goods")), result);
    return result;
});

} // namespace
