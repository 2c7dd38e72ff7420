#include "server/GameServer.h"

#include "core/GameSettings.h"
#include "server/WebSocketFrames.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/epoll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

constexpr int kWaitingClients = 256;
constexpr size_t kMostConnections = 200; // of the 1024 files that a process may usually open
constexpr size_t kMostMessage = 1 << 20;
constexpr size_t kMostUnsent = 4 << 20;
constexpr int kSweepMilliseconds = 1000;
constexpr long kSilentSeconds = 300;
constexpr std::string_view kFunctions = "/1.1/functions/";
constexpr const char* kAccountPage = "/userLogout";
constexpr const char* kUpdateCheck = "/checkupdate";
constexpr std::string_view kPatchFiles = "/patchfiles/";
constexpr int kPortionMilliseconds = 20;
constexpr int kChannelMilliseconds = 100; // while somebody is on it

long now() {
    using namespace std::chrono;
    return duration_cast<seconds>(steady_clock::now().time_since_epoch()).count();
}

void watch(int poller, int operation, int socket, uint32_t events) {
    epoll_event event{};
    event.events = events;
    event.data.fd = socket;
    epoll_ctl(poller, operation, socket, &event);
}

} // namespace

GameServer::GameServer(ServerOptions options)
    : cloud(options), relay(cloud), update(options.patch), patchMilliseconds(options.patchMilliseconds) {
    if (!listen()) {
        engine::log("the local server finds no port: %s", std::strerror(errno));
        return;
    }
    thread = std::thread([this] { run(); });
}

GameServer::~GameServer() {
    if (thread.joinable()) {
        const uint64_t one = 1;
        if (::write(stopper, &one, sizeof one) == sizeof one)
            thread.join();
        else
            std::abort();
    }
    for (const auto& [socket, connection] : connections) ::close(socket);
    for (const int file : {listener, poller, stopper})
        if (file >= 0) ::close(file);
}

void GameServer::setGameHosts() const {
    GameSettings::getInstance().set("cloudHost", getCloudHost());
    GameSettings::getInstance().set("channelHost", getChannelHost());
    GameSettings::getInstance().set("updateCheck", getCloudHost() + kUpdateCheck);
    GameSettings::getInstance().set("patchFiles", getCloudHost() + std::string(kPatchFiles));
}

bool GameServer::listen() {
    listener = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    poller = epoll_create1(EPOLL_CLOEXEC);
    stopper = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
    if (listener < 0 || poller < 0 || stopper < 0) return false;
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (::bind(listener, plain, size) != 0 || ::listen(listener, kWaitingClients) != 0) return false;
    if (getsockname(listener, plain, &size) != 0) return false;
    port = ntohs(address.sin_port);
    watch(poller, EPOLL_CTL_ADD, listener, EPOLLIN);
    watch(poller, EPOLL_CTL_ADD, stopper, EPOLLIN);
    return true;
}

void GameServer::run() {
    std::array<epoll_event, 64> events;
    while (true) {
        const int idle = relay.isAnybodyThere() ? kChannelMilliseconds : kSweepMilliseconds;
        const int wait = slowOnes > 0 ? kPortionMilliseconds : idle;
        const int count = epoll_wait(poller, events.data(), events.size(), wait);
        for (int i = 0; i < count; ++i) {
            const int socket = events[static_cast<size_t>(i)].data.fd;
            if (socket == stopper) return;
            if (socket == listener)
                accept();
            else if (connections.count(socket))
                serve(socket, events[static_cast<size_t>(i)].events);
        }
        if (slowOnes > 0) sendPortions();
        relay.pass();
        closeSilentOnes();
    }
}

