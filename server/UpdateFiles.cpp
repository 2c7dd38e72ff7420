/*
 * Tells the game whether an update waits and hands out the archive. answerCheck, once the request
 * names a package, and find both go through pack, which zips the folder at most once per object
 * and keeps the bytes in `archive`. An empty `archive` stands for no update, whatever the reason,
 * so both methods then answer that there is nothing. Size and hash in the offer come from the same
 * bytes that find points to.
 */
#include "server/UpdateFiles.h"

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "server/Secrets.h"

#include <filesystem>
#include <fstream>
#include <unistd.h>
#include <zip.h>

namespace {

namespace fs = std::filesystem;

constexpr int kPatchNumber = 1; // to be raised when the patch changes
constexpr const char* kArchiveName = "patch_1.zip";
constexpr const char* kPlace = "GameResources/globalres/"; // where the game looks first
enum Status { kOffered = 100, kNothing = 101 };

void addEntry(zipFile zip, const std::string& name, const std::string& content) {
    const zip_fileinfo info{};
    zipOpenNewFileInZip(zip, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, Z_BEST_SPEED);
    zipWriteInFileInZip(zip, content.data(), static_cast<unsigned>(content.size()));
    zipCloseFileInZip(zip);
}

std::string contentOf(const fs::path& file) {
    std::ostringstream text;
    text << std::ifstream(file, std::ios::binary).rdbuf();
    return text.str();
}

// Folders before what lies in them, everything in the order of the names.
std::vector<fs::path> partsOf(const std::string& folder) {
    std::error_code error;
    std::vector<fs::path> parts;
    // With the error code, a missing folder gives an empty list instead of an exception.
    for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
        parts.push_back(entry->path());
    std::sort(parts.begin(), parts.end());
    return parts;
}

} // namespace

void UpdateFiles::pack() {
    // The flag is set before the work, so an attempt that fails or finds nothing is not repeated
    // either.
    if (std::exchange(isPacked, true)) return;
    const std::vector<fs::path> parts = partsOf(folder);
    if (parts.empty()) return;
    std::string path = (fs::temp_directory_path() / "vxpatch-XXXXXX").string();
    // mkstemp writes the real name over the X signs, hence the writable path. Only the name is
    // needed, so the descriptor is closed at once.
    const int file = mkstemp(path.data());
    if (file < 0) return;
    ::close(file);
    if (const zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE)) {
        addEntry(zip, "GameResources/", "");
        addEntry(zip, kPlace, "");
        for (const fs::path& part : parts) {
            // The folder's own name drops out: "a/b.png" below it becomes
            // "GameResources/globalres/a/b.png".
            const std::string name = kPlace + fs::relative(part, folder).generic_string();
            if (fs::is_directory(part))
                addEntry(zip, name + "/", "");
            else
                addEntry(zip, name, contentOf(part));
        }
        // zipClose writes the directory at the end of the zip, so the bytes can be read only after
        // it.
        if (zipClose(zip, nullptr) == ZIP_OK) archive = contentOf(path);
    }
    fs::remove(path);
}

std::string UpdateFiles::answerCheck(const std::string& request) {
    const Json::Value asked = parseJson(request);
    const bool isKnown = !jsonText(asked, "package_name").empty();
    if (isKnown) pack();
    Json::Value reply;
    reply["status"] = isKnown && !archive.empty() ? kOffered : kNothing;
    if (reply["status"] == kNothing) return jsonToText(reply);
    reply["patch_version"] = kPatchNumber;
    reply["file_2"] = kArchiveName;
    reply["size_2"] = static_cast<Json::UInt64>(archive.size());
    reply["sha256_2"] = sha256Hex(archive);
    return jsonToText(reply);
}

const std::string* UpdateFiles::find(const std::string& name) {
    pack();
    // Points into this object, so it must not outlive it.
    return name == kArchiveName && !archive.empty() ? &archive : nullptr;
}
