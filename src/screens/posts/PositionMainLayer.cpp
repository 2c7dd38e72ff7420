/*
 * Lists the posts of one kind at a time, with the player's prestige and tokens below, and carries
 * out what the post dialog asks for. The tabs change curKind and reload the list. Orders arrive in
 * updateShow and go to the server; the answer is written to history first, and the list and the
 * prestige are redrawn from there. hasOpened remembers that a post was opened, so that close can
 * pass the change on.
 */
#include "screens/posts/PositionMainLayer.h"

#include "core/ChessApplication.h"
#include "data/PostRules.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "screens/posts/PositionAttrLayer.h"
#include "screens/posts/PostTableView.h"
#include "screens/posts/Posts.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr int kHelp = 105;

} // namespace

bool PositionMainLayer::init(EventDelegate* opener) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    addChild(LayerColor::create(kGuideVeil));
    initControl();
    return true;
}

// --- building ---------------------------------------------------------------

void PositionMainLayer::initControl() {
    // Other screens have the same panel without the strip along its lower edge.
    constexpr float kEdge = 24, kStrip = 44;
    const Size plain = uiPicture(postPicture("pannel_1"))->getContentSize();
    // The edges of 24 keep their shape and the middle alone stretches. A picture of 500 by 300 has
    // a middle of 452 by 252, and the panel becomes 344 high.
    const Rect middle(kEdge, kEdge, plain.width - 2 * kEdge, plain.height - 2 * kEdge);
    panel =
        uiAdd(this, Scale9Sprite::create(getRespath(postPicture("pannel_1").c_str(), 0, 1), middle), uiScreenCentre());
    // The panel must grow before its size is read, since the parts below are placed from the
    // enlarged height.
    panel->setContentSize(Size(plain.width, plain.height + kStrip));
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, postPicture("text_1"), {width / 2, height - 14}, kAtTop);
    addPicture(panel, postPicture("frame_6"), {9, height - 89}, kAtTopLeft);
    curKind = PostTableView::kMilitary;
    list = uiAdd(panel, PostTableView::create(this, curKind), {18, 66}, kAtBottomLeft);
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {width - 10, height - 10}, [this] { close(); });
    addButton(panel, "help", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtTopRight},
              {width - 70, height - 48}, [] { openScreen(ActorDetailGuideLayer::create(kHelp)); });
    // The tabs come after the list, because their callback reloads it.
    addTabs();
    addPrestige();
    showPrestige();
}

void PositionMainLayer::addTabs() {
    const TabLook look{.picture = postPicture("frame_5_2"),
                       .chosenPicture = postPicture("frame_5_1"),
                       .step = {106, 0},
                       .text = {.color = kPostTextColor}};
    TabBar* tabs = TabBar::create(look, [this](int tab) {
        // Tabs count from 0 and kinds from kMilitary, so the first tab is the military kind and
        // the second the one after it. Another order of the tabs would show the wrong posts.
        curKind = tab + PostTableView::kMilitary;
        list->reloadTableView(curKind);
    });
    uiAdd(panel, tabs, {65, panel->getContentSize().height - 70}, kAtBottomLeft);
    const auto addTab = [&](const char* name, const char* caption, const char* icon) {
        PictureButton* tab = tabs->addTab(name, LL(caption));
        addPicture(tab, postPicture(icon), {18, middleOf(tab).y});
    };
    addTab("attacheBtn", "wuguan", "icon1_1");
    addTab("civilianBtn", "wenguan", "icon1_2");
    tabs->choose(0);
}

