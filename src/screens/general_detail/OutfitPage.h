#pragma once

#include "screens/general_detail/DetailPage.h"
#include "ui/kit/FigureFile.h"

class PictureButton;

// The outfits of a general, one at a time: how he looks with and without it, and what
// owning outfits gives him. Here he puts one on, and hides or shows the one that he wears.
class OutfitPage : public DetailPage {
public:
    using DetailPage::DetailPage;
    bool init() override;
    void refresh() override;
    void generalChanged() override { fashionIndex = 0; }
    // For a preview: turns to that outfit if it is listed.
    void showOutfit(int itemId);

private:
    enum Look { kOwnLook, kOutfitLook };

    Label* addStand(Look look, const char* caption, float x);
    void addIcon(const Sprite* namePlate);
    // Answers the top of the buttons.
    float addHintsAndButtons(const Sprite* namePlate);
    void addArrows();
    void addBonusList(float buttonsTop);

    int shownItemId() const { return fashionList.at(static_cast<size_t>(fashionIndex)); }
    void showButtons();
    void showBonuses(bool ofUniqueOutfits);
    void showPose(Look look, bool attacks);
    void attackIfTapped(const Touch* touch);
    void turn(int step);
    void describeOutfit();

    void sendEquipment();
    void sendFashionState(int state);

    std::vector<int> fashionList; // item ids
    int fashionIndex = 0;
    bool unitActionPlaying = false;
    HistoryGoods fashionInfoGoods; // for the item dialog, when the player has none
    FigureFile shine{"shizhuang_active"};

    Sprite* stands[2] = {}; // by Look
    Label* imgNameLab = nullptr;
    Sprite* goodsImgSp = nullptr;
    Node* ownedShine = nullptr;
    PictureButton* jhMenuItem = nullptr; // puts it on
    PictureButton* menuItemHide = nullptr;
    PictureButton* menuItemVis = nullptr;
    PictureButton* arrows[2] = {};
    Label* fsNumLab = nullptr;
    Layer* continerLayer = nullptr; // of the bonuses
};
