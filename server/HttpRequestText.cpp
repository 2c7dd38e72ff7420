/*
 * Cuts one HTTP/1.x request out of the bytes a connection has gathered, and puts together the
 * bytes of a reply. take looks for the end of the head, has readHead fill method, path, headers
 * and staysOpen, then measures the body by its content-length. Nothing here empties headers, so an
 * attempt must start with none, or an earlier content-length counts as a second one.
 */
#include "server/HttpRequestText.h"

#include <charconv>

namespace {

constexpr size_t kMostHead = 16 << 10;
constexpr size_t kMostBody = 4 << 20;
constexpr std::string_view kLineEnd = "\r\n";
constexpr std::string_view kHeadEnd = "\r\n\r\n";

// Changes ASCII letters only, whatever the locale; header names are stored this way, so header
// must be asked in lower case.
std::string lowerCase(std::string_view text) {
    std::string result(text);
    for (char& letter : result)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter + 'a' - 'A');
    return result;
}

std::string_view trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t") - first + 1);
}

const char* reasonOf(int status) {
    switch (status) {
    case 200: return "OK";
    case 400: return "Bad Request";
    case 401: return "Unauthorized";
    case 404: return "Not Found";
    case 411: return "Length Required";
    case 413: return "Content Too Large";
    case 431: return "Request Header Fields Too Large";
    default: return "Error";
    }
}

} // namespace

// After a refusal it is unclear where a next request would begin, so the connection can't stay
// open.
HttpRequestText::State HttpRequestText::fail(int code) {
    status = code;
    staysOpen = false;
    return broken;
}

HttpRequestText::State HttpRequestText::take(std::string& arrived) {
    // The blank line must lie wholly within the first 16384 bytes, however much has arrived.
    const size_t end = std::string_view(arrived).substr(0, kMostHead).find(kHeadEnd);
    if (end == std::string::npos) return arrived.size() < kMostHead ? incomplete : fail(431);
    if (!readHead(std::string_view(arrived).substr(0, end))) return fail(400);
    // Bodies are measured by content-length alone, so a chunked one has no end that could be found
    // here.
    if (headers.count("transfer-encoding")) return fail(411);

    const std::string lengthText = header("content-length");
    size_t length = 0;
    const char* lengthEnd = lengthText.data() + lengthText.size();
    // The number must fill the whole text: "12x", "-1" and a value too large for size_t all give
    // 400.
    if (!lengthText.empty() &&
        std::from_chars(lengthText.data(), lengthEnd, length) != std::from_chars_result{lengthEnd, {}})
        return fail(400);
    if (length > kMostBody) return fail(413);
    const size_t bodyStart = end + kHeadEnd.size();
    if (arrived.size() - bodyStart < length) return incomplete;
    body = arrived.substr(bodyStart, length);
    // Bytes of a following request stay in arrived.
    arrived.erase(0, bodyStart + length);
    return complete;
}

bool HttpRequestText::readHead(std::string_view head) {
    const std::string_view first = head.substr(0, head.find(kLineEnd));
    const size_t pathStart = first.find(' ');
    const size_t pathEnd = first.rfind(' ');
    // Refuses a line with fewer than two spaces, or with nothing between them.
    if (pathStart == std::string_view::npos || pathEnd <= pathStart + 1) return false;
    const std::string_view version = first.substr(pathEnd + 1);
    if (!version.starts_with("HTTP/1.")) return false;
    method = first.substr(0, pathStart);
    path = first.substr(pathStart + 1, pathEnd - pathStart - 1);
    // "/a?b=1" becomes "/a"; without a "?" find gives npos, and the size wins.
    path.resize(std::min(path.find('?'), path.size()));

    // Each round begins on a line end; on the last line find gives npos, and substr stops at the
    // head's end.
    for (size_t at = first.size(); at < head.size();) {
        at += kLineEnd.size();
        const std::string_view line = head.substr(at, head.find(kLineEnd, at) - at);
        const size_t colon = line.find(':');
        if (colon == std::string_view::npos) return false;
        // Of a repeated name the first value stays.
        const auto [known, isNew] = headers.emplace(lowerCase(line.substr(0, colon)), trimmed(line.substr(colon + 1)));
        if (!isNew && known->first == "content-length") return false; // two lengths: whose is the rest?
        at += line.size();
    }
    const std::string connection = lowerCase(header("connection"));
    // HTTP/1.0 closes unless asked to keep alive; later versions stay open unless told to close.
    staysOpen = connection != "close" && (version != "HTTP/1.0" || connection == "keep-alive");
    return true;
}

std::string HttpRequestText::header(const char* name) const {
    const auto found = headers.find(name);
    return found == headers.end() ? "" : found->second;
}

// False until the head is whole; the body is not searched.
bool wantsToContinue(const std::string& arrived) {
    const size_t end = arrived.find(kHeadEnd);
    return end != std::string::npos &&
           lowerCase(arrived.substr(0, end)).find("expect: 100-continue") != std::string::npos;
}

std::string httpReplyBytes(int status, const std::string& contentType, const std::string& body, bool staysOpen) {
    return "HTTP/1.1 " + std::to_string(status) + " " + reasonOf(status) + "\r\nContent-Type: " + contentType +
           "; charset=utf-8\r\nContent-Length: " + std::to_string(body.size()) +
           (staysOpen ? "\r\n\r\n" : "\r\nConnection: close\r\n\r\n") + body;
}
