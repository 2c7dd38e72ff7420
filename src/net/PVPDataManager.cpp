#include "net/PVPDataManager.h"

#include "battle/view/BattleScreen.h"
#include "data/GameIds.h"
#include "model/BattleStart.h"
#include "net/NetForm.h"
#include "net/RoomInfo.h"
#include "net/ServerTool.h"
#include "net/WebsocketServer.h"
#include "screens/rooms/PVPCreateRoomLayer.h"
#include "screens/rooms/PVPListLayer.h"
#include "screens/rooms/PVPObserverLayer.h"
#include "screens/rooms/PVPRoomLayer.h"
#include "ui/kit/Prompts.h"

namespace {

constexpr int kRoomWar = 50000;
constexpr float kLongestWait = 10;
constexpr const char* kWaitTimer = "answer";

enum class Body { none, plain, input, room, heroes, define };

struct MessageKind {
    const char* funcname;
    Body body = Body::plain;
    bool opensScreen = false;
};

constexpr MessageKind kMessages[] = {
    {"notice", Body::none},
    {"getPVPBattleRoomData", Body::plain, true},
    {"createPVPRoom"},
    {"startPvpBattle"},
    {"battleClick", Body::input},
    {"joinPVPRoom", Body::room, true},
    {"leftPVPRoom", Body::room},
    {"defenderPlanBattle"},
    {"pvpInitBattle", Body::none},
    {"countdownTime"},
    {"playVideo"},
    {"", Body::none},
    {"editPVPHeros", Body::heroes},
    {"findPVPRoom", Body::room},
    {"quickJoinPVPRoom", Body::plain, true},
    {"definePVPRoom", Body::define, true},
    {"kickDefenderPVPRoom", Body::room},
    {"leavePVPBattle"},
    {"autoPVPBattle"},
    {"getRoomInfo", Body::plain, true},
    {"setRoomInfo", Body::define},
    {"getObserverInfo", Body::plain, true},
    {"playVideoEnd"},
};

NetForm formOf(const MessageKind& kind, const NetData& data) {
    NetForm form;
    form.add("functype", kind.body == Body::input ? "0" : "2").add("funcname", kind.funcname);
    switch (kind.body) {
    case Body::input: form.add("data", data.mainText); break;
    case Body::room:
        form.add("roomID", data.mainText);
        if (!data.extraText.empty()) form.add("password", data.extraText);
        break;
    case Body::heroes: form.add("heroArr", data.mainText, kRawJson).add("heroSImg", data.extraText, kRawJson); break;
    case Body::define:
        form.add("password", data.roomPassword).add("roomName", data.roomTitle).add("score", data.roomScore);
        form.add("warID", data.roomWarID).add("observerSum", data.observerLimit);
        break;
    case Body::plain:
    case Body::none: break;
    }
    return form.add("gameToken", ServerTool::getInstance()->getGameToken());
}

Json::Value battleOf(const Json::Value& start) {
    Json::Value battle = jsonMember(start, "pvpData");
    if (!battle.isObject()) battle = Json::objectValue;
    battle["pvpData"]["roomType"] = jsonMember(start, "roomType");
    return battle;
}

void openBattle(const Json::Value& start) {
    PVPDataManager::getInstance()->endWait(); // or what he has asked for would open over the battle
    openRecordedBattle(kRoomBattle, kRoomWar, battleOf(start));
}

bool isOpening(const BattleScreen& screen) {
    return screen.controler.state == BattleControler::kOpening || screen.controler.state == BattleControler::kTitle;
}

void openSettings(const Json::Value& answer) {
    RoomInfo room;
    room.read(answer);
    auto* settings = PVPCreateRoomLayer::create(PVPCreateRoomLayer::kSettings, &room);
    if (jsonInt(answer, "status") != 1) settings->setAllMenuCanTouch(false);
    openScreen(settings);
}

} // namespace

void RoomInfo::read(const Json::Value& room) {
    const auto take = [&room](const char* member, auto& value, auto readMember) {
        if (!jsonMember(room, member).isNull()) value = readMember(room, member);
    };
    const auto number = [](const Json::Value& value, const char* member) { return jsonCount(value, member); };
    for (const auto& [member, text] :
         {std::pair{"id", &id}, {"name", &name}, {"password", &password}, {"roomName", &roomName}})
        take(member, *text, jsonText);
    for (const auto& [member, value] : {std::pair{"sum", &sum},
                                        {"score", &score},
                                        {"warID", &warID},
                                        {"observerSum", &observerSum},
                                        {"curObserverSum", &curObserverSum}})
        take(member, *value, number);
    take("state", state, jsonBool);
}

