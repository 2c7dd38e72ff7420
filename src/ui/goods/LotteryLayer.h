#pragma once

#include "core/YxLayer.h"

class PictureButton;

// The show after a chest was opened: a box bursts, the goods are dealt face down, and the
// player turns them over one by one, by sweeping across them or all at once; the next tap
// closes it. The reward was booked before, so nothing here changes it.
class LotteryLayer : public YxLayer {
public:
    // goods: card from 0 to 10, goods id and amount.
    static LotteryLayer* create(std::map<int, std::map<int, int>> goods);
    LotteryLayer();
    ~LotteryLayer() override;
    const char* className() const override { return "LotteryLayer"; }

    virtual bool init(std::map<int, std::map<int, int>> goods);
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

protected:
    static constexpr float kMiddle = -1; // as a place's x: the middle of the background, wherever that is
    static int starOf(int goodsId);

    // What another version of the show may do its own way.
    virtual void showBestCardLast();
    virtual Vec2 placeAmongOthers(int card) const;
    virtual void lureToTouch(Node* back) { back->runAction(RepeatForever::create(CloseCardArmature())); }

    std::map<int, std::map<int, int>> goodsMap;

private:
    // One card, with the sizes of a normal one.
    struct CardMessage {
        Vec2 pos; // in the background
        int goodID = 0;
        int count = 0;
        int star = 0;
        int iconTop = 70; // from the face's upper edge down to the light
        float iconScale = 0.8f;
        int fontSize = 14;
        float cardScale = 1;
        int nameOffset = 0;
        int treasure = 0;
        std::string name;
    };

    // The steps in which it is built.
    void LoadTextureData();
    void LoadCardData();
    void InitShow();
    void OpenBoxArmature();

    Vec2 placeOf(int card) const;
    void addCard(int card, const CardMessage& message);
    void addFace(int card, const CardMessage& message);
    void addLight(Node* face, const CardMessage& message);
    void addOpenButton();
    Armature* addBoxArmature(const char* name);

    void showCards();
    void CloseBoxArmature();
    Action* OpenCardArmature(const Vec2& target, float scale);
    Action* CloseCardArmature();
    void callbackOpen();
    void offerToClose(); // by the same button
    void turnTouchedCards(const Touch* touch);
    void turnCard(int card);
    bool allTurned() const { return revealedCards.size() == cardMap.size(); }

    std::map<int, CardMessage> cardMap;
    Sprite* bgSprite = nullptr;
    Node* boxNode = nullptr;
    Node* cardNode = nullptr;                                          // hidden until the box has opened
    std::map<int, std::string> lightNames, backPictures, facePictures; // by star
    bool keepOpen = true;                                              // the end of the touch does not close the show
    bool boxOpened = false;                                            // and the cards are dealt
    PictureButton* openItem = nullptr;
    std::map<std::string, Sprite*> spriteMap; // backs and faces
    std::map<int, int> revealedCards;
};
