#pragma once

#include "server/World.h"

struct Account;
struct ServerOptions;

// One call of a cloud function, as its handler on the local server sees it.
struct ServerCall {
    const std::string& function;
    const Json::Value& fields; // the request's, checked
    Json::Value& player;       // the caller's stored record: what a handler changes is kept
    World& world;              // the other players of his server, and what they share
    long now;                  // seconds
    const Account& account;    // whose role this is; World::changeAccount changes it
    const ServerOptions& options;

    // Answers with a message that the player reads; 666 keeps the client from offering
    // to send again. To be used as `return call.refuse("…");`.
    Json::Value refuse(const std::string& message, int code = 666);

    int refusalCode = 0;
    std::string refusalText;
};

// What a function answers: the members of "result", without its check value.
using ServerFunction = std::function<Json::Value(ServerCall&)>;

// Adds a function to the local server, from its feature's own file:
//     static const ServesFunction shop("getShopOne", [](ServerCall& call) { … });
// A function that nobody serves is refused.
struct ServesFunction {
    ServesFunction(const char* name, ServerFunction function);
};
