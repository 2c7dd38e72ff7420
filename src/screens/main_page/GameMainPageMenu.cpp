// What opens at which level, and what the city's buttons open.
#include "core/Lookup.h"
#include "screens/main_page/GameMainPage.h"

#include "core/ChessSound.h"
#include "core/LayerManager.h"
#include "core/SpriteGray.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/FirstRechargeModel.h"
#include "model/History.h"
#include "model/TrialData.h"
#include "net/GetNetDateTool.h"
#include "net/ITools.h"
#include "screens/achievements/AchievementTableView.h"
#include "screens/campaign/ArmsChallengeLayer.h"
#include "screens/defence_wars/BossWithDefensiveLayer.h"
#include "screens/general_growth/HeroPedigreeTableView.h"
#include "screens/items/BackPackLayer.h"
#include "screens/items/NewBookListLayer.h"
#include "screens/main_page/CityParts.h"
#include "screens/main_page/SysOpenTipDlg.h"
#include "screens/paid_events/NewPlayerPopGiftLayer.h"
#include "screens/posts/GameInteriorLayer.h"
#include "screens/posts/PositionMainLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/shops/SjtbLayer.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"
#include "ui/kit/Kit.h"

namespace {

// Where the table of levels names none.
const std::map<int, int> kOpenLevels{
    {CityFunction::dailyWars, 1},  {CityFunction::storehouse, 40}, {CityFunction::wars, 1},
    {CityFunction::journey, 15},   {CityFunction::houses, 1},      {CityFunction::arena, 30},
    {CityFunction::guild, 15},     {CityFunction::cityWar, 60},    {CityFunction::gate, 40},
    {CityFunction::starTrial, 30}, {CityFunction::workshop, 12},   {CityFunction::interior, 6},
    {CityFunction::rankings, 15},  {CityFunction::training, 99},   {CityFunction::dispatch, 0},
    {CityFunction::pedigree, 1}};

constexpr int kTipOrder = 99; // above every screen

// --- what opens -----------------------------------------------------------

using Server = GetNetDateTool;

// Asks the server; the reply opens the screen.
template <auto Request, auto... Args>
void ask(GameMainPage*) {
    (Server::getInstance()->*Request)(Args...);
}

template <class Screen, auto... Args>
void open(GameMainPage*) {
    openScreen(Screen::create(Args...));
}

template <class Screen>
void openNew(GameMainPage*) {
    openScreen(createRef<Screen>());
}

template <VxLayer Feature>
void openFeature(GameMainPage* page) {
    page->GetSystem<LayerManager>()->createLayer(Feature);
}

void openRoster(GameMainPage*) { openScreen(ActorListLayer::create(kGeneralsRoster, true, 0)); }

void openPosts(GameMainPage* page) { openScreen(PositionMainLayer::create(page)); }

void openRankings(GameMainPage*) { Server::getInstance()->sendDataWithGametoken("getAllRankingList"); }

void openPopGift(GameMainPage* page) { page->openPopGift(); }

void openArena(GameMainPage* page) { page->GetSystem<LayerManager>()->createPVPLayer(); }

void askStarTrial(GameMainPage*) { TrialData::getInstance()->SendNetRequest(); }

void askFirstTopUp(GameMainPage*) { FirstRechargeModel::getInstance()->sendGetNetDataRequest(); }

struct Opening {
    void (*open)(GameMainPage* page);
    const char* redPoint = nullptr; // has done its work
};

const std::map<int, Opening> kOpenings{
    {CityFunction::dailyWars, {openFeature<LinkedLayer::dailyWars>}},
    {CityFunction::storehouse, {ask<&Server::sendAthleticsRequest>}},
    {CityFunction::wars, {openFeature<LinkedLayer::wars>}},
    {CityFunction::journey, {ask<&Server::sendExpeditionRequestByTag, 1>}},
    {CityFunction::houses, {openFeature<LinkedLayer::chapterEvent>}},
    {CityFunction::arena, {openArena}},
    {CityFunction::guild, {openFeature<LinkedLayer::guild>}},
    {CityFunction::cityWar, {openFeature<LinkedLayer::cityWar>}},
    {CityFunction::gate, {open<BossWithDefensiveLayer>}},
    {CityFunction::starTrial, {askStarTrial}},
    {CityFunction::workshop, {openNew<TreasureFunLayer>}},
    {CityFunction::generals, {openRoster}},
    {CityFunction::interior, {openNew<GameInteriorLayer>}},
    {CityFunction::achievements, {open<AchievementTableView>}},
    {CityFunction::books, {openNew<NewBookListLayer>}},
    {CityFunction::backpack, {openNew<BackPackLayer>}},
    {CityFunction::rankings, {openRankings}},
    {CityFunction::posts, {openPosts}},
    {CityFunction::training, {ask<&Server::sendTrainingRequest>}},
    {CityFunction::welfare, {ask<&Server::sendSignRequest>}},
    {CityFunction::mall, {ask<&Server::sendShoppingMallRequest, 1, nullptr>, "shopRedPoint"}},
    {CityFunction::dayShop, {ask<&Server::sendDayShopRequest>, "pharmacyRedPoint"}},
    {CityFunction::activities, {ask<&Server::sendActiveRequest>}},
    {CityFunction::vipShop, {ask<&Server::sendVipShopRequest>, "vipShopRedPoint"}},
    {CityFunction::crystalHunt, {open<SjtbLayer>}},
    {CityFunction::crossServerWar, {ask<&Server::sendEnterPVPRequest>, "duiyiRedPoint"}},
    {CityFunction::sevenDays, {ask<&Server::sendSevenDaysRequest>}},
    {CityFunction::points, {ask<&Server::scoreActivityRequest>}},
    {CityFunction::firstGifts, {ask<&Server::sendFirstRecodeRequest>}},
    {CityFunction::levelGifts, {ask<&Server::sendLvVxPayRequest, true>}},
    {CityFunction::eventWars, {ask<&Server::sendActivityWarRequest, 0>, "actWarRedPoint"}},
    {CityFunction::dispatch, {ask<&Server::sendDispatchRequest>}},
    {CityFunction::popGift, {openPopGift}},
    {CityFunction::pedigree, {open<HeroPedigreeTableView>}},
    {CityFunction::unparalleledShop, {ask<&Server::sendUnparalleledShopRequest>}},
    {CityFunction::armsChallenge, {openNew<ArmsChallengeLayer>}},
    {CityFunction::monthEvent, {ask<&Server::sendLimitedLoopRequest>}},
    {CityFunction::newPlayerWarGift, {open<NewPlayerPopGiftLayer, 201>}},
    {CityFunction::newPlayerLoginGift, {open<NewPlayerPopGiftLayer, 202>}},
    {CityFunction::luckyTurntable, {ask<&Server::sendLuckyTurntableRequest>}},
    {CityFunction::targets, {openFeature<LinkedLayer::targets>}},
    {CityFunction::chapterEvent, {openFeature<LinkedLayer::chapterEvent>}},
    {CityFunction::firstTopUp, {askFirstTopUp}},
};

// --- what locked functions say --------------------------------------------

struct LockedText {
    const char* name;
    const char* info;
};

const std::map<int, LockedText> kLockedTexts{
    {CityFunction::storehouse, {"xxjj", "xxjjtip"}},
    {CityFunction::journey, {"yuanzhen1", "yuanzhentip"}},
    {CityFunction::houses, {"yuanzhen1", "yuanzhentip"}},
    {CityFunction::arena, {"jjc", "jjctip"}},
    {CityFunction::guild, {"guild", "guildtip"}},
    {CityFunction::cityWar, {"gongchengzhan", "jrgczzlccdqzy"}},
    {CityFunction::gate, {"fangyuzhan", "fyzjscc"}},
    {CityFunction::starTrial, {"shilian", "xkslkqtzdqfhjl"}},
    {CityFunction::workshop, {"hecheng", "hechengtip"}},
    {CityFunction::interior, {"neizheng", "neizhengtip"}},
    {CityFunction::rankings, {"paihangbang", "paihangbanginfo"}},
    {CityFunction::posts, {"guanzhi", "guanzhiinfo"}},
    {CityFunction::training, {"xunlian", "xunlianinfo"}},
};

} // namespace

