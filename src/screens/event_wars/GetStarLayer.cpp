/*
 * Lists the conditions of a stage's stars in a panel over a veil. In progress mode a row for the
 * victory goes before them, and each row tells its share in percent; stageProgress() adds up the
 * same shares for other screens.
 */
#include "screens/event_wars/GetStarLayer.h"

#include "core/ChessSound.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kVictoryPercent = 40, kStarPercent = 20, kMostStars = 3;
constexpr Size kPanel{340, 280};
constexpr float kRowStep = 60;
constexpr Color4B kVeil{0, 0, 0, 155};
constexpr Color3B kTextColor{240, 240, 240};

std::vector<std::string> linesOf(int warId, int mode) {
    std::vector<std::string> lines;
    if (mode == GetStarLayer::kProgress) lines.emplace_back(LL("tgdqgq"));
    // Goes through the whole table, so the rows stand in the table's order. A war without
    // conditions adds none.
    for (int index = 0; index < vxData->m_nWarConditionNum; ++index)
        if (vxData->m_pWarConditions[index]->warid == warId) lines.push_back(vxData->m_pWarConditions[index]->describe);
    return lines;
}

} // namespace

// Meant for a stage already won, as even 0 stars give 40; 2 stars give 80 and 3 give 100.
int stageProgress(int stars) { return kVictoryPercent + kStarPercent * stars; }

bool GetStarLayer::init(int warId, int mode) {
    if (!YxLayer::init()) return false;
    const bool showsProgress = mode == kProgress;
    addChild(LayerColor::create(kVeil));
    Scale9Sprite* panel =
        Scale9Sprite::create(getRespath("img_ui/Defensive_war/frame_6.png", 0, 1), Rect(40, 40, 136, 70));
    panel->setContentSize(kPanel);
    uiAdd(this, panel, uiScreenCentre());
    closeOnTapOutside(this, panel, [this] {
        PlayEffect(kCancelSound);
        removeFromParent();
    });
    const float middle = kPanel.width / 2;
    addLabel(panel, LL(showsProgress ? "guanqiajindu" : "duoxingtiaojian"), {.size = 24, .color = {239, 197, 122}},
             {middle, kPanel.height - (showsProgress ? 18 : 30)});

    // The progress rows start 30 higher to make room for the victory: at 242, 182, 122 and 62,
    // against 212, 152 and 92 for three conditions.
    float top = kPanel.height - (showsProgress ? 38 : 68);
    int line = 0;
    for (const std::string& text : linesOf(warId, mode)) {
        const bool isVictory = showsProgress && line == 0;
        Sprite* row = addPicture(panel, "img_ui/event/secret/star_row.png", {middle, top}, kAtTop);
        const auto [width, height] = row->getContentSize();
        if (!isVictory)
            addCentred(addPicture(row, "img_ui/event/_0076_star-cont.png", {31, height / 2}),
                       uiPicture("img_ui/event/_0077_star.png"));
        // The victory row has no star picture, so its text starts at 10 instead of 62.
        addLabel(row, text, {.color = kTextColor, .anchor = kAtLeft}, {isVictory ? 10.0f : 62.0f, height / 2});
        // Rows 0 to 3 share out the 100 percent, 40 and three times 20; a row beyond them gets no
        // figure.
        if (showsProgress && line <= kMostStars)
            addLabel(row, Fmt("+%d%%", isVictory ? kVictoryPercent : kStarPercent),
                     {.color = kTextColor, .anchor = kAtRight}, {width - 10, height / 2});
        top -= kRowStep;
        ++line;
    }
    return true;
}
