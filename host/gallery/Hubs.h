// A hub opened at one of its entries, for the gallery and the tests.
#pragma once

#include "Gallery.h"
#include "screens/activity_hub/HubPanel.h"

// The first entry of that type, on the player's own record.
void openHubAt(HubKinds hub, int type);
//     const Gallery::Page dig("DigTreasureChestLayer", {hubAt("寻宝", kActivityHub, ActivityType::digging)});
Gallery::State hubAt(const std::string& caption, HubKinds hub, int type);
