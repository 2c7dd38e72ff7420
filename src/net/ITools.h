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

    // Calls a function of a server; the reply comes to the target's handler, unless
    // the target is gone by then. Without a tag the function's name serves.
    template <class Target>
    void connectingNetwork(const char*, HttpRequest::Type, Target*, void (Target::*)(Node*, void*), std::string,
                           std::vector<std::string>, const char*, bool, int) {}
    std::vector<std::string> getConnectingNetHead(int) { return {}; }
    int getAccountServer() const { return 999; }
    void addWaitLayer(bool) {}
    void removeWaitLayer() {}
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
