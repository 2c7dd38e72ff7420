#pragma once

#include "battle/hud/ActorTalkCell.h"

// What generals say in a battle, page by page. A tap turns a page, a held finger one after
// another. The battle waits while the window is visible; it hides after the last page.
class TalkLayer : public YxLayer {
public:
    static TalkLayer* create() { return createRef<TalkLayer>(); }
    const char* className() const override { return "TalkLayer"; }
    bool init() override;

    // Speeches, each begun by "&", the speaker's name in the tables and a line break. When one
    // of the speakers is not there, nothing is said.
    void updateLayer(std::string text);
    void updateLayer(std::string text, int actorId, bool autoAdvance, bool noCentre);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

private:
    bool addLabelOf(int actorId, std::string speech);
    bool initTalkLabel(const std::string& text);
    void clearTalkLabel();
    void showNextLabel(bool noCentre);
    void turnPagesIf(bool asked);
    void updateNextLayer(float);
    void autoNextLayer(float);

    ActorTalkCell* talkCell = nullptr;
    std::vector<TalkLabel> labels;
    size_t labelIndex = 0; // with pageIndex: what is shown next
    int pageIndex = 1;
    bool touching = false;
    bool tapPending = false; // the touch has turned no page yet
    bool callerAuto = false;
};
