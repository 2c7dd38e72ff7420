#include "server/ServerOptions.h"

#include "core/GameSettings.h"
#include "model/JsonFields.h"
#include "server/ServerTables.h"

ServerOptions ServerOptions::ofGame(const std::string& store) {
    const GameSettings& settings = GameSettings::getInstance();
    ServerOptions options;
    static const auto referee = std::make_shared<RefereeProcess>(RefereeProcess::Settings::ofGame());
    options.store = store;
    options.referee = referee;
    options.tables = FileUtils::getInstance()->getResourceRoot() + "game/json/";
    options.patch = FileUtils::getInstance()->getResourceRoot() + "globalres/update/";
    options.salt = settings.getText("validateSalt");
    options.keys[settings.getText("appId")] = settings.getText("appKey");
    ServerTables::use(options.tables);
    for (const Json::Value& server : serverTable("dic_stateList"))
        options.keys[jsonText(server, "appId")] = jsonText(server, "appkey");
    options.keys.erase("");
    return options;
}
