/*
 * Lets the player spend jewels to roll an attribute for one socket line of a general, and keep the
 * result. The roll that is not yet kept lives in pending, and its isPending flag decides which
 * buttons show and whether closing asks first. sendRoll() leads to takeRoll(), which fills pending
 * and uses up a jewel; sendKeep() leads to takeKept(), which writes the line into the general and
 * clears the roll. After each step updateRightShow() draws the whole right side anew from pending,
 * the selection and the general.
 */
#include "screens/general_detail/ShowJewelSeidLayer.h"

#include "core/ChessApplication.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/Equipment.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/general_detail/AddJewelAnimature.h"
#include "screens/general_detail/ShownGeneral.h"
#include "screens/items/Jewels.h"
#include "screens/items/PickerWindow.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

// Heights on the right side are counted down from the window's top, as in top - 185; these two are
// distances from its left edge.
constexpr float kRightMiddle = 596, kRightLeft = 466;
constexpr float kCostGroundWidth = 276, kBarWidth = 180;
constexpr Color3B kCream{227, 213, 165}, kButtonText{254, 254, 254};
constexpr Color4B kCreamOutline{26, 19, 5, 255};

class ShowJewelCell : public ListCell {
public:
    using ListCell::init;
    bool init(const JewelList* list) {
        jewels = list;
        icon = uiAdd(this, GoodsElemSprite::create(1, 1, 1.0f, false), kPickerIconPlace);
        // The cell, not the icon, is to receive the tap.
        icon->touchEnabled = false;
        selection = addPickerSelection(icon);
        return true;
    }

    void show(int index) override {
        const int goodsId = jewels->jewelAt(index);
        icon->setName(Fmt("jewel%d", goodsId));
        // The count is read from history each time, so a reload after a roll shows the reduced
        // number.
        icon->updateSprite(goodsId, history->getConsumeNum(goodsId), 0);
    }
    void showSelected(bool on) override { selection->setVisible(on); }

private:
    const JewelList* jewels = nullptr;
    GoodsElemSprite* icon = nullptr;
    Sprite* selection = nullptr;
};

ButtonLook sideButton(const char* picture, const char* key, const Color4B& outline, const Vec2& anchor) {
    return {.picture = picture,
            .caption = LL(key),
            .text = {.color = kButtonText, .outline = outline},
            .captionShift = {0, 2},
            .anchor = anchor};
}

} // namespace

bool ShowJewelSeidLayer::init(int element, int line, int actorId, EventDelegate* listener) {
    if (!JewelList::init()) return false;
    elementIndex = element;
    socketIndex = line;
    // Callers count generals from 0, while actorOfHero() and ShownGeneral take ids from 1.
    heroId = actorId + 1;
    opener = listener;
    // The jewels have to be gathered before the grid is added, as its cells ask for them by index.
    initData();
    Sprite* window = addPickerWindow(this, "img_ui/actor_info/zhubao/text_9.png");
    addList(window, kPickerGrid, kPickerGridPlace);
    addPickerClose(window, kCloseSound, [this] { close(); });
    initRightShow(window);
    // Needs the labels and buttons of initRightShow(), since a change of selection runs
    // updateRightShow().
    select(0);
    // Also covers a player without a fitting jewel, where there is nothing to select.
    updateRightShow();
    return true;
}

void ShowJewelSeidLayer::initData() {
    jewelList = ownedJewels();
    // elementIndex counts from 0 and wuxing from 1, so element 2 keeps the jewels with wuxing 3.
    // Ids without goods data are dropped as well, and updateRightShow() relies on that when it
    // reads the name of the selected jewel without a test.
    std::erase_if(jewelList, [this](int goodsId) {
        const GoodsItem* jewel = vxData->m_mGoodsItem[goodsId];
        return !jewel || jewel->wuxing != elementIndex + 1;
    });
}

ListCell* ShowJewelSeidLayer::makeCell() { return createRef<ShowJewelCell>(this); }

void ShowJewelSeidLayer::close() {
    // A roll that is not kept exists only in this layer and goes with it, so the player has to
    // confirm.
    if (!pending.isPending) return removeFromParent();
    askQuestion(this, LL("xiangqiantishi3"), [this] { removeFromParent(); });
}

// --- the right side -------------------------------------------------------

