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
#include "ui/kit/Kit.h"

namespace {

// The destructor must name this file exactly as addLogo() did, because the manager keeps loaded
// armature data by its path.
constexpr const char* kLogoFile = "special_effect/logo_eff.ExportJson";
const Color3B kServerName{251, 210, 19};

const TextLook kLargeText{.size = 24, .outline = Color4B::BLACK};
constexpr float kPressedText = 1.2f; // a text grows under the finger

// Works only after addLogo() has loaded the data, or the name "logo_eff" isn't known. Of the
// movements, "logo" is for the small copy in the corner, "logo1" opens the screen and "logo2"
// takes its place.
Armature* playLogo(const char* movement) {
    Armature* logo = Armature::create("logo_eff");
    logo->getAnimation()->play(movement);
    return logo;
}

// Patch 0 adds nothing: package 1.4 shows as 1.4 after the caption, and with patch 3 as 1.4.3.
std::string versionText() {
    const std::string version = LL("banbenhao") + packageVersion();
    return history->patchNumber == 0 ? version : Fmt("%s.%d", version, history->patchNumber);
}

} // namespace

// Drops the data that addLogo() loaded, which the manager would otherwise keep after the screen is
// gone.
SysLogoLayer::~SysLogoLayer() {
    ArmatureDataManager::getInstance()->removeArmatureFileInfo(getRespath(kLogoFile, 0, 1));
}

// The order matters: addPainting() fixes the size that the other steps measure by, and
// addButtons() needs both the menu, which it fills, and the server bar, whose position it reads.
// The menu starts hidden and its buttons with it.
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

std::string SysLogoLayer::paintingFile() {
    return funConst->GoogleChannel ? "new_ui/main/logo_bg2.jpg" : "new_ui/main/logo_bg1.jpg";
}

// It is larger than any screen: as much of its middle shows as there is room for.
Sprite* SysLogoLayer::addPainting() {
    Sprite* painting = uiPicture(paintingFile());
    const Size full = painting->getContentSize();
    const Size seen = Director::getInstance()->getVisibleSize();
    // The cut also becomes the painting's content size, so the later steps place things by the
    // edges of the screen and not of the whole picture. With a picture of 1600 x 900 and a screen
    // of 1280 x 720 it starts at (160, 90).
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
    // Taken after setScale(), since the bounding box counts the scale in. A box of 200 x 100 on a
    // painting 720 high puts the logo at (110, 667).
    const Size shown = small->getBoundingBox().size;
    uiAdd(painting, small, {shown.width / 2 + 10, size.height - shown.height / 2 - 3});

    const Vec2 middle(size.width / 2, size.height / 2);
    Armature* intro = uiAdd(painting, playLogo("logo1"), middle);
    // Events other than the end of the movement, such as its start, also arrive here and are
    // passed over.
    intro->getAnimation()->setMovementEventCallFunc([=](Armature* logo, MovementEventType type, const std::string&) {
        if (type != MovementEventType::COMPLETE) return;
        uiAdd(painting, playLogo("logo2"), middle);
        // Comes last: it can free the armature and with it this callback, which holds the painting
        // and the place used above.
        logo->removeFromParent();
    });
}

void SysLogoLayer::addTexts(Sprite* painting) {
    constexpr float kBlink = 0.8f;
    const Size size = painting->getContentSize();
    tapPrompt = addPicture(painting, "img_ui/login/click_text.png", {size.width / 2, 80});
    // One blink takes 1.6 seconds. It fades the opacity only, so hiding and showing the prompt
    // remains a matter of setVisible().
    tapPrompt->runAction(RepeatForever::create(Sequence::create(FadeIn::create(kBlink), FadeOut::create(kBlink))));
    tapPrompt->setVisible(false);

    // On the Google channel both lines are still made, but hidden.
    const bool isPublishedHere = !funConst->GoogleChannel;
    const TextLook small{.size = 14, .outline = Color4B::BLACK, .anchor = kAtBottomLeft};
    addLabel(painting, LL("gdzjnum"), small, {5, 25})->setVisible(isPublishedHere);
    addLabel(painting, LL("gdzjnum2"), small, {5, 5})->setVisible(isPublishedHere);
    addLabel(painting, versionText(), {.size = 16, .outline = Color4B::BLACK, .anchor = kAtBottomRight},
             {size.width - 5, 5});
}

