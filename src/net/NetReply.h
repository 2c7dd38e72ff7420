#pragma once

// A reply as a screen's handler reads it: `const NetReply reply(response);`.
struct NetReply {
    explicit NetReply(void* response);

    // False for a body that is no JSON object or an empty one: nothing to read then.
    explicit operator bool() const { return body.isObject() && !body.empty(); }

    std::string tag;
    Json::Value body;
    Json::Value result; // what the function answers; null when there is none
};
