#include "screens/campaign/MainQuestDialogLayer.h"

#include "screens/campaign/StageParts.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr const char* kReportType = "MainQuestDialog";

constexpr float kLeft = 20;
constexpr float kTextSize = 16;
constexpr float kHeadingGap = 8;
constexpr Size kDescription{380, 40};
constexpr int kIconsInRow = 7;
constexpr float kIconStep = 50;
constexpr float kIconScale = 0.7f;
constexpr float kButtonY = 30;

constexpr Color3B kNameColor{248, 176, 2};
constexpr Color3B kLevelColor{240, 240, 240};
constexpr Color3B kWarning{235, 17, 17};
constexpr Color3B kFulfilled{150, 255, 40};

constexpr int kSunday = 7;

std::string dayText(int day) {
    return Fmt("%s%s", LL("xingqi"), day == kSunday ? LL("ri") : LL(Fmt("shuzi%d", day).c_str()));
}

} // namespace

bool MainQuestDialogLayer::init(int warId, int kind, EventDelegate* delegate, bool canSweep, bool canFight) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war) log("no dialog for the unknown stage %d", warId);
    if (!war || !YxLayer::init()) return false;
    dialogWarId = warId;
    dialogKind = kind;
    opener = delegate;
    addChild(LayerColor::create(kDialogVeil));
    frameNode = addPicture(this, "img_ui/event/new/frame_2.png", uiScreenCentre());
    addRewards(*war, addConditions(*war, addHeader(*war)));
    addButtons(canSweep, canFight);
    return true;
}

float MainQuestDialogLayer::addHeader(const NetWarInfo& war) {
    const auto [width, height] = frameNode->getContentSize();
    const Label* name =
        addLabel(frameNode, war.name, {.size = 24, .color = kNameColor, .anchor = kAtTopLeft}, {kLeft, height - 14});
    const Size level =
        addLabel(frameNode, LL("dengji") + enemyLevelsText(war),
                 {.size = kTextSize, .color = kLevelColor, .anchor = kAtTopRight}, {width - 12, height - 18})
            ->getContentSize();
    addLabel(frameNode, LL("dijun"), {.size = kTextSize, .color = kWarning, .anchor = kAtBottomRight},
             {width - 22 - level.width, height - 18 - level.height});

    const float y = addHeading("img_ui/event/new/text_2.png", height - 39 - name->getContentSize().height);
    addLabel(frameNode, war.describe, {.size = kTextSize, .anchor = kAtTopLeft}, {kLeft, y})
        ->setDimensions(kDescription.width, kDescription.height);
    return y - 50;
}

float MainQuestDialogLayer::addHeading(const char* picture, float y) {
    return y - addPicture(frameNode, picture, {kLeft, y}, kAtTopLeft)->getContentSize().height - kHeadingGap;
}

float MainQuestDialogLayer::addConditions(const NetWarInfo& war, float y) {
    int number = 1;
    if (war.rank != 0) {
        y = addHeading("img_ui/event/new/text_3.png", y);
        y = addCondition(Fmt("%d.%s: %d", number++, LL("ranklv"), war.rank), history->getMasterLv() >= war.rank, y);
    }
    const int day = war.week.size() == 1 ? war.week.begin()->first : 0;
    if (day == 0 || dialogKind == kEventStage || dialogKind == kCampaignStage) return y;
    return addCondition(Fmt("%d.%s: %s", number, LL("kaifangshijian"), dayText(day)),
                        day == ITools::getInstance()->getWeekNum(), y - 6);
}

float MainQuestDialogLayer::addCondition(const std::string& text, bool holds, float y) {
    const TextLook look{.size = kTextSize, .color = holds ? kFulfilled : kWarning, .anchor = kAtTopLeft};
    return y - addLabel(frameNode, text, look, {kLeft, y})->getContentSize().height;
}

void MainQuestDialogLayer::addRewards(const NetWarInfo& war, float y) {
    const float top = addHeading("img_ui/event/new/text_4.png", y - 10);
    addIcons(war.reward, top);
    if (!war.first_reward.empty()) addIcons(war.first_reward, addHeading("img_ui/event/new/text_12.png", top - 54) - 2);
}

void MainQuestDialogLayer::addIcons(const GroupMap& rewards, float top) {
    int place = 0;
    for (const auto& [position, reward] : rewards) {
        const int tag = static_cast<int>(rewardGoods.size());
        GoodsElemSprite* icon = GoodsElemSprite::create(1, 1, kIconScale, false);
        const int column = place % kIconsInRow, row = place / kIconsInRow;
        uiAdd(frameNode, icon, {kLeft + column * kIconStep, top - row * kIconStep}, kAtTopLeft);
        icon->setTag(tag);
        icon->setName(Fmt("reward%d", tag));
        icon->setSupDrag(true);
        icon->setCallback([this](Ref* tapped) { clickGoodsMenu(tapped); });
        showStageReward(icon, rewardGoods[tag], reward);
        ++place;
    }
}

void MainQuestDialogLayer::addButtons(bool canSweep, bool canFight) {
    const auto add = [this](const char* name, const ButtonLook& look, float x, Tag tag, bool enabled) {
        PictureButton* button = addButton(frameNode, name, look, {x, kButtonY}, [this, tag] { clickBattleMenu(tag); });
        button->setTag(tag);
        button->setEnabled(enabled);
    };
    if (dialogKind < kCampaignStage || dialogKind > kLastSweptKind)
        return add("battleBtn", {.picture = kRedButton, .captionPicture = "img_ui/event/text1.png"},
                   middleOf(frameNode).x, kLoneBattle, canFight);
    add("sweepBtn",
        {.picture = "img_ui/event/_0022_button1.png",
         .captionPicture = "img_ui/event/text9.png",
         .captionShift = {0, 3}},
        103, kSweep, canSweep);
    add("enterBtn",
        {.picture = "img_ui/event/_0021_button2.png",
         .captionPicture = "img_ui/event/text10.png",
         .captionShift = {0, 3}},
        307, kBattle, canFight);
}

int MainQuestDialogLayer::tagOf(const Json::Value& report) {
    return jsonText(report, "type") == kReportType ? jsonInt(report, "tag") : kNoReport;
}

void MainQuestDialogLayer::clickBattleMenu(Tag tag) {
    Json::Value report;
    report["type"] = kReportType;
    report["tag"] = tag;
    if (EventDelegate* listener = opener.get()) listener->childCallBack(report, this);
}

void MainQuestDialogLayer::childCallBack(Json::Value message) {
    if (jsonText(message, "type") == "guide") clickBattleMenu(kBattle);
}

void MainQuestDialogLayer::clickGoodsMenu(Ref* icon) { static_cast<GoodsElemSprite*>(icon)->addGoodsInfoLayer(); }

bool MainQuestDialogLayer::onTouchBegan(Touch* touch, Event*) {
    closeOnRelease = !isTouched(frameNode, touch);
    return true;
}

void MainQuestDialogLayer::onTouchMoved(Touch* touch, Event*) {
    if (isTouched(frameNode, touch)) closeOnRelease = false;
}

void MainQuestDialogLayer::onTouchEnded(Touch*, Event*) {
    if (closeOnRelease) removeFromParent();
}
