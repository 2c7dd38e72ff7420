/*
 * Shows one effect's icon, name and description on a panel over a darkened screen. The icon is set
 * up before the record is looked up, and the text is chosen by whether a parameter is given.
 */
#include "ui/generals/SeidElemDialogLayer.h"

#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/Seid.h"
#include "ui/generals/SeidDescription.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 180};
constexpr float kTextSize = 14;

// Whose generals the effect works on.
std::string targetText(int targetType) {
    static constexpr const char* kSides[] = {"wofang", "dingfang", "dwfang"};
    // Type 0, which SeidElemSprite passes, ends here and puts nothing before the description.
    if (targetType < 1 || targetType > 3) return {};
    return std::string(LL(kSides[targetType - 1])) + LL("wujiang");
}

} // namespace

SeidElemDialogLayer* SeidElemDialogLayer::create(int seidId, int level, int targetType, int parameter) {
    return createRef<SeidElemDialogLayer>(seidId, level, targetType, parameter);
}

bool SeidElemDialogLayer::init(int seidId, int level, int targetType, int parameter) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kVeil));
    Sprite* panel = addPicture(this, "img_ui/treasure/bg_material.png", uiScreenCentre());
    SeidElemSprite* icon = uiAdd(panel, SeidElemSprite::create(seidId, 1.0f, level), Vec2(13, 235), kAtTopLeft);
    icon->closeTouchFun();
    icon->updateShowById(seidId, level, false);

    const Seid* seid = vxData->m_mSeid[seidId];
    // Still a success: the veil and the icon already stand, and a tap must be able to close them.
    if (!seid) return true;
    // A positive parameter takes the filled-in description alone; the side is put in front only
    // when there is none.
    const std::string text = parameter > 0 ? seid->getInfoReplacePara(parameter) : targetText(targetType) + seid->Info;
    addSeidDescription(panel, seid->sename, text, kTextSize);
    return true;
}

void SeidElemDialogLayer::onTouchEnded(Touch*, Event*) { removeFromParent(); }
