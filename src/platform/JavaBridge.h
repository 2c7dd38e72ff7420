#pragma once

#include <optional>
#include <variant>

// What goes to the Java side and comes back. Nothing is what a void method answers.
using JavaValue = std::variant<std::monostate, int, bool, std::string>;

// A static method as JNI names it: "com/uc/sdk/UCTool", "ucSdkSetData", "(I)V".
struct JavaMethod {
    std::string className;
    std::string name;
    std::string signature;
};

// The way to the Java side. Whoever loads the game from Java sets `current` before the
// launch; on a desktop there is none, and every call answers its neutral value. Which
// classes exist depends on the package, so callers ask first. Main thread only.
class JavaBridge {
public:
    virtual ~JavaBridge() = default;

    virtual bool hasMethod(const JavaMethod& method) = 0;
    // Nothing when the call failed.
    virtual std::optional<JavaValue> call(const JavaMethod& method, const std::vector<JavaValue>& arguments) = 0;

    static JavaBridge* current;
};
