// A cheat with a genuine account. He calls every function that is served, properly signed, with the
// fields that its source reads and values that no screen would send. Whatever comes of it, a refusal
// changes nothing, no number of his record falls below 0, nothing is his twice, others keep what
// they have, no call pays for ever, and the server can read what it has saved. A new function is
// covered as soon as it is registered. VX_ACTIONS says how many calls he makes, VX_SEED which.
#include <random>
#include <regex>

#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "server/Clock.h"
#include "server/Guilds.h"
#include "server/Registry.h"
#include "server/RequestBody.h"
#include "server/Secrets.h"
#include "server/ServerTables.h"
#include "tests/Settings.h"
#include "tests/server/LocalServer.h"

namespace {

#if __has_feature(address_sanitizer)
constexpr int kUsualCalls = 1000;
#else
constexpr int kUsualCalls = 300;
#endif
constexpr int kForEver = 10;                                  // times in a row; an achievement has five steps
const std::set<std::string> kMeantForOthers = {"startBloodF", // they find the battle in their reports
                                               "arenaGetInfo",    "gloriousGetInfo",
                                               "getMyBloodInfo", // rivals have come for his defence
                                               "arenaWarSuccess", "gloriousWarSuccess", "dissolveGuild", "kickMember",
                                               "agreeApplyOP",    "warSuccess", // of a guild: a boss who falls pays all
                                               "allocate",        "averageAllocate"};

struct Snapshot {
    Json::Value own, others;
} seen;

const ServesFunction look("test_look", [](ServerCall& call) {
    allGuilds(call.world); // what the seeded players have done there meanwhile is no call's doing
    seen = {call.player, Json::arrayValue};
    for (const Json::Value* player : call.world.players())
        if (player != &call.player) seen.others.append(*player);
    return Json::Value();
});

std::string contentOf(const std::filesystem::path& path) {
    std::ostringstream text;
    text << std::ifstream(path).rdbuf();
    return text.str();
}

// --- what he asks -----------------------------------------------------------

// The fields that the source of a function reads, and what that includes; true for lists.
std::map<std::string, bool> fieldsOf(const std::string& function) {
    static const std::regex kField(R"re((\w+)\((?:call\.)?fields, "(\w+)")re"), kList(R"re(fields\["(\w+)"\])re"),
        kLineUp(R"re(readLineUp\(call, "(\w+)", "(\w+)")re"), kIncluded(R"re(#include "server/(\w+)\.h")re");
    std::map<std::string, bool> fields;
    const auto read = [&](const std::string& path, const std::string& wanted, auto&& readOther) -> void {
        const std::string source = contentOf(path);
        if (source.find(wanted) == std::string::npos) return;
        const auto each = [&source](const std::regex& pattern, auto take) {
            std::for_each(std::sregex_iterator(source.begin(), source.end(), pattern), std::sregex_iterator(), take);
        };
        each(kList, [&](const auto& found) { fields[found[1]] = true; });
        each(kField, [&](const auto& found) { fields[found[2]] = found[1] == "jsonMember"; });
        each(kLineUp, [&](const auto& found) { fields[found[1]] = true, fields[found[2]] = false; });
        if (!wanted.empty())
            each(kIncluded, [&](const auto& found) {
                readOther(sourceFolder() + "/server/" + found[1].str() + ".cpp", "", readOther);
            });
    };
    for (const auto& file : std::filesystem::directory_iterator(sourceFolder() + "/server"))
        if (file.path().extension() == ".cpp") read(file.path(), '"' + function + '"', read);
    fields.erase("drill"); // opens everything to the veteran
    return fields;
}

// Other tests serve functions of their own.
bool isOfServer(const std::string& function) {
    const auto files = std::filesystem::directory_iterator(sourceFolder() + "/server");
    return std::any_of(begin(files), end(files), [&](const auto& file) {
        return file.path().extension() == ".cpp" &&
               contentOf(file.path()).find('"' + function + '"') != std::string::npos;
    });
}

// What records and tables hold, by the name of the member and then by its place.
using Known = std::map<std::string, std::map<std::string, std::vector<Json::Value>>>;

void learn(Known& known, const Json::Value& value, const std::string& place, std::string name) {
    std::erase(name, '_'); // "good_id" of a table is "goodID" in a request
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    if (!value.isObject() && !value.isArray()) known[name][place].push_back(value);
    for (auto each = value.begin(); each != value.end(); ++each) {
        const bool isNamed = value.isObject() && !std::isdigit(static_cast<unsigned char>(each.name()[0]));
        learn(known, *each, place + "/" + (isNamed ? each.name() : "#"), isNamed ? each.name() : name);
    }
}

// --- what he has --------------------------------------------------------------

std::map<std::string, int64_t> belongingsOf(const Json::Value& player) {
    std::map<std::string, int64_t> owned;
    for (const char* balance : {"gold", "silver", "jadeSeal", "vip", "guildCoin", "arenaCoin", "countryCoin"})
        owned[balance] = jsonInt(player, balance);
    for (const std::string& goodsId : player["specialGoods"].getMemberNames())
        owned[goodsId] = jsonInt(player["specialGoods"], goodsId.c_str());
    for (const Json::Value& item : player["goods"]) {
        ++owned["item " + item["goodID"].asString()];
        owned["strength"] += jsonInt(item, "goodSTlv");
    }
    for (const Json::Value& general : player["heroes"]) {
        ++owned["general " + general["heroID"].asString()];
        owned["levels"] += jsonInt(general, "lv");
    }
    return owned;
}

bool gainsForNothing(const Json::Value& before, const Json::Value& after) {
    std::map<std::string, int64_t> had = belongingsOf(before), has = belongingsOf(after);
    return had != has && std::ranges::all_of(had, [&has](const auto& one) { return has[one.first] >= one.second; });
}

std::string numberBelowZero(const Json::Value& value, const std::string& place = "") {
    if (value.isNumeric() && value.asDouble() < 0) return place;
    for (auto each = value.begin(); each != value.end(); ++each)
        if (std::string found = numberBelowZero(*each, place + "/" + each.name()); !found.empty()) return found;
    return "";
}

bool isAnythingTwice(const Json::Value& list, const char* id) {
    std::set<std::string> ids;
    return std::ranges::any_of(list, [&](const Json::Value& one) { return !ids.insert(one[id].asString()).second; });
}

// --- the play -----------------------------------------------------------------

class Cheat : public LocalServer {
protected:
    Cheat() : dice(setting("VX_SEED", 1)) {
        options.admitsVeteran = options.skipsTutorial = true;
        restart();
        for (const auto& file : std::filesystem::directory_iterator(options.tables))
            learn(ofTables, serverTable(file.path().stem()), file.path().stem(), "");
        for (const auto& [function, _] : Registry::getInstance().features)
            if (isOfServer(function)) functions.emplace_back(function, fieldsOf(function));
    }

