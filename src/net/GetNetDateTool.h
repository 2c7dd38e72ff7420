#pragma once

#include "net/NetForm.h"

class AcAnswerData;
class AcFlipCardData;
class EventDelegate;

// The requests that many screens share, ready to send. Their replies come back here, not
// to the screen that asked: most open the screen that shows what they say, some only fill
// a model. What a reply must know of its sender is what the last sender said.
class GetNetDateTool : public Ref {
public:
    // Lives until the process ends.
    static GetNetDateTool* getInstance();

    // --- shops and offers -------------------------------------------------
    void sendShoppingMallRequest(int tab, EventDelegate* delegate);
    void sendVipShopRequest();
    void sendDayShopRequest();
    void SendDianFengShopNetRequest();
    void sendGuildShopRequest();
    void sendUnparalleledShopRequest();
    void sendFirstRecodeRequest();
    void sendVipBuyGiftRequest(EventDelegate* delegate, int vip);
    void sendLvVxPayRequest(bool open);
    // The pack that this request has brought, once and while it lasts; false without one.
    bool openLevelPack();
    void sendCustomGiftRequest();
    void sendTimeLimitedContinuousRechargeRequest();
    void sendTimeLimitedFundRequest();
    void sendLuckyTurntableRequest();

    // --- what every day brings --------------------------------------------
    void sendMailRequest();
    void sendSignRequest();
    void sendActiveRequest();
    void sendSevenDaysRequest();
    void scoreActivityRequest();
    void SendDailyActiveNetRequest();
    void sendLimitedLoopRequest();
    void sendLimitedLoopUpdateRequest(bool waits = true);
    void sendDailyAnswerRequest();
    void sendFlipCardRequest();
    void sendDispatchRequest();
    void sendHangUpRequest(EventDelegate* delegate, int value);

    // --- guidance and generals --------------------------------------------
    void sendSaveGuideRequest();
    void sendTargetDataRequest();
    void sendTargetDataOpenRequest();
    void sendTargetSystemReceiveNetRequest(int taskID, int taskType);
    void sendModelTaskRequest(int tab);
    void sendTrainingRequest();
    void sendServantInfoRequest();
    void sendSaveCERequest();
    void sendCertInfoRequest(int children, int cert);

    // --- challenges -------------------------------------------------------
    void sendExpeditionRequest();
    void sendExpeditionRequestByNext();
    void sendExpeditionRequestByTag(int index);
    void sendGetTrailTowerRequestInfo();
    void sendYellowSkyRequest();
    void sendYellowSkyBossRequest();
    void sendActivityWarRequest(int next);
    void sendDefensiveBattleMapRequest(bool flag);
    void sendBossWarRequest();

    // --- against other players --------------------------------------------
    void sendCurPvpRequest();
    void sendCurPvpRequeByNext();
    void sendPvpRequest(int kind); // 0 the arena, 1 the glorious war
    void sendEnterPVPRequest();
    void sendUpdatePVPGameMainRequest();
    // To the cross-server war, which this request has brought, once a login; false without one.
    bool openInvitation();
    void sendAthleticsRequest();
    void sendPvpRepelRequest(std::string warid, int num);
    void sendBattleRecordsRequest();
    void sendCityBattlePrepareRequest();
    void sendCityRepelRequest(std::string warid);

    // --- the guild --------------------------------------------------------
    // showOnly: for the badge, opens no screen.
    void sendUnionRequest(bool showOnly, bool openBoss);
    void sendGuildBossRequest(EventDelegate* delegate);

    // A function that takes the token alone; its name is the tag.
    void sendDataWithGametoken(std::string function);
    void sendSwitchRequest(int) {}

    // --- replies ----------------------------------------------------------
    void onHttpRequestCompleted(Node*, void* response);
    void onHttpRequestNoLayerCompleted(Node*, void* response);
    void onHttpRequestSaveGuideRequest(Node*, void* response);
    void onHttpRequestTargetDataRequest(Node*, void* response);
    void onHttpRequestTargetDataOpenRequest(Node*, void* response);
    void onHttpTargetSystemReceiveRequestCompleted(Node*, void* response);
    void onHttpDianFengRequestCompleted(Node*, void* response);
    void onHttpRequestLuckyTurntableRequest(Node*, void* response);
    void onHttpRequestCustomGiftRequest(Node*, void* response);
    void onHttpRequestTimeLimitedContiRechargeRequest(Node*, void* response);
    void onHttpRequestTimeLimitedFundRequest(Node*, void* response);
    void onHttpRequestYellowSkyRequest(Node*, void* response);
    void onHttpRequestDailyAnswerRequest(Node*, void* response);
    void onHttpRequestFlipCardRequest(Node*, void* response);

private:
    using Handler = void (GetNetDateTool::*)(Node*, void* response);
    using Answer = void (GetNetDateTool::*)(const Json::Value& result);
    using Answers = std::map<std::string_view, Answer>; // by tag

    struct Request {
        const char* function;
        const char* tag;
        Handler handler = &GetNetDateTool::onHttpRequestCompleted;
    };

    GetNetDateTool() = default;
    void send(const Request& request, const NetForm& fields = NetForm::ofPlayer(), bool waits = true);
    // The player goes on meanwhile.
    void sendQuietly(const char* function, const char* tag);
    void answer(const Answers& answers, const std::string& tag, const Json::Value& result);

    // Null while the month event has no such game.
    static AcAnswerData* quiz();
    static AcFlipCardData* flipCards();

    template <class Screen, auto... Kind>
    void show(const Json::Value& result);
    void showMall(const Json::Value& result);
    void showWelfare(const Json::Value& result);
    void showActivities(const Json::Value& result);
    void showMonthEvent(const Json::Value& result);
    void loadMonthEvent(const Json::Value& result);
    void showTaskGuide(const Json::Value& result);
    void tellVipGift(const Json::Value& result);
    void showHangUp(const Json::Value& result);
    void showGuild(const Json::Value& result);
    void takeGuild(const Json::Value& result);
    void showGuildBoss(const Json::Value& result);
    void showDefensiveWar(const Json::Value& result);
    void showEventWars(const Json::Value& result);
    void showCrossServerWar(const Json::Value& result);
    void returnToPvp(const Json::Value& result);
    void returnToExpedition(const Json::Value& result);
    void showJourney(const Json::Value& result);
    void replayAthletics(const Json::Value& result);
    void replayCityWar(const Json::Value& result);
    void takeGeneralTask(const Json::Value& result);
    void takeLevelGift(const Json::Value& result);
    void takeCrossServerWar(const Json::Value& result);

    static GetNetDateTool* m_instance;

    Weak<EventDelegate> m_delegate;
    int m_mallTab = 4;
    bool m_showGuildBoss = false;
    int m_hangUpValue = 0;
    int m_nextLayer = 0;
    bool m_openFlag = false;
    bool opensLevelPack = false;
    Json::Value levelPack; // waits for the city; null without one
    int64_t levelPackEnd = 0;
    Json::Value invitation; // likewise
    int64_t invitationTime = 0;
    std::string invitedLogin; // its token
};
