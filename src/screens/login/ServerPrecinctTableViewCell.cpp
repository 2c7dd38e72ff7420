#include "screens/login/ServerPrecinctTableViewCell.h"

#include "core/Fmt.h"
#include "core/NodeTouches.h"
#include "net/ServerElem.h"
#include "screens/login/ServerPrecinctTableView.h"
#include "screens/login/ServerStateWord.h"
#include "ui/kit/UiParts.h"

namespace {

constexpr int kHalves = 2;
constexpr int kTapSlop = 2;

} // namespace

bool ServerPrecinctTableViewCell::init(ServerPrecinctTableView* owner, int index) {
    if (!TableViewCell::init()) return false;
    list = owner;
    addSlot(1, 150);
    addSlot(2, 490);
    UpDateCell(index);
    initTouches();
    return true;
}

void ServerPrecinctTableViewCell::addSlot(int half, float x) {
    Sprite* slot = uiAdd(this, uiPicture("img_ui/login/bg8.png"), {x, 20});
    Label* state = uiLabel("", 20);
    state->setColor(Color3B::GREEN);
    namedNodes[Fmt("bgSp%d", half)] = slot;
    namedNodes[Fmt("nameLab%d", half)] = uiAdd(slot, uiLabel("", 20), {25, 20}, {0, 0.5f});
    namedNodes[Fmt("statueLab%d", half)] = uiAdd(slot, state, {263, 20});
}

void ServerPrecinctTableViewCell::UpDateCell(int index) {
    row = index;
    for (int half = 1; half <= kHalves; ++half) {
        const ServerElem* server = list->getElemByIndex(kHalves * row + half - 1);
        namedNodes[Fmt("bgSp%d", half)]->setVisible(server != nullptr);
        if (!server) continue;
        static_cast<Label*>(namedNodes[Fmt("nameLab%d", half)])->setString(server->getName());
        showServerState(static_cast<Label*>(namedNodes[Fmt("statueLab%d", half)]), server->getState());
    }
}

void ServerPrecinctTableViewCell::initTouches() { listenToTouches(this, false); }

int ServerPrecinctTableViewCell::halfAt(const Touch* touch) const {
    for (int half = 0; half < kHalves; ++half) {
        const Node* slot = namedNodes.at(Fmt("bgSp%d", half + 1));
        const Vec2 point = slot->convertToNodeSpace(touch->getLocation());
        if (slot->isVisible() && Rect(Vec2(), slot->getContentSize()).containsPoint(point)) return half;
    }
    return kNone;
}

bool ServerPrecinctTableViewCell::onTouchBegan(Touch* touch, Event*) {
    pressedHalf = halfAt(touch);
    return true;
}

void ServerPrecinctTableViewCell::onTouchMoved(Touch* touch, Event*) {
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    const bool isTap = std::abs(static_cast<int>(way.x)) <= kTapSlop && std::abs(static_cast<int>(way.y)) <= kTapSlop;
    if (!isTap) pressedHalf = kNone;
}

void ServerPrecinctTableViewCell::onTouchEnded(Touch*, Event*) {
    if (pressedHalf != kNone) list->callbackCell(pressedHalf + row * kHalves);
}
