#pragma once

#include "core/YxLayer.h"
#include "screens/rankings/RankDataElem.h"

class PictureButton;

// The page of the ranking screen with the best three of a round of the cross-server war.
// The player may praise one of the latest round's a day, and is rewarded. The arrows tell
// the delegate's updateShow which round is wanted.
class WorldPvpRankLayer : public YxLayer {
public:
    enum Arrow { kPreviousRound, kNextRound };

    static WorldPvpRankLayer* create(const RankList& entries, EventDelegate* delegate) {
        return createRef<WorldPvpRankLayer>(entries, delegate);
    }
    const char* className() const override { return "WorldPvpRankLayer"; }
    WorldPvpRankLayer() : YxLayer(false) {}
    using YxLayer::init;
    bool init(const RankList& entries, EventDelegate* delegate);

    // Round 0 is the latest one, before its number is known.
    void updateShow(const RankList& entries, bool praiseOpen, int round);
    using YxLayer::updateShow;

private:
    static constexpr int kPlaces = 3;
    struct Panel {
        Node* ground = nullptr;
        Sprite* pedestal = nullptr;
        PictureButton* praiseButton = nullptr;
        // What changes with the round; the last three are null while the place is vacant.
        Node* contents = nullptr;
        std::shared_ptr<RankDataElem> entry;
        Label* praises = nullptr;
        Node* greyMark = nullptr; // stands in for the hidden button
    };

    void addArrow(Arrow arrow);
    void addPanel(int index);
    void showEntry(int index, std::shared_ptr<RankDataElem> entry);
    void showPraises();
    void onHttpRequest(int index);

    Weak<EventDelegate> screen;
    Label* titleLab = nullptr;
    std::array<Panel, kPlaces> panels;
    bool mayPraise = false;
};
