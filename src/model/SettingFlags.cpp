/*
 * Writes the setting flags as a JSON array that holds one object, and reads them back by the same
 * keys: flag 3 is stored under "setting_flag3" in both directions.
 */
#include "core/ChessFile.h"
#include "core/JsonText.h"
#include "data/ChessData.h"
#include "data/TableLoader.h"
#include "model/History.h"

namespace {

constexpr char kFile[] = "setting_flag.dat";

std::string keyOf(size_t flag) { return "setting_flag" + std::to_string(flag); }

} // namespace

void ChessData::saveSettingFlag() {
    Json::Value flags;
    for (size_t flag = 0; flag < std::size(history->settingFlags); ++flag)
        flags[keyOf(flag)] = history->settingFlags[flag];
    Json::Value document(Json::arrayValue);
    document.append(flags);
    const std::string text = jsonToText(document) + "\n";
    ChessWriteFile(kFile, text.c_str(), static_cast<int>(text.size()));
}

void ChessData::loadSettingFlag() {
    // Set before the file is read, so this flag is 0 when the file yields no row.
    history->settingFlags[kSpeedSetting] = 0;
    for (const TableRow& row : TableFile(kFile, TableFile::Objects, TableFile::Writable))
        for (size_t flag = 0; flag < std::size(history->settingFlags); ++flag)
            history->settingFlags[flag] = static_cast<signed char>(row.number(keyOf(flag)));
}
