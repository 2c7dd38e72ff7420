/*
 * Runs the detail screen: a frame, a side panel, a tab bar and pages that are kept once built.
 * shown says which general is on display; turnToGeneral() changes it, and updateShow() makes the
 * panel and the built pages read it again. A choice in the tab bar leads to showPage(), so a
 * change of page goes through pageMenu. isChanged gathers whether the opener has to refresh, and
 * close() tells it. Answers of dialogs come back through the callbacks at the end, which pass them
 * to a page or to a send method.
 */
#include "screens/general_detail/ActorDetailsLayer.h"

#include "model/Loans.h"
#include "net/GetNetDateTool.h"
#include "screens/general_detail/AscendPage.h"
#include "screens/general_detail/EffectsPage.h"
#include "screens/general_detail/GeneralSidePanel.h"
#include "screens/general_detail/InformationPage.h"
#include "screens/general_detail/JewelPage.h"
#include "screens/general_detail/OutfitPage.h"
#include "screens/general_detail/TrainingBooksPage.h"
#include "screens/general_detail/ViceGeneralPage.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/roster/RosterMode.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"
#include "ui/kit/TouchVeil.h"

namespace {

constexpr int kPageSound = 147;
// Pages join the panel when they are first shown, after the tab bar and the guide button, and
// would cover them without a higher order.
constexpr int kAboveThePages = 99;

constexpr const char* kPageTitles[ActorDetailsLayer::kPages] = {
    "img_ui/actor_info/0_0026_text1.png", "img_ui/actor_info/0_0013_text2.png",  "img_ui/actor_info/0_0017_text1.png",
    "img_ui/actor_info/new/text_2.png",   "img_ui/actor_info/zhubao/text_9.png", "img_ui/actor_info/text12.png",
    "img_ui/actor_info/text_12.png"};

bool showsLentGenerals(int openMode) { return openMode == kEventBattleRoster || openMode == kTrialTowerRoster; }

// The index list counts from 0, hero ids from 1. The set drops duplicates and sorts, which gives
// the arrows a steady order.
std::vector<int> generalsToPageThrough(int openMode) {
    if (showsLentGenerals(openMode)) return lentHeroIds();
    std::set<int> heroIds;
    for (const auto& [position, actorId] : history->ownHeroIndexList) heroIds.insert(actorId + 1);
    return {heroIds.begin(), heroIds.end()};
}

// A general needs both his fixed data and a record in history. init() refuses one without them and
// strips such ids from actorOrder, so the arrows don't lead to him.
bool isKnown(int heroId) { return vxData->m_mDicHero[heroId - 1] && history->actorMap.contains(heroId - 1); }

} // namespace

// Pages get a reference to the screen's own record, so a turn to another general reaches them
// without being handed over.
const ShownGeneral& DetailPage::shown() const { return screen.getShown(); }

ActorDetailsLayer::ActorDetailsLayer() {
    for (const char* change : {"ACTORLAYER_ACTOR_UPDATE", "EQU_RE_SCE"})
        NotificationCenter::getInstance()->addObserver(
            this, [this](Ref*) { updateShow(0); }, change);
}

// The observers hold a bare pointer to this layer. A notice after its end would call into freed
// memory if they stayed registered.
ActorDetailsLayer::~ActorDetailsLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool ActorDetailsLayer::init(int actorId, EventDelegate* opener, std::map<int, int> collection, bool onlyCheck,
                             int openMode) {
    if (!YxLayer::init() || !isKnown(actorId)) return false;
    // Set before anything is built, as the frame, the side panel and the tabs all depend on it.
    shown = {actorId, onlyCheck, openMode};
    delegate = opener;
    collectionMap = std::move(collection);
    actorOrder = generalsToPageThrough(openMode);
    std::erase_if(actorOrder, std::not_fn(isKnown));
    // The order matters. addPart() needs bgSprite from here, and addPageButtons() ends up in
    // showPage(), which uses the side panel, the title picture and the guide button.
    initBaseShow();
    sidePanel = addPart<GeneralSidePanel>();
    sidePanel->refresh();
    addPageButtons();
    return true;
}

