#pragma once

// The map at a tenth of its size with a dot for each general, hanging from the layer's origin to
// the left. A button slides it in, a tap on it slides it out. While the battle is on auto it
// keeps all touches from the map.
class BattleMiniMap : public YxLayer {
public:
    static BattleMiniMap* create() { return createRef<BattleMiniMap>(); }
    const char* className() const override { return "BattleMiniMap"; }
    bool init() override;

    void loadBg();
    void updateActorSprite();
    void clickMiniMapMenu(Ref* = nullptr);
    void onClickFadeOut();

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void addActorSprite(HistoryActor* const* army, int count, int camp);
    void slide(bool in);

    Sprite* mapPicture = nullptr;
    Scale9Sprite* frame = nullptr;
    Node* toggleButton = nullptr;
    float slideDistance = 0;
    int loadedMapId = -1;
    bool touchInside = false;
    bool idle = true;
    std::map<int, Sprite*> markers[3]; // by camp and actor id
};
