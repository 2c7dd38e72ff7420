#pragma once

#include "core/YxLayer.h"

class PictureButton;

// Starts or abandons the task that makes a general a main or a vice general, or changes one of
// these into the other. The opener hears ChildCloseLayer(0) after every reply. A tap outside
// closes it.
class ChooseGeneralLayer : public YxLayer {
public:
    static ChooseGeneralLayer* create(int generalId, EventDelegate* delegate) {
        return createRef<ChooseGeneralLayer>(generalId, delegate);
    }
    const char* className() const override { return "ChooseGeneralLayer"; }
    using YxLayer::init;
    bool init(int generalId, EventDelegate* delegate);

private:
    // What is shown of one of the two types.
    struct Row {
        Sprite* picture = nullptr;
        PictureButton* choose = nullptr;
        Label* status = nullptr;
        Node* running = nullptr; // the bar and the button that abandons
        Sprite* fill = nullptr;
        Size bar;
        Label* progress = nullptr;
    };

    void initShow();
    void addRow(Node* frame, int type);
    using YxLayer::updateShow;
    void updateShow();
    void showRow(int type, const HistoryActor& general);
    bool isOpenToHim(int type) const;

    void choose(int type);
    void abandon();
    void send(const char* function, const char* tag, const NetForm& form, void (*book)(const Json::Value&));

    int generalId = 0;
    Weak<EventDelegate> openerDelegate;
    std::map<int, Row> rows; // by type
};
