#pragma once

#include "net/NetPromptElem.h"
#include "net/SystemNoticElem.h"

// The notice that the day has changed in China while the game was open, and on Mondays the week. The new counts are
// there by then. Screens hear it through ui/kit/NewDay.h.
inline constexpr const char* kNewDay = "NEW_DAY";

class EventDelegate;
class NetPromptLayer;

// Asks the server once a minute what is new for the player, and spreads the answer: red
// points, the stock on the main page, achievements, mail, the city war, and the prompts
// and notices of the banner, which it feeds. It runs from the player's entering the game
// to his leaving, and lives in the scene with its banner.
class NetPromptTool : public Node {
public:
    static NetPromptTool* getInstance();
    ~NetPromptTool() override;
    bool init() override;

    // --- the poll ---------------------------------------------------------
    void startGetTimes(); // the player enters the game
    void StartGetNetPrompt();
    void StopGetNetPrompt();
    void StartSendNetData(float);
    void onHttpRequestCompleted(Node*, void* response);
    // One more, for a screen that shows what the last may not have known yet. It hears `done`
    // after the reply, if it still lives. Nothing happens while the poll is stopped.
    void pollNow(Ref* screen, std::function<void()> done);

    // Tells which cities the player has lost since the last time; false without any.
    bool showCityAttack();

    // --- the stock, and who shows it --------------------------------------
    void setStockNum(int value);
    int getStockNum() const { return m_iStockNum; }
    // They hear updateMoneyShow().
    void setStockElem(EventDelegate* listener);
    void removeStockElem(EventDelegate* listener);

    // --- the player's own deeds -------------------------------------------
    // Types 1 item raised, 2 general risen in quality, 3 general won, 4 item gained,
    // 5 story map opened; the id is the item's, general's or map's.
    void AddNetPrompt(int type, int id, int value);
    void SendFirstHangUpRequest();
    void onHttpHangUpRequestCompleted(Node*, void* response);

private:
    void showStopMessage(const Json::Value& result);

    void LoadPromptTxt(const Json::Value& result);
    void LoadRedPointShow(const Json::Value& result);
    void LoadPromptNoticesTxt(const Json::Value& result);
    void loadNotices(const Json::Value& notices);
    void takeCityAttack(const Json::Value& cities);
    void LoadCityBattleOutPut(const Json::Value& result);
    void LaodSystemNotics(const Json::Value& result);

    // --- the banner's prompts, one every few seconds ----------------------
    void addPrompt(NetPromptElem prompt) { prompts.push_back(std::move(prompt)); }
    void StartLoopPromptList();
    void UpdataOrdinaryTxt(float);
    void StopUpdataOrdinaryTxt();
    void clearAllPromptList();

    static inline NetPromptTool* m_instance = nullptr;

    int m_iStockNum = 0;
    std::set<int> attackedCities; // until the player is in the city and told of them
    std::vector<Weak<EventDelegate>> m_stockElemList;
    RefPtr<NetPromptLayer> m_pPromptLayer;
    Weak<Node> stopDialog;
    int m_iPromptIndex = -1; // the next prompt to show; -1 while none are shown
    std::vector<NetPromptElem> prompts;
    std::map<int, int> m_noticeIndexMap;           // those in the last reply
    std::map<int, SystemNoticElem> m_sysNoticeMap; // by id; all that ever came
};
