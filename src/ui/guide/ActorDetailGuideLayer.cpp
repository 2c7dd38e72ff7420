/*
 * Looks up the wanted kind in a table and shows its picture, inside a frame on a dimmed screen
 * where the row names one, and as a scrolling page under a title where it has a titleKey. A touch
 * is judged when it begins: closesAt() sets closeArmed, and onTouchEnded() acts on it. The layer
 * then removes itself, except that the first accepted tap of kStageIntelligence swaps the picture
 * and changes kind, so that the next one closes.
 */
#include "ui/guide/ActorDetailGuideLayer.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "ui/kit/Kit.h"

namespace {

// Pictures in a frame lie on a dimmed screen. Those with a title scroll under it.
struct Explanation {
    int kind;
    const char* frame;
    const char* picture;
    // A row with a title needs a frame too, as addRules() takes its measures from the frame and
    // hangs everything on it.
    const char* titleKey = nullptr;
};

// kIntelligenceSeen is no row of the table; kind takes it once the second picture is up.
// kSweepRules lies between kAnyTapFrom and kAnyTapTo, so those rules close at any tap.
enum { kStageIntelligence = 0, kIntelligenceSeen = -1, kJewelry = 4, kChessRules = 50, kSweepRules = 150 };
enum { kAnyTapFrom = 100, kAnyTapTo = 999, kMainPage = 1001, kMainPageEnd = 1002 };
constexpr const char* kIntelligenceMore = "img_ui/guide/explain_qingbao2.png";
constexpr const char* kFrame = "img_ui/treasure/Strengthen/cont_6.png";
constexpr const char* kRedFrame = "img_ui/general/picbg_3.png";
constexpr float kRulesHeight = 285;

constexpr Explanation kExplanations[] = {
    {kStageIntelligence, nullptr, "img_ui/guide/explain_qingbao1.png"},
    {1, nullptr, "img_ui/guide/explain_xiaoguo1.png"},
    {2, nullptr, "img_ui/guide/explain_xunlian1.png"},
    {3, nullptr, "img_ui/guide/explain_shengjie1.png"},
    {kJewelry, kFrame, "img_ui/actor_info/zhubao/pic_1.png"},
    {5, nullptr, "img_ui/guide/shop_explain_gold1.png"},
    {6, nullptr, "img_ui/guide/shop_explain_gold2.png"},
    {7, nullptr, "img_ui/guide/shop_explain_exchange1.png"},
    {8, nullptr, "img_ui/guide/shop_explain_exchange2.png"},
    {10, nullptr, "img_ui/guide/guide_neizheng1.png"},
    {11, nullptr, "img_ui/guide/guide_yinyi1.png"},
    {12, nullptr, "img_ui/guide/guide_zhaomu1.png"},
    {13, nullptr, "img_ui/guide/guide_hecheng1.png"},
    {14, nullptr, "img_ui/guide/guide_hecheng2.png"},
    {kChessRules, kFrame, "img_ui/pvp/pic_rule1.png", "dytip"},
    {100, kFrame, "img_ui/shop/shop_pic16.png"},
    {101, kFrame, "img_ui/recharge/choujiang/pic_1.png"},
    {102, kFrame, "img_ui/recharge/choujiang/pic_2.png"},
    {103, kFrame, "img_ui/shop/shop_pic17.png"},
    {104, "img_ui/jingjichang/frame_14.png", "img_ui/jingjichang/pic_1.png"},
    {105, kFrame, "img_ui/guanjie/pic_1.png"},
    {106, kFrame, "img_ui/activity/dig/text_10.png"},
    {107, kFrame, "img_ui/activity/new/text_1.png"},
    {108, kFrame, "img_ui/pvpMain/pic_1.png"},
    {109, kRedFrame, "img_ui/general/pic_1.png"},
    {110, kRedFrame, "img_ui/general/pic_3.png"},
    {111, kFrame, "img_ui/recharge/choujiang/pic_3.png"},
    {kSweepRules, kFrame, "img_ui/event/pic_rule1.png", "slgz"},
    {kMainPage, nullptr, "img_ui/guide/guide_main1.png"},
    {kMainPageEnd, nullptr, "img_ui/guide/guide_main2.png"},
    {1003, nullptr, "img_ui/guide/guide_main3.png"},
    {1004, nullptr, "img_ui/guide/guide_main4.png"},
    {1005, nullptr, "img_ui/guide/guide_main5.png"},
    {1006, nullptr, "img_ui/guide/guide_main6.png"},
};

} // namespace

