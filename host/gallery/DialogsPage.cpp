/*
 * Puts the dialogs, prompts, waiting layer and guides on gallery pages as overlays, mostly without
 * any server. Small helpers build the families that differ in a type, a text or a filling step,
 * and the remaining states create their layer in place. Each overlay's lambda returns a layer for
 * the gallery to show, already filled. Layers that would otherwise hold up the visitor get a timed
 * action that removes them. One Opener object is shared by all the PopLayer states.
 */
#include "core/ChessApplication.h"
#include "core/Texts.h"
#include "gallery/Gallery.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/ExitGameLayer.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/dialogs/PopLayer.h"
#include "ui/dialogs/SmallPopLayer.h"
#include "ui/goods/GlobalGoodList.h"
#include "ui/guide/ActorDetailGuideLayer.h"
#include "ui/guide/GuidePopLayer.h"
#include "ui/kit/GlobalPrompt.h"
#include "ui/kit/WaitingLayer.h"

namespace {

// Fills the frame of the types that leave that to their opener.
class Opener : public EventDelegate {
public:
    // Centres the text in whatever frame it is given. The position is taken from the frame's
    // content size, because a child's coordinates start at its parent's lower left corner.
    void SetPopLayerElement(Sprite* frame) override {
        Label* text = Label::createWithSystemFont("由打开者填写的内容", "", 18);
        text->setPosition(frame->getContentSize().width / 2, frame->getContentSize().height / 2);
        frame->addChild(text);
    }
};

// Makes a PopLayer state of the given type. A null text leaves the title untouched, and the shop
// menu is hidden unless asked for; only the five-second announcement asks for it.
Gallery::State notice(const char* caption, PopType type, const char* text = nullptr, bool shop = false) {
    return Gallery::overlay(caption, [=]() -> Layer* {
        // The dialog gets a pointer to the opener, so the object must outlive the lambda's call.
        // Being static, it is made on first use and then serves every later notice.
        static Opener opener;
        PopLayer* dialog = PopLayer::create(type, &opener, 50, 0);
        // The captured text is a bare pointer and is read when the overlay opens, so callers must
        // pass a literal or something that lives as long.
        if (text) dialog->setTitle(text);
        dialog->setShoppingMenuVisibal(shop);
        // Players wait for the servers; who looks at the gallery wants to go on.
        if (type == PopType::notice) dialog->runAction(Sequence::create(DelayTime::create(5), RemoveSelf::create()));
        return dialog;
    });
}

// Makes a DJPopLayer state. The dialog is created empty and the caller's function fills it before
// it is returned, so each state only lists the setters that make it different.
Gallery::State question(const char* caption, std::function<void(DJPopLayer*)> fill) {
    // The function is moved into the lambda and kept there, which lets the same state be opened
    // again with a new dialog each time.
    return Gallery::overlay(caption, [fill = std::move(fill)]() -> Layer* {
        DJPopLayer* dialog = DJPopLayer::create();
        fill(dialog);
        return dialog;
    });
}

Gallery::State explained(const char* caption, int kind) {
    return Gallery::overlay(caption, [kind]() -> Layer* { return ActorDetailGuideLayer::create(kind); });
}

// Fills a GuidePopLayer with the same heading and four paragraphs for either type, so that the two
// rule states differ in nothing but the frame type.
Layer* rules(int type) {
    GuidePopLayer* layer = GuidePopLayer::create(type);
    layer->setTitle(LL("dfjjgz"), Color3B::WHITE);
    std::map<int, std::string> paragraphs;
    // The map keys count from 0 and the text keys from 1: paragraph 0 is read from dfjjgz1 and
    // paragraph 3 from dfjjgz4.
    for (int i = 0; i < 4; ++i) paragraphs[i] = LL(Fmt("dfjjgz%d", i + 1).c_str());
    layer->setInfo(paragraphs, 16);
    return layer;
}

// Each state covers another way of filling the dialog: plain title, title with a note, long text,
// a single button, coloured text, one item, several items and the sweep. The last one skips the
// helper because it needs create(3) in place of the plain create.
const Gallery::Page kDJPopPage(
    "DJPopLayer",
    {
        question("询问", [](DJPopLayer* dialog) { dialog->setTitle("确定要重置此关卡吗？"); }),
        question("附注", [](DJPopLayer* dialog) { dialog->setTitle("确定要重置此关卡吗？", "今日还可重置两次"); }),
        question("长文",
                 [](DJPopLayer* dialog) {
                     dialog->setTitle("此操作将把武将的全部培养道具退回背包，并将其等级重置为一级，是否继续？");
                     // The long title is given a size of 440 after it has been set; the short
                     // titles on this page do without.
                     dialog->setTitleSize(440);
                 }),
        question("仅确定",
                 [](DJPopLayer* dialog) {
                     // This colours the separate heading, while setTitle on the next line supplies
                     // the message itself.
                     dialog->setTitleColor("成功", Color3B(255, 200, 90), 15);
                     dialog->setTitle("宝物已强化");
                     dialog->setConfirmVisible();
                 }),
        question("彩字",
                 [](DJPopLayer* dialog) {
                     // The three lists run side by side and must stay equally long. The middle
                     // piece, for example, takes the colour 255, 200, 90 and the size 22, between
                     // white pieces of size 18.
                     dialog->setRichTxt({"花费", "200元宝", "购买体力？"},
                                        {Color3B::WHITE, {255, 200, 90}, Color3B::WHITE}, {18, 22, 18}, 400);
                 }),
        question("物品", [](DJPopLayer* dialog) { dialog->addGoodImg("确定花费以下物品吗？", 5001, 1000); }),
        question("所需与持有", [](DJPopLayer* dialog) { dialog->addGoodImg("确定花费以下物品吗？", 5133, 2); }),
        question("多件物品",
                 [](DJPopLayer* dialog) {
                     // Each pair is an item id and its number, so {5001, 25000} stands for 25000
                     // of item 5001. Seven pairs are passed to fill the list.
                     dialog->addGoodsListView(
                         "将得到以下物品",
                         {{11, 1}, {5001, 25000}, {5002, 5}, {5012, 2}, {5013, 3}, {5014, 1}, {5019, 8}});
                 }),
        question("扫荡", [](DJPopLayer* dialog) { dialog->addSweepImg("需讨伐券：　　　张", "千里行", 5); }),
        Gallery::overlay("派遣",
                         []() -> Layer* {
                             DJPopLayer* dialog = DJPopLayer::create(3);
                             // The close button is switched on from outside, directly through the
                             // dialog's public member, after creation.
                             dialog->closeItem->setVisible(true);
                             return dialog;
                         }),
    });

// One state for each PopType on show. Just two of them bring a text of their own, the announcement
// and the plain text notice; the others pass null and keep what their type gives them.
const Gallery::Page kPopPage(
    "PopLayer",
    {
        notice("公告五秒", PopType::notice,
               "服务器维护中，预计今日十二时开放。维护期间无法登录，所有进度都会保留，给您带来不便，敬请谅解。", true),
        notice("重试", PopType::retry),
        notice("剧本提问", PopType::scriptQuestion),
        notice("刷新商店", PopType::shopRefresh),
        notice("刷新酒馆", PopType::tavernRefresh),
        notice("补签", PopType::signLate),
        notice("重铸", PopType::recast),
        notice("更新失败", PopType::updateFailed),
        notice("文字", PopType::textNotice, "礼包已送达邮箱"),
        notice("阵容", PopType::teamChanged),
        notice("宝石", PopType::jewelInside),
        notice("自填0", PopType::filledRunOrClose),
        notice("自填9", PopType::filledNotice),
        notice("自填12", PopType::filledRun12),
    });

const Gallery::Page kSmallPopPage("SmallPopLayer", {Gallery::overlay("客服", []() -> Layer* {
                                      SmallPopLayer* panel = SmallPopLayer::create();
                                      // The two lines come from the text table by key, so they
                                      // follow the table and are not written here.
                                      panel->setLabel(LL("lxkfqq"), LL("lxkfsj"));
                                      return panel;
                                  })});

const Gallery::Page kExitGamePage("ExitGameLayer", {Gallery::overlay("退出", []() -> Layer* {
                                      // The exit layer is a single shared instance. While it is on
                                      // stage the state returns null, since a cocos2d node that
                                      // already has a parent must not be added a second time.
                                      return ExitGameLayer::getInstance()->isRunning() ? nullptr
                                                                                       : ExitGameLayer::getInstance();
                                  })});

const Gallery::Page
    kGlobalPromptPage("GlobalPrompt",
                      {Gallery::overlay("成功", []() -> Layer* { return GlobalPrompt::create("购买成功", true); }),
                       Gallery::overlay("失败", []() -> Layer* { return GlobalPrompt::create("元宝不足", false); })});

// Goods and treasures are given as id, number and a last argument of -1. The general uses the
// shorter overload, which has no number.
const Gallery::Page kGlobalGoodListPage(
    "GlobalGoodList", {
                          Gallery::overlay("得到物品", []() -> Layer* { return GlobalGoodList::create(5012, 3, -1); }),
                          Gallery::overlay("得到宝物", []() -> Layer* { return GlobalGoodList::create(101, 1, -1); }),
                          Gallery::overlay("得到武将", []() -> Layer* { return GlobalGoodList::create(2, -1); }),
                      });

const Gallery::Page kWaitingPage("WaitingLayer",
                                 {// Touches wait with it.
                                  Gallery::overlay("等待三秒", []() -> Layer* {
                                      WaitingLayer* wait = WaitingLayer::create(false);
                                      // The removal is an action of the layer itself, and actions
                                      // advance only while their node is running. The three
                                      // seconds thus begin when the layer is shown, not when it is
                                      // created.
                                      wait->runAction(Sequence::create(DelayTime::create(3), RemoveSelf::create()));
                                      return wait;
                                  })});

const Gallery::Page
    kHelpPage("HelpLayer", {Gallery::overlay("图片", []() -> Layer* { return HelpLayer::createImg("war_help", ""); }),
                            Gallery::overlay("文字", []() -> Layer* {
                                std::string text;
                                // Joins sixteen numbered lines, 1 to 16, into one string for the
                                // text form of the help. Every line ends with a line break, the
                                // last one too.
                                for (int i = 1; i <= 16; ++i)
                                    text +=
                                        std::to_string(i) + "．胜利条件写在关卡情报之中，达成越多，所得的星数越多。\n";
                                return HelpLayer::create(text, "胜利条件");
                            })});

// The numbers are the kinds passed to ActorDetailGuideLayer::create. They are not consecutive and
// follow no order here, so a new state needs the exact number of its guide.
const Gallery::Page kActorDetailGuidePage("ActorDetailGuideLayer", {
                                                                       explained("情报", 0),
                                                                       explained("珠宝", 4),
                                                                       explained("对弈规则", 50),
                                                                       explained("宝箱", 102),
                                                                       explained("军团讨伐", 103),
                                                                       explained("内政", 10),
                                                                       explained("官职", 105),
                                                                       explained("扫荡规则", 150),
                                                                       explained("比武场", 104),
                                                                       explained("副将", 109),
                                                                       explained("主城", 1001),
                                                                   });

// Types 0 and 1 share the text built by rules. Type 2 is filled here instead, with one single text
// in place of a map of paragraphs.
const Gallery::Page kGuidePopPage("GuidePopLayer",
                                  {
                                      Gallery::overlay("红框规则", [] { return rules(0); }),
                                      Gallery::overlay("规则", [] { return rules(1); }),
                                      Gallery::overlay("商品说明",
                                                       []() -> Layer* {
                                                           // Title and text are set before the layer is
                                                           // returned, so the overlay is complete when the
                                                           // gallery receives it.
                                                           GuidePopLayer* layer = GuidePopLayer::create(2);
                                                           layer->setTitle("月卡", Color3B(244, 207, 57));
                                                           layer->setInfo(LL("shopguide0"), 16);
                                                           return layer;
                                                       }),
                                  });

} // namespace
