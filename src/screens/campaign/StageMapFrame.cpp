/*
 * Builds the frame, map panel and title picture that stage map screens share, and hands them back
 * as plain pointers. The nodes hang on the screen, so the struct may be copied but not used after
 * the screen is gone.
 */
#include "screens/campaign/StageMapFrame.h"

#include "ui/kit/Kit.h"

StageMapFrame StageMapFrame::add(Node* screen, const std::string& titlePicture) {
    screen->addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(screen, "img_ui/event/new/frame_1.png", uiScreenCentre());
    const auto [width, height] = frame->getContentSize();
    addPicture(frame, titlePicture, {width / 2, height - 14}, kAtTop);
    addButton(frame, "close", {.picture = kCross, .anchor = kAtTopRight, .sound = kCloseSound},
              {width - 8, height - 12}, [screen] { screen->removeFromParent(); })
        ->setLocalZOrder(3);

    Sprite* panel = addPicture(frame, "img_ui/event/new/countrywar_bg_3.png", {width / 2, 10}, kAtBottom);
    const Size map = panel->getContentSize();
    Sprite* name = addPicture(panel, "img_ui/county/text_county1.png", {map.width - 20, map.height - 20}, kAtTopRight);
    // The order must match the fields of the struct: all three are sprites, so a swap would still
    // compile.
    return {frame, panel, name};
}

void StageMapFrame::addArrows(const std::function<void(int)>& page) const {
    const ButtonLook arrow{.picture = "img_ui/event/new/btn_1.png"};
    // One picture serves both arrows, mirrored for the left.
    addButton(mapPanel, "pagingLeftMI", arrow, {20, 220}, [page] { page(-1); })->getFace()->setFlippedX(true);
    addButton(mapPanel, "pagingRightMI", arrow, {770, 220}, [page] { page(1); });
}

void StageMapFrame::showNameOf(const NetMapName& map) const {
    uiSetPicture(mapTitle, Fmt("img_ui/county/text_county%d.png", map.text_county_img));
}

std::vector<int> mapsOfType(int type) {
    std::vector<int> mapIds;
    // The ascending order comes from walking the table by its key; callers pair maps by position
    // and depend on it.
    for (const auto& [mapId, map] : vxData->m_mNetMapName)
        if (map->maptype == type) mapIds.push_back(mapId);
    return mapIds;
}
