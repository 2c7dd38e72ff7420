#pragma once

#include "core/YxLayer.h"
#include "screens/items/TreasureFunction.h"
#include "screens/items/TreasureTransformData.h"
#include "ui/kit/Buttons.h"

class OperationMenuLayer;
class WorkshopPane;

// What the two pages of the workshop share, and all that a pane knows of its page: the
// frame with the menu at its left, the confirm and rule buttons, the lists for the picker,
// and the panes, of which one is shown. A pane is built when it is first shown.
//
// The hub (TreasureFunLayer) holds one page: the transform page, or the older strengthen page that only links lead to.
// Panes know their page only as a WorkshopPage, so casting, washing and refining stand on both. They keep treasures by
// net id, and a reply acts on the id that its request named. Links name positions in dic_TreasureMenu.json, so its
// entries 1 to 6 keep their order. server/Treasures.h is the server's side; the strengthen pane shows and the server
// rolls the same `StrengthenOdds`.
class WorkshopPage : public YxLayer {
public:
    // Also the page's tag, and its tab in the hub.
    enum Kind { kStrengthenPage = 1, kTransformPage = 2 };

    explicit WorkshopPage(Kind kind) : kind(kind) {}
    ~WorkshopPage() override;
    Kind getKind() const { return kind; }

    // --- the switch -------------------------------------------------------
    // By a position in the page's menu.
    virtual void setCurFunction(int menuIndex, int childIndex) = 0;
    // A link from another screen; the numbers are the page's own.
    virtual void setStrengthMenuState(int state) = 0;
    // As if its entry of the menu had been tapped; also for a function that has none.
    void openFunction(int function, int childIndex = 0);
    int getCurFunction() const { return curFunction; }
    WorkshopPane* getCurPane() const { return curPane; }
    // The menu reports here.
    void childCallBack(Json::Value message) override;
    using YxLayer::childCallBack;

    // 1 while the player has yet to keep or drop a casting.
    int getCIsSelectLayer() const { return cIsSelectLayer; }
    void setCIsSelectLayer(int value) { cIsSelectLayer = value; }

    // --- the lists --------------------------------------------------------
    const TreasureGroups& getTreasures() const { return treasureDataMap; }
    // Lists anew what the player owns.
    void reinputData() { treasureDataMap = listTreasures(); }

    // --- the frame --------------------------------------------------------
    Sprite* getBackground() const { return bgSp; }
    // The page places it for each function; a pane may disable or hide it meanwhile.
    PictureButton* getConfirmButton() const { return confirmButton; }
    // The menu has become so high; its upper rows stay where they are.
    void setContentOffset(int height, int shift);
    // Scrolls the menu down until the entry shows with its children.
    void revealEntry(int menuIndex);

protected:
    // Builds the lists and the frame, with the page's menu in it.
    bool initFrame(OperationMenuLayer* pageMenu);
    // Null for a function that the page does not have.
    virtual WorkshopPane* makePane(int function) = 0;
    // Sets the frame's buttons and pictures for the function, before its pane draws itself.
    virtual void showFrame(int function) = 0;
    virtual void showRules() = 0;
    virtual TreasureGroups listTreasures() const { return ownedTreasuresByStar(); }

    // Empties the pane that is left and the one that is shown. False, and nothing changes,
    // for a function without a pane.
    bool showPane(int function);
    // Marks the entry in the menu and scrolls to it.
    void selectInMenu(int menuIndex, int childIndex);

    TreasureGroups treasureDataMap;
    Sprite* bgSp = nullptr;
    Node* rightNode = nullptr; // the panes' origin
    OperationMenuLayer* menu = nullptr;
    PictureButton* confirmButton = nullptr;
    Sprite* confirmCaption = nullptr;
    PictureButton* ruleButton = nullptr;

private:
    void addMenu(Node* panel);
    void scrollMenuTo(float offset);
    // What lies in the slot of a function that works on one treasure and keeps it.
    std::string treasureInWork() const;
    void carryOver(const std::string& netId);

    const Kind kind;
    std::map<int, WorkshopPane*> funcPageMap;
    int curFunction = kNoFunction;
    WorkshopPane* curPane = nullptr;
    int cIsSelectLayer = 0;
    ScrollView* scrollView = nullptr;
};