void GameServer::accept() {
    for (int socket; (socket = ::accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;) {
        if (connections.size() >= kMostConnections) {
            ::close(socket);
            continue;
        }
        const int on = 1;
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        connections[socket].socket = socket;
        connections[socket].lastHeard = now();
        watch(poller, EPOLL_CTL_ADD, socket, EPOLLIN);
    }
}

void GameServer::serve(int socket, uint32_t events) {
    Connection& connection = connections[socket];
    if (events & (EPOLLIN | EPOLLHUP | EPOLLERR)) {
        if (!read(socket, connection)) return close(socket);
        if (connection.closesAfter)
            connection.arrived.clear();
        else if (connection.isChannel)
            takeFrames(socket, connection);
        else
            takeRequests(socket, connection);
    }
    if (!write(socket, connection)) close(socket);
}

// False when the other side has gone.
bool GameServer::read(int socket, Connection& connection) {
    char bytes[65536];
    const ssize_t count = ::recv(socket, bytes, sizeof bytes, 0);
    if (count < 0) return errno == EAGAIN || errno == EINTR;
    connection.arrived.append(bytes, static_cast<size_t>(count));
    connection.lastHeard = now();
    return count > 0;
}

void GameServer::takeRequests(int socket, Connection& connection) {
    while (!connection.closesAfter && !connection.isChannel) {
        HttpRequestText request;
        const HttpRequestText::State state = request.take(connection.arrived);
        if (state == HttpRequestText::incomplete) {
            if (connection.mayContinue || !wantsToContinue(connection.arrived)) return;
            connection.mayContinue = true;
            connection.send("HTTP/1.1 100 Continue\r\n\r\n");
            return;
        }
        connection.mayContinue = false;
        connection.closesAfter = !request.staysOpen;
        if (state == HttpRequestText::complete)
            answer(socket, connection, request);
        else
            connection.send(httpReplyBytes(request.status, "text/plain", "", false));
    }
    if (connection.isChannel) takeFrames(socket, connection);
}

void GameServer::answer(int socket, Connection& connection, const HttpRequestText& request) {
    const auto reply = [&](int status, const char* type, const std::string& body) {
        connection.send(httpReplyBytes(status, type, body, request.staysOpen));
    };
    if (request.method == "POST" && request.path.starts_with(kFunctions)) {
        const std::string function = request.path.substr(kFunctions.size());
        const Cloud::Reply answer = cloud.answer(function, request.header("x-lc-id"), request.header("x-lc-sign"),
                                                 request.body, request.header("idempotency-key"));
        return reply(answer.status, "application/json", answer.text);
    }
    if (answerUpdate(connection, request)) return;
    if (request.path == kAccountPage) return reply(200, "text/html", cloud.accountPage(request.body));
    const std::string key = request.header("sec-websocket-key");
    if (request.method == "GET" && !key.empty()) return openChannel(socket, connection, key);
    reply(404, "text/plain", "");
}

bool GameServer::answerUpdate(Connection& connection, const HttpRequestText& request) {
    if (request.method == "POST" && request.path == kUpdateCheck) {
        connection.send(httpReplyBytes(200, "application/json", update.answerCheck(request.body), request.staysOpen));
        return true;
    }
    const std::string* file =
        request.path.starts_with(kPatchFiles) ? update.find(request.path.substr(kPatchFiles.size())) : nullptr;
    if (!file) return false;
    connection.closesAfter = true;
    connection.slowly = httpReplyBytes(200, "application/zip", *file, false);
    connection.portion = connection.slowly.size() * kPortionMilliseconds /
                             static_cast<size_t>(std::max(patchMilliseconds, kPortionMilliseconds)) +
                         1;
    ++slowOnes;
    return true;
}

void GameServer::sendPortions() {
    std::vector<int> gone;
    for (auto& [socket, connection] : connections) {
        if (connection.slowly.empty()) continue;
        connection.leaving += connection.slowly.substr(0, connection.portion);
        connection.slowly.erase(0, connection.portion);
        if (connection.slowly.empty()) --slowOnes;
        if (!write(socket, connection)) gone.push_back(socket);
    }
    for (const int socket : gone) close(socket);
}

void GameServer::openChannel(int socket, Connection& connection, const std::string& key) {
    connection.isChannel = true;
    connection.closesAfter = false; // its "Connection" header says "Upgrade"
    connection.send("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                    "Sec-WebSocket-Accept: " +
                    acceptKey(key) + "\r\n\r\n");
    relay.onOpen(socket, [this, socket](const std::string& text) {
        Connection& line = connections[socket];
        line.send(frameBytes(WebSocketFrame::text, text));
        watch(poller, EPOLL_CTL_MOD, socket, EPOLLIN | EPOLLOUT);
    });
}

void GameServer::takeFrames(int socket, Connection& connection) {
    WebSocketFrame frame;
    while (!connection.closesAfter) {
        const FrameState state = takeFrame(connection.arrived, &frame);
        if (state == FrameState::incomplete) return;
        if (state == FrameState::broken || frame.kind == WebSocketFrame::close ||
            connection.message.size() + frame.content.size() > kMostMessage) {
            connection.send(frameBytes(WebSocketFrame::close, ""));
            connection.closesAfter = true;
        } else if (frame.kind == WebSocketFrame::ping) {
            connection.send(frameBytes(WebSocketFrame::pong, frame.content));
        } else if (frame.kind <= WebSocketFrame::text) {
            connection.message += frame.content;
            if (frame.isLast) relay.onText(socket, std::exchange(connection.message, {}));
        }
    }
}

// The connection is closed by its next event, since the caller may still be using it.
void GameServer::Connection::send(const std::string& bytes) {
    if (leaving.size() <= kMostUnsent) {
        leaving += bytes;
        return;
    }
    closesAfter = true;
    ::shutdown(socket, SHUT_RDWR);
}

// False when the connection is done with.
bool GameServer::write(int socket, Connection& connection) {
    while (!connection.leaving.empty()) {
        const ssize_t count = ::send(socket, connection.leaving.data(), connection.leaving.size(), MSG_NOSIGNAL);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0 && errno != EAGAIN) return false;
        if (count < 0) break;
        connection.leaving.erase(0, static_cast<size_t>(count));
        connection.isStuck = false;
    }
    const bool isWaiting = !connection.leaving.empty();
    watch(poller, EPOLL_CTL_MOD, socket, isWaiting ? EPOLLIN | EPOLLOUT : EPOLLIN);
    return isWaiting || !connection.slowly.empty() || !connection.closesAfter;
}

void GameServer::close(int socket) {
    relay.onClose(socket);
    if (!connections[socket].slowly.empty()) --slowOnes;
    connections.erase(socket);
    ::close(socket);
}

// Half a request is no reason to keep a place for ever. Who only listens may be sent something at this very moment.
void GameServer::closeSilentOnes() {
    const long time = now();
    if (time == lastSweep) return;
    lastSweep = time;
    std::vector<int> silent;
    for (auto& [socket, connection] : connections) {
        const bool isHalf = !connection.arrived.empty() || connection.isStuck;
        connection.isStuck = !connection.leaving.empty();
        if (time - connection.lastHeard > (isHalf ? cloud.getOptions().halfRequestSeconds : kSilentSeconds))
            silent.push_back(socket);
    }
    for (const int socket : silent) close(socket);
}
