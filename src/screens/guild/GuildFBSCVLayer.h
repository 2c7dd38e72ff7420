#pragma once

#include "core/YxLayer.h"
#include "screens/guild/GuildFBElem.h"

class PictureButton;

// The cards of the guild's boss wars, side by side in the screen's scroll view. A tap on an open
// war tells about its bosses; on a closed one it asks whether to open it. What the player wants is
// reported to the screen.
class GuildFBSCVLayer : public YxLayer {
public:
    // The wars stay the screen's.
    static GuildFBSCVLayer* create(const std::map<int, GuildFBElem>* wars, EventDelegate* screen) {
        return createRef<GuildFBSCVLayer>(wars, screen);
    }
    const char* className() const override { return "GuildFBSCVLayer"; }
    GuildFBSCVLayer() : YxLayer(false) {}
    using YxLayer::init;
    bool init(const std::map<int, GuildFBElem>* shown, EventDelegate* screen);

    // Shows a war as open that has just been opened.
    void updateElemShowByIdx(int index);
    void updateAll();
    // Who fights where, and how long still.
    void updateBattleTime();
    static std::string getSupTimeStr(int seconds);

    // For the question before a war is opened.
    void SetPopLayerElement(Sprite* frame) override;
    void RunFunction(int code) override;

private:
    struct Card {
        PictureButton* picture = nullptr;
        Sprite* mask = nullptr;
        Sprite* plate = nullptr;
        Label* name = nullptr;
        Label* cost = nullptr;
        Label* fighter = nullptr;
        Label* time = nullptr;
        PictureButton* ranking = nullptr;
    };

    void addCard(const GuildFBElem& war);
    void showState(const GuildFBElem& war);
    void cardTapped(int index);
    void report(const char* type, int index);

    const std::map<int, GuildFBElem>* wars = nullptr;
    std::map<int, Card> cards;
    Weak<EventDelegate> delegate;
    int chosen = -1;
};
