#pragma once

#include "core/EventDelegate.h"
#include "core/YxSprite.h"

class PictureButton;

// The strip along the top of a screen: the player's face, his balances, mail and settings.
// The main page has the full one, with level, name and VIP; all other screens have one
// with the picture of their title. While it is on the scene it follows the game state by
// itself, and the achievements tell it whether a VIP reward waits.
class TitleShowSprite : public YxSprite, public EventDelegate {
public:
    // titlePath: may be empty.
    static TitleShowSprite* create(bool fullMode, std::string titlePath);
    bool init(bool fullMode, std::string titlePath);

    void onEnter() override;
    void onExit() override;
    // The face answers at once.
    bool onTouchBegan(Touch* touch, Event* event) override;

    // By the name of what changed; "OpenPlayerLayer" opens the profile card.
    void updateMoneyShow(std::string key) override;
    // The player has another face or frame.
    void updateState() override;
    // Only for a bar that was made with a title.
    void changeTitleSp(std::string titlePath);
    void setVipRedVisiable(bool visible);

    void clickVipInfoMenu();
    void clickBuyGoldMenu();

private:
    void initElemShow();
    void addBackground();
    void addButtons();
    void addBalances();
    Label* addBalance(int place, const char* icon);
    void addFace();
    void addLevel();
    void addVip();
    void showBalances();
    void showLevel();
    void showVipLevel();
    void openPlayerLayer();

    bool fullMode = false;
    std::string titlePath;
    Label* moneyLabel = nullptr;
    Label* goldLabel = nullptr;
    Label* jadeSealLabel = nullptr;
    Label* levelLabel = nullptr;
    Label* expLabel = nullptr;
    Sprite* titleSprite = nullptr; // null without a title
    Sprite* expBar = nullptr;
    Sprite* vipDigit = nullptr; // holds the second digit, tag 1
    PictureButton* vipButton = nullptr;
    RefPtr<Armature> mailRedPoint; // both leave the bar when they have played
    RefPtr<Armature> vipRedPoint;
    Sprite* faceFrame = nullptr;
    Sprite* face = nullptr;

    Sprite* background = nullptr;
    float rightEdge = 0; // from which buttons and balances are placed
    float rowLine = 0;   // on which they stand
};
