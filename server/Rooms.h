// The real-time rooms: who sits in them, what each of them is told, and their battles. They live in memory,
// one server a thread. RoomFunctions.cpp has what players do, RoomRivals.cpp what time and the rivals do. An answer
// goes to whoever asked; what the others have to hear goes out by `tellInRoom` and `tellVisitors`. Rivals come only
// while somebody has the list of rooms open.
#pragma once

#include "server/RoomBattle.h"
#include "server/ServerFunctions.h"

class Cloud;

// Once a second of the server's clock.
void passRooms(Cloud& cloud, long now);
// A player has a line again, and may have missed anything. His battle goes on where it stands; else he hears what
// has become of it and of the room that he sat in, or that there is none.
void returnToRoom(const std::string& playerCode, const std::string& server, long now);

struct RoomSeat {
    std::string code, name;
    std::vector<int> team;
    long seenAt = 0;

    bool isTaken() const { return !code.empty(); }
    bool isRivals() const;
};

struct Room {
    enum Role { kChallenger = 0, kOwner = 1, kObserver = 2 }; // as rooms and battles tell them

    std::string server, id, title, password;
    int score = -1, warId = -1;
    int observerLimit = -1; // none
    RoomSeat owner, challenger;
    std::vector<RoomSeat> observers;
    std::vector<std::string> arriving; // who sees the battle from the next second on
    bool isReady = false;              // the challenger
    bool isShow = false;               // two rivals fight here, to be watched
    long changedAt = 0;                // when somebody last came, went or got ready: rivals take their time
    std::unique_ptr<RoomBattle> battle;

    std::vector<RoomSeat*> seats();
    Role roleOf(const std::string& code) const;
    bool isFighting() const { return battle && battle->hasBegun(); }
};

struct Rooms {
    struct Visitor {
        std::string server;
        long seenAt = 0;
    };
    struct Message {
        std::string funcname;
        Json::Value data;
    };

    std::list<Room> all;
    std::map<std::string, Visitor> visitors; // by code: whoever may have the list open
    // What ended each player's last battle, or his stay in a room, until he asks for the list or enters another.
    std::map<std::string, Message> endings;
    // Given up before their referees had started, for whom the server would wait if it dropped them.
    std::vector<std::unique_ptr<RoomBattle>> startingInVain;
    long now = 0;
};
Rooms& rooms();
// Where somebody is, in whatever role; null for nowhere.
Room* roomOf(const std::string& code);
Room* findRoom(const std::string& server, const std::string& id);

// --- what is told of a room -------------------------------------------------------

Json::Value describeEntry(const Room& room);
Json::Value describeAll(const std::string& server, const Room* first = nullptr);
Json::Value describeTeam(const RoomSeat& seat);
Json::Value describeInside(const Room& room);
Json::Value describeFor(const Room& room, const std::string& code);
void tellInRoom(Room& room, const std::string& funcname, const Json::Value& message, const std::string& except = "");
// To all who have the list open.
void tellVisitors(const Room& room, const char* funcname, const Json::Value& message);
void tellChange(const Room& room);
void tellTeam(Room& room, const RoomSeat& seat);
void tellReady(Room& room);
// That a battle or his stay in a room is over, which he also hears when he comes back.
void tellEnding(const RoomSeat& seat, const char* funcname, const Json::Value& message);

// --- coming, going, fighting --------------------------------------------------------

// Some wait for whoever comes, and two of them fight; unless they are there already.
void openRivalsRooms(World& world, const Json::Value& visitor);
RoomSeat seatOf(const Json::Value& player);
Room& openRoom(const std::string& server, RoomSeat owner, const std::string& title);
void sitDown(Room& room, RoomSeat challenger);
void freeSeat(Room& room);
// Its owner's leaving ends the room; a fighter's loses his battle.
void leaveRoom(Room& room, const std::string& code);
void leaveBattle(Room& room, const std::string& code);
// False, and nobody fights, when too many do already. They are in it once the referee has opened it.
bool beginBattle(Room& room, World& world, const ServerOptions& options);
void passBattle(Room& room);
// Tells how it has ended, when it has.
void settleBattle(Room& room);
// Before anybody is in it.
void giveUpBattle(Room& room);
