#pragma once

#include "ui/kit/ListLayer.h"

enum FaceTab { kAvatarTab, kFrameTab };

// An avatar or a frame to choose, together with the player's own of the other.
struct FaceDataShow {
    int faceId = 0;
    int frameId = 0;
    bool owned = false;
    std::string howToGet;
};

// The grid of the avatar picker. It tells the picker which item the player has tapped.
class FaceTableView : public ListLayer {
public:
    using Chosen = std::function<void(const FaceDataShow&)>;

    FaceTableView() : ListLayer(false) {}
    static FaceTableView* create(Chosen onChosen) { return createRef<FaceTableView>(std::move(onChosen)); }
    const char* className() const override { return "FaceTableView"; }
    using ListLayer::init;
    bool init(Chosen heard);

    // Shows the tab, and selects what the player wears.
    void upDateShowByType(FaceTab tab);
    FaceTab getTab() const { return tabType; }
    // Of the present tab, whose owned items come first. Null when there is none.
    const FaceDataShow* getElemByIndex(int index) const;

private:
    int itemCount() const override { return static_cast<int>(items[tabType].size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override { onChosen(items[tabType][index]); }

    Chosen onChosen;
    FaceTab tabType = kAvatarTab;
    std::array<std::vector<FaceDataShow>, 2> items; // by tab
};
