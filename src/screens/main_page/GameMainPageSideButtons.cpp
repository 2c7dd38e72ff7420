// The five lines of buttons at the sides of the city, with their countdowns and red points.
#include "screens/main_page/GameMainPage.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/NewPlayerPopGiftData.h"
#include "model/PassInfoTool.h"
#include "model/PayActivityDataModel.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/main_page/CityParts.h"
#include "screens/paid_events/PopGiftLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/HmMenu.h"

namespace {

constexpr float kPadding = 15;
constexpr int kFirstStage = 101;
constexpr int kPopGiftTag = 1314;

PlayerInfo* player() { return history->playerInfo; }

// Null for a function without a row.
const OpenLevelListData* levelsOf(int function) {
    const bool isListed = vxData->m_mOpenLevelIndex.count(function) != 0;
    return isListed ? vxData->m_mOpenLevelList[vxData->m_mOpenLevelIndex[function]] : nullptr;
}

bool isShownByLevel(int function) {
    const OpenLevelListData* levels = levelsOf(function);
    return !levels || history->getMasterLv() >= levels->showLevel;
}

bool isLimitedLoopOffered() {
    const OpenLevelListData* levels = levelsOf(CityFunction::monthEvent);
    return player()->getisLimitedLoopOpen() && (!levels || history->getMasterLv() >= levels->openlevel);
}

template <PayActivityType Type>
NewPlayerPopGiftData* newPlayerGift() {
    return dynamic_cast<NewPlayerPopGiftData*>(PayActivityDataModel::getInstance()->getAcSpDataByType(Type));
}

template <PayActivityType Type>
bool isGiftLoaded() {
    return newPlayerGift<Type>() != nullptr;
}

template <PayActivityType Type>
bool isGiftOnSale() {
    const NewPlayerPopGiftData* gift = newPlayerGift<Type>();
    return gift && !gift->isSold() && gift->endTime > ServerTool::getInstance()->getServerTime();
}

// --- countdowns -------------------------------------------------------------

int secondsUntil(int64_t time) {
    return static_cast<int>(std::clamp<int64_t>(time - ServerTool::getInstance()->getServerTime(), 0, INT32_MAX));
}

template <int64_t (PlayerInfo::*End)() const>
std::optional<int> until() {
    return secondsUntil((player()->*End)());
}

template <PayActivityType Type>
std::optional<int> untilGiftEnds() {
    const NewPlayerPopGiftData* gift = newPlayerGift<Type>();
    return gift ? std::optional(secondsUntil(gift->endTime)) : std::nullopt;
}

struct ButtonClock {
    const char* name = nullptr;             // of its timer
    const char* background = nullptr;       // where others show and hide it
    std::optional<int> (*left)() = nullptr; // in seconds; none: nothing to show
    bool hidesAtEnd = false;                // until there is another end
    std::string (*text)(int seconds) = clockText;
    void (*askNext)() = nullptr; // at the end: sends for the next one, whose reply shows the clock again
};

void tick(const ButtonClock& countdown, Sprite* clock, Label* text) {
    const std::optional<int> left = countdown.left();
    if (!left) return;
    text->setString(countdown.text(*left));
    if (countdown.hidesAtEnd) clock->setVisible(*left > 0);
    if (!countdown.askNext || *left > 0 || !clock->isVisible()) return;
    clock->setVisible(false);
    countdown.askNext();
}

// --- the buttons ------------------------------------------------------------

enum class Shown { BY_LEVEL, WHILE_WANTED, ALWAYS };

struct SideButton {
    int function;
    const char* name;
    const char* picture;
    std::string (PlayerInfo::*event)() const = nullptr; // names the picture
    const char* redPoint = nullptr;
    bool isNew = false;            // its red point shows from the start
    bool (*isOffered)() = nullptr; // when the page opens, a day begins or the level rises; else there is no such button
    bool (*isWanted)() = nullptr;  // beside the level
    Shown shown = Shown::BY_LEVEL;
    ButtonClock countdown = {};
};

using P = PlayerInfo;

const SideButton kSideButtons[] = {
    {.function = CityFunction::welfare, .name = "20", .picture = "main/menu_sign", .redPoint = "signRedPoint"},
    {.function = CityFunction::mall, .name = "21", .picture = "main/menu_shop", .redPoint = "shopRedPoint"},
    {.function = CityFunction::dayShop, .name = "22", .picture = "main/menu_pharmacy", .redPoint = "pharmacyRedPoint"},
    {.function = CityFunction::activities,
     .name = "activeMenu",
     .picture = "main/menu_activity3",
     .redPoint = "actRedPoint"},
    {.function = CityFunction::vipShop,
     .name = "vipMenu",
     .picture = "vipshop/menu_vipshop",
     .redPoint = "vipShopRedPoint",
     .isWanted = GameMainPage::isVipShopOpen},
    {.function = CityFunction::crystalHunt, .name = "crystalMenu", .picture = "main/menu_shuijingduobao"},
    {.function = CityFunction::crossServerWar,
     .name = "dayItem",
     .picture = "main/duiyi",
     .redPoint = "duiyiRedPoint",
     .isWanted = [] { return player()->getisHighOpen(); },
     .countdown = {.name = "duiyiTime",
                   .background = "duiyiTimeSp",
                   .left = until<&P::getDuiyiTime>,
                   .askNext = [] { GetNetDateTool::getInstance()->sendUpdatePVPGameMainRequest(); }}},
    {.function = CityFunction::sevenDays,
     .name = "sevenDaysMenu",
     .picture = "main/menu_sevenday",
     .redPoint = "sevendayRedPoint",
     .isNew = true,
     .isOffered = [] { return player()->getSevenDaysActivityOpen() != 1; },
     .shown = Shown::ALWAYS,
     .countdown = {"time", nullptr, until<&P::getSevenDaysActivityTime>, false, daysText}},
    {.function = CityFunction::firstGifts,
     .name = "firstrecode",
     .picture = "main/first",
     .redPoint = "firstRechargeRedPoint",
     .isOffered = [] { return player()->getrechargeSwitch() != 0 && GameMainPage::hasFirstGift(); },
     .shown = Shown::ALWAYS},
    {.function = CityFunction::unparalleledShop,
     .name = "upshopMenu",
     .picture = "main/unparalleledShop",
     .isWanted = [] { return PassInfoTool::getInstance()->isFirstPass(kFirstStage); }},
    {.function = CityFunction::armsChallenge,
     .name = "armsChallengeMenu",
     .picture = "main/menu_armsChallenge",
     .isOffered = [] { return player()->getisArmsOpen(); },
     .countdown = {"armsTime", "armsTimeSp", until<&P::getArmsChallengeTime>}},
    {.function = CityFunction::monthEvent,
     .name = "limitedLoopMenu",
     .picture = "main/%s",
     .event = &P::getLimitedLoopBtnImgStr,
     .isOffered = isLimitedLoopOffered,
     .countdown = {"limitedLoopTime", "limitedLoopTimeSp", until<&P::getLimitedLoopTime>, true}},
    {.function = CityFunction::newPlayerWarGift,
     .name = "warPop",
     .picture = "main/menu_activity",
     .isOffered = isGiftLoaded<ActivityType::newPlayerWarGift>,
     .isWanted = isGiftOnSale<ActivityType::newPlayerWarGift>,
     .countdown = {"warPopTime", "warPopTimeSp", untilGiftEnds<ActivityType::newPlayerWarGift>, true}},
    {.function = CityFunction::newPlayerLoginGift,
     .name = "loginPop",
     .picture = "main/menu_activity",
     .isOffered = isGiftLoaded<ActivityType::newPlayerLoginGift>,
     .isWanted = isGiftOnSale<ActivityType::newPlayerLoginGift>,
     .countdown = {"loginPopTime", "loginPopTimeSp", untilGiftEnds<ActivityType::newPlayerLoginGift>, true}},
    {.function = CityFunction::luckyTurntable,
     .name = "luckyTurntable",
     .picture = "main/%s",
     .event = &P::getLuckyTurntableBtnImgStr,
     .isOffered = [] { return player()->getisLuckyTurntableOpen(); },
     .isWanted = [] { return player()->getisLuckyTurntableOpen(); },
     .countdown = {"luckyTurntableTime", "luckyTurntableTimeSp", until<&P::getLuckyTurntableTime>, true}},
    {.function = CityFunction::targets,
     .name = "targetSystem",
     .picture = "main/menu_target",
     .redPoint = "targetRedPoint"},
    {.function = CityFunction::chapterEvent,
     .name = "yellowSky",
     .picture = "main/menu_yellowSky",
     .redPoint = "yellowSkyPoint"},
    {.function = CityFunction::firstTopUp,
     .name = "newfirstrecharge",
     .picture = "main/first_recharge",
     .isOffered = [] { return history->getNewFirstRecharge(); },
     .isWanted = [] { return history->getNewFirstRecharge(); },
     .shown = Shown::WHILE_WANTED},
};

constexpr float kClockY = -12;

} // namespace