// --- levels -----------------------------------------------------------------

void GameMainPage::loadOpenLevels() {
    funcOpenLevels = kOpenLevels;
    for (const auto& [place, row] : vxData->m_mOpenLevelList) funcOpenLevels[row->id] = row->openlevel;
}

int GameMainPage::openLevelOf(int function) const { return entryOf(funcOpenLevels, function); }

bool GameMainPage::isLocked(int function) const { return history->getMasterLv() < openLevelOf(function); }

void GameMainPage::updateFunMenuState() {
    for (const auto& [function, nodes] : menuSprites) {
        const bool locked = isLocked(function);
        if (function >= kFirstButton) {
            for (Node* picture : nodes) locked ? addSpriteGray(picture) : removeSpriteGray(picture);
            continue;
        }
        const bool shown = !isEmptyPlace(function);
        nodes[0]->setVisible(shown && locked);
        nodes[1]->setVisible(shown && locked);
        nodes[2]->setVisible(shown && !locked);
    }
    showStarTrial();
    showNamed("manualBg", true);
}

void GameMainPage::showStarTrial() {
    constexpr const char* kTitle = "shilianTitle";
    const bool locked = isLocked(CityFunction::starTrial);
    starTrialSprite->getChildByName<Armature>("shilian")->getAnimation()->play(locked ? "Animation2" : "Animation1");
    starTrialSprite->removeChildByName(kTitle);
    const Size size = starTrialSprite->getContentSize();
    Node* title =
        locked ? static_cast<Node*>(uiPicture("img_ui/main/title_7.png")) : cityFigure("lightsweep_xingkongshilian");
    uiAdd(starTrialSprite, title, {size.width / 2, size.height * (locked ? 0.7f : 0.675f)}, kAtBottom)->setName(kTitle);
}