void ShowJewelSeidLayer::initRightShow(Node* window) {
    const float top = window->getContentSize().height;
    Sprite* frame = addPicture(window, "img_ui/actor_info/zhubao/frame_1.png", {kRightMiddle, top - 185});
    const float frameTop = frame->getContentSize().height;
    oldAttribute.build(frame, "yuanshuxing", "zanwushuxing", frameTop - 17, frameTop - 66);
    newAttribute.build(frame, "xinshuxing", "jingqingqidai", frameTop - 156, frameTop - 206);

    jewelName = addLabel(window, "", {.color = kCream, .outline = kCreamOutline, .anchor = kAtBottomLeft},
                         {kRightLeft, top - 328});
    Sprite* ground = addPicture(window, "img_ui/actor_info/cont9.png", {kRightMiddle, top - 360});
    // Stretches the picture to a width of 276. The lower bound of 1 avoids a division by zero if
    // the picture has no width.
    ground->setScaleX(kCostGroundWidth / std::max(ground->getContentSize().width, 1.0f));
    addLabel(window, LL("xiangqianhuafei"),
             {.size = 16, .color = kCream, .outline = kCreamOutline, .anchor = kAtTopLeft}, {kRightLeft, top - 335});
    addPicture(window, "img_ui/title/icon_sliver.png", {kRightMiddle, top - 366}, kAtRight);
    price = addLabel(window, "", {.anchor = kAtLeft}, {kRightMiddle + 4, top - 366});
    addButtons(addPicture(window, "img_ui/bg/bg_line.png", {kRightMiddle, top - 391}));
}

void ShowJewelSeidLayer::addButtons(Node* separator) {
    const Vec2 middle(middleOf(separator).x, -35), gap(6, 0);
    // Makes a button's action: it puts the question with the given text and rolls only after the
    // player agrees. The first roll and a repeated one differ in nothing but that text.
    const auto asks = [this](const char* key) {
        return [this, key] { askQuestion(this, LL(key), [this] { sendRoll(); }); };
    };
    const ButtonLook inlay{
        .picture = kRedButton, .caption = LL("xiangqian"), .text = {.size = 20, .color = kButtonText}};
    // Shares its place with the pair below, which stands 6 to either side of the middle.
    // updateRightShow() shows either this button or the pair, depending on pending.isPending.
    inlayButton = addButton(separator, "strengMenuItem", inlay, middle, asks("xiangqiantishi1"));
    againButton =
        addButton(separator, "changeMenuItem",
                  sideButton("img_ui/event/_0022_button1.png", "zaicixiangqian", {131, 62, 11, 255}, kAtRight),
                  middle - gap, asks("xiangqiantishi2"));
    keepButton = addButton(separator, "unloadMenuItem",
                           sideButton("img_ui/event/_0021_button2.png", "baoliushuxing", {14, 85, 141, 255}, kAtLeft),
                           middle + gap, [this] { sendKeep(); });
}

void ShowJewelSeidLayer::Attribute::build(Node* frame, const char* caption, const char* none, float captionY, float y) {
    const float x = middleOf(frame).x;
    addLabel(frame, LL(caption), {.color = {180, 201, 249}, .outline = Color4B(32, 38, 59, 255)}, {x, captionY});
    // The text and the bar lie at the same height, and show() makes one of them visible. The bar
    // starts half its width, 90, left of the middle and so is centred like the text.
    info = addLabel(frame, LL(none), {.size = 16, .color = {129, 138, 163}}, {x, y});
    line.build(frame, {x - kBarWidth / 2, y}, 20);
}

void ShowJewelSeidLayer::Attribute::show(const JewelGain& gain) const {
    info->setVisible(gain.type == kNoAttribute);
    line.frame->setVisible(gain.type != kNoAttribute);
    line.show(gain);
}

void ShowJewelSeidLayer::updateRightShow() {
    oldAttribute.show(jewelGainOf(heroId, elementIndex, socketIndex));
    // Before the first roll goodsId is 0. If there is no jewel data for the id, the level counts
    // as 0.
    const JewelryItem* used = vxData->m_mJewelryItem[pending.goodsId];
    newAttribute.show({.type = getJewelType(pending.seid), .jewelLevel = used ? used->jewelry_lv : 0});
    // The amount is not known before the attribute is kept, so a question mark takes the number's
    // place. It has to follow show(), which fills the bar.
    newAttribute.line.amount->setString("?");

    const int goodsId = getSelectedJewelryGoodId();
    // Id 0 means that no jewel is selected; the name is then empty.
    jewelName->setString(goodsId != 0 ? vxData->m_mGoodsItem[goodsId]->name : "");
    price->setString(std::to_string(inlayPrice(goodsId)));
    inlayButton->setVisible(!pending.isPending);
    againButton->setVisible(pending.isPending);
    keepButton->setVisible(pending.isPending);
}