PVPDataManager* PVPDataManager::getInstance() {
    static PVPDataManager instance;
    return &instance;
}

// --- messages to the relay ------------------------------------------------

void PVPDataManager::sendMessage(int id, NetData* data) {
    if (id < 0 || id >= std::ssize(kMessages) || kMessages[id].body == Body::none) return;
    const MessageKind& kind = kMessages[id];
    const std::string body = formOf(kind, data ? *data : NetData()).body();
    const auto onAnswer = [this](void* funcname, Json::Value& answer) { onWebsocketCompleted(funcname, answer); };
    if (!WebsocketServer::getInstance()->sendMessage(body, kind.funcname, onAnswer)) {
        // Nobody has asked for the end of a video to be told.
        if (id != kPlayVideoEnd) toast(LL("duizhanweilianjie"));
    } else if (kind.opensScreen) {
        beginWait(kind.funcname);
    }
}

void PVPDataManager::beginWait(const std::string& funcname) {
    endWait();
    awaited = funcname;
    ITools::getInstance()->addWaitLayer(true);
    Director::getInstance()->getScheduler()->schedule(
        this, kWaitTimer,
        [this](float) {
            endWait();
            toast(LL("duizhanweilianjie"));
        },
        kLongestWait, 0);
}

void PVPDataManager::endWait() {
    if (std::exchange(awaited, "").empty()) return;
    Director::getInstance()->getScheduler()->unschedule(this, kWaitTimer);
    ITools::getInstance()->removeWaitLayer();
}

void PVPDataManager::keepLine(Node* screen) {
    constexpr float kPause = 3;
    const auto openAgain = [](float) {
        WebsocketServer* channel = WebsocketServer::getInstance();
        if (channel->isLost()) channel->startWebsocketServer();
    };
    screen->schedule("line", openAgain, kPause);
}

// --- answers --------------------------------------------------------------

void PVPDataManager::onWebsocketCompleted(void* data, Json::Value answer) {
    const std::string funcname = *static_cast<const std::string*>(data);
    const bool isAwaited = awaited == funcname;
    if (isAwaited) endWait();
    if (!answer.isObject() || answer.empty()) return;
    if (funcname == "defenderPlanBattle" || funcname == "editPVPHeros" || funcname == "joinPVPRoom") {
        NetData event;
        event.payload = answer;
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(funcname, &event);
    }
    // One that comes after its wait would lie over whatever the player does by now.
    if (isAwaited) openAnswer(funcname, answer);
}

void PVPDataManager::openAnswer(const std::string& funcname, const Json::Value& answer) {
    if (funcname == "getRoomInfo") return openSettings(answer);
    if (funcname == "getObserverInfo") return openScreen(PVPObserverLayer::create(answer));
    if (funcname != "getPVPBattleRoomData") return openScreen(PVPRoomLayer::create(answer));
    openScreen(PVPListLayer::create(answer));
    const Json::Value& ownRoom = jsonMember(answer, "ownRoom");
    if (!jsonMember(ownRoom, "name").isNull()) openScreen(PVPRoomLayer::create(ownRoom));
}

// --- the battle -----------------------------------------------------------

void PVPDataManager::startBattle(const Json::Value& start) {
    openBattle(start);
    if (BattleScreen* screen = BattleScreen::current()) screen->LoadOnlineStartData(start);
}

void PVPDataManager::pvpReconnect(Json::Value message) {
    BattleScreen* running = BattleScreen::current();
    if (running && history->battleType != kRoomBattle) return;
    // The generals are brought back when the opening ends, so one that is being rebuilt only needs what is new.
    if (running && history->activeScreenId == kBattleScene && isOpening(*running))
        history->netBattleData = battleOf(message);
    else
        openBattle(message);
    if (BattleScreen* screen = BattleScreen::current())
        screen->setReconnectData(jsonInt(message, "time"), jsonText(message, "doActionCode"));
}
