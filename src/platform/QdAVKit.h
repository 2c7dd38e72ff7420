// Placeholder
#pragma once

// A chat message on its way to the listeners.
struct NetMessage {
    std::string content;
};

// The bridge to the chat rooms on the Java side.
class QdAVKit {
public:
    static QdAVKit* getInstance() {
        static QdAVKit instance;
        return &instance;
    }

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
};

inline QdAVKit* qdavkit = nullptr;
