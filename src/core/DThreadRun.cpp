/*
 * Each runnable leaves the list before it runs and may add others.
 */
#include "core/DThreadRun.h"

void DThreadRun::runList() {
    while (!isEmpty()) {
        DRunnable* runnable = runnables.removeElementAt(0);
        runnable->run();
        if (runnable->deleteAfterRun) delete runnable;
    }
}
