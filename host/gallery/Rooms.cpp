// The real-time rooms. The entrance leads to the rooms of the local server; the other screens are shown with rooms
// of their own.
#include "host/gallery/Gallery.h"
#include "model/JsonFields.h"
#include "net/RoomInfo.h"
#include "screens/rooms/PVPCreateRoomLayer.h"
#include "screens/rooms/PVPEnterLayer.h"
#include "screens/rooms/PVPFindLayer.h"
#include "screens/rooms/PVPListLayer.h"
#include "screens/rooms/PVPObserverLayer.h"
#include "screens/rooms/PVPPasswordLayer.h"
#include "screens/rooms/PVPRoomLayer.h"

namespace {

enum Role { kChallenger, kOwner, kWatcher };

Json::Value list() {
    return parseJson(R"({"allRoom":[
        {"id":"100001","roomName":"以武会友","name":"刘玄德","sum":1,"observerSum":-1},
        {"id":"100002","roomName":"来者不拒","name":"关云长","sum":1,"observerSum":5,"password":"*"},
        {"id":"100003","roomName":"巅峰对决","name":"张翼德","sum":4,"curObserverSum":2,"observerSum":-1,"state":true},
        {"id":"100004","roomName":"点到为止","name":"赵子龙","sum":1,"observerSum":0},
        {"id":"100005","roomName":"WWWWWW","name":"马孟起","sum":2,"observerSum":3},
        {"id":"100006","roomName":"校场比试","name":"黄汉升","sum":1},
        {"id":"100007","roomName":"校场比试","name":"魏文长","sum":1},
        {"id":"100008","roomName":"校场比试","name":"姜伯约","sum":1},
        {"id":"100009","roomName":"校场比试","name":"邓士载","sum":1}]})");
}

Json::Value room(Role role, bool isReady) {
    Json::Value room = parseJson(R"({"id":"100001","name":"刘玄德","defenderName":"西凉马孟起将军",
        "heroArr":{"0":[1,2,3,4,5]},"defenderHeroArr":{"0":[6,7,8]}})");
    room["type"] = room["status"] = role;
    room["defenderStart"] = isReady;
    return room;
}

Layer* settings(bool isOwner) {
    RoomInfo own;
    own.read(parseJson(R"({"id":"100002","roomName":"来者不拒","password":"abc123","observerSum":4})"));
    PVPCreateRoomLayer* form = PVPCreateRoomLayer::create(PVPCreateRoomLayer::kSettings, &own);
    if (!isOwner) form->setAllMenuCanTouch(false);
    return form;
}

Json::Value observers(int count) {
    Json::Value answer;
    answer["names"] = Json::arrayValue;
    for (int i = 1; i <= count; ++i) answer["names"].append(Fmt("观战主公%d", i));
    return answer;
}

const Gallery::Page enter("PVPEnterLayer", {Gallery::screen("入口", [] { return PVPEnterLayer::create(); })});
const Gallery::Page rooms("PVPListLayer",
                          {Gallery::screen("九个房间", [] { return PVPListLayer::create(list()); }),
                           Gallery::screen("没有房间", [] { return PVPListLayer::create(Json::objectValue); })});
const Gallery::Page inside("PVPRoomLayer",
                           {Gallery::screen("房主", [] { return PVPRoomLayer::create(room(kOwner, true)); }),
                            Gallery::screen("挑战者", [] { return PVPRoomLayer::create(room(kChallenger, false)); }),
                            Gallery::screen("已准备", [] { return PVPRoomLayer::create(room(kChallenger, true)); }),
                            Gallery::screen("观战", [] { return PVPRoomLayer::create(room(kWatcher, true)); })});
const Gallery::Page form(
    "PVPCreateRoomLayer",
    {Gallery::screen("创建", [] { return PVPCreateRoomLayer::create(PVPCreateRoomLayer::kNewRoom, nullptr); }),
     Gallery::screen("设置", [] { return settings(true); }), Gallery::screen("只读", [] { return settings(false); })});
const Gallery::Page findRoom("PVPFindLayer", {Gallery::screen("查找", [] { return PVPFindLayer::create(); })});
const Gallery::Page password("PVPPasswordLayer",
                             {Gallery::screen("密码", [] { return PVPPasswordLayer::create("100002"); })});
const Gallery::Page watching("PVPObserverLayer",
                             {Gallery::screen("三人", [] { return PVPObserverLayer::create(observers(3)); }),
                              Gallery::screen("八人", [] { return PVPObserverLayer::create(observers(8)); }),
                              Gallery::screen("无人", [] { return PVPObserverLayer::create(observers(0)); })});

} // namespace
