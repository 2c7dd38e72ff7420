#include "Plan.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace {

const char* const kRecord = ".made";

// The hashes of the tool's own sources, one a craft.
constexpr std::string_view kCraftVersions[] = {
#include "craftversions.inc"
};

using Record = std::map<std::string, uint64_t>;

Record readRecord(const fs::path& out) {
    Record record;
    std::ifstream file(out / kRecord);
    uint64_t ingredients = 0;
    std::string path;
    while (file >> std::hex >> ingredients && file.get() == ' ' && std::getline(file, path)) record[path] = ingredients;
    return record;
}

void writeRecord(const fs::path& out, const Record& record) {
    std::ostringstream text;
    for (const auto& [path, ingredients] : record) text << std::hex << ingredients << ' ' << path << '\n';
    writeFile(out / kRecord, text.str());
}

// Keeps two runs from working on one folder at the same time.
class FolderLock {
public:
    explicit FolderLock(const fs::path& out) : file(open((out / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666)) {
        if (file >= 0) flock(file, LOCK_EX);
    }
    ~FolderLock() {
        if (file >= 0) close(file);
    }
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int file;
};

unsigned jobCount() {
    const char* jobs = std::getenv("VX_JOBS");
    const int wanted = jobs ? std::atoi(jobs) : 0;
    return wanted > 0 ? unsigned(wanted) : std::max(1u, std::thread::hardware_concurrency());
}

void removeWithEmptyFolders(const fs::path& out, const std::string& path) {
    std::error_code ignored;
    fs::remove(out / path, ignored);
    for (fs::path folder = fs::path(path).parent_path(); !folder.empty(); folder = folder.parent_path())
        if (!fs::remove(out / folder, ignored)) return;
}

// The game opens some folders both below its own and below the shared one, and layouts
// name their pictures from where they lie.
void linkSharedFolders(const fs::path& out) {
    const std::pair<const char*, std::vector<const char*>> places[] = {
        {"game", {"img", "img_ui", "new_ui", "Mark"}},
        {"globalres/uieditor", {"img", "img_ui", "new_ui", "Mark"}},
        {"Animation", {"ui_effect", "skill_effect", "buff_effect", "special_effect"}},
    };
    for (const auto& [place, folders] : places)
        for (const char* const folder : folders) {
            const fs::path link = out / place / folder;
            if (!fs::exists(out / "globalres" / folder) || fs::exists(fs::symlink_status(link))) continue;
            fs::create_directories(link.parent_path());
            fs::create_directory_symlink(fs::relative(out / "globalres" / folder, link.parent_path()), link);
        }
}

} // namespace

std::vector<Collector>& AddCollector::all() {
    static std::vector<Collector> collectors;
    return collectors;
}

uint64_t hashOf(std::string_view bytes, uint64_t seed) {
    for (const unsigned char byte : bytes) seed = (seed ^ byte) * 0x100000001b3u;
    return seed;
}

std::string readFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    const std::streamoff size = file.tellg();
    if (size < 0) throw Failure(path.string(), "cannot be read");
    std::string bytes(size_t(size), '\0');
    file.seekg(0).read(bytes.data(), size);
    if (!file) throw Failure(path.string(), "cannot be read");
    return bytes;
}

void writeFile(const fs::path& path, std::string_view bytes) {
    const fs::path aside = path.string() + ".new";
    {
        std::ofstream file(aside, std::ios::binary);
        file.write(bytes.data(), std::streamsize(bytes.size()));
        file.close();
        if (!file) throw Failure(path.string(), "cannot be written");
    }
    fs::rename(aside, path);
}

std::string trimmed(std::string_view text) {
    const char* const blank = " \t\r\n";
    const size_t first = text.find_first_not_of(blank);
    if (first == std::string_view::npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(blank) - first + 1));
}

std::vector<std::pair<int, std::string>> linesOf(const std::string& text, char remark) {
    std::vector<std::pair<int, std::string>> lines;
    std::istringstream stream(text);
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        line = trimmed(line);
        if (!line.empty() && line[0] != remark) lines.emplace_back(number, line);
    }
    return lines;
}

std::vector<std::string> Plan::features() const {
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(source))
        if (entry.is_directory()) names.push_back(entry.path().filename());
    std::sort(names.begin(), names.end());
    return names;
}

std::vector<Source> Plan::filesIn(const std::string& folder, const std::string& extension) const {
    std::vector<Source> found;
    for (const std::string& feature : features()) {
        const fs::path top = source / feature / folder;
        if (!fs::is_directory(top)) continue;
        const size_t before = found.size();
        for (const auto& entry : fs::recursive_directory_iterator(top))
            if (entry.is_regular_file() && (extension.empty() || entry.path().extension() == extension))
                found.push_back({feature, entry.path().lexically_relative(top).generic_string(), entry.path()});
        std::sort(found.begin() + long(before), found.end(),
                  [](const Source& a, const Source& b) { return a.name < b.name; });
    }
    return found;
}

std::vector<Source> Plan::filesNamed(const std::string& name) const {
    std::vector<Source> found;
    for (const std::string& feature : features())
        if (fs::is_regular_file(source / feature / name)) found.push_back({feature, name, source / feature / name});
    return found;
}

void Plan::add(Product product) {
    const auto [at, fresh] = products.try_emplace(product.path, product);
    if (!fresh) fail(product.origin + ": " + product.path + " is made twice, also by " + at->second.origin);
}

void Plan::addCopy(const Source& from, const std::string& path) {
    const auto changed = fs::last_write_time(from.path).time_since_epoch().count();
    const std::string marks =
        from.path.string() + ' ' + std::to_string(changed) + ' ' + std::to_string(fs::file_size(from.path));
    add({path, hashOf(marks), [file = from.path] { return readFile(file); }, from.path.string()});
}

bool Plan::run(const fs::path& out) {
    fs::create_directories(out);
    const FolderLock lock(out);
    const Record before = readRecord(out);
    for (const auto& [path, ingredients] : before)
        if (!products.count(path)) removeWithEmptyFolders(out, path);

    Record record;
    std::vector<const Product*> due;
    for (auto& [path, product] : products) {
        product.ingredients ^= hashOf(kCraftVersions[int(product.craft)]);
        const auto made = before.find(path);
        if (made != before.end() && made->second == product.ingredients && fs::exists(out / path))
            record[path] = product.ingredients;
        else
            due.push_back(&product);
    }
    for (const Product* product : due) fs::create_directories((out / product->path).parent_path());
    // What is about to change counts as not made, should this run be cut off.
    if (!due.empty() || before != record) {
        Record unfinished = record;
        for (const Product* product : due) unfinished[product->path] = 0;
        writeRecord(out, unfinished);
    }

    std::mutex guard;
    std::atomic<size_t> next = 0;
    const auto work = [&] {
        for (size_t i = next++; i < due.size(); i = next++) {
            std::string failure;
            try {
                writeFile(out / due[i]->path, due[i]->make());
            } catch (const std::exception& error) {
                failure = error.what();
            }
            const std::lock_guard hold(guard);
            if (failure.empty())
                record[due[i]->path] = due[i]->ingredients;
            else
                fail(failure);
        }
    };
    std::vector<std::thread> workers(std::min<size_t>(jobCount(), due.size()));
    for (std::thread& worker : workers) worker = std::thread(work);
    for (std::thread& worker : workers) worker.join();
    linkSharedFolders(out);
    if (!due.empty()) {
        writeRecord(out, record);
        std::cout << "Resources: made " << due.size() << " of " << products.size() << " files\n";
    }
    return failures.empty();
}
