/*
 * Lists the story hall's chapters side by side, each open with its progress or locked with what it
 * still asks for. init turns every chapter of the tables into a RomanceShowData row once, and the
 * cells read those rows through getShowElem whenever they are shown. A tap on an open chapter
 * replaces the list with that chapter's screen; the button on a locked one shows the generals it
 * needs. The functions on generals also serve callers that start from a stage.
 */
#include "screens/story_hall/RomanceTableView.h"

#include "model/LoginInfo.h"
#include "model/PassInfoTool.h"
#include "screens/story_hall/RomanceContentLayer.h"
#include "ui/generals/HeroListLayer.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kHallHelp = 11;
// Three cells of 280, so an arrow moves the list by one full view.
constexpr float kPageWidth = 840;

class RomanceElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(const RomanceTableView* owner) {
        list = owner;
        bgSp = addPicture(this, "img_ui/yyt/new/pic_1.png", {115, 225});
        // The children are placed by the size of this first picture. show swaps the picture later
        // but moves nothing.
        const auto [width, height] = bgSp->getContentSize();
        const Vec2 middle(width / 2, height / 2 + 5);
        addPicture(bgSp, "img_ui/yyt/new/frame_1.png", middle);
        bgShadow = addPicture(bgSp, "img_ui/yyt/new/frame_1_cut.png", middle);
        speedLab =
            addLabel(bgSp, "", {.size = 16, .color = {201, 170, 116}, .outline = Color4B::BLACK, .anchor = kAtBottom},
                     {middle.x, 52});
        openConLab =
            addLabel(bgSp, Fmt("%s:", LL("kaiqitiaojian")),
                     {.size = 20, .color = {242, 30, 30}, .outline = Color4B(45, 2, 2, 255), .anchor = kAtTopLeft},
                     {16, height - 10});
        mapConName =
            addLabel(bgSp, "", {.size = 22, .color = {252, 250, 235}, .anchor = kAtTop}, {middle.x, height - 58});
        generalsButton = addButton(
            bgSp, "menuItem1",
            {.picture = "img_ui/yyt/new/btn_1.png", .captionPicture = "img_ui/yyt/new/text_1.png", .anchor = kAtTop},
            {middle.x, height - 100}, [this] { clickEnterMenu(); });
        return true;
    }

    void show(int index) override {
        // The index must lie within the list, as getShowElem answers null beyond it.
        const RomanceShowData& row = *list->getShowElem(index);
        bgSp->setName(Fmt("chapter%d", row.mapId));
        uiSetPicture(bgSp, Fmt("img_ui/yyt/new/pic_%d.png", vxData->m_mNetStory[row.mapId]->img));
        // Set both ways each time, so a cell shown again for another chapter keeps nothing of the
        // last one.
        for (Node* lock : std::initializer_list<Node*>{bgShadow, openConLab, mapConName, generalsButton})
            lock->setVisible(!row.isOpen);
        mapConName->setString(row.mapConName);
        speedLab->setString(row.isOpen ? Fmt("%s: %d%%", LL("jindu"), row.speed) : LL("weikaiqis"));
    }

    // The shadow doubles as the mark of a locked chapter: show makes it visible for those alone.
    bool takesTap(const Touch* touch) const override { return !bgShadow->isVisible() && isTouched(bgSp, touch); }

private:
    // Looks the row up at the moment of the tap, by the index the cell has then. heroConMap is
    // filled for locked rows only, the same ones that show this button.
    void clickEnterMenu() { openScreen(HeroListLayer::create(list->getShowElem(getIndex())->heroConMap)); }

    // Not owned; the list has to outlive its cells.
    const RomanceTableView* list = nullptr;
    Sprite* bgSp = nullptr;
    Sprite* bgShadow = nullptr;
    Label* speedLab = nullptr;
    Label* openConLab = nullptr;
    Label* mapConName = nullptr;
    Node* generalsButton = nullptr;
};

int clearedPercent(int mapId) {
    const IntMap& stages = vxData->m_mMapWarIds[mapId];
    int cleared = 0;
    for (const auto& [warId, _] : stages) cleared += PassInfoTool::getInstance()->isFirstPass(warId);
    // Whole percents, rounded down: 2 of 3 stages give 66. The test for 0 also avoids dividing by
    // zero when a chapter has no stages.
    return cleared == 0 ? 0 : cleared * 100 / static_cast<int>(stages.size());
}

std::map<int, int> generalsOf(const NetStory& chapter) {
    // Ids of 0 or less are skipped and the rest renumbered from 0 without gaps: {1: 5, 2: 0, 3: 9}
    // becomes {0: 5, 1: 9}.
    std::map<int, int> heroIds;
    for (const auto& [_, heroId] : chapter.hero_con)
        if (heroId > 0) heroIds.emplace(static_cast<int>(heroIds.size()), heroId);
    return heroIds;
}

} // namespace

