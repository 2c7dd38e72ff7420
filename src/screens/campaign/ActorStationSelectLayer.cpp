/*
 * Lets the player pick generals for one map's garrison and sends the whole choice in one request.
 * The selection starts as a copy of the stored garrison, and taps change only that copy. The
 * stored one is replaced when the server's reply arrives; then the others are notified and the
 * layer fades out.
 */
#include "screens/campaign/ActorStationSelectLayer.h"

#include "model/IdLists.h"
#include "screens/campaign/Garrisons.h"
#include "screens/campaign/StageParts.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr ListLook kGrid{.view = {500, 290}, .cell = {68, 93}, .columns = 7};
constexpr int kFrontFrame = 6; // of the sheet of his walk

// One general of the grid.
class ActorStationElem : public ListCell, private VxNodeHelper {
public:
    using ListCell::init;
    bool init(const ActorStationSelectLayer* owner) {
        picker = owner;
        initCsbNodeAndAction("StationActorCell.csb");
        if (!csbRoot) return false;
        figure = uiAdd(part<Node>("imgNode"), Sprite::create(), {10, 10});
        return true;
    }

    void show(int index) override {
        const int heroId = picker->candidateAt(index), order = picker->orderOf(heroId);
        // The general is used without a check, so each candidate must be one that stationedGeneral
        // can find.
        HistoryActor* general = stationedGeneral(heroId);
        setName(Fmt("candidate%d", heroId));
        showUnitFrame(figure, general->getActorSImgPath("mov", -1, true), kFrontFrame);
        part<Text>("actorLevel")->setString(Fmt("%d%s", general->GetActorLv(), LL("ji")));
        // Hero ids count from 1 and this table from 0: hero 5 stands at 4.
        part<Text>("actorName")->setString(vxData->m_mDicHero[heroId - 1]->getActorName());
        part<Node>("selectBg")->setVisible(order > 0);
        part<Node>("selectImg")->setVisible(order > 0);
        part<Text>("Text_1")->setString(std::to_string(order));
    }

private:
    Node* helpedNode() override { return this; }
    void placeLayout(Node* root) override { root->setAnchorPoint(kAtBottomLeft); }
    template <class T>
    T* part(const char* name) {
        // The cast is unchecked, so the type asked for must match the node of that name in the
        // layout.
        return static_cast<T*>(findChildNode(name, csbRoot));
    }

    const ActorStationSelectLayer* picker = nullptr;
    Sprite* figure = nullptr;
};

} // namespace

bool ActorStationSelectLayer::init(const NetMapName* warMap) {
    if (!warMap || !ListLayer::init()) return false;
    map = warMap;
    addBlackBackground();
    initCsbNodeAndAction("StationActorSelectNode.csb");
    if (!csbRoot) return false;
    bg = csbRoot->getChildByName("bg");
    // The order matters: the controls need bg and the map, and the grid and the income read the
    // candidates and the selection that are filled in here.
    initElemData();
    initControl();
    initEleShow();
    return true;
}

void ActorStationSelectLayer::onEnter() {
    ListLayer::onEnter();
    runFadeInAction(this);
}

void ActorStationSelectLayer::initElemData() {
    candidates = garrisonCandidates(map->mapid);
    selection = history->playerInfo->stationActors[map->mapid];
    // Stored heroes whose general can't be found are dropped, because updateGainShow uses the
    // general of each one selected.
    std::erase_if(selection, [](int heroId) { return !stationedGeneral(heroId); });
}

void ActorStationSelectLayer::initControl() {
    addBtnEvent(bg->getChildByName<Widget>("btn_close"), [this] { runFadeOutAction(this, true); });
    addBtnEvent(bg->getChildByName<Widget>("btn_tip"), [] { openScreen(HelpLayer::createImg("war_zz_help", "")); });
    confirmButton = bg->getChildByName<Button>("btn_confirm");
    addBtnEvent(confirmButton, [this] { sendGarrison(selection); });
    // Confirm starts dimmed even when a stored garrison is shown, as nothing has been changed yet.
    // The first change hands its state to allowButton.
    confirmButton->setBright(false);
    auto* cancel = bg->getChildByName<Button>("btn_cancel");
    // Cancel sends an empty list, which asks for the garrison to be cleared. It depends on the
    // stored garrison and not on the picks made here.
    addBtnEvent(cancel, [this] { sendGarrison({}); });
    allowButton(cancel, !history->playerInfo->stationActors[map->mapid].empty());
}

void ActorStationSelectLayer::initEleShow() {
    addList(bg->getChildByName("actorLayout"), kGrid);
    updateGainShow();
}

ListCell* ActorStationSelectLayer::makeCell() { return createRef<ActorStationElem>(this); }

int ActorStationSelectLayer::orderOf(int heroId) const {
    // With 7, 3 and 9 picked in that order, hero 3 gives 2.
    const auto picked = std::ranges::find(selection, heroId);
    return picked == selection.end() ? 0 : static_cast<int>(picked - selection.begin()) + 1;
}

void ActorStationSelectLayer::selectStationActor(int index) {
    // One tap both adds and removes: if nothing was erased, the hero was not picked yet and is
    // added. When the map's limit is reached, the toast ends the call with the selection
    // unchanged.
    if (std::erase(selection, candidates[index]) == 0) {
        if (std::ssize(selection) >= map->hid_num) return toast(LL("zhuzhaguoduo"));
        selection.push_back(candidates[index]);
    }
    updateGainShow();
    allowButton(confirmButton, !selection.empty());
    // Those who were picked after one who leaves move up.
    for (int i = 0; i < itemCount(); ++i) refreshItem(i);
}

void ActorStationSelectLayer::updateGainShow() {
    int gain = 0;
    for (const int heroId : selection) gain += history->playerInfo->getGainByLv(stationedGeneral(heroId)->GetActorLv());
    bg->getChildByName<Text>("coinText")->setString(garrisonIncomeText(gain));
}

void ActorStationSelectLayer::sendGarrison(const std::vector<int>& heroIds) {
    // The list is complete and not a difference from the stored garrison.
    const NetForm form = NetForm::ofPlayer().add("mapID", map->mapid, kQuoted).add("heroID", idListText(heroIds));
    ITools::getInstance()->call("AddGarrison", form, this, [this](const Json::Value& result) { takeGarrison(result); });
}

void ActorStationSelectLayer::takeGarrison(const Json::Value& result) {
    const Json::Value& told = jsonMember(jsonMember(result, "mapGarrison"), std::to_string(map->mapid).c_str());
    // Without an array for this map the stored garrison stays as it was. Entries that are not
    // integers are skipped.
    if (told.isArray()) {
        std::vector<int>& garrison = history->playerInfo->stationActors[map->mapid];
        garrison.clear();
        for (const Json::Value& heroId : told)
            if (heroId.isInt()) garrison.push_back(heroId.asInt());
    }
    // Posted after the garrison is stored, so that listeners who read it find the new one.
    NotificationCenter::getInstance()->postNotification(kGarrisonChanged, this);
    runFadeOutAction(this, true);
}
