#include "data/TableLoader.h"

#include "core/ChessFile.h"
#include "data/CellText.h"

void reportTable(const char* file, const std::string& reason) {
    engine::log("table %s: %s", file, reason.c_str());
}

bool parseTableText(std::string_view text, Json::Value& value, std::string& reason) {
    Json::CharReaderBuilder builder;
    builder["collectComments"] = false;
    const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
    reason.clear();
    try {
        reader->parse(text.data(), text.data() + text.size(), &value, &reason);
    } catch (const std::exception& error) { // nested too deeply
        reason = error.what();
    }
    return reason.empty();
}

namespace {

const Json::Value kNull;

bool parse(const char* name, bool writable, Json::Value& document) {
    unsigned long length = 0;
    const std::unique_ptr<char, void (*)(void*)> text(ChessReadFile(name, writable, 0, &length), ChessFree);
    if (!text || !length) {
        if (!writable) reportTable(name, "missing or empty");
        return false;
    }
    std::string reason;
    if (!parseTableText({text.get(), length}, document, reason)) {
        reportTable(name, reason);
        return false;
    }
    if (!document.isArray()) {
        reportTable(name, "not a list of rows");
        return false;
    }
    return true;
}

std::string_view charactersOf(const Json::Value& cell, std::string& buffer) {
    const char* begin = nullptr;
    const char* end = nullptr;
    if (cell.isString() && cell.getString(&begin, &end)) return {begin, static_cast<size_t>(end - begin)};
    buffer = TableRow::textOf(cell);
    return buffer;
}

IntMap parseCell(CellParser parser, std::string_view text) {
    switch (parser) {
    case seidData: return CellText::getSeidData(text);
    case seidDataOrNone: return CellText::getSeidData(text, true);
    case mapData: return CellText::getMapData(text);
    case mapDataOrNone: return CellText::getMapData(text, true);
    case nonZeroData: return CellText::getNonZeroData(text);
    case goodsMapData: return CellText::getGoodsMapData(text);
    }
    return {};
}

bool counts(ReadRule rule, const Json::Value& cell) {
    switch (rule) {
    case always: return true;
    case ifInt: return cell.isInt();
    case ifText: return cell.isString();
    case ifPresent: return !cell.isNull();
    }
    return false;
}

} // namespace

const Json::Value& TableRow::cell(std::string_view key) const {
    const Json::Value* found = value->isObject() ? value->find(key.data(), key.data() + key.size()) : nullptr;
    return found ? *found : kNull;
}

std::vector<TableRow> TableRow::rows(std::string_view key) const {
    std::vector<TableRow> result;
    const Json::Value& list = cell(key);
    int position = 0;
    if (list.isArray())
        for (const Json::Value& row : list) result.emplace_back(row, position++);
    return result;
}

int TableRow::numberOf(const Json::Value& cell) {
    switch (cell.type()) {
    case Json::intValue: return static_cast<int>(cell.asInt64());
    case Json::uintValue: return static_cast<int>(cell.asUInt64());
    case Json::realValue: return static_cast<int>(std::clamp<double>(cell.asDouble(), INT32_MIN, INT32_MAX));
    case Json::booleanValue: return cell.asBool();
    default: return 0;
    }
}

double TableRow::realOf(const Json::Value& cell) {
    return cell.isNumeric() ? cell.asDouble() : 0;
}

std::string TableRow::textOf(const Json::Value& cell) {
    return cell.isObject() || cell.isArray() ? std::string() : cell.asString();
}

void TableRow::read(const TableField& field, void* member) const {
    const Json::Value& cell = this->cell(field.key);
    if (!counts(field.rule, cell)) return;
    std::string buffer;
    switch (field.kind) {
    case TableField::Int: *static_cast<int*>(member) = numberOf(cell) + field.add; break;
    case TableField::Short: *static_cast<int16_t*>(member) = static_cast<int16_t>(numberOf(cell) + field.add); break;
    case TableField::Word: *static_cast<uint16_t*>(member) = static_cast<uint16_t>(numberOf(cell) + field.add); break;
    case TableField::Byte: *static_cast<uint8_t*>(member) = static_cast<uint8_t>(numberOf(cell)); break;
    case TableField::Flag: *static_cast<bool*>(member) = numberOf(cell) != 0; break;
    case TableField::Real: *static_cast<float*>(member) = static_cast<float>(realOf(cell)); break;
    case TableField::Text: static_cast<std::string*>(member)->assign(charactersOf(cell, buffer)); break;
    case TableField::Numbers:
        *static_cast<std::vector<int>*>(member) = CellText::getNumbers(charactersOf(cell, buffer));
        break;
    case TableField::Ints: *static_cast<IntMap*>(member) = parseCell(field.parser, charactersOf(cell, buffer)); break;
    case TableField::Groups:
        *static_cast<GroupMap*>(member) = CellText::getMapJsonData(charactersOf(cell, buffer));
        break;
    case TableField::Texts:
        *static_cast<TextMap*>(member) = CellText::getStringMap(charactersOf(cell, buffer), field.separator);
        break;
    }
}

TableFile::TableFile(const char* name, Rows kind, Place place) {
    read = parse(name, place == Writable, document);
    if (!read) return;
    rows.reserve(document.size());
    int position = 0;
    for (const Json::Value& row : document) {
        if (kind == Anything || row.isObject()) rows.emplace_back(row, position);
        else reportTable(name, "row " + std::to_string(position) + " is no object");
        ++position;
    }
}

bool loadPairs(const char* file, IntMap& table, const char* key, const char* value) {
    const TableFile rows(file);
    for (const TableRow& row : rows) table.slot(row.number(key)) = row.number(value);
    return rows.isRead();
}
