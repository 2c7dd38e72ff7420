/*
 * Builds the screen on which teams are sent to the stages of one map, called back and collected,
 * and keeps it in step with the server. A tap changes the selection, a choice or a ticket mark in
 * stages, and showStatus draws rows, buttons and the right side from that. The send methods make
 * the calls; their replies replace the records in stages before showReply redraws and tells the
 * opener. curWarId, set in selectionChanged, is the stage the right side works on, while the
 * one-key buttons work on the stages of the shown map.
 */
#include "screens/dispatch/HangUpMachineLayer.h"

#include "model/IdLists.h"
#include "model/PassInfoTool.h"
#include "net/GetNetDateTool.h"
#include "screens/campaign/StageParts.h"
#include "screens/dispatch/HangUpMachineRuleLayer.h"
#include "screens/dispatch/HangUpMachineTableViewCell.h"
#include "screens/dispatch/HangUpStateList.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/RosterMode.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/goods/TakeGoodsLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr TextLook kText{.size = 16, .color = {254, 254, 254}, .anchor = kAtTopLeft};

ButtonLook wordButton(const char* picture, const char* captionKey, const Vec2& anchor) {
    return {.picture = picture,
            .caption = LL(captionKey),
            .text = {.size = 18, .color = {254, 254, 254}},
            .anchor = anchor};
}

} // namespace

// The records are loaded before the parts that show them, and updateShow comes after all parts,
// since showStatus writes to the buttons, faces and ticket box made there.
bool HangUpMachineLayer::init(EventDelegate* opener, int stateId, const Json::Value& data) {
    if (!ListLayer::init()) return false;
    parentDelegate = opener;
    stages.loadRecords(data, "data");
    initBaseShow();
    initChoiceInfoShow();
    initInfoShow();
    bgPanel->addChild(HangUpStateList::create(this, stateId));
    updateShow(stateId);
    // On a new day the data is asked for with the map the screen was opened with, even if another
    // was tapped since.
    reopenOnNewDay(this,
                   [this, stateId] { GetNetDateTool::getInstance()->sendHangUpRequest(parentDelegate, stateId); });
    return true;
}

// --- the parts --------------------------------------------------------------------------

void HangUpMachineLayer::initBaseShow() {
    // The dark layer goes in first and so lies under the panel. bgPanel must be there before the
    // other init methods, which add their parts to it.
    addChild(LayerColor::create({0, 0, 0, 150}));
    bgPanel = addPicture(this, "img_ui/event/paiqian/pannel_1.png", uiScreenCentre());
    const auto [width, height] = bgPanel->getContentSize();
    addPicture(bgPanel, "img_ui/event/paiqian/text_1.png", {width / 2, height - 14}, kAtTop);
    addButton(bgPanel, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {width - 10, height - 8}, [this] { removeFromParent(); });
    // Anchored at its top left and placed at y -8, the button hangs below the panel's lower edge.
    addButton(bgPanel, "collectAll", wordButton("img_ui/city_battle/btn_2.png", "yijianlingqu", kAtTopLeft), {8, -8},
              [this] { collectAll(); });
}

void HangUpMachineLayer::initChoiceInfoShow() {
    // The view is 322 high and a row 96, so three rows and part of a fourth can be seen at a time.
    addList(bgPanel, {.view = {322, 322}, .cell = {320, 96}}, {158, 51});
    oneKeyButton =
        addButton(bgPanel, "oneKey", wordButton("img_ui/city_battle/btn_1.png", "yijianpaiqian", kAtBottomLeft),
                  {267, 8}, [this] { startOrStopAll(); });
}

