#include "core/WNetTool.h"

#include "net/NetForm.h"

std::string WNetTool::initWithFormatAndValist(const char* pattern, va_list args) {
    constexpr size_t kBlock = 102400;
    std::string text(kBlock, '\0');
    const int length = std::vsnprintf(text.data(), kBlock, pattern, args);
    text.resize(std::clamp<int>(length, 0, kBlock - 1));
    return text;
}

std::string WNetTool::makeBody(const std::map<int, int>& rawFields, const std::string& pattern, const TextArg* args,
                               size_t count) {
    NetForm form;
    std::istringstream fields(pattern);
    std::string field;
    for (int position = 0; std::getline(fields, field, '&'); ++position) {
        const size_t equals = std::min(field.find('='), field.size());
        const std::string value = field.substr(std::min(equals + 1, field.size()));
        const auto raw = rawFields.find(position);
        const bool isText = value == "%s" && (raw == rawFields.end() || raw->second != 1);
        size_t taken = 0;
        form.add(field.substr(0, equals).c_str(), formatText(value, args, count, &taken), isText ? kUsual : kRawJson);
        args += taken;
        count -= taken;
    }
    return form.body();
}
