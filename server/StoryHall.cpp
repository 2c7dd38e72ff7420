// Who may play a scene of the story hall. Its battles are begun and paid as all others.
#include "data/CellText.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/MonthStages.h"
#include "server/ServerTables.h"

namespace {

std::string whySceneIsClosed(ServerCall& call, const War& war) {
    const Json::Value& chapter = serverRow("net_story", "mapid", jsonInt(*war.row, "mapid"));
    for (const auto& [heroId, _] : CellText::getNonZeroData(jsonText(chapter, "hero_con")))
        if (!findGeneral(call.player, heroId)) return "尚未集齐此篇演义所需的武将。";
    if (whyMonthLevelIsClosed(call, war).empty()) return ""; // the month event shows it before the hall does
    const auto cleared = jsonIdSet(jsonMember(call.player, "firstKillArr"));
    const int opener = jsonInt(chapter, "warid_con");
    if (opener != 0 && !cleared.count(opener)) return "此篇演义尚未开启。";
    for (const auto& [before, _] : CellText::getNonZeroData(jsonText(*war.row, "condition_war")))
        if (!cleared.count(before)) return "请先通关前置关卡。";
    return "";
}

const ExtendsWars scenes("net_story_war", {.refusal = whySceneIsClosed, .teamRefusal = admitAnyTeam});

} // namespace
