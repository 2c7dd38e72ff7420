#pragma once

#include "core/YxLayer.h"

// The right side of the trial tower's card list: the card that was tapped last, and below it, when
// the opener names one, the card that it would replace.
class GameBattleSelectSeidInfo : public YxLayer {
public:
    static GameBattleSelectSeidInfo* create() { return createRef<GameBattleSelectSeidInfo>(); }
    GameBattleSelectSeidInfo() : YxLayer(false) {}
    const char* className() const override { return "GameBattleSelectSeidInfo"; }
    bool init() override;

    // What is no card of the table hides the upper one.
    void updataShowSeid(int seid);
    void setCurSeidShow(int seid);

private:
    struct Card {
        Sprite* frame = nullptr;
        Sprite* icon = nullptr;
        Label* name = nullptr;
        Label* info = nullptr;
        void show(int seid) const;
    };
    Card addCard(Node* parent, const Vec2& place, const Vec2& anchor, const std::string& suffix);
    void layOut();

    ScrollView* scrollView = nullptr;
    Layer* continerLayer = nullptr;
    Card tapped, current;
    Label* infoTextLab = nullptr;
    Label* title1 = nullptr;
    Label* title2 = nullptr;
};

// A card's picture and name, as the list shows them too.
inline constexpr const char* kCardFrame = "img_ui/bg_frame/se_frame60.png";
Label* addCardName(Node* parent, float size, const Vec2& place, const Vec2& anchor);
// Hides both for what is no card of the table, and answers null then.
const Seid* showCard(int seid, Sprite* icon, Label* name);
