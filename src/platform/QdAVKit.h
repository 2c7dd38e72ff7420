#pragma once

#include "platform/AvKit.h"

// A chat message on its way to the listeners.
struct NetMessage {
    void reset() { *this = NetMessage(); }

    unsigned timestamp = 0; // seconds
    std::string content;
    std::string from;           // the sender's client id
    bool isInUse = false;       // handed out and not given back
    bool isFromHistory = false; // fetched with a room's history
};

// The bridge to the chat rooms on the Java side, and the queue of what comes from there.
// The main layer publishes one message a frame; a burst loses its oldest ones. Messages
// are pooled: their memory is used again. Main thread only.
class QdAVKit {
public:
    static QdAVKit* getInstance();
    static void destroyInstance();

    // --- commands ---------------------------------------------------------
    void init(std::string appID, std::string appKey) { avkitInit(appID, appKey); }
    void open(std::string clientId) { avkitOpen(clientId); }
    void close() { avkitClose(); }
    void createChatRoom(std::string roomName) { avkitCreateChatRoom(roomName); }
    void sendRoomTextMessage(std::string roomName, std::string text) { avkitSendRoomTextMessage(roomName, text); }
    void getConversationHistory(std::string roomName) { avkitGetConversationHistory(roomName); }
    void uploadFileByPath(std::string filePath, std::string fileName) { avkitUpLoadFile(filePath, fileName); }
    bool isAvkitOpened() const { return avkitIsAvkitOpened(); }
    bool isOpening() const { return avkitIsOpening(); }
    bool isInRoom() const { return avkitIsInRoom(); }
    void uploadFileRequestCompleted(int succeeded, std::string text);

    // --- messages ---------------------------------------------------------
    // A blank message to fill, to be queued or given back.
    NetMessage* employ();
    void employRelease(NetMessage* message) { message->isInUse = false; }
    void addNetMessage(NetMessage* message);
    // The oldest one, to be given back by the caller; null when none waits.
    NetMessage* removeNetMessage();
    int getNetMessageLength() const { return static_cast<int>(messages.size()); }

private:
    QdAVKit() = default;

    static constexpr size_t kMostMessages = 100;

    std::deque<NetMessage*> messages;
    std::vector<std::unique_ptr<NetMessage>> pool;
};

inline QdAVKit* qdavkit = nullptr;