// --- buttons ----------------------------------------------------------------

PictureButton* GameMainPage::addFunctionButton(Node* parent, int function, const std::string& picture,
                                               const Vec2& place, const Vec2& anchor) {
    PictureButton* button = addButton(parent, Fmt("function%d", function), {.picture = picture, .anchor = anchor},
                                      place, [this, function] { addFunctionLayer(function); });
    button->setTag(function);
    return button;
}

void GameMainPage::addFunctionLayer(int function) {
    if (isLocked(function)) return addSysOpenTipDlg(function);
    const auto opening = kOpenings.find(function);
    if (opening == kOpenings.end()) return toast(LL("jingqingqidai"), News::good);
    const auto& [open, redPoint] = opening->second;
    if (redPoint) showNamed(redPoint, false);
    open(this);
}

std::string GameMainPage::getByMenuTitle(int function, std::string& text) const {
    const std::string level = LF("ggndjkq", openLevelOf(function));
    const auto found = kLockedTexts.find(function);
    if (found == kLockedTexts.end()) return level;
    text = LL(found->second.info);
    return level + LL(found->second.name);
}

void GameMainPage::addSysOpenTipDlg(int function) {
    std::string text;
    const std::string title = getByMenuTitle(function, text);
    SysOpenTipDlg* tip = SysOpenTipDlg::create(title.c_str(), text.c_str());
    if (!tip) return;
    Director::getInstance()->getRunningScene()->addChild(tip, kTipOrder);
    tip->whitenTitle(openLevelOf(function) < 10 ? 1 : 2, 3); // the letters that tell the level
}

// --- events -----------------------------------------------------------------

void GameMainPage::onEvent(EventCustom* event) {
    const std::string& name = event->getEventName();
    if (name == "NEWFIRSTRECHARGELAYER_MAINUI_POP") return openNewOffers();
    if (name == "GameMainPage_updatePosition") {
        showNamed("firstrecode", hasFirstGift());
        return showTopBtns();
    }
    if (auto* sevenDays = dynamic_cast<PictureButton*>(named("sevenDaysMenu")))
        sevenDays->setPicture("img_ui/main/menu_sevenday.png");
}
