#include "engine/Transfers.h"

#include <csignal>
#include <sys/epoll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

namespace engine {

namespace {

// More wait for their turn, which costs less than more connections would.
const size_t kAtOnce = 64;
const int kEventsAtOnce = 64;
const long kConnectSeconds = 15;
const long kMostRedirects = 5;

// Writing to a connection that the peer has closed is an error, not the end of the process.
void ignoreBrokenPipes() {
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
}

size_t receive(char* bytes, size_t size, size_t count, void* transfer) {
    return static_cast<Transfer*>(transfer)->receive(bytes, size * count) ? size * count : 0;
}

size_t receiveHeader(char* bytes, size_t size, size_t count, void* transfer) {
    static_cast<Transfer*>(transfer)->receiveHeader(bytes, size * count);
    return size * count;
}

// A connection to a server: what is watched for there, and whether no request has it.
struct Connection {
    uint32_t events = 0;
    bool isResting = true;
};

// By socket. Of the network's thread, and of who takes it down.
std::unordered_map<int, Connection>& connections() {
    static auto* const all = new std::unordered_map<int, Connection>();
    return *all;
}

curl_socket_t openConnection(void*, curlsocktype, curl_sockaddr* address) {
    const int socket = ::socket(address->family, address->socktype | SOCK_CLOEXEC, address->protocol);
    if (socket >= 0) connections()[socket] = {};
    return socket;
}

int closeConnection(void*, curl_socket_t socket) {
    connections().erase(socket);
    return ::close(socket);
}

// True for a connection that no request has. It speaks up only to end, which the library
// finds out before it uses it again; until then nothing more is watched there.
bool dropResting(int events, int socket) {
    const auto connection = connections().find(socket);
    if (connection == connections().end() || !connection->second.isResting) return false;
    epoll_ctl(events, EPOLL_CTL_DEL, socket, nullptr);
    connection->second.events = 0;
    return true;
}

} // namespace

// The library is set up first, so that it is taken down after the thread has ended.
Transfers& Transfers::getInstance() {
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    static Transfers instance;
    static_cast<void>(ready);
    return instance;
}

Transfers::Transfers()
    : multi(curl_multi_init()), events(epoll_create1(EPOLL_CLOEXEC)), doorbell(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
    // Else connections are closed whenever few transfers happen to be under way.
    curl_multi_setopt(multi, CURLMOPT_MAXCONNECTS, static_cast<long>(kAtOnce));
    curl_multi_setopt(multi, CURLMOPT_SOCKETFUNCTION, watchSocket);
    curl_multi_setopt(multi, CURLMOPT_SOCKETDATA, this);
    curl_multi_setopt(multi, CURLMOPT_TIMERFUNCTION, setTimer);
    curl_multi_setopt(multi, CURLMOPT_TIMERDATA, this);
    watchSocket(nullptr, doorbell, CURL_POLL_IN, this, nullptr);
    thread = std::thread([this] { run(); });
}

Transfers::~Transfers() {
    ending = true;
    signal();
    thread.join();
    while (!running.empty()) remove(running.begin()->first);
    for (CURL* curl : idle) curl_easy_cleanup(curl);
    curl_multi_cleanup(multi);
    ::close(events);
    ::close(doorbell);
}

void Transfers::signal() { eventfd_write(doorbell, 1); }

void Transfers::start(std::shared_ptr<Transfer> transfer) {
    std::unique_lock guard(lock);
    waiting.push_back(std::move(transfer));
    const bool first = waiting.size() == 1;
    guard.unlock();
    if (first) signal();
}

void Transfers::wake() {
    cancelling = true;
    signal();
}

void Transfers::setAuthority(const std::string& caFile) {
    std::lock_guard guard(lock);
    authority = caFile;
}

void Transfers::run() {
    ignoreBrokenPipes();
    while (!ending) {
        startWaiting();
        waitForEvents();
        finishDone();
        if (cancelling.exchange(false)) dropCancelled();
    }
}

// Only the connections that something has happened to are looked at: with many open
// that costs far less than asking each of them.
void Transfers::waitForEvents() {
    int patience = -1;
    if (timer) {
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(*timer - Clock::now());
        patience = static_cast<int>(std::max<long long>(left.count(), 0));
    }
    std::array<epoll_event, kEventsAtOnce> happened;
    const int count = epoll_wait(events, happened.data(), kEventsAtOnce, patience);
    int open = 0;
    for (int i = 0; i < count; ++i) {
        const epoll_event& event = happened[static_cast<size_t>(i)];
        if (event.data.fd == doorbell) {
            eventfd_t rings = 0;
            eventfd_read(doorbell, &rings);
            continue;
        }
        if (dropResting(events, event.data.fd)) continue;
        const int what = (event.events & EPOLLIN ? CURL_CSELECT_IN : 0) |
                         (event.events & EPOLLOUT ? CURL_CSELECT_OUT : 0) |
                         (event.events & (EPOLLERR | EPOLLHUP) ? CURL_CSELECT_ERR : 0);
        curl_multi_socket_action(multi, event.data.fd, what, &open);
    }
    if (!timer || Clock::now() < *timer) return;
    timer.reset();
    curl_multi_socket_action(multi, CURL_SOCKET_TIMEOUT, 0, &open);
}

// A connection that rests stays watched for answers: the next request wants just that.
// Other sockets are the library's own, which closes them without a word.
int Transfers::watchSocket(CURL*, curl_socket_t socket, int what, void* self, void*) {
    const int watch = static_cast<Transfers*>(self)->events;
    const bool isDone = what == CURL_POLL_REMOVE;
    uint32_t wanted = (what & CURL_POLL_IN ? EPOLLIN : 0u) | (what & CURL_POLL_OUT ? EPOLLOUT : 0u);
    if (const auto connection = connections().find(socket); connection != connections().end()) {
        if (isDone) wanted = EPOLLIN;
        connection->second.isResting = isDone;
        if (std::exchange(connection->second.events, wanted) == wanted) return 0;
    } else if (isDone) {
        epoll_ctl(watch, EPOLL_CTL_DEL, socket, nullptr);
        return 0;
    }
    epoll_event event{};
    event.events = wanted;
    event.data.fd = socket;
    if (epoll_ctl(watch, EPOLL_CTL_MOD, socket, &event) != 0) epoll_ctl(watch, EPOLL_CTL_ADD, socket, &event);
    return 0;
}

int Transfers::setTimer(CURLM*, long milliseconds, void* self) {
    std::optional<Clock::time_point>& timer = static_cast<Transfers*>(self)->timer;
    if (milliseconds < 0)
        timer.reset();
    else
        timer = Clock::now() + std::chrono::milliseconds(milliseconds);
    return 0;
}

void Transfers::startWaiting() {
    std::unique_lock guard(lock);
    while (!waiting.empty() && running.size() < kAtOnce) {
        std::shared_ptr<Transfer> transfer = std::move(waiting.front());
        waiting.pop_front();
        const std::string trusted = authority;
        guard.unlock();
        if (!transfer->cancelled) begin(std::move(transfer), trusted);
        guard.lock();
    }
}

void Transfers::begin(std::shared_ptr<Transfer> transfer, const std::string& trusted) {
    CURL* curl = idle.empty() ? curl_easy_init() : idle.back();
    if (!idle.empty()) idle.pop_back();
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, kConnectSeconds * patience);
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, kMostRedirects);
    curl_easy_setopt(curl, CURLOPT_OPENSOCKETFUNCTION, openConnection);
    curl_easy_setopt(curl, CURLOPT_CLOSESOCKETFUNCTION, closeConnection);
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, transfer->error);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, transfer.get());
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, receiveHeader);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, transfer.get());
    if (!trusted.empty()) curl_easy_setopt(curl, CURLOPT_CAINFO, trusted.c_str());
    transfer->prepare(curl);
    // What was asked for securely never comes from elsewhere.
    const char* url = nullptr;
    curl_easy_getinfo(curl, CURLINFO_EFFECTIVE_URL, &url);
    const bool secure = url && strncasecmp(url, "https:", 6) == 0;
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, secure ? "https" : "http,https");
    running[curl] = std::move(transfer);
    curl_multi_add_handle(multi, curl);
}

void Transfers::finishDone() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURL* curl = message->easy_handle;
        const CURLcode result = message->data.result;
        const std::shared_ptr<Transfer> transfer = running[curl];
        if (!transfer->cancelled)
            transfer->finish(curl, result, *transfer->error ? transfer->error : curl_easy_strerror(result));
        remove(curl);
    }
}

void Transfers::dropCancelled() {
    std::vector<CURL*> dropped;
    for (const auto& [curl, transfer] : running) {
        if (transfer->cancelled) dropped.push_back(curl);
    }
    for (CURL* curl : dropped) remove(curl);
}

void Transfers::remove(CURL* curl) {
    curl_multi_remove_handle(multi, curl);
    curl_easy_reset(curl);
    idle.push_back(curl);
    running.erase(curl);
}

} // namespace engine
