#pragma once

#include "net/RoomEvents.h"

class PictureButton;

// One real-time room: the teams of its owner and of his challenger, who get ready here, while
// others watch. What the player does goes to the relay, and all that others do comes from there.
class PVPRoomLayer : public YxLayer {
public:
    static PVPRoomLayer* create(const Json::Value& room) { return createRef<PVPRoomLayer>(room); }
    const char* className() const override { return "PVPRoomLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& room);

    using YxLayer::updateRTDate;
    void updateRTDate(std::map<int, int> team) override; // the roster's choice: place to hero id

private:
    enum Side { kChallenger = 0, kOwner = 1, kSides };
    static constexpr int kPlaces = 5;

    struct Team {
        Label* name = nullptr;
        Node* readyMark = nullptr;
        PictureButton* edit = nullptr;
        std::array<Node*, kPlaces> places{};
        std::map<int, int> heroIds;
    };

    static Side sideOf(const Json::Value& message, const char* member) {
        return jsonInt(message, member) == kOwner ? kOwner : kChallenger;
    }
    void initTeamShow();
    void addTeam(Node* panel, int side);
    void addCommands(Node* panel);
    void onEvent(const std::string& name, const Json::Value& message);
    void showRoom(const Json::Value& room);
    void showReady(bool isReady);
    void showTeam(int side, const Json::Value& heroArr);
    void editTeam();
    void getReady();
    void askToLeave();
    void askToKick();
    void close(const std::string& reason);
    void sendRoom(int messageId);
    bool leads(int side) const { return !isWatching && localSide == side; }

    bool isWatching = false;
    int localSide = kChallenger; // who watches is on neither
    std::string roomId;
    std::array<Team, kSides> teams;
    PictureButton *readyButton = nullptr, *kickButton = nullptr;
    RoomEvents events{{"defenderPlanBattle", "defenerJoinPVPRoom", "masterLeftPVPRoom", "defenerLeftPVPRoom",
                       "editPVPHeros", "mdEditPVPHeros", "kickDefenderPVPRoom", "observerLeftPVPRoom"},
                      [this](const std::string& name, const Json::Value& message) { onEvent(name, message); }};
};
