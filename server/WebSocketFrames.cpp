#include "server/WebSocketFrames.h"

#include <openssl/sha.h>

namespace {

constexpr uint64_t kMostContent = 1 << 20;
constexpr size_t kMaskBytes = 4;

int byteAt(const std::string& text, size_t place) { return static_cast<unsigned char>(text[place]); }

} // namespace

FrameState takeFrame(std::string& arrived, WebSocketFrame* frame) {
    if (arrived.size() < 2) return FrameState::incomplete;
    const bool isMasked = byteAt(arrived, 1) & 0x80;
    if (!isMasked || byteAt(arrived, 0) & 0x70) return FrameState::broken; // clients always mask
    uint64_t length = byteAt(arrived, 1) & 0x7f;
    const size_t lengthBytes = length == 126 ? 2 : length == 127 ? 8 : 0;
    const size_t head = 2 + lengthBytes + kMaskBytes;
    if (arrived.size() < head) return FrameState::incomplete;
    if (lengthBytes > 0) length = 0;
    for (size_t i = 0; i < lengthBytes; ++i) length = length << 8 | static_cast<uint64_t>(byteAt(arrived, 2 + i));
    if (length > kMostContent) return FrameState::broken;
    if (arrived.size() < head + length) return FrameState::incomplete;

    frame->kind = byteAt(arrived, 0) & 0x0f;
    frame->isLast = byteAt(arrived, 0) & 0x80;
    frame->content = arrived.substr(head, length);
    for (size_t i = 0; i < length; ++i)
        frame->content[i] = static_cast<char>(frame->content[i] ^ arrived[head - kMaskBytes + i % kMaskBytes]);
    arrived.erase(0, head + length);
    return FrameState::complete;
}

std::string frameBytes(WebSocketFrame::Kind kind, const std::string& content) {
    std::string bytes(1, static_cast<char>(0x80 | kind));
    const size_t length = content.size();
    const int lengthBytes = length < 126 ? 0 : length < 65536 ? 2 : 8;
    bytes += static_cast<char>(lengthBytes == 0 ? length : lengthBytes == 2 ? 126 : 127);
    for (int i = lengthBytes - 1; i >= 0; --i) bytes += static_cast<char>(static_cast<uint64_t>(length) >> (8 * i));
    return bytes + content;
}

std::string acceptKey(const std::string& key) {
    const std::string text = key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    unsigned char hash[SHA_DIGEST_LENGTH];
    SHA1(reinterpret_cast<const unsigned char*>(text.data()), text.size(), hash);
    return base64Encode(std::string(reinterpret_cast<const char*>(hash), sizeof hash));
}
