#include "screens/login/SetLayer.h"

#include "battle/view/BattleScreen.h"
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/LastMusic.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "net/ServerTool.h"
#include "platform/AndroidChannelTool.h"
#include "platform/JavaCalls.h"
#include "screens/login/DeleteLayer.h"
#include "screens/login/PrivacyAgreementLayer.h"
#include "screens/login/ReturnToLogin.h"
#include "screens/login/SysLogoLayer.h"
#include "screens/login/UserPhoneLayer.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/goods/ChooseBoxSprite.h"
#include "ui/kit/Kit.h"

struct SetLayer::Look {
    const char *panel, *titleBar, *title, *ground, *close;
    Vec2 titlePlace, groundPlace, closePlace;
    Vec2 settings; // from which their rows are counted
    Vec2 name, code;
};

namespace {

constexpr const char* kSettings[] = {"tingbeijingyinyue", "tingyinxiao", "zhandoushixianshixuetiao",
                                     "zhandoushixianshizhanchangsuoluetu"};
constexpr float kRows[] = {10, -45, -100, -155};

constexpr Color3B kCodeColor{155, 165, 185};
constexpr Vec2 kSwitchOfChannels{345, 105}; // there is no phone button below it
constexpr int kQuestionWidth = 480;
constexpr int kPageOrder = 2; // over the login

std::string accountName() {
    LoginInfo& logins = *history->loginInfo;
    const int kind = logins.getLoginId();
    if (kind == LoginInfo::account) {
        const LoginElem* last = logins.getLoginElem(LoginInfo::lastLogin);
        return last ? last->getCurUserName() : "";
    }
    const LoginElem* login = logins.getLoginElem(kind);
    if (!login || !login->accounts.count(0)) return "";
    const auto& first = login->accounts.at(0);
    return first.count("userName") ? first.at("userName") : "";
}

bool hasPhone() { return !history->loginInfo->getUserPhone().empty(); }
const char* phoneCaption() { return hasPhone() ? "ghbdsj" : "bdsjh"; }

ButtonLook accountButton(const char* picture, const char* captionKey) {
    return {.picture = picture, .caption = LL(captionKey), .press = Press::tint, .anchor = kAtTopLeft};
}

ButtonLook smallButton(const char* picture, const char* captionKey, const Vec2& anchor) {
    return {.picture = picture,
            .caption = LL(captionKey),
            .text = {.size = 16},
            .captionShift = {0, 5},
            .press = Press::tint,
            .anchor = anchor};
}

void deleteAccount() {
    DeleteLayer* page = DeleteLayer::create(); // while the login's token is there
    returnToLogin();
    ChessApplication::getInstance()->AddFunctionLayer(page, kPageOrder);
}

} // namespace

bool SetLayer::init(BattleScreen* screen) {
    static constexpr Look kUsual{"img_ui/bg/bg33.png",
                                 "img_ui/bg/bg34.png",
                                 "img_ui/text/text78.png",
                                 "img_ui/bg/bg35.png",
                                 "img_ui/button/button9.png",
                                 {300, 286},
                                 {25, 17},
                                 {565, 28},
                                 {62, 197},
                                 {345, 217},
                                 {345, 195}};
    static constexpr Look kInBattle{"img_ui/war_ui/war_hero_bg13.png",
                                    "img_ui/war_ui/war_border4.png",
                                    "img_ui/war_ui/war_text10.png",
                                    "img_ui/war_ui/war_hero_bg12.png",
                                    "img_ui/war_ui/close_ban1.png",
                                    {285, 291},
                                    {25, 22},
                                    {567, 25},
                                    {40, 197},
                                    {345, 202},
                                    {345, 170}};
    if (!YxLayer::init()) return false;
    battle = screen;
    isBattleLook = history->activeScreenId == kBattleScreen;
    look = isBattleLook ? &kInBattle : &kUsual;
    if (screen) screen->endTime();
    initShow();
    return true;
}

// --- building -------------------------------------------------------------

void SetLayer::initShow() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, look->panel, uiScreenCentre());
    addPicture(panel, look->ground, look->groundPlace, kAtBottomLeft);
    Sprite* bar = addPicture(panel, look->titleBar, look->titlePlace, kAtTop);
    addPicture(bar, look->title, middleOf(bar) + Vec2(0, 2));
    addButton(bar, "close", {.picture = look->close, .press = Press::tint, .anchor = kAtRight, .sound = kCloseSound},
              look->closePlace, [this] { callBackClose(); });
    addSettings(panel);
    addAccountName(panel);
    addAccountButtons(panel);
}

