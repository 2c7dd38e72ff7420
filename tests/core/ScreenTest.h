// A scene for screens and dialogs, with the sample game's pictures, texts, layouts and
// items.
#pragma once

#include "core/Texts.h"
#include "core/YxLayer.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "tests/Fixture.h"

class ScreenTest : public Fixture {
protected:
    void SetUp() override {
        Fixture::SetUp();
        formerPaths = FileUtils::getInstance()->getSearchPaths();
        FileUtils::getInstance()->addSearchPath("globalres/uieditor/");
        LL("", true);
        funConst = new FunctionConst;
        funConst->GamePath = "game";
        vxData = new ChessData;
        vxData->getItemType();
        vxData->getDicItem();
    }
    void TearDown() override {
        Fixture::TearDown();
        delete vxData;
        vxData = formerData;
        delete funConst;
        funConst = formerSwitches;
        FileUtils::getInstance()->setSearchPaths(formerPaths);
    }

    // All of that class below the running scene, in their order.
    template <class T>
    std::vector<T*> open(Node* below = nullptr) const {
        std::vector<T*> found;
        for (Node* child : (below ? below : scene)->getChildren()) {
            if (auto* layer = dynamic_cast<T*>(child)) found.push_back(layer);
            const std::vector<T*> inner = open<T>(child);
            found.insert(found.end(), inner.begin(), inner.end());
        }
        return found;
    }

private:
    std::vector<std::string> formerPaths;
    FunctionConst* formerSwitches = funConst;
    ChessData* formerData = vxData;
};
