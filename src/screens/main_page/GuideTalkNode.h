#pragma once

#include "core/YxNode.h"

struct GuideDialoguePiece;

// The box in which generals say the lines of the tutorial's current step.
class GuideTalkNode : public YxNode {
public:
    static GuideTalkNode* create() { return createRef<GuideTalkNode>(); }
    const char* className() const override { return "GuideTalkNode"; }
    bool init() override;

    // False when the step has no further line.
    bool nextDialogue();

private:
    void updateShow(const GuideDialoguePiece& line);

    Text* nameText = nullptr;
    Text* lineText = nullptr;
    Sprite* leftFace = nullptr;
    Sprite* rightFace = nullptr;
};
