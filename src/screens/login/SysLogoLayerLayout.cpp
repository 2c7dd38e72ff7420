// How the logo and login screen is put together.
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/GameSettings.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "platform/JavaCalls.h"
#include "screens/login/AgeChildrenLayer.h"
#include "screens/login/AgreementTick.h"
#include "screens/login/SysLogoLayer.h"
#include "ui/kit/PictureButton.h"

namespace {

constexpr const char* kLogoFile = "special_effect/logo_eff.ExportJson";
const Color3B kServerName{251, 210, 19};

Armature* playLogo(const char* movement) {
    Armature* logo = Armature::create("logo_eff");
    logo->getAnimation()->play(movement);
    return logo;
}

std::string versionText() {
    const std::string reported = statGetDeviceParams(kStatVersion).getChar();
    const std::string version = Fmt("%s%s", LL("banbenhao"), reported.empty() ? Application::getVersion() : reported);
    return history->patchNumber == 0 ? version : Fmt("%s.%d", version, history->patchNumber);
}

Label* outlined(Label* label, const Color4B& color = Color4B::BLACK) {
    label->enableOutline(color, 1);
    return label;
}

Sprite* enterPicture() {
    constexpr float kCaptionRise = 5;
    Sprite* picture = uiPicture("img_ui/login/btn6.png");
    const Size size = picture->getContentSize();
    uiAdd(picture, outlined(uiLabel(LL("jinruyouxi"), 24)), {size.width / 2, size.height / 2 + kCaptionRise});
    return picture;
}

template <class T>
T* place(T* item, const Vec2& position, const Vec2& anchor = {0.5f, 0.5f}) {
    item->setAnchorPoint(anchor);
    item->setPosition(position);
    return item;
}

} // namespace

SysLogoLayer::~SysLogoLayer() {
    ArmatureDataManager::getInstance()->removeArmatureFileInfo(getRespath(kLogoFile, 0, 1));
}

void SysLogoLayer::initControl() {
    Sprite* painting = addPainting();
    addLogo(painting);
    addTexts(painting);
    addServerBar(painting);
    menu = Menu::create();
    menu->setVisible(false);
    painting->addChild(menu, 1);
    addButtons(painting->getContentSize());
}

// It is larger than any screen: as much of its middle shows as there is room for.
Sprite* SysLogoLayer::addPainting() {
    Sprite* painting = uiPicture(funConst->GoogleChannel ? "new_ui/main/logo_bg2.jpg" : "new_ui/main/logo_bg1.jpg");
    const Size full = painting->getContentSize();
    const Size seen = Director::getInstance()->getVisibleSize();
    painting->setTextureRect(
        Rect((full.width - seen.width) / 2, (full.height - seen.height) / 2, seen.width, seen.height));
    return uiAdd(this, painting, uiScreenCentre());
}

void SysLogoLayer::addLogo(Sprite* painting) {
    constexpr float kSmall = 0.66f;
    ArmatureDataManager::getInstance()->addArmatureFileInfo(getRespath(kLogoFile, 0, 1));
    const Size size = painting->getContentSize();
    Armature* small = playLogo("logo");
    small->setScale(kSmall);
    const Size shown = small->getBoundingBox().size;
    uiAdd(painting, small, {shown.width / 2 + 10, size.height - shown.height / 2 - 3});

    const Vec2 middle(size.width / 2, size.height / 2);
    Armature* intro = uiAdd(painting, playLogo("logo1"), middle);
    intro->getAnimation()->setMovementEventCallFunc([=](Armature* logo, MovementEventType type, const std::string&) {
        if (type != MovementEventType::COMPLETE) return;
        uiAdd(painting, playLogo("logo2"), middle);
        logo->removeFromParent();
    });
}

void SysLogoLayer::addTexts(Sprite* painting) {
    constexpr float kBlink = 0.8f;
    const Size size = painting->getContentSize();
    tapPrompt = uiAdd(painting, uiPicture("img_ui/login/click_text.png"), {size.width / 2, 80});
    tapPrompt->runAction(RepeatForever::create(Sequence::create(FadeIn::create(kBlink), FadeOut::create(kBlink))));
    tapPrompt->setVisible(false);

    const bool isPublishedHere = !funConst->GoogleChannel;
    uiAdd(painting, outlined(uiLabel(LL("gdzjnum"), 14)), {5, 25}, {0, 0})->setVisible(isPublishedHere);
    uiAdd(painting, outlined(uiLabel(LL("gdzjnum2"), 14)), {5, 5}, {0, 0})->setVisible(isPublishedHere);
    uiAdd(painting, outlined(uiLabel(versionText(), 16)), {size.width - 5, 5}, {1, 0});
}

void SysLogoLayer::addServerBar(Sprite* painting) {
    serverBar = uiAdd(painting, uiPicture("img_ui/login/bg7.png"), {painting->getContentSize().width / 2, 160});
    serverBar->setVisible(false);
    const Size size = serverBar->getContentSize();
    namedLabels["serverSatetLab"] = uiAdd(serverBar, outlined(uiLabel("", 24)), {54, size.height / 2});
    Label* name = namedLabels["serverNameLab"] = uiAdd(serverBar, uiLabel("", 24), {size.width / 2, size.height / 2});
    name->setColor(kServerName);
}

void SysLogoLayer::addButtons(const Size& size) {
    const Vec2 bar = serverBar->getPosition();
    menu->addChild(place(
        MenuItemLabel::create(outlined(uiLabel(LL("dianjihuanqu"), 24)), [this](Ref* item) { changeServer(item); }),
        bar + Vec2(170, 0)));

    MenuItemSprite* enter =
        MenuItemSprite::create(enterPicture(), enterPicture(), [this](Ref* item) { callbackEnterGame(item); });
    uiShrinkPressed(enter);
    menu->addChild(place(enter, {size.width / 2, 70}));

    addPageLinks({bar.x + 350, size.height / 2 + 75});
    agreement = AgreementTick::create({size.width / 2 - 220, 120}, history->loginInfo->loadMiAgreeLogin());
    menu->addChild(agreement);

    const char* const rating = funConst->MiChannel ? "img_ui/login/child16.png" : "img_ui/login/children_info.png";
    MenuItemSprite* age = uiShrinkingButton(rating, [](Ref*) {
        playSound(0);
        ChessApplication::getInstance()->AddFunctionLayer(AgeChildrenLayer::create());
    });
    menu->addChild(place(age, {40, size.height - 30}));
}

void SysLogoLayer::addPageLinks(const Vec2& first) {
    constexpr float kStep = 25;
    const std::pair<const char*, const char*> links[] = {
        {LL("wangluobeianhao"), "filingPage"}, {LL("grxxsj"), "collectedDataPage"},
        {LL("dsfxxgx"), "sharedDataPage"},     {LL("etbhzy"), "childrenPrivacyPage"},
        {LL("ysbhzy"), "privacyPage"},         {LL("yxyxyhxy"), "userAgreementPage"},
    };
    Vec2 next = first;
    for (const auto& [text, page] : links) {
        Label* label = outlined(uiLabel(text, 20), Color4B::BLUE);
        menu->addChild(
            place(MenuItemLabel::create(
                      label, [page = page](Ref*) { Application::openURL(GameSettings::getInstance().getText(page)); }),
                  next));
        next.y -= kStep;
    }
}
