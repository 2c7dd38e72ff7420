/*
 * Spoils one place in a JSON tree: damage walks down from the root at random, and spoilt makes the
 * replacement for the value where it stops. All choices come from the caller's generator, so the
 * same seed and input repeat the same damage.
 */
#include "tests/net/DamagedJson.h"

#include "model/JsonFields.h"

namespace {

constexpr size_t kLongList = 300;

Json::Value spoilt(Json::Value value, std::mt19937& dice) {
    static const Json::Value kOthers = parseJson(
        R"([null, true, -1, 0, 1, 7, 2147483647, -2147483648, 1.5, -1e300, "", "-1", [], {}, [{}], {"1": {}}, ")" +
        std::string(3000, 'x') + "\"," + std::string(200, '[') + std::string(200, ']') + "]");
    const auto below = [&dice](size_t bound) { return static_cast<Json::ArrayIndex>(dice() % bound); };
    if (below(3) == 0) {
        if (value.isString())
            return value.asString().substr(0, below(value.asString().size() + 1)); // within a letter, too
        if (value.isInt()) return value.asString();
        if (value.isArray() && !value.empty()) {
            const Json::Value repeated = value[below(value.size())];
            while (value.size() < kLongList) value.append(repeated);
            return value;
        }
    }
    return kOthers[below(kOthers.size())];
}

} // namespace

void damage(Json::Value& whole, std::mt19937& dice) {
    Json::Value* place = &whole;
    // A root with members is always entered; below it, each step stops with a chance of one in
    // four. Scalars and empty containers have size 0 and end the walk.
    while (place->size() > 0 && (place == &whole || dice() % 4 != 0)) {
        auto next = place->begin();
        std::advance(next, dice() % place->size());
        if (place->isObject() && dice() % 10 == 0) {
            place->removeMember(next.name());
            return;
        }
        place = &*next;
    }
    *place = spoilt(*place, dice);
}
