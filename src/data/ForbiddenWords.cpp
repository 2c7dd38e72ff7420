#include "data/ForbiddenWords.h"

#include "data/ChessData.h"

bool hasForbiddenWord(const std::string& text) {
    return std::ranges::any_of(vxData->m_mHeroNameForbid,
                               [&](const auto& word) { return text.find(word.second) != std::string::npos; });
}
