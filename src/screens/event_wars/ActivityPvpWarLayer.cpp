/*
 * Splits the event's stages into pages and draws one page at a time on the map, with a drop-down
 * list to change it. Progress rests on comparing war ids with the current one: lower is beaten,
 * equal is next, higher is locked. initData must come first, since the list is built from its page
 * names, and showPage last, since it writes to the title, toggle and map that initBaseShow makes.
 */
#include "screens/event_wars/ActivityPvpWarLayer.h"

#include "screens/challenges/TowerParts.h"
#include "screens/defence_wars/StageMap.h"
#include "screens/event_wars/ActivityPvpInfoLayer.h"
#include "screens/event_wars/ActivityPvpTableView.h"
#include "ui/guide/GuidePopLayer.h"

namespace {

constexpr int kNoStage = 3; // the line of wars that stand on no page
constexpr int kLayouts = 3, kSpecialEvery = 5;
constexpr int kRuleParagraphs = 4;

// What the names of a page's stages have in common.
std::string withoutDigits(std::string name) {
    // A first stage called "Pass 11" gives its page the name "Pass ", with the space kept.
    std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
    return name;
}

std::string stageName(int warId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    return war ? war->name : "";
}

} // namespace

bool ActivityPvpWarLayer::init(const EventWarRecord& event) {
    if (!YxLayer::init()) return false;
    warData = event;
    initData();
    initBaseShow();
    showPage(curPage);
    return true;
}

void ActivityPvpWarLayer::initData() {
    std::vector<int> warIds;
    for (const auto& [warId, war] : warData->warGoods)
        if (war.type != kNoStage) warIds.push_back(warId);
    pageWars = StageMap::pagesOf(warIds);
    for (const std::vector<int>& wars : pageWars) {
        // The page's name is added only afterwards, so the number of names so far is the index of
        // this page. If no page holds the current stage, curPage stays 0.
        if (std::ranges::count(wars, warData->curWarid)) curPage = static_cast<int>(pageNames.size());
        pageNames.push_back(withoutDigits(stageName(wars.front())));
    }
}

void ActivityPvpWarLayer::initBaseShow() {
    addChild(LayerColor::create(kTowerVeil));
    Sprite* background = addPicture(this, "img_ui/Defensive_war/cg_bg_1.png", uiScreenCentre());
    const Size size = background->getContentSize();
    map = uiAdd(background, StageMap::create([this](int warId) { tapStage(warId); }), {});
    title = frameTower(background);
    addButton(background, "close", {.picture = kCross, .sound = kCloseSound}, {size.width - 28, size.height - 26},
              [this] { removeFromParent(); });
    addButton(background, "help", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopRight},
              {size.width - 182, size.height - 58}, explain);
    // Made before the page list, because addPageList ends in setListShown, which uses both the
    // toggle and the panel.
    toggle = DropDownToggle(background, [this] { setListShown(!listPanel->isVisible()); });
    addPageList(background);
}

void ActivityPvpWarLayer::addPageList(Sprite* background) {
    listPanel = addDropDownPanel(background, static_cast<int>(pageNames.size()));
    listPanel->addChild(ActivityPvpTableView::create(pageNames, curPage, listPanel->getContentSize(),
                                                     [this](int page) { showPage(page); }));
    setListShown(false);
}

void ActivityPvpWarLayer::setListShown(bool shown) {
    listPanel->setVisible(shown);
    toggle.setOpen(shown);
}

void ActivityPvpWarLayer::explain() { openScreen(GuidePopLayer::createRules("cggqgz", kRuleParagraphs)); }

void ActivityPvpWarLayer::showPage(int page) {
    // An event without stages has no pages, and even page 0 is then out of range.
    if (page >= std::ssize(pageWars)) return;
    title->setString(pageNames[page]);
    toggle.setText(pageNames[page]);
    std::vector<StageMap::Stage> stages;
    for (const int warId : pageWars[page]) {
        using Stage = StageMap::Stage;
        // Slots count from 0, so the picture for every fifth stage falls on slots 4 and 9. The
        // layouts take turns by page: pages 0, 1, 2 and 3 use 1, 2, 0 and 1.
        const int slot = static_cast<int>(stages.size());
        const bool isLocked = warId > warData->curWarid;
        const Stage::Road road = isLocked ? Stage::kClosed : Stage::kOpen;
        stages.push_back({.warId = warId,
                          .name = stageName(warId),
                          .picture = (slot + 1) % kSpecialEvery == 0 ? 2 : 1,
                          .place = StageMap::placeOf((page + 1) % kLayouts, slot),
                          .isGrey = isLocked,
                          .isCurrent = warId == warData->curWarid,
                          .road = warData->warGoods[warId].conditionWar ? road : Stage::kNone});
    }
    map->show(stages);
}

void ActivityPvpWarLayer::tapStage(int warId) {
    // While the list is open, a tap on the map is not taken as a choice of stage.
    if (listPanel->isVisible()) return;
    if (warId == warData->curWarid) return openScreen(ActivityPvpInfoLayer::create(warData, warId));
    const bool isBeaten = warId < warData->curWarid;
    toast(LL(isBeaten ? "donewar" : "nonewar"), isBeaten ? News::good : News::bad);
}

bool ActivityPvpWarLayer::onTouchBegan(Touch* touch, Event*) {
    // Where the touch began is decided here and kept for onTouchEnded. Returning true claims the
    // touch, without which its end would not be reported.
    closesList = listPanel->isVisible() && !isTouched(listPanel, touch);
    return true;
}

void ActivityPvpWarLayer::onTouchEnded(Touch* touch, Event*) {
    // A drag leaves the list open, even if it began beside it.
    if (closesList && !isDragged(touch)) setListShown(false);
}
