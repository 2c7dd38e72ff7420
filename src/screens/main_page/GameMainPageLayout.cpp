// What stands where on the city's page.
#include "screens/main_page/GameMainPage.h"

#include "core/ChessSound.h"
#include "core/ChessViewTool.h"
#include "core/SpriteGray.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/AchievementTool.h"
#include "model/PassInfoTool.h"
#include "net/NetPromptTool.h"
#include "screens/main_page/ActivityPackLayer.h"
#include "screens/main_page/CityParts.h"
#include "ui/kit/HmMenu.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

constexpr int kOverMap = 1, kOverPanels = 2; // z-orders on the page
constexpr int kTitles = 1000;                // on the map

// --- the map --------------------------------------------------------------

struct Building {
    Vec2 place;
    const char* light; // shown while it is pressed
    const char* locked;
    const char* lockedTitle;
    float titleAnchor; // of the locked title
    const char* title;
    Vec2 titlePlace;
    float lightAbove = 0;
};

constexpr float kTitleDrop = 12;

constexpr Building kMapBuildings[] = {
    {{807, 229}, "light_yuanzhen", "build_daiding", "title_2", 0.5f, "lightsweep_richang", {807, 229}},
    {{260, 336}, "light_zhaomu", "build_richang", "title_4", 0.5f, "lightsweep_jingjichang", {252, 336}},
    {{544, 363}, "light_zhengzhan", "build_zhengzhan", "title_1", 0.5f, "lightsweep_zztx", {538, 363}},
    {{739, 342}, "light_yanyi", "build_yanyi", "title_4", 0.6f, "lightsweep_tiantishilian", {731, 342}},
    {{932, 259}, "light_hecheng", "build_yuanzheng", "title_8", 0.5f, "lightsweep_yyt", {935, 257}},
    {{369, 249}, "light_jianmie", "build_dianfeng", "title_6", 0.6f, "lightsweep_jingji", {361, 249}},
    {{673, 231}, "light_gonghui", "build_juntuan", "title_5", 0.7f, "lightsweep_jt1", {652, 231}},
    {{451, 454}, "light_gongchengzhan", "build_gongchengzhan", "title_9", 0.5f, "lightsweep_gongchengzhan", {451, 454}},
    {{550, 242}, "light_fangyuzhan", "build_fangyuzhan", "title_11", 0.5f, "lightsweep_zhanyi", {550, 242}, 6},
};
static_assert(std::size(kMapBuildings) == GameMainPage::kBuildings);

Sprite* cityPicture(const char* name) { return uiPicture(Fmt("img_ui/main/%s.png", name)); }

// Birds and clouds: their places are parts of the map's size, and so many points beside.
struct Traveller {
    const char* name;
    Vec2 part;
    Vec2 beside;
    float scaleX = 1;
    float scaleY = 1;
    float speed = 1;
};

constexpr Traveller kTravellers[] = {
    {"bird", {0, 1}, {0, -200}},
    {"bird_1", {1, 0.5f}, {0, 20}, -1},
    {"cloud_1", {0.5f, 1}, {-350, -200}, 1.5f, 1.5f, 0.4f},
    {"cloud_2", {0.5f, 1}, {-300, -200}, 1.5f, 1.5f, 0.4f},
    {"cloud_3", {0.5f, 1}, {-350, -200}, 1.5f, 1.5f, 0.4f},
};

// --- the buttons ----------------------------------------------------------

// From the function kFirstButton on. The backpack stands above the row.
struct BottomButton {
    const char* picture;
    bool isGated = false; // grey while it is locked
    bool isAbove = false;
};

constexpr BottomButton kBottomButtons[] = {
    {"main_compound", true},   {"main_hero"},       {"main_interior", true}, {"main_achievement"}, {"main_Pokedex"},
    {"main_bag", false, true}, {"main_rank", true}, {"main_guanzhi", true},  {"main_train", true},
};
constexpr float kRowEdge = 14, kRowStep = 84, kRowY = 8, kAboveRowY = 92;

// Where the lines of side buttons begin, from the upper right or the upper left corner.
constexpr struct {
    MainPageBtnPos line;
    bool isRight;
    Vec2 corner;
} kSideLines[] = {
    {MainPageTopRightFirst, true, {14, 126}},  {MainPageTopRightSecond, true, {14, 198}},
    {MainPageTopRightThird, true, {14, 270}},  {MainPageTopLeftFirst, false, {50, 220}},
    {MainPageTopLeftSecond, false, {50, 292}},
};

