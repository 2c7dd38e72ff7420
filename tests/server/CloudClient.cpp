#include "tests/server/CloudClient.h"

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "server/Secrets.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

std::string plain(const Json::Value& value) { return value.isString() ? value.asString() : jsonToText(value); }

} // namespace

bool CloudClient::open() {
    if (socket >= 0) return true;
    socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const timeval patience{120, 0};
    setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    if (::connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0) return true;
    close();
    return false;
}

void CloudClient::close() {
    if (socket >= 0) ::close(socket);
    socket = -1;
    arrived.clear();
}

std::string CloudClient::headers() const {
    const auto& [id, key] = *options.keys.begin();
    const std::string time = std::to_string(std::time(nullptr)) + "42";
    return "X-LC-Id: " + id + "\r\nX-LC-Sign: " + md5Hex(time + key) + "," + time +
           "\r\nContent-Type: application/json\r\n";
}

std::string CloudClient::bodyOf(const Fields& fields, const Fields& bodyOnly) const {
    std::string form, body = "{";
    for (const auto& [name, value] : fields) {
        form += (form.empty() ? "" : "&") + std::string(name) + "=" + plain(value);
        body += "\"" + std::string(name) + "\":" + jsonToText(value) + ",";
    }
    for (const auto& [name, value] : bodyOnly) body += "\"" + std::string(name) + "\":" + jsonToText(value) + ",";
    return body + "\"validateCode\":\"" + md5Hex(options.salt + form) + "\"}";
}

CloudClient::Reply CloudClient::call(const std::string& function, const Fields& fields, const Fields& bodyOnly) {
    return post(function, bodyOf(fields, bodyOnly), headers());
}

CloudClient::Reply CloudClient::post(const std::string& function, const std::string& body, const std::string& lines) {
    return send("POST /1.1/functions/" + function + " HTTP/1.1\r\nHost: 127.0.0.1\r\n" + lines +
                "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
}

bool CloudClient::write(const std::string& bytes) {
    for (size_t sent = 0; sent < bytes.size();) {
        const ssize_t count = ::send(socket, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) return false;
        sent += static_cast<size_t>(count);
    }
    return true;
}

CloudClient::Reply CloudClient::send(const std::string& bytes) {
    Reply reply;
    if (!open()) return reply;
    write(bytes); // it may have answered although it took no more
    size_t end = std::string::npos, length = 0;
    while (true) {
        const size_t head = arrived.find("\r\n\r\n");
        if (end == std::string::npos && head != std::string::npos) {
            end = head + 4;
            const size_t mark = arrived.find("Content-Length: ");
            length = mark < head ? std::stoul(arrived.substr(mark + 16)) : 0;
        }
        if (end != std::string::npos && arrived.size() >= end + length) break;
        char block[65536];
        const ssize_t count = ::recv(socket, block, sizeof block, 0);
        if (count < 0 && errno == EINTR) continue; // a referee has ended
        if (count <= 0) {
            close();
            return reply;
        }
        arrived.append(block, static_cast<size_t>(count));
    }
    reply.status = std::atoi(arrived.c_str() + arrived.find(' '));
    reply.text = arrived.substr(end, length);
    reply.body = parseJson(reply.text);
    if (reply.body.isObject()) reply.result = reply.body["result"];
    const bool isOver = arrived.find("Connection: close") < end;
    arrived.erase(0, end + length);
    if (isOver) close();
    return reply;
}

Json::Value CloudClient::enter(const std::string& name, const std::string& nickname, int server) {
    const Reply login =
        call("userRegister",
             {{"kind", 0}, {"name", name}, {"password", "secret1"}, {"sign", ""}, {"clientInfo", ""}, {"session", ""}});
    const Reply role = call("playerInit",
                            {{"objID", jsonText(login.result, "objID")},
                             {"nickname", nickname},
                             {"deviceType", "android"},
                             {"serverID", server},
                             {"channelType", "test"}},
                            {{"markCode", jsonText(login.result, "markCode")}});
    gameToken = jsonText(role.result, "gametoken");
    return role.result;
}
