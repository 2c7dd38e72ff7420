/*
 * Shows the settings and the player's card, in each case by putting sample values in place first
 * and building the screen from them. The two settings states differ in the active screen id that
 * the history holds while the layer is created. The own card gets its values through the shared
 * player, while another's card is handed them as JSON.
 */
#include "core/ChessApplication.h"
#include "core/Screen.h"
#include "gallery/Gallery.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ServerTool.h"
#include "screens/login/PlayerLayer.h"
#include "screens/login/SetLayer.h"

namespace {

SetLayer* settings(int fullScreen) {
    ServerTool::getInstance()->setCurCode("3f9a07c2");
    ServerTool::getInstance()->setUploadAuthority(1);
    // The id is swapped in only for the time of create and put back before returning, so later
    // screens find the former one.
    const int former = std::exchange(history->activeScreenId, fullScreen);
    SetLayer* screen = SetLayer::create();
    history->activeScreenId = former;
    return screen;
}

PlayerLayer* ownCard() {
    // These values go into the shared player and stay there after the card is made.
    PlayerInfo& player = *history->playerInfo;
    player.setName("刘玄德");
    player.setUniqueCode("3f9a07c2");
    player.setVipExpAddLv(1 << 30);
    player.fiveHeroesMap = {{0, 1}, {1, 2}, {2, 3}};
    PlayerLayer* card = PlayerLayer::create(nullptr, PlayerLayer::kOwnCard);
    // Empty data will do here, since the sample values were written to the player above.
    card->initData({});
    return card;
}

PlayerLayer* othersCard() {
    PlayerLayer* card = PlayerLayer::create(nullptr, PlayerLayer::kOthersCard);
    card->initData(parseJson(
        R"({"IDCard": {"faceID": 9}, "nickname": "曹孟德", "lv": 42, "areaname": "虎牢雄关", "vip": "7", "ce": 81250,
            "unionName": "魏武挥鞭", "badge": 3, "heroes": [{"heroID": 9, "lv": 40}, {"heroID": 10, "lv": 38},
            {"heroID": 12, "lv": 39}, {"heroID": 15, "lv": 36}], "goods": []})"));
    return card;
}

const Gallery::Page kSetPage("SetLayer", {Gallery::screen("设置", [] { return settings(-1); }),
                                          Gallery::screen("战场设置", [] { return settings(kBattleScreen); })});

const Gallery::Page kPlayerPage("PlayerLayer", {Gallery::screen("自己的名片", [] { return ownCard(); }),
                                                Gallery::screen("他人的名片", [] { return othersCard(); })});

} // namespace