bool GameMainPage::isVipShopOpen() { return player()->getVIP() >= 5; }

// A tier of the first gifts waits, and the stage that opens them is won.
bool GameMainPage::hasFirstGift() {
    const auto tiers = player()->firstRechargeTiers.find(1);
    if (tiers == player()->firstRechargeTiers.end()) return false;
    const bool isWaiting =
        std::any_of(tiers->second.begin(), tiers->second.end(), [](const auto& tier) { return tier.second == 0; });
    const Json::Value& first = jsonMember(jsonMember(player()->firstRechargeConfig, "goods"), "1");
    return isWaiting && PassInfoTool::getInstance()->nomalWarIsPassWar(jsonInt(first, "warID"));
}

void GameMainPage::addBtnToPos(int function, MainPageBtnPos line) {
    const SideButton* row = std::find_if(std::begin(kSideButtons), std::end(kSideButtons),
                                         [=](const SideButton& other) { return other.function == function; });
    if (row == std::end(kSideButtons) || (row->isOffered && !row->isOffered()) || named(row->name)) return;
    const std::string picture = row->event ? Fmt(row->picture, (player()->*row->event)()) : row->picture;
    PictureButton* button =
        addFunctionButton(sideMenus[line], function, "img_ui/" + picture + ".png", {}, kAtBottomRight);
    namedNodes[row->name] = button;
    if (row->redPoint) namedNodes[row->redPoint] = addRedPoint(button, row->isNew);
    const ButtonClock& countdown = row->countdown;
    if (!countdown.name) return;
    Sprite* clock = addClock(button, kClockY);
    Label* text = addClockText(clock, countdown.text(countdown.left().value_or(0)));
    if (countdown.background) namedNodes[countdown.background] = clock;
    namedNodes[countdown.name] = text;
    schedule(
        countdown.name, [=](float) { tick(countdown, clock, text); }, 1);
}

