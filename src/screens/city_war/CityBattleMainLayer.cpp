#include "screens/city_war/CityBattleMainLayer.h"

#include "core/SpriteGray.h"
#include "data/ChessData.h"
#include "model/AthleticsDataManager.h"
#include "net/GetNetDateTool.h"
#include "net/NetData.h"
#include "net/NetPromptTool.h"
#include "screens/city_war/CityInfo.h"
#include "screens/city_war/CityWarRuleLayer.h"
#include "screens/city_war/QuicklyPrepareAndFight.h"
#include "screens/shops/AllShopLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr const char* kFlagFile = "ui_effect/ani_qizi/ani_qizi.ExportJson";
constexpr const char* kMoneyEvent = "CityBattleMainLayer_updateMoneyShow";
constexpr const char* kReopenEvent = "CityBattleMainLayer_OpenCityInfo";
constexpr const char* kTitleEvent = "CityBattleMainLayer_updateTitle";
constexpr const char* kClockTimer = "showTime";

enum Effect { kFlag = 1, kFire };
constexpr const char* kTextGround = "img_ui/bg/text_ground.png";

constexpr int kMostTeams = 5;
constexpr int kTenThousand = 10000;
constexpr int kClockMinutes = 30; // the last ones are counted down
constexpr float kCoinSpeed = 650;

constexpr Color3B kPlain{242, 242, 242}, kClockText{240, 240, 240};
const Color4B kDark(17, 17, 17, 255);

// From that amount on in ten thousands.
std::string amountText(int amount, int from) {
    return amount >= from ? Fmt("%d%s", amount / kTenThousand, LL("cnwan")) : std::to_string(amount);
}
std::string outputAmount(int amount) { return amountText(amount, kTenThousand); }
std::string moneyText(int amount) { return amountText(amount, kTenThousand + 1); }

int cityOutput(int kind) {
    constexpr int kCoins = 0;
    return history->cityOutput[kind][kCoins];
}

GetNetDateTool* requests() { return GetNetDateTool::getInstance(); }

} // namespace

CityBattleMainLayer::CityBattleMainLayer() {
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    for (const char* name : {kMoneyEvent, kReopenEvent, kTitleEvent})
        eventListeners.emplace_back(
            dispatcher->addCustomListener(name, [this](EventCustom* event) { onEvent(event); }));
    NetPromptTool::getInstance()->setStockElem(this);
    ArmatureDataManager::getInstance()->addArmatureFileInfo(getRespath(kFlagFile, 0, 1));
}

CityBattleMainLayer::~CityBattleMainLayer() {
    for (const auto& listener : eventListeners)
        Director::getInstance()->getEventDispatcher()->removeListener(listener.get());
    NetPromptTool::getInstance()->removeStockElem(this);
    ArmatureDataManager::getInstance()->removeArmatureFileInfo(getRespath(kFlagFile, 0, 1));
    if (ChessApplication* application = ChessApplication::getInstance()) application->removeUnusedTextures();
}

bool CityBattleMainLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    schedule(&CityBattleMainLayer::updateCd, 1);
    history->leaveCityNum = jsonInt(result, "leaveCityNum");
    history->fightTime = jsonInt(result, "fightTime");
    history->myCityNum = jsonInt(result, "myCityNum");
    if (const Json::Value& isRecord = jsonMember(result, "isRecord"); isRecord.isBool())
        history->isRecord = isRecord.asBool();
    addBlurBackground();
    GetEndTime();
    schedule(
        kClockTimer,
        [this](float) {
            GetEndTime();
            updateTime();
        },
        1);
    LoadJsonData(result);
    initCityData();
    initBaseShow();
    addTopAnimature();
    updateCd(0);
    onNewDay(this, [this] {
        history->leaveCityNum = 0;
        showClockAtEnd();
    });
    return true;
}

void CityBattleMainLayer::LoadJsonData(const Json::Value& result) {
    // The coins' total has what the cities have brought until now.
    history->countryCoin = jsonCount(result, "countryCoin", history->countryCoin);
    if (!jsonMember(result, "outputGold").isNull()) {
        history->cityOutput[0][0] = jsonCount(result, "outputGold");
        outputText = outputAmount(cityOutput(0));
    }
    if (!jsonMember(result, "getGold").isNull()) {
        history->cityOutput[1][0] = jsonCount(result, "getGold");
        collectedText = outputAmount(cityOutput(1));
    }
    heldCities = jsonIdSet(jsonMember(result, "myCity"));
    AthleticsDataManager::getInstance()->loadFormationLv(result);
    history->usedHero = jsonIds(jsonMember(result, "usedHero"));
}

