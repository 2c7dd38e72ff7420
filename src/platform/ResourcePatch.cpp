#include "platform/ResourcePatch.h"

#include "platform/AutoUpdateWorker.h"

#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace {

constexpr const char* kNumber = "patch_version";
constexpr const char* kForeignNumber = "patch_version_haiwai";

FileUtils* files() { return FileUtils::getInstance(); }

std::string patchFolder() { return files()->getWritablePath() + "patch_dir"; }
// What is on its way in or out.
std::string staging() { return files()->getWritablePath() + "test_dir"; }
std::string freshFolder() { return staging() + "/new"; }
std::string formerFolder() { return staging() + "/old"; }
std::string droppedFolder() { return staging() + "/gone"; }

// Written last into a patch: the number of one that is whole.
std::string markOf(const std::string& folder) { return folder + "/patch_version"; }

// 0 when the folder isn't whole.
int numberIn(const std::string& folder) { return std::atoi(files()->getStringFromFile(markOf(folder)).c_str()); }

bool writeMark(const std::string& folder, int number) {
    const std::string text = std::to_string(number);
    return files()->writeFile(markOf(folder), text.data(), text.size());
}

template <class Act>
bool withFile(const std::string& path, Act act) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    const bool done = file >= 0 && act(file);
    if (file >= 0) ::close(file);
    return done;
}

// So that a power cut after the exchange leaves no empty files. All are on their way to
// the disk before the first is waited for: together they take little longer than one.
bool settleOnDisk(const std::string& folder) {
    std::vector<std::string> paths{folder};
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator part(folder, error), end; !error && part != end;
         part.increment(error))
        paths.push_back(part->path().string());
    for (const std::string& path : paths)
        withFile(path, [](int file) { return sync_file_range(file, 0, 0, SYNC_FILE_RANGE_WRITE) == 0; });
    return !error && std::ranges::all_of(paths, [](const std::string& path) {
        return withFile(path,
                        [](int file) { return fsync(file) == 0 || errno == EINVAL; }); // some can't do it for folders
    });
}

// The mark goes first: half a folder may not pass for a whole one.
void clearStaging() {
    files()->removeFile(markOf(freshFolder()));
    files()->removeDirectory(staging());
}

bool isThere() { return files()->isDirectoryExist(patchFolder()); }

void storeNumber(int number) {
    UserDefault* settings = UserDefault::getInstance();
    settings->setIntegerForKey(kForeignNumber, 0);
    settings->setIntegerForKey(kNumber, number);
    settings->flush(); // should it fail, the next start reads the patch's own mark
}

// Patches from before there were marks have only their number in the settings.
int numberOfPatch() {
    if (!isThere()) return 0;
    const int marked = numberIn(patchFolder());
    return marked > 0 ? marked : ResourcePatch::getNumber();
}

} // namespace

int ResourcePatch::getNumber() { return UserDefault::getInstance()->getIntegerForKey(kNumber); }

void ResourcePatch::recover() {
    if (!isThere()) {
        const bool isFreshWhole = numberIn(freshFolder()) > 0;
        if (!isFreshWhole || !files()->renameFile(freshFolder(), patchFolder()))
            files()->renameFile(formerFolder(), patchFolder());
    }
    clearStaging();
    if (const int number = numberOfPatch(); number != getNumber()) storeNumber(number);
}

void ResourcePatch::wipe() {
    clearStaging();
    if (isThere()) {
        files()->createDirectory(staging());
        if (!files()->renameFile(patchFolder(), droppedFolder())) files()->removeDirectory(patchFolder());
    }
    storeNumber(0);
    clearStaging();
}

std::vector<ResourcePatch::Step> ResourcePatch::installation(const std::string& archive, int number) {
    return {
        [] { return clearStaging(), files()->createDirectory(staging()); },
        [=] { return AutoUpdateWorker::decompress(archive, freshFolder()); },
        [] { return settleOnDisk(freshFolder()); },
        [=] { return writeMark(freshFolder(), number); },
        [=] { return files()->removeFile(archive); },
        [] { return !isThere() || files()->renameFile(patchFolder(), formerFolder()); },
        [] { return files()->renameFile(freshFolder(), patchFolder()); },
        [=] { return storeNumber(number), true; },
        [] { return clearStaging(), true; },
    };
}

bool ResourcePatch::install(const std::string& archive, int number) {
    for (const Step& step : installation(archive, number)) {
        if (step()) continue;
        files()->removeFile(markOf(freshFolder()));
        recover();
        return false;
    }
    return true;
}
