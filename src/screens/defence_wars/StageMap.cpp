/*
 * Draws one page of stages and turns taps into war ids. show rebuilds the whole page from the list
 * it is given; init sets one listener that looks through the current markers, so it need not be
 * set again after show. The war id travels as the marker's tag.
 */
#include "screens/defence_wars/StageMap.h"

#include "core/SpriteGray.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kSignShift = -6;
constexpr int kRoadOrder = -1;
// Indexed by layout, then by slot, with no range check: 0 to 2 and 0 to 9.
constexpr Vec2 kPlaces[][StageMap::kStagesOnPage] = {
    {{207, 142},
     {141, 224},
     {233, 314},
     {320, 254},
     {394, 150},
     {463, 236},
     {452, 325},
     {589, 314},
     {691, 250},
     {614, 157}},
    {{173, 301},
     {129, 224},
     {211, 146},
     {302, 229},
     {397, 133},
     {447, 222},
     {508, 308},
     {585, 218},
     {691, 177},
     {673, 294}},
    {{117, 172},
     {171, 124},
     {233, 214},
     {320, 264},
     {384, 170},
     {468, 230},
     {442, 325},
     {579, 324},
     {681, 260},
     {614, 147}},
};

} // namespace

std::vector<std::vector<int>> StageMap::pagesOf(const std::vector<int>& warIds) {
    std::vector<std::vector<int>> pages;
    for (const int warId : warIds) {
        // A page is opened only for an id that needs it: no ids give no pages, 10 give one, 11
        // give a full page and one with a single id.
        if (pages.empty() || std::ssize(pages.back()) == kStagesOnPage) pages.emplace_back();
        pages.back().push_back(warId);
    }
    return pages;
}

Vec2 StageMap::placeOf(int layout, int slot) { return kPlaces[layout][slot]; }

bool StageMap::init(std::function<void(int)> heard) {
    if (!Node::init()) return false;
    onTapped = std::move(heard);
    listenToTaps(this, [this](Touch* touch) {
        const auto marker = std::ranges::find_if(markers, [touch](const Sprite* one) { return isTouched(one, touch); });
        if (marker == markers.end()) return;
        PlayEffect(kClickSound);
        onTapped((*marker)->getTag());
    });
    return true;
}

void StageMap::show(const std::vector<Stage>& stages) {
    removeAllChildren();
    // These are plain pointers to the children just removed, so they must go too before a tap
    // looks at them.
    markers.clear();
    for (int slot = 0; slot < std::ssize(stages); ++slot) {
        const Stage& stage = stages[slot];
        // The first slot has no stage before it, so its road is ignored.
        if (slot > 0 && stage.road != Stage::kNone)
            addRoad(stages[slot - 1].place, stage.place, stage.road == Stage::kOpen);
        addMarker(stage, slot);
    }
}

void StageMap::addMarker(const Stage& stage, int slot) {
    Sprite* marker = addPicture(this, Fmt("img_ui/Defensive_war/state_%d.png", stage.picture), stage.place);
    marker->setName(Fmt("cityBg%d", slot));
    marker->setTag(stage.warId);
    if (stage.isGrey) addSpriteGray(marker);
    const float x = middleOf(marker).x + kSignShift;
    addLabel(marker, stage.name,
             {.size = 14, .color = {254, 254, 254}, .outline = Color4B(49, 43, 11, 255), .anchor = kAtTop}, {x, -5})
        ->setName(Fmt("cityName%d", slot));
    if (stage.isCurrent)
        addPicture(marker, "img_ui/Defensive_war/checkbox_1.png", {x, marker->getContentSize().height}, kAtBottom)
            ->setName(Fmt("curSign%d", slot));
    markers.push_back(marker);
}

void StageMap::addRoad(const Vec2& from, const Vec2& to, bool isOpen) {
    Sprite* road = addPicture(this, isOpen ? "img_ui/Defensive_war/line_1_2.png" : "img_ui/Defensive_war/line_1_1.png",
                              to, kAtBottomLeft);
    const Vec2 way = to - from;
    // The picture hangs by its foot at the later stage and must point back to the earlier one.
    // Rotation runs clockwise in degrees, atan2 counterclockwise in radians: for a way straight to
    // the right the angle is 0, and -90 turns the upright picture to the left.
    road->setRotation(-90 - std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    road->setScaleY(way.length() / road->getContentSize().height);
    road->setLocalZOrder(kRoadOrder);
}