void HangUpMachineLayer::initInfoShow() {
    // Positions are counted down from the panel's top, since y grows upwards from its lower edge.
    const float height = bgPanel->getContentSize().height;
    addLabel(bgPanel, LL("paiqianwujiang"), kText, {500, height - 70});
    addFaces();
    addLabel(bgPanel, LL("paiqiantiaaojian"), kText, {500, height - 168});
    TextLook condition = kText;
    condition.color = {112, 172, 25};
    addLabel(bgPanel, LL("paiqiantiaaojian1"), condition, {502, height - 196});
    ticketBox = CheckBox::create(getRespath("img_ui/event/paiqian/icon_1_1.png", 0, 0),
                                 getRespath("img_ui/event/paiqian/icon_1_2.png", 0, 0));
    uiAdd(bgPanel, ticketBox, {507, height - 330}, kAtTopLeft)->setName("checkBox");
    // The mark is kept for each stage in stages, not in the box, which updateInfoShow sets anew
    // for the selected stage. One row is enough to redraw, as the ticket only alters that row's
    // sign for the share.
    ticketBox->addEventListener([this](Ref*, CheckBox::EventType) {
        stages.setTicket(curWarId, ticketBox->isSelected());
        refreshItem(selectedIndex());
    });
    ticketLabel = addLabel(bgPanel, "", kText, {535, height - 329});
    addButton(bgPanel, "rules", {.picture = "img_ui/event/paiqian/icon_2.png", .anchor = kAtTopLeft},
              {680, height - 62}, [] { openScreen(HangUpMachineRuleLayer::create()); });
    fightButton =
        addButton(bgPanel, "toFightMenu", wordButton("img_ui/event/paiqian/btn_1.png", "kaishipaiqian", kAtTopLeft),
                  {527, height - 376}, [this] { startOrStop(); });
}

// Lays the places out from left to right with gaps of 8: faces 60 wide would stand at 501, 569 and
// 637. Each place opens the roster for the whole team, so it does not matter which one is tapped.
void HangUpMachineLayer::addFaces() {
    const float top = bgPanel->getContentSize().height - 97;
    for (int i = 0; i < std::ssize(faces); ++i) {
        faces[i] = SmallFaceSprite::create(1, 2, true);
        const Size size = faces[i]->getContentSize();
        PictureButton* place =
            addButton(bgPanel, Fmt("face%d", i), {.size = size, .anchor = kAtTopLeft, .sound = kSilent},
                      {501 + (size.width + 8) * static_cast<float>(i), top}, [this] { openRoster(); });
        addCentred(place, faces[i]);
    }
}

// --- what they show -----------------------------------------------------------------------

ListCell* HangUpMachineLayer::makeCell() { return createRef<HangUpMachineTableViewCell>(this); }

// Choices not sent yet are dropped along with the old map. warIds is filled before the list is
// reloaded, because itemCount and itemId read it.
void HangUpMachineLayer::updateShow(int stateId) {
    warIds.clear();
    for (const auto& [warId, _] : vxData->m_mMapWarIds[stateId]) warIds.push_back(warId);
    stages.dropAllChoices();
    reloadFromStart();
    select(0);
    showStatus();
}

// Goes through all rows and not just the selected one, because a choice can take generals from
// another stage's team, and that row's time changes with it.
void HangUpMachineLayer::showStatus() {
    for (int row = 0; row < itemCount(); ++row) refreshItem(row);
    updateCityMenuShow();
    updateInfoShow();
}

// One running stage on this map is enough to turn the button into a recall. startOrStopAll makes
// the same test, so the two have to be changed together.
void HangUpMachineLayer::updateCityMenuShow() {
    const bool runs = !stagesWith(HangUpStages::kRunning).empty();
    oneKeyButton->setCaption(LL(runs ? "yijianchehui" : "yijianpaiqian"));
}

void HangUpMachineLayer::updateInfoShow() {
    const HangUpStages::Team team = stages.getTeam(curWarId);
    // Places beyond the team's size are hidden: a team of two fills faces 0 and 1 and hides 2.
    for (int i = 0; i < std::ssize(faces); ++i) {
        const bool isTaken = i < std::ssize(team);
        faces[i]->setFaceVisible(isTaken);
        if (isTaken) faces[i]->updateShowByid(team[i]);
    }
    ticketBox->setSelected(stages.usesTicket(curWarId));
    ticketBox->setEnabled(stages.getStatus(curWarId) == HangUpStages::kFree);
    ticketLabel->setString(LF("shiyongtaofaquan", history->getConsumeNum(kSweepTicket)));
    const bool isRunning = stages.getStatus(curWarId) == HangUpStages::kRunning;
    fightButton->setCaption(LL(isRunning ? "tingzzhipaiqian" : "kaishipaiqian"));
    // A running team can be called back; otherwise the stage must be open and somebody chosen. A
    // finished stage still shows its team, yet mayStart is false for it and the button stays off.
    fightButton->setEnabled(isRunning || (stages.mayStart(curWarId) && !team.empty()));
}