bool isTrainingOpen() {
    const FunctionIsOpen* training = vxData->m_mFunctionIsOpen["train"];
    return training && training->isopen == 1;
}

} // namespace

void GameMainPage::initShow() {
    const DSizeF& screen = ChessViewTool::getInstance()->getFullSize();
    fullSize = Size(std::trunc(screen.width), std::trunc(screen.height));
    addMap();
    uiAdd(this, TitleShowSprite::create(true, ""), {0, getContentSize().height}, kAtTopLeft);
    ActivityPackLayer* packs = ActivityPackLayer::create();
    packs->setPosition(0, -20);
    addChild(packs, kOverMap);
    addGuidePanel();
    addBottomMenu();
    addLevyPanel();
    addSideLines();
    showTopBtns();
}

void GameMainPage::addMap() {
    mapBg = cityPicture("bg_pic");
    mapBg->setPosition(std::trunc(fullSize.width / 2) + myOffsetX, std::trunc(fullSize.height / 2));
    addChild(mapBg);
    addStarTrial();
    addTopArmature();
    for (int index = 0; index < kBuildings; ++index) addBuilding(index);
}

void GameMainPage::addStarTrial() {
    const Size map = mapBg->getContentSize();
    starTrialSprite =
        uiAdd(mapBg, cityPicture("main_xingkongshilian"), {map.width - 196, map.height - 200}, kAtTopRight);
    const Size size = starTrialSprite->getContentSize();
    uiAdd(starTrialSprite, cityFigure("xingkongshilian"), {size.width / 2, size.height / 2})->setName("shilian");
}

// Pictures and titles lie ready; which of them are seen goes by the player's level.
void GameMainPage::addBuilding(int index) {
    const Building& building = kMapBuildings[index];
    Sprite* locked = uiAdd(mapBg, cityPicture(building.locked), building.place);
    addSpriteGray(locked);
    const float lockedTop = locked->getContentSize().height / 2 - kTitleDrop;
    Sprite* lockedTitle =
        uiAdd(mapBg, cityPicture(building.lockedTitle), building.place + Vec2(0, lockedTop), {building.titleAnchor, 0});
    Sprite* light = uiAdd(mapBg, cityPicture(building.light), building.place + Vec2(0, building.lightAbove));
    light->setOpacity(0);
    light->setName(Fmt("building%d", index));
    buildingLights[index] = light;
    const float top = light->getContentSize().height / 2 - kTitleDrop;
    Armature* title = uiAdd(mapBg, cityFigure(building.title), building.titlePlace + Vec2(0, top), kAtBottom);
    // What stands further down stands before the others.
    locked->setLocalZOrder(kTitles - static_cast<int>(building.place.y));
    light->setLocalZOrder(kTitles);
    lockedTitle->setLocalZOrder(kTitles);
    title->setLocalZOrder(kTitles);
    menuSprites[index] = {locked, lockedTitle, title};
}

void GameMainPage::addTopArmature() {
    const Size map = mapBg->getContentSize();
    for (const Traveller& traveller : kTravellers) {
        Armature* figure = cityFigure(traveller.name);
        leaveAtEnd(figure);
        figure->setScale(traveller.scaleX, traveller.scaleY);
        figure->getAnimation()->setSpeedScale(traveller.speed);
        uiAdd(mapBg, figure, Vec2(map.width * traveller.part.x, map.height * traveller.part.y) + traveller.beside)
            ->setLocalZOrder(kTitles);
    }
}

// Its left end lies off the screen.
void GameMainPage::addGuidePanel() {
    constexpr float kTextX = 120, kLineY = 14, kFont = 18;
    Sprite* panel = addPicture(this, "img_ui/treasure/fumo/frame_2_1.png", {-60, 10}, kAtBottomLeft);
    const Size size = panel->getContentSize();
    const float middle = size.height / 2;
    Sprite* divider = addPicture(panel, "img_ui/treasure/fumo/line_2.png", {size.width / 2, middle});
    divider->setScaleX(size.width / divider->getContentSize().width);
    Sprite* icon = addPicture(panel, "img_ui/pedigree/pedigree_icon1.png", {60, middle}, kAtLeft);
    Armature* point = addRedPoint(icon, false);
    point->setPosition(icon->getContentSize().width - 5, icon->getContentSize().height - 5);
    addLabel(panel, LL("xsjl2"), {.size = kFont, .anchor = kAtLeft}, {kTextX, middle + kLineY});
    addLabel(panel, LL("mianfeilingqu"), {.size = kFont, .anchor = kAtLeft}, {kTextX, middle - kLineY});
    namedNodes["manualBg"] = panel;
    namedNodes["manualArmature"] = point;
}

