/*
 * Lets the player put a jewel into one socket of a general, in two steps. While choosing, the
 * layer shows the socket's present lines and the list of jewels; the first request uses up a jewel
 * and brings back a roll, which waits in pendingPos. While comparing, old and new lines stand side
 * by side, and the player either cancels or sends the second request, after which the roll is
 * written to the general and other screens are notified. switchStatusShow is the one place that
 * changes between the two.
 */
#include "screens/items/NewAddJewelryLayer.h"

#include "core/SpriteGray.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/Equipment.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/general_detail/ShownGeneral.h"
#include "screens/items/NewAddJewelryTableView.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

using Status = AddJewelryNodeStatus;

// Effect 1 only serves to build the icon. The real effect is set when the lines are shown, and
// icons without one are hidden.
SeidElemSprite* addEffectIcon(Node* place, float scale) {
    SeidElemSprite* icon = addCentred(place, SeidElemSprite::create(1, 0.8f, 0));
    icon->setScale(scale);
    return icon;
}

} // namespace

NewAddJewelryLayer* NewAddJewelryLayer::create(int generalId, int socketIndex) {
    return createRef<NewAddJewelryLayer>(generalId, socketIndex);
}

// The observer added in init captures this, so it must not outlive the layer.
NewAddJewelryLayer::~NewAddJewelryLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

// --- building -------------------------------------------------------------

bool NewAddJewelryLayer::init(int heroId, int socket) {
    if (!YxLayer::init()) return false;
    generalId = heroId;
    socketIndex = socket;
    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("NewAddJewelryNode.csb");
    // All that follows uses these nodes without a test, so a layout that lacks one has to end init
    // here.
    if (!findNodes()) return false;
    for (int line = 0; line < kJewelLines; ++line)
        if (!initLineCell(line)) return false;

    jewelTable = NewAddJewelryTableView::create();
    jewelTable->setName("jewelTable");
    jewelTable->setPosition(2, 2);
    listBg->addChild(jewelTable);
    initButtons();
    originRow.build(generalId);
    newRow.build(generalId);
    // The marks are added in the order of the row's places, as its icons are, so mark and icon
    // with the same index belong to the same line.
    for (Widget* place : newRow.list->getItems()) {
        place->addChild(changeAnimations.emplace_back(remindFigure.play()));
        changeAnimations.back()->setName("changed");
    }
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref* element) { onSelectJewelry(element); }, kJewelrySelectNotice);
    // This comes last because it reads the table's selection and fills the cells and icons made
    // above.
    switchStatusShow(Status::choosing);
    return true;
}

bool NewAddJewelryLayer::findNodes() {
    return assignUINode(closeButton, "btn_close") && assignUINode(listBg, "listBg") &&
           assignUINode(seidListView, "seidList") && assignUINode(addButton, "btn_add") &&
           assignUINode(cancelButton, "btn_cancel") && assignUINode(confirmButton, "btn_confirm") &&
           assignUINode(costText, "coinNum") && assignUINode(noSeidText, "text_no_seid") &&
           assignUINode(comparePanel, "newBg") && assignUINode(originRow.list, "originSeidList") &&
           assignUINode(originRow.words, "originWords") && assignUINode(newRow.list, "newSeidList") &&
           assignUINode(newRow.words, "newWords");
}

bool NewAddJewelryLayer::initLineCell(int line) {
    LineCell& shown = lineCells[line];
    shown.cell = findChildNode(Fmt("seidCell_%d", line), seidListView);
    shown.name = dynamic_cast<Text*>(findChildNode("seidName", shown.cell));
    shown.text = dynamic_cast<Text*>(findChildNode("seidText", shown.cell));
    Node* place = findChildNode("seidNode", shown.cell);
    if (!shown.name || !shown.text || !place) return false;
    shown.icon = addEffectIcon(place, 0.75f);
    return true;
}

void NewAddJewelryLayer::initButtons() {
    addBtnEvent(closeButton, [this] {
        // A roll that waits for an answer blocks closing; the player has to confirm or cancel
        // first.
        if (status == Status::comparing) return toast(LL("qxzblhzjx"));
        removeFromParent();
    });
    addBtnEvent(addButton, [this] { sendOpenRequest(); });
    // Sends nothing, and the general's socket stays as it was.
    addBtnEvent(cancelButton, [this] { switchStatusShow(Status::choosing); });
    addBtnEvent(confirmButton, [this] { sendAddRequest(); });
}

void NewAddJewelryLayer::IconRow::build(int heroId) {
    // Icon n stands in the row's place n, which show relies on when it pairs icons with lines.
    for (Widget* place : list->getItems()) icons.emplace_back(addEffectIcon(place, 0.7f))->setActorId(heroId);
}

// --- showing --------------------------------------------------------------

void NewAddJewelryLayer::switchStatusShow(AddJewelryNodeStatus wanted) {
    status = wanted;
    const bool compares = status == Status::comparing;
    // noSeidText is switched on here even for a socket that has lines. updateLinesShow corrects
    // that, so it has to run after this loop.
    for (Node* node : std::initializer_list<Node*>{seidListView, addButton, noSeidText}) node->setVisible(!compares);
    for (Node* node : std::initializer_list<Node*>{cancelButton, confirmButton, comparePanel})
        node->setVisible(compares);
    if (compares) return updateOriginNewShow();
    updateLinesShow();
    updateOpenBtnShow();
}

