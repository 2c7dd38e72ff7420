/*
 * Shows five rows of teams in one of two modes, which decide what the buttons of a row do.
 * initData() turns the JSON into teams, initBaseShow() builds the rows once, and updateShow()
 * fills them, also after the roster has handed back changed JSON through childCallBack(). For an
 * attack, addFightInfo() has to name the target before a team is sent. fight() then sends the
 * request and covers the screen with the result layer, and takeFight() books the outcome and
 * closes this dialog.
 */
#include "screens/city_war/QuicklyPrepareAndFight.h"

#include "model/AthleticsDataManager.h"
#include "model/CityHoldings.h"
#include "screens/city_war/CityBattleResultLayer.h"
#include "screens/city_war/CityData.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/RosterTeam.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kWon = 1;
constexpr int kMiddleFrame = 2;
constexpr float kFirstRowDrop = 60, kRowStep = 72;
constexpr float kFirstFaceX = 112, kFaceStep = 58, kWordsX = 448, kPowerWidth = 84;
constexpr Color3B kWhite{255, 254, 254}, kFaint{136, 146, 173};

// Short captions are spaced out.
void setCaption(PictureButton* button, const char* key, bool isSpaced) {
    button->setCaption(LL(key));
    button->getCaption()->setLetterSpacing(isSpaced ? 6 : 0);
}

} // namespace

quickPrepareData quickPrepareData::of(const Json::Value& team) {
    quickPrepareData read;
    read.heroes = jsonIds(jsonMember(team, "nounHeroArr"));
    read.CE = jsonInt(team, "CE");
    read.formation = jsonInt(team, "formation");
    // The level comes from the player's own table and not from the team's JSON; a formation that
    // is not in the table leaves it at 0.
    const std::map<int, int>& levels = AthleticsDataManager::getInstance()->formationLevels;
    if (const auto level = levels.find(read.formation); level != levels.end()) read.formationLv = level->second;
    read.isOwn = jsonInt(team, "isOwn") != 0;
    return read;
}

bool QuicklyPrepareAndFight::init(const Json::Value& teamData, int wantedMode) {
    if (!YxLayer::init()) return false;
    setName(kName);
    data = teamData;
    // Set before initBaseShow(), which picks the title by it. A value other than kAttack counts as
    // preparation.
    mode = wantedMode == kAttack ? kAttack : kPreparation;
    initData();
    initBaseShow();
    updateShow();
    return true;
}

void QuicklyPrepareAndFight::initData() {
    const Json::Value& list = jsonMember(data, "cityNounArr");
    // Without a list the teams and the history stay as they were.
    if (!list.isArray()) return;
    history->cityHeroTeam.clear();
    teams.clear();
    for (int index = 0; index < static_cast<int>(list.size()); ++index) {
        quickPrepareData& team = teams[index] = quickPrepareData::of(list[index]);
        // Teams count from 0 here but from 1 in the history, so a hero of the first team is noted
        // with 1. A hero listed in two teams is noted with the later one.
        for (const auto& [slot, heroId] : team.heroes) history->cityHeroTeam[heroId] = index + 1;
    }
}

bool QuicklyPrepareAndFight::isFormed(int team) const {
    const auto found = teams.find(team);
    return found != teams.end() && !found->second.heroes.empty();
}

void QuicklyPrepareAndFight::addFightInfo(const Json::Value& strongpointJson, int city, int number) {
    cityID = city;
    strongpoint = number;
    // A null target leaves the name as it was, empty on a new dialog, and that is what fight()
    // sends.
    if (!strongpointJson.isNull()) targetName = jsonText(strongpointJson, "nickname");
}

// --- building ---------------------------------------------------------------

