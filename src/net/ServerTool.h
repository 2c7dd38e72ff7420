// Placeholder
#pragma once

// The server that the player is on, and his token there.
class ServerTool {
public:
    static ServerTool* getInstance() {
        static ServerTool instance;
        return &instance;
    }
    int getCurServer() const { return 999; } // none chosen
};
