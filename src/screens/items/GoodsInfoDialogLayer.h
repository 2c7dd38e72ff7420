#pragma once

#include "core/YxLayer.h"
#include "model/HistoryGoods.h"

class GoodsAttachPanels;
class GoodsElemSprite;
class GoodsSheet;
class PictureButton;

// Shows all about one item, and offers what its opener allows to be done with it. It sends
// no request: a button opens another screen, or tells the opener. Beside a treasure stand
// the panels of its casting and enchanting.
class GoodsInfoDialogLayer : public YxLayer {
public:
    enum Mode {
        kInSlot,     // change and unload, or level up
        kBesideList, // the same, but the opener acts; it places the dialog, which no tap closes
        kDocked,     // placed likewise, without buttons
        kToSelect,   // a material that is not chosen yet
        kToDeselect,
        kViewOnly, // shows a copy, since the item may be used up meanwhile
        kInBackpack,
        kInHandbook, // arrows turn its copy into the other stars of the family
    };
    enum ViewKind { kPlainView, kBattleView, kGeneralView };
    // What the opener's RunFunction hears.
    enum Answer { kChangeAsked = 1, kUnloadAsked, kSelectAsked };

    // kInSlot; the opener is the slot's icon.
    static GoodsInfoDialogLayer* create(HistoryGoods* goods, int actorId, EventDelegate* opener, int viewKind);
    // kBesideList
    static GoodsInfoDialogLayer* create(HistoryGoods* goods, EventDelegate* opener, int holderId);
    static GoodsInfoDialogLayer* create(HistoryGoods* goods, int mode);
    static GoodsInfoDialogLayer* create(HistoryGoods* goods, int mode, int holderId, EventDelegate* opener);
    // For the pickers of materials.
    static GoodsInfoDialogLayer* create(HistoryGoods* goods, EventDelegate* opener, int holderId, bool toSelect,
                                        bool selectEnabled);
    static GoodsInfoDialogLayer* create(int goodsId, EventDelegate* opener, bool toSelect);
    const char* className() const override { return "GoodsInfoDialogLayer"; }

    // Generals count from 1; 0 is none.
    struct Opening {
        int mode = kViewOnly;
        HistoryGoods* goods = nullptr;
        int goodsId = 0; // without an item
        EventDelegate* opener = nullptr;
        int actorId = 0;  // whose slot was tapped
        int holderId = 0; // who wears it
        int viewKind = kPlainView;
        bool selectEnabled = true;
    };
    // False for an item that the table lacks.
    bool init(const Opening& opening);

    void onEnter() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    // The pop-ups' answers go on to the opener.
    void popLayerCallBack(int, int) override;
    void popLayerCallBackAndChildNode(int answer, int value, Node* node) override;

    // Another item; the buttons and the panels beside it stay.
    void updateAllShow(HistoryGoods* item, int wearerId);
    // Beside a list whose item nobody wears there is nothing to take off.
    void setUnloadable(bool on);
    // After the item has risen by a level.
    using YxLayer::updateShow;
    void updateShow();
    void updateAbilityShow();
    // Hides the badges for good, whatever it is told.
    void setResetNumVisible(bool);

    // --- the panels of casting and enchanting -----------------------------
    void initBattltShow(); // fills them for the item that is shown now
    void addBattltShow();  // the same in the backpack's look, with casting rows for any item
    void setGoodAttachVisible(bool shown);
    void resetGoodAttachPos(); // beside a dialog in the middle of the screen
    // Beside a docked one, which gets the button that shows them and lets touches pass.
    void updateGoodAttach();
    void clickGooodAttach(); // shows or hides them as that button says
    // For a preset: offers unloading when the item is in one of the general's class, else changing.
    void updateGoodAttachBtn();

    int listMode = 0; // of the list that it is docked in
    int viewKind = kPlainView;
    int generalId = 0; // whom that list equips

private:
    bool isDocked() const { return showMode == kBesideList || showMode == kDocked; }
    const GoodsItem* record() const;

    void initShowElem();
    void addPanel();
    void addHead();
    void addSheet();
    void showHead();
    void showSource();
    void showBadges();
    bool belongsToRival() const;

    void addBottomButtons();
    void addSelectButton();
    void addChangeButtons();
    void addForgeButton();
    void clickSelectLayer();
    void clickChangeLayer();
    void clickUnloadLayer();
    void clickStrengLayer();
    void clickToStrengLayer();
    void tellOpener(Answer answer);

    void addAttachButton();
    void clickAttachInfo();
    bool isInPreset() const;

    void addHandbookSection();
    void stepHandbook(int step);
    void showArrows();

    HistoryGoods* goods = nullptr; // null when there is only a goods id
    HistoryGoods ownCopy;
    int goodsId = 0;
    Weak<EventDelegate> opener;
    int actorId = 0;
    int holderId = 0;
    int showMode = kViewOnly;
    bool selectEnabled = true;
    Weak<Node> childNode; // the pop-up that reported last

    Sprite* wideBackdrop = nullptr;
    Sprite* panelSprite = nullptr;
    GoodsElemSprite* icon = nullptr;
    Label *nameLabel = nullptr, *typeLabel = nullptr;
    Label *sourceLabel = nullptr, *sourceNote = nullptr;
    std::array<Label*, 3> badges{};
    bool showsBadges = true;
    GoodsSheet* sheet = nullptr;
    PictureButton *changeButton = nullptr, *unloadButton = nullptr;

    GoodsAttachPanels* attachPanels = nullptr;
    PictureButton* attachButton = nullptr;
    bool attachShown = false;

    Label* obtainLabel = nullptr;
    std::map<int, int> family; // star to goods id
    int handbookStar = 0;
    PictureButton *leftArrowItem = nullptr, *rightArrowItem = nullptr;

    // Of the present touch.
    bool closeOnRelease = false;
    std::optional<int> tappedSeid;
};
