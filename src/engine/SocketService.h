// The thread of the open sockets.
#pragma once

#include <atomic>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

struct lws;
struct lws_context;
struct lws_vhost;

namespace engine {

// One connection as the service sees it. The three reports come on its thread.
class SocketLine {
public:
    enum class End { CLOSED, FAILED, TIMED_OUT };
    virtual ~SocketLine() = default;
    virtual void onOpened() = 0;
    virtual void onReceived(std::string bytes, bool binary) = 0;
    // The last one; comes once for every line.
    virtual void onEnded(End end) = 0;

    bool secure = false;
    std::string host, path, protocols, caFile;
    int port = 0;

private:
    friend class SocketService;
    lws* wsi = nullptr;
    bool opened = false, closing = false, ended = false;
    std::deque<std::string> outgoing;
    std::string incoming;
};

// Serves all web sockets on one thread. The peers of secure ones are checked.
class SocketService {
public:
    static SocketService& getInstance();
    ~SocketService();
    void open(std::shared_ptr<SocketLine> line);
    void send(std::shared_ptr<SocketLine> line, const std::string& text);
    // What was sent before still goes out.
    void close(std::shared_ptr<SocketLine> line);

    // Called by the library on the thread.
    int handle(lws* wsi, int reason, void* bytes, size_t length);

private:
    enum class Kind { OPEN, SEND, CLOSE };
    struct Order {
        Kind kind;
        std::shared_ptr<SocketLine> line;
        std::string text;
    };
    SocketService();
    void run();
    void give(Order order);
    void takeOrders();
    void connect(const std::shared_ptr<SocketLine>& line);
    void requestClose(SocketLine& line);
    int write(SocketLine& line);
    bool receive(SocketLine& line, const char* bytes, size_t length);
    void end(SocketLine& line, SocketLine::End reason);
    lws_vhost* hostFor(const std::string& caFile);

    lws_context* context = nullptr;
    std::mutex lock;
    std::vector<Order> orders;
    std::atomic<bool> ending{false};
    std::map<SocketLine*, std::shared_ptr<SocketLine>> lines;
    std::map<std::string, lws_vhost*> hosts; // by the authority that they trust
    std::thread thread;
};

} // namespace engine
