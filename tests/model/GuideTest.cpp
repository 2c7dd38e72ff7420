/*
 * Checks which guides may start, how a guide moves through its steps, where a step points on the
 * screen, and how targets combine local tables with replies from the server. The guide tests write
 * JSON into the test folder and let the shared GuideDataModel read it. The finished list must be
 * given after the guides are loaded, since the startable ones are worked out from both. After
 * that, events alone drive the model.
 */
#include "core/ChessViewTool.h"
#include "model/GuideDataModel.h"
#include "model/PassInfoTool.h"
#include "model/TargetSystemModel.h"
#include "tests/model/PlayerTest.h"

namespace {

// The text in more is pasted between two fields, so it has to begin with a comma. Steps are JSON
// objects separated by commas.
std::string guide(int id, int father, const std::string& more, const std::string& steps = "") {
    return R"({"guide_id":)" + std::to_string(id) + R"(,"guide_name":"","father_guide":)" + std::to_string(father) +
           R"(,"trigger_layer":"City","trigger_place":"onEnter")" + more + R"(,"step_list":[)" + steps + "]}";
}

// The map is sorted by id, so the result can be compared with an ascending list. The flags are
// ignored.
std::vector<int> idsOf(const std::map<int, bool>& set) {
    std::vector<int> ids;
    for (const auto& [id, yes] : set) ids.push_back(id);
    return ids;
}

class GuideTest : public PlayerTest {
protected:
    void load(const std::string& guides) {
        write("json/net_guide.json", "[" + guides + "]");
        model.getGuidePieceData();
    }
    // An event can start a guide or move the current one on, so calling this changes the model and
    // the order of calls counts.
    bool happens(const std::string& className, const std::string& place) {
        model.setEvent(className, place);
        return model.haveGuideToDo();
    }

    // One instance serves the whole program, so a guide still playing would carry over into the
    // next test.
    GuideDataModel& model = *GuideDataModel::getInstance();
};

} // namespace

TEST_F(GuideTest, OfEveryChainTheFirstUnfinishedGuideMayStart) {
    // Guide 1 leads to 2 and 3, and 2 leads to 4; 10 stands alone. Guide 9 names a father that
    // does not exist and 0 has no usable id, so neither turns up below.
    load(guide(1, 0, "") + "," + guide(10, 0, "") + "," + guide(2, 1, "") + "," + guide(3, 1, "") + "," +
         guide(4, 2, "") + "," + guide(9, 77, "") + "," + guide(0, 0, ""));
    // With 1 and 2 finished, their open children 3 and 4 may start. With 2 alone finished, the
    // chain still begins at 1. A null list counts as empty, and the unknown id 99 does no harm.
    const std::pair<const char*, std::vector<int>> cases[] = {
        {"[1, 2]", {3, 4, 10}}, {"[]", {1, 10}}, {"null", {1, 10}}, {"[0, 1, 2, 3, 4, 10, 99]", {}}, {"[2]", {1, 10}}};
    for (const auto& [finished, startable] : cases) {
        model.initPlayListData(parseJson(finished));
        EXPECT_EQ(idsOf(model.startable), startable) << finished;
    }
    // After a file that cannot be parsed no guides are left, so an event that would match the
    // earlier ones starts nothing.
    write("json/net_guide.json", "broken");
    model.getGuidePieceData();
    model.initPlayListData(Json::Value());
    EXPECT_FALSE(happens("City", "onEnter"));
}

