#pragma once

#include "core/DList.h"

// Work that waits for the next frame.
class DRunnable {
public:
    virtual ~DRunnable() = default;
    virtual void run() = 0;

    bool deleteAfterRun = false;
};

// Does such work in its order, before the full screens are painted.
class DThreadRun {
public:
    // Returns how many wait now.
    int addRunnable(DRunnable* runnable) { return runnables.insertElementAt(runnable, runnables.size()); }
    bool isEmpty() const { return runnables.size() == 0; }
    // Also what is added meanwhile.
    void runList();

private:
    DList<DRunnable> runnables{false};
};
