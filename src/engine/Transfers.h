// The thread of the network.
#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

#include <curl/curl.h>

namespace engine {

// One exchange with a web server. All operations run on the network's thread.
class Transfer {
public:
    virtual ~Transfer() = default;
    virtual void prepare(CURL* curl) = 0;
    // False gives up.
    virtual bool receive(const char* bytes, size_t length) = 0;
    virtual void receiveHeader(const char*, size_t) {}
    // Not called for what was cancelled.
    virtual void finish(CURL* curl, CURLcode result, const char* error) = 0;

    std::atomic<bool> cancelled{false};

private:
    friend class Transfers;
    char error[CURL_ERROR_SIZE] = "";
};

// Runs many transfers at once on one thread; connections are kept for the next ones.
// Peers of secure connections are checked, always.
class Transfers {
public:
    static Transfers& getInstance();
    ~Transfers();
    void start(std::shared_ptr<Transfer> transfer);
    // After `cancelled` was set: drops it soon.
    void wake();
    // An authority to trust besides the system's.
    void setAuthority(const std::string& caFile);
    // How many times as long as usual a peer may take, where many programs share a machine.
    void setPatience(int times) { patience = times; }
    int getPatience() const { return patience; }

private:
    Transfers();
    void run();
    void signal();
    void waitForEvents();
    static int watchSocket(CURL* curl, curl_socket_t socket, int what, void* self, void* known);
    static int setTimer(CURLM* multi, long milliseconds, void* self);
    void startWaiting();
    void begin(std::shared_ptr<Transfer> transfer, const std::string& trusted);
    void finishDone();
    void dropCancelled();
    void remove(CURL* curl);

    using Clock = std::chrono::steady_clock;

    CURLM* multi;
    int events;                             // tells which sockets have something to say
    int doorbell;                           // rung by other threads
    std::optional<Clock::time_point> timer; // when the library wants to be called next
    std::mutex lock;
    std::deque<std::shared_ptr<Transfer>> waiting;
    std::string authority;
    std::atomic<int> patience{1};
    std::atomic<bool> ending{false}, cancelling{false};
    std::unordered_map<CURL*, std::shared_ptr<Transfer>> running;
    std::vector<CURL*> idle;
    std::thread thread;
};

} // namespace engine
