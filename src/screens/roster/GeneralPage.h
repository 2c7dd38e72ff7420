#pragma once

class ActorListLayer;
class ArmyCapabilitySprite;
class BottomButtons;
class EffectRows;
class FaceShowSprite;
class GearSlotSprite;
class HistoryActor;
class HpMpInfoSprite;
class PictureButton;
class TowerCards;

// The first page of the roster's panel: the general in focus, with his gear, or with his
// effects while he may be recruited.
class GeneralPage : public Node {
public:
    static GeneralPage* create(ActorListLayer* roster, const Size& panel) {
        return createRef<GeneralPage>(roster, panel);
    }
    using Node::init;
    bool init(ActorListLayer* owner, const Size& panel);

    void show();

private:
    void addCard();
    void addSideButtons();
    void addGearBox(Node* box);
    void openQuickEquipment();
    void showCard();
    void showGear(const HistoryActor& general);
    void showEntriesLeft();

    ActorListLayer* roster = nullptr;
    FaceShowSprite* card = nullptr;
    HpMpInfoSprite* bars = nullptr;
    ArmyCapabilitySprite* capability = nullptr;
    Label* favouriteCaption = nullptr;
    Sprite* favouriteMark = nullptr;
    PictureButton* favouriteButton = nullptr;
    PictureButton* bonusButton = nullptr;
    Label* entriesCaption = nullptr; // null in modes that count none
    Label* entries = nullptr;
    PictureButton* quickButton = nullptr;
    Sprite* upperTitle = nullptr; // of the box's two rows
    Sprite* lowerTitle = nullptr;
    std::array<GearSlotSprite*, 6> gear{};
    EffectRows* effects = nullptr;
    TowerCards* towerCards = nullptr; // null in other modes
    BottomButtons* buttons = nullptr;
};
