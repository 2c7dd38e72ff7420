// The log.
#pragma once

#include <functional>
#include <string>

namespace engine {

// One line to the log, never with a secret in it.
void log(const char* format, ...) __attribute__((format(printf, 1, 2)));
// Tests read and silence the log through it; null restores the usual one.
void setLogSink(std::function<void(const std::string& line)> sink);

} // namespace engine
