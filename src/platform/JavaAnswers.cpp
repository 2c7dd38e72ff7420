/*
 * Lets Java's threads read the game's texts without touching the game's objects: publish gathers a
 * full set on the main thread and swaps it in under the lock, and get hands out copies.
 */
#include "platform/JavaAnswers.h"

#include <mutex>

#include "model/History.h"
#include "platform/AndroidChannelTool.h"
#include "platform/AndroidTools.h"

namespace {

std::mutex lock;
std::array<std::string, JavaAnswers::questionCount> answers;

} // namespace

void JavaAnswers::publish() {
    if (!history) return; // not launched yet
    const AndroidChannelTool* channel = AndroidChannelTool::getInstance();
    std::array<std::string, questionCount> fresh;
    fresh[notifyUrl] = AndroidTools::getInstance()->getNotifyUrl();
    fresh[originServer] = AndroidTools::getInstance()->getRealServer();
    fresh[userId] = channel->getStrUserId();
    fresh[accountId] = channel->getAccountId();
    // sdkGetPlayerData's 1, 2 and 3 land in gold, vipLevel and masterLevel, so these three must
    // stay neighbours in the enum.
    for (int n = 1; n <= 3; ++n) fresh[static_cast<size_t>(gold + n - 1)] = channel->sdkGetPlayerData(n);
    // Locked only for the swap, so a Java thread never waits for the gathering.
    const std::lock_guard guard(lock);
    answers.swap(fresh);
}

std::string JavaAnswers::get(Question question) {
    const std::lock_guard guard(lock);
    // Copied while the lock is still held; empty until the first publish.
    return answers[question];
}
