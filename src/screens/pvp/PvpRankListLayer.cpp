/*
 * Frames the ranking list with a header and two tabs. Choosing a tab leads through showTab, which
 * swaps the header and tells the table view which rows to show. In the other direction, the table
 * view passes the server's reply to childCallBack, which fills in the player's own place.
 */
#include "screens/pvp/PvpRankListLayer.h"

#include "screens/pvp/PvpRankListTableView.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

const std::string kFolder = "img_ui/pvp/sub_interface/rank/";

} // namespace

bool PvpRankListLayer::init(int kind) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, kFolder + "frame_1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, kFolder + "text_1.png", {size.width / 2, size.height - 60});
    // The header and the list come before the tabs, because the tabs' callback uses rankNode,
    // rewardText and tableView.
    addHeader(frame);
    addButton(frame, "close", {.picture = "img_ui/vipshop/vipshop_btn_close.png", .sound = kCloseSound},
              {size.width - 64, size.height - 74}, [this] { removeFromParent(); });
    // The list gets this layer as its delegate and sends its request while being created; the
    // labels that the answer fills exist by then.
    tableView = uiAdd(frame, PvpRankListTableView::create(this, kind), {275, 60}, kAtBottomLeft);
    addTabs(frame);
    return true;
}

void PvpRankListLayer::addHeader(Sprite* frame) {
    const TextLook look{.size = 20, .color = {240, 240, 240}, .outline = Color4B(52, 79, 114, 255), .anchor = kAtLeft};
    const float y = frame->getContentSize().height - 105;
    // The player's own line hangs in one node, so that a single call hides it on the rewards tab.
    // Its labels stay empty until the reply comes.
    rankNode = uiAdd(frame, Node::create(), {});
    addPicture(rankNode, kFolder + "text_2.png", {294, y}, kAtLeft);
    addPicture(rankNode, kFolder + "text_3.png", {689, y}, kAtLeft);
    rankNumLab = addLabel(rankNode, "", look, {357, y});
    nameLab = addLabel(rankNode, "", look, {495, y});
    scoreNumLab = addLabel(rankNode, "", look, {749, y});
    rewardText = addPicture(frame, kFolder + "text_4.png", {294, y}, kAtLeft);
    rewardText->setVisible(false);
}

void PvpRankListLayer::addTabs(Sprite* frame) {
    TabBar* tabs = uiAdd(frame,
                         TabBar::create({.picture = kFolder + "btn_1_1.png",
                                         .chosenPicture = kFolder + "btn_1_2.png",
                                         .step = {0, -57},
                                         .text = {.size = 20, .color = {166, 178, 203}},
                                         .chosenColor = Color3B(245, 242, 196),
                                         .sound = kSilent},
                                        [this](int tab) { showTab(tab); }),
                         {});
    // The order in which tabs are added has to follow PvpRankListTableView::Tab, since showTab
    // compares the tab's index with that enum and hands it on.
    for (const auto& [name, key] : {std::pair{"rankItem0", "paihangbang"}, {"rankItem1", "paimingjiangli"}})
        tabs->addTab(name, LL(key));
    const float width = tabs->getTab(0)->getContentSize().width;
    tabs->setPosition({107 + width / 2, frame->getContentSize().height - 147});
    tabs->choose(PvpRankListTableView::kRanking);
}

void PvpRankListLayer::showTab(int tab) {
    rankNode->setVisible(tab == PvpRankListTableView::kRanking);
    rewardText->setVisible(tab != PvpRankListTableView::kRanking);
    tableView->updateTbvShow(tab);
}

// The player's own figures lie at the top level of the reply, beside the "lst" from which the
// table view takes its rows.
void PvpRankListLayer::childCallBack(Json::Value result) {
    rankNumLab->setString(std::to_string(jsonInt(result, "myRank")));
    nameLab->setString(jsonText(result, "nickname"));
    scoreNumLab->setString(std::to_string(jsonInt(result, "myScore")));
}
