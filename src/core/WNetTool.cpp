#include "core/WNetTool.h"

#include "core/MD5Digest.h"

std::string WNetTool::initWithFormatAndValist(const char* pattern, va_list args) {
    constexpr size_t kBlock = 102400;
    std::string text(kBlock, '\0');
    const int length = std::vsnprintf(text.data(), kBlock, pattern, args);
    text.resize(std::clamp<int>(length, 0, kBlock - 1));
    return text;
}

// The body never goes to the log: it holds the player's token.
std::string WNetTool::makeBody(const std::map<int, int>& rawFields, const std::string& pattern, const TextArg* args,
                               size_t count) {
    std::string body = "{";
    size_t used = 0;
    std::istringstream fields(pattern);
    std::string field;
    for (int position = 0; std::getline(fields, field, '&'); ++position) {
        const size_t equals = std::min(field.find('='), field.size());
        const std::string value = field.substr(std::min(equals + 1, field.size()));
        const auto raw = rawFields.find(position);
        const bool quoted = value == "%s" && (raw == rawFields.end() || raw->second != 1);
        size_t taken = 0;
        const std::string filled = formatText(value, args + used, count - used, &taken);
        used += taken;
        body += Json::valueToQuotedString(field.substr(0, equals).c_str()) + ":";
        body += (quoted ? Json::valueToQuotedString(filled.c_str()) : filled) + ",";
    }
    const std::string code = MD5Digest().ToMD5(formatText(pattern, args, count));
    return body + "\"validateCode\":\"" + code + "\"}";
}
