/*
 * Fills the placeholders of an effect's description with the value found for a general's jewel
 * slot, written with two decimals.
 */
#include "data/Seid.h"

#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

constexpr std::string_view kPlaceholder = "99999";

std::string hundredths(int value) {
    char text[24];
    // The sign is written apart, as -5 / 100 is 0 and would lose it: -5 gives "-0.05".
    const long whole = std::labs(value);
    std::snprintf(text, sizeof text, "%s%ld.%02ld", value < 0 ? "-" : "", whole / 100, whole % 100);
    return text;
}

} // namespace

std::string Seid::getInfoReplacePara(int value) const {
    const std::string text = hundredths(value);
    std::string info = Info;
    // The search goes on behind the inserted text; 9999900 becomes "99999.00", which would
    // otherwise match again without end.
    for (size_t at = info.find(kPlaceholder); at != std::string::npos; at = info.find(kPlaceholder, at + text.size()))
        info.replace(at, kPlaceholder.size(), text);
    return info;
}

std::string Seid::getInfo(int actorId, int slot) const {
    if (para_pos != 1) return Info;
    const auto actor = history->actorMap.find(actorId - 1);
    if (actor == history->actorMap.end() || !actor->second) return Info;
    return getInfoReplacePara(actor->second->findJewelSeidVariableParameter(slot, seid));
}
