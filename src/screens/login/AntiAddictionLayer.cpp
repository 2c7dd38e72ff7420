/*
 * Fades a picture in and out on black, then adds the update screen and removes itself. The film
 * has its own path: when it completes or is skipped, it ends in the same step, ShowLogoLayer.
 */
#include "screens/login/AntiAddictionLayer.h"

#include "core/ChessApplication.h"
#include "core/ChessViewTool.h"
#include "platform/AutoUpdateScene.h"
#include "screens/login/SysLogoLayer.h"
#include "ui/kit/Kit.h"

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
    // Halved as whole numbers to keep the picture off half points: a width of 1137 gives 568.
    const Vec2 middle(static_cast<float>(static_cast<int>(screen.width) / 2),
                      static_cast<float>(static_cast<int>(screen.height) / 2));
    Sprite* advice = addPicture(this, "new_ui/main/gdj100.jpg", middle);
    advice->runAction(Sequence::create(FadeIn::create(kFadeIn), DelayTime::create(kShown), FadeOut::create(kFadeOut)));
    // The timer runs as long as the three actions together, 1.5 + 2 + 0.5 = 4 seconds, and both
    // use the same constants.
    scheduleOnce(&AntiAddictionLayer::ShowLogoLayer, kFadeIn + kShown + kFadeOut);
    // The next screen's ground is decoded meanwhile.
    Director::getInstance()->getTextureCache()->addImage(getRespath(SysLogoLayer::paintingFile().c_str(), 0, 1));
    return true;
}

void AntiAddictionLayer::ShowLogoLayer(float) {
    // The next screen is added before this one goes. If it cannot be made, this layer is removed
    // all the same.
    if (AutoUpdateScene* update = AutoUpdateScene::create()) ChessApplication::getInstance()->AddFunctionLayer(update);
    removeFromParent();
}

// --- the film -------------------------------------------------------------------

void AntiAddictionLayer::showVideo() {
    const std::string film = getRespath(kFilm, 0, 1);
    // Without the film file it returns before anything is put on the screen.
    if (!FileUtils::getInstance()->isFileExist(film)) return;
    addPicture(this, "img_ui/main/bg_max.png", uiScreenCentre());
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

    const Size seen = Director::getInstance()->getVisibleSize();
    addButton(this, "skip", {.picture = kSkipPicture, .press = Press::none, .sound = kSilent},
              {seen.width - 72, seen.height - 35}, [this] { clickSkipMenu(); });
}

void AntiAddictionLayer::videoEventCallback(Ref*, VideoPlayer::EventType event) {
    // Pausing or stopping does not lead on, only playing to the end. The short wait also means
    // that the player is not removed from inside its own callback.
    if (event == VideoPlayer::EventType::COMPLETED)
        scheduleOnce(&AntiAddictionLayer::videoPlayOverCallback, kAfterFilm);
}

void AntiAddictionLayer::videoPlayOverCallback(float dt) { ShowLogoLayer(dt); }

void AntiAddictionLayer::clickSkipMenu() {
    // The player is looked up by its tag, so skipping works without one too. Stopping is not
    // completing, so it starts no second timer, and the next screen comes without the half
    // second's wait.
    if (auto* player = getChildByTag<VideoPlayer>(kFilmTag)) player->stop();
    videoPlayOverCallback(0);
}
