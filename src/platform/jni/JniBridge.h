#pragma once

#include <jni.h>

#include "platform/JavaBridge.h"

// The way to a real Java virtual machine. Made when Java loads the game's library, and
// lives as long as the process.
class JniBridge : public JavaBridge {
public:
    explicit JniBridge(JavaVM* machine) : machine(machine) {}

    bool hasMethod(const JavaMethod& method) override;
    std::optional<JavaValue> call(const JavaMethod& method, const std::vector<JavaValue>& arguments) override;

private:
    JNIEnv* environment() const; // of the calling thread
    void report(const JavaMethod& method);

    JavaVM* machine;
    std::set<std::string> failed; // methods whose exception is in the log
};
