/*
 * Measures milliseconds of the system clock against one kept time. That clock can be adjusted, and
 * then the offsets jump with it.
 */
#include "core/DebugPerformance.h"

#include <chrono>

long DebugPerformance::getCurrentTick() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

long DebugPerformance::printOffsetTick(const char*) { return getCurrentTick() - kept; }

long DebugPerformance::printOffsetTickAndSet(const char* label) {
    // Taken before the kept time is replaced, or it would be about 0.
    const long offset = printOffsetTick(label);
    setCurrentTick();
    return offset;
}
