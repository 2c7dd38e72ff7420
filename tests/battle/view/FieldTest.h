// Three own generals, a friend and two enemies on open ground, in the player's turn.
#pragma once

#include "tests/battle/BattleTest.h"

// Base for the view tests: builds the same small field before each test and offers ways to read
// the result, either from the node tree or from the painted pixels.
class FieldTest : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        openField(kCampaignBattle);
    }

    // A derived fixture can call this itself to get the same generals under another battle type.
    void openField(int battleType) {
        openEmptyField(201, battleType);
        // With terrain 0 everywhere, a tap that reaches any cell would name the same landform.
        for (auto& row : history->terrainGrid) std::fill(row.begin(), row.end(), 0);
        lord = &field(1, kOwnCamp, 5, 4);
        rider = &field(2, kOwnCamp, 4, 2);
        soldier = &field(3, kOwnCamp, 4, 4);
        ally = &field(4, kFriendCamp, 2, 8);
        foe = &field(27, kEnemyCamp, 8, 4);
        farFoe = &field(28, kEnemyCamp, 18, 11);
    }

    // Whether the text can be read anywhere on the screen.
    static bool shows(const std::string& text, const Node* below = Director::getInstance()->getRunningScene()) {
        // A hidden node hides its whole subtree. The text must equal the entire label, not just
        // part of it.
        if (!below->isVisible()) return false;
        if (const auto* label = dynamic_cast<const Label*>(below); label && label->getString() == text) return true;
        const auto& children = below->getChildren();
        return std::any_of(children.begin(), children.end(), [&](const Node* child) { return shows(text, child); });
    }

    uint32_t paintedAt(DPoint point) const {
        // Pixels lie row by row: at a width of 960, point (3, 2) is index 1923. The point must be
        // on the screen.
        return kernel->graphics->pixels[static_cast<size_t>(point.y * kernel->graphics->width + point.x)];
    }
    // The pixels of his HP bar that are green.
    int filledBarOf(const HistoryActor& general) const {
        // The green is sampled from the bar's own picture, and the count reads pixels already
        // painted, so a frame must be drawn first.
        const uint32_t green = loadMapPicture("img_ui/hp_gain/hp_green.png")->rows[1][0];
        const DPoint corner = generalCorner(general);
        int count = 0;
        for (int x = 0; x < kCellPixels; ++x) count += paintedAt({corner.x + x, corner.y + 1}) == green;
        return count;
    }

    HistoryActor *lord = nullptr, *rider = nullptr, *soldier = nullptr, *ally = nullptr;
    HistoryActor *foe = nullptr, *farFoe = nullptr;
};
