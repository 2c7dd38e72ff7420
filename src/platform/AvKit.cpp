/*
 * Passes the chat's commands and questions on to Java. A command becomes one JSON object with a
 * number and its texts, sent through vxUtilsBridgeCall; a question goes through vxBridgeGetBool
 * and answers false where Java has no such method.
 */
#include "platform/AvKit.h"

#include "platform/JavaCalls.h"

namespace {

// The position is the number sent as "func", from 0 for kInit to 6 for kUploadFile. Putting a new
// one in between would shift the later numbers that Java receives.
enum Command { kInit, kOpen, kClose, kCreateRoom, kSendText, kGetHistory, kUploadFile };

// avkitOpen("7") sends name "qdav", func 1 and clientId "7".
void command(Command number, std::initializer_list<std::pair<const char*, std::string>> members = {}) {
    Json::Value json;
    json["name"] = "qdav";
    json["func"] = number;
    for (const auto& [name, value] : members) json[name] = value;
    vxUtilsBridgeCall(json.toStyledString().c_str());
}

} // namespace

void avkitInit(const std::string& appID, const std::string& appKey) {
    command(kInit, {{"appID", appID}, {"appKey", appKey}});
}

void avkitOpen(const std::string& clientId) { command(kOpen, {{"clientId", clientId}}); }

void avkitClose() { command(kClose); }

void avkitCreateChatRoom(const std::string& roomName) { command(kCreateRoom, {{"roomName", roomName}}); }

void avkitSendRoomTextMessage(const std::string& roomName, const std::string& text) {
    command(kSendText, {{"roomName", roomName}, {"text", text}});
}

// The room travels as "convname" here, not as "roomName" like in the other room commands.
void avkitGetConversationHistory(const std::string& roomName) { command(kGetHistory, {{"convname", roomName}}); }

void avkitUpLoadFile(const std::string& filePath, const std::string& fileName) {
    command(kUploadFile, {{"filePath", filePath}, {"fileName", fileName}});
}

// The questions are bare keys, not JSON objects like the commands.
bool avkitIsAvkitOpened() { return vxBridgeGetBool("openOK"); }

bool avkitIsOpening() { return vxBridgeGetBool("isOpening"); }

bool avkitIsInRoom() { return vxBridgeGetBool("isInRoom"); }
