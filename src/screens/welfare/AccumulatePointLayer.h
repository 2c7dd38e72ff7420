#pragma once

#include "ui/kit/ListLayer.h"

class PictureButton;

struct AccumulatePointData {
    int id = 0;
    int type = 0;   // where the task is done
    int status = 0; // not 0: done
    std::string name;
};

// The day's tasks, the points that they have brought, and the boxes that the points open.
class AccumulatePointLayer : public ListLayer {
public:
    // data: the result of "getScoreActivity".
    static AccumulatePointLayer* create(Json::Value data) { return createRef<AccumulatePointLayer>(data); }
    const char* className() const override { return "AccumulatePointLayer"; }

    using ListLayer::init;
    bool init(const Json::Value& data);

    // Null beyond the rows.
    const AccumulatePointData* getCellDataByIndex(int row) const;
    // Leads to where tasks of that kind are done, and closes.
    void getClickByCell(int kind);

    // How much of the bar the points fill, 0 to 1. thresholds: box, from 1, to its points.
    static float filledShare(int score, const std::map<int, int>& thresholds);

private:
    struct Box {
        PictureButton* closed;
        Sprite* opened;
    };

    void initData(const Json::Value& data);
    void takePoints(const Json::Value& data);
    void initShow(int remainTime);
    void addBar(Node* bg);
    void addBox(Node* bg, int boxId);
    void updateShow();
    void SendNetRequest(int boxId);

    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;

    using EventDelegate::updateShow;

    std::vector<AccumulatePointData> rows;
    std::map<int, int> thresholds;
    std::set<int> claimedBoxes;
    int score = 0;

    std::map<int, Box> boxes;
    Label* scoreLab = nullptr;
    Sprite* lineSp = nullptr;
};