std::map<int, int> generalsForScene(int warId) {
    const NetWarInfo* scene = vxData->m_mNetWarInfo[warId];
    const NetStory* chapter = scene ? vxData->m_mNetStory[scene->mapid] : nullptr;
    // An unknown stage or chapter gives an empty map, which ownsAll accepts just like a chapter
    // that asks for nobody.
    return chapter ? generalsOf(*chapter) : std::map<int, int>();
}

bool ownsAll(const std::map<int, int>& heroIds) {
    return std::ranges::all_of(heroIds, [](const auto& entry) { return history->isOwnActor(entry.second); });
}

RomanceShowData RomanceShowData::of(const NetStory& chapter) {
    RomanceShowData row;
    row.mapId = chapter.mapid;
    // Both must hold: the stage in warid_con is cleared, where 0 asks for none, and every general
    // asked for is owned.
    row.isOpen = (chapter.warid_con == 0 || PassInfoTool::getInstance()->isFirstPass(chapter.warid_con)) &&
                 ownsAll(generalsOf(chapter));
    if (row.isOpen) {
        row.speed = clearedPercent(chapter.mapid);
        return row;
    }
    // Filled in for any locked chapter, whichever of the two conditions holds it back. heroConMap
    // likewise names all the generals, owned ones included.
    if (const NetStory* before = vxData->m_mNetStory[chapter.map_con]) row.mapConName = LL("wanchengs") + before->name;
    row.heroConMap = generalsOf(chapter);
    return row;
}

RomanceTableView::~RomanceTableView() {
    if (ChessApplication* game = ChessApplication::getInstance()) game->removeUnusedTextures();
}

bool RomanceTableView::init() {
    if (!ListLayer::init()) return false;
    // Comes before addList, since itemCount, which tells the number of cells, reads showData.
    for (const auto& [mapId, chapter] : vxData->m_mNetStory) showData.push_back(RomanceShowData::of(*chapter));
    addBlurBackground();
    Sprite* background = addPicture(this, "img_ui/yyt/new/bg.png", uiScreenCentre());
    addHallBar(background, "img_ui/yyt/text_yanyitang1.png", [this] { removeFromParent(); });
    addList(background, {.view = {kPageWidth, 450}, .cell = {280, 450}, .horizontal = true}, {85, 30});
    addArrows(background);
    return true;
}

void RomanceTableView::addArrows(Node* background) {
    const Size size = background->getContentSize();
    ButtonLook arrow{.picture = "img_ui/actor_info/0_0005_left.png", .press = Press::tint, .anchor = kAtLeft};
    // Moving back means a larger offset, as the content slides right; hence the plus here and the
    // minus on the right arrow.
    addButton(background, "left", arrow, {10, size.height / 2}, [this] { clickArrowBack(kPageWidth); });
    arrow.anchor = kAtRight;
    addButton(background, "right", arrow, {size.width - 10, size.height / 2}, [this] { clickArrowBack(-kPageWidth); })
        ->getFace()
        ->setFlippedX(true);
}

void RomanceTableView::onEnter() {
    ListLayer::onEnter();
    if (history->loginInfo->getCurGuideState(kHallHelp)) return;
    // Noted before the help opens, so that entering again does not bring it up a second time.
    history->loginInfo->setCurGuideState(kHallHelp);
    openScreen(ActorDetailGuideLayer::create(kHallHelp));
}

const RomanceShowData* RomanceTableView::getShowElem(int index) const {
    // The pointer leads into showData, which is not changed after init, so it holds for as long as
    // the list does.
    return index >= 0 && index < itemCount() ? &showData[static_cast<size_t>(index)] : nullptr;
}

ListCell* RomanceTableView::makeCell() { return createRef<RomanceElemCell>(this); }

void RomanceTableView::itemTapped(int index) {
    PlayEffect(kClickSound);
    clickDispatch(index);
}

void RomanceTableView::clickDispatch(int index) {
    const RomanceShowData* row = getShowElem(index);
    if (!row) return;
    // The row belongs to this list, so its mapId is read before the removal, which may destroy
    // both.
    openScreen(RomanceContentLayer::create(row->mapId));
    removeFromParent();
}

void RomanceTableView::clickArrowBack(float shift) {
    TableView* view = getTable();
    const Vec2 offset = view->getContentOffset();
    // Stops at the ends. Five chapters are 1400 wide, so x runs from 840 - 1400 = -560 to 0: the
    // right arrow goes from 0 to -560, not -840.
    const float x = std::clamp(offset.x + shift, view->minContainerOffset().x, view->maxContainerOffset().x);
    view->setContentOffset(Vec2(x, offset.y), true);
}
