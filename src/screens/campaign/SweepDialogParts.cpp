/*
 * Supplies the pieces that the sweeping dialogs share: veil, head, button looks, tick button and a
 * grid of check boxes for maps. The free functions add nodes to a parent that the caller passes,
 * and keep nothing. MapChoice remembers its boxes by map id, but the frame owns them, so it may be
 * used only while that frame lives. The ticks are kept in the boxes alone, and sweepableStages()
 * reads them when asked.
 */
#include "screens/campaign/SweepDialogParts.h"

#include "screens/campaign/Sweeps.h"

namespace {

constexpr float kColumnStep = 90;
constexpr size_t kShortNameBytes = 9; // three characters, which are spread out
constexpr float kShortNameSpacing = 10;

Vec2 upperRightOf(const Node* frame) { return middleOf(frame) * 2; }

// The name is a sibling of the box, not its child. The box must therefore have its parent and its
// place already, as its bounds are in the parent's coordinates.
void addMapName(CheckBox* box, const std::string& name) {
    const Rect bounds = box->getBoundingBox();
    Label* label = addLabel(box->getParent(), name, {.size = 15, .outline = Color4B::BLACK, .anchor = kAtLeft},
                            {bounds.getMaxX() + 3, bounds.getMidY()});
    // Counts bytes, not letters: three characters of three bytes each make 9 and are spread out,
    // four make 12 and are not.
    if (name.size() <= kShortNameBytes) label->setLetterSpacing(kShortNameSpacing);
}

} // namespace

// To be called before the dialog's frame is added, so that the veil lies behind it.
void addSweepVeil(Node* dialog) {
    LayerColor* veil = LayerColor::create(kDialogVeil);
    veil->setPosition(Director::getInstance()->getVisibleOrigin());
    dialog->addChild(veil);
}

ButtonLook mainButton(const char* captionPicture) {
    return {.picture = kBrownButton, .captionPicture = captionPicture, .press = Press::tint};
}

ButtonLook quietButton(const char* captionPicture) {
    return {.picture = kBronzeButton, .captionPicture = captionPicture, .press = Press::tint};
}

void addSweepHead(Node* frame, std::function<void()> close) {
    const Vec2 corner = upperRightOf(frame);
    addPicture(frame, "img_ui/event/new/text_7.png", {corner.x / 2, corner.y - 14}, kAtTop);
    addButton(frame, "close", {.picture = kCross, .anchor = kAtTopRight}, corner - Vec2(8, 12), std::move(close));
}

PictureButton* addTickButton(Node* frame, const char* name, const char* captionPicture, std::function<void()> onTap) {
    const ButtonLook look{.picture = "img_ui/event/new/btn_2.png",
                          .captionPicture = captionPicture,
                          .press = Press::tint,
                          .anchor = kAtTopRight};
    return addButton(frame, name, look, upperRightOf(frame) - Vec2(8, 56), std::move(onTap));
}

void MapChoice::addTo(Node* frame, int mapKind, const Grid& grid, const std::function<void()>& onToggle) {
    for (const auto& [mapId, map] : vxData->m_mNetMapName) {
        if (map->maptype != mapKind) continue;
        // Counts boxes, not maps, so a map of another kind leaves no gap. With four columns the
        // sixth box has place 5, that is row 1 and column 1: 90 to the right of the first box and
        // one rowStep below it.
        const int place = static_cast<int>(boxes.size()), row = place / grid.columns;
        CheckBox* box = CheckBox::create(getRespath("img_ui/event/new/icon_1_1.png", 0, 0),
                                         getRespath("img_ui/event/new/icon_1_2.png", 0, 0));
        uiAdd(frame, box, grid.first + Vec2(place % grid.columns * kColumnStep, -row * grid.rowStep), grid.anchor);
        box->setTag(mapId);
        box->setName(Fmt("C_%d", mapId));
        box->addEventListener([onToggle](Ref*, CheckBox::EventType) { onToggle(); });
        addMapName(box, map->name);
        boxes[mapId] = box;
    }
}

// Does not lead to onToggle, so the caller has to refresh what depends on the ticks.
void MapChoice::tickAll(bool on) {
    for (const auto& [_, box] : boxes) box->setSelected(on);
}

void MapChoice::tick(int mapId) {
    // An id without a box, such as that of a map of another kind, is passed over.
    if (const auto box = boxes.find(mapId); box != boxes.end()) box->second->setSelected(true);
}

void MapChoice::setEnabled(bool on) {
    for (const auto& [_, box] : boxes) box->setEnabled(on);
}

std::vector<int> MapChoice::sweepableStages() const {
    std::vector<int> warIds;
    for (const auto& [mapId, box] : boxes)
        for (const auto& [warId, _] : vxData->m_mMapWarIds[mapId])
            if (box->isSelected() && isSweepable(warId)) warIds.push_back(warId);
    return warIds;
}
