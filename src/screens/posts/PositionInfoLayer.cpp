/*
 * Shows one post, either with the price of opening it or, once it is open, with its holder. Both
 * forms share addFrame and differ in what is put below or over it. Opening and appointing are
 * handed to the delegate, which sends the requests, and the dialog closes at once; taking the post
 * from its holder is sent from here, and the dialog stays and redraws itself. The post comes from
 * the table in init and is relied on by all the later steps.
 */
#include "screens/posts/PositionInfoLayer.h"

#include "core/ChessApplication.h"
#include "data/PostRules.h"
#include "model/History.h"
#include "net/ITools.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/posts/PositionMainLayer.h"
#include "screens/posts/PostSlot.h"
#include "screens/posts/Posts.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/FigureFile.h"
#include "ui/kit/ListLayer.h"

namespace {

// The view is 110 high and a row 25, so four rows and a part of the fifth are in sight.
constexpr Size kEffectRow{339, 25}, kEffectView{339, 110};
constexpr Color4B kEnough{44, 186, 21, 255}, kLacking{215, 20, 21, 255};

// "攻击力+8%": the name on the left, from its last "+" on the amount on the right.
class PostEffectCell : public ListCell {
public:
    using ListCell::init;
    bool init(const std::vector<std::string>& shown) {
        // The cell keeps a pointer to the list's vector, not a copy, so that vector must outlive
        // the cell and stay in place.
        names = &shown;
        const float middle = kEffectRow.height / 2;
        stripe = addPicture(this, postPicture("frame_9_2"), {3, middle}, kAtLeft);
        name = addLabel(this, "", {.size = 16, .color = kPostTextColor, .anchor = kAtLeft}, {12, middle});
        amount = addLabel(this, "", {.size = 16, .color = kPostAmountColor, .anchor = kAtRight},
                          {kEffectRow.width - 10, middle});
        return true;
    }
    void show(int index) override {
        const std::string& text = names->at(static_cast<size_t>(index));
        // Without a "+" rfind gives npos, and substr would throw when starting there. Limited to
        // the size of the text, the cut leaves the whole text on the left and an empty amount.
        const size_t cut = std::min(text.rfind('+'), text.size());
        stripe->setVisible(index % 2 == 0);
        name->setString(text.substr(0, cut));
        amount->setString(text.substr(cut));
    }

private:
    const std::vector<std::string>* names = nullptr;
    Sprite* stripe = nullptr;
    Label* name = nullptr;
    Label* amount = nullptr;
};

class PostEffectList : public ListLayer {
public:
    PostEffectList() : ListLayer(false) {}
    const char* className() const override { return "PostEffectList"; }
    using ListLayer::init;
    // Each effect once, in the order of their names.
    bool init(const NetPostActor& post) {
        if (!ListLayer::init()) return false;
        // The set drops an effect that both maps tell in the same words and puts the rest in
        // order.
        std::set<std::string> told;
        for (const IntMap* effects : {&post.effect, &post.effectAdd})
            for (const Seid* effect : toldPostEffects(*effects)) told.insert(effect->sename);
        // The names must be complete before addList, because the item count and the cells read
        // them.
        names.assign(told.begin(), told.end());
        addList(this, {.view = kEffectView, .cell = kEffectRow});
        scrollOnlyIfLonger();
        return true;
    }

protected:
    int itemCount() const override { return static_cast<int>(names.size()); }
    ListCell* makeCell() override { return createRef<PostEffectCell>(names); }

private:
    std::vector<std::string> names;
};

} // namespace

// An unknown post makes the creation fail before anything is built, so the other methods can use
// post without a check.
bool PositionInfoLayer::init(EventDelegate* screen, int postId) {
    post = vxData->m_mPostActor[postId];
    if (!post || !YxLayer::init()) return false;
    delegate = screen;
    addChild(LayerColor::create(kGuideVeil));
    // The choice is made once, when the dialog is built. It needs no switch later, because opening
    // a post closes the dialog.
    if (history->openPosts.contains(postId))
        initShow();
    else
        initControl();
    return true;
}

// --- building ---------------------------------------------------------------

