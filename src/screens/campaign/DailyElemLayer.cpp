#include "screens/campaign/DailyElemLayer.h"

#include "screens/campaign/DailyInfoLayer.h"
#include "screens/campaign/StageMapFrame.h"
#include "screens/story_hall/RomanceContentLayer.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kDailyMapKind = 3;
constexpr int kCardsOnPage = 3;
constexpr float kCardStep = 260, kCardDrop = 25;
constexpr float kArrowReach = 480, kArrowMargin = 10;
constexpr int kArrowZ = 999;
constexpr float kPressedScale = 0.9f, kPressSeconds = 0.05f, kTapSlop = 3;
constexpr float kTriesY = 52, kRewardsY = 28, kHelpMargin = 10;
constexpr TextLook kTriesLook{.size = 16, .color = {201, 170, 116}, .anchor = kAtBottom};

bool isLocked(const NetMapName& map) { return history->getMasterLv() < map.goLv; }

std::string triesText(const NetMapName& map) {
    if (isLocked(map)) return Fmt(LL("jzdjddkq"), map.goLv);
    return Fmt("%s%d%s", LL("jrktz"), std::max(dailyTriesLeft(map.mapid), 0), LL("ci"));
}

void addRewards(Node* card, const IntMap& goodsIds) {
    if (goodsIds.empty()) return;
    ListView* list = ListView::create();
    list->setDirection(ScrollWidget::Direction::HORIZONTAL);
    list->setScrollBarEnabled(false);
    Size size;
    for (const auto& [place, goodsId] : goodsIds) {
        HumbleGoodsSprite* icon = HumbleGoodsSprite::create(goodsId, 1, 0.8f, false, false);
        size = icon->getContentSize();
        Layout* holder = Layout::create();
        holder->setContentSize(size);
        addCentred(holder, icon)->setScale(0.7f);
        list->pushBackCustomItem(holder);
    }
    list->setContentSize({size.width * static_cast<float>(goodsIds.size()), size.height});
    uiAdd(card, list, {middleOf(card).x, kRewardsY});
}

} // namespace

DailyElemLayer::~DailyElemLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool DailyElemLayer::init() {
    if (!YxLayer::init()) return false;
    initData();
    addBackground();
    addArrows();
    reloadList(curPage);
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { dailyInfoClose(); }, kDailyInfoClosed);
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create("DailyBattleShowParent", [this](EventCustom*) { initData(); }), this);
    onNewDay(this, [this] { reloadList(curPage); });
    return true;
}

void DailyElemLayer::initData() { dailyMapIds = mapsOfType(kDailyMapKind); }

void DailyElemLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

void DailyElemLayer::onExit() {
    YxLayer::onExit();
    if (history->getNewFirstRechargePop())
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("NEWFIRSTRECHARGELAYER_MAINUI_POP");
}

// --- what it shows ----------------------------------------------------------

void DailyElemLayer::addBackground() {
    addBlurBackground();
    addHallBar(addPicture(this, "img_ui/yyt/new/bg.png", uiScreenCentre()), "img_ui/event/new/text_5.png",
               [this] { clickMenuCallBack(); });
}

void DailyElemLayer::addArrows() {
    const auto add = [this](const char* name, float x, const Vec2& anchor, int step) {
        PictureButton* arrow = addButton(this, name, {.picture = "img_ui/event/new/btn_1.png", .anchor = anchor},
                                         {std::trunc(x), uiScreenCentre().y}, [this, step] { clickPagingBack(step); });
        arrow->getFace()->setFlippedX(step < 0);
        arrow->setLocalZOrder(kArrowZ);
    };
    const float middle = uiScreenCentre().x;
    add("left", std::max(middle - kArrowReach, 0.0f) + kArrowMargin, kAtLeft, -1);
    add("right", middle + kArrowReach - kArrowMargin, kAtRight, 1);
}

void DailyElemLayer::reloadList(int page) {
    const int first = kCardsOnPage * page, count = static_cast<int>(dailyMapIds.size());
    if (first < 0 || first >= count) return;
    curPage = page;
    for (const auto& [tag, card] : std::exchange(elemNodes, {})) card->removeFromParent();
    for (int index = first; index < std::min(first + kCardsOnPage, count); ++index) {
        const int tag = index + 1;
        Sprite* card = addCard(*vxData->m_mNetMapName[dailyMapIds[index]], index - first);
        card->setTag(tag);
        card->setName(Fmt("elem%d", tag));
        elemNodes[tag] = card;
    }
    getChildByName("left")->setVisible(page > 0);
    getChildByName("right")->setVisible(first + kCardsOnPage < count);
}

Sprite* DailyElemLayer::addCard(const NetMapName& map, int place) {
    const Vec2 middle(std::trunc(uiScreenCentre().x), std::trunc(uiScreenCentre().y - kCardDrop));
    Sprite* card = addPicture(this, Fmt("img_ui/event/%s.png", map.dailyImg),
                              middle + Vec2(kCardStep * static_cast<float>(place - 1), 0));
    card->setColor(isLocked(map) ? Color3B::GRAY : Color3B::WHITE);
    const auto [width, height] = card->getContentSize();
    addPicture(card, "img_ui/daily/card_foot.png", {width / 2, 0}, kAtBottom);
    addPicture(card, "img_ui/yyt/new/frame_1.png", {width / 2, 0}, kAtBottom);
    addLabel(card, triesText(map), kTriesLook, {width / 2, kTriesY})->setName("numLab");
    addRewards(card, map.items);
    addButton(card, "help", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopRight},
              {width - kHelpMargin, height - kHelpMargin},
              [help = map.help] { openScreen(HelpLayer::createImg(help, "")); });
    return card;
}

// --- tapping a card ---------------------------------------------------------

void DailyElemLayer::scaleTouchedCard(float scale) {
    if (const auto card = elemNodes.find(touchedTag); card != elemNodes.end())
        card->second->runAction(ScaleTo::create(kPressSeconds, scale));
}

bool DailyElemLayer::onTouchBegan(Touch* touch, Event*) {
    touchedTag = kNoCard;
    for (const auto& [tag, card] : elemNodes)
        if (isTouched(card, touch)) touchedTag = tag;
    scaleTouchedCard(kPressedScale);
    return true;
}

void DailyElemLayer::onTouchMoved(Touch* touch, Event*) {
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    if (std::abs(way.x) <= kTapSlop && std::abs(way.y) <= kTapSlop) return;
    scaleTouchedCard(1);
    touchedTag = kNoCard;
}

void DailyElemLayer::onTouchEnded(Touch*, Event*) {
    if (touchedTag == kNoCard) return;
    scaleTouchedCard(1);
    const NetMapName& map = *vxData->m_mNetMapName[dailyMapIds[touchedTag - 1]];
    if (isLocked(map)) return toast(LL("junzhudengjibuzu"));
    openScreen(DailyInfoLayer::create(map.mapid));
}
