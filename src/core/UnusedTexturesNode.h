#pragma once

// Drops the textures that nothing uses, a moment after it was asked: screens ask while
// they still hold theirs, and several often close together.
class UnusedTexturesNode : public Node {
public:
    static UnusedTexturesNode* create() { return createRef<UnusedTexturesNode>(); }

    void removeUnusedTextures();

private:
    void ScheduleCallBack(float);

    bool purgePending = false;
};
