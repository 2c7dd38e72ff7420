#include "engine/AsyncTaskPool.h"

#include <SDL_cpuinfo.h>

#include <condition_variable>

#include "engine/Director.h"

namespace engine {

struct AsyncTaskPool::Workers {
    struct Task {
        std::function<void()> work, done;
    };
    std::mutex lock;
    std::condition_variable changed;
    std::deque<Task> waiting;
    size_t busy = 0;
    bool ending = false;
    std::vector<std::thread> threads;

    Workers() {
        // SDL learns what the processor can do when first asked. Two threads that ask at once may have it learn
        // that it can do nothing, and no sound is played then until the game is started anew.
        SDL_HasSSE2();
        const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
        for (unsigned i = 0; i < count; ++i) threads.emplace_back([this] { run(); });
    }

    // What has not begun is left undone.
    ~Workers() {
        {
            std::lock_guard guard(lock);
            ending = true;
        }
        changed.notify_all();
        for (std::thread& thread : threads) thread.join();
    }

    void run() {
        std::unique_lock guard(lock);
        for (;;) {
            changed.wait(guard, [this] { return ending || !waiting.empty(); });
            if (ending) return;
            Task task = std::move(waiting.front());
            waiting.pop_front();
            ++busy;
            guard.unlock();
            task.work();
            task.work = nullptr;
            if (task.done) Director::getInstance()->runOnMainThread(std::move(task.done));
            guard.lock();
            --busy;
            if (busy == 0 && waiting.empty()) changed.notify_all();
        }
    }
};

AsyncTaskPool* AsyncTaskPool::getInstance() {
    static AsyncTaskPool instance;
    return &instance;
}

AsyncTaskPool::AsyncTaskPool() : workers(std::make_unique<Workers>()) {}
AsyncTaskPool::~AsyncTaskPool() = default;

void AsyncTaskPool::enqueue(std::function<void()> work, std::function<void()> done) {
    {
        std::lock_guard guard(workers->lock);
        workers->waiting.push_back({std::move(work), std::move(done)});
    }
    workers->changed.notify_one();
}

void AsyncTaskPool::wait() {
    std::unique_lock guard(workers->lock);
    workers->changed.wait(guard, [this] { return workers->busy == 0 && workers->waiting.empty(); });
}

} // namespace engine