void GameMainPage::addBottomMenu() {
    Menu* menu = Menu::create();
    addChild(menu, kOverPanels);
    const int count = static_cast<int>(std::size(kBottomButtons)) - (isTrainingOpen() ? 0 : 1);
    float rowX = fullSize.width - kRowEdge;
    for (int i = 0; i < count; ++i) {
        const BottomButton& row = kBottomButtons[i];

        const Vec2 place = row.isAbove ? Vec2(fullSize.width - kRowEdge, kAboveRowY) : Vec2(rowX, kRowY);
        if (!row.isAbove) rowX -= kRowStep;
        PictureButton* button =
            addFunctionButton(menu, kFirstButton + i, Fmt("img_ui/main/%s.png", row.picture), place, kAtBottomRight);
        if (row.isGated) menuSprites[kFirstButton + i] = {button->getFace()};
    }
    achievementRedPoint = cityFigure("icon_red");
    achievementRedPoint->setPosition(fullSize.width - 294, 78);
    achievementRedPoint->setVisible(AchievementTool::getInstance()->getAchievementReceive());
    addChild(achievementRedPoint, kOverPanels);
    addPopGift(menu);
}

void GameMainPage::addLevyPanel() {
    constexpr float kTextFromRight = 62;
    Sprite* panel = uiAdd(this, cityPicture("bg3"), {30, fullSize.height - 94}, kAtTopLeft);
    const Size size = panel->getContentSize();
    const float middle = size.height / 2;
    stockLabel = addLabel(panel, "", {.size = 14, .color = {9, 182, 9}, .anchor = kAtRight},
                          {size.width - kTextFromRight, middle + 11});
    produceLabel = addLabel(panel, "", {.size = 12, .anchor = kAtRight}, {size.width - kTextFromRight, middle - 10});
    levyRedPoint = addRedPoint(panel, false);
    addButton(panel, "levy", {.picture = "img_ui/main/btn2.png", .press = Press::tint}, {size.width - 30, middle},
              [this] { SendNetRequest(); });
    showStock();
    updateCollection();
}

void GameMainPage::addSideLines() {
    for (const auto& [line, isRight, corner] : kSideLines) {
        HmMenu* menu = HmMenu::create();
        menu->setPosition(isRight ? fullSize.width - corner.x : corner.x, fullSize.height - corner.y);
        addChild(menu, kOverMap);
        sideMenus[line] = menu;
    }
    addListedButtons();
    addWarButtons();
    showNamed("duiyiTimeSp", false); // until the season is open
    showTargetRedPoint();
}

void GameMainPage::addPopGift(Menu* menu) {
    // At the end of the second line, between the clock of a button above it and the sign below.
    PictureButton* gift = addFunctionButton(menu, CityFunction::popGift, "img_ui/main/menu_tclb.png",
                                            {fullSize.width - 441, fullSize.height - 180}, kAtCentre);
    gift->setVisible(false);
    addRedPoint(gift, true);
    popGiftTimeLabel =
        addLabel(gift, "", {.size = 12, .outline = Color4B::BLACK}, {gift->getContentSize().width / 2, -6});
    popGiftBtn = gift;
}

// --- the levy's panel -----------------------------------------------------

void GameMainPage::showStock() {
    stockNum = NetPromptTool::getInstance()->getStockNum();
    stockLabel->setString(std::to_string(stockNum));
    levyRedPoint->setVisible(stockNum != 0 && stockNum >= PassInfoTool::getInstance()->getSilverCoinStockNum());
}

void GameMainPage::updateCollection() {
    produceLabel->setString(Fmt("%d/%s", PassInfoTool::getInstance()->getSilverCoinProduceNum(), LL("xiaoshi")));
}

void GameMainPage::addCollectionArmature() {
    PlayEffect(141);
    Armature* coins = cityFigure("money");
    leaveAtEnd(coins);
    const Director* director = Director::getInstance();
    const Vec2 corner = director->getVisibleOrigin();
    uiAdd(this, coins, corner + Vec2(director->getVisibleSize().width / 2 - 295, fullSize.height - 100));
}
