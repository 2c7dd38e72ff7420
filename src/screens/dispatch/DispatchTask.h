#pragma once

// One reward of a task.
struct ActGoods {
    int goodsId = 0;
    int count = 0;
};

// A task on which generals are sent away for some hours. Generals are told by hero ids.
class DispatchElem {
public:
    // In the order of the list.
    enum State { kFinished, kOpen, kRunning, kCollected };
    enum { kWasCollected = -1, kNotSent = 0 }; // values of endTime
    enum { kTimeIsUp = -1 };                   // of remainTime

    void loadJson(const Json::Value& task);
    State getState() const;
    bool hasReward() const { return remainTime < 0 && endTime > 0; } // that waits to be collected

    // The clock starts at once, and runs on the server's time.
    void setRemainTime(int seconds);
    int getRemainTime() const { return remainTime; }
    // Answers whether the time has just run out.
    bool updateRetime();
    std::string getTimeString() const;

    // When its generals have left.
    void start(int64_t end, int secondsLeft, const std::map<int, int>& heroes);

    int indexId = 0;    // its place in the list
    int identifyId = 0; // stays the same when the order changes
    int taskId = 0;
    int64_t endTime = kNotSent;
    bool bIsTask = false; // sent out on an earlier day
    std::string title;
    int imgId = 0;
    int starId = 0;
    float needTime = 0; // hours
    int dispatchNum = 0;
    std::vector<ActGoods> rewards;
    std::map<int, int> heroArr; // who is out on it, each to 1

private:
    int remainTime = kTimeIsUp;
    int64_t dueTime = 0;
};

// The player's dispatch tasks, as the server told them when the screen was opened last.
class DispatchTask {
public:
    static DispatchTask* getInstance();

    void loadJson(const Json::Value& result);
    // After a task has changed: finished ones come first, then those that are open, running and collected.
    void updateTaskElem();
    void clearDispatchTask();
    // By its place in the list; null when there is none.
    DispatchElem* getTaskElem(int indexId);

    std::map<int, DispatchElem> taskMap; // by indexId
    std::map<int, int> dispatchedHeroes; // away until their task is collected, each to 1

private:
    void addTasks(const Json::Value& list, bool isOld);
};
