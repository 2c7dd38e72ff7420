/*
 * Runs web sockets through libwebsockets on one background thread. open, send and close put orders
 * into a queue under the lock and wake that thread, which takes them between two rounds of
 * lws_service. Library events come back through onSocket into handle, which finds the line and
 * calls its reports. The lines and hosts maps have no lock: the service thread uses them, and the
 * destructor only after joining it.
 */
#include "engine/SocketService.h"

#include <csignal>

#include <libwebsockets.h>

#include "engine/Log.h"

namespace engine {

namespace {

const unsigned kConnectSeconds = 15;
// Counts all fragments of a message together: 16 << 20 is 16777216 bytes, and one byte more closes
// the connection.
const size_t kLongestMessage = 16 << 20;

int onSocket(lws* wsi, lws_callback_reasons reason, void*, void* bytes, size_t length) {
    auto* service = static_cast<SocketService*>(lws_context_user(lws_get_context(wsi)));
    return service->handle(wsi, reason, bytes, length);
}

const lws_protocols kProtocols[] = {{"game", onSocket, 0, 0, 0, nullptr, 0}, {nullptr, nullptr, 0, 0, 0, nullptr, 0}};

lws_context_creation_info makeInfo() {
    lws_context_creation_info info{};
    info.port = CONTEXT_PORT_NO_LISTEN;
    info.protocols = kProtocols;
    info.gid = info.uid = static_cast<gid_t>(-1);
    return info;
}

} // namespace

SocketService& SocketService::getInstance() {
    static SocketService instance;
    return instance;
}

SocketService::SocketService() {
    lws_set_log_level(0, nullptr);
    lws_context_creation_info info = makeInfo();
    info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT | LWS_SERVER_OPTION_EXPLICIT_VHOSTS;
    info.timeout_secs = kConnectSeconds;
    info.user = this;
    context = lws_create_context(&info);
    if (context)
        thread = std::thread([this] { run(); });
    else
        log("no web sockets: the library does not start");
}

// The flag is set before the wake-up so that the loop sees it when lws_service returns. The
// context goes after the join, because destroying it can call handle for connections still open,
// which must not run beside the thread.
SocketService::~SocketService() {
    if (!context) return;
    ending = true;
    lws_cancel_service(context);
    thread.join();
    lws_context_destroy(context);
}

// --- orders from the main thread --------------------------------------------

void SocketService::open(std::shared_ptr<SocketLine> line) { give({Kind::OPEN, std::move(line), ""}); }
void SocketService::send(std::shared_ptr<SocketLine> line, const std::string& text) {
    give({Kind::SEND, std::move(line), text});
}
void SocketService::close(std::shared_ptr<SocketLine> line) { give({Kind::CLOSE, std::move(line), ""}); }

void SocketService::give(Order order) {
    if (!context) {
        // Without a context there is no thread to answer, so a new line fails here, on the
        // caller's thread; other orders are dropped.
        if (order.kind == Kind::OPEN) order.line->onEnded(SocketLine::End::FAILED);
        return;
    }
    {
        std::lock_guard guard(lock);
        orders.push_back(std::move(order));
    }
    // Meant for use from other threads: it makes lws_service return, so that the loop takes the
    // order.
    lws_cancel_service(context);
}

// --- on the thread ----------------------------------------------------------

void SocketService::run() {
    // Writing to a connection that the peer has closed is an error, not the end of the process.
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    while (!ending) {
        takeOrders();
        if (lws_service(context, 0) < 0) break;
    }
}

void SocketService::takeOrders() {
    std::vector<Order> taken;
    {
        std::lock_guard guard(lock);
        // The swap frees the lock before any report runs; a report that calls send would otherwise
        // wait for a lock its own thread holds.
        taken.swap(orders);
    }
    for (const Order& order : taken) {
        SocketLine& line = *order.line;
        if (order.kind == Kind::OPEN) connect(order.line);
        if (order.kind == Kind::CLOSE) requestClose(line);
        if (order.kind == Kind::SEND && !line.ended && !line.closing) {
            line.outgoing.push_back(order.text);
            if (line.wsi) lws_callback_on_writable(line.wsi);
        }
    }
}

// Makes one vhost for each authority file, since the trusted authority is a setting of the vhost.
lws_vhost* SocketService::hostFor(const std::string& caFile) {
    if (const auto known = hosts.find(caFile); known != hosts.end()) return known->second;
    const std::string name = "host" + std::to_string(hosts.size());
    lws_context_creation_info info = makeInfo();
    info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
    info.vhost_name = name.c_str();
    if (!caFile.empty()) info.client_ssl_ca_filepath = caFile.c_str();
    return hosts[caFile] = lws_create_vhost(context, &info);
}

void SocketService::connect(const std::shared_ptr<SocketLine>& line) {
    // Entered before the call, because handle ignores lines that are not in the map and the
    // library may report from inside the call. The map also keeps the line alive while the library
    // has only its raw pointer.
    lines[line.get()] = line;
    lws_client_connect_info info{};
    info.context = context;
    info.vhost = hostFor(line->caFile);
    info.address = info.host = info.origin = line->host.c_str();
    info.port = line->port;
    info.path = line->path.c_str();
    info.ssl_connection = line->secure ? LCCSCF_USE_SSL : 0;
    info.protocol = line->protocols.empty() ? nullptr : line->protocols.c_str();
    info.local_protocol_name = kProtocols[0].name;
    info.ietf_version_or_minus_one = -1;
    info.opaque_user_data = line.get();
    info.pwsi = &line->wsi;
    // A failure inside the call may have been reported already.
    if (!info.vhost || !lws_client_connect_via_info(&info)) end(*line, SocketLine::End::FAILED);
}

void SocketService::requestClose(SocketLine& line) {
    if (line.ended || line.closing) return;
    line.closing = true;
    if (!line.wsi) return;
    // An open line closes in write, once its queue is empty. One still connecting has nothing to
    // finish and is killed from the event loop.
    if (line.opened)
        lws_callback_on_writable(line.wsi);
    else
        lws_set_timeout(line.wsi, PENDING_TIMEOUT_USER_REASON_BASE, LWS_TO_KILL_ASYNC);
}

int SocketService::handle(lws* wsi, int reason, void* bytes, size_t length) {
    auto* line = static_cast<SocketLine*>(lws_get_opaque_user_data(wsi));
    // Only compares the pointer: after end the line may be gone while the library still reports
    // its connection.
    if (!line || !lines.count(line)) return 0;
    switch (reason) {
    case LWS_CALLBACK_CLIENT_ESTABLISHED:
        line->opened = true;
        line->onOpened();
        if (line->closing || !line->outgoing.empty()) lws_callback_on_writable(wsi);
        return 0;
    case LWS_CALLBACK_CLIENT_RECEIVE: return receive(*line, static_cast<const char*>(bytes), length) ? 0 : -1;
    case LWS_CALLBACK_CLIENT_WRITEABLE: return write(*line);
    case LWS_CALLBACK_CLIENT_CONNECTION_ERROR: {
        const std::string_view why(static_cast<const char*>(bytes), bytes ? length : 0);
        // The reason comes as text. Leaving out the first letter matches both spellings: "imed
        // out" is in "Timed out" and in "timed out".
        const bool late = why.find("imed out") != why.npos || why.find("imeout") != why.npos;
        end(*line, late ? SocketLine::End::TIMED_OUT : SocketLine::End::FAILED);
        return 0;
    }
    case LWS_CALLBACK_CLIENT_CLOSED:
    case LWS_CALLBACK_WSI_DESTROY:
        end(*line, line->opened ? SocketLine::End::CLOSED : SocketLine::End::FAILED);
        return 0;
    default: return 0;
    }
}

// Sends one text per writable callback and asks for the next. With two texts queued and a close
// ordered, two callbacks send, and the third finds the queue empty and closes; returning -1 makes
// the library drop the connection.
int SocketService::write(SocketLine& line) {
    if (line.outgoing.empty()) {
        if (!line.closing) return 0;
        lws_close_reason(line.wsi, LWS_CLOSE_STATUS_NORMAL, nullptr, 0);
        return -1;
    }
    const std::string text = std::move(line.outgoing.front());
    line.outgoing.pop_front();
    // lws_write puts the frame header in front of the text, so LWS_PRE bytes must be free before
    // the pointer it gets.
    std::vector<unsigned char> frame(LWS_PRE + text.size());
    std::copy(text.begin(), text.end(), frame.begin() + LWS_PRE);
    if (lws_write(line.wsi, frame.data() + LWS_PRE, text.size(), LWS_WRITE_TEXT) < static_cast<int>(text.size()))
        return -1;
    if (!line.outgoing.empty() || line.closing) lws_callback_on_writable(line.wsi);
    return 0;
}

bool SocketService::receive(SocketLine& line, const char* bytes, size_t length) {
    if (line.incoming.size() + length > kLongestMessage) return false;
    line.incoming.append(bytes, length);
    if (lws_remaining_packet_payload(line.wsi) > 0 || !lws_is_final_fragment(line.wsi)) return true;
    line.onReceived(std::exchange(line.incoming, {}), lws_frame_is_binary(line.wsi));
    return true;
}

void SocketService::end(SocketLine& line, SocketLine::End reason) {
    const auto held = lines.find(&line);
    if (held == lines.end() || line.ended) return;
    // Keeps the line alive through onEnded, as the map may have held the last reference. Since it
    // leaves the map first, a second event for the same connection finds nothing to end.
    const std::shared_ptr<SocketLine> keep = held->second;
    lines.erase(held);
    line.ended = true;
    line.wsi = nullptr;
    line.onEnded(reason);
}

} // namespace engine
