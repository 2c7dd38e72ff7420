// Placeholder
#pragma once

#include "core/ChessFile.h"
#include "core/ComplexTipLayer.h"
#include "core/ConfirmLayer.h"

// What many screens ask for: requests, dialogs, pictures.
class ITools {
public:
    static ITools* getInstance() {
        static ITools instance;
        return &instance;
    }

    void createGlobalPrompt(std::string, bool) {}
    void createGlobalGoodList(std::map<int, int>, int) {}

    Sprite* getSpriteWithPath(std::string path) { return Sprite::create(getRespath(path.c_str(), 0, 0)); }
    void createConfirmNode(std::string text, int fontSize, EventDelegate* delegate) {
        open(ConfirmLayer::create(std::move(text), fontSize, delegate));
    }
    void createComplexTipsNode(std::list<ComplexTipNodeData> rows, EventDelegate* delegate) {
        open(ComplexTipLayer::create(std::move(rows), delegate));
    }

private:
    static void open(Layer* dialog) {
        if (dialog) Director::getInstance()->getRunningScene()->addChild(dialog);
    }
};
