/*
 * Fills a list with the chapters, parted by lines, from cell templates in the layout. A chapter
 * with progress, or the boss chapter while it is open, gets a full cell; others get a locked one.
 * Tapping an ordinary chapter notifies the main screen directly, while the boss chapter first
 * sends a request. Either way the model's selectedChapter carries the choice.
 */
#include "screens/challenges/YellowSkySelectChapterNode.h"

#include "model/YellowSkyDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/challenges/YellowSkyHelpLayer.h"
#include "screens/challenges/YellowSkyMainLayer.h"
#include "screens/challenges/YellowSkyRankRewardNode.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

// Counted from 0, so this is the second chapter in the model's order.
constexpr int kPlaceOfBossChapter = 1;
constexpr float kHintTurnSeconds = 1.2f;

YellowSkyDataModel& model() { return *YellowSkyDataModel::getInstance(); }

// Rounds down: 2 passed of 3 + 4 wars give 200 / 7 = 28, so 100 is not reached before the last
// war. The floor of 1 avoids dividing by zero in a chapter without wars.
int percentPassed(const YellowSkyChapterData& chapter) {
    int total = 0;
    for (const auto& [_, part] : chapter.modules) total += static_cast<int>(part.warIds.size());
    return model().progress[chapter.chapterId].passedCount * 100 / std::max(total, 1);
}

void openChapter(int chapterId) {
    // Must be set before posting, since observers run within postNotification.
    model().selectedChapter = chapterId;
    NotificationCenter::getInstance()->postNotification(YellowSkyMainLayer::kChapterSelected);
}

// The reply switches to its wars.
void openBossChapter() {
    model().selectedChapter = YellowSkyDataModel::kBossChapter;
    GetNetDateTool::getInstance()->sendYellowSkyBossRequest();
}

} // namespace

bool YellowSkySelectChapterNode::init() {
    if (!YxNode::init() || !initElemShow()) return false;
    loadDataToShow();
    return true;
}

bool YellowSkySelectChapterNode::initElemShow() {
    initCsbNodeAndAction("YellowSkySelectChapterNode.csb");
    Widget* shopBtn = nullptr;
    if (!assignUINode(chapterList, "chapterList") || !assignUINode(chapterCell, "chapterCell") ||
        !assignUINode(lockCell, "lockCell") || !assignUINode(lineImg, "lineImg") || !assignUINode(shopBtn, "shopBtn"))
        return false;
    // The cells and the line serve as templates, so they stay hidden themselves.
    for (Widget* hidden : {chapterCell, lockCell, lineImg, shopBtn}) hidden->setVisible(false);

    Text* title = cellPart<Text>(chapterCell, "chapterTitleText");
    // At 30 points wide, a longer title wraps downwards. The styling is done here once, before
    // loadDataToShow copies the template.
    title->setTextAreaSize({30, 200});
    title->setTextVerticalAlignment(TextVAlignment::CENTER);
    for (const char* name : {"chapterTitleText", "scheduleText", "scheduleNumText"})
        addTextShadow(cellPart<Text>(chapterCell, name));
    addTextShadow(cellPart<Text>(chapterCell, "mechanismText"), {137, 55, 41, 255});
    cellPart<Text>(lockCell, "lockText")->setTextAreaSize({30, 90});

    chapterList->setScrollBarEnabled(false);
    addListViewFadeBound(chapterList, 1.5f, 120);
    return true;
}

void YellowSkySelectChapterNode::loadDataToShow() {
    chapterList->removeAllItems();
    int place = 0;
    for (const auto& [chapterId, chapter] : model().chapters) {
        if (place > 0) appendCopy(chapterList, lineImg);
        // The increment stands left of the && so that each chapter is counted, even while the boss
        // chapter is closed. In that case the second chapter is treated like the others and needs
        // progress to be unlocked.
        const bool isBossChapter = place++ == kPlaceOfBossChapter && model().isBossChapterOpen;
        if (isBossChapter || model().progress.count(chapterId))
            addChapter(chapter, isBossChapter);
        else
            appendCopy(chapterList, lockCell);
    }
}

void YellowSkySelectChapterNode::addChapter(const YellowSkyChapterData& chapter, bool isBossChapter) {
    // The cast relies on chapterCell being an image in the layout.
    auto* cell = static_cast<ImageView*>(appendCopy(chapterList, chapterCell));
    cell->setName(Fmt("chapter%d", chapter.chapterId));
    cell->loadTexture(getRespath(chapter.picture.c_str(), 0, 1));
    cellPart<Text>(cell, "chapterTitleText")->setString(chapter.name);
    cellPart<Text>(cell, "mechanismText")->setString(chapter.mechanismName);

    auto* mechanism = cellPart<ImageView>(cell, "mechanismImg");
    mechanism->loadTexture(getRespath(chapter.mechanismPicture.c_str(), 0, 1));
    addCentred(mechanism, uiPicture("ui_effect/Main_hint.png"))
        ->runAction(RepeatForever::create(RotateBy::create(kHintTurnSeconds, 360)));
    // The picture's name is copied into the handler, which runs long after this call.
    addBtnEvent(mechanism, [help = chapter.helpPicture] { openScreen(YellowSkyHelpLayer::create(help)); });

    const int percent = percentPassed(chapter);
    cellPart<Text>(cell, "scheduleNumText")->setString(Fmt("%d%%", percent));
    cellPart<LoadingBar>(cell, "scheduleBar")->setPercent(static_cast<float>(percent));
    // The boss chapter hides its progress and shows the rank and reward buttons instead.
    cellPart(cell, "scheduleBg")->setVisible(!isBossChapter);

    Widget *rank = cellPart<Widget>(cell, "img_rank"), *reward = cellPart<Widget>(cell, "img_reward");
    rank->setVisible(isBossChapter);
    reward->setVisible(isBossChapter);
    // An ordinary chapter is finished here, so the handlers below belong to the boss chapter
    // alone.
    if (!isBossChapter) return addBtnEvent(cell, [chapterId = chapter.chapterId] { openChapter(chapterId); });
    addBtnEvent(cell, openBossChapter);
    addBtnEvent(rank, [] { model().sendRankRequest(); });
    addBtnEvent(reward, [] { openScreen(YellowSkyRankRewardNode::create()); });
}
