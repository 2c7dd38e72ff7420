#include "screens/city_war/CityInfo.h"

#include "model/CityHoldings.h"
#include "screens/city_war/QuicklyPrepareAndFight.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kStrongpoints = 10, kMostTeams = 5, kMostWithdrawals = 3;
constexpr int kQuestionWidth = 400;
constexpr Size kRow{440, 45};
constexpr int kRowsInSight = 5;
constexpr Color3B kWhite{255, 254, 254}, kCaption{136, 146, 173}, kRowText{240, 240, 240}, kPower{255, 255, 166};

bool isOwnName(const std::string& nickname) { return nickname == history->playerInfo->getName(); }

bool hasFormedTeam(const Json::Value& teams) {
    const Json::Value& list = jsonMember(teams, "cityNounArr");
    return list.isArray() && std::ranges::any_of(list, [](const Json::Value& team) {
               const Json::Value& heroes = jsonMember(team, "nounHeroArr");
               return heroes.isArray() && !heroes.empty();
           });
}

class CityInfoElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(const CityInfo* screen) {
        owner = screen;
        topLine = addPicture(this, cityWarPicture("line_1"), {0, kRow.height}, kAtTopLeft);
        addPicture(this, cityWarPicture("line_1"), {}, kAtTopLeft);
        meSp = addPicture(this, cityWarPicture("frame_3_2"), {0, -1}, kAtBottomLeft);
        friendSp = addPicture(this, cityWarPicture("frame_3"), {0, -1}, kAtBottomLeft);
        fightSp = addPicture(this, cityWarPicture("frame_3_1"), {0, -1}, kAtBottomLeft);
        fightSp->setName("fightSp");
        group = addLabel(this, "", {.color = kRowText, .anchor = kAtBottom}, {92, 12});
        name = addLabel(this, "", {.color = kRowText, .anchor = kAtBottom}, {250, 12});
        power = addLabel(this, "", {.color = kPower, .anchor = kAtBottom}, {384, 12});
        return true;
    }

    void show(int index) override {
        topLine->setVisible(index == 0);
        const OccupyInfo* holder = owner->getCityInfoByIdx(index);
        for (Label* label : {group, name, power}) label->setVisible(holder);
        const bool isOwn = holder && isOwnName(holder->nickname);
        meSp->setVisible(isOwn);
        friendSp->setVisible(holder && holder->isFriend && !isOwn);
        if (!holder) return;
        group->setString(holder->guildName);
        name->setString(holder->nickname);
        power->setString(std::to_string(holder->CE));
    }
    void showSelected(bool on) override { fightSp->setVisible(on); }
    bool takesTap(const Touch*) const override { return owner->getCityInfoByIdx(getIndex()); }

private:
    const CityInfo* owner = nullptr;
    Sprite* topLine = nullptr;
    Sprite* meSp = nullptr;
    Sprite* friendSp = nullptr;
    Sprite* fightSp = nullptr;
    Label* group = nullptr;
    Label* name = nullptr;
    Label* power = nullptr;
};

} // namespace

void OccupyInfo::load(const Json::Value& record) {
    guildName = jsonText(record, "guildName");
    nickname = jsonText(record, "nickname");
    CE = jsonInt(record, "CE");
    isFriend = jsonInt(record, "isFriend") == 1;
}

bool CityInfo::init(const CityData& shown, const Json::Value& result, EventDelegate* map) {
    if (!ListLayer::init()) return false;
    city = shown;
    delegate = map;
    LoadJsonData(result);
    initShow();
    initLeftShow();
    initRightShow();
    selectionChanged();
    return true;
}

void CityInfo::LoadJsonData(const Json::Value& result) {
    const Json::Value& info = jsonMember(result, "info");
    if (!info.isObject()) return;
    for (const std::string& number : info.getMemberNames()) {
        const int index = std::atoi(number.c_str()) - 1;
        if (index < 0 || index >= kStrongpoints) continue;
        strongpointJson[index] = info[number];
        occupyInfos[index].load(info[number]);
        if (isOwnName(occupyInfos[index].nickname)) ownIdx = index;
    }
}