ActorDetailGuideLayer* ActorDetailGuideLayer::create(int kind) { return createRef<ActorDetailGuideLayer>(kind); }

bool ActorDetailGuideLayer::init(int wanted) {
    if (!YxLayer::init()) return false;
    kind = wanted;
    centre = uiScreenCentre();
    const auto* found = std::find_if(std::begin(kExplanations), std::end(kExplanations),
                                     [wanted](const Explanation& row) { return row.kind == wanted; });
    // A kind without a row still makes a layer, empty and with picture null.
    if (found == std::end(kExplanations)) return true;
    if (found->frame) {
        addChild(LayerColor::create(kGuideVeil));
        picture = addPicture(this, found->frame, centre);
    }
    if (found->titleKey)
        addRules(found->titleKey, found->picture);
    else
        picture = addPicture(this, found->picture, centre);
    return true;
}

void ActorDetailGuideLayer::addRules(const char* titleKey, const char* path) {
    const Size frame = picture->getContentSize();
    addLabel(picture, LL(titleKey), {.size = 20, .outline = Color4B::BLACK}, {frame.width / 2, frame.height - 25});

    Sprite* rules = uiPicture(path);
    Node* page = Layer::create();
    page->setContentSize(rules->getContentSize());
    addCentred(page, rules);
    ScrollView* view = ScrollView::create(Size(frame.width, kRulesHeight), page);
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setDelegate(this);
    view->setPosition(0, 7);
    // Offset 0 would show the foot of the page. Rules 600 high get 285 - 600 = -315, which brings
    // their top to the top of the view.
    view->setContentOffset(Vec2(0, kRulesHeight - rules->getContentSize().height));
    picture->addChild(view);

    // Taps on the page run the same two handlers in the same order as the layer's own touches, so
    // closesAt() decides for both.
    listenToTaps(page, [this](Touch* touch) {
        onTouchBegan(touch, nullptr);
        onTouchEnded(touch, nullptr);
    });
}

// A kind without a picture must not lock the player in.
bool ActorDetailGuideLayer::closesAt(const Touch* touch) const {
    if (!picture || kind == kJewelry || (kind >= kAnyTapFrom && kind <= kAnyTapTo)) return true;
    if (!picture->isVisible()) return false;
    // The chess rules close at a tap beside their frame, the remaining kinds at a tap on the
    // picture.
    return isTouched(picture, touch) != (kind == kChessRules);
}

bool ActorDetailGuideLayer::onTouchBegan(Touch* touch, Event*) {
    closeArmed = closesAt(touch);
    return true;
}

void ActorDetailGuideLayer::onTouchEnded(Touch*, Event*) {
    if (!closeArmed) return;
    closeArmed = false;
    if (kind != kStageIntelligence) return close();
    uiSetPicture(picture, kIntelligenceMore);
    kind = kIntelligenceSeen;
}

void ActorDetailGuideLayer::close() {
    PlayEffect(kCloseSound);
    runAction(RemoveSelf::create());
    if (kind != kMainPage && kind != kMainPageEnd) return;
    std::string name = className();
    // The event carries a pointer to a local string. Dispatch is immediate, so the string lives
    // long enough, but a listener must copy what it wants to keep.
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("LAYER_CLOSE", &name);
}
