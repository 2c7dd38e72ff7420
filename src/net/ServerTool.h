// Placeholder
#pragma once

// The server that the player is on, and what he proves himself with there.
class ServerTool {
public:
    static ServerTool* getInstance() {
        static ServerTool instance;
        return &instance;
    }
    int getCurServer() const { return 999; } // none chosen
    void setCurServer(int) {}
    void setInitCurServer(int) {}
    void loadServerData(Json::Value) {}
    std::string getObjID() const { return {}; }
    void setObjID(std::string) {}
    void setMarkCode(std::string) {}
    std::string getGameToken() const { return {}; }
    int getUploadAuthority() const { return 0; }
    void setSignStatu(int) {}
    long getServerTime() const { return std::time(nullptr); }
};
