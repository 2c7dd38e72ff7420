#pragma once

#include "net/NetData.h"

// The messages of the real-time rooms and of the battles fought in them: writes what the
// screens and the battle send, and opens what the relay's answers lead to. What others do
// arrives as events, which RoomEvents hears.
//
// The player waits for each answer that opens a screen. The wait ends with the answer or a
// refusal, when the line is lost, or after ten seconds; who sends a message raises none himself.
//
// Nothing in the game leads to the rooms' entrance, only the gallery. In such a battle the client decides nothing. A
// tap goes to the relay, and what comes back is a general's choices to be shown, or steps to be played by `Playback`.
// When they have been seen it says so, and the next turn begins. `controler.ledCamp` is for the referee of two players
// alone: whose generals the taps of the moment lead. After a broken line one message builds the battle anew, as it
// stands. RoomJourneyTest holds every turn on the screen against the referee.
class PVPDataManager {
public:
    enum Message {
        kRoomList = 1,
        kStartBattle = 3,
        kBattleClick = 4,
        kJoinRoom = 5,
        kLeaveRoom = 6,
        kGetReady = 7,
        kEditTeam = 12,
        kFindRoom = 13,
        kQuickJoin = 14,
        kCreateRoom = 15,
        kKickChallenger = 16,
        kLeaveBattle = 17,
        kAutoBattle = 18,
        kGetSettings = 19,
        kChangeSettings = 20,
        kObservers = 21,
        kPlayVideoEnd = 22,
    };

    static PVPDataManager* getInstance();

    // The plain messages need no data.
    void sendMessage(int id, NetData* data);
    // The answers to what was sent. funcname: a text.
    void onWebsocketCompleted(void* funcname, Json::Value messageData);
    void endWait();
    // Opens a lost channel again every few seconds, for as long as the screen lives.
    static void keepLine(Node* screen);

    // Clears all screens for the battle of a room.
    void startBattle(const Json::Value& start);
    // The battle goes on where it stands at the relay.
    void pvpReconnect(Json::Value messageData);

private:
    void beginWait(const std::string& funcname);
    void openAnswer(const std::string& funcname, const Json::Value& answer);

    std::string awaited; // the message whose answer will open a screen
};
