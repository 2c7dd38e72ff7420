#include "ui/kit/NewDay.h"

#include <typeinfo>

#include "model/GuideDataModel.h"
#include "net/NetPromptTool.h"

namespace {

constexpr int kQuietSeconds = 9; // longer than any draw is shown before its goods

// Hears the notice for as long as its screen lives.
class DayListener : public Node {
public:
    using Node::init;
    bool init(std::function<void()> heard) {
        NotificationCenter::getInstance()->addObserver(
            this, [heard = std::move(heard)](Ref*) { heard(); }, kNewDay);
        return Node::init();
    }
    ~DayListener() override { NotificationCenter::getInstance()->removeAllObservers(this); }
};

class Reopening : public DayListener {
public:
    using DayListener::init;
    bool init(std::function<void()> askAnew, std::function<void(Node*)> showPlace) {
        ask = std::move(askAnew);
        follow = std::move(showPlace);
        return DayListener::init([this] {
            quietSeconds = 0;
            schedule(&Reopening::tick, 1);
        });
    }

private:
    void tick(float) {
        if (quietSeconds >= kQuietSeconds) return makeRoom();
        const bool isQuiet = isInFront(getParent()) && HttpClient::getInstance()->getOpenRequests() == 0;
        quietSeconds = isQuiet ? quietSeconds + 1 : 0;
        if (quietSeconds == kQuietSeconds) ask();
    }
    // For the new screen, once it is there.
    void makeRoom() {
        Node* const old = getParent();
        const auto isNew = [old](const Node* other) { return other != old && typeid(*other) == typeid(*old); };
        const auto& screens = old->getParent()->getChildren();
        const auto next = std::ranges::find_if(screens, isNew);
        if (next == screens.end()) return;
        if (follow) follow(*next);
        old->removeFromParent();
    }

    std::function<void()> ask;
    std::function<void(Node*)> follow;
    int quietSeconds = 0;
};

bool isOpenDialog(const Node* node) { return dynamic_cast<const YxLayer*>(node) && node->isVisible(); }

} // namespace

void onNewDay(Node* screen, std::function<void()> refresh) {
    screen->addChild(createRef<DayListener>(std::move(refresh)));
}

void reopenOnNewDay(Node* screen, std::function<void()> ask, std::function<void(Node* next)> follow) {
    screen->addChild(createRef<Reopening>(std::move(ask), std::move(follow)));
}

bool isInFront(const Node* screen) {
    if (!screen->isRunning() || GuideDataModel::getInstance()->isPlayingGuide()) return false;
    const Node* container = screen->getParent();
    const auto& screens = container->getChildren();
    const auto& layers = container->getParent()->getChildren(); // of the scene; dialogs lie above the screens
    return std::none_of(std::ranges::find(screens, screen) + 1, screens.end(), std::mem_fn(&Node::isVisible)) &&
           std::none_of(std::ranges::find(layers, container), layers.end(), isOpenDialog);
}