// From the left to the right, below the list.
void PositionMainLayer::addPrestige() {
    Sprite* emblem = addPicture(panel, postPicture("icon2_1"), {20, 10}, kAtBottomLeft);
    iconLvTxt =
        addLabel(emblem, "", {.color = kPostTextColor, .outline = Color4B(225, 152, 36, 255)}, middleOf(emblem));

    Sprite* bar = addPicture(panel, postPicture("slider1_1"), {emblem->getContentSize().width + 34, 15}, kAtBottomLeft);
    sliderSp = addPicture(bar, postPicture("slider1_2"), {2, 2}, kAtBottomLeft);
    sliderSum = addLabel(bar, "", {.color = kPostTextColor}, middleOf(bar));

    // The button and the tokens are placed from the right edge of what stands before them, so they
    // move along if a picture gets wider.
    const Vec2 next{bar->getBoundingBox().getMaxX() + 18, bar->getPositionY()};
    const Node* attributes = addButton(panel, "attributes", {.picture = postPicture("btn_1"), .anchor = kAtBottomLeft},
                                       next, [] { openScreen(PositionAttrLayer::create()); });
    Sprite* tokens = addPicture(panel, postPicture("frame_7"), next + Vec2(attributes->getContentSize().width + 46, -4),
                                kAtBottomLeft);
    goodSum = addLabel(tokens, "", {.size = 16, .color = kPostTextColor}, {78, middleOf(tokens).y});
    iconLvTxt->setName("iconLvTxt");
    sliderSum->setName("sliderSum");
    goodSum->setName("goodSum");
}

void PositionMainLayer::showPrestige() {
    // Experience beyond the target is shown as a full bar: 130 of 100 reads "100/100". With 30 of
    // 120 the bar is scaled to 0.25, and a target of 0 leaves it empty instead of dividing by
    // zero.
    const int target = history->getPostMaxExp(), reached = std::min(history->postExp, target);
    iconLvTxt->setString(std::to_string(history->getPostLv()));
    sliderSum->setString(Fmt("%d/%d", reached, target));
    sliderSp->setScaleX(target > 0 ? static_cast<float>(reached) / static_cast<float>(target) : 0);
    goodSum->setString(std::to_string(history->getConsumeNum(kPostToken)));
}

// --- what happens to posts --------------------------------------------------

void PositionMainLayer::updateState() { list->reloadTableView(curKind); }

// The kind decides how to read the value: for kOpenPost it is the post's id, for anything else a
// post and a general packed into one number.
void PositionMainLayer::updateShow(int value, int kind) {
    ITools* tools = ITools::getInstance();
    if (kind == kOpenPost)
        return tools->call("openPost", NetForm::ofPlayer().add("id", value), this,
                           [this](const Json::Value& result) { takeOpenedPosts(result); });
    // Undoes the packing of PositionInfoLayer: with a factor of 1000, 12345 would be post 12 and
    // general 345.
    const int postId = value / kPostFactor, heroId = value % kPostFactor;
    tools->call("setPostToHero", NetForm::ofPlayer().add("id", postId).add("heroID", heroId), this,
                [this, postId, heroId](const Json::Value&) {
                    // The holder is booked after the server has answered, and before the reload,
                    // so the list shows the new one.
                    bookPostHolder(postId, heroId);
                    updateState();
                });
}

void PositionMainLayer::takeOpenedPosts(const Json::Value& result) {
    // The current values are passed along as fallbacks for an answer that lacks these fields.
    history->setMoney(jsonCount(result, "silver", history->getMoney()));
    history->postExp = jsonCount(result, "postEXP", history->postExp);
    if (const Json::Value& posts = jsonMember(result, "postInfo"); posts.isObject()) {
        history->handlePostData();
        // The holders are replaced as a whole, while the loop below just adds to the open posts
        // and removes none.
        history->postHeroMap = jsonIds(posts);
        for (const auto& [post, holder] : history->postHeroMap) history->openPosts[post] = 1;
    }
    // The spent goods are booked before showPrestige, which reads the number of tokens from
    // history.
    history->onHttpConsumeReduce(result);
    hasOpened = true;
    showPrestige();
    updateState();
}

// A post that was opened counts for all generals.
void PositionMainLayer::close() {
    // Telling the opener may lead to this layer being released, so it is held until it has removed
    // itself.
    const RefPtr<Node> keep(this);
    // Without an opened post there is nothing to pass on. With one, the opener is told if there is
    // one, otherwise the update goes out through history.
    if (hasOpened && delegate)
        delegate->updateShow(0);
    else if (hasOpened)
        history->updateMoneyShow("updateActor");
    removeFromParent();
}
