// The launched game with all of the sample game's tables and a player's state.
#pragma once

#include "model/History.h"
#include "model/PlayerInfo.h"
#include "tests/core/ScreenTest.h"

class PlayedGameTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // The former history is kept and put back in TearDown, so one test's state doesn't leak
        // into the next.
        formerHistory = std::exchange(history, new History);
        vxData->ChessInitData();
    }
    void TearDown() override {
        // Layers go first, and a frame runs, while the test's history still exists. Deleting it
        // earlier would leave closing layers with a dangling pointer.
        application->removeAllFunctionLayer();
        frames();
        delete std::exchange(history, formerHistory);
        ScreenTest::TearDown();
    }

    template <class T>
    T* show(T* layer) {
        application->AddFunctionLayer(layer);
        frames(2);
        return layer;
    }
    // What can be read below a node, in the order of the drawing.
    static std::vector<std::string> texts(const Node* node) {
        // A hidden node hides all below it, so its whole branch is left out. A label's own text
        // comes before those of its children.
        std::vector<std::string> found;
        if (!node->isVisible()) return found;
        if (const auto* label = dynamic_cast<const Label*>(node)) found.push_back(label->getString());
        for (const Node* child : node->getChildren())
            for (std::string& text : texts(child)) found.push_back(std::move(text));
        return found;
    }
    // Searches depth first for exactly this text and gives null if there is none. Unlike texts(),
    // it finds hidden labels too. The node to start from must not be null.
    static Label* label(const std::string& text, Node* below) {
        if (auto* own = dynamic_cast<Label*>(below); own && own->getString() == text) return own;
        for (Node* child : below->getChildren())
            if (Label* inner = label(text, child)) return inner;
        return nullptr;
    }

private:
    History* formerHistory = nullptr;
};
