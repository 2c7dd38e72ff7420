#include "server/Rooms.h"

#include <random>

#include "battle/flow/BattleControler.h"
#include "model/JsonFields.h"
#include "server/LineUps.h"
#include "server/Relay.h"
#include "server/SamplePlayers.h"

namespace {

constexpr int kRoomWar = 50000;
constexpr int kEvent = 2, kPrompt = 999; // how the client's channel takes a message
constexpr int kMostBattles = 4;          // each has a process

std::string newId(const std::string& server) {
    static thread_local std::mt19937 dice{std::random_device{}()};
    std::string id;
    do id = std::to_string(std::uniform_int_distribution(100000, 999999)(dice));
    while (findRoom(server, id));
    return id;
}

void closeRoom(Room& room) {
    for (const RoomSeat* seat : room.seats())
        if (seat != &room.owner) tellEnding(*seat, "masterLeftPVPRoom", describeInside(room));
    Json::Value left;
    left["id"] = room.id;
    tellVisitors(room, "leftPVPRoom", left);
    rooms().all.remove_if([&room](const Room& each) { return &each == &room; });
}

Json::Value describeReady(const Room& room) {
    Json::Value message;
    message["result"] = room.isReady;
    return message;
}

// Whoever has challenged or watched is back among the rooms. Without a winner the battle is given up.
void endBattle(Room& room, const char* funcname, std::optional<bool> firstHasWon) {
    for (const RoomSeat* seat : room.seats()) {
        const bool isOfFirst = room.roleOf(seat->code) != Room::kChallenger;
        Json::Value message;
        message["data"]["battle_state"] = firstHasWon ? BattleControler::kFreeCommand : BattleControler::kAbandoned;
        if (firstHasWon) message["data"]["status"] = isOfFirst == *firstHasWon ? 1 : 0;
        tellEnding(*seat, funcname, message);
    }
    room.battle.reset();
    room.observers.clear();
    freeSeat(room);
    tellChange(room);
}

} // namespace

bool RoomSeat::isRivals() const { return isRival(code); }

// --- who is where -----------------------------------------------------------------

Rooms& rooms() {
    static thread_local Rooms ofThisServer;
    return ofThisServer;
}

std::vector<RoomSeat*> Room::seats() {
    std::vector<RoomSeat*> taken{&owner};
    if (challenger.isTaken()) taken.push_back(&challenger);
    for (RoomSeat& observer : observers) taken.push_back(&observer);
    return taken;
}

Room::Role Room::roleOf(const std::string& code) const {
    return code == owner.code ? kOwner : code == challenger.code ? kChallenger : kObserver;
}

Room* roomOf(const std::string& code) {
    const auto isHis = [&](const RoomSeat* seat) { return seat->code == code; };
    const auto room =
        std::ranges::find_if(rooms().all, [&](Room& each) { return std::ranges::any_of(each.seats(), isHis); });
    return room == rooms().all.end() ? nullptr : &*room;
}

Room* findRoom(const std::string& server, const std::string& id) {
    const auto room =
        std::ranges::find_if(rooms().all, [&](const Room& each) { return each.server == server && each.id == id; });
    return room == rooms().all.end() ? nullptr : &*room;
}

// --- what is told of a room -------------------------------------------------------

// Others only see that there is a password.
Json::Value describeEntry(const Room& room) {
    Json::Value entry;
    entry["id"] = room.id;
    entry["name"] = room.owner.name;
    entry["password"] = room.password.empty() ? "" : "*";
    entry["roomName"] = room.title;
    entry["score"] = room.score;
    entry["warID"] = room.warId;
    entry["observerSum"] = room.observerLimit;
    entry["curObserverSum"] = room.observers.size();
    entry["sum"] = room.observers.size() + (room.challenger.isTaken() ? 2 : 1);
    entry["state"] = room.battle != nullptr;
    return entry;
}

