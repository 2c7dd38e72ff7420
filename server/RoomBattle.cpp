/*
 * Runs one battle between two leaders by passing commands to a referee and turning its answers
 * into messages for the room. After begin() the opening answer is fetched in the background, and
 * pass() takes it up once it is there. From then on the battle alternates between a wait for
 * videos, while `videosSince` is set, and a turn that counts from `turnSince`. A tap, or a "play"
 * asked for by pass(), replaces `state`, and the steps in it start the next wait. A missing answer
 * or a winner ends it all.
 */
#include "server/RoomBattle.h"

#include <random>
#include <regex>

#include "core/JsonText.h"
#include "model/JsonFields.h"

namespace {

constexpr int kLongestVideo = 15; // seconds that a player is waited for
constexpr int kRivalsVideo = 6;   // between two rivals, for whoever watches them
constexpr int kRoundStart = 1, kWeather = 4;
constexpr int kFreeCommand = 1, kPlaysSteps = 5; // as "battle_state"

bool isKind(const Json::Value& step, int kind) { return jsonInt(step, "state") == kind; }

// A client takes a round's start only with a new round's weather, or as a video of its own.
std::vector<Json::Value> partsOf(const Json::Value& steps) {
    // Attack, weather, round start, attack stay one part; attack, round start, attack become
    // three, since a lone start also closes its part behind it. "index" counts from 1 anew in each
    // part.
    std::vector<Json::Value> parts;
    for (Json::ArrayIndex i = 0; i < steps.size(); ++i) {
        const bool standsAlone = isKind(steps[i], kRoundStart) && (i == 0 || !isKind(steps[i - 1], kWeather));
        const bool followsLone = !parts.empty() && isKind(parts.back()[0], kRoundStart);
        if (parts.empty() || standsAlone || followsLone) parts.emplace_back(Json::arrayValue);
        parts.back().append(steps[i]);
        parts.back()[parts.back().size() - 1]["index"] = parts.back().size();
    }
    return parts;
}

} // namespace

RoomBattle::RoomBattle(const RefereeProcess::Settings& settings, Json::Value wanted,
                       std::array<Leader, kSides> whoLeads, Tell tellRoom)
    : referee(settings), sides(std::move(wanted)), leaders(std::move(whoLeads)), tell(std::move(tellRoom)) {}

// --- the referee ----------------------------------------------------------

std::string RoomBattle::question(const char* command, const Json::Value& value) const {
    Json::Value asked;
    asked[command] = value;
    // Goes along with each command, so a switch to or from auto reaches the referee with the next
    // one.
    for (const Leader& leader : leaders) asked["people"].append(!leader.isComputer());
    return jsonToText(asked);
}

bool RoomBattle::ask(const char* command, const Json::Value& value) {
    return takeAnswer(referee.ask(question(command, value)));
}

bool RoomBattle::takeAnswer(const std::optional<std::string>& answer) {
    // No answer leaves `state` null, which counts as failure and makes isOver() true for good
    // reason: no later turn could be read from it.
    state = answer ? parseJson(*answer) : Json::Value();
    hasFailed = !state.isObject();
    if (!hasFailed && state["won"].isBool()) won = state["won"].asBool();
    return !hasFailed;
}

void RoomBattle::begin() {
    Json::Value battle = sides;
    battle["firstRandom"] = true; // the first side opens
    // The shift drops one bit, so that the seed fits an int and is never negative.
    battle["seed"] = static_cast<int>(std::random_device{}() >> 1);
    // The question is put together before the thread starts; the thread itself touches only the
    // referee.
    opening = std::async(std::launch::async, [this, first = question("battle", battle)] { return referee.ask(first); });
}