const OccupyInfo* CityInfo::getCityInfoByIdx(int index) const {
    const auto found = occupyInfos.find(index);
    return found == occupyInfos.end() ? nullptr : &found->second;
}

// --- building ---------------------------------------------------------------

void CityInfo::initShow() {
    addChild(LayerColor::create({0, 0, 0, 155}));
    panel = addPicture(this, cityWarPicture("pannel_2"), uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, cityWarPicture("text_3"), {width / 2, height - 14}, kAtTop);
    addPicture(panel, cityWarPicture("frame_6"), {width - 1, height - 50}, kAtTopRight);
    rightFrame = addPicture(panel, cityWarPicture("frame_7"), {width - 1, 2}, kAtBottomRight);
    TextLook heading{.color = {164, 202, 250}, .anchor = kAtTop, .spacing = 6};
    addLabel(panel, LL("guild"), heading, {274, height - 60});
    addLabel(panel, LL("zhanli"), heading, {566, height - 60});
    heading.spacing = 0;
    addLabel(panel, LL("junzhuming"), heading, {432, height - 60});
    leftFrame = addPicture(panel, cityWarPicture("frame_5"), {0, 2}, kAtBottomLeft);
    addPicture(panel, cityWarPicture("frame_8"), middleOf(panel));
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kSilent},
              {width - 10, height - 10}, [this] { removeFromParent(); });
}

void CityInfo::initLeftShow() {
    const auto [width, height] = leftFrame->getContentSize();
    Sprite* terrain = addPicture(leftFrame, cityWarPicture(Fmt("frame_terrain%d", city.terrainType)),
                                 {width / 2, height - 14}, kAtTop);
    addPicture(terrain, cityWarPicture("frame_terrain0"), middleOf(terrain));
    addPicture(terrain, cityWarPicture(Fmt("icon_city%d", city.sizeClass)), middleOf(terrain));
    addPicture(leftFrame, cityWarPicture(Fmt("text_city%d", city.id)), {width / 2, height - 107}, kAtTop);
    const struct {
        const char* caption;
        std::string value;
    } rows[] = {
        {"chengchiguimo", city.scale}, {"zhanchangdixing", city.terrain}, {"dengjiyaoqiu", std::to_string(city.level)}};
    float top = height - 137;
    for (const auto& [caption, value] : rows) {
        Sprite* row = addPicture(leftFrame, cityWarPicture("frame_4"), {width / 2, top}, kAtTop);
        const float middle = middleOf(row).y;
        addLabel(row, Fmt("%s:", LL(caption)), {.size = 16, .color = kCaption, .anchor = kAtLeft}, {4, middle});
        addLabel(row, value, {.size = 16, .color = kWhite, .anchor = kAtLeft}, {90, middle});
        top -= 35;
    }
    addReward(leftFrame);
}

void CityInfo::addReward(Node* frame) {
    const float height = frame->getContentSize().height;
    addLabel(frame, Fmt("%s:", LL("zhanlingfuli")), {.size = 16, .color = {214, 193, 145}, .anchor = kAtTopLeft},
             {16, height - 243});
    const TextLook look{.size = 16, .color = kWhite, .anchor = kAtTopRight};
    const Label* minute = addLabel(frame, Fmt("/%s", LL("fenzhong")), look, {132, height - 269});
    const Sprite* coin =
        addPicture(frame, cityWarPicture("icon_guogong2"),
                   minute->getPosition() + Vec2(-(minute->getContentSize().width + 6), 3), kAtTopRight);
    addLabel(frame, std::to_string(city.outputGold), look,
             coin->getPosition() - Vec2(coin->getContentSize().width + 6, 2));
}

