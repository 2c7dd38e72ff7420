#pragma once

#include "platform/JavaBridge.h"

// The chat rooms of the desktop game, in the place of a phone's. Only this machine's players are
// in them. A file keeps the last lines of each room; nobody is sent his own line.
class ChatRooms : public JavaBridge {
public:
    explicit ChatRooms(std::string file);
    ~ChatRooms() override { current = nullptr; }

    bool hasMethod(const JavaMethod& method) override;
    std::optional<JavaValue> call(const JavaMethod& method, const std::vector<JavaValue>& arguments) override;

private:
    void obey(const Json::Value& command);
    void addLine(const std::string& room, const std::string& text);
    void tellHistory(const std::string& room) const;

    const std::string file;
    Json::Value rooms = Json::objectValue; // by name, the oldest line first, as the game reads them
    std::string player;                    // who talks here now
};
