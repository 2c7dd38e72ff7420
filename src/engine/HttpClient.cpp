/*
 * Sends HTTP requests through Transfers and hands the answers to callbacks on the main thread.
 * send() copies the request into an Exchange, so the network's thread needs no counted object. The
 * finished Exchange is queued under a lock, and deliver() later matches it by id with the open
 * request, builds the response and calls back. An id that is no longer open is dropped, which is
 * how cancelAll() silences callbacks.
 */
#include "engine/HttpClient.h"

#include "engine/Director.h"
#include "engine/Transfers.h"

namespace engine {

namespace {

const size_t kLongestAnswer = 64 << 20;
const size_t kLongestHeaders = 1 << 20;

// What the network's thread knows of a request; counted objects stay on the main one.
class Exchange : public Transfer, public std::enable_shared_from_this<Exchange> {
public:
    unsigned long id = 0;
    HttpRequest::Type type = HttpRequest::Type::GET;
    std::string url, data;
    std::vector<std::string> headers;
    int timeout = 0;

    long status = -1;
    std::string body, answerHeaders, reason;
    std::function<void(std::shared_ptr<Exchange>)> done;

    ~Exchange() override { curl_slist_free_all(list); }

    void prepare(CURL* curl) override {
        static const char* const methods[] = {"GET", "POST", "PUT", "DELETE"};
        curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
        const long seconds = std::max(timeout, 0);
        // Negative timeouts become 0, which stays 0 after the multiplication and means no time
        // limit to curl.
        curl_easy_setopt(curl, CURLOPT_TIMEOUT, seconds * Transfers::getInstance().getPatience());
        curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
        // A POST without data still sets its empty body, since curl would otherwise read one from
        // its input. The explicit size lets data contain zero bytes. Curl does not copy the body,
        // so it has to stay unchanged in this object until the transfer ends.
        if (type == HttpRequest::Type::POST || !data.empty()) {
            curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(data.size()));
            curl_easy_setopt(curl, CURLOPT_POSTFIELDS, data.data());
        }
        // Setting a body turns the request into a POST for curl, so any other method has to be
        // named, even GET when it carries data. The names are indexed by the order of
        // HttpRequest::Type.
        if (type != HttpRequest::Type::POST && (type != HttpRequest::Type::GET || !data.empty())) {
            curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, methods[static_cast<int>(type)]);
        }
        for (const std::string& header : headers) list = curl_slist_append(list, header.c_str());
        // Long bodies go at once, not after the server was asked for leave.
        list = curl_slist_append(list, "Expect:");
        // Curl keeps only the pointer; the list is freed with the exchange, which must outlive the
        // transfer.
        curl_easy_setopt(curl, CURLOPT_HTTPHEADER, list);
    }

    bool receive(const char* bytes, size_t length) override {
        if (body.size() + length > kLongestAnswer) return false;
        body.append(bytes, length);
        return true;
    }

    void receiveHeader(const char* bytes, size_t length) override {
        // An empty line ends the headers. finish() relies on this to tell a whole answer from one
        // cut off before its body, which curl may report as a success.
        headEnded = headEnded || std::string_view(bytes, length) == "\r\n" || std::string_view(bytes, length) == "\n";
        // Header lines that would exceed the limit are left out without failing the request.
        if (answerHeaders.size() + length <= kLongestHeaders) answerHeaders.append(bytes, length);
    }

    void finish(CURL* curl, CURLcode result, const char* error) override {
        if (result == CURLE_OK && headEnded) {
            curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        } else {
            // Half an answer is none.
            body.clear();
            reason = result == CURLE_OK ? "the answer ended in its headers" : error;
        }
        done(shared_from_this());
    }

private:
    curl_slist* list = nullptr;
    bool headEnded = false;
};

} // namespace

// The open requests, and the answers that wait for the next frame.
struct HttpClient::Worker {
    struct Open {
        RefPtr<HttpRequest> request;
        std::shared_ptr<Exchange> exchange;
    };
    std::map<unsigned long, Open> open; // main thread only
    unsigned long lastId = 0;

    std::mutex lock;
    std::vector<std::shared_ptr<Exchange>> finished;
};

HttpClient* HttpClient::getInstance() {
    // Kept for good, because the `done` functions of running transfers hold a pointer to it.
    static auto* instance = new HttpClient();
    return instance;
}

HttpClient::HttpClient() : worker(std::make_unique<Worker>()) {}

void HttpClient::send(HttpRequest* request) {
    auto exchange = std::make_shared<Exchange>();
    exchange->id = ++worker->lastId;
    exchange->type = request->getRequestType();
    exchange->url = request->getUrl();
    exchange->data = request->getRequestData();
    exchange->headers = request->getHeaders();
    exchange->timeout = request->getTimeout();
    exchange->done = [this](std::shared_ptr<Exchange> answered) {
        std::unique_lock guard(worker->lock);
        worker->finished.push_back(std::move(answered));
        // Only the answer that finds the list empty asks for a delivery. If three arrive before
        // deliver() runs, one call takes them all, and the next one after that asks anew.
        const bool first = worker->finished.size() == 1;
        guard.unlock();
        if (first) Director::getInstance()->runOnMainThread([this] { deliver(); });
    };
    worker->open[exchange->id] = {request, exchange};
    // This gives the pointer away, so the exchange has to be entered in `open` before.
    Transfers::getInstance().start(std::move(exchange));
}

void HttpClient::deliver() {
    std::vector<std::shared_ptr<Exchange>> answered;
    {
        // The lock covers just the swap, so callbacks run without it and the network's thread can
        // go on queueing.
        std::lock_guard guard(worker->lock);
        answered.swap(worker->finished);
    }
    for (const std::shared_ptr<Exchange>& exchange : answered) {
        const auto open = worker->open.find(exchange->id);
        // Cancelled in the meantime, perhaps by the callback of an earlier answer in this same
        // batch.
        if (open == worker->open.end()) continue;
        auto* response = new HttpResponse();
        response->autorelease();
        response->request = open->second.request;
        response->status = exchange->status;
        response->succeeded = exchange->status >= 200 && exchange->status < 300;
        response->body = std::move(exchange->body);
        response->headers = std::move(exchange->answerHeaders);
        response->error = std::move(exchange->reason);
        // Removed before the callback, which may send or cancel requests and so change the map.
        // The response holds its own reference to the request.
        worker->open.erase(open);
        // The callback may replace itself.
        const HttpRequest::Callback callback = response->request->getResponseCallback();
        if (callback) callback(this, response);
    }
}

void HttpClient::cancelAll() {
    for (const auto& [id, open] : worker->open) open.exchange->cancelled = true;
    worker->open.clear();
    Transfers::getInstance().wake();
}

void HttpClient::setSSLVerification(const std::string& caFile) { Transfers::getInstance().setAuthority(caFile); }

int HttpClient::getOpenRequests() const { return static_cast<int>(worker->open.size()); }

} // namespace engine