float PositionInfoLayer::addFrame(const char* panelPicture) {
    panel = addPicture(this, postPicture(panelPicture), uiScreenCentre());
    const auto [width, height] = panel->getContentSize();
    addPicture(panel, postPicture("text_2"), {width / 2, height - 10}, kAtTop);
    addButton(panel, "close",
              {.picture = "img_ui/actor_info/0_0003_icon_close.png", .anchor = kAtTopRight, .sound = kCloseSound},
              {width - 8, height - 5}, [this] { removeFromParent(); })
        ->setScale(0.8f);

    Sprite* frame = addPicture(panel, postPicture("frame_10"), {9, height - 40}, kAtTopLeft);
    const float top = frame->getContentSize().height;
    // The slot must exist before updateShow below fills it, and its width decides where the
    // effects begin.
    postNode = uiAdd(frame, PostSlot::create(14), {23, top - 25}, kAtTopLeft);
    Sprite* effects =
        addPicture(frame, postPicture("frame_9_1"), {postNode->getContentSize().width + 53, top - 11}, kAtTopLeft);
    effects->addChild(createRef<PostEffectList>(*post));
    updateShow();
    // The frame hangs 40 below the panel's top, so its lower edge is what remains: a panel of 400
    // with a frame of 180 gives 180, in the panel's coordinates.
    return height - 40 - top;
}

void PositionInfoLayer::initControl() {
    addPrice(addFrame("pannel_2"));
    addOpenButton();
}

// Lays out the gain in one row below the frame, each part starting at the right edge of the one
// before, so longer numbers push the picture along. The tokens hang below that row, while the
// required prestige level keeps a fixed height above the button.
void PositionInfoLayer::addPrice(float top) {
    const NetPostConsume& cost = postCost(post->postId);
    const float middle = middleOf(panel).x;
    const Label* gain = addLabel(panel, LL("kaiqikehuode"), {.size = 16}, {middle - 30, top - 14});
    const Label* experience =
        addLabel(panel, std::to_string(cost.getExp), {.size = 16, .color = kPostAmountColor, .anchor = kAtLeft},
                 {gain->getBoundingBox().getMaxX() + 6, top - 14});
    addPicture(panel, postPicture("icon2_2"), {experience->getBoundingBox().getMaxX() + 8, top - 14}, kAtLeft);

    // Green while some are left after paying.
    const int tokens = history->getConsumeNum(kPostToken);
    const bool isPlenty = tokens > cost.sum;
    Sprite* item = addPicture(panel, "img_ui/bg_frame/eq_frame60/eq_frame60_0.png", {middle, top - 28}, kAtTop);
    item->setScale(0.8f);
    uiAdd(item, itemSprite(kPostToken), middleOf(item));
    uiAdd(item,
          iconLabel(Fmt("%d/%d", tokens, cost.sum), 14, isPlenty ? kEnough : kLacking,
                    isPlenty ? Color4B(6, 36, 1, 255) : Color4B(79, 3, 4, 255)),
          {middleOf(item).x, 5}, kAtBottom);

    // Reaching the level exactly is enough, as it is in clickOpen.
    const bool isReached = history->getPostLv() >= cost.lv;
    addLabel(panel, Fmt(LL("weiwangdengji"), cost.lv), {.size = 16}, {middle, 62})
        ->setTextColor(isReached ? kEnough : kLacking);
}

// The button is enabled whatever the player has; clickOpen checks the requirements and tells which
// one is lacking.
void PositionInfoLayer::addOpenButton() {
    PictureButton* button = addButton(panel, "open", {.picture = postPicture("btn_2"), .anchor = kAtBottom},
                                      {middleOf(panel).x, 10}, [this] { clickOpen(); });
    const float line = middleOf(button).y;
    addLabel(button, LL("kaiqi"), {.size = 16, .anchor = kAtLeft}, {10, line});
    uiAdd(button, itemSprite(kSilver), {52, line}, kAtLeft)->setScale(0.5f);
    addLabel(button, std::to_string(postCost(post->postId).gold),
             {.size = 16, .color = kPostTextColor, .anchor = kAtLeft}, {83, line});
}

void PositionInfoLayer::initShow() {
    addFrame("pannel_3");
    addPicture(panel, postPicture("sign_1"), {198, 20}, kAtBottomLeft);
    // A post that takes no general has no holder to change, so its slot gets no button.
    if (!takesGeneral(*post)) return;
    // A button without a picture and without a press effect, laid over the whole slot to catch the
    // taps.
    addButton(postNode, "holder", {.size = postNode->getContentSize(), .press = Press::none, .anchor = kAtBottomLeft},
              {}, [this] { clickPost(); });
}

