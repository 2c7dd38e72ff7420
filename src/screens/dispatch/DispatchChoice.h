#pragma once

// A general in the choice for a task.
struct DisPatchWaitInfo {
    int actorId = 0;
    bool isNamed = false; // the task asks for him, so he is chosen and stays so
    bool isChosen = false;
    bool isAway = false; // on another task
};

// Which generals may go on a task, and who of them is chosen.
class DispatchChoice {
public:
    explicit DispatchChoice(int taskId);

    // The chosen ones first, then who is free and who is away; each group from the lowest level up.
    const std::vector<DisPatchWaitInfo>& getList() const { return generals; }
    // False when there is no room for another.
    bool toggle(int place);
    // Why these may not go; empty when they may.
    std::string getRefusal() const;
    std::map<int, int> getHeroes() const; // hero ids of the chosen, each to 1

private:
    void SortActorList();
    int countChosen() const;

    const DispatchDate* task;
    std::vector<DisPatchWaitInfo> generals;
};