// --- the frame ------------------------------------------------------------------

void ActorDetailsLayer::initBaseShow() {
    addChild(LayerColor::create({0, 0, 0, 200}));
    bgSprite = addPicture(this, "img_ui/actor_info/new/frame_1.png", uiScreenCentre() - Vec2(32, 20));
    const Size panel = bgSprite->getContentSize();
    addPicture(bgSprite, "img_ui/actor_info/new/text_1.png", {-80, 512}, kAtTopLeft);
    addPicture(bgSprite, "img_ui/actor_info/new/line.png", {287, panel.height - 4}, kAtTopLeft);
    addPicture(bgSprite, "img_ui/actor_info/new/shadow.png", {panel.width / 2, panel.height}, kAtTop);
    addPicture(bgSprite, "img_ui/actor_info/text2.png", {96, panel.height - 18}, kAtTopLeft);
    detailedTextSp = addPicture(bgSprite, kPageTitles[kInformation], {461, panel.height - 18}, kAtTopLeft);

    const auto inCorner = [](const char* picture, int sound) {
        return ButtonLook{.picture = picture, .press = Press::tint, .anchor = kAtTopRight, .sound = sound};
    };
    addButton(bgSprite, "close", inCorner("img_ui/shop/new/btn_close.png", kCloseSound), {814, 512},
              [this] { close(); });
    // Has no place yet: showPage() sets it, depending on the page.
    guideItem = addButton(bgSprite, "guideItem", inCorner("img_ui/guide/explain_hero_sign.png", kClickSound), {},
                          [this] { callbackGuide(); });
    guideItem->setLocalZOrder(kAboveThePages);
    guideItem->setVisible(shown.openMode != kProfileDetails);
    if (!shown.onlyCheck && shown.openMode != kProfileDetails) addArrows();
}

void ActorDetailsLayer::addArrows() {
    const Size panel = bgSprite->getContentSize();
    ButtonLook arrow{.picture = "img_ui/actor_info/0_0005_left.png", .press = Press::tint, .anchor = kAtLeft};
    addButton(bgSprite, "previousGeneral", arrow, {-60, panel.height / 2}, [this] { turnToGeneral(-1); });
    arrow.anchor = kAtRight;
    addButton(bgSprite, "nextGeneral", arrow, {panel.width + 120, panel.height / 2}, [this] { turnToGeneral(1); })
        ->getFace()
        ->setFlippedX(true);
}

// The part is autoreleased and then held by bgSprite as its child. The pointers in pages and
// sidePanel own nothing and last as long as bgSprite keeps the part.
template <class T>
T* ActorDetailsLayer::addPart() {
    T* part = new T(*this, bgSprite->getContentSize());
    part->autorelease();
    part->init();
    bgSprite->addChild(part);
    return part;
}

DetailPage* ActorDetailsLayer::addPage(int number) {
    switch (number) {
    case kEffects: return addPart<EffectsPage>();
    case kTrainingBooks: return addPart<TrainingBooksPage>();
    case kAscend: return addPart<AscendPage>();
    case kJewels: return addPart<JewelPage>();
    case kViceGenerals: return addPart<ViceGeneralPage>();
    case kOutfits: return addPart<OutfitPage>();
    default: return addPart<InformationPage>();
    }
}

DetailPage* ActorDetailsLayer::pageAt(int number) {
    if (const auto known = pages.find(number); known != pages.end()) return known->second;
    DetailPage* const page = addPage(number);
    // Entered before refresh(), so that a refresh that asks for the same page finds this one
    // instead of building a second.
    pages[number] = page;
    page->refresh();
    return page;
}

// The cast is unchecked: T must be the class that addPage() builds for that number.
template <class T>
T* ActorDetailsLayer::pageOf(Page number) {
    return static_cast<T*>(pageAt(number));
}