void QuicklyPrepareAndFight::initBaseShow() {
    addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* panel = addPicture(this, cityWarPicture("pannel_4"), uiScreenCentre());
    const Size size = panel->getContentSize();
    addPicture(panel, cityWarPicture(mode == kAttack ? "text_10" : "text_8"), {size.width / 2, size.height - 14},
               kAtTop)
        ->setName("TitleSp");
    addButton(panel, "close", {.picture = "img_ui/sign/btn1.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {size.width - 5, size.height - 5}, [this] { removeFromParent(); });
    for (int team = 0; team < kTeams; ++team) addRow(panel, team);
}

void QuicklyPrepareAndFight::addRow(Node* panel, int team) {
    const Size size = panel->getContentSize();
    // Row 0 hangs 60 below the panel's top, and row 4 hangs 60 + 4 * 72 = 348 below it.
    Sprite* frame = addPicture(panel, cityWarPicture("frame_13"),
                               {size.width / 2, size.height - kFirstRowDrop - kRowStep * team}, kAtTop);
    const float height = frame->getContentSize().height;
    addPicture(frame, cityWarPicture(Fmt("text_9_%d", team + 1)), {8, height / 2}, kAtLeft);

    Row& row = rows[team];
    row.oneSign = uiAdd(frame, Node::create(), {}, kAtBottomLeft);
    row.oneSign->setName(Fmt("oneSign%d", team));
    for (int slot = 0; slot < kPlaces; ++slot) {
        row.faces[slot] = SmallFaceSprite::create(1, kMiddleFrame, false);
        row.faces[slot]->setName(Fmt("face%d_%d", slot, team));
        // The left edges of the faces run from 112 to 112 + 4 * 58 = 344.
        uiAdd(row.oneSign, row.faces[slot], {kFirstFaceX + kFaceStep * slot, height / 2}, kAtLeft);
    }
    row.formation =
        addLabel(row.oneSign, "", {.size = 16, .color = kWhite, .anchor = kAtTopLeft}, {kWordsX, height - 12});
    row.ceSp = addPicture(row.oneSign, cityWarPicture("frame_12"), {415, 8}, kAtBottomLeft);
    row.ceLabel = uiAdd(row.ceSp, Label::createWithBMFont(getRespath("img_ui/num/num_zhanlibig.fnt", 0, 1), "0"),
                        {72, middleOf(row.ceSp).y + 4}, kAtTopLeft);
    row.noTeam = addLabel(row.oneSign, LL("weibiancheng"), {.size = 16, .color = kFaint, .anchor = kAtLeft},
                          {kWordsX, height / 2});
    addButtons(row, team);
    // Hangs on the frame and not on oneSign, because it shows just when oneSign is hidden.
    row.otherSign = addPicture(frame, cityWarPicture("sign_2"), {148, height / 2}, kAtLeft);
    row.otherSign->setName(Fmt("otherSign%d", team));
}

void QuicklyPrepareAndFight::addButtons(Row& row, int team) {
    // oneSign is a bare node, so the place is measured on the frame that holds it.
    const Size frame = row.oneSign->getParent()->getContentSize();
    const Vec2 place(frame.width - 20, frame.height / 2);
    ButtonLook look{.picture = cityWarPicture("btn_4_1"),
                    .caption = LL("xiugai"),
                    .text = {.size = 16, .color = kWhite},
                    .anchor = kAtRight};
    // Blue and yellow share one place, and updateShow() leaves one of them visible. The mode is
    // read at the tap.
    row.blue = addButton(row.oneSign, Fmt("buttonBlue%d", team), look, place,
                         [this, team] { mode == kAttack ? fight(team) : edit(team, true); });
    look.picture = cityWarPicture("btn_4_2");
    row.yellow = addButton(row.oneSign, Fmt("buttonYellow%d", team), look, place,
                           [this, team] { mode == kAttack ? toast(LL("teamzhushouing")) : edit(team, false); });
}

// --- the teams ----------------------------------------------------------------

void QuicklyPrepareAndFight::updateShow() {
    for (int team = 0; team < kTeams; ++team) {
        const Row& row = rows[team];
        const bool isTeam = isFormed(team);
        // The rows are reused and showTeam() just turns faces on, so those of the team before must
        // go first.
        for (SmallFaceSprite* face : row.faces) face->setFaceVisible(false);
        row.noTeam->setVisible(!isTeam);
        row.formation->setVisible(isTeam);
        row.ceSp->setVisible(isTeam);
        row.oneSign->setVisible(isTeam || mode == kPreparation);
        row.otherSign->setVisible(!isTeam && mode == kAttack);
        const bool isStationed = isTeam && teams.at(team).isOwn;
        // Blue acts on a formed team: it fights or edits. Yellow stands for an unformed team in
        // preparation, and for a stationed one in an attack, where it answers with a toast.
        const bool isBlue = isTeam && !(isStationed && mode == kAttack);
        row.blue->setVisible(isBlue);
        row.yellow->setVisible(!isBlue);
        const char* blueCaption = mode == kAttack ? "fight" : isStationed ? "yizhushou" : "xiugai";
        setCaption(row.blue, blueCaption, mode == kAttack || !isStationed);
        setCaption(row.yellow, mode == kAttack ? "yizhushou" : "bianji", mode == kPreparation);
        if (isTeam) showTeam(row, teams.at(team));
    }
}

void QuicklyPrepareAndFight::showTeam(const Row& row, const quickPrepareData& team) {
    const NetPvpFormation* formation = vxData->m_mPvpFormation[team.formation];
    row.formation->setString(formation ? Fmt("%s+%d", formation->name, team.formationLv) : "");
    row.ceLabel->setString(std::to_string(team.CE));
    // Back to full size first, or the scale from an earlier long number would stay on a short one.
    row.ceLabel->setScale(1);
    shrinkToWidth(row.ceLabel, kPowerWidth);
    for (const auto& [slot, heroId] : team.heroes) {
        // An id below 1 is an empty place, and a slot from 5 up has no face in the row.
        if (slot >= kPlaces || heroId < 1) continue;
        row.faces[slot]->updateShowByid(heroId);
        row.faces[slot]->setFaceVisible(true);
    }
}

// isFilled: the roster begins with the team as it is.
void QuicklyPrepareAndFight::edit(int team, bool isFilled) {
    // A team that holds a strongpoint may not be changed, so the roster does not open for it.
    if (const auto found = teams.find(team); found != teams.end() && found->second.isOwn)
        return toast(LL("teamzhushouing1"));
    history->cityEditTeam = team + 1;
    ActorListLayer* roster = ActorListLayer::create(kCityTeamRoster, true, 0);
    roster->setEventDelegate(this);
    roster->addCityBattleQuicklyPrepare(team, isFilled, isFilled ? data : Json::Value());
    openScreen(roster);
}

void QuicklyPrepareAndFight::childCallBack(Json::Value saved) {
    data = std::move(saved);
    initData();
    updateShow();
}

// --- the attack -----------------------------------------------------------------

void QuicklyPrepareAndFight::fight(int index) {
    // at() finds the team, because the blue button that leads here shows just for formed ones.
    const quickPrepareData& team = teams.at(index);
    history->setCurWarStringId("");
    const NetForm form = NetForm::ofPlayer()
                             .add("cityID", cityID)
                             .add("strongpoint", strongpoint)
                             .add("heroArr", teamArray(team.heroes), kRawJson)
                             .add("fightFormation", team.formation)
                             .add("name", targetName);
    // The heroes are copied into the callback, since the teams may be rebuilt before the answer
    // comes.
    ITools::getInstance()->call("startCityWar", form, this,
                                [this, heroes = team.heroes](const Json::Value& result) { takeFight(heroes, result); },
                                {.tag = "START_CITY_WAR", .onFailure = [] {
                                     Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(
                                         "CityBattleResultLayer_removeLayer");
                                 }});
    CityBattleResultLayer* waiting = CityBattleResultLayer::create();
    // takeFight() reaches the layer through this weak reference, so a layer that has closed in the
    // meantime is simply passed over.
    resultLayer = waiting;
    openScreen(waiting);
}

void QuicklyPrepareAndFight::takeFight(const std::map<int, int>& team, const Json::Value& result) {
    const int status = jsonInt(result, "status");
    // An answer without a time keeps the one known.
    history->fightTime = jsonInt(result, "fightTime", history->fightTime);
    if (status == kWon) {
        stationTeam(team);
        bookCityHoldings(result, eventDelegate);
    }
    if (Node* waiting = resultLayer.get()) static_cast<CityBattleResultLayer*>(waiting)->playResult(status);
    if (EventDelegate* city = parentEventDelegate) city->updateParentShow();
    // Comes last, because the dialog may be destroyed here and its members must not be used
    // afterwards.
    removeFromParent();
}