void CityInfo::initRightShow() {
    addList(rightFrame, {.view = {kRow.width, kRow.height * kRowsInSight}, .cell = kRow, .selects = true}, {0, 54});
    const ButtonLook look{.picture = cityWarPicture("btn_3"),
                          .caption = LL("tiaozhan"),
                          .text = {.color = {255, 254, 249}, .spacing = 10},
                          .captionShift = {5, 0}};
    actionButton = addButton(rightFrame, "action", look, middleOf(rightFrame), [this] { act(); });
    stationedSign = addPicture(rightFrame, cityWarPicture("sign_3"), middleOf(rightFrame));
    stationedSign->setVisible(false);
    if (!occupyInfos.empty()) select(occupyInfos.begin()->first);
    if (ownIdx >= kRowsInSight) setScrolled(kRow.height * static_cast<float>(ownIdx - kRowsInSight + 1));
}

ListCell* CityInfo::makeCell() { return createRef<CityInfoElemCell>(this); }

// --- the selected strongpoint -------------------------------------------------

void CityInfo::selectionChanged() {
    if (!stationedSign) return;
    if (const OccupyInfo* holder = getCityInfoByIdx(selectedIndex()))
        mode = isOwnName(holder->nickname) ? Mode::withdraw : Mode::challenge;
    UpdateShow();
}

// He challenges only where he holds nothing yet.
void CityInfo::UpdateShow() {
    if (mode == Mode::none) return;
    const bool isOwn = mode == Mode::withdraw;
    actionButton->setCaption(LL(isOwn ? "chefang" : "tiaozhan"));
    actionButton->setVisible(isOwn || ownIdx == kNoItem);
    stationedSign->setVisible(!actionButton->isVisible());
}

void CityInfo::act() {
    if (mode == Mode::challenge) challenge();
    if (mode == Mode::withdraw) askToWithdraw();
}

// --- challenging its holder ---------------------------------------------------

void CityInfo::challenge() {
    if (history->fightTime >= 1) return toast(LL("lengquezhong"));
    if (history->myCityNum >= kMostTeams) return toast(LL("chengzhanpaiqianduiwu"));
    if (history->playerInfo->getIsCityBattleTime() == 0) return toast(LL("chengzhanweikai"));
    ITools::getInstance()->call(
        "getPlayerCityNoun", NetForm::ofPlayer(), this,
        [this, strongpoint = selectedIndex()](const Json::Value& teams) { takeTeams(teams, strongpoint); });
}

void CityInfo::takeTeams(const Json::Value& teams, int strongpoint) {
    if (hasFormedTeam(teams)) {
        auto* choice = QuicklyPrepareAndFight::create(teams, QuicklyPrepareAndFight::kAttack);
        choice->addFightInfo(strongpointJson[strongpoint], city.id, strongpoint + 1);
        choice->setEventDelegate(delegate);
        choice->setParentEventDelegate(this);
        return openScreen(choice);
    }
    askQuestion(this, LL("chengzhanwuduiwu"), [this, teams] {
        openScreen(QuicklyPrepareAndFight::create(teams, QuicklyPrepareAndFight::kPreparation));
        removeFromParent();
    })->setTitleSize(kQuestionWidth);
}

// --- withdrawing --------------------------------------------------------------

void CityInfo::askToWithdraw() {
    if (history->leaveCityNum >= kMostWithdrawals) return toast(LL("chengzhanchefang"));
    askQuestion(this, LL("chefangpoplayer"), [this] { withdraw(); })->setTitleSize(kQuestionWidth);
}

void CityInfo::withdraw() {
    ITools::getInstance()->call(
        "leaveCity", NetForm::ofPlayer().add("cityID", city.id).add("strongpoint", selectedIndex() + 1), this,
        [this](const Json::Value& result) { takeWithdrawal(result); }, {.tag = "LEAVECITY"});
}

void CityInfo::takeWithdrawal(const Json::Value& result) {
    if (!result.isNull()) {
        history->usedHero = jsonIds(jsonMember(result, "usedHero"));
        history->leaveCityNum = jsonInt(result, "leaveCityNum", history->leaveCityNum);
        bookCityHoldings(result, delegate);
    }
    removeFromParent();
}