void ActorDetailsLayer::addPageButtons() {
    const TabLook look{.picture = "img_ui/shop/new/btn_1.png",
                       .chosenPicture = "img_ui/shop/new/btn1_selected.png",
                       .step = {0, -57},
                       .sound = kPageSound};
    pageMenu = uiAdd(bgSprite, TabBar::create(look, [this](int page) { showPage(page); }), {713, 405});
    pageMenu->setLocalZOrder(kAboveThePages);
    for (int page = 0; page < kPages; ++page) {
        PictureButton* button =
            pageMenu->addPictureTab(Fmt("page%d", page), Fmt("img_ui/actor_info/mi_text%d_1.png", page + 1),
                                    Fmt("img_ui/actor_info/mi_text%d_2.png", page + 1));
        button->setAnchorPoint(kAtTopLeft);
        // Covers training books, ascension, jewels and vice generals, pages 2 to 5. Effects and
        // outfits stay open to someone who is only looking. Vice generals are also barred for lent
        // generals.
        const bool changesHim = page >= kTrainingBooks && page <= kViceGenerals;
        if ((shown.onlyCheck && changesHim) || (page == kViceGenerals && showsLentGenerals(shown.openMode)))
            button->setEnabled(false);
    }
    // Choosing a tab calls showPage(), which builds the first page. showPageButtons() follows
    // because it asks which page is chosen.
    pageMenu->choose(kInformation);
    showPageButtons();
}

void ActorDetailsLayer::showPageButtons() {
    const bool isSpecial = vxData->isExHero(shown.actorId);
    pageMenu->getTab(kViceGenerals)->setVisible(!isSpecial);
    pageMenu->getTab(kOutfits)->setVisible(!isSpecial && shown.hasOutfits());
    // After a turn the open page may not exist for the new general, for example outfits when he
    // has none. The screen then falls back to the information page.
    if (!pageMenu->getTab(getCurScenes())->isVisible()) pageMenu->choose(kInformation);
}

// --- pages ----------------------------------------------------------------------

int ActorDetailsLayer::getCurScenes() const { return pageMenu->getChosen(); }

void ActorDetailsLayer::updateCurScenesShow(int page) {
    PlayEffect(kPageSound);
    pageMenu->choose(page);
}

void ActorDetailsLayer::isOnlyCheck(int page, int itemId) {
    // An ordinary general loses pages 2 to 5 and keeps outfits, page 6. A special one loses 2 and
    // 3 and keeps jewels, page 4.
    const int last = vxData->isExHero(shown.actorId) ? kJewels : kOutfits; // stays open
    for (int barred = kTrainingBooks; barred < last; ++barred) pageMenu->getTab(barred)->setEnabled(false);
    // A negative page only bars the tabs: the current page and the ball stay as they are.
    if (page < 0) return;
    pageMenu->choose(page);
    if (page == kOutfits && itemId > 0) pageOf<OutfitPage>(kOutfits)->showOutfit(itemId);
    sidePanel->hideBall();
}

void ActorDetailsLayer::showPage(int page) {
    // An opener can ask for the outfits of a general without any. The page is built but hidden
    // like the rest, and a notice is shown instead.
    const bool isEmpty = page == kOutfits && !shown.hasOutfits();
    DetailPage* const chosen = pageAt(page);
    for (const auto& [number, each] : pages) each->setVisible(each == chosen && !isEmpty);
    // Called at each showing, whereas pageAt() refreshes a page only when it builds it.
    chosen->opened();
    sidePanel->showEquipment(page == kInformation || page == kEffects);
    uiSetPicture(detailedTextSp, kPageTitles[page]);
    const Size panel = bgSprite->getContentSize();
    // The guide button sits in the top right corner, except on the ascension page, where it moves
    // 242 below the top.
    guideItem->setPosition(Vec2(panel.width, panel.height) - (page == kAscend ? Vec2(22, 242) : Vec2(12, 16)));
    if (isEmpty) toast(LL("jingqingqidai"));
}

