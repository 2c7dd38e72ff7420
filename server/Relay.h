#pragma once

#include "server/Cloud.h"

// The message channel's other side. A client proves his player when he is asked for it;
// from then on his messages are answered by the functions of their names, and what others
// have for him goes out to him. A message that was not acknowledged is kept, and sent again
// when it arrived damaged.
class Relay {
public:
    using Send = std::function<void(const std::string& frame)>;

    explicit Relay(Cloud& cloud) : cloud(cloud) {}

    void onOpen(int line, Send send);
    void onText(int line, const std::string& text);
    void onClose(int line) { lines.erase(line); }

    // To all lines of a player, by his code. functype as the client's channel reads it:
    // 0 raises an event named funcname there, 1 goes to the callback of that name.
    void tell(const std::string& playerCode, const std::string& funcname, int functype, const Json::Value& data);

    // Often: what lives on the channel has a beat of a second, by the server's clock.
    void pass();
    bool isAnybodyThere() const { return !lines.empty(); }
    bool isThere(const std::string& playerCode) const;

private:
    struct Line {
        Send send;
        std::string playerCode;             // empty until he has proved himself
        std::map<long, std::string> unread; // id to frame
    };

    void send(Line& line, const std::string& funcname, int functype, const Json::Value& data);
    bool takeReceipt(Line& line, const std::string& text);
    void takeMessage(Line& line, const std::string& text);

    Cloud& cloud;
    std::map<int, Line> lines;
    long lastId = 0;
    long lastBeat = 0;
};

// For features, while they answer a call: a message to another player, if he is there.
void tellPlayer(const std::string& playerCode, const std::string& funcname, int functype, const Json::Value& data);
bool isOnChannel(const std::string& playerCode);
