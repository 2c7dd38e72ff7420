#pragma once

#include "core/YxLayer.h"
#include "screens/items/Jewels.h"
#include "ui/kit/FigureFile.h"

class NewAddJewelryTableView;
class SeidElemSprite;

enum class AddJewelryNodeStatus { choosing, comparing };

// Sets a jewel into one socket of a general, in two steps: the server takes the jewel and
// its price and rolls new lines; the player compares them with the present ones, and keeps
// either. The jewel is spent both ways.
class NewAddJewelryLayer : public YxLayer {
public:
    static NewAddJewelryLayer* create(int generalId, int socketIndex);
    const char* className() const override { return "NewAddJewelryLayer"; }
    ~NewAddJewelryLayer() override;
    bool init(int heroId, int socket);

    void switchStatusShow(AddJewelryNodeStatus wanted);
    void onSelectJewelry(Ref* element);
    void sendOpenRequest();
    void sendAddRequest();

private:
    struct LineCell {
        Node* cell = nullptr;
        Text* name = nullptr;
        Text* text = nullptr;
        SeidElemSprite* icon = nullptr;
    };
    // One side of the comparison.
    struct IconRow {
        ListView* list = nullptr;
        Text* words = nullptr; // what the icons mean
        std::vector<SeidElemSprite*> icons;

        void build(int heroId);
        void show(const std::vector<JewelLine>& lines) const;
    };

    bool findNodes();
    bool initLineCell(int line);
    void initButtons();
    void updateLinesShow();
    void updateOpenBtnShow();
    void updateOriginNewShow();
    void takeRoll(const Json::Value& result);
    void keepRoll();

    int generalId = 0;
    int socketIndex = 0;
    AddJewelryNodeStatus status = AddJewelryNodeStatus::choosing;
    JewelryPos pendingPos;
    const FigureFile remindFigure{"RemindAnime"};

    NewAddJewelryTableView* jewelTable = nullptr;
    Node* listBg = nullptr;
    Widget* closeButton = nullptr;

    ListView* seidListView = nullptr;
    LineCell lineCells[kJewelLines];
    Node* noSeidText = nullptr;
    Widget* addButton = nullptr;
    Text* costText = nullptr;

    Node* comparePanel = nullptr;
    IconRow originRow, newRow;
    std::vector<Node*> changeAnimations;
    Widget* cancelButton = nullptr;
    Widget* confirmButton = nullptr;
};
