#include "net/PrivateAddress.h"

bool isPrivateAddress(const std::string& url) {
    constexpr std::string_view kPlain = "http://";
    if (url.starts_with("https://")) return true;
    if (!url.starts_with(kPlain)) return false;
    const std::string authority = url.substr(kPlain.size(), url.find_first_of("/?#\\", kPlain.size()) - kPlain.size());
    if (authority.find('@') != std::string::npos) return false;
    const bool isBracketed = authority.starts_with('[');
    const std::string host = authority.substr(0, authority.find(':', isBracketed ? authority.find(']') : 0));
    return host == "127.0.0.1" || host == "localhost" || host == "[::1]";
}
