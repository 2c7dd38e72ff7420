/*
 * Runs the start-up step between the first picture and the login. Entering the tree makes the
 * worker check for a patch; its callbacks then either remove this layer at once or show the bar
 * and start the download. A finished install removes the layer too, while a failed one opens a
 * dialog whose confirmation begins again with the check. Because onExit is what opens the login,
 * each way forward ends in removing the layer.
 */
#include "platform/AutoUpdateScene.h"

#include "core/ChessApplication.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "net/ServerTool.h"
#include "platform/AndroidTools.h"
#include "platform/ResourcePatch.h"
#include "screens/login/SysLogoLayer.h"
#include "ui/dialogs/PopLayer.h"
#include "ui/kit/Kit.h"

namespace {

// Seconds in which the bar glides to a newly reported percentage.
constexpr double kEasingTime = 0.3;
constexpr float kBytesOfMiB = 1048576;
constexpr float kTextDrop = 120, kBarDrop = 140; // below the middle
constexpr Color4B kTextEdge{102, 50, 0, 255};

// Java may have asked for them before the update brought others.
void readServers() {
    // One parsed table serves all three, so they can't disagree about a server.
    const Json::Value servers = ITools::getInstance()->readFileWithPath("json/dic_stateList.json");
    ITools::getInstance()->initData(servers);
    ServerTool::getInstance()->initData(servers);
    AndroidTools::getInstance()->initData(servers);
}

} // namespace

// The worker keeps a plain pointer to this scene, so it must be cleared before the scene is gone.
// There is no worker if init gave up early.
AutoUpdateScene::~AutoUpdateScene() {
    if (worker) worker->setDelegator(nullptr);
}

bool AutoUpdateScene::init() {
    if (!Layer::init()) return false;
    const Vec2 centre = uiScreenCentre();
    uiAdd(this, uiPicture(SysLogoLayer::paintingFile()), centre);
    statusLabel = addLabel(this, "", {.size = 16, .outline = kTextEdge}, centre - Vec2(0, kTextDrop));
    statusLabel->setVisible(false);
    barFrame = uiAdd(this, uiPicture("new_ui/main/hot_gx1.png"), centre - Vec2(0, kBarDrop));
    barFrame->setVisible(false);
    // Anchored at its left edge, so that setScaleX in updatePrecent lets it grow to the right
    // only.
    barFill =
        uiAdd(barFrame, uiPicture("new_ui/main/hot_gx2.png"), {0, barFrame->getContentSize().height / 2}, {0, 0.5f});
    worker = AutoUpdateWorker::create();
    worker->setDelegator(this);
    return true;
}

// Neither the layer manager nor the tutorial hears of this screen.
void AutoUpdateScene::onEnter() {
    Layer::onEnter();
    scheduleUpdate();
    worker->checkUpdate();
}

// When this layer alone is removed, its parent is still set and running; when the tree above it
// stops, the parent has stopped first. That difference decides whether the login opens.
void AutoUpdateScene::onExit() {
    Layer::onExit();
    // When the whole game ends there is nobody to log in.
    if (getParent() && getParent()->isRunning()) startLogin();
}

// The order counts: the tables and server addresses come from the patch that is there now, and
// must be in place before the login layer opens and the first messages go out.
void AutoUpdateScene::startLogin() {
    history->patchNumber = ResourcePatch::getNumber();
    vxData->ChessInitData();
    readServers();
    ChessApplication::getInstance()->AddFunctionLayer(SysLogoLayer::create(false));
    ServerTool::getInstance()->SendPlayerIdffaa();
    if (funConst->HuaweiChannel) ServerTool::getInstance()->SendHuaWeiUserPhoneId();
}

// --- what the worker tells -------------------------------------------------------

void AutoUpdateScene::checkUpdateCB(int result) {
    // A failed check (-1) is treated like no news (0), so a player without a connection still gets
    // to the login.
    if (result < 1) return removeFromParent();
    totalSize = getTotalSize(static_cast<float>(result));
    updatePrecent();
    statusLabel->setVisible(true);
    barFrame->setVisible(true);
    worker->downloadUpdate();
}

void AutoUpdateScene::updateProgressingCB(float fraction) { setLodingPercent(fraction * 100); }

void AutoUpdateScene::updateResultCB(bool ok) {
    if (ok) return removeFromParent();
    ChessApplication::getInstance()->AddFunctionLayer(PopLayer::create(PopType::updateFailed, this, 0, -158));
}

// All three go back to 0, or the bar would glide down from where the failed try left it.
void AutoUpdateScene::callBackConfirm() {
    shownPercent = startPercent = targetPercent = 0;
    updatePrecent();
    worker->checkUpdate();
}

// --- the bar -----------------------------------------------------------------------

float AutoUpdateScene::getTotalSize(float bytes) { return bytes / kBytesOfMiB; }

// Starts from what is shown, not from the old target, so a report that comes in mid-glide causes
// no jump.
void AutoUpdateScene::setLodingPercent(float percent) {
    startPercent = shownPercent;
    targetPercent = percent;
    sinceTarget = 0;
}

// Moves the shown value in a straight line. From 20 to a target of 60, 0.15 s is half of
// kEasingTime, so 40 is shown; from 0.3 s on it is exactly 60.
void AutoUpdateScene::update(float dt) {
    Layer::update(dt);
    sinceTarget += dt;
    const double way = std::min(sinceTarget / kEasingTime, 1.0);
    shownPercent = way < 1 ? static_cast<float>(startPercent + (targetPercent - startPercent) * way) : targetPercent;
    updatePrecent();
}

// The loaded amount is derived from the shown percentage, not from counted bytes, so text and bar
// agree: 40 percent of 50 MiB reads 20.00M/50.00M.
void AutoUpdateScene::updatePrecent() {
    statusLabel->setString(Fmt("%s(%.2fM/%.2fM)", LL("updateloading"), totalSize * shownPercent / 100, totalSize));
    barFill->setScaleX(shownPercent / 100);
}
