#pragma once

#include "core/YxLayer.h"

// The question of a scenario's script: options beside the face of the general who asks.
// The script's command opens it and keeps it in its screen; until the player has chosen,
// the script waits. There is no way past it but an answer.
class ChoiceBoxLayer : public YxLayer {
public:
    // text: an option a line.
    static ChoiceBoxLayer* create(int speakerId, std::string text);
    const char* className() const override { return "ChoiceBoxLayer"; }
    bool init(int speakerId, std::string text);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch*, Event*) override { select(-1); }

private:
    void addSpeaker();
    void addOptions();
    bool isEnabled(int option) const;
    bool isOnOption(int option, const Touch* touch) const;
    void select(int option);
    void answer();

    int speakerId = 0;
    std::string text;
    int selected = -1; // from 0
    std::map<int, Sprite*> highlights;
    std::map<int, Label*> optionLabels;
    std::map<int, std::string> options; // as they are shown
};
