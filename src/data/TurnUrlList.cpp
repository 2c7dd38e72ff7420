/*
 * Creates the global list on the first call and fills it from rows whose id and url are both text.
 */
#include "data/TurnUrlList.h"

#include "data/TableLoader.h"

TurnUrlList* turnUrlList = nullptr;

void TurnUrlList::initInstance() {
    if (turnUrlList) return;
    turnUrlList = new TurnUrlList;
    turnUrlList->loadConfig();
}

void TurnUrlList::loadConfig() {
    for (const TableRow& row : TableFile("json/url.json"))
        if (row.hasText("id") && row.hasText("url")) urls[row.text("id")] = row.text("url");
}
