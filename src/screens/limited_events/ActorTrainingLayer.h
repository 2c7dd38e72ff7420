#pragma once

#include "core/YxLayer.h"

class ActorElem;

// The month event's training: the generals on offer, the one who is being trained, and the time left. The hub opens
// it for choosing him; the victory screen only shows it.
class ActorTrainingLayer : public YxLayer {
public:
    static ActorTrainingLayer* create(bool canSelect) { return createRef<ActorTrainingLayer>(canSelect); }
    const char* className() const override { return "ActorTrainingLayer"; }
    using YxLayer::init;
    bool init(bool canSelect);
    void onEnter() override;

    void onClickSave() { sendSelectRequest(); }

private:
    bool initElemShow();
    void updateSelectActor();
    void generateActorList();
    void updateActorList();
    void updateSaveBtn();
    void sendSelectRequest();

    bool canSelect = false;
    ListView* itemList = nullptr;
    Text* timeText = nullptr;
    Widget* saveButton = nullptr;
    ActorElem* currentActorElem = nullptr; // shows who is being trained
};