// --- the two requests -----------------------------------------------------

void ShowJewelSeidLayer::sendRoll() {
    const int selected = getSelectedJewelryGoodId();
    // The last roll may have used up the last jewel and left nothing to select. The id of that
    // roll's jewel is sent then.
    const int goodsId = selected != 0 ? selected : pending.goodsId;
    const NetForm form = NetForm::ofPlayer()
                             .add("id", elementIndex + 1)
                             .add("pos", socketIndex + 1)
                             .add("goodID", goodsId)
                             .add("hid", ShownGeneral{heroId}.targetHeroId());
    ITools::getInstance()->call("openHeroFiveElements", form, this,
                                [this, goodsId](const Json::Value& result) { takeRoll(result, goodsId); },
                                {.tag = "OPENHEROFIVEELEMENTS"});
}

void ShowJewelSeidLayer::takeRoll(const Json::Value& result, int goodsId) {
    // The right side is built before it is assigned, so the former seid can still serve as the
    // fallback.
    pending = {jsonInt(result, "seid", pending.seid), goodsId, true};
    history->onHttpGoodsAdd(result, true, false, false);
    // The jewel is taken off here, and the count does not go below 0.
    history->consumableCounts[goodsId] = std::max(history->getConsumeNum(goodsId) - 1, 0);
    // A jewel whose count has run out may leave the list, so the list is gathered anew before the
    // grid reloads. If the selected place is lost with it, the first one is selected.
    initData();
    reloadKeepingPlace();
    if (selectedIndex() == kNoItem) select(0);
    updateRightShow();
}

void ShowJewelSeidLayer::sendKeep() {
    const NetForm form = NetForm::ofPlayer()
                             .add("id", elementIndex + 1)
                             .add("pos", socketIndex + 1)
                             .add("seid", pending.seid)
                             .add("goodID", pending.goodsId)
                             .add("hid", ShownGeneral{heroId}.targetHeroId());
    ITools::getInstance()->call("addHeroFiveElements", form, this,
                                [this](const Json::Value& result) { takeKept(result); },
                                {.tag = "ADDHEROFIVEELEMENTS"});
}

void ShowJewelSeidLayer::takeKept(const Json::Value& result) {
    HistoryActor* general = actorOfHero(heroId);
    if (!general) return;
    JewelryPos kept;
    // The reply files the elements under their number as text, counted from 1: element 0 is under
    // "1".
    kept.loadJson(jsonMember(jsonMember(result, "heroFiveElements"), std::to_string(elementIndex + 1).c_str()));
    for (const auto& [line, seid] : kept.seids) {
        JewelryPos& socket = general->jewels[elementIndex];
        socket.goodID = pending.goodsId;
        // The old attribute's number goes before the new one is written. If the same seid was
        // rolled again, the other order would erase the new number.
        socket.numbers.erase(socket.seids[line]);
        socket.seids[line] = seid;
        socket.numbers[seid] = kept.numbers[seid];
        socket.stoneLvs[seid] = kept.stoneLvs[seid];
    }
    general->setHeroCE(jsonCount(result, "CE", general->getHeroCE()));
    // Read only after the loop above, so that the animation gets the kept attribute with its
    // amount.
    if (const JewelGain gain = jewelGainOf(heroId, elementIndex, socketIndex); gain.type != kNoAttribute)
        openScreen(AddJewelAnimature::create({{1, {{0, gain.type}, {1, gain.amount}}}}));
    // Ends the roll, which brings the inlay button back, but remembers the jewel for sendRoll().
    pending = {.goodsId = pending.goodsId};
    updateRightShow();
    // The general shown and his source get the same jewels and strength, so that the two do not
    // drift apart.
    for (HistoryActor* each : ShownGeneral{heroId}.withSource()) {
        each->jewels = general->jewels;
        each->setHeroCE(general->getHeroCE());
        each->UpdataGoodEffect(1);
    }
    if (EventDelegate* listener = opener) listener->updateState();
}
