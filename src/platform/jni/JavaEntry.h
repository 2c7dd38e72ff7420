// How Java calls the game. Java may do so on any thread: what it reports is taken over by
// the main thread in the next frame, what it asks is answered from a copy.
#pragma once

#include "model/History.h"
#include "platform/jni/JniText.h"

// The native method of a class, by the name that Java looks for.
#define JAVA_ENTRY(result, name) extern "C" JNIEXPORT result JNICALL Java_##name

inline void onMainThread(std::function<void()> report) { Director::getInstance()->runOnMainThread(std::move(report)); }

// For what the player's state hears of: Java may be faster than the start of the game.
inline void onceLoaded(std::function<void()> report) {
    onMainThread([report = std::move(report)] {
        if (history && history->loginInfo)
            report();
        else
            onceLoaded(report);
    });
}