void NewAddJewelryLayer::updateLinesShow() {
    const JewelryPos socket = jewelSocketOf(generalId, socketIndex);
    for (int line = 0; line < kJewelLines; ++line) {
        const LineCell& shown = lineCells[line];
        const int seid = jewelLineAt(socket, line).seid;
        shown.cell->setVisible(seid != 0);
        if (seid == 0) continue;
        // The entry exists, because jewelLineAt answers 0 for an effect that the table lacks.
        const Seid& effect = *vxData->m_mSeid[seid];
        shown.name->setString(effect.sename);
        shown.text->setString(effect.getInfo(generalId, socketIndex));
        shown.icon->updateShowByImgId(effect.img);
    }
    noSeidText->setVisible(jewelLinesOf(socket).empty());
}

void NewAddJewelryLayer::updateOpenBtnShow() {
    const int goodsId = jewelTable->getSelectedJewelryGoodId();
    // Without a selection a hint takes the place of the price and the button is locked, so no
    // request goes out with a goods id of 0.
    costText->setString(goodsId != 0 ? std::to_string(inlayPrice(goodsId)) : LL("wxzzb"));
    setBtnTouchStatus(addButton, goodsId != 0);
    if (goodsId != 0) removeSpriteGrayAndChild(addButton, -1);
}

void NewAddJewelryLayer::IconRow::show(const std::vector<JewelLine>& lines) const {
    for (size_t index = 0; index < icons.size(); ++index) {
        const bool hasEffect = index < lines.size();
        // Icons beyond the last line are hidden and also stop taking touches. The row then shrinks
        // to those in use, so that two effects out of three places still stand in the middle.
        icons[index]->setVisible(hasEffect);
        icons[index]->enableTouch(hasEffect);
        if (!hasEffect) continue;
        icons[index]->updateShowById(lines[index].seid, 0, false);
        icons[index]->setParameter(lines[index].value);
    }
    fitIconRow(list, static_cast<int>(lines.size()));
    std::string text;
    for (const JewelLine& line : lines)
        text += (text.empty() ? "" : "\n") + vxData->m_mSeid[line.seid]->getInfoReplacePara(line.value);
    words->setString(text);
}

void NewAddJewelryLayer::updateOriginNewShow() {
    const std::vector<JewelLine> present = jewelLinesOf(jewelSocketOf(generalId, socketIndex));
    const std::vector<JewelLine> rolled = jewelLinesOf(pendingPos);
    originRow.show(present);
    newRow.show(rolled);
    // Lines are compared by their position, in effect and in value. If the socket has A with 5 and
    // the roll brings A with 5 and B with 3, only the second is marked; the same effect at another
    // position counts as changed.
    for (size_t index = 0; index < changeAnimations.size(); ++index)
        changeAnimations[index]->setVisible(index < rolled.size() &&
                                            (index >= present.size() || present[index] != rolled[index]));
}

void NewAddJewelryLayer::onSelectJewelry(Ref* element) {
    const auto* cell = dynamic_cast<ListCell*>(element);
    if (!cell) return;
    // A tap on the selected jewel takes the selection back. The price and the button depend on the
    // selection, so they are refreshed after it.
    jewelTable->select(cell->getIndex() == jewelTable->selectedIndex() ? ListLayer::kNoItem : cell->getIndex());
    updateOpenBtnShow();
}

// --- the two requests -----------------------------------------------------

void NewAddJewelryLayer::sendOpenRequest() {
    // Sockets count from 0 here but from 1 in the request: socketIndex 0 is sent as id 1.
    const NetForm form = NetForm::ofPlayer()
                             .add("id", socketIndex + 1)
                             .add("goodID", jewelTable->getSelectedJewelryGoodId())
                             .add("hid", ShownGeneral{generalId}.targetHeroId());
    ITools::getInstance()->call("openHeroFiveElements", form, this,
                                [this](const Json::Value& result) { takeRoll(result); }, {.tag = "openJewelry"});
}

void NewAddJewelryLayer::takeRoll(const Json::Value& result) {
    // The order matters. The counts left are written after the general handling of the reply, so
    // that they have the last word, and before the table is reset, so that it works from the new
    // stock. pendingPos must be loaded before the switch to comparing, which draws it.
    history->onHttpGoodsAdd(result, true, false, false);
    // Unlike in other replies, these counts are what is left.
    for (const Json::Value& left : jsonMember(result, "consume"))
        history->consumableCounts[jsonInt(left, "goodID")] = jsonCount(left, "count");
    pendingPos.loadJson(jsonMember(result, "seid"));
    jewelTable->resetTable();
    switchStatusShow(Status::comparing);
}

void NewAddJewelryLayer::sendAddRequest() {
    // The roll itself is not sent; the form names only the socket and the general.
    const NetForm form =
        NetForm::ofPlayer().add("id", socketIndex + 1).add("hid", ShownGeneral{generalId}.targetHeroId());
    ITools::getInstance()->call("addHeroFiveElements", form, this, [this](const Json::Value&) { keepRoll(); },
                                {.tag = "addJewelry"});
}

void NewAddJewelryLayer::keepRoll() {
    // The roll is copied into each record that withSource yields, and the effects of each are
    // worked out again once its socket has changed.
    for (HistoryActor* general : ShownGeneral{generalId}.withSource()) {
        general->jewels[socketIndex] = pendingPos;
        general->UpdataGoodEffect(1);
    }
    // Cleared only after the loop has copied it. The switch then reads the socket anew, and the
    // notices go out last, when the records already hold the new jewel.
    pendingPos = {};
    switchStatusShow(Status::choosing);
    NotificationCenter::getInstance()->postNotification(kJewelryUpdateNotice, this);
    NotificationCenter::getInstance()->postNotification("ACTORLAYER_ACTOR_UPDATE", this);
}
