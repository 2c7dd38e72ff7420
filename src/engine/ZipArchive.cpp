/*
 * Unpacks an archive entry by entry into a folder and stops at the first that fails. For each
 * entry readEntry checks the name and type before a path is built from it, then the parent folder
 * is made and writeEntry copies the data. One byte budget, maxBytes, is shared by all entries and
 * shrinks as they are written. The archive handle closes itself on every return.
 */
#include "engine/ZipArchive.h"

#include <sys/stat.h>
#include <unzip.h>

namespace engine {

namespace {

constexpr size_t kLongestName = 1024;
constexpr size_t kChunk = 64 * 1024;
constexpr uLong kMadeByUnix = 3;

struct ArchiveCloser {
    void operator()(void* archive) const { unzClose(archive); }
};
struct FileCloser {
    void operator()(FILE* file) const { std::fclose(file); }
};

struct Entry {
    std::string name;
    unz_file_info64 info{};

    bool isFolder() const { return !name.empty() && name.back() == '/'; }
};

// Neither outside the folder nor, by a name that some system reads otherwise, elsewhere in it.
bool staysInside(const std::string& name) {
    // A backslash separates folders on Windows, where a name that looks like one part here would
    // become several.
    if (name.empty() || name.front() == '/' || name.find('\\') != std::string::npos) return false;
    if (name.find(':') != std::string::npos || name.find('\0') != std::string::npos) return false;
    // A slash at the end is accepted: "maps/x/" gives "maps" and "x", then from is 7, the length,
    // and the loop ends. "a//b" has an empty part and is refused.
    for (size_t from = 0; from < name.size();) {
        const size_t end = std::min(name.find('/', from), name.size());
        const std::string_view part(name.data() + from, end - from);
        if (part.empty() || part == "." || part == "..") return false;
        from = end + 1;
    }
    return true;
}

// The high byte of version names the system that made the entry. For Unix the upper 16 bits of the
// external attributes hold the file mode, which tells a link.
bool isLink(const unz_file_info64& info) { return info.version >> 8 == kMadeByUnix && S_ISLNK(info.external_fa >> 16); }

bool readEntry(unzFile zip, Entry* entry) {
    char name[kLongestName + 1] = {};
    if (unzGetCurrentFileInfo64(zip, &entry->info, name, kLongestName, nullptr, 0, nullptr, 0) != UNZ_OK) return false;
    // A longer name was cut to fit the buffer; the check must not pass on a part of it.
    if (entry->info.size_filename > kLongestName) return false;
    // Takes the stated length instead of stopping at a zero byte, so that staysInside can find one
    // within the name.
    entry->name.assign(name, entry->info.size_filename);
    return staysInside(entry->name) && !isLink(entry->info);
}

// The sizes that the archive names itself are not believed: what comes out counts.
bool writeEntry(unzFile zip, const std::string& path, uint64_t* room) {
    std::unique_ptr<FILE, FileCloser> file(std::fopen(path.c_str(), "wb"));
    if (!file || unzOpenCurrentFile(zip) != UNZ_OK) return false;
    std::vector<char> chunk(kChunk);
    int length = 0;
    bool whole = true;
    // A length of 0 is the end of the entry and a negative one an error; the return below tells
    // them apart.
    while (whole && (length = unzReadCurrentFile(zip, chunk.data(), kChunk)) > 0) {
        const auto bytes = static_cast<size_t>(length);
        // Checked before writing. With 100000 left, a first chunk of 65536 leaves 34464, and a
        // second full chunk is refused.
        whole = bytes <= *room && std::fwrite(chunk.data(), 1, bytes, file.get()) == bytes;
        if (whole) *room -= bytes;
    }
    // Closing checks the sum of a file that was read to its end.
    const bool sound = unzCloseCurrentFile(zip) == UNZ_OK;
    // Buffered data may fail to reach the disk only at fclose, so its result counts. release keeps
    // the pointer from closing the file again.
    return whole && length == 0 && sound && std::fclose(file.release()) == 0;
}

} // namespace

bool ZipArchive::extract(const std::string& archive, const std::string& folder, uint64_t maxBytes,
                         const Progress& progress) {
    std::unique_ptr<void, ArchiveCloser> zip(unzOpen64(archive.c_str()));
    unz_global_info64 global{};
    if (!zip || unzGetGlobalInfo64(zip.get(), &global) != UNZ_OK) {
        log("%s is no zip archive", archive.c_str());
        return false;
    }
    FileUtils* files = FileUtils::getInstance();
    const std::string base = folder.ends_with('/') ? folder : folder + "/";
    const auto total = static_cast<unsigned>(global.number_entry);
    // An empty archive has no first file to go to; it counts as finished and still gets its
    // folder.
    int moved = total > 0 ? unzGoToFirstFile(zip.get()) : UNZ_END_OF_LIST_OF_FILE;
    unsigned done = 0;
    for (; moved == UNZ_OK; moved = unzGoToNextFile(zip.get())) {
        Entry entry;
        if (!readEntry(zip.get(), &entry)) {
            log("%s: entry %u has a name that is refused", archive.c_str(), done + 1);
            return false;
        }
        const std::string path = base + entry.name;
        // For a folder entry such as "maps/x/" this cuts just the last slash, so createDirectory
        // makes the folder itself and nothing is written.
        const std::string parent = path.substr(0, path.rfind('/'));
        if (!files->createDirectory(parent) || (!entry.isFolder() && !writeEntry(zip.get(), path, &maxBytes))) {
            log("%s: entry %u is damaged, too large or cannot be written", archive.c_str(), done + 1);
            return false;
        }
        if (progress)
            progress(++done, total);
        else
            ++done;
    }
    // A broken list of entries ends the loop with another code than the end of the list.
    return moved == UNZ_END_OF_LIST_OF_FILE && done == total && files->createDirectory(folder);
}

} // namespace engine
