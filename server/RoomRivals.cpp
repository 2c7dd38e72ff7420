// What happens in the real-time rooms by itself: turns run out, whoever has gone loses his place, and the
// rivals come, get ready and fight, as long as somebody is there to see it.
#include <random>

#include "model/JsonFields.h"
#include "server/Cloud.h"
#include "server/Relay.h"
#include "server/Rooms.h"
#include "server/SamplePlayers.h"

namespace {

constexpr long kAbsence = 60; // seconds without a line that cost a place
constexpr long kArrival = 12, kNextStep = 3;
constexpr const char* kTitles[] = {"以武会友", "来者不拒", "点到为止"};
constexpr const char* kShowTitle = "巅峰对决";

size_t roll(size_t sides) {
    static thread_local std::mt19937 dice{std::random_device{}()};
    return std::uniform_int_distribution<size_t>(0, sides - 1)(dice);
}

// One of those who are in no room, and whose lords are nearest to that level.
const Json::Value* freeRival(World& world, int level) {
    constexpr size_t kChoice = 4;
    std::multimap<int, const Json::Value*> byDistance;
    for (const Json::Value* player : world.players())
        if (const std::string code = jsonText(*player, "code"); isRival(code) && !roomOf(code))
            byDistance.emplace(std::abs(jsonInt(*player, "LV") - level), player);
    if (byDistance.empty()) return nullptr;
    return std::next(byDistance.begin(), static_cast<long>(roll(std::min(kChoice, byDistance.size()))))->second;
}

int levelOf(World& world, const std::string& code) {
    const Json::Value* player = world.findPlayer(code);
    return player ? jsonInt(*player, "LV") : 1;
}

void dropAbsent(Room& room) {
    std::vector<std::string> absent;
    for (RoomSeat* seat : room.seats()) {
        const bool wasSetBack = seat->seenAt > rooms().now; // the clock
        if (wasSetBack || seat->isRivals() || isOnChannel(seat->code)) seat->seenAt = rooms().now;
        if (rooms().now - seat->seenAt >= kAbsence) absent.push_back(seat->code);
    }
    const std::string id = room.id, server = room.server;
    for (const std::string& code : absent) {
        Room* left = findRoom(server, id);
        if (!left || roomOf(code) != left) continue;
        const bool isChallenger = left->roleOf(code) == Room::kChallenger;
        leaveRoom(*left, code);
        if (isChallenger) // unless his battle has ended
            rooms().endings.try_emplace(code, Rooms::Message{"kickDefenderPVPRoom", Json::objectValue});
    }
}

void letArrive(Room& room) {
    for (const std::string& code : std::exchange(room.arriving, {})) returnToRoom(code, room.server, rooms().now);
}

// A rival takes a free seat, picks his team and gets ready; one who owns a room begins the battle then.
void letRivalsAct(Room& room, Cloud& cloud) {
    room.changedAt = std::min(room.changedAt, rooms().now);
    const long since = rooms().now - room.changedAt;
    const bool isRivalsTurn = room.challenger.isTaken()
                                  ? room.challenger.isRivals() && !room.isReady
                                  : (room.isShow || !room.owner.isRivals()) && room.password.empty();
    if (!isRivalsTurn && !(room.owner.isRivals() && room.isReady)) return;
    if (since < (room.challenger.isTaken() ? kNextStep : kArrival)) return;
    World world = cloud.openWorld(room.server);
    if (!room.challenger.isTaken()) {
        const Json::Value* rival = freeRival(world, levelOf(world, room.owner.code));
        if (!rival) return;
        RoomSeat seat = seatOf(*rival);
        seat.team.clear();
        return sitDown(room, seat);
    }
    room.changedAt = rooms().now;
    if (room.isReady) {
        beginBattle(room, world, cloud.getOptions());
    } else if (room.challenger.team.empty()) {
        room.challenger = seatOf(*world.findPlayer(room.challenger.code));
        tellTeam(room, room.challenger);
    } else {
        room.isReady = true;
        tellReady(room);
    }
}

void passRoom(Room& room, Cloud& cloud) {
    letArrive(room);
    if (!room.battle) return letRivalsAct(room, cloud);
    passBattle(room);
}

void dropAbsentVisitors() {
    for (auto& [code, visitor] : rooms().visitors)
        if (visitor.seenAt > rooms().now || isOnChannel(code)) visitor.seenAt = rooms().now;
    std::erase_if(rooms().visitors, [](const auto& entry) { return rooms().now - entry.second.seenAt >= kAbsence; });
}

bool endsWithoutVisitors(Room& room) {
    if (!std::ranges::all_of(room.seats(), [](const RoomSeat* seat) { return seat->isRivals(); })) return false;
    giveUpBattle(room);
    return true;
}

} // namespace

void openRivalsRooms(World& world, const Json::Value& visitor) {
    const std::string& server = world.serverId();
    const auto isRivalsOwn = [&](const Room& room) { return room.server == server && room.owner.isRivals(); };
    if (std::ranges::any_of(rooms().all, isRivalsOwn)) return;
    const auto open = [&](const char* title, int level) -> Room* {
        const Json::Value* rival = freeRival(world, level);
        return rival ? &openRoom(server, seatOf(*rival), title) : nullptr;
    };
    for (const char* title : kTitles) open(title, jsonInt(visitor, "LV"));
    if (Room* show = open(kShowTitle, jsonInt(visitor, "LV"))) {
        show->isShow = true;
        show->changedAt = rooms().now - kArrival;
    }
}

void passRooms(Cloud& cloud, long now) {
    rooms().now = now;
    std::erase_if(rooms().startingInVain, [](const auto& battle) { return !battle->isStarting(); });
    dropAbsentVisitors();
    if (rooms().visitors.empty()) rooms().all.remove_if(endsWithoutVisitors);
    std::vector<std::pair<std::string, std::string>> ids;
    for (const Room& room : rooms().all) ids.emplace_back(room.server, room.id);
    for (const auto& [server, id] : ids) {
        if (Room* room = findRoom(server, id)) dropAbsent(*room);
        if (Room* room = findRoom(server, id)) passRoom(*room, cloud);
    }
}
