#pragma once

#include "screens/event_wars/ActivitiesWarBaseData.h"
#include "ui/kit/ListLayer.h"

class NetWarInfo;

// The stages of one line of the star-box war, each joined to the one before it. Those up to the first that is not
// won yet can be selected.
class BoxContentLayer : public ListLayer {
public:
    enum OpenState { kLocked, kOpen, kWon };
    struct Stage {
        const NetWarInfo* war;
        int openState;
        int stars;
    };
    struct Listener {
        std::function<void()> onSelected;
        std::function<void(int warId)> onStars; // its conditions are asked for
    };

    explicit BoxContentLayer() : ListLayer(false) {}
    static BoxContentLayer* create(Listener listener) { return createRef<BoxContentLayer>(std::move(listener)); }
    const char* className() const override { return "BoxContentLayer"; }
    using ListLayer::init;
    bool init(Listener wanted);

    // Selects that stage, or the first for 0, and tells the listener.
    void updateWarListShow(const ActivitiesWarBaseData& event, int line, int warId);
    // Null when the line is empty.
    const Stage* selectedStage() const;

    const Stage& stageAt(int index) const { return stages[index]; }
    int stageCount() const { return itemCount(); }
    void showConditions(int index);

private:
    int itemCount() const override { return static_cast<int>(stages.size()); }
    ListCell* makeCell() override;
    std::string itemId(int index) const override;
    void itemTapped(int index) override;

    Listener listener;
    std::vector<Stage> stages;
};
