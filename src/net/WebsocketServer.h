#pragma once

// What is called with the answers to a function: the text that was stored with it, and
// what the relay says.
using WebsocketHandler = std::function<void(void* data, Json::Value& messageData)>;

struct WebsocketCallback {
    std::string data;
    WebsocketHandler callback;
};

// The channel to the relay of the present game server, on which the real-time rooms and
// their battles talk: one connection, kept alive by a heartbeat that counts the main
// layer's frames, and opened again once after each loss. The room screens open and close it; while
// one of them or a room's battle is shown, PVPDataManager::keepLine goes on trying.
//
// A frame from the relay reads "head&id&payload&head". Its payload is a JSON object with
// "functype", "funcname", "maId" and "messageData"; all but the channel's own four
// messages are acknowledged by their id.
class WebsocketServer : public WebSocket::Delegate {
public:
    static WebsocketServer* getInstance();

    // Takes the server's web address as well. An empty one leaves the connection alone.
    void openWebsocketServer(std::string address);
    void startWebsocketServer() { openWebsocketServer(m_sUrl); }
    // Neither was it closed on purpose, nor is it being opened again.
    bool isLost() const { return m_pSocket && m_pSocket->getReadyState() == WebSocket::State::CLOSED; }
    void reconnect();
    void closeWebsocketServer();
    void OnTimer(); // once a frame

    // The callback hears the answers to the message's function, from now on. False, and nothing
    // happens, while the channel is not open.
    bool sendMessage(const std::string& json, const std::string& data, WebsocketHandler callback);
    void registerCallback(const std::string& funcname, const std::string& data, WebsocketHandler callback);

    void onOpen(WebSocket*) override;
    void onMessage(WebSocket*, const WebSocket::Data& data) override;
    void onClose(WebSocket*) override { reconnect(); }
    void onError(WebSocket*, const WebSocket::ErrorCode&) override { reconnect(); }

private:
    // The payload; empty for a damaged frame, which the relay is told of.
    std::string checkMess(const std::string& frame);
    bool control(const std::string& funcname, const Json::Value& messageData); // false: an ordinary message
    void handler(const std::string& funcname, const std::string& functype, Json::Value messageData);
    void broadcast(const std::string& name, const Json::Value& data);
    void announceReconnect();
    void send(const std::string& text);

    void resetTimer() { m_iTimer = 1; }
    void resetHeadCheck() { m_iHeadCheck = 0; }
    void resetConnect() { m_bReconnect = false; }

    int m_iTimer = 0;     // frames of silence; 0 while the heartbeat is off
    int m_iHeadCheck = 0; // pings without an answer
    // Set from a loss or a closing until a connection stands: nothing is opened again meanwhile.
    bool m_bReconnect = false;
    std::string m_sUrl;
    std::string m_sConnectId; // how the relay knows this player
    std::map<std::string, WebsocketCallback> m_callbackMap;
    std::unique_ptr<WebSocket> m_pSocket;
};
