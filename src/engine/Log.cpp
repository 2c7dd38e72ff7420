/*
 * Formats a line and hands it to the sink, or to stderr when there is none.
 */
#include "engine/Log.h"

namespace engine {

namespace {

std::mutex sinkLock;
std::shared_ptr<const std::function<void(const std::string&)>> sink;

} // namespace

void setLogSink(std::function<void(const std::string& line)> value) {
    auto next = value ? std::make_shared<const std::function<void(const std::string&)>>(std::move(value)) : nullptr;
    std::lock_guard guard(sinkLock);
    // The old sink ends up in next, which is destroyed after the guard, so its destructor runs
    // unlocked.
    sink.swap(next);
}

void log(const char* format, ...) {
    va_list arguments, again;
    va_start(arguments, format);
    // The measuring pass uses up the first list, so the writing pass needs its own.
    va_copy(again, arguments);
    const int length = std::vsnprintf(nullptr, 0, format, arguments);
    va_end(arguments);
    std::string line(static_cast<size_t>(std::max(length, 0)), '\0');
    std::vsnprintf(line.data(), line.size() + 1, format, again);
    va_end(again);

    std::unique_lock guard(sinkLock);
    // The copy keeps the function alive if it is replaced during the call, and calling it unlocked
    // lets it log too.
    const auto present = sink;
    guard.unlock();
    if (present)
        (*present)(line);
    else
        std::fprintf(stderr, "%s\n", line.c_str());
}

} // namespace engine
