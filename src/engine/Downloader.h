// Files from the network.
#pragma once

#include <functional>
#include <memory>
#include <string>

namespace engine {

// Files from the network to the disk. Each takes its place, in a folder that exists,
// when it is whole. The reports come on the main thread; none after the downloader's end.
class Downloader {
public:
    struct Task {
        std::string url, path;
        long long received = 0, expected = 0;
    };
    std::function<void(const Task&)> onTaskProgress;
    std::function<void(const Task&)> onFileTaskSuccess;
    std::function<void(const Task&, const std::string& reason)> onTaskError;

    Downloader();
    ~Downloader();
    void createDownloadFileTask(const std::string& url, const std::string& path);
    void cancel();

private:
    struct Worker;
    std::shared_ptr<Worker> worker;
};

} // namespace engine
