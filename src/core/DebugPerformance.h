#pragma once

// A stopwatch for developers: one time is kept for the whole process.
class DebugPerformance {
public:
    // Milliseconds since 1970.
    static long getCurrentTick();
    static void setTickValue(long tick) { kept = tick; }
    static void setCurrentTick() { kept = getCurrentTick(); }
    // The time since the kept one; the label names the place for a debugger.
    static long printOffsetTick(const char* label);
    static long printOffsetTickAndSet(const char* label);

private:
    static inline long kept = 0;
};
