// The bar along the top of screens, the cards and faces of generals, and what stories ask.
#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "gallery/Gallery.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/PlayerInfo.h"
#include "ui/dialogs/ChoiceBoxLayer.h"
#include "ui/dialogs/MenuBarLayer.h"
#include "ui/generals/FaceShowSprite.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/generals/TrainingBall.h"
#include "ui/guide/GuideLayer.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

// Bars belong to the whole screen. Closes at a tap.
class Stage : public YxLayer {
public:
    // Hangs the node from the top left corner: the anchor (0, 1) is its own upper left, and y is
    // the height of the stage. The stage is handed to the application directly, so null is
    // returned and the caller has nothing left to place.
    static Node* show(Node* node) {
        auto* stage = createRef<Stage>();
        stage->addBlackBackground();
        node->setAnchorPoint({0, 1});
        node->setPosition(0, stage->getContentSize().height);
        stage->addChild(node);
        ChessApplication::getInstance()->AddFunctionLayer(stage);
        return nullptr;
    }
    const char* className() const override { return "Stage"; }
    // Removing the stage takes the shown node along, as it is a child.
    void onTouchEnded(Touch*, Event*) override { removeFromParent(); }
};

// The defaults describe a new player, so a state names only what differs. Designated initialisers
// must follow the order of the fields: vipExp may come before hasMail, but not after it.
struct Player {
    int level = 5;
    int exp = 130;
    int vipExp = 0;
    int gold = 980;
    int money = 1234567;
    bool hasMail = false;
};

// The sprite is told only about the title, so everything else about the player goes into history
// before it is created. The player is copied into the lambda, but the title is kept as a bare
// pointer and must be a literal or live as long as the page.
Gallery::State bar(const char* caption, const Player& player, const char* title = "") {
    return {caption,
            [=] {
                history->playerInfo->setName("刘玄德");
                history->playerInfo->setFaceID(1);
                history->playerInfo->setFaceCircleID(2);
                history->setMasterExp(player.exp);
                history->setMasterLv(player.level);
                history->setVipExp(player.vipExp);
                history->setGold(player.gold);
                history->setMoney(player.money);
                history->setJadeSeal(99999);
                history->setEmailState(player.hasMail);
                // The first argument is true when no title was given, which is tested by the first
                // character.
                return Stage::show(TitleShowSprite::create(!*title, title));
            },
            true};
}

// task: of the two kinds, 0 none.
void train(int heroId, int task, int progress) {
    // Opens training and replaces all tasks with at most one. Clearing first keeps the task of a
    // state opened earlier from showing up in this one. In the inner map key 0 holds the kind and
    // key 1 the progress, so train(2, 2, 35) leaves heroTaskMap[2] = {0: 2, 1: 35}, and a task of
    // 0 leaves the map empty.
    history->playerInfo->setGeneralIsOpen(true);
    history->heroTaskMap.clear();
    if (task) history->heroTaskMap[heroId] = {{0, task}, {1, progress}};
}

// Prepares the general in history and then creates his card, which is given only the id.
Gallery::State card(const char* caption, int heroId, int stage, int power, int lastPower) {
    return {caption, [=]() -> Node* {
                // Only general 2 is in training, with a task of kind 2 at 35; for the others this
                // call removes tasks left by an earlier state.
                train(heroId, heroId == 2 ? 2 : 0, 35);
                // Hero ids count from 1 and the keys of actorMap from 0, so hero 433 is found at
                // 432. at() throws for a general who is not there.
                HistoryActor& general = *history->actorMap.at(heroId - 1);
                general.grade = static_cast<unsigned short>(stage);
                general.setHeroCE(power);
                // The former power is kept apart from the current one, so that the card can show a
                // change: 4900 after 3000 is a rise of 1900, 4900 after 5600 a fall of 700, and
                // 4000 after 4000 no change.
                history->heroCEMap[heroId] = lastPower;
                auto* shown = FaceShowSprite::create(heroId, nullptr);
                shown->setScale(0.5f);
                return shown;
            }};
}

// The ball is created first and then handed to fill, which sets the tasks and tells the ball to
// update. The function is copied into the lambda, because the argument is gone by the time the
// state is opened.
Gallery::State ball(const char* caption, const std::function<void(TrainingBall*)>& fill) {
    return {caption, [=]() -> Node* {
                auto* shown = TrainingBall::create(1, nullptr, 0);
                fill(shown);
                shown->setScale(0.6f);
                return shown;
            }};
}

// For layers that go to the application themselves. The null result tells the caller that there is
// no node to place; the states here that return null also set their third member to true, while
// those that return a node leave it out.
Node* open(Layer* layer) {
    ChessApplication::getInstance()->AddFunctionLayer(layer);
    return nullptr;
}

