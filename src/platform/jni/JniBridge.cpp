#include "platform/jni/JniBridge.h"

#include "core/Host.h"
#include "platform/JavaAnswers.h"
#include "platform/jni/JniText.h"

namespace {

// Gives back what a call made on the Java side.
class LocalFrame {
public:
    LocalFrame(JNIEnv* env, size_t objects) : env(env), isOpen(env->PushLocalFrame(static_cast<jint>(objects)) == 0) {}
    ~LocalFrame() {
        if (isOpen) env->PopLocalFrame(nullptr);
    }
    LocalFrame(const LocalFrame&) = delete;

private:
    JNIEnv* env;
    bool isOpen;
};

constexpr size_t kOwnObjects = 4; // the class, the answer and an exception

// Whether something was thrown; nothing is afterwards.
bool clearException(JNIEnv* env) {
    if (!env->ExceptionCheck()) return false;
    env->ExceptionClear();
    return true;
}

struct FoundMethod {
    jclass owner = nullptr;
    jmethodID id = nullptr;
};

FoundMethod find(JNIEnv* env, const JavaMethod& method) {
    FoundMethod found;
    found.owner = env->FindClass(method.className.c_str());
    if (found.owner) found.id = env->GetStaticMethodID(found.owner, method.name.c_str(), method.signature.c_str());
    clearException(env); // a package need not have it
    return found;
}

jvalue argumentOf(JNIEnv* env, const JavaValue& value) {
    jvalue argument{};
    if (const auto* number = std::get_if<int>(&value))
        argument.i = *number;
    else if (const auto* flag = std::get_if<bool>(&value))
        argument.i = *flag;
    else if (const auto* text = std::get_if<std::string>(&value))
        argument.l = textToJava(env, *text);
    return argument;
}

JavaValue invoke(JNIEnv* env, const FoundMethod& method, char kind, const jvalue* arguments) {
    switch (kind) {
    case 'I': return static_cast<int>(env->CallStaticIntMethodA(method.owner, method.id, arguments));
    case 'Z': return env->CallStaticBooleanMethodA(method.owner, method.id, arguments) == JNI_TRUE;
    case 'L': {
        const jobject answer = env->CallStaticObjectMethodA(method.owner, method.id, arguments);
        return env->ExceptionCheck() ? JavaValue() : textFromJava(env, static_cast<jstring>(answer));
    }
    default: env->CallStaticVoidMethodA(method.owner, method.id, arguments); return {};
    }
}

} // namespace

JNIEnv* JniBridge::environment() const {
    void* env = nullptr;
    if (machine->GetEnv(&env, JNI_VERSION_1_6) != JNI_OK) machine->AttachCurrentThread(&env, nullptr);
    return static_cast<JNIEnv*>(env);
}

bool JniBridge::hasMethod(const JavaMethod& method) {
    JNIEnv* env = environment();
    const LocalFrame frame(env, kOwnObjects);
    return find(env, method).id != nullptr;
}

std::optional<JavaValue> JniBridge::call(const JavaMethod& method, const std::vector<JavaValue>& arguments) {
    JavaAnswers::publish(); // the method may ask for them
    JNIEnv* env = environment();
    const LocalFrame frame(env, kOwnObjects + arguments.size());
    const FoundMethod found = find(env, method);
    if (!found.id) return std::nullopt;
    std::vector<jvalue> values;
    for (const JavaValue& argument : arguments) values.push_back(argumentOf(env, argument));
    JavaValue answer;
    if (!env->ExceptionCheck())
        answer = invoke(env, found, method.signature[method.signature.find(')') + 1], values.data());
    if (!clearException(env)) return answer;
    report(method);
    return std::nullopt;
}

// Without the exception's own text, which may hold what was passed.
void JniBridge::report(const JavaMethod& method) {
    const std::string name = method.className + "." + method.name;
    if (failed.insert(name).second) log("%s threw an exception", name.c_str());
}

// When Java loads the library; the engine reports later that the game may launch.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
    // Java comes here again for every library that stands on this one.
    if (!JavaBridge::current) {
        log("the game was loaded from Java");
        JavaBridge::current = new JniBridge(machine);
        MyMainAndroid();
    }
    return JNI_VERSION_1_6;
}
