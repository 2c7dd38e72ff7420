// Text both ways.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {

// Text frames over ws or wss, whose peer is checked. All four reports come on the
// main thread, and never after close() for the socket's next life.
class WebSocket {
public:
    struct Data {
        const char* bytes = nullptr;
        long len = 0;
        bool isBinary = false;
    };
    enum class ErrorCode { TIME_OUT, CONNECTION_FAILURE, UNKNOWN };
    enum class State { CONNECTING, OPEN, CLOSING, CLOSED };
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void onOpen(WebSocket*) {}
        virtual void onMessage(WebSocket*, const Data&) {}
        virtual void onClose(WebSocket*) {}
        virtual void onError(WebSocket*, const ErrorCode&) {}
    };

    WebSocket();
    ~WebSocket();
    // False for an address that is none. The delegate outlives the socket.
    bool init(Delegate& delegate, const std::string& url, const std::vector<std::string>& protocols = {},
              const std::string& caFile = "");
    void send(const std::string& text);
    // The delegate hears onClose in a later frame, unless the object dies first.
    void close();
    State getReadyState() const;
    const std::string& getUrl() const { return url; }

private:
    void abandon();
    struct Connection;
    std::shared_ptr<Connection> connection;
    std::string url;
};

} // namespace engine
