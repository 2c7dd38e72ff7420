#pragma once

#include "core/YxLayer.h"
#include "screens/general_detail/ShownGeneral.h"

class DetailPage;
class GeneralSidePanel;
class PictureButton;
class TabBar;

// Everything about one general: at the left his card and what he wears, at the right one
// of up to seven pages, each built when it is first shown. The arrows lead through the player's generals.
//
// A general's plain gear is what his server record says (server/Levels.cpp), and every advance of it adds one to the
// strengthen level that ascending asks for. Generals without a record, and the copies of line-ups, wear what their
// level gives them.
class ActorDetailsLayer : public YxLayer {
public:
    // Special generals show only the first five.
    enum Page { kInformation, kEffects, kTrainingBooks, kAscend, kJewels, kViceGenerals, kOutfits, kPages };

    // actorId: a hero id. collection: the opener's favourites, which hears of a change in
    // updateRTDate(hero id). Null for a general whom the game does not know.
    static ActorDetailsLayer* create(int actorId, EventDelegate* delegate, std::map<int, int> collection,
                                     bool onlyCheck, int openMode) {
        return createRef<ActorDetailsLayer>(actorId, delegate, std::move(collection), onlyCheck, openMode);
    }
    const char* className() const override { return "ActorDetailsLayer"; }
    ActorDetailsLayer();
    ~ActorDetailsLayer() override;
    using YxLayer::init;
    bool init(int actorId, EventDelegate* delegate, std::map<int, int> collection, bool onlyCheck, int openMode);

    // --- for openers ------------------------------------------------------
    void updateCurScenesShow(int page);
    // For previews: bars the pages that change a general, and opens at the page unless it
    // is negative. itemId: the outfit to begin with.
    void isOnlyCheck(int page, int itemId);

    // --- for pages --------------------------------------------------------
    const ShownGeneral& getShown() const { return shown; }
    int getCurScenes() const;
    // Refreshes every page. With 0 the general has changed, which the opener hears at the end.
    void updateShow(int flag) override;
    // How most replies end: updateShow(0) and the notice of success.
    void showSuccess();
    // The opener is to hear of a change that needs no refresh here.
    void markChanged() { isChanged = true; }
    // updateShow(0), and the opener refreshes at once.
    void ChildCloseLayer(int) override;
    // Another screen takes over: this one and its opener close behind it.
    void RemoveAllParentLayer() override;
    // The slot, 3 to 5, that the next confirmed price of gear is for.
    void selectEquipSlot(int slot) { selectedEquipSlot = slot; }
    bool isCollected() const { return collectionMap.contains(shown.actorId); }
    void toggleCollected();

    // --- answers of dialogs, each of which sends a request ----------------
    // A price is agreed to: 2 of the ascension, 5 of advancing gear, 9 of its next level.
    void popLayerCallBack(int type, int) override;
    // The level-up pop-up wants so many levels.
    void popLayerCallBackAndChildNode(int, int levels, Node* layer) override;
    // A piece of gear shall go up a level.
    void RunFunction(int) override { sendGoodUp(); }
    // A vice general is chosen or taken off.
    void updateRTDate(std::map<int, int> choice) override;

private:
    void initBaseShow();
    void addPageButtons();
    void showPageButtons();
    void addArrows();
    template <class T>
    T* addPart();
    DetailPage* addPage(int number);
    DetailPage* pageAt(int number);
    template <class T>
    T* pageOf(Page number);
    void showPage(int page);
    void turnToGeneral(int step);
    void callbackGuide();
    void close();

    void sendGoodUp();
    void sendGoodQualityUp();
    void sendHeroUp(int levels, Node* levelUpLayer);

    ShownGeneral shown;
    Weak<EventDelegate> delegate;
    std::map<int, int> collectionMap; // hero ids
    std::vector<int> actorOrder;      // whom the arrows lead through, ascending
    bool isChanged = false;
    bool canClick = true; // a confirmed price sends its request
    int selectedEquipSlot = -1;

    Sprite* bgSprite = nullptr;
    TabBar* pageMenu = nullptr;
    Sprite* detailedTextSp = nullptr; // the page's title
    PictureButton* guideItem = nullptr;
    GeneralSidePanel* sidePanel = nullptr;
    std::map<int, DetailPage*> pages; // by Page: those that were shown
};