void CityBattleMainLayer::onEnter() {
    YxLayer::onEnter();
    history->addMoneyShow(this);
}

void CityBattleMainLayer::onExit() {
    YxLayer::onExit();
    history->removeMonyShow(this);
}

void CityBattleMainLayer::initCityData() {
    for (const auto& [index, design] : vxData->m_mCityBattle) cities[index] = CityData(*design);
}

bool CityBattleMainLayer::isHeld(const CityData& city) const {
    const auto found = heldCities.find(city.id);
    return found != heldCities.end() && found->second != 0;
}

// --- building ---------------------------------------------------------------

void CityBattleMainLayer::initBaseShow() {
    background = addPicture(this, cityWarPicture("bg"), uiScreenCentre());
    const Size size = background->getContentSize();
    for (const auto& [index, city] : cities) addCity(index);
    addMoneyRow();
    addPicture(background, kTextGround, {455, size.height - 30})->setScaleX(0.6f);
    cityBattleTitle =
        addLabel(background, "", {.size = 20, .color = {238, 193, 84}, .outline = kDark, .anchor = kAtTopLeft},
                 {398, size.height - 18});
    cityBattleTitle->enableShadow({49, 32, 16, 255}, {2, -2});
    cityBattleTitle->setName("cityBattleTitle");
    showTeamsOut();
    addOutputPanel();
    addFunctionButtons();
    addButton(background, "back", {.picture = cityWarPicture("btn_back"), .anchor = kAtTopLeft}, {10, size.height - 6},
              [this] { removeFromParent(); });
    addClock();
    coinLayer = uiAdd(background, Node::create(), {}, kAtBottomLeft);
    coinLayer->setName("node");
}

float CityBattleMainLayer::getAniSize(int sizeClass, int kind) {
    static constexpr float kScales[][3] = {{0.55f, 0.5f, 0.45f}, {1, 0.75f, 0.5f}};
    const bool isKnown = sizeClass >= 1 && sizeClass <= 3 && (kind == kFlag || kind == kFire);
    return isKnown ? kScales[kind - 1][sizeClass - 1] : 0;
}

void CityBattleMainLayer::addCity(int index) {
    const CityData& city = cities.at(index);
    CityNodes& nodes = cityNodes[index];
    const Vec2 place = nodes.buttonPosition = {static_cast<float>(city.coordinateX),
                                               background->getContentSize().height - city.coordinateY};
    const Node* button =
        addButton(background, Fmt("city%d", city.id), {.picture = cityWarPicture(Fmt("icon_city%d", city.sizeClass))},
                  place, [this, index] {
                      selectedCity = index;
                      requestCity();
                  });
    const Vec2 half = middleOf(button);
    nodes.cityMask = addPicture(background, cityWarPicture(Fmt("icon_city%dmask", city.sizeClass)), place);
    nodes.namePosition = place + Vec2(0, half.y + 2);
    nodes.cityName = addPicture(background, cityWarPicture(Fmt("text_city%d", city.id)), nodes.namePosition, kAtBottom);
    nodes.ani = uiAdd(background, Armature::create("ani_qizi"), place + Vec2(half.x + 2, -5), kAtBottom);
    nodes.ani->getAnimation()->playWithIndex(0);
    nodes.ani->setScale(getAniSize(city.sizeClass, kFlag));
    nodes.particle =
        uiAdd(background, ParticleSystem::create(getRespath("img_ui/particle/huoyanlizi.plist", 0, 1)), place);
    nodes.particle->setScale(getAniSize(city.sizeClass, kFire));
    showHeld(nodes, isHeld(city));
}

void CityBattleMainLayer::showHeld(const CityNodes& city, bool isHeld) {
    city.cityMask->setVisible(!isHeld);
    city.ani->setVisible(isHeld);
    city.particle->setVisible(isHeld);
    isHeld ? removeSpriteGray(city.cityName) : addSpriteGray(city.cityName);
}

void CityBattleMainLayer::addMoneyRow() {
    const Size size = background->getContentSize();
    Sprite* row = addPicture(background, cityWarPicture("frame_1"), {size.width - 20, size.height - 14}, kAtTopRight);
    const TextLook look{.size = 14, .color = kPlain, .outline = kDark};
    silverLabel = addLabel(row, "", look, {67, 14});
    goldLabel = addLabel(row, "", look, {205, 14});
    jadeLabel = addLabel(row, "", look, {345, 14});
    showBalances();
    addButton(row, "buyGold", {.picture = cityWarPicture("btn_add")}, {252, 15},
              [this] { requests()->sendShoppingMallRequest(1, this); });
}

