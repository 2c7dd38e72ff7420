#include "screens/main_page/GameMainPage.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "model/AchievementTool.h"
#include "model/GuideDataModel.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/ITools.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "platform/JavaCalls.h"
#include "platform/PaymentTool.h"
#include "platform/QdAVKit.h"
#include "screens/limited_events/LimitedLoopLayer.h"
#include "screens/main_page/CityParts.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr const char* kEvents[] = {"GameMainPage_updataMenuState", "GameMainPage_updatePosition",
                                   "NEWFIRSTRECHARGELAYER_MAINUI_POP"};
constexpr const char* kGiftChanged = "SETUPGIT";
constexpr const char* kCityBattleTimer = "GETCITYBATTLETIME";
constexpr const char* kActorTimer = "updateActor";

constexpr int kTaskRedPoints = 3; // kind of the poll's news
constexpr int kHomeMusic = 101;
constexpr float kMusicDelay = 0.2f, kActorDelay = 0.3f, kHalfSecond = 0.5f;

constexpr int kCityBattleLimit = 5400; // seconds left, from which on they are counted down

} // namespace

GameMainPage::GameMainPage() {
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    for (const char* name : kEvents)
        eventListeners.emplace_back(
            dispatcher->addCustomListener(name, [this](EventCustom* event) { onEvent(event); }));
    NotificationCenter* notices = NotificationCenter::getInstance();
    notices->addObserver(
        this, [this](Ref*) { updateCollection(); }, "COLLECTION_REFRESH_EVENT");
    notices->addObserver(
        this, [this](Ref*) { showTargetRedPoint(); }, "GAMEMAINPAGE_UPDATE_REDPOINT");
    schedule(&GameMainPage::upMyDate, kHalfSecond);
}

// Others hear the same events: each listener is taken off for itself.
GameMainPage::~GameMainPage() {
    for (CustomListener* listener : eventListeners)
        Director::getInstance()->getEventDispatcher()->removeListener(listener);
    NotificationCenter::getInstance()->removeAllObservers(this);
}

bool GameMainPage::init(bool afterLogin, bool music) {
    if (!YxLayer::init()) return false;
    setName(kPageName);
    history->guideOnMainPage = false;
    isFirstVisit = afterLogin && ServerTool::getInstance()->isNewRole();
    loadOpenLevels();
    if (afterLogin) initHistory();
    playMusic = music;
    initShow();
    onNewDay(this, [this] { followDay(); });
    updateFunMenuState();
    askForNews(afterLogin);
    history->curMusicId = kHomeMusic;
    scheduleOnce(&GameMainPage::PlayHomeBgMp3, kMusicDelay);
    return true;
}

void GameMainPage::askForNews(bool afterLogin) {
    GetNetDateTool* server = GetNetDateTool::getInstance();
    server->sendServantInfoRequest();
    server->sendLvVxPayRequest(afterLogin);
    server->sendTargetDataRequest();
    if (history->playerInfo->getisHighOpen()) server->sendUpdatePVPGameMainRequest();
    if (!afterLogin && !LimitedLoopDataModel::getInstance()->isOfToday) server->sendLimitedLoopUpdateRequest(false);
}

void GameMainPage::followDay() {
    addListedButtons(); // it brings offers
    showTopBtns();
    // Coins end with the month event's round. An open hub asks by itself, once nothing is played on it.
    if (!ChessApplication::getInstance()->getFounctionLayerByName(LimitedLoopLayer::kName))
        GetNetDateTool::getInstance()->sendLimitedLoopUpdateRequest(false);
}

void GameMainPage::PlayHomeBgMp3(float) {
    if (playMusic) ChessPlayMp3(kHomeMusic, false);
}

// --- the start of play ----------------------------------------------------

void GameMainPage::initHistory() {
    history->loadUserData();
    history->initNetDate();
    GetNetDateTool::getInstance()->sendLimitedLoopUpdateRequest(); // it asks for the level that has just been set
    GetNetDateTool::getInstance()->sendMailRequest();
    ServerTool::getInstance()->sendConsumeShopList();
    GetNetDateTool::getInstance()->sendUnionRequest(true, false);
    if (funConst->HuaweiChannel)
        scheduleOnce(
            "budan", [](float) { huaweiCheckPay(); }, 0);
    PaymentTool::getInstance()->completePurchases();
    if (history->loginInfo->loadPerAgreeLogin()) QdAVKit::getInstance()->open(ServerTool::getInstance()->getClientId());
}