void PositionInfoLayer::updateShow() {
    // Amber: the player's prestige has outgrown the tier.
    postNode->show(*post, postCost(post->postId).lv < history->getPostLv());
    // Vacant means open, meant for a general and held by nobody; a holder below 1 stands for none.
    // An unopened post therefore never invites.
    const bool isVacant = history->openPosts.contains(post->id) && takesGeneral(*post) && postHolder(post->id) < 1;
    // The animation is made when the post is first found vacant and afterwards just shown or
    // hidden, so repeated updates don't stack copies. The slot's emblem gives way to it.
    if (isVacant && !invitation) {
        const FigureFile file("ani_addhero");
        invitation = uiAdd(postNode, file.play(), middleOf(postNode));
    }
    if (invitation) invitation->setVisible(isVacant);
    if (isVacant) postNode->setEmblemVisible(false);
}

// --- opening the post -------------------------------------------------------

void PositionInfoLayer::clickOpen() {
    // Silver, prestige level and tokens are checked in this order, and the first that falls short
    // is the one told. Having exactly the required amount passes each check.
    const NetPostConsume& cost = postCost(post->postId);
    if (history->getMoney() < cost.gold) return toast(Fmt("%s%s", LL("yinbi"), LL("buzu")));
    if (history->getPostLv() < cost.lv) return toast(LL("weiwangdengjibuzu"));
    if (history->getConsumeNum(kPostToken) < cost.sum) {
        const GoodsItem* token = vxData->m_mGoodsItem[kPostToken];
        return toast(Fmt("%s%s", token ? token->name : "", LL("buzu")));
    }
    ActorPopLayer* payment = ActorPopLayer::create(kPostPop, this, 0, ActorPopLayer::kSilverPrice, cost.gold);
    // Nothing is ordered until the player confirms the price.
    payment->setSureMenCallback([payment, opener = Weak<PositionInfoLayer>(this)](Ref*) {
        payment->removeFromParent();
        if (PositionInfoLayer* dialog = opener) dialog->open();
    });
    openScreen(payment);
}

void PositionInfoLayer::open() {
    // The screen's reaction or the removal may drop the last reference to the dialog; this one
    // keeps it alive until the method ends.
    const RefPtr<Node> keep(this);
    // The screen sends the request in its own name, so the dialog can close without waiting for
    // the answer.
    if (EventDelegate* screen = delegate) screen->updateShow(post->id, PositionMainLayer::kOpenPost);
    removeFromParent();
}

// --- its holder -------------------------------------------------------------

void PositionInfoLayer::clickPost() {
    // A held post leads to the question whether to remove the general, a vacant one to the roster.
    // The roster reports its choice to this dialog, through updateShow with the general's id.
    if (postHolder(post->id) > 0)
        return void(askQuestion(this, LL("ninquedingyaoxiezaigaiwujiang"), [this] { postHttp(); }));
    history->curPostId = post->id;
    ActorListLayer* roster = ActorListLayer::create(kPostRoster, true, 0);
    roster->setEventDelegate(this);
    openScreen(roster);
}

void PositionInfoLayer::updateShow(int heroId) {
    const RefPtr<Node> keep(this);
    // Post and general travel in one number, which the screen takes apart by division and
    // remainder. With a factor of 1000, post 12 and general 345 would make 12345. The general's id
    // must stay below the factor, or it would spill into the post's.
    if (EventDelegate* screen = delegate)
        screen->updateShow(post->id * PositionMainLayer::kPostFactor + heroId, PositionMainLayer::kAppoint);
    removeFromParent();
}

// Sends 0 as the general, which leaves the post without a holder.
void PositionInfoLayer::postHttp() {
    ITools::getInstance()->call("setPostToHero", NetForm::ofPlayer().add("id", post->id).add("heroID", 0), this,
                                [this](const Json::Value&) {
                                    // The holder is booked before the redraw, which reads it and
                                    // then shows the invitation. The screen behind reloads its
                                    // list for the same reason, if it is still there.
                                    bookPostHolder(post->id, 0);
                                    updateShow();
                                    if (EventDelegate* screen = delegate) screen->updateState();
                                });
}
