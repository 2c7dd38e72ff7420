// A reply as the network client hands it to who asked.
#pragma once

#include "tests/engine/TestServer.h"

// The RefPtr filled by the callback keeps the response alive after the request is done. If no
// reply comes while stepping, the expectation fails and the caller gets null.
inline RefPtr<HttpResponse> replyOf(const std::string& body) {
    TestServer server([&](Peer& peer) {
        peer.readRequest();
        peer.write(httpReply(body));
    });
    RefPtr<HttpResponse> reply;
    HttpRequest* request = HttpRequest::create();
    request->setUrl(server.url("http"));
    request->setResponseCallback([&](HttpClient*, HttpResponse* response) { reply = response; });
    HttpClient::getInstance()->send(request);
    EXPECT_TRUE(stepUntil([&] { return reply.get() != nullptr; }));
    return reply;
}
