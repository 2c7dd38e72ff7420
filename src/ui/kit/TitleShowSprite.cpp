#include "ui/kit/TitleShowSprite.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/NumberText.h"
#include "data/ChessData.h"
#include "model/AchievementTool.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/ITools.h"
#include "screens/login/PlayerLayer.h"
#include "screens/login/SetLayer.h"
#include "screens/mail/MailLayer.h"
#include "screens/paid_events/VipLayer.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Kit.h"
#include "ui/kit/RoundFace.h"

namespace {

enum { kSecondDigit = 1 };           // tag below the first
enum { kOwnCard = 0, kGoldTab = 1 }; // what is opened

constexpr Vec2 kCorner{0, 0};
constexpr Vec2 kNoPlace{0, 0};

// From the right edge, and from the top.
constexpr float kRowFromTop = 25;
constexpr float kSettingsFromRight = 28, kMailFromRight = 84, kBalancesFromRight = 218;
constexpr float kBalanceStep = 137;
constexpr float kTitleX = 148;
constexpr float kBadgeX = 70, kBadgeFromTop = 22, kExpFromTop = 44;
constexpr float kNameX = kBadgeX + 30;
constexpr float kVipX = kNameX + 74, kVipDigitX = kNameX + 136, kVipTwoDigitsX = kNameX + 126;
constexpr float kVipScale = 0.6f;

constexpr Color3B kBalanceColor{255, 255, 166};
constexpr Color3B kNameColor{242, 242, 242};

constexpr float kFaceFrameScale = 0.7f;
constexpr float kFaceTouch = 1.4f; // of the frame's scaled size

std::string vipPicture(int digit) { return Fmt("img_ui/num/vip2_%d.png", digit); }

Armature* createRedPoint() {
    ArmatureDataManager::getInstance()->addArmatureFileInfo(getRespath("ui_effect/icon_red/icon_red.ExportJson", 0, 1));
    Armature* point = Armature::create("icon_red");
    point->getAnimation()->setMovementEventCallFunc([](Armature* played, MovementEventType type, const std::string&) {
        if (type == MovementEventType::COMPLETE) played->removeFromParent();
    });
    point->getAnimation()->playWithIndex(0);
    return point;
}

} // namespace

TitleShowSprite* TitleShowSprite::create(bool fullMode, std::string titlePath) {
    return createRef<TitleShowSprite>(fullMode, std::move(titlePath));
}

bool TitleShowSprite::init(bool full, std::string title) {
    if (!YxSprite::init()) return false;
    fullMode = full;
    titlePath = std::move(title);
    setSwallow(false);
    initElemShow();
    return true;
}

void TitleShowSprite::onEnter() {
    YxSprite::onEnter();
    history->addMoneyShow(this);
    AchievementTool::getInstance()->setTitleSprite(this);
}

void TitleShowSprite::onExit() {
    YxSprite::onExit();
    history->removeMonyShow(this);
    AchievementTool::getInstance()->removeTitleSprite();
}

// --- building -------------------------------------------------------------

void TitleShowSprite::initElemShow() {
    addBackground();
    addButtons();
    addBalances();
    addFace();
    addLevel();
    addVip();
}

void TitleShowSprite::addBackground() {
    background =
        addPicture(this, fullMode ? "img_ui/main/bg_top_full.png" : "img_ui/title/_0010_cont17.png", kNoPlace, kCorner);
    const Size size = background->getContentSize();
    setContentSize(size);
    rightEdge = fullMode ? Director::getInstance()->getVisibleSize().width : size.width;
    rowLine = std::trunc(size.height - kRowFromTop);

    Sprite* shadow = addPicture(background, "img_ui/title/shadow.png", {size.width / 2, size.height}, kAtTop);
    shadow->setVisible(!fullMode);
    if (!titlePath.empty()) titleSprite = addPicture(background, titlePath, {kTitleX, rowLine}, kAtLeft);
}

