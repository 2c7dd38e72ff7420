/*
 * Lists the journey's maps as cards and sends the plan for the one that the player confirms. init
 * fills mMapNameMap before anything else, and the cards, iSelectIdx and the confirmation all refer
 * to it by position, so its order must not change while the screen stands. A tap goes to choose,
 * which keeps the position and asks; callBackConfirm then passes the map's id to sendRequest. The
 * screen closes in the callback handed to sendJourneyPlan, not at the confirmation.
 */
#include "screens/challenges/ExpeditionNewMainLayer.h"

#include "screens/campaign/StageParts.h"
#include "screens/challenges/Journey.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kChosenEntry = 100; // of the expedition's map

void showLevels(Text* text, const NetMapName& map) {
    // While the text fits its size to the content, the fixed area below, and with it the centring,
    // would have no effect.
    text->ignoreContentAdaptWithSize(false);
    text->setTextAreaSize({200, 19});
    text->setTextHorizontalAlignment(TextHAlignment::CENTER);
    text->setTextVerticalAlignment(TextVAlignment::CENTER);
    text->enableOutline(Color4B::BLACK, 1);
    const std::string lowest = Fmt("%s%d", LL("djdjd2"), map.en_lv_start);
    // An upper level of 0 means that there is none: 30 and 40 give "30-40" after the prefix, 30
    // and 0 give "30".
    text->setString(map.en_lv_end != 0 ? Fmt("%s-%d", lowest, map.en_lv_end) : lowest);
}

// Centred in the holder.
void showItems(Node* holder, const IntMap& items) {
    constexpr int kIcon = 42, kGap = 10;
    holder->removeAllChildren();
    const int count = static_cast<int>(items.size()), width = static_cast<int>(holder->getContentSize().width);
    // The middle of the first icon. For three icons in a holder 200 wide, the row takes 126 + 20 =
    // 146, so x starts at 27 + 21 = 48 and goes on to 100 and 152.
    int x = (width - kIcon * count - kGap * (count - 1)) / 2 + kIcon / 2;
    for (const auto& [_, goodsId] : items) {
        uiAdd(holder, HumbleGoodsSprite::create(goodsId, 1, 0.8f, false, false), Vec2(x, 15))->setScale(0.7f);
        x += kIcon + kGap;
    }
}

} // namespace

bool ExpeditionNewMainLayer::init() {
    if (!YxLayer::init()) return false;
    mMapNameMap = journeyMaps();
    addChild(LayerColor::create({0, 0, 0, 155}));
    initCsbNodeAndAction("ExpeditionMainNode.csb");
    Widget *close = nullptr, *help = nullptr;
    // Without either of these buttons init fails as a whole, whereas a missing list or cell in
    // initList just leaves the screen without cards.
    if (!assignUINode(close, "btn_close") || !assignUINode(help, "btn_help")) return false;
    close->addClickEventListener([this](Ref*) { removeFromParent(); });
    help->addClickEventListener([](Ref*) { openScreen(HelpLayer::createImg("yz_help", "")); });
    for (Widget* button : {close, help}) button->setVisible(false);
    initList();
    return true;
}

void ExpeditionNewMainLayer::initList() {
    ListView* list = nullptr;
    Widget* pattern = nullptr;
    if (!assignUINode(list, "ListView") || !assignUINode(pattern, "cell")) return;
    list->removeAllItems();
    list->setScrollBarEnabled(false);
    for (int position = 0; position < std::ssize(mMapNameMap); ++position) {
        Widget* card = pattern->clone();
        card->setName(Fmt("map%d", mMapNameMap[position]->mapid));
        card->setVisible(true);
        list->pushBackCustomItem(card);
        fillCard(card, position);
    }
}

void ExpeditionNewMainLayer::fillCard(Node* card, int position) {
    const NetMapName& map = *mMapNameMap[position];
    card->getChildByName<Text>("tex_name")->setString(map.name);
    showLevels(card->getChildByName<Text>("tex_lv"), map);
    auto* picture = card->getChildByName<ImageView>("img_cell_bg");
    // A map that is not available gets the picture with the suffix. Its card can still be tapped,
    // and choose does the refusing.
    loadPicture(picture, Fmt("img_ui/yz/%s%s.png", map.dailyImg, isJourneyMapAvailable(map.mapid) ? "" : "_gary"));
    addBtnEvent(picture, [this, position] { choose(position); });
    showItems(card->getChildByName("p_items"), map.items);
}

void ExpeditionNewMainLayer::choose(int position) {
    // Kept for callBackConfirm, which is told nothing about the card. For a map that is not
    // available no question follows.
    iSelectIdx = position;
    if (isJourneyMapAvailable(mMapNameMap[position]->mapid))
        ITools::getInstance()->createConfirmNode(LL("yzljts"), kJourneyQuestionSize, this);
}

void ExpeditionNewMainLayer::callBackConfirm() {
    // History keeps the position in the list, while the server is sent the map's own id.
    history->expeditionMap[kChosenEntry] = iSelectIdx;
    sendRequest(mMapNameMap[iSelectIdx]->mapid);
}

void ExpeditionNewMainLayer::sendRequest(int type) {
    sendJourneyPlan(this, type, [this] {
        // Posted before the removal, because the notification carries this screen as its object
        // and removing it may destroy it.
        NotificationCenter::getInstance()->postNotification(kJourneyPlanned, this);
        removeFromParent();
    });
}