Json::Value describeAll(const std::string& server, const Room* first) {
    Json::Value all;
    all["allRoom"] = Json::arrayValue;
    if (first) all["allRoom"].append(describeEntry(*first));
    for (const Room& room : rooms().all)
        if (room.server == server && &room != first) all["allRoom"].append(describeEntry(room));
    return all;
}

Json::Value describeTeam(const RoomSeat& seat) {
    Json::Value team;
    team["0"] = teamArray(seat.team);
    return team;
}

Json::Value describeInside(const Room& room) {
    Json::Value inside;
    inside["id"] = room.id;
    inside["name"] = room.owner.name;
    inside["heroArr"] = describeTeam(room.owner);
    inside["defenderHeroArr"] = describeTeam(room.challenger);
    inside["defenderStart"] = room.isReady;
    if (room.challenger.isTaken()) inside["defenderName"] = room.challenger.name;
    return inside;
}

Json::Value describeFor(const Room& room, const std::string& code) {
    Json::Value inside = describeInside(room);
    inside["type"] = inside["status"] = room.roleOf(code);
    return inside;
}

void tellInRoom(Room& room, const std::string& funcname, const Json::Value& message, const std::string& except) {
    for (const RoomSeat* seat : room.seats())
        if (seat->code != except) tellPlayer(seat->code, funcname, kEvent, message);
}

void tellVisitors(const Room& room, const char* funcname, const Json::Value& message) {
    for (const auto& [code, visitor] : rooms().visitors)
        if (visitor.server == room.server) tellPlayer(code, funcname, kEvent, message);
}

void tellChange(const Room& room) { tellVisitors(room, "updatePVPRoom", describeEntry(room)); }

void tellTeam(Room& room, const RoomSeat& seat) {
    Json::Value message;
    message["key"] = room.roleOf(seat.code);
    message["heroArr"] = describeTeam(seat);
    tellInRoom(room, "mdEditPVPHeros", message, seat.code);
}

void tellReady(Room& room) { tellInRoom(room, "defenderPlanBattle", describeReady(room), room.challenger.code); }

void tellEnding(const RoomSeat& seat, const char* funcname, const Json::Value& message) {
    if (seat.isRivals()) return;
    tellPlayer(seat.code, funcname, kEvent, message);
    rooms().endings[seat.code] = {funcname, message};
}

// --- coming and going -------------------------------------------------------------

RoomSeat seatOf(const Json::Value& player) {
    return {jsonText(player, "code"), jsonText(player, "nickname"), strongestGenerals(player, LineUp::kPlaces),
            rooms().now};
}

Room& openRoom(const std::string& server, RoomSeat owner, const std::string& title) {
    const std::string id = newId(server);
    Room& room = rooms().all.emplace_back();
    room.server = server;
    room.id = id;
    room.title = title;
    room.owner = std::move(owner);
    room.changedAt = rooms().now;
    return room;
}

void sitDown(Room& room, RoomSeat challenger) {
    room.challenger = std::move(challenger);
    room.isReady = false;
    room.changedAt = rooms().now;
    tellInRoom(room, "defenerJoinPVPRoom", describeInside(room), room.challenger.code);
    tellChange(room);
}

void freeSeat(Room& room) {
    room.challenger = {};
    room.isReady = false;
    room.changedAt = rooms().now;
}

void leaveRoom(Room& room, const std::string& code) {
    const Room::Role role = room.roleOf(code);
    if (role != Room::kObserver && !room.isFighting()) giveUpBattle(room);
    if (role == Room::kOwner) {
        if (room.battle) leaveBattle(room, code);
        return closeRoom(room);
    }
    if (role == Room::kChallenger) {
        if (room.battle) return leaveBattle(room, code);
        freeSeat(room);
        tellInRoom(room, "defenerLeftPVPRoom", describeInside(room));
    } else {
        const auto seat = std::ranges::find(room.observers, code, &RoomSeat::code);
        Json::Value left;
        left["name"] = seat->name;
        room.observers.erase(seat);
        tellInRoom(room, "observerLeftPVPRoom", left);
    }
    tellChange(room);
}

