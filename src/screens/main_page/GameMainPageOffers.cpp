// What opens by itself over the city: gifts, offers and news. The city asks the table below as long
// as it is in front: so the next one comes when the last has been closed, and none over a guide,
// another screen or a new player's first visit. For the tests' closeOffers() each closes by a node named
// "close" ("btn_close" in layouts) or by a tap beside it.
#include "screens/main_page/GameMainPage.h"

#include "model/FirstRechargeModel.h"
#include "model/JsonFields.h"
#include "model/NewPlayerPopGiftData.h"
#include "model/PayActivityDataModel.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "screens/city_war/CityBattlePromptMessageLayer.h"
#include "screens/limited_events/StrengthDayLayer.h"
#include "screens/paid_events/NewPlayerPopGiftLayer.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kGiftShown = 10; // kept for each timed gift that has opened by itself
// The city war is announced five minutes before its last half hour.
constexpr int kLastHalfHour = 1800, kCityWarNotice = kLastHalfHour + 6 * 60;

// Its reply opens the welfare hub.
bool signIn(GameMainPage*) {
    ServerTool* server = ServerTool::getInstance();
    if (server->getSignStatu() == 0) return false;
    server->setSignStatu(0); // also when it is refused, or it would be asked again at once
    GetNetDateTool::getInstance()->sendSignRequest();
    return true;
}

template <PayActivityType Type>
bool offerNewPlayerGift(GameMainPage*) {
    auto* gift = dynamic_cast<NewPlayerPopGiftData*>(PayActivityDataModel::getInstance()->getAcSpDataByType(Type));
    if (!gift || !std::exchange(gift->needPop, false) || gift->isSold()) return false;
    openScreen(NewPlayerPopGiftLayer::create(Type));
    return true;
}

bool tellOfStrengthDay(GameMainPage*) {
    if (std::exchange(history->playerInfo->strengthDayPop, 0) == 0) return false;
    openScreen(StrengthDayLayer::create());
    return true;
}

bool offerFirstTopUp(GameMainPage*) {
    if (!history->getNewFirstRechargePop()) return false;
    history->setNewFirstRechargePop(false);
    FirstRechargeModel::getInstance()->sendGetNetDataRequest();
    return true;
}

bool offerLevelPack(GameMainPage*) { return GetNetDateTool::getInstance()->openLevelPack(); }

// Each opens once by itself, and after that from its button.
bool offerTimedGift(GameMainPage* page) {
    const PlayerInfo* player = history->playerInfo;
    const int64_t end = jsonLong(player->giftInfo, "endtime") / 1000;
    if (!player->getisGift() || end <= ServerTool::getInstance()->getServerTime()) return false;
    const std::string key = Fmt("%lld_upgiftkey", jsonLong(player->giftInfo, "endtime"));
    UserDefault* settings = UserDefault::getInstance();
    if (settings->getIntegerForKey(key) == kGiftShown) return false;
    settings->setIntegerForKey(key, kGiftShown);
    settings->flush(); // a phone may end the game without notice
    page->openPopGift();
    return true;
}

bool inviteToCrossServerWar(GameMainPage*) {
    return history->playerInfo->getisHighOpen() && GetNetDateTool::getInstance()->openInvitation();
}

bool tellOfCityAttack(GameMainPage*) { return NetPromptTool::getInstance()->showCityAttack(); }

bool announceCityWar(GameMainPage* page) {
    if (!page->isCityWarNews()) return false;
    openScreen(CityBattlePromptMessageLayer::create());
    return true;
}

// In the order in which they come. Each opens what it has for the player, or sends the request whose
// reply does, once, and tells whether there was anything. What comes while he is busy has to keep
// until it is asked.
constexpr bool (*kOffers[])(GameMainPage* page) = {
    signIn,
    offerNewPlayerGift<ActivityType::newPlayerWarGift>,
    offerNewPlayerGift<ActivityType::newPlayerLoginGift>,
    tellOfStrengthDay,
    offerFirstTopUp,
    offerLevelPack,
    offerTimedGift,
    inviteToCrossServerWar,
    tellOfCityAttack,
    announceCityWar,
};

} // namespace

bool GameMainPage::isInFront() const { return ::isInFront(this); }

void GameMainPage::openNewOffers() {
    if (isFirstVisit || !isInFront()) return;
    std::any_of(std::begin(kOffers), std::end(kOffers), [this](auto* open) { return open(this); });
}

bool GameMainPage::isCityWarNews() {
    const int left = history->playerInfo->getIsCityBattleTime();
    if (left <= kLastHalfHour || left >= kCityWarNotice) return false;
    return !std::exchange(cityBattlePromptShown, true);
}
