/*
 * Shows the two teams of a room, turns the player's taps into messages to the relay, and turns the
 * relay's events into changes of the widgets. init first settles isWatching and localSide, because
 * leads() decides from them which buttons appear. Then the widgets are built, and only after that
 * can showRoom and showReady fill them. An edited team goes out through updateRTDate and is drawn
 * here only once a message brings it back.
 */
#include "screens/rooms/PVPRoomLayer.h"

#include "core/JsonText.h"
#include "net/PVPDataManager.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LoopingFigure.h"

namespace {

constexpr int kWatches = 2; // as "type"
constexpr int kRoomWar = 50000;
constexpr float kPressed = 0.9f;
constexpr const char* kBronzePicture = "img_ui/city_battle/btn_1.png";
constexpr const char* kRedPicture = "img_ui/city_battle/btn_2.png";

void send(int messageId) { PVPDataManager::getInstance()->sendMessage(messageId, nullptr); }

ButtonLook captioned(const char* picture, const std::string& caption) {
    return {.picture = picture, .caption = caption, .text = {.size = 18}, .pressedScale = kPressed};
}

// In his own clothes. Whoever sent his number may have sent anything.
Node* figureOf(int heroId) {
    // Hero ids are one above the keys of actorMap: hero 1 is found under 0. An unknown id gives
    // null, and showTeam then leaves the place empty.
    const auto general = history->actorMap.find(heroId - 1);
    return general == history->actorMap.end() ? nullptr : standingFigure(general->second->getIIHistoryImageFight());
}

} // namespace

bool PVPRoomLayer::init(const Json::Value& room) {
    if (!YxLayer::init()) return false;
    isWatching = jsonInt(room, "type") == kWatches;
    // kSides is 2, which is neither side and no index into teams.
    localSide = isWatching ? kSides : sideOf(room, "status");
    initTeamShow();
    showRoom(room);
    // showRoom ends by setting readiness to off, so the state the room came with has to be put in
    // after it.
    showReady(jsonBool(room, "defenderStart"));
    return true;
}

// --- widgets --------------------------------------------------------------

void PVPRoomLayer::initTeamShow() {
    addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* panel = addPicture(this, "img_ui/pvpMain/roomBG1.png", uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, "img_ui/pvpMain/text1.png", {width / 2, height - 6}, kAtTop);
    addButton(panel, "close", {.picture = kCross, .anchor = kAtTopRight, .sound = kCloseSound}, {width - 6, height - 4},
              [this] { askToLeave(); });
    for (const int side : {kChallenger, kOwner}) addTeam(panel, side);
    addPicture(panel, "img_ui/pvpMain/vs.png", {300, 190});
    addCommands(panel);
}

void PVPRoomLayer::addTeam(Node* panel, int side) {
    constexpr float kFirstPlace = 88, kPlaceStep = 97;
    // The pictures count the other way round: the owner, side 1, gets number 1, and the
    // challenger, side 0, gets number 2.
    const int picture = 2 - side;
    Team& team = teams[static_cast<size_t>(side)];
    Sprite* ground =
        addPicture(panel, Fmt("img_ui/pvpMain/team1_%d.png", picture), {300, side == kOwner ? 270.0f : 110.0f});
    // showReady switches the challenger's mark alone; the owner's stays as it is made here.
    team.readyMark = addPicture(ground, Fmt("img_ui/pvpMain/icon1_%d.png", picture), {46, 122});
    team.name = addLabel(ground, "", {.size = 20, .anchor = kAtLeft}, {90, 122});
    team.edit = addButton(ground, Fmt("edit%d", side), captioned(kRedPicture, std::string(LL("fight")) + LL("bianji")),
                          {484, 121}, [this] { editTeam(); });
    for (int place = 0; place < kPlaces; ++place) {
        // Places 0 to 4 stand at x = 88, 185, 282, 379 and 476.
        Sprite* frame = addPicture(ground, Fmt("img_ui/pvpMain/team2_%d.png", picture),
                                   {kFirstPlace + kPlaceStep * static_cast<float>(place), 50});
        addPicture(frame, "img_ui/actor_info/icon_2.png", {middleOf(frame).x, 18});
        // An empty node to hold the figure, so that showTeam can clear it without losing the
        // frame's own picture.
        team.places[static_cast<size_t>(place)] = uiAdd(frame, Node::create(), middleOf(frame));
    }
}

