#pragma once

#include "ui/generals/FightOverlay.h"

class AthleticsTableView;
class PictureButton;

// In the athletics arena: covers the screen while a fight is decided, and leads on to its
// details; or lists the player's fights, his attacks or those on his defence.
class AthleticsResultLayer : public FightOverlay {
public:
    static AthleticsResultLayer* create() { return createRef<AthleticsResultLayer>(); }
    // The reply of "myBloodRecord".
    static AthleticsResultLayer* create(const Json::Value& records) { return createRef<AthleticsResultLayer>(records); }
    const char* className() const override { return "AthleticsResultLayer"; }
    bool init() override;
    virtual bool init(const Json::Value& records);

    void playResult(int won, const Json::Value& fight);

private:
    PictureButton* addTab(Node* frame, const char* name, int picture, const char* captionKey, int request);

    AthleticsTableView* table = nullptr; // of the records alone
};
