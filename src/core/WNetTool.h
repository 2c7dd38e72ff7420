#pragma once

#include "core/Fmt.h"
#include "core/IArchitecture.h"

// Makes the body of a cloud-function request out of one form template, such as
// "name=%s&level=%d", and its arguments. The check value that goes along covers the
// form; both are filled from the same arguments.
class WNetTool : public IUtility {
public:
    static std::string initWithFormatAndValist(const char* pattern, va_list args);

    template <class... Args>
    static std::string createNetData(const char* pattern, const Args&... args) {
        return createNetData(std::map<int, int>(), pattern, args...);
    }

    // rawFields: 1 for the position of each "%s" field whose text is JSON already.
    template <class... Args>
    static std::string createNetData(const std::map<int, int>& rawFields, const char* pattern, const Args&... args) {
        const std::array<TextArg, sizeof...(Args)> list{TextArg(args)...};
        return makeBody(rawFields, pattern, list.data(), list.size());
    }

private:
    static std::string makeBody(const std::map<int, int>& rawFields, const std::string& pattern, const TextArg* args,
                                size_t count);
};
