#pragma once

// What is done with a treasure. The workshop's pages, its menus' tables and the material
// picker share these numbers.
enum TreasureFunction {
    kNoFunction = 0,
    kMakeFunction = 1,
    kComposeFunction = 2,
    kDecomposeFunction = 3,
    kFragmentFunction = 4,
    kResetFunction = 5,
    kDrawingFunction = 6,
    kPowerMakeFunction = 7,
    kInheritFunction = 8,
    kOldStrengthenFunction = 10,
    kMeltFunction = 11,
    kCastingFunction = 12,
    kWashFunction = 13,
    kArtificeFunction = 14,
    kSQDecomposeFunction = 15,
    kEnchantFunction = 16,
    kSpiritWillFunction = 17,
    kLevelUpFunction = 18,
    kUpStarFunction = 19,
    kComposePaneFunction = 20,
    kComposeMaterialFunction = 21,
    kStrengthenFunction = 22,
    kRepairFunction = 23,
    kLevelTicketFunction = 50, // a ticket of the bag that strengthens to its level
    kStepTicketFunction = 51,  // one that strengthens by a level
};
