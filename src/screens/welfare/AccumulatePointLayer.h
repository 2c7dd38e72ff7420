#pragma once

#include "screens/welfare/DailyScore.h"
#include "ui/kit/ListLayer.h"

class PictureButton;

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

private:
    struct Box {
        PictureButton* closed;
        Sprite* opened;
    };

    void initShow(int remainTime);
    void addBar(Node* bg);
    void addBox(Node* bg, int boxId);
    void updateShow();
    void SendNetRequest(int boxId);

    int itemCount() const override { return static_cast<int>(day.tasks.size()); }
    ListCell* makeCell() override;

    using EventDelegate::updateShow;

    int shownBoxes() const;

    DailyScore day;

    std::map<int, Box> boxes;
    Label* scoreLab = nullptr;
    Sprite* lineSp = nullptr;
};
