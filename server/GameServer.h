#pragma once

#include "server/Cloud.h"
#include "server/HttpRequestText.h"
#include "server/Relay.h"
#include "server/UpdateFiles.h"

// The local game server: the cloud functions, the page for deleting an account, the
// update and the message channel, on a free port of this machine alone. One thread does it all.
class GameServer {
public:
    explicit GameServer(ServerOptions options);
    ~GameServer();
    GameServer(const GameServer&) = delete;

    // 0 when no port could be had.
    int getPort() const { return port; }
    std::string getCloudHost() const { return "http://127.0.0.1:" + std::to_string(port); }
    std::string getChannelHost() const { return "ws://127.0.0.1:" + std::to_string(port); }
    // Sends the game here. To be called before it starts.
    void setGameHosts() const;
    // The functions that were asked for and refused because nobody serves them.
    std::set<std::string> getUnserved() const { return cloud.getUnserved(); }

private:
    struct Connection {
        // Hangs up on a peer that goes on asking and does not read.
        void send(const std::string& bytes);

        int socket = -1;
        std::string arrived;
        std::string leaving;
        long lastHeard = 0;
        bool isStuck = false; // nothing of what waited at the last sweep has left since
        bool isChannel = false;
        bool mayContinue = false; // the client was told to send its body
        bool closesAfter = false; // once all has left
        std::string message;      // of a web socket, whose other frames are to come
        std::string slowly;       // leaves a portion at a time, as over a long line
        size_t portion = 0;
    };

    bool listen();
    void run();
    void accept();
    void serve(int socket, uint32_t events);
    bool read(int socket, Connection& connection);
    void takeRequests(int socket, Connection& connection);
    void answer(int socket, Connection& connection, const HttpRequestText& request);
    bool answerUpdate(Connection& connection, const HttpRequestText& request);
    void sendPortions();
    void openChannel(int socket, Connection& connection, const std::string& key);
    void takeFrames(int socket, Connection& connection);
    bool write(int socket, Connection& connection);
    void close(int socket);
    void closeSilentOnes();

    Cloud cloud;
    Relay relay;
    UpdateFiles update;
    int patchMilliseconds;
    std::map<int, Connection> connections;
    int listener = -1;
    int poller = -1;
    int stopper = -1;
    int port = 0;
    long lastSweep = 0;
    int slowOnes = 0; // connections with something that leaves slowly
    std::thread thread;
};