const Gallery::Page kTitleShowPage("TitleShowSprite",
                                   {
                                       bar("新玩家", {}),
                                       bar("有贵族等级和新邮件", {.vipExp = 20000, .hasMail = true}),
                                       bar("满级", {.level = 200, .vipExp = 9999999, .gold = 123456}),
                                       bar("带标题", {.hasMail = true}, "img_ui/event/new/text_arm_challenge.png"),
                                   });

const Gallery::Page kFaceShowPage("FaceShowSprite",
                                  {
                                      card("三阶", 1, 3, 4000, 4000),
                                      card("七阶、修炼中", 2, 7, 4900, 3000),
                                      card("战力下降", 3, 10, 4900, 5600),
                                      card("超凡武将", 433, 5, 12000, 12000),
                                  },
                                  3);

// The first three differ in the second argument, 1 to 3, which goes with the sizes in their
// captions. The empty place is an ordinary icon whose face is hidden after creation, and the
// frameless one uses the create with two arguments.
const Gallery::Page kSmallFacePage("SmallFaceSprite", {
                                                          {"42", [] { return SmallFaceSprite::create(4, 1, false); }},
                                                          {"48", [] { return SmallFaceSprite::create(5, 2, false); }},
                                                          {"60", [] { return SmallFaceSprite::create(6, 3, false); }},
                                                          {"空位",
                                                           [] {
                                                               auto* icon = SmallFaceSprite::create(1, 3, true);
                                                               icon->setFaceVisible(false);
                                                               return icon;
                                                           }},
                                                          {"无框", [] { return SmallFaceSprite::create(9, true); }},
                                                      });

// Where a task matters, train() runs before the update, and the comma operator guarantees that
// order. The last state passes no general's id, which works out as the only task because train()
// leaves a single entry. Generals 1 and 2 are both shown without a task, to tell one who cannot be
// a deputy from one who can.
const Gallery::Page
    kTrainingBallPage("TrainingBall",
                      {
                          ball("未开启", [](TrainingBall* ball) { ball->updateShowByType(false); }),
                          ball("无任务", [](TrainingBall* ball) { train(2, 0, 0), ball->updateShowById(2); }),
                          ball("不可为副将", [](TrainingBall* ball) { train(1, 0, 0), ball->updateShowById(1); }),
                          ball("进行到一半", [](TrainingBall* ball) { train(2, 2, 35), ball->updateShowById(2); }),
                          ball("唯一任务", [](TrainingBall* ball) { train(2, 1, 50), ball->updateShowByType(true); }),
                      },
                      3);

// The options come as one string with a line break between them, so the first box has two and the
// second five.
const Gallery::Page
    kChoiceBoxPage("ChoiceBoxLayer",
                   {{"二选一", [] { return open(ChoiceBoxLayer::create(0, "出城迎战\n坚守不出")); }, true},
                    {"五选一，二不可选",
                     [] {
                         // The keys count options from 1: the entry 2 with 0 blocks the second of
                         // the five, as the caption says. It has to be set before the box is
                         // created.
                         history->optionStates = {{2, 0}};
                         return open(ChoiceBoxLayer::create(4, "火攻\n水攻\n伏兵\n劝降\n撤退"));
                     },
                     true}});

const Gallery::Page kMenuBarPage("MenuBarLayer", {{"菜单条",
                                                   [] {
                                                       // Set before the menu is created, as create receives
                                                       // no screen id.
                                                       history->activeScreenId = 3;
                                                       Node* menu = MenuBarLayer::create(nullptr);
                                                       // Builds the stage by hand instead of calling
                                                       // Stage::show, which would move the menu to the top
                                                       // left corner. Here it keeps the position it was
                                                       // created with.
                                                       auto* stage = createRef<Stage>();
                                                       stage->addBlackBackground();
                                                       stage->addChild(menu);
                                                       return open(stage);
                                                   },
                                                   true}});

const Gallery::Page kGuidePage("GuideLayer", {{"旧版教学",
                                               [] {
                                                   // The scroll position is set before the guide
                                                   // updates, so that the step is laid out over a known
                                                   // part of the map.
                                                   history->mapScrollX = 120;
                                                   history->mapScrollY = 360;
                                                   GuideLayer::getInstance()->updateGuide();
                                                   return static_cast<Node*>(nullptr);
                                               },
                                               true},
                                              {"旧版教学图片",
                                               [] {
                                                   GuideLayer::getInstance()->setIsMainPage();
                                                   // Each call moves the one shared guide on, so the
                                                   // picture is reached by calling updateGuide five
                                                   // times rather than by asking for a step.
                                                   for (int step = 0; step < 5; ++step)
                                                       GuideLayer::getInstance()->updateGuide();
                                                   return static_cast<Node*>(nullptr);
                                               },
                                               true}});

} // namespace
