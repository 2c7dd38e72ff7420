/*
 * Gives tests a real server on the loopback address and a way to step the engine until something
 * holds. One thread accepts connections and starts another for each, which wraps the socket in a
 * Peer, does the TLS handshake if there is a certificate and calls the test's function. Peer takes
 * requests and web socket frames out of the byte stream and keeps what it read too far in pending
 * for the next read. The stepUntil functions run frames on the calling thread while the server's
 * threads answer.
 */
#include "TestServer.h"

#include <arpa/inet.h>
#include <csignal>
#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/sha.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

// Signs itself: subject and issuer are the same name, and the key that signs is the one certified.
// It is valid from an hour ago to an hour ahead.
void makeCertificate(const std::string& path) {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    // The field counts from zero, so 2 means version 3, the one that may carry extensions.
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1, -1,
                               0);
    X509_set_issuer_name(certificate, name);
    // CA:TRUE lets a client take this very file as its authority. The alternative name is matched
    // against the host, which is why url() says localhost and not the number.
    for (const auto& [kind, value] :
         {std::pair(NID_basic_constraints, "CA:TRUE"), std::pair(NID_subject_alt_name, "DNS:localhost")}) {
        X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value);
        X509_add_ext(certificate, extension, -1);
        // X509_add_ext stored a copy, so this one is still ours to free.
        X509_EXTENSION_free(extension);
    }
    // The signature covers all fields set above, so it has to come last.
    X509_sign(certificate, key, EVP_sha256());
    FILE* file = fopen(path.c_str(), "wb");
    // Certificate and key share one file, and the constructor reads it once for each.
    PEM_write_X509(file, certificate);
    PEM_write_PrivateKey(file, key, nullptr, nullptr, 0, nullptr, nullptr);
    fclose(file);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

} // namespace

// The length tells the client where the body ends while the connection stays open: "hi" gives
// Content-Length: 2.
std::string httpReply(const std::string& body, int status) {
    return "HTTP/1.1 " + std::to_string(status) + " x\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
           body;
}

Peer::~Peer() {
    // SSL_set_fd leaves the descriptor to its owner, so freeing the SSL does not close the socket.
    if (ssl) SSL_free(ssl);
    ::close(socket);
}

std::string Peer::read(size_t most) {
    // Bytes left from an earlier message come first and come whole, even if they are more than
    // asked for.
    if (!pending.empty()) return std::exchange(pending, {});
    std::string bytes(most, '\0');
    const long got = ssl ? SSL_read(ssl, bytes.data(), int(most)) : ::recv(socket, bytes.data(), most, 0);
    // An error and an orderly end both come out as an empty string.
    bytes.resize(got > 0 ? size_t(got) : 0);
    return bytes;
}

bool Peer::write(const std::string& bytes) {
    if (ssl) return SSL_write(ssl, bytes.data(), int(bytes.size())) > 0;
    // Without MSG_NOSIGNAL a client that has gone would end the process by SIGPIPE instead of
    // giving false here.
    return ::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) == ssize_t(bytes.size());
}

std::string Peer::readRequest() {
    std::string text;
    size_t whole = std::string::npos;
    // The full length is unknown until the blank line arrives; npos keeps the loop reading up to
    // then.
    while (text.size() < whole) {
        const std::string more = read();
        if (more.empty()) return "";
        text += more;
        const size_t head = text.find("\r\n\r\n");
        if (whole != std::string::npos || head == std::string::npos) continue;
        const size_t length = text.find("Content-Length: ");
        // 4 is the blank line's length, 16 that of the header's name. With the head ending at 60
        // and a length of 5 the request is 69 bytes. A match behind the head belongs to the body
        // and does not count; no header means no body.
        whole = head + 4 + (length < head ? size_t(atol(&text[length + 16])) : 0);
    }
    // Nothing is lost by overwriting: read() has emptied pending before it touches the socket.
    pending = text.substr(whole);
    return text.substr(0, whole);
}

bool Peer::openWebSocket() {
    const std::string request = readRequest();
    const std::string mark = "Sec-WebSocket-Key: ";
    const size_t at = request.find(mark);
    if (at == std::string::npos) return false;
    const size_t first = at + mark.size();
    // The answer to the handshake is the client's key with the protocol's fixed suffix, hashed
    // with SHA-1 and written in base64.
    const std::string key =
        request.substr(first, request.find("\r\n", first) - first) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    unsigned char hash[SHA_DIGEST_LENGTH];
    SHA1(reinterpret_cast<const unsigned char*>(key.data()), key.size(), hash);
    return write("HTTP/1.1 101 x\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: " +
                 engine::base64Encode(std::string(reinterpret_cast<char*>(hash), sizeof hash)) + "\r\n\r\n");
}

std::string Peer::readExactly(size_t length) {
    std::string bytes;
    while (bytes.size() < length) {
        const std::string more = read();
        if (more.empty()) return "";
        bytes += more;
    }
    pending = bytes.substr(length);
    bytes.resize(length);
    return bytes;
}

// Short and middle-sized text frames; empty at a closing frame.
std::string Peer::readFrame() {
    const std::string head = readExactly(2);
    // The low four bits are the kind of frame, and 1 is text. Other kinds return at once with
    // their body unread.
    if (head.empty() || (head[0] & 15) != 1) return "";
    // The top bit only says that the frame is masked. A value of 126 means that two bytes follow
    // with the length, high byte first: 1 and 44 make 300.
    size_t length = head[1] & 127;
    if (length == 126) {
        const std::string more = readExactly(2);
        length = size_t(uint8_t(more[0])) << 8 | uint8_t(more[1]);
    }
    const std::string mask = readExactly(4);
    // readExactly(0) would read nothing and yet clear pending, losing the start of the next frame.
    std::string text = length ? readExactly(length) : "";
    // Clients mask their text with four bytes used in turn; the same XOR takes the mask off.
    for (size_t i = 0; i < text.size(); ++i) text[i] ^= mask[i % 4];
    return text;
}

