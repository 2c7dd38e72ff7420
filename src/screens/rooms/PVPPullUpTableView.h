#pragma once

#include "ui/kit/ListLayer.h"

// The options of a room: what may be chosen, and the text of each value.
enum RoomOption { kRankOption, kWarOption, kObserverOption, kRoomOptions };
inline constexpr int kAnyValue = -1;
std::map<int, std::string> textsOfOption(int option);

// Drops down below a field of the room's form, which moves, shows and hides it.
class PVPPullUpTableView : public ListLayer {
public:
    using Chosen = std::function<void(int value)>;

    static PVPPullUpTableView* create(Chosen onChosen) { return createRef<PVPPullUpTableView>(std::move(onChosen)); }
    const char* className() const override { return "PVPPullUpTableView"; }
    using ListLayer::init;
    bool init(Chosen hearChoice);

    void reloadDataByIndex(int option);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

protected:
    int itemCount() const override { return static_cast<int>(values.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override { onChosen(values[static_cast<size_t>(index)]); }

private:
    Chosen onChosen;
    Sprite* ground = nullptr;
    int shownOption = kRankOption;
    std::vector<int> values;
    bool beganInside = false;
};
