/*
 * Fills the screen that describes a boss before the fight. init reads the war's record and its
 * army, takes the first boss id as bossHeroId and leaves the two halves of the panel to addBoss
 * and addDetails, which rely on that id being set. Hero ids count from 1 here, while m_mDicHero
 * and actorMap count from 0, hence the - 1 at each lookup.
 */
#include "screens/defence_wars/ShowBossInfoLayer.h"

#include "data/CellText.h"
#include "data/GameIds.h"
#include "data/Seid.h"
#include "model/Armies.h"
#include "model/JsonFields.h"
#include "screens/defence_wars/FightInfo.h"
#include "screens/roster/RosterMode.h"

namespace {

// As the army's file lists them for him; some are never shown.
std::vector<FightEffect> traitsOf(int heroId, const Json::Value& army) {
    std::vector<FightEffect> traits;
    for (const Json::Value& unit : army) {
        if (jsonInt(unit, "is_boss") <= 0 || jsonInt(unit, "hero_id") != heroId) continue;
        // A later boss unit with the same hero id replaces what an earlier one gave; the lists are
        // not joined.
        traits.clear();
        for (const auto& [place, seid] : CellText::getSeidData(jsonText(unit, "seid")))
            if (const Seid* effect = seid ? vxData->m_mSeid[seid] : nullptr; effect && !effect->hide)
                traits.push_back({seid});
    }
    return traits;
}

} // namespace

bool ShowBossInfoLayer::init(int warId) {
    if (!YxLayer::init()) return false;
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    const Json::Value army = readArmy(warId);
    // A known war without an army fails here, before the panel is made. An unknown war goes on:
    // bossHeroId stays 0, so war->name is not read and the panel gets an empty title.
    if (war && army.empty()) return false;
    if (war) bossHeroId = war->bossid[0][0];
    Sprite* panel = addFightPanel(this, bossHeroId > 0 ? war->name : "");
    // The id is above 0 only if the war was found, which is why *war can be used below.
    if (bossHeroId <= 0 || !vxData->m_mDicHero[bossHeroId - 1]) return true;
    addBoss(panel, *war);
    addDetails(panel, *war, army);
    return true;
}

void ShowBossInfoLayer::addBoss(Sprite* panel, const NetWarInfo& war) const {
    Sprite* side = addFightSide(panel, vxData->m_mDicHero[bossHeroId - 1]->getActorName());
    Sprite* frame = addPicture(side, "img_ui/Defensive_war/frame_5.png",
                               {middleOf(side).x, side->getContentSize().height - 44}, kAtTop);
    const Sprite* stand = addPicture(frame, "img_ui/qianlixing/new/pic_1.png", {middleOf(frame).x, 24});
    if (const auto general = history->actorMap.find(bossHeroId - 1); general != history->actorMap.end()) {
        Sprite* figure = uiAdd(frame, Sprite::create(), stand->getPosition(), kAtBottom);
        showUnitFrame(figure, general->second->getThousandActorSImgPath("mov", kEnemyCamp), 0);
    }
    addFightDescription(side, war.describe);
}

void ShowBossInfoLayer::addDetails(Sprite* panel, const NetWarInfo& war, const Json::Value& army) const {
    const FightDetails details = addFightDetails(panel, {239, panel->getContentSize().height - 57},
                                                 Fmt("Boss%s", LL("texing")), LL("zhanyixinxi"));
    showFightEffects(details.effectBox, traitsOf(bossHeroId, army), false);
    addLabel(details.lowerBox, war.explain, {.size = 16, .anchor = kAtTopLeft, .width = 360},
             {8, details.lowerBox->getContentSize().height - 8});
    Sprite* foot = addFightButtons(panel);
    // The button outlives this call, so it keeps a copy of the war's id and not the reference.
    addButton(foot, "fightMenu",
              {.picture = "img_ui/actor_info/menu_btn29.png", .captionPicture = "img_ui/text/text7.png"},
              middleOf(foot), [warId = war.warid] { chooseFighters(warId, kBossBattle, kBossWarRoster); });
}