void CityBattleMainLayer::addOutputPanel() {
    const Size size = background->getContentSize();
    Sprite* panel = addPicture(background, cityWarPicture("frame_2"), {size.width - 18, size.height - 94}, kAtTopRight);
    const float height = panel->getContentSize().height;
    coinTarget = panel->getPosition() - middleOf(panel);
    battleTimeTxt =
        addLabel(panel, Fmt("%s:", LL("lengqueshijian")),
                 {.size = 16, .color = {238, 227, 133}, .outline = Color4B(20, 23, 30, 255), .anchor = kAtTopLeft},
                 {40, height + 20});
    timeBattle = addLabel(battleTimeTxt, "00:00",
                          {.size = 16, .color = {11, 233, 21}, .outline = kDark, .anchor = kAtBottomLeft},
                          {battleTimeTxt->getContentSize().width + 6, 0});
    const TextLook look{.size = 12, .color = kPlain, .outline = kDark, .anchor = kAtTopRight};
    outputLabel = addLabel(panel, Fmt("%s/%s", outputText, LL("fenzhong")), look, {146, height - 11});
    collectedLabel = addLabel(panel, collectedText, look, {136, height - 42});
    battleTimeTxt->setName("battleTimeTxt");
    timeBattle->setName("timeBattle");
    outputLabel->setName("output_G");
    collectedLabel->setName("get_G");
}

void CityBattleMainLayer::addFunctionButtons() {
    const float width = background->getContentSize().width;
    const struct {
        const char *name, *picture;
        float x;
        std::function<void()> open;
    } buttons[] = {
        {"records", "img_ui/jingjichang/btn_5.png", 20, [] { requests()->sendBattleRecordsRequest(); }},
        {"rules", "img_ui/jingjichang/btn_4.png", 111, [] { openScreen(CityWarRuleLayer::create()); }},
        {"ranks", "img_ui/city_battle/icon_rank.png", 204, [] { requests()->sendDataWithGametoken("getCityRank"); }},
        {"shop", "img_ui/city_battle/icon_shop.png", 297, [] { openScreen(AllShopLayer::create(kCityShop)); }},
        {"teams", "img_ui/city_battle/icon_chuzhan.png", 390, [] { requests()->sendCityBattlePrepareRequest(); }},
    };
    for (const auto& button : buttons)
        addButton(background, button.name, {.picture = button.picture, .anchor = kAtBottomRight}, {width - button.x, 5},
                  button.open);
}

void CityBattleMainLayer::addClock() {
    const Size size = background->getContentSize();
    clockSp = addPicture(background, cityWarPicture("icon_clock"), {size.width / 2, size.height - 42}, kAtTop);
    clockSp->setName("clockSp");
    addPicture(clockSp, kTextGround, middleOf(clockSp))->setLocalZOrder(-1);
    const Size clock = clockSp->getContentSize();
    addLabel(clockSp, LL("shengyushijian"), {.size = 20, .color = kClockText, .outline = kDark, .anchor = kAtRight},
             {-8, clock.height / 2});
    clockTime = addLabel(clockSp, "", {.size = 20, .color = kClockText, .outline = kDark, .anchor = kAtLeft},
                         {clock.width + 8, clock.height / 2});
    clockTime->setName("clockTime");
    showClockAtEnd();
}

// It has no room for hours: a war that has just begun needs no clock.
void CityBattleMainLayer::showClockAtEnd() {
    GetEndTime();
    clockSp->setVisible(hours <= 0 && minutes <= kClockMinutes);
    updateTime();
}

// The city below has loaded their files.
void CityBattleMainLayer::addTopAnimature() {
    const Size size = background->getContentSize();
    const struct {
        const char* name;
        Vec2 place;
        bool isCloud;
    } figures[] = {{"bird", {0, size.height - 100}, false},
                   {"bird_1", {size.width, size.height / 2 + 20}, false},
                   {"cloud_1", {size.width / 2 - 350, size.height - 100}, true},
                   {"cloud_2", {size.width / 2 - 300, size.height - 200}, true},
                   {"cloud_3", {size.width / 2 - 350, size.height - 300}, true}};
    // Wider screens show nothing of the sky beside the map.
    Layout* sky = uiAdd(background, Layout::create(), {}, kAtBottomLeft);
    sky->setContentSize(size);
    sky->setClippingEnabled(true);
    for (const auto& [name, place, isCloud] : figures) {
        Armature* figure = uiAdd(sky, Armature::create(name), place);
        if (isCloud) figure->setScale(1.5f);
        if (place.x == size.width) figure->setScaleX(-1);
        figure->getAnimation()->setMovementEventCallFunc([](Armature* played, MovementEventType type, const auto&) {
            if (type == MovementEventType::COMPLETE) played->removeFromParent();
        });
        figure->getAnimation()->playWithIndex(0);
        if (isCloud) figure->getAnimation()->setSpeedScale(0.4f);
    }
}

