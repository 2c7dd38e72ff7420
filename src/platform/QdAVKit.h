// Placeholder
#pragma once

// A chat message on its way to the listeners.
struct NetMessage {
    std::string content;
    std::string from = {};
    unsigned timestamp = 0;
    bool isFromHistory = false;
};

// The bridge to the chat rooms on the Java side.
class QdAVKit {
public:
    static QdAVKit* getInstance() {
        static QdAVKit instance;
        return &instance;
    }

    void open(std::string) {} // for a player, by his client id
    // A record for a new message, which the queue's reader gives back.
    NetMessage* employ() { return &pool.emplace_back(); }
    void addNetMessage(NetMessage* message) { messages.push_back(message); }
    // Null when none waits.
    NetMessage* removeNetMessage() {
        if (messages.empty()) return nullptr;
        NetMessage* message = messages.front();
        messages.pop_front();
        return message;
    }
    void employRelease(NetMessage*) {}

private:
    std::deque<NetMessage*> messages;
    std::deque<NetMessage> pool;
};

inline QdAVKit* qdavkit = nullptr;
