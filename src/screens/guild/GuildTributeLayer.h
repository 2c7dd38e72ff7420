#pragma once

#include "core/YxLayer.h"
#include "data/GuildTributeRules.h"
#include "ui/kit/FigureFile.h"

class PictureButton;

// Tributes to the guild, and the four chests of its vitality: one that can't be opened yet shows what it
// holds. The hall opens it, and hears from it what a tribute has changed of the guild.
class GuildTributeLayer : public YxLayer {
public:
    static GuildTributeLayer* create(const Json::Value& hall, EventDelegate* opener) {
        return createRef<GuildTributeLayer>(hall, opener);
    }
    const char* className() const override { return "GuildTributeLayer"; }
    using YxLayer::init;
    // Unseen until the server has answered.
    bool init(const Json::Value& hall, EventDelegate* opener);

    enum Request { kInfo = 1, kPay, kOpenChest, kRecord };
    // data: "switch" is the kind of the tribute or the number of the chest.
    void sendNetRequest(int kind, const Json::Value& data);
    // The question before a tribute.
    void SetPopLayerElement(Sprite* panel) override;
    void RunFunction(int answer) override;

    void loadJson(const Json::Value& result);
    void updataShow();

private:
    struct Chest {
        PictureButton* button = nullptr;
        Label* threshold = nullptr;
        RefPtr<Armature> light; // leaves the screen when it has played
        std::map<int, int> goods;
        bool isTaken = false;
    };
    struct Offer {
        PictureButton* button = nullptr;
        Node* doneMark = nullptr;
    };

    void initElemShow();
    void addVitality(Node* room, float top);
    void addBoxArmature(Node* panel);
    void addOffer(Node* room, int kind, float top);
    void showChest(int number);
    int thresholdOf(int chest) const;
    void takeReward(const Json::Value& result);
    void tellHall(const Json::Value& result);
    void clickTributeMenu(int kind);
    void clickTreasureMenu(int number);

    const FigureFile figures[kDeedChests] = {{"treasure_box", "treasure_box1"},
                                             {"treasure_box1", "treasure_box"},
                                             {"treasure_box2", "treasure_box2"},
                                             {"treasure_box3", "treasure_box3"}};
    Weak<EventDelegate> delegate;
    int guildLevel = 0;
    int vitality = 0;
    int paidKind = 0; // 0: none today
    int chosenKind = 1;
    Chest chests[kDeedChests];
    Offer offers[std::size(kGuildTributes)];
    Label* activeNumLab = nullptr;
    Sprite* activeBarSp = nullptr;
};
