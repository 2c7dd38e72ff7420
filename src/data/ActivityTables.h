// Achievements, packs, the task guide, the goals of the first days, the daily tasks
// and the quiz.
#pragma once

#include "data/TableMap.h"

struct UpGiftData {
    int mapid = 0;
    std::string name;
    std::string info;
};

// A step of an achievement. Its type is the counter that it follows.
struct NetAchievement {
    int id = 0;
    int type = 0;
    int index = 0; // of the step
    int max_index = 0;
    int num = 0; // what the counter has to reach
    int img = 0;
    int class_ = 0; // 2 shows only once it is reached, 3 never
    bool isLast = false;
    std::string name;
    std::string info;
    GroupMap reward; // goods id and amount in each group
};

// A tab of the achievements.
struct NetAchievementList {
    int id = 0;
    std::string name;
    IntMap typelist;
};

// A pack whose rewards open with the player's level.
struct ActivityData {
    std::string id; // also the product's
    int type = 0;
    std::string title;
    std::string describe;
    int img = 0;
    int price = 0;
    // "id" to the row's "id", "goodID", "count", "type", "condition" and "img".
    TableMap<int, TableMap<std::string, int>> goods;
};

// A task of the guide.
struct NetManualDate {
    int id = 0;
    int lv = 0;
    int type = 0;     // the guide's entry that lists it
    int taskType = 0; // where it leads
    int task = 0;     // how often
    std::string info;
    std::string title;
    std::string taskInfo;
    IntMap goods;
};

// Goods that the guide tells how to come by.
struct NetManualGetGoodDate {
    int id = 0;
    int goods = 0;
    std::string info;
    IntMap taskType; // ways, by position
};

// A way to come by goods.
struct GetGoodTypeDate {
    int id = 0;
    int lv = 0;
    int type = 0;
    std::string info;
};

// A goal of the older seven days.
struct SevenDaysNetActivityData {
    int id = 0;
    int ImgGoodId = 0;
    int Type = 0;
    int Day = 0;
    int Daytype = 0; // tab of the day
    std::string Text;
    std::string Info;
    IntMap Goods;
    IntMap Need;
};

// A daily task that gives points.
struct ScoreActivityListData {
    int id = 0;
    int type = 0;
    int pts = 0;
    int level = 0;
    std::string name;
};

// A tab of the new player's seven days.
struct NoviceSevenDayMainData {
    int Lv = 0;
    IntMap id; // its quests, by position
    IntMap reward;
    IntMap spreward;
    int num = 0;      // quests to be done for the reward
    std::string Vxid; // product that unlocks the special rewards
};

struct NoviceSevenDayData {
    int id = 0;
    int Type = 0;
    std::string Info;
    IntMap Goods;
    IntMap Need;
};

struct DailyAnswerQuestionData {
    int id = 0;
    std::string question;
    TextMap answers;        // from 0
    int correct_answer = 0; // from 1
};

struct ActivityTables {
    RecordMap<UpGiftData> m_mUpGift;
    TableMap<int, RecordMap<NetAchievement>> m_mNetAchievement; // type, id
    RecordMap<NetAchievementList> m_mAchievementList;
    TableMap<std::string, ActivityData*> m_mActivityData;
    RecordMap<NetManualDate> m_mManualData;
    GroupMap m_mManualByType; // type: ids by position
    IntMap m_mManualFirstIdByLv;
    RecordMap<NetManualGetGoodDate> m_mManualGoods;
    RecordMap<GetGoodTypeDate> m_mManualGoodType;
    RecordMap<SevenDaysNetActivityData> m_mSevenDaysActivity;
    GroupMap m_mSevenDaysByDay; // day: ids by position
    RecordMap<SevenDaysNetActivityData> m_mSevenDaysActivityOld;
    GroupMap m_mSevenDaysByDayOld;
    RecordMap<ScoreActivityListData> m_mScoreActivity;
    RecordMap<NoviceSevenDayMainData> m_mNoviceSevenDayMain;
    RecordMap<NoviceSevenDayData> m_mNoviceSevenDay;
    RecordMap<DailyAnswerQuestionData> m_mDailyAnswerQuestion;

    void getUpGiftData();
    void getNetAchievement();
    void getActivityData();
    void getSevenDaysActivityData();
    void getSevenDaysActivityData_old();
    void getScoreActivityData();
    void getNoviceSevenDayMainData();
    void getNoviceSevenDayData();
    void getDailyAnswerQuestionData();

private:
    bool getActivityPacks();
    bool getManualTasks();
};
