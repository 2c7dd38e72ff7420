#pragma once

#include "screens/general_detail/DetailPage.h"

class GearSlotSprite;
class PictureButton;

// Raises and advances a general's three pieces of plain gear, and raises his quality, which
// takes him into his next job. The page asks for the price; the screen hears the answer.
class AscendPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    bool init() override;
    void refresh() override;
    // The player has agreed to the price of the ascension.
    void sendQualityUp();

private:
    struct Gear {
        GearSlotSprite* icon = nullptr;
        Label* name = nullptr;
        PictureButton* advance = nullptr;
        PictureButton* upgrade = nullptr; // lies on the other
        Sprite* topMark = nullptr;
        Label* requirement = nullptr; // on a tag, its parent
    };
    struct Condition {
        Label* text = nullptr;
        Label* progress = nullptr;
        Sprite* mark = nullptr;

        // Answers whether it is met.
        bool show(const std::string& wording, int reached, int needed) const;
    };

    Gear addGear(Node* ground, int slot);
    static Condition addCondition(Node* ground, int number, float y);
    void showGear(int slot, const Gear& shownGear);
    void showAscension();

    HistoryGoods& itemIn(int slot) const;
    void askToAdvance(int slot);
    void askToUpgrade(int slot);
    void askToAscend();

    std::map<int, Gear> gear; // by slot
    Condition levelCondition, strengthCondition;
    PictureButton* transferMenuItem = nullptr;
    Label* currNumLab = nullptr;
    Sprite* maxGrade = nullptr;
};
