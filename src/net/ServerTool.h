#pragma once

#include "net/ServerElem.h"

class EventDelegate;

// The servers and the login: where each server stands and how calls to it are signed,
// which one the player is on, what he proves himself with there, and what its clock
// says. Also asks the account server for the notice before the login.
class ServerTool : public Ref {
public:
    static ServerTool* getInstance();

    // The server table: credentials and channel addresses.
    void initData(const Json::Value& table);

    // --- who plays where --------------------------------------------------
    // The account server until a list has come.
    int getCurServer() const { return curServer; }
    void setCurServer(int id) { curServer = id; }
    // Only a server that is listed.
    void setInitCurServer(int id);
    int getOriginServerID() const { return originServerID; }
    void setOriginServerID(int id) { originServerID = id; }
    std::string getObjID() const { return objID; }
    void setObjID(std::string id) { objID = std::move(id); }
    std::string getMarkCode() const { return markCode; }
    void setMarkCode(std::string code) { markCode = std::move(code); }
    std::string getGameToken() const { return gameToken; }
    void setGameToken(std::string token) { gameToken = std::move(token); }
    std::string getCurCode() const { return curCode; }
    void setCurCode(std::string code) { curCode = std::move(code); }
    int getSignStatu() const { return signStatu; }
    void setSignStatu(int state) { signStatu = state; }
    bool isNewRole() const { return newRole; } // made at this login
    int getUploadAuthority() const { return uploadAuthority; }
    void setUploadAuthority(int permission) { uploadAuthority = permission; }
    int getHuaweiBudanServer() const { return huaweiBudanServer; }
    void setHuaweiBudanServer(int id) { huaweiBudanServer = id; }
    long getServerTime() const { return std::time(nullptr) + m_serverTimeOffset; }

    // --- names across servers ---------------------------------------------
    std::string getClientId() const { return getTheServerChatName(curCode.c_str()); }
    std::string getTheServerChatName(const char* name) const;
    std::string netClientId2PlayerCode(std::string clientId) const;
    // Cuts the server off the number; true when it is the player's own or none.
    bool huaweiTradeIsInCurrentServer(std::string& tradeNo) const;

    // --- one server -------------------------------------------------------
    std::string getId(int serverId) const;
    std::string getKey(int serverId) const;
    std::string getUrl(int serverId) const; // of its message channel
    std::string getServerNameById(int id) const;
    int getServerStateById(int id) const;
    // What the account server knows this build's channel by.
    std::string getServerKeyName() const;

    // --- the list of the login --------------------------------------------
    void loadServerData(Json::Value areaList);
    std::map<int, ServerElem*> getServerList(); // in the order of showing
    void clearServerList() { m_serverList.clear(); }

    // Fills the game from the record of the login. isNewRole: it was just made.
    void loadPlayerInitData(Json::Value record, bool isNewRole);
    // Replaces what a new day changes of it. False while the poll names the day that the game knows.
    bool loadNewDay(const Json::Value& poll);
    // True from a midnight on of which no poll has told yet: the server counts anew already.
    bool isDayOver() const { return getServerTime() >= dayEnd; }
    // Called then, before one of the day's counts is booked on.
    void beginDay();

    // --- requests ---------------------------------------------------------
    // The delegate hears connectingCallBack(0) once the notice has come.
    void SendNoticInitData(EventDelegate* delegate);
    void SendServerInitData(EventDelegate* delegate) { SendNoticInitData(delegate); }
    void SendPlayerIdffaa();
    void SendHuaWeiUserPhoneId();
    void sendConsumeShopList();
    void onHttpRequestCompleted(Node*, void* response);
    void loadServerInitData(Json::Value result);
    void loadConsumeShopListData(Json::Value result);
    // By place: 0 goods id, 1 price, 2 type.
    std::map<int, std::map<int, int>> getConsumeShopList() const { return m_consumeShopList; }

private:
    ServerTool();
    void loadClock(const Json::Value& record);
    void loadCounts(const Json::Value& record);
    void loadBalances(const Json::Value& record);
    void loadFirstRecharge(const Json::Value& detail);
    void reportRole(const Json::Value& record) const;
    void showClosedNotice(const std::string& reason) const;

    int curServer;
    int originServerID;
    std::string objID;
    std::string markCode;
    std::string gameToken;
    std::string curCode;
    int signStatu = 0;
    bool newRole = false;
    int uploadAuthority = 0;
    int huaweiBudanServer = 0;
    std::string loginSymbol; // of the phone's account service; nothing here names one
    Weak<EventDelegate> m_delegate;
    int m_serverTimeOffset = 0;                                    // seconds that the server's clock is ahead
    int64_t day = 0;                                               // of the record, as the server numbers it
    int64_t dayEnd = 0;                                            // by the server's clock
    std::map<int, std::map<std::string, std::string>> m_appKeyMap; // application id to key
    std::map<int, std::string> m_urlMap;
    std::map<int, ServerElem> m_serverList;
    std::map<int, std::map<int, int>> m_consumeShopList;
};
