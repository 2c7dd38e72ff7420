/*
 * Answers the text frames of open lines and pushes messages to players. onText sorts a frame into
 * ping, receipt or message; a message has its check value and its caller examined before the cloud
 * answers it. Whatever goes out is framed and numbered by send(), which keeps it until its receipt
 * comes, unless it belongs to the channel itself. Features reach the relay through a pointer for
 * each thread that onOpen sets, so tellPlayer does nothing on a thread where no line has been
 * opened.
 */
#include "server/Relay.h"

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "server/Rooms.h"

namespace {

// A prompt carries a text for the player, put under "result" by promptOf.
constexpr int kEvent = 0, kAnswer = 1, kPrompt = 999;
constexpr size_t kMostUnread = 64;
constexpr const char* kHead = "vx";

thread_local Relay* answering = nullptr;

// Messages of the channel itself, which nobody acknowledges.
bool isControl(const std::string& funcname) {
    return funcname == "ws-pong" || funcname == "ws-listening" || funcname == "reconnect" || funcname == "pvpReconnect";
}

Json::Value promptOf(const std::string& text) {
    Json::Value data;
    data["result"] = text;
    return data;
}

} // namespace

void tellPlayer(const std::string& playerCode, const std::string& funcname, int functype, const Json::Value& data) {
    if (answering) answering->tell(playerCode, funcname, functype, data);
}

bool isOnChannel(const std::string& playerCode) { return answering && answering->isThere(playerCode); }

void Relay::pass() {
    const long now = cloud.getOptions().clock->now();
    // However often pass() is called, the rooms get one turn for each value of the clock: ten
    // calls within a second make one beat.
    if (std::exchange(lastBeat, now) == now || !answering) return;
    try {
        passRooms(cloud, now);
    } catch (const std::exception& fault) { // such as a record that can't be read
        cloud.getOptions().log(std::string("the rooms failed: ") + fault.what());
    }
}

bool Relay::isThere(const std::string& playerCode) const {
    return std::ranges::any_of(lines, [&](const auto& line) { return line.second.playerCode == playerCode; });
}

void Relay::onOpen(int id, Send sendFrame) {
    answering = this; // one server a thread
    Line& line = lines[id];
    line.send = std::move(sendFrame);
    send(line, "ws-listening", kEvent, Json::objectValue);
}

void Relay::onText(int id, const std::string& text) {
    const auto line = lines.find(id);
    if (line == lines.end()) return;
    if (text == "ws-ping")
        send(line->second, "ws-pong", kEvent, Json::objectValue);
    else if (!takeReceipt(line->second, text))
        takeMessage(line->second, text);
}

// "id&1" for what was read, "id&0" for what arrived damaged.
bool Relay::takeReceipt(Line& line, const std::string& text) {
    // In "17&1" the last character but one is '&', which can't be so in a JSON object, as that
    // ends in a brace. atol stops at the '&' and yields 17.
    if (text.size() < 2 || text[text.size() - 2] != '&') return false;
    const auto frame = line.unread.find(std::atol(text.c_str()));
    // Still a receipt, though its frame was dropped or already acknowledged; true keeps it from
    // being parsed as a message.
    if (frame == line.unread.end()) return true;
    // Copied before the erase, which destroys the stored frame.
    const std::string again = text.back() == '0' ? frame->second : "";
    line.unread.erase(frame); // a second damage is the line's fault
    if (!again.empty()) line.send(again);
    return true;
}

void Relay::takeMessage(Line& line, const std::string& text) {
    RequestBody message;
    if (!message.read(text)) return;
    const std::string function = message.getText("funcname");
    const Role caller = cloud.findCaller(message);
    // This comes before playerCode is set, so a message that fails the check leaves the line with
    // the player it had.
    if (!cloud.isGenuine(function, message)) return send(line, function, kPrompt, promptOf("请求校验有误。"));
    // A login that a later one has ended hears no more of its player.
    line.playerCode = caller ? jsonText(caller.player(), "code") : "";
    if (!caller) return send(line, function, kPrompt, promptOf("登录已过期，请重新登录。"));
    // Answered here without asking the cloud. The reply goes out first, ahead of anything that
    // returning to the room may send.
    if (function == "reconnect") {
        Json::Value data;
        data["id"] = line.playerCode;
        send(line, function, kAnswer, data);
        return returnToRoom(line.playerCode, caller.server, cloud.getOptions().clock->now());
    }
    const Cloud::Answer answer = cloud.ask(function, message.fields, caller);
    if (answer.refusalCode != 0) return send(line, function, kPrompt, promptOf(answer.refusalText));
    send(line, function, kAnswer, answer.result);
}

// A player with two lines gets the message on both, each time under a number of its own and with
// its own receipt.
void Relay::tell(const std::string& playerCode, const std::string& funcname, int functype, const Json::Value& data) {
    for (auto& [id, line] : lines)
        if (line.playerCode == playerCode) send(line, funcname, functype, data);
}

void Relay::send(Line& line, const std::string& funcname, int functype, const Json::Value& data) {
    // One counter serves all lines, so ids on a single line rise but may have gaps.
    const long id = ++lastId;
    Json::Value message;
    message["funcname"] = funcname;
    message["functype"] = std::to_string(functype);
    message["maId"] = std::to_string(id);
    message["messageData"] = data;
    // Number 5 goes out as "vx&5&{...}&vx".
    const std::string frame = std::string(kHead) + "&" + std::to_string(id) + "&" + jsonToText(message) + "&" + kHead;
    if (!isControl(funcname)) line.unread[id] = frame;
    // Ids only grow and the map is sorted, so begin() is the oldest: the 65th unread frame pushes
    // out the first, which can't be sent again after that.
    if (line.unread.size() > kMostUnread) line.unread.erase(line.unread.begin());
    line.send(frame);
}