// --- time -------------------------------------------------------------------

void CityBattleMainLayer::GetEndTime() {
    const int left = history->playerInfo->getIsCityBattleTime();
    hours = left / 3600 % 24;
    minutes = left / 60 % 60;
    seconds = left % 60;
}

void CityBattleMainLayer::updateTime() {
    if (clockSp->isVisible()) clockTime->setString(Fmt("%d%s%d%s", minutes, LL("fen"), seconds, LL("miao")));
}

void CityBattleMainLayer::updateCd(float) {
    const int left = history->fightTime = std::max(history->fightTime - 1, 0);
    battleTimeTxt->setVisible(left > 0);
    timeBattle->setString(Fmt("%02d:%02d", left / 60, left % 60));
}

// --- what happens -----------------------------------------------------------

void CityBattleMainLayer::requestCity() {
    const auto found = cities.find(selectedCity);
    if (found == cities.end()) return;
    const auto open = [this, city = &found->second](const Json::Value& result) {
        if (result.isNull()) return;
        CityInfo* info = CityInfo::create(*city, result, this);
        info->setName(CityInfo::kName);
        openScreen(info);
    };
    ITools::getInstance()->call("getCityDetails", NetForm::ofPlayer().add("cityID", found->second.id), this, open,
                                {.tag = "SHOWCITYDATA"});
}

void CityBattleMainLayer::onEvent(EventCustom* event) {
    const std::string& name = event->getEventName();
    if (name == kMoneyEvent) {
        if (history->myCityNum < std::ssize(heldCities)) refresh();
        return updateMoneyShow();
    }
    if (name == kTitleEvent) {
        history->myCityNum = static_cast<const NetData*>(event->getUserData())->observerLimit;
        return showTeamsOut();
    }
    // An attack was refused: what the player saw of the city holds no more.
    for (const char* screen : {QuicklyPrepareAndFight::kName, CityInfo::kName})
        if (Layer* open = ChessApplication::getInstance()->getFounctionLayerByName(screen)) open->removeFromParent();
    requestCity();
}

// Somebody has taken a strongpoint from him while he looks at the map.
void CityBattleMainLayer::refresh() {
    const auto take = [this](const Json::Value& result) {
        LoadJsonData(result);
        updateRTDate(heldCities);
    };
    ITools::getInstance()->call("getMyCityInfo", NetForm::ofPlayer(), this, take, {.waits = false});
}

void CityBattleMainLayer::showTeamsOut() {
    cityBattleTitle->setString(LF("yijingpaiqianduiwu", history->myCityNum, kMostTeams));
}

void CityBattleMainLayer::showBalances() {
    silverLabel->setString(moneyText(history->getMoney()));
    goldLabel->setString(moneyText(history->getGold()));
    jadeLabel->setString(moneyText(history->getJadeSeal()));
}

void CityBattleMainLayer::showOutput() {
    if (history->cityOutput.empty()) return;
    outputLabel->setString(Fmt("%s/%s", outputAmount(cityOutput(0)), LL("fenzhong")));
    collectedLabel->setString(outputAmount(cityOutput(1)));
}

void CityBattleMainLayer::updateMoneyShow() {
    showOutput();
    for (const auto& [index, city] : cities)
        if (isHeld(city)) showFlyMoney(index);
}

void CityBattleMainLayer::showFlyMoney(int index) {
    const CityNodes& city = cityNodes.at(index);
    Sprite* coin = addPicture(coinLayer, cityWarPicture("icon_guogong2"), city.buttonPosition, kAtBottom);
    coin->setOpacity(0);
    coin->setScale(0.5f);
    const float flight = city.namePosition.distance(coinTarget) / kCoinSpeed;
    coin->runAction(Sequence::create(
        Spawn::create(MoveTo::create(0.2f, city.namePosition), FadeIn::create(0.2f)), DelayTime::create(0.2f),
        Spawn::create(MoveTo::create(flight, coinTarget), ScaleBy::create(flight, 0.5f),
                      Sequence::create(DelayTime::create(flight / 2), FadeOut::create(flight / 2))),
        RemoveSelf::create()));
}

void CityBattleMainLayer::updateRTDate(std::map<int, int> held) {
    heldCities = std::move(held);
    showOutput();
    coinLayer->removeAllChildren();
    for (const auto& [index, city] : cities) showHeld(cityNodes.at(index), isHeld(city));
}
