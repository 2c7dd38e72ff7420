/*
 * Lets the player type a notice into an invisible edit box and mirrors the text in a wrapped
 * label. Each change in the box arrives in editBoxTextChanged, which rewrites the label.
 * Confirming sends the box's text, not the label's, to the opener, and the layer doesn't close
 * itself.
 */
#include "screens/guild/SetGuildNoticeLayer.h"

#include "screens/guild/GuildRoom.h"
#include "ui/kit/Kit.h"

// The box holds this layer as a plain delegate and is reference counted, so it may outlive the
// layer. It is null if init stopped early.
SetGuildNoticeLayer::~SetGuildNoticeLayer() {
    if (box) box->setDelegate(nullptr);
}

bool SetGuildNoticeLayer::init(EventDelegate* opener, const std::string& text) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    Sprite* frame = addGuildDialog(this, "img_ui/guild/guild/sub_interface/frame_3.png",
                                   "img_ui/guild/guild/sub_interface/text_3.png");
    const Vec2 corner{2, frame->getContentSize().height - 50};
    box = addTextBox(frame, "notice",
                     {.picture = "img_ui/guild/guild/sub_interface/frame_transparent.png",
                      .longest = kLongestGuildNotice,
                      .anchor = kAtTopLeft},
                     corner);
    box->setText(text);
    box->setOpacity(0);
    box->setDelegate(this);
    shown =
        addLabel(frame, "", {.size = 18, .color = kGuildText, .anchor = kAtTopLeft, .width = 414}, {12, corner.y - 8});
    shown->setLineHeight(24);
    shown->setString(text);
    addButton(frame, "confirm",
              {.picture = kRedButton, .captionPicture = "img_ui/text/text14.png", .anchor = kAtBottom},
              {middleOf(frame).x, 12}, [this] { clickConfirmMenu(); });
    return true;
}

void SetGuildNoticeLayer::editBoxTextChanged(EditBox*, const std::string& text) {
    // The hint for an empty text goes only into the label; the box stays empty, so confirming then
    // reports an empty notice.
    shown->setString(text.empty() ? LL("qingshurugonggao") : text);
}

void SetGuildNoticeLayer::clickConfirmMenu() {
    Json::Value report;
    report["type"] = "setNotice";
    report["notice"] = box->getText();
    // The opener may remove this layer inside childCallBack, while this function is still running.
    const RefPtr<Node> keep(this);
    if (EventDelegate* opener = delegate) opener->childCallBack(report, this);
}