bool RoomBattle::isStarting() const {
    return opening.valid() && opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void RoomBattle::open(long now) {
    // get() empties `opening` even when the answer is bad, so pass() comes here no more.
    if (isStarting() || !takeAnswer(opening.get())) return;
    firstSteps = state["steps"];
    clock = now;
    awaitVideos(1); // the opening
}

// --- time -----------------------------------------------------------------

void RoomBattle::awaitVideos(int count) {
    // Taps bring no time of their own, so the wait counts from the last pass.
    videosSince = clock;
    // Players on auto still watch, so only rivals owe no videos.
    for (Leader& leader : leaders) leader.openVideos += leader.isRival ? 0 : count;
}

bool RoomBattle::areVideosOver(long now) const {
    // A client that never reports its videos can hold up the battle no longer than this.
    if (now - videosSince >= kLongestVideo) return true;
    if (std::ranges::all_of(leaders, &Leader::isRival)) return now - videosSince >= kRivalsVideo;
    return std::ranges::none_of(leaders, [](const Leader& each) { return each.openVideos > 0; });
}

int RoomBattle::secondsLeft(long now) const {
    // While videos play nobody's time runs, so the full turn is shown.
    return videosSince ? kTurnSeconds : std::max(0, kTurnSeconds - static_cast<int>(now - turnSince));
}

void RoomBattle::beginTurn(long now) {
    videosSince = 0;
    turnSince = now;
    // Videos that were never reported end here, or they would be added to those of the next wait.
    for (Leader& leader : leaders) leader.openVideos = 0;
    Json::Value message;
    message["time"] = 0;
    message["playVideoEnd"] = true;
    tell("countdownTime", message);
}

void RoomBattle::pass(long now) {
    if (opening.valid()) return open(now);
    clock = now;
    if (isOver()) return;
    // What runs begins anew when the machine's clock was set back.
    turnSince = std::min(turnSince, now);
    // Otherwise the difference would be negative and the wait would last until the clock had
    // caught up.
    videosSince = std::min(videosSince, now);
    if (videosSince) {
        if (areVideosOver(now)) beginTurn(now);
        return;
    }
    Json::Value message;
    // The client is told the seconds gone: a turn begun at 100 has 18 left at 112, and 12 is sent.
    message["time"] = kTurnSeconds - secondsLeft(now);
    tell("countdownTime", message);
    // A person with time left is waited for. For a computer, or when time is up, the referee
    // chooses the move itself.
    if (!leaders[state["side"].asUInt()].isComputer() && secondsLeft(now) > 0) return;
    if (ask("play", true)) tellSteps(state["steps"]);
}

// --- messages -------------------------------------------------------------

RoomBattle::Leader* RoomBattle::leaderOf(const std::string& code) {
    const auto leader = std::ranges::find(leaders, code, &Leader::code);
    return leader == leaders.end() ? nullptr : &*leader;
}

void RoomBattle::tap(const std::string& code, const std::string& data) {
    // Only text of this form, such as 12_345 or 12_345_6, is passed on to the referee.
    static const std::regex form("[0-9]{1,4}_[0-9]{1,5}(_[0-9])?");
    if (isOver() || videosSince) return;
    const Leader& leader = leaders[state["side"].asUInt()];
    if (leader.code != code || leader.isComputer()) return;
    if (!std::regex_match(data, form) || !ask("tap", data)) return;
    // Without steps the tap has only changed what is being chosen; with steps, or a winner, there
    // is something to play.
    state["steps"].empty() && !won ? tellClick(state["click"]) : tellSteps(state["steps"]);
}

// Who acts next stands beside the data.
Json::Value RoomBattle::describeClick(Json::Value click) const {
    Json::Value message;
    message["data"] = std::move(click);
    if (state.isMember("side")) message["doActionCode"] = leaders[state["side"].asUInt()].code;
    return message;
}

void RoomBattle::tellSteps(const Json::Value& steps) {
    const std::vector<Json::Value> parts = partsOf(steps);
    // Each part goes out as one message below, and each person owes one videoEnded() for it.
    // Without parts nothing new is owed.
    awaitVideos(static_cast<int>(parts.size()));
    for (const Json::Value& part : parts) {
        Json::Value data;
        if (isKind(part[0], kRoundStart)) {
            data["roundReset"] = 1;
            data["data"] = part;
            Json::Value message;
            message["data"] = data;
            tell("playVideo", message);
            continue;
        }
        data["battle_state"] = kPlaysSteps;
        const int heroId = jsonInt(part[0], "curActorId");
        // The client's ids are one lower here: 3 goes out as 2. Weather has no actor and gets 0.
        data["curActorId"] = isKind(part[0], kWeather) ? 0 : heroId - 1;
        data["battleRecord"] = part;
        tellClick(data);
    }
    // A skill can leave its general with another blow to aim.
    if (const Json::Value choice = describeChoice(); !choice.isNull()) tell("battleClick", choice);
}

void RoomBattle::videoEnded(const std::string& code) {
    // A report beyond those owed is ignored, so the count stays at zero or above.
    if (Leader* leader = leaderOf(code); leader && leader->openVideos > 0) --leader->openVideos;
}

void RoomBattle::setAuto(const std::string& code, bool on) {
    if (Leader* leader = leaderOf(code)) leader->isOnAuto = on;
}

bool RoomBattle::isOnAuto(const std::string& code) const {
    const auto leader = std::ranges::find(leaders, code, &Leader::code);
    return leader != leaders.end() && leader->isOnAuto;
}

// --- for a client ---------------------------------------------------------

Json::Value RoomBattle::describeStart(int roomType) const {
    Json::Value start;
    start["pvpData"] = sides;
    start["roomType"] = roomType;
    start["doActionCode"] = leaders[kFirst].code;
    start["time"] = kTurnSeconds;
    start["data"] = firstSteps;
    return start;
}

Json::Value RoomBattle::describeNow(const std::string& code, int roomType, long now) const {
    Json::Value standing = describeStart(roomType);
    // The opening steps are long past for one who comes back; he gets the field as it stands
    // instead.
    standing.removeMember("data");
    standing["doActionCode"] = leaders[state["side"].asUInt()].code;
    standing["time"] = secondsLeft(now);
    standing["pvpData"]["pvpReconnect"] = state["field"];
    standing["pvpData"]["autoPVPBattle"] = isOnAuto(code) ? 1 : 0;
    return standing;
}

Json::Value RoomBattle::describeChoice() const {
    const Json::Value& click = jsonMember(state, "click");
    const bool isOpen = !click.isNull() && jsonInt(click, "battle_state") != kFreeCommand;
    return isOpen ? describeClick(click) : Json::Value();
}
