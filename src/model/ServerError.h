#pragma once

#include <string>

#include <json/json.h>

// What a refusal of the server means to the player.
struct ServerError {
    enum Kind {
        silent,
        retry,   // the same request may be sent again
        message, // only a text
        closed,  // the server is closed: back to the login
    };

    static ServerError read(const Json::Value& reply);

    Kind kind = silent;
    std::string text;
};