void HangUpMachineLayer::selectionChanged() {
    if (selectedIndex() == kNoItem) return;
    // exchange makes the new stage current and gives back the old one, whose unsent team is
    // dropped: going from 301 to 302 sets curWarId to 302 and drops the choice for 301. Teams
    // already sent are in the records and stay.
    stages.dropChoice(std::exchange(curWarId, warIds[selectedIndex()]));
    showStatus();
}

// Looks only at the shown map, in the order of its rows.
std::vector<int> HangUpMachineLayer::stagesWith(HangUpStages::Status status) const {
    std::vector<int> found;
    std::ranges::copy_if(warIds, std::back_inserter(found),
                         [&](int warId) { return stages.getStatus(warId) == status; });
    return found;
}

// --- what the player does -------------------------------------------------------------------

void HangUpMachineLayer::itemTapped(int row) {
    // select comes first, so that curWarId is the tapped stage when its status is read. A finished
    // one is collected by the same tap.
    select(row);
    if (stages.getStatus(curWarId) == HangUpStages::kFinished) sendSettlement({curWarId});
}

void HangUpMachineLayer::openRoster() {
    if (!stages.mayStart(curWarId)) return;
    std::map<int, int> team;
    // The size before the insertion is the next place, so a team of 5 and 7 becomes 0 to 5 and 1
    // to 7.
    for (const int heroId : stages.getTeam(curWarId)) team[static_cast<int>(team.size())] = heroId;
    ActorListLayer* roster = ActorListLayer::create(kHangUpRoster, true, 0);
    roster->setEventDelegate(this);
    roster->addHangUpActorListData(team);
    openScreen(roster);
}

void HangUpMachineLayer::updateRTDate(std::map<int, int> picks) {
    HangUpStages::Team team;
    // Places without a general are left out and the rest close up: 0 to 5, 1 to 0 and 2 to 7 give
    // the team 5, 7. If nobody is left, the empty team turns the start button off.
    for (const auto& [_, heroId] : picks)
        if (heroId > 0) team.push_back(heroId);
    stages.choose(curWarId, team);
    showStatus();
}

void HangUpMachineLayer::startOrStop() {
    if (stages.getStatus(curWarId) == HangUpStages::kRunning)
        askToWithdraw("tingzzhipaiqiantishi", {curWarId});
    else
        sendStart({curWarId});
}

void HangUpMachineLayer::collectAll() {
    const std::vector<int> finished = stagesWith(HangUpStages::kFinished);
    if (finished.empty()) return toast(LL("bukeyijianlingqu"));
    sendSettlement(finished);
}

void HangUpMachineLayer::startOrStopAll() {
    // Running stages go first: as long as there is one, the button recalls and no team is formed.
    if (const std::vector<int> running = stagesWith(HangUpStages::kRunning); !running.empty())
        return askToWithdraw("yijianchehuitishi", running);
    std::vector<int> open;
    std::ranges::copy_if(warIds, std::back_inserter(open), [this](int warId) { return stages.mayStart(warId); });
    // Clears all earlier choices and fills eight stages at most, as long as free generals last.
    // Stages left without a team are taken out next: of ten open stages with five free generals,
    // five remain.
    stages.getActorListData(open);
    std::erase_if(open, [this](int warId) { return stages.getTeam(warId).empty(); });
    if (open.empty()) return toast(LL("bukeyijianpaiqian"));
    // Drawn before the dialog opens, so that rows and faces already show the new teams while the
    // player decides.
    showStatus();
    offerDispatch(open);
}

