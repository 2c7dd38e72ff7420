/*
 * Maps a function of the workshop to its picture of rules and leaves the building to
 * initWithPicture, whose result init passes on; a function without a case here gets pic_3.
 */
#include "screens/treasure_strengthening/StrengthenPromptLayer.h"

#include "screens/items/TreasureFunction.h"

bool StrengthenPromptLayer::init(int function) {
    switch (function) {
    case kOldStrengthenFunction: return initWithPicture("img_ui/treasure/Strengthen/pic_1.png");
    case kMeltFunction: return initWithPicture("img_ui/treasure/Strengthen/pic_2.png");
    case kWashFunction: return initWithPicture("img_ui/help/treasure_xilian_help.png");
    case kArtificeFunction: return initWithPicture("img_ui/treasure/lianhua/pic_1.png");
    case kEnchantFunction: return initWithPicture("img_ui/treasure/fumo/pic_1.png");
    default: return initWithPicture("img_ui/treasure/Strengthen/pic_3.png");
    }
}