void Peer::writeFrame(const std::string& text) {
    std::string frame = "\x81";
    if (text.size() < 126) {
        frame += char(text.size());
    } else {
        frame += char(127);
        // Eight bytes, highest first: 300 becomes six zeros, then 1 and 44.
        for (int shift = 56; shift >= 0; shift -= 8) frame += char(text.size() >> shift);
    }
    write(frame + text);
}

TestServer::TestServer(Serve serve, const std::string& certificate) : serve(std::move(serve)) {
    if (!certificate.empty()) {
        if (access(certificate.c_str(), R_OK) != 0) makeCertificate(certificate);
        context = SSL_CTX_new(TLS_server_method());
        SSL_CTX_use_certificate_file(context, certificate.c_str(), SSL_FILETYPE_PEM);
        SSL_CTX_use_PrivateKey_file(context, certificate.c_str(), SSL_FILETYPE_PEM);
    }
    listener = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    ::bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address);
    ::listen(listener, 256);
    // The address left its port at zero, so the system chose one; ask which.
    socklen_t size = sizeof address;
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    // Started last, since the thread uses listener and context. Listening has begun by now, so a
    // client may connect as soon as the constructor returns.
    acceptor = std::thread([this] { accept(); });
}

// The order matters. Shutting the listener down ends accept(), and after its join the two lists no
// longer grow. Shutting the sockets down wakes threads that wait in a read, so they can be joined.
// The copies are closed and the context freed after the last user is gone.
TestServer::~TestServer() {
    ::shutdown(listener, SHUT_RDWR);
    acceptor.join();
    ::close(listener);
    for (const int socket : sockets) ::shutdown(socket, SHUT_RDWR);
    for (std::thread& thread : threads) thread.join();
    for (const int socket : sockets) ::close(socket);
    if (context) SSL_CTX_free(context);
}

void TestServer::accept() {
    for (int socket; (socket = ::accept(listener, nullptr, nullptr)) >= 0;) {
        // Peer closes its own descriptor, and the system may give that number to something else.
        // The copy stays valid for the destructor, and a shutdown through it reaches the same
        // connection.
        sockets.push_back(::dup(socket));
        threads.emplace_back([this, socket] {
            // SSL_write has no flag against SIGPIPE, so the whole thread blocks the signal.
            sigset_t signals;
            sigemptyset(&signals);
            sigaddset(&signals, SIGPIPE);
            pthread_sigmask(SIG_BLOCK, &signals, nullptr);
            SSL* ssl = context ? SSL_new(context) : nullptr;
            if (ssl) SSL_set_fd(ssl, socket);
            Peer peer(socket, ssl);
            // A failed handshake skips the test's function. The shutdown that follows tells the
            // client it is over; closing alone would not, as the copy keeps the connection open.
            if (!ssl || SSL_accept(ssl) == 1) serve(peer);
            ::shutdown(socket, SHUT_RDWR);
        });
    }
}

std::string TestServer::url(const std::string& scheme, const std::string& path) const {
    return scheme + "://localhost:" + std::to_string(port) + path;
}

namespace {

using Clock = std::chrono::steady_clock;

// Set before main runs, so the suite's time includes the tests that came earlier.
const Clock::time_point suiteStart = Clock::now();

// ctest ends the suite at its time; what is left then is for the test's own end. By hand there is no such time.
Clock::time_point endOfSuite() {
    constexpr int kSecondsToEnd = 20;
    const char* seconds = std::getenv("VX_SUITE_SECONDS");
    // With VX_SUITE_SECONDS at 300 waiting ends 280 seconds after the start.
    return seconds ? suiteStart + std::chrono::seconds(std::atoi(seconds) - kSecondsToEnd) : Clock::time_point::max();
}

// The condition is asked first, so one that already holds costs no frame. The short sleep gives
// the server's threads time to answer.
bool stepWhile(const std::function<bool()>& mayWait, const std::function<bool()>& holds) {
    while (!holds()) {
        if (!mayWait()) return false;
        engine::Director::getInstance()->step(1 / 60.0f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

} // namespace

bool stepUntil(const std::function<bool()>& holds) {
    // On a loaded machine a while without any request may be short of frames, or many frames short of time.
    constexpr int kMostIdleFrames = 1200;
    constexpr auto kLongestIdleTime = std::chrono::seconds(60);
    int idleFrames = 0;
    Clock::time_point lastRequest = Clock::now();
    const auto mayWait = [&] {
        const Clock::time_point now = Clock::now();
        ++idleFrames;
        if (engine::HttpClient::getInstance()->getOpenRequests() > 0) {
            idleFrames = 0;
            lastRequest = now;
        }
        // Both limits must be passed: 1201 frames and more than 60 seconds since a request was
        // last open. An open request starts both anew, so a slow one is bounded just by the end of
        // the suite.
        const bool isIdle = idleFrames > kMostIdleFrames && now - lastRequest > kLongestIdleTime;
        return !isIdle && now < endOfSuite();
    };
    return stepWhile(mayWait, holds);
}

bool stepUntil(const std::function<bool()>& holds, double seconds) {
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    // The condition is asked once more after the last frame, before the clock can end the wait.
    return stepWhile([end] { return Clock::now() <= end; }, holds);
}
