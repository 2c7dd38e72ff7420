// The campaign's screens on the veteran's account. He has cleared the first chapter, its last
// two stages with two stars and one, its first two side stages, and the daily stage 1801.
#pragma once

#include "data/GameIds.h"
#include "model/PassInfoTool.h"
#include "screens/campaign/WarSelectLayer.h"
#include "tests/ServerTest.h"

class CampaignTest : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }

    void openCampaign(int warId = kNoWarId) {
        close("WarSelectLayer");
        campaign = WarSelectLayer::create(warId);
        openScreen(campaign);
        seconds(0.3f);
    }
    // As the record of a later day has it: cleared, and not played today.
    void clear(const std::vector<int>& warIds, int stars = 3) {
        for (const int warId : warIds) {
            progress->AddBattleWinDate(warId, stars);
            progress->eraseDayWarData(warId);
        }
    }
    // On the client only.
    void forgetSideStages() {
        progress->loadMapJson({});
        clear({101, 102, 103, 104, 105, 106});
        clear({107}, 2);
        clear({108}, 1);
    }

    static Node* findIf(Node* root, const std::function<bool(Node*)>& matches) {
        if (matches(root)) return root;
        for (Node* child : root->getChildren())
            if (Node* found = findIf(child, matches)) return found;
        return nullptr;
    }
    Node* opened(const std::string& className) const {
        return findIf(scene, [&](Node* node) {
            const auto* layer = dynamic_cast<YxLayer*>(node);
            return layer && className == layer->className();
        });
    }
    // Waits for it first when told to.
    bool close(const std::string& className, bool waits = false) {
        if (waits) until([&] { return opened(className) != nullptr; });
        Node* screen = opened(className);
        if (screen) screen->removeFromParent();
        frames();
        return screen != nullptr;
    }
    // A visible label says just this.
    bool says(const std::string& text, Node* root = nullptr) const {
        return findIf(root ? root : scene, [&](Node* node) {
            auto* label = dynamic_cast<Label*>(node);
            if (auto* widget = dynamic_cast<Text*>(node)) label = widget->getLabel();
            return label && node->isVisibleInTree() && label->getString() == text;
        });
    }
    bool isShown(const std::string& name, Node* root = nullptr) const {
        const Node* node = find(name, root);
        return node && node->isVisibleInTree();
    }
    void tapOn(const std::string& name, Node* root = nullptr) {
        const Node* node = find(name, root);
        ASSERT_TRUE(node) << name;
        tap(node);
    }

    PassInfoTool* const progress = PassInfoTool::getInstance();
    WarSelectLayer* campaign = nullptr;
};
