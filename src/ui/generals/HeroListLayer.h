#pragma once

#include "ui/kit/ListLayer.h"

// The names of generals: those that the player lacks first and in red, his own in green.
class HeroListTableView : public ListLayer {
public:
    HeroListTableView() : ListLayer(false) {}
    static HeroListTableView* create(const std::map<int, int>& heroes) { return createRef<HeroListTableView>(heroes); }
    const char* className() const override { return "HeroListTableView"; }
    using ListLayer::init;
    bool init(const std::map<int, int>& heroes);

    const std::vector<int>& getHeroIds() const { return heroIds; }

private:
    int itemCount() const override { return static_cast<int>(heroIds.size()); }
    ListCell* makeCell() override;

    std::vector<int> heroIds;
};

// The generals that a stage or a mode asks for. A tap beside it closes it.
class HeroListLayer : public YxLayer {
public:
    // Position to hero id.
    static HeroListLayer* create(const std::map<int, int>& heroes) { return createRef<HeroListLayer>(heroes); }
    const char* className() const override { return "HeroListLayer"; }
    using YxLayer::init;
    bool init(const std::map<int, int>& heroes);

    void onEnter() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    Sprite* bgSprite = nullptr;
    bool closeOnRelease = false;
};
