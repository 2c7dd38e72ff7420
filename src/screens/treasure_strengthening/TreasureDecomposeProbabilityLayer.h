#pragma once

struct DecomposeOutcome;

// The panel that shows what decomposing a treasure may yield, a coloured column for each
// outcome with its chance. It takes no touch; whoever opens it places and removes it.
class TreasureDecomposeProbabilityLayer : public Layer {
public:
    bool init() override;

    // The treasure's stars, 1 to 7.
    void updateShow(int tableId);

private:
    void addColumn(const DecomposeOutcome& outcome, int colour, const Rect& area);

    Sprite* panel = nullptr;
};
