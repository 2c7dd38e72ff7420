#pragma once

#include "core/YxLayer.h"

// The maps in which each arm proves itself, three to a page. It asks the server nothing.
class ArmsChallengeLayer : public YxLayer {
public:
    ArmsChallengeLayer();
    ~ArmsChallengeLayer() override;
    const char* className() const override { return "ArmsChallengeLayer"; }
    bool init() override;
    void onExit() override;

    bool onTouchBegan(Touch* touch, Event*) override;
    void onTouchMoved(Touch* touch, Event*) override;
    void onTouchEnded(Touch*, Event*) override;
    void onTouchCancelled(Touch*, Event*) override { letGo(); }

    void initData();
    // A page without maps changes nothing.
    void reloadList(int page);
    void clickPagingBack(int step);

private:
    void addArrows();
    void addElement(int index, int column);
    void scaleTouched(float scale);
    void letGo();

    static constexpr int kUntouched = -1;

    std::vector<int> armsMapIds;      // ascending
    std::map<int, Sprite*> elemNodes; // of the page shown, by tag: the place in the list, from 1
    int curPage = 0;
    int touchedTag = kUntouched;
    RefPtr<EventListener> sweepListener;
};