void SetLayer::addSettings(Node* panel) {
    for (size_t setting = 0; setting < std::size(kSettings); ++setting) {
        auto* box = ChooseBoxSprite::create(makeLabel(LL(kSettings[setting]), {.size = 20}), this,
                                            static_cast<ChooseBoxSprite::Selector>(&SetLayer::callBackClick));
        uiAdd(panel, box, look->settings + Vec2(0, kRows[setting]), kAtBottomLeft);
        box->setTag(static_cast<int>(setting));
        box->setCheckedState(history->settingFlags[setting] != 0);
    }
}

void SetLayer::addAccountName(Node* panel) {
    addLabel(panel, accountName(), {.size = 20, .anchor = kAtLeft}, look->name);
    const Label* caption =
        addLabel(panel, LL("neiheid"), {.size = 16, .color = kCodeColor, .anchor = kAtLeft}, look->code);
    const float end = look->code.x + caption->getContentSize().width;
    addLabel(panel, ServerTool::getInstance()->getCurCode(), {.size = 16, .color = kCodeColor, .anchor = kAtLeft},
             {end + 2, look->code.y});
}

void SetLayer::addAccountButtons(Node* panel) {
    if (isBattleLook) {
        if (ServerTool::getInstance()->getUploadAuthority() == 0) return;
        // It only clicks: the server takes saves by itself.
        addButton(panel, "upload", accountButton("img_ui/war_ui/war_btn2.png", "shangchuancundang"), {345, 105},
                  nullptr);
        return;
    }
    const bool isOwnAccount = history->loginInfo->getLoginId() == LoginInfo::account;
    const Vec2 switchPlace = isOwnAccount ? Vec2(345, 126) : kSwitchOfChannels;
    addButton(panel, "switch", accountButton("img_ui/login/btn2.png", "qiehuanzhanghao"), switchPlace,
              [this] { callBackSwitch(); });
    if (isOwnAccount)
        phoneButton = addButton(panel, "phone", accountButton("img_ui/login/btn1.png", phoneCaption()), {345, 72},
                                [this] { callBackCheck(); });
    addButton(panel, "delete", smallButton("img_ui/actor_info/menu_btn15.png", "zxzh", kAtTopLeft), {345, 174},
              [this] { callBackDelete(); });
    addButton(panel, "agreements", smallButton("img_ui/actor_info/menu_btn16.png", "ysxy123", kAtTopRight), {553, 174},
              [] { openScreen(PrivacyAgreementLayer::create(nullptr, 0)); });
}

void SetLayer::updateParentShow() {
    if (phoneButton) phoneButton->setCaption(LL(phoneCaption()));
}

// --- what the player taps -------------------------------------------------

void SetLayer::callBackClick(Ref* sender) {
    PlayEffect(kClickSound);
    const auto* box = static_cast<ChooseBoxSprite*>(sender);
    const int setting = box->getTag();
    history->settingFlags[setting] = box->getCheckedState() ? 1 : 0;
    if (setting != kMusicSetting) return;
    if (box->getCheckedState())
        playLastMusic();
    else
        ChessStopMp3();
}

void SetLayer::callBackClose() {
    vxData->saveSettingFlag();
    if (battle) battle->startTime();
    removeFromParent();
}

void SetLayer::callBackSwitch() {
    if (funConst->YijieChannel || funConst->HuaweiChannel || funConst->GoogleChannel)
        AndroidChannelTool::getInstance()->sysYijieLoginout();
    if (funConst->XieyiSelectCancel) history->loginInfo->saveAgreeFalseLogin();
    vxToSetUserUniqueID("");
    returnToLogin();
}

void SetLayer::callBackCheck() {
    openScreen(UserPhoneLayer::create(hasPhone() ? UserPhoneLayer::kChange : UserPhoneLayer::kBind, this));
}

void SetLayer::callBackDelete() {
    DJPopLayer* question = DJPopLayer::create();
    question->setTitle(LL("zxzhts"));
    question->setTitleSize(kQuestionWidth);
    question->setCancelCallBack([question](Ref*) {
        PlayEffect(kClickSound);
        question->removeFromParent();
    });
    question->setConfirmCallBack([](Ref*) {
        PlayEffect(kClickSound);
        deleteAccount();
    });
    openScreen(question);
}
