// A Java side for tests, which writes down what it is asked.
#pragma once

#include "platform/JavaBridge.h"

// Has every method of the classes that it is given, by their short names. A call reads
// "UCTool.ucSdkSetData(I)V 1".
class JavaRecorder : public JavaBridge {
public:
    explicit JavaRecorder(std::set<std::string> classes) : classes(std::move(classes)) { current = this; }
    ~JavaRecorder() override { current = nullptr; }

    bool hasMethod(const JavaMethod& method) override { return classes.count(shortName(method.className)) != 0; }

    std::optional<JavaValue> call(const JavaMethod& method, const std::vector<JavaValue>& arguments) override {
        std::string line = shortName(method.className) + "." + method.name + method.signature;
        for (const JavaValue& argument : arguments)
            line += " " + (std::holds_alternative<int>(argument) ? std::to_string(std::get<int>(argument))
                                                                 : std::get<std::string>(argument));
        calls.push_back(line);
        return answer;
    }

    std::vector<std::string> calls;
    JavaValue answer;

private:
    // The two activities share their name: the second one is called "second".
    static std::string shortName(const std::string& className) {
        if (className == "com/kelvo/hutmek/VxGame") return "second";
        return className.substr(className.rfind('/') + 1);
    }

    const std::set<std::string> classes;
};
