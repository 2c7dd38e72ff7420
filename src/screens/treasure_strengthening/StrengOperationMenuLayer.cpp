/*
 * Builds the menu from m_jStrengthenMenu and selects an entry and child on request, clicking the
 * entry's sprite only if the entry changes.
 */
#include "screens/treasure_strengthening/StrengOperationMenuLayer.h"

namespace {

constexpr int kLastLinkedEntry = 5;

} // namespace

StrengOperationMenuLayer* StrengOperationMenuLayer::create(WorkshopPage* page) {
    return createRef<StrengOperationMenuLayer>(page, vxData->m_jStrengthenMenu);
}

void StrengOperationMenuLayer::setSelectElem(int entry, int child) {
    // Entries outside 0 to 5 leave the selection untouched.
    if (entry < 0 || entry > kLastLinkedEntry) return;
    if (entry != selectedEntry) clickMenuSprite(entry);
    select(entry, child);
}
