#pragma once

// The web socket's form: what a peer sends, frame by frame, and what goes back.
struct WebSocketFrame {
    enum Kind { more = 0, text = 1, binary = 2, close = 8, ping = 9, pong = 10 };

    int kind = 0;
    bool isLast = false;
    std::string content;
};

enum class FrameState { incomplete, complete, broken };

// Takes the next frame off the front of what has arrived.
FrameState takeFrame(std::string& arrived, WebSocketFrame* frame);
std::string frameBytes(WebSocketFrame::Kind kind, const std::string& content);
// What the opening reply has to say to the client's key.
std::string acceptKey(const std::string& key);
