#include "engine/Downloader.h"

#include <unistd.h>

#include "engine/Director.h"
#include "engine/FileUtils.h"
#include "engine/Transfers.h"

namespace engine {

namespace {

const long kStalledSeconds = 30;

} // namespace

// What a downloader and its files share; the downloader may go at any time.
struct Downloader::Worker {
    Downloader* owner = nullptr; // main thread only
    std::vector<std::shared_ptr<Transfer>> files;

    class File;
};

// Written beside its place, which it takes when it is whole.
class Downloader::Worker::File : public Transfer, public std::enable_shared_from_this<File> {
public:
    File(std::shared_ptr<Worker> worker, const std::string& url, const std::string& path)
        : worker(std::move(worker)), url(url), path(path), aside(path + "." + std::to_string(++counter) + ".part") {}

    ~File() override { discard(); }

    void prepare(CURL* curl) override {
        output = std::fopen(aside.c_str(), "wb");
        curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
        curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
        curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, kStalledSeconds);
        handle = curl;
    }

    bool receive(const char* bytes, size_t length) override {
        if (cancelled || !output || std::fwrite(bytes, 1, length, output) != length) return false;
        curl_off_t whole = 0;
        curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &whole);
        received += static_cast<long long>(length);
        expected = std::max<curl_off_t>(whole, 0);
        // One report a frame, with the figures of that moment.
        if (!reporting.exchange(true))
            report([file = shared_from_this()](Downloader& owner) { file->tellProgress(owner); });
        return true;
    }

    void finish(CURL*, CURLcode result, const char* error) override {
        const bool written = output != nullptr && std::fflush(output) == 0 && fsync(fileno(output)) == 0;
        if (output) std::fclose(std::exchange(output, nullptr));
        std::string reason = result == CURLE_OK ? "" : error;
        if (!written || result == CURLE_WRITE_ERROR) reason = "cannot write " + path;
        if (reason.empty() && !FileUtils::getInstance()->renameFile(aside, path)) reason = "cannot write " + path;
        if (!reason.empty()) discard();
        report([file = shared_from_this(), reason](Downloader& owner) { file->tellEnd(owner, reason); });
    }

private:
    void report(std::function<void(Downloader&)> message) {
        Director::getInstance()->runOnMainThread([file = shared_from_this(), message = std::move(message)] {
            if (file->worker->owner && !file->cancelled) message(*file->worker->owner);
        });
    }

    Task task() const { return {url, path, received, expected}; }

    // The callbacks are copied, since they may end the downloader.
    void tellProgress(Downloader& owner) {
        reporting = false;
        const auto callback = owner.onTaskProgress;
        if (callback) callback(task());
    }

    void tellEnd(Downloader& owner, const std::string& reason) {
        std::erase(worker->files, shared_from_this());
        const auto failed = owner.onTaskError;
        const auto succeeded = owner.onFileTaskSuccess;
        if (reason.empty() && succeeded) succeeded(task());
        if (!reason.empty() && failed) failed(task(), reason);
    }

    void discard() {
        if (output) std::fclose(std::exchange(output, nullptr));
        ::unlink(aside.c_str());
    }

    static inline std::atomic<unsigned> counter{0};
    const std::shared_ptr<Worker> worker;
    const std::string url, path, aside;
    CURL* handle = nullptr;
    FILE* output = nullptr;
    std::atomic<long long> received{0}, expected{0};
    std::atomic<bool> reporting{false};
};

Downloader::Downloader() : worker(std::make_shared<Worker>()) { worker->owner = this; }

Downloader::~Downloader() {
    cancel();
    worker->owner = nullptr;
}

void Downloader::createDownloadFileTask(const std::string& url, const std::string& path) {
    auto file = std::make_shared<Worker::File>(worker, url, path);
    worker->files.push_back(file);
    Transfers::getInstance().start(std::move(file));
}

void Downloader::cancel() {
    for (const auto& file : worker->files) file->cancelled = true;
    if (!worker->files.empty()) Transfers::getInstance().wake();
    worker->files.clear();
}

} // namespace engine
