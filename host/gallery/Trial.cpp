/*
 * Shows the trials, with their list, rewards and rules, and the chapter challenge with its wars,
 * boss and rewards. States with the player's real progress send a request, while the others create
 * their layer directly. Opening a given chapter takes more steps: the reply fills the shared
 * model, the chapter is set in it, and the main layer is then made from that model.
 */
#include "gallery/Gallery.h"

#include "model/TrialData.h"
#include "model/YellowSkyDataModel.h"
#include "net/GetNetDateTool.h"
#include "screens/challenges/PracticeRewardTableView.h"
#include "screens/challenges/TrialChooseLayer.h"
#include "screens/challenges/TrialLayer.h"
#include "screens/challenges/TrialReduceLayer.h"
#include "screens/challenges/YellowSkyHelpLayer.h"
#include "screens/challenges/YellowSkyMainLayer.h"
#include "screens/challenges/YellowSkyRankRewardNode.h"

namespace {

constexpr int kFirstChapter = 1, kFirstTrialMap = 51;

Layer* droppedList() {
    TrialLayer* layer = TrialLayer::create();
    // The list is closed at first, so the toggle is activated as a tap would do it.
    static_cast<MenuItem*>(findChildNode("toggle", layer))->activate();
    return layer;
}

Layer* vacantTrial() {
    TrialLayer* layer = TrialLayer::create();
    // Updates the layer by hand right after create, with no request sent from here.
    layer->updateRTDate(2);
    return layer;
}

const Gallery::Page kTrial("TrialLayer",
                           {Gallery::action("已有人通关", [] { TrialData::getInstance()->SendNetRequest(); }),
                            Gallery::screen("虚位以待", vacantTrial)});
const Gallery::Page kTrialList("TrialTableView", {Gallery::screen("已开启的试炼", droppedList)});
const Gallery::Page kFloorRewards("PracticeRewardTableView", {Gallery::screen("桃园之誓", [] {
                                      return PracticeRewardTableView::create(kFirstTrialMap);
                                  })});
const Gallery::Page kTrialRules("TrialReduceLayer", {Gallery::screen("规则", TrialReduceLayer::create)});
const Gallery::Page kTrialChooser("TrialChooseLayer", {Gallery::screen("选择试炼", TrialChooseLayer::create)});

// The chapter challenge with the veteran's progress, turned to the wars of a chapter.
void openChapter(int chapter) {
    // Sends for the progress and does the rest in the reply's handler, which keeps the chapter by
    // value because this function has returned by then.
    ITools::getInstance()->call("getMysteryDetail", NetForm::ofPlayer(), YellowSkyDataModel::getInstance(),
                                [chapter](const Json::Value& result) {
                                    YellowSkyDataModel& model = *YellowSkyDataModel::getInstance();
                                    // Loaded before the chapter is chosen, so the reply cannot
                                    // overwrite the choice.
                                    model.loadNetData(result);
                                    model.selectedChapter = chapter;
                                    // Made only now, when the model has both the progress and the
                                    // chapter.
                                    YellowSkyMainLayer* layer = YellowSkyMainLayer::create();
                                    openScreen(layer);
                                    // An ordinary chapter turns to its wars at once and ends here.
                                    // The return carries no value, as the other path falls off the
                                    // end of the handler.
                                    if (!model.isInBossChapter()) return layer->switchShowNode(YellowSkyShow::wars);
                                    // The boss chapter needs a second request, sent when the main
                                    // layer is already open.
                                    GetNetDateTool::getInstance()->sendYellowSkyBossRequest();
                                });
}

// The three states go through the same screen: the first leaves the chapter to the usual request,
// the others choose it in openChapter, which takes its boss path for the last.
const Gallery::Page kChapters("YellowSkyMainLayer",
                              {Gallery::action("章节", [] { GetNetDateTool::getInstance()->sendYellowSkyRequest(); }),
                               Gallery::action("关卡", [] { openChapter(kFirstChapter); }),
                               Gallery::action("首领章节", [] { openChapter(YellowSkyDataModel::kBossChapter); })});
const Gallery::Page kChapterHelp("YellowSkyHelpLayer", {Gallery::screen("首领章节", [] {
                                     return YellowSkyHelpLayer::create("yellowsky_2");
                                 })});
const Gallery::Page kRankRewards("YellowSkyRankRewardNode",
                                 {Gallery::screen("排名奖励", YellowSkyRankRewardNode::create)});

} // namespace