void GameMainPage::onEnter() {
    YxLayer::onEnter();
    NetPromptTool::getInstance()->setStockElem(this);
    AchievementTool::getInstance()->setGamePageLayer(this);
    history->addMoneyShow(this);
    if (!GuideDataModel::getInstance()->isPlayingGuide()) SendIsGiftRequest();
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { setUpPopBtnShow(); }, kGiftChanged);
}

void GameMainPage::onExit() {
    YxLayer::onExit();
    NetPromptTool::getInstance()->removeStockElem(this);
    AchievementTool::getInstance()->removeGamePageLayer();
    history->removeMonyShow(this);
    NotificationCenter::getInstance()->removeObserver(this, kGiftChanged);
}

// --- the levy and the timed gift --------------------------------------------

// Nobody waits for these two: the page may be gone when they answer. The silver is booked all the same.
void GameMainPage::SendNetRequest() {
    const auto levied = [page = Weak<GameMainPage>(this)](const Json::Value& result) {
        if (jsonMember(result, "silver").isInt()) {
            if (page) page->addCollectionArmature();
            history->setMoney(jsonInt(result, "silver"));
        }
        if (jsonMember(result, "stock").isInt()) NetPromptTool::getInstance()->setStockNum(jsonInt(result, "stock"));
    };
    ITools::getInstance()->call("Harvest", NetForm::ofPlayer(), NetPromptTool::getInstance(), levied, {.waits = false});
}

void GameMainPage::SendIsGiftRequest() {
    const auto answered = [](const Json::Value& result) {
        constexpr int kOffered = 0, kNone = -1;
        const Json::Value& offered = jsonMember(result, "isok");
        if (jsonMember(result, "gifttype").isInt()) history->playerInfo->setgiftType(jsonInt(result, "gifttype"));
        if (offered.isBool()) history->playerInfo->setIsGift(offered.asBool() ? kOffered : kNone);
    };
    ITools::getInstance()->call("isPopupGift", NetForm::ofPlayer(), this, answered, {.waits = false});
}

// --- by the clock -----------------------------------------------------------

void GameMainPage::upMyDate(float) {
    openNewOffers();
    if (history->playerInfo->getisGift() && popGiftBtn->isVisible()) showGiftTime();
    const auto tasks = history->redPointMap.find(kTaskRedPoints);
    showNamed("manualArmature",
              tasks != history->redPointMap.end() && tasks->second.count(1) && tasks->second.at(1) == 1);
}

void GameMainPage::showGiftTime() {
    const int64_t end = jsonLong(history->playerInfo->giftInfo, "endtime") / 1000;
    if (end == 0) return;
    const int64_t left = end - ServerTool::getInstance()->getServerTime();
    if (left >= 1) return popGiftTimeLabel->setString(Fmt("00:%02d:%02d", left / 60, left % 60));
    history->playerInfo->setisGift(false);
    popGiftBtn->setVisible(false);
}

void GameMainPage::followCityBattle() {
    const int left = history->playerInfo->getIsCityBattleTime();
    if (left > kCityBattleLimit) return;
    unschedule(kCityBattleTimer);
    if (left > 0)
        schedule(
            kCityBattleTimer, [this](float seconds) { scheduleCityBattle(seconds); }, 1);
}

void GameMainPage::scheduleCityBattle(float seconds) {
    const int left = static_cast<int>(static_cast<float>(history->playerInfo->getIsCityBattleTime()) - seconds);
    if (left < 0) return unschedule(kCityBattleTimer);
    history->playerInfo->setIsCityBattleTime(left);
}

// --- what screens tell the page ---------------------------------------------

void GameMainPage::RunFunction(int restored) {
    if (restored != 0) toast(LL("budanchenggong"), News::good);
}

void GameMainPage::updateShow(int what) {
    if (what == 0) updateActors();
}

// What the generals wear has changed. A moment later the records are complete.
void GameMainPage::updateActors() {
    scheduleOnce(
        kActorTimer, [](float) { history->updateGeneralEffects(); }, kActorDelay);
}
