// Packed folders.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace engine {

// Unpacks zip files. What they hold comes from outside, so every entry stays inside
// the target folder: absolute names, "..", backslashes and links are refused, and the
// whole may not grow past a limit. Works on any thread.
class ZipArchive {
public:
    using Progress = std::function<void(unsigned done, unsigned total)>;

    // False, with a log line, as soon as one entry is refused or damaged; what was
    // unpacked until then stays in the folder, for the caller to remove.
    static bool extract(const std::string& archive, const std::string& folder, uint64_t maxBytes,
                        const Progress& progress = nullptr);
};

} // namespace engine
