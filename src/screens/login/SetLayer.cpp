#include "screens/login/SetLayer.h"

#include "battle/view/BattleScreen.h"
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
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
#include "ui/kit/DialogParts.h"
#include "ui/kit/PictureButton.h"

struct SetLayer::Look {
    const char *panel, *titleBar, *title, *ground, *close;
    Vec2 titlePlace, groundPlace, closePlace;
    Vec2 settings; // from which their rows are counted
    Vec2 name, code;
};

struct SetLayer::ButtonLook {
    const char *picture, *caption;
    float fontSize;
    float lift; // of the caption, from the middle
    Vec2 place, anchor;
};

namespace {

constexpr int kMusic = 0;
constexpr const char* kSettings[] = {"tingbeijingyinyue", "tingyinxiao", "zhandoushixianshixuetiao",
                                     "zhandoushixianshizhanchangsuoluetu"};
constexpr float kRows[] = {10, -45, -100, -155};

enum { kDelete = 0, kAgreements = 1 }; // tags of buttons
enum { kCaption = 1 };                 // tag on their pictures

constexpr Vec2 kLeft{0, 0.5f}, kTopLeft{0, 1}, kTopRight{1, 1};
constexpr Color4B kCodeColor{155, 165, 185, 255};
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

void deleteAccount() {
    returnToLogin();
    ChessApplication::getInstance()->AddFunctionLayer(DeleteLayer::create(), kPageOrder);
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
                                    {285, 271},
                                    {25, 2},
                                    {567, 25},
                                    {40, 177},
                                    {345, 182},
                                    {345, 150}};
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
    Sprite* panel = uiAdd(this, uiPicture(look->panel), uiScreenCentre());
    uiAdd(panel, uiPicture(look->ground), look->groundPlace, {0, 0});
    Sprite* bar = uiAdd(panel, uiPicture(look->titleBar), look->titlePlace, {0.5f, 1});
    uiAdd(bar, uiPicture(look->title), middleOf(bar) + Vec2(0, 2));
    uiAddMenu(bar, uiTintingButton(look->close, [this](Ref* sender) { callBackClose(sender); }), look->closePlace,
              {1, 0.5f});
    addSettings(panel);
    addAccountName(panel);
    addAccountButtons(panel);
}

void SetLayer::addSettings(Node* panel) {
    for (size_t setting = 0; setting < std::size(kSettings); ++setting) {
        auto* box = ChooseBoxSprite::create(uiLabel(LL(kSettings[setting]), 20), this,
                                            static_cast<ChooseBoxSprite::Selector>(&SetLayer::callBackClick));
        uiAdd(panel, box, look->settings + Vec2(0, kRows[setting]), {0, 0});
        box->setTag(static_cast<int>(setting));
        box->setCheckedState(history->settingFlags[setting] != 0);
    }
}

void SetLayer::addAccountName(Node* panel) {
    uiAdd(panel, uiLabel(accountName(), 20), look->name, kLeft);
    const Label* caption = uiAdd(panel, uiLabel(LL("neiheid"), 16, kCodeColor), look->code, kLeft);
    const float end = look->code.x + caption->getContentSize().width;
    uiAdd(panel, uiLabel(ServerTool::getInstance()->getCurCode(), 16, kCodeColor), {end + 2, look->code.y}, kLeft);
}

void SetLayer::addAccountButtons(Node* panel) {
    if (isBattleLook) {
        if (ServerTool::getInstance()->getUploadAuthority() == 0) return;
        addButton(panel, {"img_ui/war_ui/war_btn2.png", "shangchuancundang", 18, 0, {345, 105}, kTopLeft},
                  &SetLayer::clickuploadFileMenu);
        return;
    }
    const bool isOwnAccount = history->loginInfo->getLoginId() == LoginInfo::account;
    const Vec2 switchPlace = isOwnAccount ? Vec2(345, 126) : kSwitchOfChannels;
    addButton(panel, {"img_ui/login/btn2.png", "qiehuanzhanghao", 18, 0, switchPlace, kTopLeft},
              &SetLayer::callBackSwitch);
    if (isOwnAccount)
        phoneButton = addButton(panel, {"img_ui/login/btn1.png", phoneCaption(), 18, 0, {345, 72}, kTopLeft},
                                &SetLayer::callBackCheck);
    addButton(panel, {"img_ui/actor_info/menu_btn15.png", "zxzh", 16, 5, {345, 174}, kTopLeft},
              &SetLayer::callBackDelete)
        ->setTag(kDelete);
    addButton(panel, {"img_ui/actor_info/menu_btn16.png", "ysxy123", 16, 5, {553, 174}, kTopRight},
              &SetLayer::callBackDelete)
        ->setTag(kAgreements);
}

MenuItemSprite* SetLayer::addButton(Node* panel, const ButtonLook& wanted, void (SetLayer::*tapped)(Ref*)) {
    MenuItemSprite* button = uiTintingButton(wanted.picture, [this, tapped](Ref* sender) { (this->*tapped)(sender); });
    for (Node* image : {button->getNormalImage(), button->getSelectedImage()}) {
        Label* caption =
            uiAdd(image, uiLabel(LL(wanted.caption), wanted.fontSize), middleOf(image) + Vec2(0, wanted.lift));
        caption->setColor(image->getColor());
        caption->setTag(kCaption);
    }
    uiAddMenu(panel, button, wanted.place, wanted.anchor);
    return button;
}

void SetLayer::updateParentShow() {
    if (!phoneButton) return;
    for (Node* image : {phoneButton->getNormalImage(), phoneButton->getSelectedImage()})
        image->getChildByTag<Label>(kCaption)->setString(LL(phoneCaption()));
}

// --- what the player taps -------------------------------------------------

void SetLayer::callBackClick(Ref* sender) {
    PlayEffect(kClickSound);
    const auto* box = static_cast<ChooseBoxSprite*>(sender);
    const int setting = box->getTag();
    history->settingFlags[setting] = box->getCheckedState() ? 1 : 0;
    if (setting != kMusic) return;
    if (box->getCheckedState())
        ChessPlayMp3(history->curMusicId, isBattleLook);
    else
        ChessStopMp3();
}

void SetLayer::callBackClose(Ref*) {
    PlayEffect(kCloseSound);
    vxData->saveSettingFlag();
    if (battle) battle->startTime();
    removeFromParent();
}

void SetLayer::callBackSwitch(Ref*) {
    if (funConst->YijieChannel || funConst->HuaweiChannel || funConst->GoogleChannel)
        AndroidChannelTool::getInstance()->sysYijieLoginout();
    PlayEffect(kClickSound);
    if (funConst->XieyiSelectCancel) history->loginInfo->saveAgreeFalseLogin();
    vxToSetUserUniqueID("");
    returnToLogin();
}

void SetLayer::callBackCheck(Ref*) {
    PlayEffect(kClickSound);
    openScreen(UserPhoneLayer::create(hasPhone() ? UserPhoneLayer::kChange : UserPhoneLayer::kBind, this));
}

void SetLayer::callBackDelete(Ref* button) {
    PlayEffect(kClickSound);
    const int tag = static_cast<Node*>(button)->getTag();
    if (tag == kAgreements) return openScreen(PrivacyAgreementLayer::create(nullptr, 0));
    if (tag != kDelete) return;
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

// The server takes saves by itself.
void SetLayer::clickuploadFileMenu(Ref*) { PlayEffect(kClickSound); }
