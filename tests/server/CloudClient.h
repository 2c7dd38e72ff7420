#pragma once

#include "server/ServerOptions.h"

// A client of the tests' own, which can also ask the local server what the game never
// would. Each holds one connection.
class CloudClient {
public:
    struct Reply {
        int status = 0; // 0: the server hung up
        std::string text;
        Json::Value body;
        Json::Value result;
    };
    // Names and values in their order; texts get quotes.
    using Fields = std::vector<std::pair<const char*, Json::Value>>;

    CloudClient(int port, const ServerOptions& options) : port(port), options(options) {}
    ~CloudClient() { close(); }

    // Signed and with its check value, as the game does it. bodyOnly: fields that the check
    // value leaves out.
    Reply call(const std::string& function, const Fields& fields, const Fields& bodyOnly = {});
    Reply post(const std::string& function, const std::string& body, const std::string& headers);
    // Raw bytes, and what comes back until an answer is whole or the server hangs up.
    Reply send(const std::string& bytes);
    // Reads nothing; false when the server has hung up.
    bool write(const std::string& bytes);
    std::string headers() const;
    std::string bodyOf(const Fields& fields, const Fields& bodyOnly = {}) const;

    // Registers, makes a role and returns its record.
    Json::Value enter(const std::string& name, const std::string& nickname, int server = 1);

    std::string gameToken;

private:
    bool open();
    void close();

    int port;
    ServerOptions options;
    int socket = -1;
    std::string arrived; // and not read yet
};
