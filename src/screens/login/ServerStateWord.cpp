#include "screens/login/ServerStateWord.h"

#include "core/Texts.h"

namespace {

enum { kClosed, kSmooth, kNew, kMaintained, kHot };
const Color3B kCalm{18, 181, 33};
const Color3B kLively{215, 20, 21};

std::pair<std::string, Color3B> wordOf(int state) {
    switch (state) {
    case kClosed: return {LL("guanbi"), Color3B::GRAY};
    case kSmooth: return {LL("liuchang"), kCalm};
    case kNew: return {LL("xinqu"), kLively};
    case kMaintained: return {LL("weihu"), Color3B::GRAY};
    case kHot: return {LL("huobao"), kLively};
    default: return {"", Color3B::BLACK};
    }
}

} // namespace

void showServerState(Label* label, int state) {
    const auto& [text, color] = wordOf(state);
    label->setString(text);
    label->setColor(color);
}