TEST_F(GuideTest, AGuidePlaysStepByStepAndFreesItsChildren) {
    const std::string steps =
        R"({"trigger_type":1,"hard_open":1,"touch_limit":0,"dialogue_list":[{"heroId":2,"dialogue":"a"}]},
                                 {"trigger_type":0,"trigger_layer":"Bag","trigger_place":"onExit"})";
    // Guide 4 waits for a level and 6 for a won war, so 5 is the one that can start. Guide 7 has
    // to wait for 5.
    load(guide(4, 0, R"(,"trigger_level":1)", steps) + "," + guide(5, 0, "", steps) + "," +
         guide(6, 0, R"(,"trigger_warId":101)", steps) + "," + guide(7, 5, "", steps));
    model.resetData();
    model.initPlayListData(Json::Value());
    PassInfoTool::getInstance()->loadMapJson(Json::Value());
    EXPECT_FALSE(happens("City", "onExit"));
    EXPECT_TRUE(happens("City", "onEnter")) << "the player has no level yet";
    EXPECT_EQ(model.getCurrentPlayingGuideId(), 5);

    GuideStep* step = model.getCurrentStepData();
    // The step's touch_limit is 0, yet the limit is set because hard_open is 1.
    EXPECT_TRUE(step->types.at(GuideStepType::TouchLimit)) << "a hard highlight holds the player";
    EXPECT_EQ(step->nextDialoguePiece().text, "a");
    EXPECT_FALSE(step->hasNextDialoguePiece());

    // Leaving the play layer moves on to the second step, which has nothing to do until the bag is
    // closed.
    EXPECT_FALSE(happens("GuidePlayLayer", "onExit"));
    EXPECT_FALSE(happens("City", "onEnter")) << "no other guide starts meanwhile";
    EXPECT_TRUE(happens("Bag", "onExit"));
    // This event ends the last step. Guide 5 becomes finished and its child 7 startable. Guides 4
    // and 6 are startable all along, because level and war are checked when an event comes.
    EXPECT_FALSE(happens(GuideStep::kAtOnceClass, GuideStep::kAtOncePlace));
    EXPECT_FALSE(model.isPlayingGuide());
    EXPECT_EQ(idsOf(model.startable), (std::vector{4, 6, 7}));
    EXPECT_EQ(idsOf(model.finished), (std::vector{5}));

    PassInfoTool::getInstance()->addFirstPass(101);
    EXPECT_TRUE(happens("City", "onEnter")) << "the war is won now";
    EXPECT_EQ(model.getCurrentPlayingGuideId(), 6);
    // Guide 6 is still playing in the shared model and has to be dropped.
    model.resetData();
}

TEST_F(GuideTest, PlacesCountFromTheirSideOfTheScreen) {
    ChessViewTool::getInstance()->computeFullSize(960, 540);
    const struct {
        const char* step;
        // Without a side, a place counts from the centre: 480 + 10 and 270 + 20. Side 1 takes the
        // numbers as they are, 2 adds the width, 3 the height and 4 both, so -10 becomes 950 and
        // -20 becomes 520. Values of the wrong type read as zeros and end at the centre.
        Rect rect;
        // Type 1 subtracts half the screen, 5 - 480 and 6 - 270. Type 4 adds the whole of it, and
        // 0 leaves the numbers alone. Without a type the position is ignored.
        Vec2 dialogue;
    } cases[] = {
        {R"({"hard_hightlight":"10,20,100,50"})", {490, 290, 100, 50}, {}},
        {R"({"hard_hightlight":"10,20,100,50","hard_pos_relative":1})", {10, 20, 100, 50}, {}},
        {R"({"hard_hightlight":"-10,20,100,50","hard_pos_relative":2})", {950, 20, 100, 50}, {}},
        {R"({"hard_hightlight":"10,-20,100,50","hard_pos_relative":3})", {10, 520, 100, 50}, {}},
        {R"({"hard_hightlight":"-10,-20,100,50","hard_pos_relative":4})", {950, 520, 100, 50}, {}},
        {R"({"dialogue_pos":"5,6","dialogue_pos_type":1})", {}, {-475, -264}},
        {R"({"dialogue_pos":"5,6","dialogue_pos_type":4})", {}, {965, 546}},
        {R"({"dialogue_pos":"5,6","dialogue_pos_type":0})", {}, {5, 6}},
        {R"({"dialogue_pos":"5,6"})", {}, {}},
        {R"({"hard_hightlight":7,"dialogue_pos":[1],"dialogue_pos_type":"x"})", {480, 270, 0, 0}, {}},
    };
    for (const auto& [text, rect, dialogue] : cases) {
        GuideStep step;
        step.loadJson(json(text));
        const Rect read = step.getClickRect();
        EXPECT_EQ(std::tuple(read.origin.x, read.origin.y, read.size.width, read.size.height),
                  std::tuple(rect.origin.x, rect.origin.y, rect.size.width, rect.size.height))
            << text;
        EXPECT_EQ(std::tuple(step.dialoguePos.x, step.dialoguePos.y), std::tuple(dialogue.x, dialogue.y)) << text;
    }
    history->mapScrollX = 30;
    history->mapScrollY = 15;
    GuideStep cell;
    cell.loadJson(json(R"({"is_battle_pos":1,"battle_pos":"2,3"})"));
    const float height = Director::getInstance()->getVisibleSize().height;
    // Cells are 60 wide: 2 * 60 less the scrolled 30 is 90. Rows count down from the top while y
    // grows upwards, so the lower edge of row 3 lies 4 * 60 = 240 below the top, and the scrolled
    // 15 is added.
    EXPECT_EQ(cell.getClickRect().origin.x, 90);
    EXPECT_EQ(cell.getClickRect().origin.y, height - 240 + 15);
}