void TitleShowSprite::addButtons() {
    addButton(background, "settings", {.picture = "img_ui/title/setting.png", .press = Press::tint},
              {rightEdge - kSettingsFromRight, rowLine}, [] { openScreen(SetLayer::create()); });
    PictureButton* mail = addButton(background, "mail", {.picture = "img_ui/title/mail.png", .press = Press::tint},
                                    {rightEdge - kMailFromRight, rowLine}, [] { openScreen(createRef<MailLayer>()); });

    const Size size = mail->getContentSize();
    mailRedPoint = uiAdd(mail, createRedPoint(), {size.width - 3, size.height - 3});
    mailRedPoint->setVisible(history->getEmailState());
}

// From the right to the left.
void TitleShowSprite::addBalances() {
    jadeSealLabel = addBalance(0, "img_ui/title/icon_yuxi.png");
    goldLabel = addBalance(1, "img_ui/title/icon_gold.png");
    moneyLabel = addBalance(2, "img_ui/title/icon_sliver.png");
    showBalances();

    Node* goldBox = goldLabel->getParent();
    const Size size = goldBox->getContentSize();
    addButton(goldBox, "buyGold", {.picture = "img_ui/title/_0005_icon_add.png"}, {size.width, size.height / 2},
              [this] { clickBuyGoldMenu(); });
}

Label* TitleShowSprite::addBalance(int place, const char* icon) {
    const float x = std::floor(rightEdge - kBalancesFromRight) - kBalanceStep * static_cast<float>(place);
    Sprite* box = addPicture(background, "img_ui/title/cont18.png", {x, rowLine}, kAtLeft);
    const Size size = box->getContentSize();
    addPicture(box, icon, {0, size.height / 2});
    Label* label = addLabel(box, "", {.size = 16, .color = kBalanceColor}, {size.width / 2, size.height / 2});
    return label;
}

void TitleShowSprite::addFace() {
    faceFrame = addPicture(background, faceFramePicture(history->playerInfo->getFaceCircleID()),
                           {12, background->getContentSize().height - 6}, kAtTopLeft);
    faceFrame->setScale(kFaceFrameScale);
    face = addRoundFace(faceFrame, {.middle = {39, 40}, .radius = 32, .top = 60});
    showRoundFace(face, history->playerInfo->getFaceID());
}

void TitleShowSprite::addLevel() {
    const float height = background->getContentSize().height;
    Sprite* badge = addPicture(background, "img_ui/main/icon2.png", {kBadgeX, height - kBadgeFromTop}, kAtLeft);
    const Size badgeSize = badge->getContentSize();
    levelLabel = addLabel(badge, "", {.size = 12}, {badgeSize.width / 2, badgeSize.height / 2});
    Label* name = addLabel(background, history->playerInfo->getName(),
                           {.size = 14, .color = kNameColor, .anchor = kAtLeft}, {kNameX, height - kBadgeFromTop});
    shrinkToWidth(name, kVipX - kNameX - 2);

    Sprite* frame = addPicture(background, "img_ui/main/bg_bar1.png", {kBadgeX, height - kExpFromTop}, kAtLeft);
    const Size frameSize = frame->getContentSize();
    expBar = addPicture(frame, "img_ui/main/bar1.png", {2, frameSize.height / 2}, kAtLeft);
    expLabel =
        addLabel(frame, "", {.size = 11, .outline = Color4B::BLACK}, {frameSize.width / 2, frameSize.height / 2});
    showLevel();
    for (Node* node : std::initializer_list<Node*>{badge, name, frame}) node->setVisible(fullMode);
}

void TitleShowSprite::addVip() {
    const float nameY = background->getContentSize().height - kBadgeFromTop;
    Sprite* title = uiPicture("img_ui/text/text73.png");
    vipButton = addButton(background, "vip", {.size = title->getContentSize(), .press = Press::none, .anchor = kAtLeft},
                          {kVipX, nameY + 8}, [this] { clickVipInfoMenu(); });
    uiAdd(vipButton, title, {}, kAtBottomLeft)->setScale(kVipScale);

    vipDigit = addPicture(background, vipPicture(0), {kVipDigitX, nameY});
    vipDigit->setScale(kVipScale);
    const Size size = vipDigit->getContentSize();
    addPicture(vipDigit, vipPicture(0), {size.width + 14, size.height / 2})->setTag(kSecondDigit);
    showVipLevel();

    vipRedPoint = createRedPoint();
    vipRedPoint->setPosition(vipButton->getPositionX() + vipButton->getContentSize().width + 10,
                             vipButton->getPositionY());
    background->addChild(vipRedPoint, 2);
    const bool shown = fullMode && history->playerInfo->getVIP() >= 1;
    vipDigit->setVisible(shown);
    vipButton->setVisible(shown);
    vipRedPoint->setVisible(shown && AchievementTool::getInstance()->getVipReceive());
}

