// What the chat rooms on the Java side are told and asked. Nothing comes back from a
// command: messages arrive later, by themselves.
#pragma once

void avkitInit(const std::string& appID, const std::string& appKey);
void avkitOpen(const std::string& clientId); // for a player
void avkitClose();
void avkitCreateChatRoom(const std::string& roomName);
void avkitSendRoomTextMessage(const std::string& roomName, const std::string& text);
void avkitGetConversationHistory(const std::string& roomName);
void avkitUpLoadFile(const std::string& filePath, const std::string& fileName);

bool avkitIsAvkitOpened();
bool avkitIsOpening();
bool avkitIsInRoom();