void PVPRoomLayer::addCommands(Node* panel) {
    constexpr float kX = 684;
    // Start and ready share this spot. They never meet, as the first is shown to the owner alone
    // and the second to the challenger alone.
    const Vec2 start{kX, 80};
    addButton(panel, "settings", {.picture = "img_ui/main/icon7.png", .pressedScale = kPressed}, {kX, 320},
              [] { send(PVPDataManager::kGetSettings); });
    addButton(panel, "observers", {.picture = "img_ui/pvpMain/guanzhan.png", .pressedScale = kPressed}, {kX, 236},
              [] { send(PVPDataManager::kObservers); });
    kickButton = addButton(panel, "kick", captioned(kBronzePicture, LL("tidiao")), {kX, 146}, [this] { askToKick(); });
    // Set once and for all, since the player's side does not change after init.
    addButton(panel, "start", captioned(kRedPicture, LL("zhandoukaishi")), start, [] {
        send(PVPDataManager::kStartBattle);
    })->setVisible(leads(kOwner));
    readyButton =
        addButton(panel, "ready", captioned(kRedPicture, LL("zhunbeizhandou")), start, [this] { getReady(); });
}

// --- what is known of the room --------------------------------------------

void PVPRoomLayer::showRoom(const Json::Value& room) {
    roomId = jsonText(room, "id");
    const std::string challenger = jsonText(room, "defenderName");
    teams[kOwner].name->setString(jsonText(room, "name"));
    teams[kChallenger].name->setString(challenger);
    // An empty name means that there is no challenger: nobody can get ready, and nobody can be
    // kicked.
    readyButton->setVisible(!challenger.empty() && leads(kChallenger));
    kickButton->setVisible(!challenger.empty() && leads(kOwner));
    // The challenger's team is drawn anew each time, while the owner's stays as it is when the
    // message has none.
    showTeam(kChallenger, jsonMember(room, "defenderHeroArr"));
    if (const Json::Value& heroArr = jsonMember(room, "heroArr"); !heroArr.isNull()) showTeam(kOwner, heroArr);
    // News of the room takes readiness back; a later defenderPlanBattle has to set it again.
    showReady(false);
}

// Being ready locks the challenger's team: his edit button is gone until he takes it back. The
// owner can edit in either state.
void PVPRoomLayer::showReady(bool isReady) {
    readyButton->setCaption(LL(isReady ? "quxiaozhunbei" : "zhunbeizhandou"));
    teams[kChallenger].readyMark->setVisible(isReady);
    teams[kChallenger].edit->setVisible(!isReady && leads(kChallenger));
    teams[kOwner].edit->setVisible(leads(kOwner));
}

void PVPRoomLayer::showTeam(int side, const Json::Value& heroArr) {
    constexpr int kHeroIds = 0; // beside the paths of their pictures, which only their sender has
    Team& team = teams[static_cast<size_t>(side)];
    // Kept and not just drawn, because editTeam gives these ids to the roster as the team to begin
    // with.
    team.heroIds = jsonIds(jsonMember(heroArr, std::to_string(kHeroIds).c_str()));
    for (int place = 0; place < kPlaces; ++place) {
        Node* shown = team.places[static_cast<size_t>(place)];
        // Cleared first, since a place that now has no hero, or an unknown one, must lose the
        // figure it showed before.
        shown->removeAllChildren();
        const auto general = team.heroIds.find(place);
        Node* figure = general == team.heroIds.end() ? nullptr : figureOf(general->second);
        if (figure) shown->addChild(figure);
    }
}

