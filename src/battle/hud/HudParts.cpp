/*
 * Small helpers that the battle panels share: text looks and bar measures, and lookups that lead
 * from a general or from the player's stock to ids and their icons. The lists of ids are filtered
 * against the game tables here, so callers get only entries that can be shown or used.
 */
#include "battle/hud/HudParts.h"

#include "core/ChessFile.h"
#include "model/BattleTypes.h"

TextLook outlinedText(float size, const Vec2& anchor, const Color3B& color) {
    return {.size = size, .color = color, .outline = Color4B::BLACK, .anchor = anchor};
}

void scaleToWidth(Node* node, float width) {
    // A node without width, such as an empty label, keeps its scale; dividing by its width would
    // give infinity.
    if (widthOf(node) > 0) node->setScale(width / widthOf(node));
}

float filledShare(int value, int maximum) {
    // The casts prevent an integer division, which would make 30 of 120 zero instead of 0.25. The
    // clamp holds 150 of 120 at a full bar and a negative value at an empty one.
    return maximum > 0 ? std::clamp(static_cast<float>(value) / static_cast<float>(maximum), 0.0f, 1.0f) : 0;
}

bool hidesHealth(const HistoryActor& general) { return isBossHunt() && general.camp == kEnemyCamp; }

std::vector<int> statesOf(HistoryActor& general, int kind) {
    std::vector<int> ids;
    if (kind == kEffectKind)
        for (const auto& [row, id] : general.getShowActorSeidList())
            if (vxData->m_mSeid[id]) ids.push_back(id);
    if (kind == kBuffKind)
        for (const auto& [row, id] : general.getAllEffectiveBuff(false, true))
            if (vxData->m_mBuffElem[id]) ids.push_back(id);
    return ids;
}

Texture2D* stateIcon(int id, int kind) {
    if (kind == kEffectKind) {
        const Seid* effect = vxData->m_mSeid[id];
        return effect ? ITools::getInstance()->getTextureWithPath(Fmt("img/Seid/%d.png", effect->img)) : nullptr;
    }
    const BuffElem* buff = vxData->m_mBuffElem[id];
    if (!buff) return nullptr;
    const std::string path = getRespath(Fmt("new_ui/buff/%d.png", buff->img).c_str(), 0, 1);
    return Director::getInstance()->getTextureCache()->addImage(path);
}

std::vector<int> heldBattleItems() {
    std::vector<int> ids;
    for (const auto& [goodsId, count] : history->consumableCounts)
        if (count > 0 && vxData->isConsume(goodsId, true)) ids.push_back(goodsId);
    return ids;
}

Texture2D* itemIcon(const GoodsItem& item) {
    return ITools::getInstance()->getTextureWithPath(Fmt("img/Items/%d.png", item.image_id));
}

const IntMap& skillLevelsOf(const HistoryActor& general) {
    // Static, because the method returns a reference that must outlive the call even when the
    // general has no skill group.
    static const IntMap kNone;
    const ActorAttr* design = vxData->m_mDicHero[general.actorId];
    const NetHeroSkill* group = design ? vxData->m_mHeroSkill[design->skill] : nullptr;
    return group ? group->skills : kNone;
}

Texture2D* skillIcon(const SkillAttr& skill) {
    // imgid counts from 0 and the files from 1: imgid 0 is 1.png.
    return ITools::getInstance()->getTextureWithPath(Fmt("img/Skill/%d.png", skill.imgid + 1));
}
