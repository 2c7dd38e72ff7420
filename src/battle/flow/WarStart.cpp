/*
 * Builds the form that sends a stage and its team, with the heroes as one JSON array in text, and
 * stores the battle id from the reply in history.
 */
#include "battle/flow/WarStart.h"

#include "core/JsonText.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "ui/kit/Kit.h"

NetForm warStartForm(int warId, const std::vector<int>& team) {
    Json::Value heroes(Json::arrayValue);
    for (const int heroId : team) heroes.append(heroId);
    return NetForm::ofPlayer().add("warID", warId).add("heroes", jsonToText(heroes), kRawJson);
}

bool takeBattleId(const Json::Value& result) {
    const Json::Value& id = jsonMember(result, "id");
    // A numeric id counts as missing.
    if (id.isString())
        history->setCurWarStringId(id.asString());
    else
        toast(LL("dailynotopen"));
    return id.isString();
}
