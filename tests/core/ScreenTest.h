// The launched game for screens and dialogs, with the sample game's items.
#pragma once

#include "core/Texts.h"
#include "core/YxLayer.h"
#include "data/ChessData.h"
#include "tests/GameTest.h"

class ScreenTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        LL("", true);
        formerData = std::exchange(vxData, new ChessData);
        vxData->getItemType();
        vxData->getDicItem();
    }
    void TearDown() override {
        GameTest::TearDown();
        delete vxData;
        vxData = formerData;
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
    ChessData* formerData = nullptr;
};
