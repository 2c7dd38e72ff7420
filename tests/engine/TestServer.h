#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <thread>
#include <vector>

typedef struct ssl_st SSL;
typedef struct ssl_ctx_st SSL_CTX;

// One connection to the test's server.
class Peer {
public:
    Peer(int socket, SSL* ssl) : socket(socket), ssl(ssl) {}
    ~Peer();
    Peer(const Peer&) = delete;

    // Empty when the other side has gone.
    std::string read(size_t most = 65536);
    bool write(const std::string& bytes);
    // Head and body of the next request; empty at the end of the connection.
    std::string readRequest();
    // Answers the handshake of a web socket.
    bool openWebSocket();
    std::string readFrame();
    void writeFrame(const std::string& text);

private:
    std::string readExactly(size_t length);
    int socket;
    SSL* ssl;
    std::string pending;
};

std::string httpReply(const std::string& body, int status = 200);

// Listens on a free port of the loopback address; every connection has a thread.
class TestServer {
public:
    using Serve = std::function<void(Peer&)>;
    // With a certificate file: secure. It is made for "localhost" where it is missing.
    explicit TestServer(Serve serve, const std::string& certificate = "");
    ~TestServer();
    std::string url(const std::string& scheme, const std::string& path = "/") const;

    int port = 0;

private:
    void accept();
    Serve serve;
    SSL_CTX* context = nullptr;
    int listener = -1;
    std::vector<std::thread> threads;
    std::vector<int> sockets;
    std::thread acceptor;
};

// Frames until it holds. False when it never does: nothing has been asked for a while, or the suite's own
// time is over.
bool stepUntil(const std::function<bool()>& holds);
// At most so long by the clock, for what should not happen.
bool stepUntil(const std::function<bool()>& holds, double seconds);