void SysLogoLayer::addServerBar(Sprite* painting) {
    serverBar = addPicture(painting, "img_ui/login/bg7.png", {painting->getContentSize().width / 2, 160});
    serverBar->setVisible(false);
    const Size size = serverBar->getContentSize();
    // The labels belong to the bar and the map only points at them. A lookup has to use these keys
    // letter for letter.
    namedLabels["serverSatetLab"] = addLabel(serverBar, "", kLargeText, {54, size.height / 2});
    namedLabels["serverNameLab"] = addLabel(serverBar, "", {.size = 24, .color = kServerName}, middleOf(serverBar));
}

void SysLogoLayer::addButtons(const Size& size) {
    const Vec2 bar = serverBar->getPosition();
    // Placed from the bar's position, so it moves along if the bar is moved.
    addButton(menu, "changeServer", {.caption = LL("dianjihuanqu"), .text = kLargeText, .pressedScale = kPressedText},
              bar + Vec2(170, 0), [this] { changeServer(); });
    addButton(
        menu, "enterGame",
        {.picture = "img_ui/login/btn6.png", .caption = LL("jinruyouxi"), .text = kLargeText, .captionShift = {0, 5}},
        {size.width / 2, 70}, [this] { callbackEnterGame(); });

    addPageLinks({bar.x + 350, size.height / 2 + 75});
    addPicture(menu, "img_ui/bg/text_ground.png", {size.width / 2 - 40, 116})->setScaleX(1.5f);
    agreement = AgreementTick::create({size.width / 2 - 220, 120}, history->loginInfo->loadMiAgreeLogin());
    menu->addChild(agreement);

    const char* const rating = funConst->MiChannel ? "img_ui/login/child16.png" : "img_ui/login/children_info.png";
    // The button itself is silent because its handler plays the sound.
    addButton(menu, "ageRating", {.picture = rating, .sound = kSilent}, {40, size.height - 30}, [] {
        playSound(0);
        openScreen(AgeChildrenLayer::create());
    });
}

void SysLogoLayer::addPageLinks(const Vec2& first) {
    constexpr float kStep = 25;
    const std::pair<const char*, const char*> links[] = {
        {LL("wangluobeianhao"), "filingPage"}, {LL("grxxsj"), "collectedDataPage"},
        {LL("dsfxxgx"), "sharedDataPage"},     {LL("etbhzy"), "childrenPrivacyPage"},
        {LL("ysbhzy"), "privacyPage"},         {LL("yxyxyhxy"), "userAgreementPage"},
    };
    // The ground is centred on the column. Six links have five steps between them, 125 in all, so
    // its middle lies 62.5 below the first link. Another entry in the table shifts it by itself.
    constexpr float kLinksBelow = std::size(links) - 1;
    addPicture(menu, "img_ui/login/links_ground.png", first - Vec2(0, kStep * kLinksBelow / 2));
    Vec2 next = first;
    for (const auto& [text, page] : links) {
        const ButtonLook link{.caption = text,
                              .text = {.size = 20, .outline = Color4B::BLUE},
                              .pressedScale = kPressedText,
                              .sound = kSilent};
        // The page's key doubles as the button's name. The handler copies the pointer, which stays
        // good after the loop because it points to a literal, and looks the address up only at the
        // tap.
        addButton(menu, page, link, next,
                  [page = page] { Application::openURL(GameSettings::getInstance().getText(page)); });
        next.y -= kStep;
    }
}