void HangUpMachineLayer::askToWithdraw(const char* question, const std::vector<int>& chosen) {
    // chosen is copied, as the answer comes after this call has ended.
    askQuestion(this, LL(question), [this, chosen] { sendWithdrawal(chosen); });
}

// Both buttons send the teams out, the right one with tickets.
void HangUpMachineLayer::offerDispatch(const std::vector<int>& chosen) {
    DJPopLayer* dialog = DJPopLayer::create(static_cast<int>(chosen.size()));
    const auto sends = [this, dialog, chosen](bool withTickets) {
        return [=, this](Ref*) {
            // The handler belongs to the dialog it removes. Without this reference the dialog
            // could be freed in removeFromParent, and the handler's copy of chosen with it, before
            // sendStart has used it.
            const RefPtr<Node> keep(dialog);
            PlayEffect(kClickSound);
            // Overwrites the marks of all chosen stages, with false as well, before sendStart
            // counts them.
            for (const int warId : chosen) stages.setTicket(warId, withTickets);
            dialog->removeFromParent();
            showStatus();
            sendStart(chosen);
        };
    };
    dialog->setCancelCallBack(sends(false));
    dialog->setConfirmCallBack(sends(true));
    dialog->closeItem->setVisible(true);
    addChild(dialog);
}

// --- the calls ------------------------------------------------------------------------------

void HangUpMachineLayer::sendStart(const std::vector<int>& chosen) {
    // Counts just the stages where a ticket is marked and of use for the team's best grade. With
    // two such stages and one ticket owned nothing is sent, and the choices stay.
    const int tickets = stages.getSweepBook(chosen);
    if (tickets > history->getConsumeNum(kSweepTicket)) return toast(LL("xingbingquanbuzu"));
    // The form only says whether tickets are used at all; their number serves for the check above.
    const NetForm form = NetForm::ofPlayer()
                             .add("sweepBook", tickets > 0 ? 1 : 0)
                             .add("data", stages.getWarIdsWithActor(chosen), kRawJson);
    ITools::getInstance()->call("startUnonlineHoldon", form, this, [this](const Json::Value& result) {
        // Ticket count and records are brought up to date before showReply, which draws from both.
        history->consumableCounts[kSweepTicket] = jsonCount(result, "sweepBook", history->getConsumeNum(kSweepTicket));
        stages.loadRecords(result, "data");
        showReply();
    });
}

void HangUpMachineLayer::sendWithdrawal(const std::vector<int>& chosen) {
    ITools::getInstance()->call("cancelUnonlineHoldon", NetForm::ofPlayer().add("warIDs", idListText(chosen), kRawJson),
                                this, [this](const Json::Value& result) {
                                    // The records come under another name here than in the reply
                                    // to a start.
                                    stages.loadRecords(result, "unonlineHoldOn");
                                    showReply();
                                });
}

void HangUpMachineLayer::sendSettlement(const std::vector<int>& chosen) {
    ITools::getInstance()->call("settleUnonlineHoldon", NetForm::ofPlayer().add("warIDs", idListText(chosen), kRawJson),
                                this, [this, chosen](const Json::Value& result) {
                                    const std::map<int, int> goods = bookStageRewards(result, className());
                                    if (!goods.empty()) openScreen(TakeGoodsLayer::create(this, goods, false));
                                    stages.loadRecords(result, "unonlineHoldOn", true);
                                    // Has to follow loadRecords, which leaves out settled stages
                                    // that may run again. Those are kFree by now and are passed
                                    // over; the ones still kSettled get one added to their day's
                                    // data.
                                    for (const int warId : chosen)
                                        if (stages.getStatus(warId) == HangUpStages::kSettled)
                                            PassInfoTool::getInstance()->addDayWarData(warId, 1);
                                    showReply();
                                });
}

void HangUpMachineLayer::showReply() {
    showStatus();
    // Tested because the opener is held weakly and may be gone when the reply comes.
    if (parentDelegate) parentDelegate->updateState();
}
