// What players do among the real-time rooms. A function answers where its caller's client reads the answer;
// everything else he hears like the others in the room.
#include <regex>

#include "engine/Encoding.h"
#include "model/JsonFields.h"
#include "server/LineUps.h"
#include "server/Relay.h"
#include "server/Roles.h"
#include "server/Rooms.h"
#include "server/SamplePlayers.h"

namespace {

constexpr int kEvent = 2;
constexpr size_t kMostRooms = 200;
constexpr size_t kLongestTitle = 6;
constexpr int kMostObservers = 5;

std::string codeOf(const ServerCall& call) { return jsonText(call.player, "code"); }

// The caller's room, if he has that part in it and nobody fights there.
Room* quietRoom(ServerCall& call, Room::Role role) {
    // One null stands for no room, another part in it, and a running battle, so callers need a
    // single check.
    Room* room = roomOf(codeOf(call));
    return room && !room->battle && room->roleOf(codeOf(call)) == role ? room : nullptr;
}

Json::Value refuseUntimely(ServerCall& call) { return call.refuse("现在不能这样做。"); }

// He can't sit in two rooms. False while he fights.
bool leavesOthers(ServerCall& call) {
    // A running battle is looked for before anything is changed, so a refused call leaves him
    // where he was.
    Room* room = roomOf(codeOf(call));
    if (room && room->battle) return false;
    if (room) leaveRoom(*room, codeOf(call));
    rooms().endings.erase(codeOf(call));
    return true;
}

// --- the list ---------------------------------------------------------------------

const ServesFunction list("getPVPBattleRoomData", [](ServerCall& call) {
    rooms().now = call.now;
    rooms().visitors[codeOf(call)] = {call.world.serverId(), call.now};
    rooms().endings.erase(codeOf(call));
    // Comes before the list is described, so that rooms opened here can appear in it.
    openRivalsRooms(call.world, call.player);
    Json::Value result = describeAll(call.world.serverId());
    Room* own = roomOf(codeOf(call));
    // In a battle he is only noted as arriving; a room without one is described in the answer
    // itself.
    if (own && own->battle)
        own->arriving.push_back(codeOf(call));
    else if (own)
        result["ownRoom"] = describeFor(*own, codeOf(call));
    return result;
});

// The others stay in the list, below it.
const ServesFunction find("findPVPRoom", [](ServerCall& call) {
    const Room* room = findRoom(call.world.serverId(), jsonText(call.fields, "roomID"));
    if (!room) return call.refuse("没有找到该房间。");
    // The list reaches him as an event, and the answer stays empty.
    tellPlayer(codeOf(call), "findPVPRoom", kEvent, describeAll(call.world.serverId(), room));
    return Json::Value();
});

// --- a room of one's own ----------------------------------------------------------

// Refuses the call when something is wrong.
bool takeSettings(ServerCall& call, Room& room) {
    // Empty means no password; otherwise exactly six characters, so abc12 is refused and abc123
    // passes.
    static const std::regex wholePassword("([a-zA-Z0-9]{6})?");
    const std::string title = jsonText(call.fields, "roomName"), password = jsonText(call.fields, "password");
    const int observers = jsonInt(call.fields, "observerSum", -1);
    // Length is counted in characters here, but isProperName() counts bytes. Six Chinese
    // characters take 18 bytes in UTF-8, so the title's own size is given there as the longest
    // allowed.
    if (const size_t letters = engine::decodeUtf8(title).size(); letters < 1 || letters > kLongestTitle)
        call.refuse("房间名须为一至六个字。");
    else if (!isProperName(title, 1, title.size()))
        call.refuse("房间名不合规范。");
    else if (!std::regex_match(password, wholePassword))
        call.refuse("房间密码须为六位字母或数字。");
    else if (observers < -1 || observers > kMostObservers)
        call.refuse("观战人数有误。");
    // Nothing is written to the room before this point, so refused settings leave an existing room
    // as it was.
    if (call.refusalCode != 0) return false;
    room.title = title;
    room.password = password;
    room.score = jsonInt(call.fields, "score", -1);
    room.warId = jsonInt(call.fields, "warID", -1);
    // -1, also taken when the field is absent, sets no limit; 0 lets nobody watch.
    room.observerLimit = observers;
    return true;
}

const ServesFunction define("definePVPRoom", [](ServerCall& call) {
    // Tried on a scratch room first: a wrong title or password must not cost him the room he sits
    // in, nor open a new one.
    Room settings;
    if (!takeSettings(call, settings)) return Json::Value();
    // The limit counts the rooms of all servers together. It is tested before leavesOthers(), so
    // that he keeps his old room when there is no space for another.
    if (rooms().all.size() >= kMostRooms || !leavesOthers(call)) return refuseUntimely(call);
    rooms().now = call.now;
    Room& room = openRoom(call.world.serverId(), seatOf(call.player), "");
    // The same fields have just passed, so this time they are only written into the real room.
    takeSettings(call, room);
    tellVisitors(room, "createPVPRoom", describeEntry(room));
    return describeFor(room, codeOf(call));
});

const ServesFunction settings("getRoomInfo", [](ServerCall& call) {
    const Room* room = roomOf(codeOf(call));
    if (!room) return refuseUntimely(call);
    const bool isOwner = room->roleOf(codeOf(call)) == Room::kOwner;
    Json::Value result = describeEntry(*room);
    result["status"] = isOwner ? 1 : 0;
    // The entry goes to anyone inside; the password is added for the owner alone.
    if (isOwner) result["password"] = room->password;
    return result;
});

const ServesFunction changeSettings("setRoomInfo", [](ServerCall& call) {
    Room* room = quietRoom(call, Room::kOwner);
    if (!room) return refuseUntimely(call);
    // On a refusal nothing has changed, so nobody is told; the reason is already in the call.
    if (takeSettings(call, *room)) tellChange(*room);
    return Json::Value();
});

// --- sitting down and leaving -----------------------------------------------------

Json::Value watch(ServerCall& call, Room& room) {
    // Tested before he leaves his other room, which he would otherwise lose for nothing. With a
    // limit of 5, the sixth is turned away.
    if (room.observerLimit >= 0 && std::ssize(room.observers) >= room.observerLimit)
        return call.refuse("观战人数已满。");
    if (!leavesOthers(call)) return refuseUntimely(call);
    Json::Value joined;
    joined["type"] = Room::kObserver;
    joined["observerName"] = call.player["nickname"];
    // Announced before he is added to the observers; his own view comes with the answer.
    tellInRoom(room, "defenerJoinPVPRoom", joined);
    room.observers.push_back(seatOf(call.player));
    // A battle already running has to be brought up to date for him, so he is noted as arriving.
    if (room.battle) room.arriving.push_back(codeOf(call));
    tellChange(room);
    return describeFor(room, codeOf(call));
}

Json::Value join(ServerCall& call, Room& room) {
    rooms().now = call.now;
    // Asking again for the room he is in changes nothing. Without this, leavesOthers() would take
    // him out of the very room he wants to join.
    if (roomOf(codeOf(call)) == &room) return describeFor(room, codeOf(call));
    // When the second seat is taken, or the room is a show, he becomes an observer instead of
    // being refused.
    if (room.challenger.isTaken() || room.isShow) return watch(call, room);
    if (!leavesOthers(call)) return refuseUntimely(call);
    sitDown(room, seatOf(call.player));
    return describeFor(room, codeOf(call));
}

const ServesFunction joinRoom("joinPVPRoom", [](ServerCall& call) {
    Room* room = findRoom(call.world.serverId(), jsonText(call.fields, "roomID"));
    if (!room) return call.refuse("该房间已不存在。");
    const bool isInside = roomOf(codeOf(call)) == room;
    // Whoever is already inside needs no password to come back. For others the text must match
    // exactly, an empty one included.
    if (!isInside && jsonText(call.fields, "password") != room->password) return call.refuse("房间密码错误。");
    return join(call, *room);
});

const ServesFunction quickJoin("quickJoinPVPRoom", [](ServerCall& call) {
    // Rooms with a password are passed over, since he has given none, and so is his own, where
    // joining would change nothing.
    const auto isOpen = [&](const Room& room) {
        return room.server == call.world.serverId() && room.password.empty() && !room.challenger.isTaken() &&
               !room.isShow && room.owner.code != codeOf(call);
    };
    const auto room = std::ranges::find_if(rooms().all, isOpen);
    return room == rooms().all.end() ? call.refuse("暂无可加入的房间。") : join(call, *room);
});

const ServesFunction leave("leftPVPRoom", [](ServerCall& call) {
    Room* room = roomOf(codeOf(call));
    // The id must be that of his present room, so a late message about a former one doesn't take
    // him out of the new one.
    if (room && room->id == jsonText(call.fields, "roomID")) leaveRoom(*room, codeOf(call));
    return Json::Value();
});

const ServesFunction kick("kickDefenderPVPRoom", [](ServerCall& call) {
    Room* room = quietRoom(call, Room::kOwner);
    if (!room || !room->challenger.isTaken()) return refuseUntimely(call);
    // A copy, because the seat is freed before the one who sat in it is told.
    const RoomSeat kicked = room->challenger;
    freeSeat(*room);
    tellInRoom(*room, "kickDefenderPVPRoom", describeInside(*room));
    tellEnding(kicked, "kickDefenderPVPRoom", describeInside(*room));
    tellChange(*room);
    return Json::Value();
});

const ServesFunction observers("getObserverInfo", [](ServerCall& call) {
    const Room* room = roomOf(codeOf(call));
    if (!room) return refuseUntimely(call);
    Json::Value result;
    result["names"] = Json::arrayValue;
    for (const RoomSeat& observer : room->observers) result["names"].append(observer.name);
    return result;
});

// --- getting ready ----------------------------------------------------------------

const ServesFunction editTeam("editPVPHeros", [](ServerCall& call) {
    const std::string code = codeOf(call);
    Room* room = quietRoom(call, Room::kOwner);
    // Either fighter may choose a team; an observer gets null both times.
    if (!room) room = quietRoom(call, Room::kChallenger);
    const bool isOwner = room && room->roleOf(code) == Room::kOwner;
    // A challenger who has declared himself ready must take that back first, while the owner may
    // still change his team.
    if (!room || (!isOwner && room->isReady)) return refuseUntimely(call);
    const std::vector<int> team = heroIdsOf(jsonMember(call.fields, "heroArr"));
    if (!mayFight(call.player, team, LineUp::kPlaces)) return call.refuse("请选择一至五名己方武将。");
    RoomSeat& seat = isOwner ? room->owner : room->challenger;
    // Set only after mayFight() has passed the whole list, so a refused choice leaves the former
    // team in place.
    seat.team = team;
    tellTeam(*room, seat);
    Json::Value result;
    result["status"] = room->roleOf(code);
    result["heroArr"] = describeTeam(seat);
    return result;
});

const ServesFunction getReady("defenderPlanBattle", [](ServerCall& call) {
    Room* room = quietRoom(call, Room::kChallenger);
    if (!room) return refuseUntimely(call);
    // The same call declares him ready and takes it back.
    room->isReady = !room->isReady;
    room->changedAt = call.now;
    tellReady(*room);
    Json::Value result;
    result["result"] = room->isReady;
    return result;
});

const ServesFunction start("startPvpBattle", [](ServerCall& call) {
    Room* room = quietRoom(call, Room::kOwner);
    // One text covers both cases: the caller owns no quiet room, or his opponent isn't ready.
    if (!room || !room->isReady) return call.refuse("对手尚未准备。");
    rooms().now = call.now;
    // Can fail though both are ready; the owner is then asked to try again later.
    if (!beginBattle(*room, call.world, call.options)) return call.refuse("演武场已满，请稍后再试。");
    return Json::Value();
});

// --- in the battle ----------------------------------------------------------------

// Late ones are passed over: the battle may have ended meanwhile.
using InBattle = void (*)(Room& room, const std::string& code, const Json::Value& fields);

// Wraps a handler so that it runs only for a caller whose room is fighting. The answer is empty
// either way, since what happens reaches him through the room's messages.
struct ServesBattle : ServesFunction {
    ServesBattle(const char* name, InBattle handle)
        : ServesFunction(name, [handle](ServerCall& call) {
              Room* room = roomOf(codeOf(call));
              if (room && room->isFighting()) handle(*room, codeOf(call), call.fields);
              return Json::Value();
          }) {}
};

const ServesBattle click("battleClick", [](Room& room, const std::string& code, const Json::Value& fields) {
    room.battle->tap(code, jsonText(fields, "data"));
    // A tap can bring a winner or a failed referee, so this follows at once.
    settleBattle(room);
});

const ServesBattle videoEnd("playVideoEnd", [](Room& room, const std::string& code, const Json::Value&) {
    // Observers may send this too; they lead no side, so the battle passes over their code.
    room.battle->videoEnded(code);
});

const ServesBattle autoBattle("autoPVPBattle", [](Room& room, const std::string& code, const Json::Value&) {
    // An observer has no side that the computer could lead.
    if (room.roleOf(code) == Room::kObserver) return;
    // The call names no wanted state: each one flips the present state, and the message tells him
    // which now holds.
    room.battle->setAuto(code, !room.battle->isOnAuto(code));
    Json::Value message;
    message["result"] = room.battle->isOnAuto(code) ? 1 : 0;
    tellPlayer(code, "autoPVPBattle", kEvent, message);
});

const ServesBattle leaveFight("leavePVPBattle",
                              [](Room& room, const std::string& code, const Json::Value&) { leaveBattle(room, code); });

} // namespace