void GameMainPage::addListedButtons() {
    if (!vxData->m_pMainPageBtn) return;
    for (const auto& [line, menu] : sideMenus) {
        const auto& listed = (*vxData->m_pMainPageBtn)[line];
        for (const auto& [place, button] : listed) {
            if (button->open == 0) continue;
            addBtnToPos(button->type, line);
            // A later one joins the line in its place, and all stand before those that aren't listed.
            if (Node* added = menu->getChildByTag(button->type))
                added->setLocalZOrder(place - static_cast<int>(listed.size()));
        }
    }
}

// They follow what the layout table puts into the first line, and are no entries of it.
void GameMainPage::addWarButtons() {
    HmMenu* line = sideMenus[MainPageTopRightFirst];
    namedNodes["dispatchItem"] =
        addFunctionButton(line, CityFunction::dispatch, "img_ui/main/menu_dispatch.png", {}, kAtBottomRight);
    PictureButton* wars =
        addFunctionButton(line, CityFunction::eventWars, "img_ui/main/menu_eventWars.png", {}, kAtBottomRight);
    namedNodes["eventWarsItem"] = wars;
    namedNodes["actWarRedPoint"] = addRedPoint(wars, false);
}

void GameMainPage::showTopBtns() {
    if (history->getNewFirstRecharge() && !named("newfirstrecharge"))
        addBtnToPos(CityFunction::firstTopUp, MainPageTopLeftFirst);
    for (const SideButton& row : kSideButtons) {
        if (row.shown == Shown::ALWAYS) continue;
        const bool isReached = row.shown == Shown::WHILE_WANTED || isShownByLevel(row.function);
        showNamed(row.name, isReached && (!row.isWanted || row.isWanted()));
    }
    showNamed("dispatchItem", isShownByLevel(CityFunction::dispatch));
    showNamed("eventWarsItem", isShownByLevel(CityFunction::eventWars));
    paddingHmMenu();
}

void GameMainPage::paddingHmMenu() {
    for (const auto& [line, menu] : sideMenus) {
        if (line <= MainPageTopRightThird)
            menu->alignItemsHoriWithPaddingFromRight(kPadding);
        else
            menu->alignItemsHoriWithPaddingFromLeft(kPadding);
    }
}

Node* GameMainPage::named(const std::string& name) const {
    const auto found = namedNodes.find(name);
    return found == namedNodes.end() ? nullptr : found->second;
}

void GameMainPage::showNamed(const std::string& name, bool visible) {
    if (Node* node = named(name)) node->setVisible(visible);
}

// --- the timed gift -----------------------------------------------------------

void GameMainPage::setUpPopBtnShow() { popGiftBtn->setVisible(player()->getisGift()); }

void GameMainPage::openPopGift() {
    PopGiftLayer* gift = PopGiftLayer::create();
    if (gift) gift->setTag(kPopGiftTag);
    openScreen(gift);
}

// The season's end has only now been told: until the next tick the clock would read zero.
void GameMainPage::showSeasonClock() {
    if (auto* text = dynamic_cast<Label*>(named("duiyiTime")))
        text->setString(clockText(secondsUntil(player()->getDuiyiTime())));
    showNamed("duiyiTimeSp", true);
}