    int below(size_t bound) { return static_cast<int>(dice() % bound); }
    template <class List>
    auto& oneOf(List& list) {
        return *std::next(list.begin(), below(list.size()));
    }

    Json::Value known(std::string name) {
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
        Known& source = below(3) && ofRecord.contains(name) ? ofRecord : ofTables;
        return source.contains(name) ? oneOf(oneOf(source[name]).second) : Json::Value(below(6));
    }
    Json::Value value(const std::string& name, bool isList) {
        // The last is as deep as a request may be, and too deep for a record that holds it.
        static const Json::Value kOdd =
            parseJson(R"([-1, 0, 2147483647, -2147483648, 1.5, 1e300, "", "heroes", true, null, [], {}, ")" +
                      std::string(5000, 'x') + "\"," + std::string(997, '[') + std::string(997, ']') + "]");
        if (below(12) == 0) return oneOf(kOdd);
        if (!isList) return below(3) ? known(name) : Json::Value(below(6));
        static const std::vector<std::string> kNamed = {"heroID", "id", "goodID", "warID"};
        const std::string kind = oneOf(kNamed);
        Json::Value list(below(4) ? Json::arrayValue : Json::objectValue);
        for (int place = 0, size = 1 + below(5); place < size; ++place)
            (list.isArray() ? list.append({}) : list[std::to_string(place)]) = below(20) ? known(kind) : oneOf(kOdd);
        return list;
    }
    // Mostly one that has led somewhere, with a few fields changed.
    Json::Value request(const std::string& function, const std::map<std::string, bool>& fields) {
        Json::Value asked = tried[function].empty() ? Json::Value(Json::objectValue) : oneOf(tried[function]).second;
        const bool isFirst = asked.empty();
        for (const auto& [name, isList] : fields)
            if (isFirst || below(fields.size()) < 2) asked[name] = value(name, isList);
        return asked;
    }

