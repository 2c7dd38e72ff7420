// Placeholder
#pragma once

class EventDelegate;

// The ready-made requests. A reply opens the screen that it belongs to.
class GetNetDateTool {
public:
    static GetNetDateTool* getInstance() {
        static GetNetDateTool instance;
        return &instance;
    }

    void sendCurPvpRequest() {}
    void sendPvpRequest(int) {}
    void sendExpeditionRequestByTag(int) {}
    void sendDataWithGametoken(std::string) {}
    void SendDianFengShopNetRequest() {}
    void sendDayShopRequest() {}
    void sendGuildShopRequest() {}
    void sendShoppingMallRequest(int, EventDelegate*) {}
    void sendUnionRequest(bool, bool) {}
    void sendTargetDataOpenRequest() {}
    void sendYellowSkyRequest() {}
    void sendSaveGuideRequest() {}
    void sendTargetSystemReceiveNetRequest(int, int) {}
};
