/*
 * Shows a stage's story and rewards in a scrolling window with a button to its battle, and lends
 * the chapter map its test for an open stage, its way to the roster and its scrolling column. The
 * dialog first makes sure that the tables know the stage, then has the body layer stack its blocks
 * from the bottom up and take the height they reach. addColumnView relies on that final height to
 * start at the top.
 */
#include "screens/story_hall/RomanceContentDialog.h"

#include "model/PassInfoTool.h"
#include "screens/roster/ActorListLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

const Size kBodyWindow(380, 300);
const Size kStoryBox(356, 82);
constexpr float kLeft = 20, kIconStep = 60, kIconScale = 0.8f;
constexpr float kUnderCaption = 8, kOverCaption = 10, kRewardsOverlap = 6;
constexpr int kIconsInRow = 6;

} // namespace

bool isSceneOpen(const NetWarInfo& war) {
    // A condition of 0 asks for nothing, and a stage without conditions is open, since all_of is
    // true of an empty map.
    return std::all_of(war.condition_war.begin(), war.condition_war.end(), [](const auto& before) {
        return before.second == 0 || PassInfoTool::getInstance()->isFirstPass(before.second);
    });
}

void chooseTeamForScene(int warId) {
    openScreen(ActorListLayer::createForBattle(kStageRoster, kStoryHallBattle, warId, false));
}

ScrollView* addColumnView(Node* parent, Node* body, const Size& window, const Vec2& place) {
    ScrollView* view = ScrollView::create(window, body);
    view->setDirection(ScrollView::Direction::VERTICAL);
    // Offsets count from the bottom: a body 500 high in a window of 300 gets -200, which brings
    // its top edge to the window's.
    view->setContentOffset(Vec2(0, window.height - body->getContentSize().height));
    view->setPosition(place);
    parent->addChild(view);
    return view;
}

bool RomanceContentWarInfoLayer::init(int warId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war || !Layer::init()) return false;
    // The lowest block comes first. With no first-victory rewards it is left out, caption
    // included, and the next block starts from 0 less the overlap.
    float y = war->first_reward.empty() ? 0 : addRewards(war->first_reward, "img_ui/yyt/text_1.png", "firstReward", 0);
    y = addRewards(war->reward, "img_ui/event/new/text_4.png", "reward", y - kRewardsOverlap) + kStoryBox.height;
    // The label hangs down from its top edge, so y already includes the height of the box.
    Label* story = addLabel(this, war->describe, {.size = 16, .anchor = kAtTopLeft}, {kLeft, y});
    story->setLineHeight(22);
    story->setDimensions(kStoryBox.width, kStoryBox.height);
    setContentSize(Size(kBodyWindow.width, addCaption("img_ui/yyt/text_2.png", y)));
    return true;
}

float RomanceContentWarInfoLayer::addRewards(const GroupMap& rewards, const char* caption, const char* name, float y) {
    // Rounds up: 7 rewards make (7 + 5) / 6 = 2 rows, and the seventh, at place 6, lands in column
    // 0 of row 1, 60 below the first.
    const int rows = (static_cast<int>(rewards.size()) + kIconsInRow - 1) / kIconsInRow;
    const float top = y + rows * kIconStep;
    int place = 0;
    for (const auto& [position, reward] : rewards) {
        const int column = place % kIconsInRow, row = place / kIconsInRow;
        uiAdd(this, HumbleGoodsSprite::create(reward[0], reward[1], kIconScale, true, false),
              {kLeft + column * kIconStep, top - row * kIconStep}, kAtTopLeft)
            ->setName(Fmt("%s%d", name, place++));
    }
    return addCaption(caption, top) + kOverCaption;
}

float RomanceContentWarInfoLayer::addCaption(const char* picture, float y) {
    return addPicture(this, picture, {kLeft, y + kUnderCaption}, kAtBottomLeft)->getBoundingBox().getMaxY();
}

bool RomanceContentDialog::init(int shownWarId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[shownWarId];
    if (!war || !YxLayer::init()) return false;
    warId = shownWarId;
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/event/new/frame_2.png", uiScreenCentre());
    addLabel(frame, war->war_name, {.size = 28, .color = {239, 197, 122}, .anchor = kAtTopLeft}, {kLeft, 410});
    addColumnView(frame, RomanceContentWarInfoLayer::create(warId), kBodyWindow, {0, 65});
    // The test is made once, as the dialog opens; clickDispatchMenu relies on it.
    addButton(frame, "battleBtn", {.picture = kRedButton, .captionPicture = "img_ui/yyt/text_jyy1.png"},
              {middleOf(frame).x, 32}, [this] { clickDispatchMenu(); })
        ->setEnabled(isSceneOpen(*war));
    closeOnTapOutside(this, frame, [this] { removeFromParent(); });
    return true;
}

void RomanceContentDialog::clickDispatchMenu() { chooseTeamForScene(warId); }
