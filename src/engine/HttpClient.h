// Requests.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Ref.h"

namespace engine {

class HttpClient;
class HttpRequest;

class HttpResponse : public Ref {
public:
    HttpRequest* getHttpRequest() const { return request; }
    // True for an answer with a status of 200 to 299.
    bool isSucceed() const { return succeeded; }
    // -1: no connection, or a peer that could not be trusted.
    long getResponseCode() const { return status; }
    const std::string& getResponseData() const { return body; }
    const std::string& getResponseHeader() const { return headers; }
    const std::string& getErrorBuffer() const { return error; }

private:
    friend class HttpClient;
    RefPtr<HttpRequest> request;
    bool succeeded = false;
    long status = -1;
    std::string body, headers, error;
};

class HttpRequest : public Ref {
public:
    enum class Type { GET, POST, PUT, DELETE };
    using Callback = std::function<void(HttpClient*, HttpResponse*)>;
    static HttpRequest* create() {
        auto* r = new HttpRequest();
        r->autorelease();
        return r;
    }

    void setRequestType(Type value) { type = value; }
    Type getRequestType() const { return type; }
    void setUrl(const std::string& value) { url = value; }
    const std::string& getUrl() const { return url; }
    void setHeaders(const std::vector<std::string>& value) { headers = value; }
    const std::vector<std::string>& getHeaders() const { return headers; }
    void setRequestData(const std::string& value) { data = value; }
    const std::string& getRequestData() const { return data; }
    void setTag(const std::string& value) { tag = value; }
    const std::string& getTag() const { return tag; }
    void setTimeout(int seconds) { timeout = seconds; }
    int getTimeout() const { return timeout; }
    // On the main thread.
    void setResponseCallback(Callback value) { callback = std::move(value); }
    const Callback& getResponseCallback() const { return callback; }

private:
    Type type = Type::GET;
    std::string url, data, tag;
    std::vector<std::string> headers;
    int timeout = 30;
    Callback callback;
};

// Many requests at once, on a thread of its own, connections kept. HTTPS checks its peer.
class HttpClient {
public:
    static HttpClient* getInstance();
    void send(HttpRequest* request);
    // Their callbacks are not called any more.
    void cancelAll();
    // A certificate authority to trust besides the system's (tests).
    void setSSLVerification(const std::string& caFile);
    int getOpenRequests() const;

private:
    HttpClient();
    void deliver();
    struct Worker;
    std::unique_ptr<Worker> worker;
};

} // namespace engine
