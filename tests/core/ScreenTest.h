// A scene for screens and dialogs, with the sample game's pictures, texts and layouts.
#pragma once

#include "core/YxLayer.h"
#include "tests/Fixture.h"

class ScreenTest : public Fixture {
protected:
    void SetUp() override {
        Fixture::SetUp();
        formerPaths = FileUtils::getInstance()->getSearchPaths();
        FileUtils::getInstance()->addSearchPath("globalres/uieditor/");
    }
    void TearDown() override {
        Fixture::TearDown();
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
};
