/*
 * Keeps one socket open to the relay and sorts what arrives on it. A text frame is unwrapped by
 * checkMess, parsed and offered to control; what control leaves is acknowledged and goes on to
 * handler, which makes an engine event, a prompt or a callback of it. OnTimer measures silence in
 * frames and answers it first with pings, then with a new connection. Opening, closing and loss
 * share m_bReconnect and m_iTimer, so the order in which these are set matters.
 */
#include "net/WebsocketServer.h"

#include "model/JsonFields.h"
#include "net/ITools.h"
#include "net/NetData.h"
#include "net/PVPDataManager.h"
#include "net/ServerTool.h"

namespace {

constexpr int kHeartbeat = 1800; // frames: half a minute
constexpr int kMostPings = 2;

enum FuncType { kEvent = 0, kNamedEvent = 2, kPrompt = 999 };

// The relay listens at the server's web address. What was safe there stays safe here.
std::string socketAddress(const std::string& address) {
    if (address.starts_with("https://")) return "wss" + address.substr(5);
    if (address.starts_with("http://")) return "ws" + address.substr(4);
    return address;
}

} // namespace

WebsocketServer* WebsocketServer::getInstance() {
    // Never destroyed: the engine's sockets end before it would.
    static WebsocketServer* const instance = new WebsocketServer;
    return instance;
}

// --- the connection -------------------------------------------------------

void WebsocketServer::openWebsocketServer(std::string address) {
    if (address.empty()) return;
    m_sUrl = socketAddress(address);
    // Drops the former socket first. This also sets m_bReconnect, so a late report of its end does
    // not open yet another one.
    closeWebsocketServer();
    m_pSocket = std::make_unique<WebSocket>();
    m_pSocket->init(*this, m_sUrl);
}

void WebsocketServer::reconnect() {
    PVPDataManager::getInstance()->endWait(); // no answer will come
    // A second loss before onOpen stops here, which limits the attempts to one for each loss.
    if (m_bReconnect) return;
    m_iTimer = 0;
    m_bReconnect = true;
    openWebsocketServer(m_sUrl);
}

void WebsocketServer::closeWebsocketServer() {
    if (!m_pSocket) return;
    // Both are set before close, so that an onClose caused by it finds the flag and does not
    // reconnect.
    m_iTimer = 0;
    m_bReconnect = true;
    m_pSocket->close();
    m_pSocket = nullptr;
}

void WebsocketServer::onOpen(WebSocket*) {
    resetTimer();
    resetConnect();
    resetHeadCheck();
}

void WebsocketServer::OnTimer() {
    // Zero means off and is not counted. From 1 the limit is reached after 1799 calls without a
    // reset.
    if (m_iTimer <= 0 || ++m_iTimer != kHeartbeat) return;
    if (m_iHeadCheck < kMostPings) {
        ++m_iHeadCheck;
        resetTimer();
        send("ws-ping");
        return;
    }
    // The third silence in a row, after two pings without a pong. The flag must be cleared first,
    // since reconnect does nothing while it is set.
    resetConnect();
    reconnect();
}

// --- messages to the relay ------------------------------------------------

bool WebsocketServer::sendMessage(const std::string& json, const std::string& data, WebsocketHandler callback) {
    if (!m_pSocket || m_pSocket->getReadyState() != WebSocket::State::OPEN) return false;
    const Json::Value message = parseJson(json);
    if (message.size() == 0) return false;
    // Stored before the sending, so that the answer finds it. The answer is matched by funcname
    // alone: a second request for the same function takes the place of the first.
    registerCallback(jsonText(message, "funcname"), data, std::move(callback));
    send(json);
    return true;
}

void WebsocketServer::registerCallback(const std::string& funcname, const std::string& data,
                                       WebsocketHandler callback) {
    m_callbackMap[funcname] = {data, std::move(callback)};
}

void WebsocketServer::announceReconnect() {
    const std::string token = ServerTool::getInstance()->getGameToken();
    send(NetForm().add("functype", "1").add("funcname", "reconnect").add("gameToken", token).body());
}

void WebsocketServer::send(const std::string& text) {
    if (m_pSocket) m_pSocket->send(text);
}

// --- messages from the relay ----------------------------------------------

std::string WebsocketServer::checkMess(const std::string& frame) {
    // In "h&7&{...}&h" the id is 7 and the payload lies between the second and the last "&", so it
    // may hold such signs itself. If head and tail differ, "7&0" goes back and the frame is
    // dropped.
    const size_t headEnd = frame.find('&');
    if (headEnd == std::string::npos) return frame; // a bare payload
    const size_t idEnd = frame.find('&', headEnd + 1);
    const size_t tailAt = frame.rfind('&');
    const std::string tail = frame.substr(tailAt + 1);
    if (frame.compare(0, headEnd, tail) != 0) {
        send(frame.substr(headEnd + 1, idEnd - headEnd - 1) + "&0");
        return {};
    }
    if (idEnd == std::string::npos) return {};
    return idEnd == tailAt ? tail : frame.substr(idEnd + 1, tailAt - idEnd - 1);
}

void WebsocketServer::onMessage(WebSocket*, const WebSocket::Data& data) {
    if (data.isBinary) return;
    const std::string payload = checkMess(data.bytes);
    if (payload.empty()) return;
    const Json::Value message = parseJson(payload);
    if (message.size() == 0) return;
    // Before anybody hears of it: he may close the channel.
    resetTimer();
    const std::string funcname = jsonText(message, "funcname");
    const Json::Value& messageData = jsonMember(message, "messageData");
    if (control(funcname, messageData)) return;
    // This acknowledgement takes its id from the JSON, the refusal in checkMess from the frame. It
    // goes out before handler, whose listeners may close the socket.
    send(jsonText(message, "maId") + "&1");
    handler(funcname, jsonText(message, "functype"), messageData);
}

bool WebsocketServer::control(const std::string& funcname, const Json::Value& messageData) {
    if (funcname == "ws-pong")
        resetHeadCheck();
    else if (funcname == "reconnect")
        m_sConnectId = jsonText(messageData, "id");
    else if (funcname == "pvpReconnect")
        PVPDataManager::getInstance()->pvpReconnect(messageData);
    else if (funcname == "ws-listening")
        announceReconnect();
    else
        return false;
    return true;
}

void WebsocketServer::handler(const std::string& funcname, const std::string& functype, Json::Value messageData) {
    // A text that is no number reads as 0 and is broadcast as an event. Any number but 0, 2 and
    // 999 goes to the stored callback.
    switch (std::strtol(functype.c_str(), nullptr, 10)) {
    case kEvent:
    case kNamedEvent: broadcast(funcname, messageData); return;
    case kPrompt:
        PVPDataManager::getInstance()->endWait();
        return ITools::getInstance()->createGlobalPrompt(jsonText(messageData, "result"), false);
    default: break;
    }
    const auto found = m_callbackMap.find(funcname);
    if (found == m_callbackMap.end() || !found->second.callback) return;
    // A copy, since the callback may ask again, and so replace itself.
    const WebsocketHandler callback = found->second.callback;
    // If the callback registers itself anew, the map entry is overwritten in place: the pointer
    // stays valid but then shows the new text.
    callback(&found->second.data, messageData);
}

void WebsocketServer::broadcast(const std::string& name, const Json::Value& data) {
    // The record lives only during the dispatch; a listener that needs the payload later must copy
    // it.
    NetData record;
    record.payload = data;
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(name, &record);
}
