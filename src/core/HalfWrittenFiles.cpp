/*
 * Walks a folder tree for abandoned .part files and deletes them only after the walk, so that the
 * iterator doesn't run over a directory that is changing.
 */
#include "core/HalfWrittenFiles.h"

#include <csignal>
#include <filesystem>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// The game in a second window may be writing its own right now.
bool isLeftOver(const fs::path& file) {
    if (file.extension() != ".part") return false;
    int writer = 0, serial = 0;
    // For "a.json.12-3.part" the stem's extension is ".12-3", which gives 12 and 3; "a.12.part"
    // gives one number and counts as left over.
    const int numbers = std::sscanf(file.stem().extension().c_str(), ".%9d-%9d", &writer, &serial);
    if (numbers < 2) return numbers == 1;
    // Signal 0 only asks whether the process exists. Our own number must come from an earlier
    // process, as this one hasn't written yet.
    return writer == getpid() || ::kill(writer, 0) != 0;
}

} // namespace

void removeHalfWrittenFiles(const std::string& folder) {
    std::vector<fs::path> leftOver;
    std::error_code error;
    for (fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error), end;
         !error && entry != end; entry.increment(error))
        if (isLeftOver(entry->path())) leftOver.push_back(entry->path());
    for (const fs::path& file : leftOver) fs::remove(file, error);
}