// --- what the game state tells --------------------------------------------

void TitleShowSprite::updateMoneyShow(std::string key) {
    if (key == "all")
        showBalances();
    else if (key == "money")
        moneyLabel->setString(IntToStringEx(history->getMoney()));
    else if (key == "gold")
        goldLabel->setString(IntToStringEx(history->getGold()));
    else if (key == "jadeSeal")
        jadeSealLabel->setString(IntToStringEx(history->getJadeSeal()));
    else if (key == "masterLv")
        showLevel();
    else if (key == "emailState")
        mailRedPoint->setVisible(history->getEmailState());
    else if (key == "vipReceive")
        setVipRedVisiable(AchievementTool::getInstance()->getVipReceive());
    else if (key == "OpenPlayerLayer")
        openPlayerLayer();
    else if (key == "vipExp" && fullMode) {
        showVipLevel();
        vipDigit->setVisible(true);
        vipButton->setVisible(true);
    }
}

void TitleShowSprite::showBalances() {
    for (const char* key : {"money", "gold", "jadeSeal"}) updateMoneyShow(key);
}

// At the highest level there is nothing more to earn.
void TitleShowSprite::showLevel() {
    const int level = history->getMasterLv();
    const int exp = history->getMasterExp();
    const auto& levels = vxData->m_mRankExp;
    levelLabel->setString(IntToString(level));
    if (levels.empty() || level >= levels.rbegin()->first) {
        expLabel->setString("MAX");
        expBar->setScaleX(1);
        return;
    }
    const int needed = levels[level + 1];
    expLabel->setString(Fmt("%d/%d", exp, needed));
    expBar->setScaleX(needed > 0 ? std::clamp(static_cast<float>(exp) / static_cast<float>(needed), 0.f, 1.f) : 0);
}

void TitleShowSprite::showVipLevel() {
    const int level = history->playerInfo->getVIP();
    const bool hasTwoDigits = level >= 10;
    uiSetPicture(vipDigit, vipPicture(hasTwoDigits ? level / 10 : level));
    vipDigit->setPositionX(hasTwoDigits ? kVipTwoDigitsX : kVipDigitX);
    auto* second = vipDigit->getChildByTag<Sprite>(kSecondDigit);
    uiSetPicture(second, vipPicture(level % 10));
    second->setVisible(hasTwoDigits);
}

void TitleShowSprite::updateState() {
    showRoundFace(face, history->playerInfo->getFaceID());
    uiSetPicture(faceFrame, faceFramePicture(history->playerInfo->getFaceCircleID()));
}

void TitleShowSprite::changeTitleSp(std::string title) {
    titlePath = std::move(title);
    if (titleSprite) uiSetPicture(titleSprite, titlePath);
}

void TitleShowSprite::setVipRedVisiable(bool visible) {
    if (vipDigit->isVisible()) vipRedPoint->setVisible(visible);
}

// --- what the player taps -------------------------------------------------

bool TitleShowSprite::onTouchBegan(Touch* touch, Event*) {
    if (!isVisibleInTree()) return false;
    const Size shown = faceFrame->getBoundingBox().size;
    const Rect area(0, 0, shown.width * kFaceTouch, shown.height * kFaceTouch);
    if (!area.containsPoint(faceFrame->convertTouchToNodeSpace(touch))) return true;
    openPlayerLayer();
    return false;
}

void TitleShowSprite::openPlayerLayer() {
    PlayerLayer* card = PlayerLayer::create(this, kOwnCard);
    if (!card) return;
    card->initData(Json::Value());
    openScreen(card);
}

void TitleShowSprite::clickVipInfoMenu() { openScreen(VipLayer::create()); }

void TitleShowSprite::clickBuyGoldMenu() { GetNetDateTool::getInstance()->sendShoppingMallRequest(kGoldTab, nullptr); }
