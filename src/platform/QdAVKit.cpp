/*
 * Keeps the single bridge object and its pooled message queue. A message is taken with employ(),
 * filled, queued by addNetMessage(), fetched by removeNetMessage() and freed again with
 * employRelease(). The pool owns the memory and the queue holds bare pointers into it, so a
 * message must not be released while it is still queued.
 */
#include "platform/QdAVKit.h"

#include "net/ITools.h"

namespace {

QdAVKit* instance = nullptr;

} // namespace

QdAVKit* QdAVKit::getInstance() {
    if (!instance) instance = new QdAVKit;
    return instance;
}

void QdAVKit::destroyInstance() {
    // Compared before the delete, so that the global pointer isn't left on a dead object.
    if (qdavkit == instance) qdavkit = nullptr;
    delete std::exchange(instance, nullptr);
}

void QdAVKit::uploadFileRequestCompleted(int succeeded, std::string) {
    ITools::getInstance()->createGlobalPrompt(succeeded ? "Upload Succeed!!!" : "Upload Failure!!!", succeeded != 0);
}

NetMessage* QdAVKit::employ() {
    const auto idle = std::find_if(pool.begin(), pool.end(), [](const auto& message) { return !message->isInUse; });
    // The pool grows only when none is idle. Its vector may move, but the messages stay where they
    // are, so pointers already handed out remain good.
    NetMessage* message = idle != pool.end() ? idle->get() : pool.emplace_back(std::make_unique<NetMessage>()).get();
    message->reset();
    message->isInUse = true;
    return message;
}

void QdAVKit::addNetMessage(NetMessage* message) {
    messages.push_back(message);
    // The 101st message pushes out the oldest, which must be released here: no caller holds it,
    // and it would otherwise count as in use for good.
    if (messages.size() > kMostMessages) employRelease(removeNetMessage());
}

NetMessage* QdAVKit::removeNetMessage() {
    if (messages.empty()) return nullptr;
    NetMessage* message = messages.front();
    messages.pop_front();
    return message;
}
