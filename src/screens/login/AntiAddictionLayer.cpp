#include "screens/login/AntiAddictionLayer.h"

#include "core/ChessApplication.h"
#include "core/ChessViewTool.h"
#include "platform/AutoUpdateScene.h"
#include "ui/kit/UiParts.h"

namespace {

constexpr float kFadeIn = 1.5f, kShown = 2, kFadeOut = 0.5f;
constexpr const char* kFilm = "mp4/logo.mp4";
constexpr const char* kSkipPicture = "mp4/btn_skip.png";
constexpr int kFilmTag = 1000;
constexpr float kAfterFilm = 0.5f;

} // namespace

bool AntiAddictionLayer::init() {
    if (!Layer::init()) return false;
    addChild(LayerColor::create(Color4B::BLACK));
    const DSizeF& screen = ChessViewTool::getInstance()->getFullSize();
    const Vec2 middle(static_cast<float>(static_cast<int>(screen.width) / 2),
                      static_cast<float>(static_cast<int>(screen.height) / 2));
    Sprite* advice = uiAdd(this, uiPicture("new_ui/main/gdj100.jpg"), middle);
    advice->runAction(Sequence::create(FadeIn::create(kFadeIn), DelayTime::create(kShown), FadeOut::create(kFadeOut)));
    scheduleOnce(&AntiAddictionLayer::ShowLogoLayer, kFadeIn + kShown + kFadeOut);
    return true;
}

void AntiAddictionLayer::ShowLogoLayer(float) {
    if (AutoUpdateScene* update = AutoUpdateScene::create()) ChessApplication::getInstance()->AddFunctionLayer(update);
    removeFromParent();
}

// --- the film -------------------------------------------------------------------

void AntiAddictionLayer::showVideo() {
    const std::string film = getRespath(kFilm, 0, 1);
    if (!FileUtils::getInstance()->isFileExist(film)) return;
    uiAdd(this, uiPicture("img_ui/main/bg_max.png"), uiScreenCentre());
    VideoPlayer* player = uiAdd(this, VideoPlayer::create(), uiScreenCentre());
    const DSizeF& screen = ChessViewTool::getInstance()->getFullSize();
    player->setFullScreenEnabled(true);
    player->setKeepAspectRatioEnabled(true);
    player->setContentSize(Size(std::trunc(screen.width), std::trunc(screen.height)));
    player->setTag(kFilmTag);
    player->setTouchEnabled(false);
    player->addEventListener([this](Ref* sender, VideoPlayer::EventType event) { videoEventCallback(sender, event); });
    player->setFileName(film);
    player->play();

    MenuItemSprite* skip = MenuItemSprite::create(uiPicture(kSkipPicture), uiPicture(kSkipPicture),
                                                  [this](Ref* item) { clickSkipMenu(item); });
    const Size seen = Director::getInstance()->getVisibleSize();
    skip->setPosition(seen.width - 72, seen.height - 35);
    addChild(Menu::createWithItem(skip), 1);
}

void AntiAddictionLayer::videoEventCallback(Ref*, VideoPlayer::EventType event) {
    if (event == VideoPlayer::EventType::COMPLETED)
        scheduleOnce(&AntiAddictionLayer::videoPlayOverCallback, kAfterFilm);
}

void AntiAddictionLayer::videoPlayOverCallback(float dt) { ShowLogoLayer(dt); }

void AntiAddictionLayer::clickSkipMenu(Ref*) {
    if (auto* player = getChildByTag<VideoPlayer>(kFilmTag)) player->stop();
    videoPlayOverCallback(0);
}