TEST_F(GuideTest, TargetsJoinTheTablesAndTheServersWord) {
    write("json/dic_target_main.json", R"([{"id":3,"content":"c","reward":"5002,10|7,1","go_to_type":1,"close":1}])");
    // Branch 2 names a file that is not written here. Loading stops there, so neither branch 3 nor
    // the road table read afterwards arrives.
    write(
        "json/dic_target_branch.json",
        R"([{"id":1,"title":"t","road_id":"4,5","quest_json":"q1"},{"id":2,"quest_json":"none"},{"id":3,"quest_json":"q1"}])");
    write("json/q1.json", R"([{"id":8,"guide_content":"g"}])");
    write("json/dic_target_road.json", R"([{"id":4}])");
    TargetSystemModel model;
    model.loadLocalData();
    EXPECT_TRUE(model.getBranchData(1) && !model.getBranchData(2) && !model.getBranchData(3) && !model.getRoadData(4))
        << "a missing file ends the loading";

    const std::string main = "TARGETSYSTEM_REFRESH_MAIN", tab = "TARGETSYSTEM_REFRESH_BRANCHTAB",
                      quest = "TARGETSYSTEM_REFRESH_BRANCHQUEST", page = "GAMEMAINPAGE_UPDATE_REDPOINT";
    listen({main, tab, quest, page});
    model.resetNetData();
    model.curBranch = 1;
    // The replies run in this order on one model, and each is compared with what the model already
    // holds. The second repeats the first, so the page notice comes alone. Quest 9 is not in
    // q1.json and therefore gives neither a quest nor a progress text.
    const struct {
        const char* status;
        std::vector<std::string> notices;
        bool redPoint;
        const char* progress;
    } cases[] = {
        {R"({"main_data":{"1":{"3":{"status":0}}}})", {main, page}, false, ""},
        {R"({"main_data":{"1":{"3":{"status":0}}}})", {page}, false, ""},
        {R"({"main_data":{"1":{"3":{"status":1}}}})", {main, page}, true, ""},
        {R"({"main_data":{"1":{"3":{"status":0}}},"side_quest":{"1":{"8":{"status":1,"process":"2/5"}}}})",
         {main, tab, quest, page},
         true,
         "(2/5)"},
        {R"({"side_quest":{"1":{"9":{"status":0}},"2":{}}})", {quest, tab, page}, false, ""},
        {"7", {page}, false, ""},
    };
    for (const auto& [status, notices, redPoint, progress] : cases) {
        SCOPED_TRACE(status);
        model.loadNetData(json(std::string(R"({"status":)") + status + "}"));
        EXPECT_EQ(takeNotices(), notices);
        EXPECT_EQ(model.getEnterRedPoint(), redPoint);
        EXPECT_EQ(model.getCurrentBranchProcess(), progress);
        EXPECT_EQ(model.getCurrentBranchQuest() != nullptr, *progress != 0);
    }
    // The reward text holds pairs of item and count, split by a bar. The last two replies carry no
    // main_data, so the main quest of the fourth is still current.
    EXPECT_EQ(model.getCurrentMainQuest()->reward, (IntMap{{7, 1}, {5002, 10}}));
}