// --- battles ----------------------------------------------------------------------

bool beginBattle(Room& room, World& world, const ServerOptions& options) {
    const auto fighting = std::ranges::count_if(rooms().all, [](const Room& each) { return each.battle != nullptr; }) +
                          std::ssize(rooms().startingInVain);
    const Json::Value* owner = world.findPlayer(room.owner.code);
    const Json::Value* challenger = world.findPlayer(room.challenger.code);
    if (fighting >= kMostBattles || !owner || !challenger) return false;
    constexpr int kNoFormation = 0;
    Json::Value sides;
    describeBattle(describeSide(*owner, {room.owner.team, kNoFormation}, ""),
                   describeSide(*challenger, {room.challenger.team, kNoFormation}, ""), sides);
    sides["warID"] = kRoomWar;
    room.battle = std::make_unique<RoomBattle>(
        options.referee->getSettings(), sides,
        std::array{RoomBattle::Leader{room.owner.code, room.owner.isRivals()},
                   RoomBattle::Leader{room.challenger.code, room.challenger.isRivals()}},
        [&room](const std::string& funcname, const Json::Value& message) { tellInRoom(room, funcname, message); });
    room.battle->begin();
    return true;
}

void passBattle(Room& room) {
    const bool wasFighting = room.isFighting();
    room.battle->pass(rooms().now);
    if (wasFighting) return settleBattle(room);
    if (room.battle->isOver()) { // before it has begun
        room.battle.reset();
        Json::Value failure;
        failure["result"] = "战斗未能进行，请稍后再试。";
        return tellPlayer(room.owner.code, "startPvpBattle", kPrompt, failure);
    }
    if (!room.isFighting()) return;
    for (const RoomSeat* seat : room.seats())
        tellPlayer(seat->code, "startPvpBattle", kEvent, room.battle->describeStart(room.roleOf(seat->code)));
    tellChange(room);
}

void settleBattle(Room& room) {
    if (room.battle && room.battle->isOver()) endBattle(room, "pvpWarSuccess", room.battle->firstHasWon());
}

void giveUpBattle(Room& room) {
    if (room.battle && room.battle->isStarting()) rooms().startingInVain.push_back(std::move(room.battle));
    room.battle.reset();
}

void leaveBattle(Room& room, const std::string& code) {
    const Room::Role role = room.roleOf(code);
    if (role != Room::kObserver) return endBattle(room, "leavePVPBattle", role == Room::kChallenger);
    std::erase_if(room.observers, [&](const RoomSeat& seat) { return seat.code == code; });
    tellChange(room);
}

void returnToRoom(const std::string& playerCode, const std::string& server, long now) {
    const auto tell = [&](const char* funcname, const Json::Value& message) {
        tellPlayer(playerCode, funcname, kEvent, message);
    };
    Room* room = roomOf(playerCode);
    if (room && room->isFighting()) {
        tell("pvpReconnect", room->battle->describeNow(playerCode, room->roleOf(playerCode), now));
        if (const Json::Value choice = room->battle->describeChoice(); !choice.isNull()) tell("battleClick", choice);
        return;
    }
    // What he does not wait for is heard by none of his screens.
    if (const auto last = rooms().endings.find(playerCode); last != rooms().endings.end()) {
        tell(last->second.funcname.c_str(), last->second.data);
    } else if (!room) {
        // His game may still show a battle that ended with a restart of the server, or that he watches no more.
        Json::Value abandoned;
        abandoned["data"]["battle_state"] = BattleControler::kAbandoned;
        tell("pvpWarSuccess", abandoned);
    }
    if (!room) tell("masterLeftPVPRoom", Json::objectValue); // or the room, whose battle he may have missed
    rooms().visitors.try_emplace(playerCode, Rooms::Visitor{server, now}); // for a list that he has left open
    tell("findPVPRoom", describeAll(server));
    if (!room) return;
    tell("defenerJoinPVPRoom", describeInside(*room));
    if (room->isReady) tell("defenderPlanBattle", describeReady(*room));
}
