#pragma once

#include "battle/hud/GoodAndSkillList.h"
#include "ui/kit/Buttons.h"

class BattleControler;
class BattleScreen;

// What the two pickers of items and strategies share: the list on the left, and on the right
// what is selected in it. Opened by a controller, a picker tells him exactly once what was
// chosen, or that nothing was, and lets the battle go on.
class GoodAndSkillPicker : public YxLayer {
public:
    using YxLayer::updateRTDate;
    // The list has selected an entry.
    void updateRTDate(std::map<int, int> selection) override;
    // Selects what was chosen the last time; an id that is no longer offered changes nothing.
    void chooseAgain(int id) { choices->selectById(id); }

protected:
    struct Caption {
        Vec2 place;
        Vec2 anchor;
        Vec2 value;
    };
    // Where the two differ. Name and icon stand on the panel, the rest on its right half.
    struct Design {
        Vec2 name;
        Color3B nameColor = Color3B::WHITE;
        Vec2 icon;
        const char* itemFrame = nullptr;
        Caption attribute;
        Caption amount;
        float itemHeadingY = 0;
        float itemInfoY = 0;
        float learnLevelY = 0;
        float mpShift = 0;
        const char* rightPlate = nullptr;
        const char* plateShade = nullptr; // null: none
        int useSound = kSilent;
    };
    // The numbers of a skill's two pictures, from 1.
    struct Areas {
        int hit = 0;
        int effect = 0;
    };

    // All but the list and the ways out. Without a controller nobody hears of the choice.
    void build(BattleControler* controler, int pickerKind, bool isBattleStyle, const Design& design);
    void addChoices(GoodAndSkillList* list);
    void addBattleClose(int sound);
    // In place of the use button; it only closes the picker.
    void addDoneButton(ButtonLook look);
    virtual Areas areasOf(const SkillAttr& skill) const;

    void callbackUsed();

    HistoryActor* actor = nullptr; // whose level and effects count
    Sprite* panel = nullptr;

private:
    void addFrame();
    void addSummary(const Design& design);
    void addItemPart(const Design& design);
    void addStrategyPart(const Design& design);
    void addMpBar(float shift);
    const char* buttonPicture() const;
    void updateSkillsShow(int skillId);
    void updateGoodsShow(int goodsId);
    void closeWith(int id, int copied);

    int kind = kPicksItems;
    bool battleStyle = false;
    Weak<BattleScreen> screen; // of the controller
    int selectedId = 0;
    int selectedCopied = 0;

    GoodAndSkillList* choices = nullptr;
    Sprite* rightPanel = nullptr;
    Label* nameLab = nullptr;
    Sprite* icon = nullptr;
    Label* attributeLab = nullptr;
    Label* amountLab = nullptr;
    Label* infoLab = nullptr;
    PictureButton* useButton = nullptr;
    Sprite* hitArea = nullptr;
    Sprite* effectArea = nullptr;
    Label* learnLevelLab = nullptr;
    Sprite* mpBar = nullptr;
    Label* mpLab = nullptr;
};
