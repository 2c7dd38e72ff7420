#pragma once

#include "core/YxLayer.h"
#include "screens/posts/GameInteriorElemSprite.h"

class PictureButton;

// The interior: research that is paid with silver, level by level, and strengthens all of the
// player's generals for good. A grid of the research lines, and beside it what the selected one
// does, what its next level asks for, and the button that researches it.
class GameInteriorLayer : public YxLayer {
public:
    ~GameInteriorLayer() override;
    const char* className() const override { return "GameInteriorLayer"; }
    bool init() override;
    void onEnter() override;

    void clickBackMenu() { removeFromParent(); }
    void clickResearchMenu();

private:
    static constexpr int kSelected = -1;

    void initShowElem();
    void addHeading();
    void addGrid();
    void addRightSide();
    void addResearchButton();

    void updateRightShow(int line);
    // Answers where the next block begins.
    float showCurrentEffect(const GameInteriorElemData& line);
    void showNextLevel(const NetInteriorSeid& next, float top);
    void showOpenCount();

    void SendNetRequest(const NetInteriorSeid& level);
    void takeResearch(int id, const Json::Value& result);

    std::map<int, GameInteriorElemData> lines; // by their number
    std::map<int, GameInteriorElemSprite*> elements;
    int curLine = 0;

    Sprite* bgSprite = nullptr;
    Sprite* rightBg = nullptr;
    GameInteriorElemSprite* largeElem = nullptr;
    PictureButton* menuItem = nullptr;
    Sprite* fullLvSp = nullptr;
    Label* openNumLab = nullptr;
    Label* intNameLab = nullptr;
    Label* effectTextLab = nullptr;
    Label* effectLab = nullptr;
    Label* nextEffectTextLab = nullptr;
    Label* nextEffectLab = nullptr;
    Label* conditionTextLab = nullptr;
    Label* condition1Lab = nullptr;
    Label* condition2Lab = nullptr;
    Label* consumeLab = nullptr;
};
