#pragma once

#include "model/ViceGenerals.h"
#include "screens/general_detail/DetailPage.h"

class PictureButton;
class SeidElemSprite;

// The vice generals of a main general, and the effects that they give him. Any other general
// gets a notice instead.
class ViceGeneralPage : public DetailPage {
public:
    // The keys of a choice.
    enum Choice { kMainId, kViceId, kSlot, kAssigns };

    using DetailPage::DetailPage;
    bool init() override;
    void refresh() override;
    // Assigns a vice general or takes him off. The choice is never empty.
    void selectHeroServant(std::map<int, int> choice);

private:
    struct Slot {
        Label* emptyLab = nullptr;
        Sprite* pedestal = nullptr;
        Sprite* figure = nullptr;
        PictureButton* assign = nullptr;
        PictureButton* takeOff = nullptr;
    };
    struct EffectFrame {
        Sprite* frame = nullptr;
        SeidElemSprite* icon = nullptr;
        Sprite* fill = nullptr;
        Size bar;
        Label* levelLab = nullptr;
        Label* nameLab = nullptr; // many pictures are alike

        void showName(const std::string& name) const;
        void showLevel(int level, bool isReached, float share) const;
    };

    void addNotice();
    void addSlot(int slot);
    void addEffectFrame(int place);
    void showSlot(int slot);
    void showEffects();
    void takeOff(int slot);
    void takeReply(const ShownGeneral& who, const Json::Value& result);

    Node* notice = nullptr;
    Node* content = nullptr;
    std::array<Slot, kViceSlots> slots;
    std::array<EffectFrame, kViceSources + 1> frames; // the assist effect is one of them
};