// Events with a meaning of their own are settled by name first. What is left is read by its type:
// a watcher's arrival only gives a toast, and the rest, such as defenerJoinPVPRoom and
// defenerLeftPVPRoom, is taken as a full description of the room.
void PVPRoomLayer::onEvent(const std::string& name, const Json::Value& message) {
    if (name == "defenderPlanBattle") return showReady(jsonBool(message, "result"));
    // The name is read back from the owner's label, not from the message.
    if (name == "masterLeftPVPRoom") return close(teams[kOwner].name->getString() + LL("tuichufangjian"));
    if (name == "observerLeftPVPRoom") return toast(jsonText(message, "name") + LL("tuichufangjian"), News::good);
    // A player takes this event to be about his own team. A watcher has none and must read the
    // side from the message.
    if (name == "editPVPHeros")
        return showTeam(isWatching ? sideOf(message, "status") : localSide, jsonMember(message, "heroArr"));
    if (name == "mdEditPVPHeros") return showTeam(sideOf(message, "key"), jsonMember(message, "heroArr"));
    // Only the kicked challenger is thrown out. For the others the event goes on to the end and
    // redraws the room, unless its type is that of a watcher.
    if (name == "kickDefenderPVPRoom" && leads(kChallenger)) return close(LL("yilikaifangjian"));
    if (jsonInt(message, "type") == kWatches)
        return toast(jsonText(message, "observerName") + LL("jinrufangjian"), News::good);
    showRoom(message);
}

// Somebody else's doing.
void PVPRoomLayer::close(const std::string& reason) {
    toast(reason);
    // Stays last, because the layer may be destroyed once its parent lets go of it.
    removeFromParent();
}

// --- what the player does -------------------------------------------------

void PVPRoomLayer::editTeam() {
    history->curWarId = kRoomWar;
    ActorListLayer* roster = ActorListLayer::create(kRoomRoster, true, 0);
    roster->setEventDelegate(this);
    // localSide is a valid index here, as the edit buttons are shown only to the one who leads the
    // team.
    roster->addPVPActorListData(teams[static_cast<size_t>(localSide)].heroIds);
    openScreen(roster);
}

// Sends two arrays matched by position, the hero ids and the paths of their pictures. The places
// themselves are not sent: heroes are appended in rising order of place, so those of places 0 and
// 2 become entries 0 and 1.
void PVPRoomLayer::updateRTDate(std::map<int, int> team) {
    Json::Value heroIds(Json::arrayValue), pictures(Json::arrayValue);
    for (const auto& [place, heroId] : team) {
        const auto general = history->actorMap.find(heroId - 1);
        // Skips a hero before either array grows, which keeps the two in step.
        if (place >= kPlaces || general == history->actorMap.end()) continue;
        heroIds.append(heroId);
        pictures.append(general->second->getActorSImgPath("mov", -1, true));
    }
    NetData message;
    message.mainText = jsonToText(heroIds);
    message.extraText = jsonToText(pictures);
    PVPDataManager::getInstance()->sendMessage(PVPDataManager::kEditTeam, &message);
}

// The same message goes out for getting ready and for taking it back. The button changes only when
// the relay's answer reaches showReady.
void PVPRoomLayer::getReady() { send(PVPDataManager::kGetReady); }

void PVPRoomLayer::askToLeave() {
    askQuestion(this, Fmt("%s%s?", LL("queding"), LL("tuichufangjian")), [this] {
        // Sent before the layer goes, since the room's id is read from it. The layer does not wait
        // for an answer.
        sendRoom(PVPDataManager::kLeaveRoom);
        removeFromParent();
    });
}

void PVPRoomLayer::askToKick() {
    askQuestion(this, Fmt("%s%s?", LL("queding"), LL("tidiao")), [this] { sendRoom(PVPDataManager::kKickChallenger); });
}

// For messages that must name the room; send() is for those that carry nothing.
void PVPRoomLayer::sendRoom(int messageId) {
    NetData message;
    message.mainText = roomId;
    PVPDataManager::getInstance()->sendMessage(messageId, &message);
}
