/*
 * Reads the client's constants and its list of channels from JSON tables. Apart from isgfj, a
 * value without a fitting cell keeps what it had, and among several rows the last fitting cell
 * wins. vxData must exist before loadConfig() runs, as the channels go there.
 */
#include "data/ModConst.h"

#include "data/ChessData.h"
#include "data/TableLoader.h"

ModConst* modConst = nullptr;

namespace {

void takeFlag(const TableRow& row, const char* key, bool& flag) {
    if (row.cell(key).isBool()) flag = row.cell(key).flag();
}

void takeText(const TableRow& row, const char* key, std::string& text) {
    if (row.hasText(key)) text = row.text(key);
}

void loadChannels() {
    for (const TableRow& row : TableFile("json/channelIdlist.json")) {
        auto* record = new channelList;
        takeText(row, "packageName", record->packageName);
        takeText(row, "name", record->name);
        takeText(row, "channel", record->channel);
        channelList*& slot = vxData->m_mChannelList.slot(record->packageName);
        // A later row with the same packageName replaces the earlier record, which has to be freed
        // here.
        delete slot;
        slot = record;
    }
}

} // namespace

void ModConst::loadConfig() {
    for (const TableRow& row : TableFile("json/const.json")) {
        // A row without the key turns the flag off instead of keeping it.
        isgfj = row.has("isgfj") && isgfj;
        takeFlag(row, "isgfj", isgfj);
        takeFlag(row, "IsTestService", IsTestService);
        takeFlag(row, "GuideSwitch", GuideSwitch);
        if (row.hasInt("GENERAL_EQUIPMENT_DEFAULT_LEVEL"))
            GENERAL_EQUIPMENT_DEFAULT_LEVEL = row.number("GENERAL_EQUIPMENT_DEFAULT_LEVEL");
        takeText(row, "ServiceSign", ServiceSign);
    }
    for (const TableRow& row : TableFile("json/constTouristOpen.json")) takeFlag(row, "TouristOpen", TouristOpen);
    for (const TableRow& row : TableFile("json/newConst.json")) takeText(row, "newUrl", vxData->m_sNewUrl);
    loadChannels();
}