    CloudClient::Reply ask(const std::string& function, Json::Value fields) {
        fields["gameToken"] = line->gameToken;
        const std::string text = jsonToText(fields);
        RequestBody body;
        body.read(text);
        const auto& forms = Registry::getInstance().forms;
        const auto form = forms.find(function);
        const std::string code = md5Hex(options.salt + body.formText(form == forms.end() ? "" : form->second));
        return line->post(function, text.substr(0, text.size() - 1) + ",\"validateCode\":\"" + code + "\"}",
                          line->headers());
    }
    Snapshot lookAround() {
        EXPECT_EQ(ask("test_look", Json::objectValue).status, 200);
        return seen;
    }

    // So that what the time has changed is no call's doing. A granted call pays for deeds once it
    // has answered, so only the second one sees all.
    void letTimeCount() {
        lookAround();
        lookAround();
    }

    void tryOne() {
        if (below(40) == 0) {
            options.clock->advance(below(2 * kDay));
            letTimeCount();
        }
        const Snapshot before = seen;
        ofRecord.clear();
        learn(ofRecord, before.own, "", "");
        const auto& [function, fields] = oneOf(functions);
        const Json::Value asked = request(function, fields);
        SCOPED_TRACE(function + " " + jsonToText(asked).substr(0, 2000));
        const CloudClient::Reply reply = ask(function, asked);
        ASSERT_NE(reply.status, 0) << "the server has hung up";
        tried[function][jsonText(reply.body, "error")] = asked;
        Snapshot after = lookAround();
        if (reply.status != 200) EXPECT_EQ(after.own, before.own);
        if (reply.status != 200 || !kMeantForOthers.contains(function)) EXPECT_EQ(after.others, before.others);
        EXPECT_EQ(numberBelowZero(after.own), "");
        EXPECT_FALSE(isAnythingTwice(after.own["goods"], "id") || isAnythingTwice(after.own["heroes"], "heroID"));

        int times = 0;
        for (Json::Value former = before.own; times < kForEver && gainsForNothing(former, after.own); ++times) {
            former = after.own;
            ask(function, asked);
            after = lookAround();
        }
        EXPECT_LT(times, kForEver) << "pays for ever";
    }

    void play() {
        letTimeCount();
        for (int left = setting("VX_ACTIONS", kUsualCalls); left > 0 && !HasFailure(); --left) tryOne();
        for (const auto& file : std::filesystem::directory_iterator(options.store))
            if (file.path().filename() != "lock") EXPECT_TRUE(parseJson(contentOf(file)).isObject()) << file;
    }

    std::mt19937 dice;
    Known ofTables, ofRecord;
    std::vector<std::pair<std::string, std::map<std::string, bool>>> functions;
    std::map<std::string, std::map<std::string, Json::Value>> tried; // by function and what it answered
    std::optional<CloudClient> line;
};

TEST_F(Cheat, GetsNowhereAsANewPlayer) {
    line.emplace(client()).enter("cheat01", "刘玄德");
    play();
}

TEST_F(Cheat, GetsNowhereAsTheVeteran) {
    line.emplace(client());
    line->gameToken = jsonText(line->call("veteranLogin", {{"serverID", 1}}).result["record"], "gametoken");
    play();
}

} // namespace
