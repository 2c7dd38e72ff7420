#pragma once

#include "core/EventDelegate.h"
#include "core/YxSprite.h"

class HistoryGoods;
struct IconFrame;

// The icon of an item: its picture in a frame of its grade, with stars, level, light and
// count. It shows either so many of a goods id, or an item that someone owns, as in the
// slots of a general; each kind ignores the updates of the other.
//
// A tap runs the screen's callback, or tells about the item. The icon of a general's
// slot also opens the items that fit there, and sends the changes of his equipment for
// the dialogs that it opened.
class GoodsElemSprite : public YxSprite, public EventDelegate {
public:
    // Follow the first with updateSprite(goodsId, count, 0), which brings the picture.
    static GoodsElemSprite* create(int goodsId, int count, float scale, bool warItem);
    static GoodsElemSprite* create(HistoryGoods* goods, float scale);
    static GoodsElemSprite* create(int goodsId, int plusValue, int plusFlag, std::floating_point auto scale) {
        return createRef<GoodsElemSprite>(goodsId, plusValue, plusFlag, static_cast<float>(scale));
    }

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    virtual bool init(int goodsId, int count, float scale, bool warItem);
    virtual bool init(int goodsId, int plusValue, int plusFlag, float scale);
    virtual bool init(HistoryGoods* goods, float scale);

    // --- what it shows ----------------------------------------------------
    void updateSprite(HistoryGoods* goods);
    void updateSprite(HistoryGoods* goods, bool showMark);
    void updateSprite(int goodsId, int count, int plusFlag);
    void updateSprite(int goodsId, bool); // an owned item's icon as a plain picture
    // Becomes the icon of the item, or without one of the id.
    void updateSprite(HistoryGoods* goods, int goodsId, int count);
    void setSpecialShow(bool special);
    void setSelected(bool on);
    void updateSelected();
    virtual Label* getlevelLab() { return levelLab; }
    virtual void setlevelLab(Label* label) { levelLab = label; }

    // --- taps -------------------------------------------------------------
    // On: a finger that drags a list does not tap.
    void setSupDrag(bool on) { supDrag = on; }
    void setCallback(const std::function<void(Ref*)>& tapped) { callback = tapped; }
    void addGoodsInfoLayer();

    // --- as a general's slot ----------------------------------------------
    // Hears of every change of the equipment.
    void setDelegate(EventDelegate* listener) { delegate = listener; }
    void setAttribute(int heroId, int position, int equipSlotFlag);
    void setIsBattle(int mode) { isBattle = mode; }
    // sourceHeroId: who wears the item, 0 for the bag. node: the list or dialog that asks.
    void equipActorGoods(HistoryGoods* goods, Node* node, int sourceHeroId);
    void unloadActorGoods(HistoryGoods* goods);
    void unloadActorGoods(HistoryGoods* goods, Node* node, int sourceHeroId);
    // For changes that need no request: addActorGoods(), then actorEquipment().
    void addActorGoods(HistoryGoods* goods, Node* node, int sourceHeroId);
    void actorEquipment(std::string eventName);
    void SendNetRequest(int kind);
    void onHttpRequestCompleted(Node* sender, void* response);
    void RemoveAllParentLayer() override;
    void popLayerCallBackAndChildNode(int answer, int, Node* node) override;

    int quickPlanIndex = 0; // where a quick-equipment screen shows it
    int quickSlotIndex = 0;
    int rosterMode = 0; // of the screen that it is in
    bool touchEnabled = true;

protected:
    // The tap on a general's slot.
    void AddGoodsLayer();

    int goodsId = 0;
    HistoryGoods* goods = nullptr;
    float iconScale = 1;
    Sprite* frameSprite = nullptr;
    bool pressed = false;
    bool byId = true;

private:
    enum RequestKind { LEVEL_UP, EQUIP, UNLOAD };

    bool start(float scale);
    void build();
    void buildLabels(const Size& size);
    bool hasItem() const;
    void setFrame(const IconFrame& frame);
    void hideMarks();
    void showGrowth();
    void showCount();
    void openChoice(int mode);
    void openSlotItem();

    void remember(HistoryGoods* item, Node* node, int source);
    void askBeforeEquipping(const char* text, const char* note);
    void sendLevelUp();
    void sendChange(bool equips);
    void sendQuickChange(int hero, bool equips);
    void findQuickPlace(int hero);
    HistoryGoods* findPending() const;
    void showLevelUp(const Json::Value& result);
    void showChange(const Json::Value& result, const std::string& tag);
    void showGauntletChange(const Json::Value& result, const std::string& tag);
    void takeQuickPlans(const Json::Value& plans);
    void putOn(HistoryGoods* item);
    void takeOff(HistoryGoods* item);

    Weak<Node> requestNode; // what asked for the open request
    int goodsCount = 0;
    int plusValue = 0;
    int plusFlag = 0;                     // not 0: a "+" follows the count
    HistoryGoods* pendingGoods = nullptr; // may be gone when the reply comes
    std::string pendingNetId;
    int sourceHeroId = 0;
    int heroId = -1;

    Sprite* frameOverlay = nullptr;
    Sprite* itemImage = nullptr;
    Sprite* starSprite = nullptr;
    Label* countLabel = nullptr; // from the first count on
    Sprite* levelBg = nullptr;
    Label* levelLabel = nullptr;
    Sprite* expBarBg = nullptr;
    Sprite* expBarFill = nullptr;
    Label* strengthenLabel = nullptr;
    Sprite* equippedMark = nullptr;
    Sprite* fragmentMark = nullptr;
    Armature* strengthenLight = nullptr;
    Sprite* selectedFrame = nullptr;

    bool supDrag = false;
    bool warItemFrame = false;
    std::function<void(Ref*)> callback;
    Weak<EventDelegate> delegate;
    int equipSlotFlag = 0;
    int slotPosition = 0; // 0 to 2 equipment, 3 to 5 further ones
    int isBattle = 0;     // 1 in a battle
    bool selected = false;
    Label* levelLab = nullptr; // the owner's
};
