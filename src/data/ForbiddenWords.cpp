/*
 * Both functions go through the table of forbidden names and search the text for each word as it
 * is written, so case matters.
 */
#include "data/ForbiddenWords.h"

#include "data/ChessData.h"

bool hasForbiddenWord(const std::string& text) {
    return std::ranges::any_of(vxData->m_mHeroNameForbid,
                               [&](const auto& word) { return text.find(word.second) != std::string::npos; });
}

void maskForbiddenWords(std::string& text) {
    constexpr std::string_view kMask = "***";
    for (const auto& [id, word] : vxData->m_mHeroNameForbid) {
        // A word within the mask, such as "*", would lengthen masks already set.
        if (kMask.find(word) != std::string_view::npos) continue;
        // The search goes on behind the mask.
        for (size_t place = text.find(word); place != std::string::npos; place = text.find(word, place + kMask.size()))
            text.replace(place, word.size(), kMask);
    }
}
