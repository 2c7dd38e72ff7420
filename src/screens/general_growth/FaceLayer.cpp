/*
 * Shows the avatars and frames in one grid with two tabs, next to a preview that joins the chosen
 * face with the chosen frame. A tap in the grid and a change of tab both end in preview(), which
 * stores the pair in faceId and frameId. The change button sends from these two fields, and the
 * local player data is written only when the reply arrives. The opener is then told, and the
 * dialog removes itself.
 */
#include "screens/general_growth/FaceLayer.h"

#include "ui/kit/Kit.h"
#include "ui/kit/RoundFace.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr int kTabSound = 147;

// The keys of a tab's texts.
struct TabTexts {
    const char *caption, *title, *owned;
};
// In the order of FaceTab, since a tab's number is used directly as the index here.
constexpr TabTexts kTabs[] = {{"tx", "txxz", "yongyouciwujiang"}, {"xk", "xkxz", "yongyoucixiangkuang"}};

// A missing "richang" row counts as open; only a row with isopen 0 withholds the frames.
bool areFramesOffered() {
    const FunctionIsOpen* daily = vxData->m_mFunctionIsOpen["richang"];
    return !daily || daily->isopen != 0;
}

} // namespace

bool FaceLayer::init(EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    openerDelegate = opener;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, "img_ui/actor_info/new/frame_1.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    titleLabel = addLabel(panel, "", {.size = 24, .color = {236, 226, 178}, .outline = Color4B::BLACK},
                          {size.width / 2, size.height - 29});
    addPicture(panel, "img_ui/actor_info/line2.png", {size.width / 2, size.height - 60})->setScaleX(2.6f);
    tableView = FaceTableView::create([this](const FaceDataShow& item) { preview(item); });
    panel->addChild(tableView);
    addPreview(panel);
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .press = Press::tint, .sound = kCloseSound},
              {size.width - 25, size.height - 25}, [this] { removeFromParent(); });
    // Must come last: addTabs() ends by choosing a tab, and showTab() writes to the title, the
    // grid and the preview parts.
    addTabs(panel);
    return true;
}

void FaceLayer::addPreview(Sprite* panel) {
    const Size size = panel->getContentSize();
    const float column = 0.75f * size.width;
    addPicture(panel, "img_ui/face/line.png", {size.width - 210, 20}, kAtBottomLeft);
    // Frame 1 only gives the sprite a picture to start with; preview() replaces it with the frame
    // in question.
    framePreview = addPicture(panel, faceFramePicture(1), {column + 40, size.height - 76}, kAtTopLeft);
    facePreview = addRoundFace(framePreview, {.top = 50});

    auto* box = Scale9Sprite::create(getRespath("img_ui/face/textBg.png", 0, 1), Rect(10, 10, 150, 20));
    box->setContentSize({205, 72});
    uiAdd(panel, box, {size.width - 3, size.height - 166}, kAtTopRight);
    infoLabel =
        addLabel(box, "", {.anchor = kAtTop, .width = 170}, {middleOf(box).x, box->getContentSize().height - 10});

    changeButton = addButton(panel, "change", {.picture = "img_ui/city_battle/btn_4_1.png", .caption = LL("genghuan")},
                             {column + 78, 126}, [this] { sendChoice(); });
}

void FaceLayer::addTabs(Sprite* panel) {
    const TabLook look{.picture = "img_ui/shop/new/btn_1.png",
                       .chosenPicture = "img_ui/shop/new/btn1_selected.png",
                       .step = {0, -57},
                       .text = {.size = 20, .outline = Color4B::BLACK, .spacing = 8},
                       .sound = kTabSound};
    TabBar* tabs = TabBar::create(look, [this](int tab) { showTab(static_cast<FaceTab>(tab)); });
    for (const TabTexts& texts : kTabs) tabs->addTab(texts.caption, LL(texts.caption));
    const Vec2 half = middleOf(tabs->getTab(kAvatarTab));
    uiAdd(panel, tabs, {713 + half.x, 405 - half.y});
    // Without the bar the avatar tab is still chosen below, so the dialog works as a plain avatar
    // picker.
    tabs->setVisible(areFramesOffered());
    tabs->choose(kAvatarTab);
}

// A choice that was not confirmed is dropped.
void FaceLayer::showTab(FaceTab tab) {
    titleLabel->setString(LL(kTabs[tab].title));
    // Before preview(), which asks the grid for its present tab to pick the "owned" text.
    tableView->upDateShowByType(tab);
    preview({history->playerInfo->getFaceID(), history->playerInfo->getFaceCircleID(), true, ""});
}

// An item that is not owned can be looked at but not sent: the button goes, and the text tells how
// to get it.
void FaceLayer::preview(const FaceDataShow& item) {
    faceId = item.faceId;
    frameId = item.frameId;
    showRoundFace(facePreview, faceId);
    uiSetPicture(framePreview, faceFramePicture(frameId));
    changeButton->setVisible(item.owned);
    infoLabel->setString(item.owned ? LL(kTabs[tableView->getTab()].owned) : item.howToGet);
}

void FaceLayer::sendChoice() {
    // The reply uses copies of the pair that was sent, as a tap made while the request runs
    // changes faceId and frameId.
    const auto onReply = [this, face = faceId, frame = frameId](const Json::Value&) {
        history->playerInfo->setFaceID(face);
        history->playerInfo->setFaceCircleID(frame);
        updateState();
        toast(LL("chenggong"), News::good);
        removeFromParent();
    };
    // Only the half that belongs to the tab is sent; the other half is what the player wore when
    // the grid was filled.
    if (tableView->getTab() == kAvatarTab)
        ITools::getInstance()->call("updateFaceID", NetForm::ofPlayer().add("faceID", faceId), this, onReply);
    else
        ITools::getInstance()->call("updateFaceBG", NetForm::ofPlayer().add("faceBG", frameId), this, onReply);
}

void FaceLayer::updateState() {
    if (openerDelegate) openerDelegate->updateState();
}
