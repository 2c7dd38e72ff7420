#pragma once

#include "screens/treasure_making/WorkshopPane.h"

class GoodsSelectElem;

// Composes a treasure of the next star and the main one's type from a main treasure and
// others of its star. The main one lies in slot 0 and decides the mode, each of which has
// a layout of its own.
class TreasureComposeNode : public WorkshopPane {
public:
    // No treasure leads to the peak mode.
    enum TreasureComposeType { kDefaultMode, kStarMode, kPeakMode, kSpiritMode, kModes };

    static TreasureComposeNode* create(WorkshopPage* page) {
        return createRef<TreasureComposeNode>(page, kComposePaneFunction);
    }
    const char* className() const override { return "TreasureComposeNode"; }
    TreasureComposeNode();
    ~TreasureComposeNode() override;

    void switchNodes(TreasureComposeType mode);

    // The main treasure's net id, for the materials' picker.
    std::string GetElem(int) override;

private:
    struct ModeView {
        Node* layout = nullptr;
        TreasureBoxSprite* mainBox = nullptr;
        std::vector<TreasureBoxSprite*> materialBoxes{};
        Text* cost = nullptr;
        Widget* composeButton = nullptr;
        // The default mode has neither.
        TreasureBoxSprite* resultBox = nullptr;
        GoodsSelectElem* ticketSlot = nullptr;
    };

    void placeLayout(Node* root) override;
    void initElemShow() override;
    ModeView addLayout(const char* file);
    void addDefaultMode();
    void addMode(TreasureComposeType mode, const char* file, const std::vector<std::string>& materialHolders);

    void refreshShow() override;
    void showSlots();
    void updateSilver();
    void touchTreasureBoxCallBack(TreasureBoxSprite* slot) override;
    // The main treasure, which empties the other slots, and the materials.
    void takePicks(int group, const TreasurePicks& picked) override;
    void takeAdditions(const std::map<int, int>& picked) override;
    void SendNetRequest();
    void onHttpRequestCompleted(const std::vector<std::string>& usedIds, const Json::Value& result);

    std::array<ModeView, kModes> views;
    TreasureComposeType curMode = kDefaultMode;
};