void ActorDetailsLayer::turnToGeneral(int step) {
    const int count = static_cast<int>(actorOrder.size());
    if (count < 2) return;
    const int place =
        static_cast<int>(std::find(actorOrder.begin(), actorOrder.end(), shown.actorId) - actorOrder.begin());
    // Wraps round at both ends. count is added because % keeps the sign in C++: of 4 generals, a
    // step of -1 from place 0 gives (0 - 1 + 4) % 4 = 3, and a step of 1 from place 3 gives 0.
    shown.actorId = actorOrder[(place + step + count) % count];
    // The built pages hear of the new general before any refresh. The 1 leaves isChanged alone,
    // since turning the page alters no general.
    for (const auto& [number, page] : pages) page->generalChanged();
    showPageButtons();
    updateShow(1);
}

void ActorDetailsLayer::updateShow(int flag) {
    sidePanel->refresh();
    // Hidden pages are refreshed too, because showPage() doesn't refresh a page that already
    // exists and would bring up old contents.
    for (const auto& [number, page] : pages) page->refresh();
    if (flag == 0) isChanged = true;
}

void ActorDetailsLayer::showSuccess() {
    updateShow(0);
    toast(LL("chenggong"), News::good);
}

void ActorDetailsLayer::callbackGuide() {
    constexpr int kViceGeneralsGuide = 110;
    // Outfits have a rules text of their own. Otherwise the page number picks the guide, except
    // that vice generals use 110 instead of 5.
    const int page = getCurScenes();
    if (page == kOutfits) return openScreen(GuidePopLayer::createRules("szjs", 2));
    openScreen(ActorDetailGuideLayer::create(page == kViceGenerals ? kViceGeneralsGuide : page));
}

// --- the opener -----------------------------------------------------------------

void ActorDetailsLayer::toggleCollected() {
    if (EventDelegate* opener = delegate.get()) opener->updateRTDate(shown.actorId);
    isChanged = true;
    // erase() returns 0 if he was no favourite, and then he is added. Only the key counts, as
    // isCollected() doesn't read the value. This map is the screen's own copy, so the opener is
    // told separately.
    if (!collectionMap.erase(shown.actorId)) collectionMap[shown.actorId] = 1;
}

// Reports at once, but isChanged stays set, so the opener hears it again when this screen closes.
void ActorDetailsLayer::ChildCloseLayer(int) {
    updateShow(0);
    if (EventDelegate* opener = delegate.get()) opener->ChildCloseLayer(0);
}

void ActorDetailsLayer::RemoveAllParentLayer() {
    if (EventDelegate* opener = delegate.get()) opener->RemoveAllParentLayer();
    closeBehindNext(this);
}

void ActorDetailsLayer::close() {
    if (EventDelegate* opener = delegate.get(); opener && isChanged) opener->ChildCloseLayer(0);
    GetNetDateTool::getInstance()->sendTargetDataRequest(); // what he has gained may fulfil a task
    // Comes last, because it may destroy this layer.
    removeFromParent();
}

// --- answers of dialogs ---------------------------------------------------------

void ActorDetailsLayer::popLayerCallBack(int type, int) {
    constexpr float kSecondsBetweenAnswers = 1;
    // The first answer takes the flag and further ones are dropped until the timer gives it back a
    // second later, so a double tap doesn't send the same purchase twice. An answer of any type
    // uses it up.
    if (!std::exchange(canClick, false)) return;
    scheduleOnce(
        "CLICKACTOR", [this](float) { canClick = true; }, kSecondsBetweenAnswers);
    // pageOf() builds the ascension page if it was never shown, so the answer finds a receiver in
    // any case.
    if (type == kGradeUpPop) pageOf<AscendPage>(kAscend)->sendQualityUp();
    if (type == kAscendPop) sendGoodQualityUp();
    if (type == kItemLevelUpPop) sendGoodUp();
}

void ActorDetailsLayer::popLayerCallBackAndChildNode(int, int levels, Node* layer) { sendHeroUp(levels, layer); }

void ActorDetailsLayer::updateRTDate(std::map<int, int> choice) {
    // An empty choice means there is nothing to send.
    if (!choice.empty()) pageOf<ViceGeneralPage>(kViceGenerals)->selectHeroServant(choice);
}
