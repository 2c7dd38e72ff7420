/*
 * Connects a delegate on the main thread with a socket service that works on its own thread.
 * init() reads the address into a fresh connection object and hands it to the service; the
 * service's reports are queued to the main thread and change the state there before the delegate
 * hears of them. Socket and connection point at each other, and clearing the connection's pointer
 * silences whatever is still queued.
 */
#include "engine/WebSocket.h"

#include "engine/Director.h"
#include "engine/SocketService.h"

namespace engine {

namespace {

// "ws://host:port/path"; false for anything else.
bool readAddress(const std::string& url, SocketLine& line) {
    line.secure = url.starts_with("wss://");
    if (!line.secure && !url.starts_with("ws://")) return false;
    const size_t hostAt = line.secure ? 6 : 5;
    const size_t pathAt = std::min(url.find_first_of("/?#", hostAt), url.size());
    std::string place = url.substr(hostAt, pathAt - hostAt);
    line.port = line.secure ? 443 : 80;
    const size_t colon = place.rfind(':');
    // A colon inside brackets belongs to an IPv6 address: "[::1]" keeps the standard port,
    // "[::1]:9000" sets 9000.
    if (colon != std::string::npos && place.find(']', colon) == std::string::npos) {
        const std::string digits = place.substr(colon + 1);
        // Five digits at most keep atoi within range; 65536 to 99999 are refused at the end.
        if (digits.empty() || digits.size() > 5 || digits.find_first_not_of("0123456789") != std::string::npos)
            return false;
        line.port = std::atoi(digits.c_str());
        place.resize(colon);
    }
    if (place.starts_with('[') && place.ends_with(']')) place = place.substr(1, place.size() - 2);
    line.host = place;
    line.path = url.substr(pathAt, url.find('#') - pathAt);
    if (!line.path.starts_with('/')) line.path = "/" + line.path;
    const auto isPlain = [](char c) { return c > ' ' && c != 0x7F; };
    return !place.empty() && place.find('@') == std::string::npos && line.port > 0 && line.port < 65536 &&
           std::all_of(url.begin(), url.end(), isPlain);
}

} // namespace

// One opening of the socket. Its reports come from the service's thread, wait for the
// next frame, and end when the socket has moved on to another connection.
struct WebSocket::Connection : SocketLine, std::enable_shared_from_this<Connection> {
    WebSocket* socket = nullptr; // main thread only; null: nobody listens
    Delegate* delegate = nullptr;
    // Read and changed on the main thread only, so it needs no lock.
    State state = State::CONNECTING;

    void onOpened() override {
        report([](Connection& c) {
            // close() may have been called while this report waited, and then the opening is no
            // longer told.
            if (c.state != State::CONNECTING) return;
            c.state = State::OPEN;
            c.delegate->onOpen(c.socket);
        });
    }

    void onReceived(std::string bytes, bool binary) override {
        report([bytes = std::move(bytes), binary](Connection& c) {
            if (c.state != State::OPEN) return;
            // The data points into this report's own copy and is gone once onMessage returns.
            const Data data{bytes.c_str(), static_cast<long>(bytes.size()), binary};
            c.delegate->onMessage(c.socket, data);
        });
    }

    void onEnded(End end) override {
        report([end](Connection& c) {
            // A failure after our own close() still counts as a close, not as an error.
            const bool closing = c.state == State::CLOSING || end == End::CLOSED;
            c.state = State::CLOSED;
            // Cleared before the delegate is called, so this is the last report, and the delegate
            // may start or destroy the socket from within it.
            WebSocket* listener = std::exchange(c.socket, nullptr);
            if (closing)
                c.delegate->onClose(listener);
            else
                c.delegate->onError(listener,
                                    end == End::TIMED_OUT ? ErrorCode::TIME_OUT : ErrorCode::CONNECTION_FAILURE);
        });
    }

private:
    void report(std::function<void(Connection&)> message) {
        // The shared pointer keeps the connection alive until the frame that runs the report, even
        // if the socket has dropped it by then.
        Director::getInstance()->runOnMainThread([self = shared_from_this(), message = std::move(message)] {
            if (self->socket) message(*self);
        });
    }
};

WebSocket::WebSocket() = default;

WebSocket::~WebSocket() { abandon(); }

void WebSocket::abandon() {
    if (!connection) return;
    // Must be cleared on the main thread, where the reports check it; from here on the delegate
    // hears nothing of this connection, not even onClose.
    connection->socket = nullptr;
    SocketService::getInstance().close(connection);
    connection = nullptr;
}

bool WebSocket::init(Delegate& delegate, const std::string& address, const std::vector<std::string>& protocols,
                     const std::string& caFile) {
    // The old connection ends even if the new address turns out to be unusable.
    abandon();
    auto opened = std::make_shared<Connection>();
    if (!readAddress(address, *opened)) return false;
    url = address;
    opened->socket = this;
    opened->delegate = &delegate;
    opened->caFile = caFile;
    // Joins the names to one list: "a" and "b" become "a, b".
    for (const std::string& protocol : protocols)
        opened->protocols += (opened->protocols.empty() ? "" : ", ") + protocol;
    connection = opened;
    // Comes last, since the service's thread may use the connection from now on.
    SocketService::getInstance().open(opened);
    return true;
}

void WebSocket::send(const std::string& text) {
    // Text sent before opening or after closing is dropped silently, not queued.
    if (connection && connection->state == State::OPEN) SocketService::getInstance().send(connection, text);
}

void WebSocket::close() {
    if (!connection || connection->state == State::CLOSING || connection->state == State::CLOSED) return;
    // The connection is kept, with its listener, so that onEnded can still report the close.
    connection->state = State::CLOSING;
    SocketService::getInstance().close(connection);
}

WebSocket::State WebSocket::getReadyState() const { return connection ? connection->state : State::CLOSED; }

} // namespace engine
