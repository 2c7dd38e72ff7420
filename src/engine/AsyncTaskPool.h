// Work on other threads.
#pragma once

#include <functional>
#include <memory>

namespace engine {

// Work on other threads, its completion on the main one. Counted objects belong to the
// main thread: `work` may neither use nor hold any, `done` may.
class AsyncTaskPool {
public:
    static AsyncTaskPool* getInstance();
    ~AsyncTaskPool();
    void enqueue(std::function<void()> work, std::function<void()> done = nullptr);
    // Until nothing is left to do; completions still come with the next frame.
    void wait();

private:
    AsyncTaskPool();
    struct Workers;
    std::unique_ptr<Workers> workers;
};

} // namespace engine
