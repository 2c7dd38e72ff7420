// The stage selection's way through chapters and modes.
#include "screens/campaign/WarSelectLayer.h"

#include "model/PassInfoTool.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/WarSelectMap.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kModeCaptionPlace{5, 5};

void showModeCaption(Node* button, const std::string& picture) {
    Node* holder = button->getChildByName("node");
    // Without this, captions would pile up, as every change of chapter adds one.
    holder->removeAllChildren();
    addPicture(holder, picture, kModeCaptionPlace);
}

// One open stage is enough; a chapter without stages counts as closed.
bool hasOpenStage(int mapId) {
    return std::ranges::any_of(vxData->m_mMapWarOrder[mapId],
                               [](const auto& stage) { return PassInfoTool::getInstance()->isWarOpen(stage.second); });
}

} // namespace

void WarSelectLayer::getRunningWar(int warId) {
    const auto place = chapters.placeOf(warId);
    // A stage without a place leaves mode and chapter as they are, which init and switchToMode
    // both rely on.
    if (!place) return;
    mode = place->mode;
    chapterIndex = place->index;
}

void WarSelectLayer::switchToMode(CurrentTab tab) {
    // Goes to the chapter of that mode's next stage. If there is none, the present index is kept
    // and then limited: from index 7 to a mode of five chapters leads to index 4.
    getRunningWar(nextWarOf(tab));
    switchToChaptersWithTab(chapterIndex, tab);
}

// The other mode may have fewer chapters: its last one stands in.
void WarSelectLayer::switchToChaptersWithTab(int index, CurrentTab tab) {
    // The mode is set first, because lastChapterIndex counts the chapters of the current mode. The
    // limits also let switchToLeft and switchToRight pass an index one step too far.
    mode = tab;
    chapterIndex = std::max(0, std::min(index, lastChapterIndex()));
    // A dimmed chapter button means that the list is open. Opening it again swaps in the list of
    // the new mode and moves the mark, so the list also stays open after a choice from it.
    if (!chapterButton->isBright()) openMapList();
    showChapterName();
    refreshBtn();
    reloadMap(shownMapId());
    redPointShow();
    reloadGetItems();
    showMode();
}

void WarSelectLayer::showChapterName() {
    Node* holder = bg->getChildByName("nameNode");
    holder->removeAllChildren();
    // The records are numbered from 1 while the index starts at 0, so index 0 reads record 1. Both
    // modes use the same records. Without a record the name is emptied and the old picture is
    // gone.
    const NetMapName* record = chapters.chapterRecords[chapterIndex + 1];
    chapterButton->getChildByName<Text>("mapNameText")->setString(record ? record->name : "");
    if (!record) return;
    const Size size = holder->getContentSize();
    addPicture(holder, Fmt("img_ui/county/%d.png", record->text_county_img), {size.width / 4, size.height / 2});
}

void WarSelectLayer::showMode() {
    const bool isHard = mode == kHardTab;
    // The current mode's button gets the picture ending in 2 and the other button the one ending
    // in 1.
    showModeCaption(normalButton, isHard ? "img_ui/warSelect/normal_1.png" : "img_ui/warSelect/normal_2.png");
    showModeCaption(hardButton, isHard ? "img_ui/warSelect/diff_2.png" : "img_ui/warSelect/diff_1.png");
    loadPicture(rewardBoxButton, isHard ? "img_ui/warSelect/war_get_2.png" : "img_ui/warSelect/war_get_1.png");
    // The garrison belongs to the normal mode alone. This runs after reloadMap, which has loaded
    // the garrison again.
    for (Node* part : std::initializer_list<Node*>{stationList, coinGainText, stationSlot}) part->setVisible(!isHard);
}

void WarSelectLayer::refreshBtn() {
    normalButton->setBright(mode != kNormalTab);
    hardButton->setBright(mode != kHardTab);
    allowButton(leftButton, chapterIndex > 0);
    allowButton(rightButton, chapterIndex < lastChapterIndex());
}

void WarSelectLayer::RunFunction(int) { reloadMap(shownMapId()); }

void WarSelectLayer::reloadMap(int mapId) {
    mapHost->removeAllChildren();
    // mapHost owns the map and chapterMap merely points to it, so the pointer must be replaced
    // whenever the host is emptied.
    chapterMap = addCentred(mapHost, WarSelectMap::create(mapId, nextWarOf(mode)));
    // The screen fades as a whole when it closes.
    enableNodeAndChildrenOpacity(mapHost);
    loadStation();
}

// --- the drop-down list -------------------------------------------------------

void WarSelectLayer::initMapChoose() {
    chapterButton = bg->getChildByName<Button>("mapName");
    // The button's brightness is the list's only state: bright for closed, dimmed for open.
    chapterButton->setBright(true);
    addBtnEvent(chapterButton, [this] { switchMapListVisible(); });
}

void WarSelectLayer::initMapList() {
    auto* listTemplate = bg->getChildByName<ListView>("mapNameList");
    for (const CurrentTab tab : {kNormalTab, kHardTab}) {
        auto* view = static_cast<ListView*>(listTemplate->clone());
        view->setName(tab == kHardTab ? "hardList" : "normalList");
        view->setScrollBarEnabled(false);
        view->removeAllItems();
        view->setVisible(false);
        bg->addChild(view);
        chapterLists[tab].view = view;
        // The cell template still belongs to the original list, which is therefore removed only
        // after both modes are filled.
        fillMapList(tab, listTemplate->getChildByName<Widget>("mapCell"));
    }
    listTemplate->removeFromParent();
}

void WarSelectLayer::fillMapList(CurrentTab tab, const Widget* cellTemplate) {
    for (const auto& [position, mapId] : chapters.chaptersOf(tab)) {
        Widget* cell = cellTemplate->clone();
        auto* name = cell->getChildByName<Text>("cellText");
        name->setString(vxData->m_mNetMapName[mapId]->name);
        // The colour is set once, when the screen is built, and is not updated by later progress.
        if (hasOpenStage(mapId)) name->setTextColor(Color4B::WHITE);
        addBtnEvent(cell, ButtonClickEffect::NONE, [this, index = position] { mapChoose(index); });
        chapterLists[tab].cells[position] = cell;
        chapterLists[tab].view->pushBackCustomItem(cell);
    }
}

void WarSelectLayer::switchMapListVisible() {
    if (chapterButton->isBright())
        openMapList();
    else
        closeMapList();
}

void WarSelectLayer::openMapList() {
    showMapLists(true);
    refreshMapList();
}

void WarSelectLayer::closeMapList() { showMapLists(false); }

void WarSelectLayer::showMapLists(bool open) {
    // The other mode's list is hidden even when opening, so the two are never seen together.
    for (const CurrentTab tab : {kNormalTab, kHardTab}) chapterLists[tab].view->setVisible(open && tab == mode);
    chapterButton->setBright(!open);
    chapterButton->getChildByName("arrow")->setRotation(open ? 180 : 0);
}

void WarSelectLayer::mapChoose(int index) { switchToChaptersWithTab(index, mode); }

void WarSelectLayer::refreshMapList() {
    // Only the current mode's cells are marked; the other list gets its mark when it is opened.
    for (const auto& [position, cell] : chapterLists[mode].cells)
        cell->getChildByName("Image_3")->setVisible(position == chapterIndex);
}
