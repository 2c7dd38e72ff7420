// Placeholder
#pragma once

// The channel on which other players' moves arrive.
class WebsocketServer {
public:
    static WebsocketServer* getInstance() {
        static WebsocketServer instance;
        return &instance;
    }

    void OnTimer() {}
};
