/*
 * Answers the game's chat calls on this machine and keeps the rooms in a JSON file. call sorts by
 * method name and passes chat commands to obey, which picks the action by number. Opening sets the
 * player, sending needs one and rewrites the file, and a history request is answered through
 * ITools.
 */
#include "desktop/ChatRooms.h"

#include <fstream>

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "net/ServerTool.h"

namespace {

constexpr const char *kCommand = "vxUtilsBridgeCall", *kQuestion = "vxBridgeGetBool", *kAgreement = "vxToGetPermission";
// These are the numbers the game sends as "func", so they are not free to change. Others are
// ignored by obey.
enum Command { kOpen = 1, kClose = 2, kSendText = 4, kGetHistory = 5 };
constexpr unsigned kMostLines = 50;

} // namespace

ChatRooms::ChatRooms(std::string file) : file(std::move(file)) {
    std::ifstream stored(this->file);
    const Json::Value read = parseJson(std::string(std::istreambuf_iterator<char>(stored), {}));
    if (read.isObject()) rooms = read;
    // The destructor clears this pointer, so only one ChatRooms should exist at a time.
    current = this;
}

bool ChatRooms::hasMethod(const JavaMethod& method) {
    return method.name == kCommand || method.name == kQuestion || method.name == kAgreement;
}

std::optional<JavaValue> ChatRooms::call(const JavaMethod& method, const std::vector<JavaValue>& arguments) {
    if (method.name == kAgreement) return true;
    // std::get throws if the first argument is not a string.
    const std::string text = arguments.empty() ? "" : std::get<std::string>(arguments[0]);
    if (method.name == kQuestion) return text == "openOK" && !player.empty();
    const Json::Value command = parseJson(text);
    if (jsonText(command, "name") == "qdav") obey(command);
    return JavaValue();
}

void ChatRooms::obey(const Json::Value& command) {
    switch (jsonInt(command, "func")) {
    case kOpen: player = jsonText(command, "clientId"); break;
    case kClose: player.clear(); break;
    case kSendText: addLine(jsonText(command, "roomName"), jsonText(command, "text")); break;
    case kGetHistory: tellHistory(jsonText(command, "convname")); break;
    }
}

void ChatRooms::addLine(const std::string& room, const std::string& text) {
    if (player.empty()) return;
    Json::Value line;
    line["content"] = text;
    line["from"] = player;
    line["timestamp"] = static_cast<Json::UInt>(ServerTool::getInstance()->getServerTime());
    Json::Value& lines = rooms[room];
    lines.append(line);
    // One line is added per call, so dropping one is enough: 50 become 51, then 50 again.
    if (lines.size() > kMostLines) lines.removeIndex(0, nullptr);
    // Whole or not at all: the game may be ended at any moment.
    const std::string fresh = file + ".new";
    // The unnamed stream closes at the end of this statement, so the text is written out before
    // the rename.
    std::ofstream(fresh) << jsonToText(rooms);
    std::rename(fresh.c_str(), file.c_str());
}

void ChatRooms::tellHistory(const std::string& room) const {
    Json::Value message;
    message["name"] = "fetchMessagesCallBack";
    // An unknown room yields an empty array, so the game still gets its callback.
    message["msgs"] = rooms.get(room, Json::arrayValue);
    ITools::getInstance()->javaCallCppBridge(jsonToText(message).c_str());
}
