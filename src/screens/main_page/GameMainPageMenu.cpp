// What opens at which level, and what the city's buttons open.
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
#include "screens/city_war/GameInteriorLayer.h"
#include "screens/city_war/PositionMainLayer.h"
#include "screens/defence_wars/BossWithDefensiveLayer.h"
#include "screens/general_growth/HeroPedigreeTableView.h"
#include "screens/items/BackPackLayer.h"
#include "screens/items/NewBookListLayer.h"
#include "screens/main_page/CityParts.h"
#include "screens/main_page/SysOpenTipDlg.h"
#include "screens/paid_events/NewPlayerPopGiftLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/shops/SjtbLayer.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"
#include "ui/kit/Kit.h"

namespace {

// Where the table of levels names none.
const std::map<int, int> kOpenLevels{{0, 1},  {1, 40}, {2, 1},   {3, 15}, {4, 1},   {5, 30},  {6, 15}, {7, 60},
                                     {8, 40}, {9, 30}, {10, 12}, {12, 6}, {16, 15}, {18, 99}, {33, 0}, {35, 1}};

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

void openRoster(GameMainPage*) {
    history->battleType = 0;
    openScreen(ActorListLayer::create(3, true, 0));
}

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
    {0, {openFeature<4>}},
    {1, {ask<&Server::sendAthleticsRequest>}},
    {2, {openFeature<1>}},
    {3, {ask<&Server::sendExpeditionRequestByTag, 1>}},
    {4, {openFeature<35>}},
    {5, {openArena}},
    {6, {openFeature<32>}},
    {7, {openFeature<11>}},
    {8, {open<BossWithDefensiveLayer>}},
    {GameMainPage::kStarTrial, {askStarTrial}},
    {10, {openNew<TreasureFunLayer>}},
    {11, {openRoster}},
    {12, {openNew<GameInteriorLayer>}},
    {13, {open<AchievementTableView>}},
    {14, {openNew<NewBookListLayer>}},
    {15, {openNew<BackPackLayer>}},
    {16, {openRankings}},
    {17, {openPosts}},
    {18, {ask<&Server::sendTrainingRequest>}},
    {20, {ask<&Server::sendSignRequest>}},
    {21, {ask<&Server::sendShoppingMallRequest, 1, nullptr>, "shopRedPoint"}},
    {22, {ask<&Server::sendDayShopRequest>, "pharmacyRedPoint"}},
    {23, {ask<&Server::sendActiveRequest>}},
    {24, {ask<&Server::sendVipShopRequest>, "vipShopRedPoint"}},
    {25, {open<SjtbLayer>}},
    {26, {ask<&Server::sendEnterPVPRequest>, "duiyiRedPoint"}},
    {27, {ask<&Server::sendSevenDaysRequest>}},
    {28, {ask<&Server::scoreActivityRequest>}},
    {29, {ask<&Server::sendFirstRecodeRequest>}},
    {30, {ask<&Server::sendLvVxPayRequest, true>}},
    {GameMainPage::kEventWars, {ask<&Server::sendActivityWarRequest, 0>, "actWarRedPoint"}},
    {GameMainPage::kDispatch, {ask<&Server::sendDispatchRequest>}},
    {GameMainPage::kPopGift, {openPopGift}},
    {35, {open<HeroPedigreeTableView>}},
    {36, {ask<&Server::sendUnparalleledShopRequest>}},
    {37, {openNew<ArmsChallengeLayer>}},
    {38, {ask<&Server::sendLimitedLoopRequest>}},
    {39, {open<NewPlayerPopGiftLayer, 201>}},
    {40, {open<NewPlayerPopGiftLayer, 202>}},
    {41, {ask<&Server::sendLuckyTurntableRequest>}},
    {42, {openFeature<34>}},
    {43, {openFeature<35>}},
    {GameMainPage::kFirstTopUp, {askFirstTopUp}},
};

// --- what locked functions say --------------------------------------------

struct LockedText {
    const char* name;
    const char* info;
};

const std::map<int, LockedText> kLockedTexts{
    {1, {"xxjj", "xxjjtip"}},
    {3, {"yuanzhen1", "yuanzhentip"}},
    {4, {"yuanzhen1", "yuanzhentip"}},
    {5, {"jjc", "jjctip"}},
    {6, {"guild", "guildtip"}},
    {7, {"gongchengzhan", "jrgczzlccdqzy"}},
    {8, {"fangyuzhan", "fyzjscc"}},
    {9, {"shilian", "xkslkqtzdqfhjl"}},
    {10, {"hecheng", "hechengtip"}},
    {12, {"neizheng", "neizhengtip"}},
    {16, {"paihangbang", "paihangbanginfo"}},
    {17, {"guanzhi", "guanzhiinfo"}},
    {18, {"xunlian", "xunlianinfo"}},
};

} // namespace

// --- levels -----------------------------------------------------------------

void GameMainPage::loadOpenLevels() {
    funcOpenLevels = kOpenLevels;
    for (const auto& [place, row] : vxData->m_mOpenLevelList) funcOpenLevels[row->id] = row->openlevel;
}

int GameMainPage::openLevelOf(int function) const {
    const auto found = funcOpenLevels.find(function);
    return found == funcOpenLevels.end() ? 0 : found->second;
}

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
    const bool locked = isLocked(kStarTrial);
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
