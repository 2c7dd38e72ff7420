/*
 * Reads JSON tables with rapidjson and hands them out as rows and cells, which convert their
 * values leniently instead of failing. TableFile reads the text and TableText parses it, keeps the
 * document and lists the rows; TableRow::read then writes one cell into a record's member as its
 * field describes. Rows and cells are bare pointers into the document, so they must not outlive
 * the table they came from. Problems with a file go to the log, and the table is left without
 * rows.
 */
#include "data/TableLoader.h"

#include <charconv>
#include <climits>

#include <rapidjson/document.h>
#include <rapidjson/error/en.h>

#include "core/ChessFile.h"
#include "core/Fmt.h"
#include "data/Bounds.h"
#include "data/CellText.h"

namespace {

using JsonValue = rapidjson::Value;

// As lenient as the files are; without recursion, since they may be damaged.
constexpr unsigned kParsing = rapidjson::kParseInsituFlag | rapidjson::kParseIterativeFlag |
                              rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag;

const JsonValue kNull;

// A missing cell holds a null pointer and reads like a JSON null. That is why the methods of
// TableCell need no check of their own.
const JsonValue& of(const void* value) { return value ? *static_cast<const JsonValue*>(value) : kNull; }

std::string_view nameOf(const JsonValue::Member& member) {
    return {member.name.GetString(), member.name.GetStringLength()};
}

// to_chars writes the shortest digits that give the same number back, so 0.1 stays "0.1". It adds
// no closing zero; the returned end pointer limits the string.
std::string decimal(double number) {
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, number).ptr};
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

// Where this says no, the member keeps what it had. A missing cell and a JSON null are the same
// here, and ifText also passes over numbers that stand in for an empty value.
bool counts(ReadRule rule, const TableCell& cell) {
    switch (rule) {
    case always: return true;
    case ifInt: return cell.isInt();
    case ifText: return cell.isText();
    case ifPresent: return !cell.isNull();
    }
    return false;
}

// The tables name their levels, abilities and counts alike, so a column's name says its bound.
int bounded(std::string_view column, int number) {
    // A number that the level bound leaves alone passes in any column, so names are compared only
    // for the rest.
    if (number == boundedLevel(number)) return number;
    const auto isOneOf = [column](std::initializer_list<std::string_view> names) {
        return std::find(names.begin(), names.end(), column) != names.end();
    };
    // Negative levels are held by the same bound mirrored: if the highest level were 100, -500
    // would become -100.
    if (column.ends_with("lv") || column.ends_with("Lv") || column == "level")
        return number < 0 ? std::max(number, -boundedLevel(INT_MAX)) : boundedLevel(number);
    if (isOneOf({"atk", "def", "ints", "burst", "fortune", "hp", "mp"})) return boundedFigure(number);
    return isOneOf({"count", "num", "exp", "price", "consume"}) ? boundedCount(number) : number;
}

// Texts in tables may hold line ends and tabs as they are, which the parser refuses.
std::string withEscapedTexts(const std::string& json) {
    std::string result;
    bool inText = false;
    for (size_t i = 0; i < json.size(); ++i) {
        const char c = json[i];
        if (c == '"') inText = !inText;
        if (inText && static_cast<unsigned char>(c) < ' ')
            result += Fmt("\\u%04x", int{c});
        else
            result += c;
        // The character after a backslash is copied unseen, so an escaped quote does not end the
        // text.
        if (inText && c == '\\' && i + 1 < json.size()) result += json[++i];
    }
    return result;
}

std::string readText(const char* name, bool writable) {
    unsigned long length = 0;
    // The block belongs to the reader's allocator, so ChessFree has to release it, on every way
    // out.
    const std::unique_ptr<char, void (*)(void*)> block(ChessReadFile(name, writable, 0, &length), ChessFree);
    // A writable file may well be absent, so only the others are reported.
    if (!writable && (!block || !length)) reportTable(name, "missing or empty");
    return block ? std::string(block.get(), length) : std::string();
}

} // namespace

void reportTable(const char* file, const std::string& reason) { engine::log("table %s: %s", file, reason.c_str()); }

bool TableCell::isNull() const { return of(value).IsNull(); }
bool TableCell::isText() const { return of(value).IsString(); }
bool TableCell::isBool() const { return of(value).IsBool(); }
bool TableCell::isArray() const { return of(value).IsArray(); }
bool TableCell::isRow() const { return of(value).IsObject(); }

bool TableCell::isInt() const {
    const JsonValue& json = of(value);
    // A number with a decimal point still counts if it is whole and fits: 5.0 does, 5.5 does not,
    // and 1e10 does not because number() clamps it.
    return json.IsInt() || (json.IsDouble() && json.GetDouble() == number());
}

int TableCell::number() const {
    const JsonValue& json = of(value);
    if (json.IsInt64()) return static_cast<int>(json.GetInt64());
    // Clamping comes first because converting a double outside the range of int is undefined.
    // Fractions are cut toward zero, so 2.9 gives 2.
    if (json.IsNumber()) return static_cast<int>(std::clamp<double>(json.GetDouble(), INT32_MIN, INT32_MAX));
    // True gives 1; false, texts, null, lists and objects give 0.
    return json.IsTrue();
}

double TableCell::real() const { return of(value).IsNumber() ? of(value).GetDouble() : 0; }

std::string TableCell::text() const {
    std::string buffer;
    // The copy is made before the buffer goes, since the characters may lie in it.
    return std::string(characters(buffer));
}

// A text is returned as a view into the document, without a copy. Numbers and booleans are written
// into the buffer first, so the caller must keep it as long as the view.
std::string_view TableCell::characters(std::string& buffer) const {
    const JsonValue& json = of(value);
    if (json.IsString()) return {json.GetString(), json.GetStringLength()};
    if (json.IsInt64())
        buffer = std::to_string(json.GetInt64());
    else if (json.IsNumber())
        buffer = decimal(json.GetDouble());
    else if (json.IsBool())
        buffer = json.GetBool() ? "true" : "false";
    // Null, lists and objects leave the buffer as it came, so callers pass an empty one.
    return buffer;
}

std::vector<TableCell> TableCell::items() const {
    std::vector<TableCell> result;
    if (isArray())
        for (const JsonValue& item : of(value).GetArray()) result.emplace_back(&item);
    return result;
}

std::vector<std::string> TableCell::keys() const {
    std::vector<std::string> result;
    if (isRow())
        for (const auto& member : of(value).GetObject()) result.emplace_back(nameOf(member));
    return result;
}

TableCell TableCell::cell(std::string_view key) const {
    if (isRow())
        for (const auto& member : of(value).GetObject())
            if (nameOf(member) == key) return TableCell(&member.value);
    return {};
}

std::vector<TableRow> TableRow::rows(std::string_view key) const {
    std::vector<TableRow> result;
    // The number of rows so far is the new row's position, so positions start at 0. Items that are
    // no objects become rows too, and their cells read as missing.
    for (const TableCell& item : cell(key).items()) result.emplace_back(item, static_cast<int>(result.size()));
    return result;
}

// The search starts where the last hit ended. Fields asked for in the order of the file are thus
// found at the first comparison, and others cost at most one round. A miss leaves place as it was.
TableCell TableRow::find(std::string_view key, unsigned& place) const {
    if (!isRow()) return {};
    const JsonValue& json = of(value);
    const unsigned count = json.MemberCount();
    const auto members = json.MemberBegin();
    for (unsigned i = 0; i < count; ++i) {
        // Wraps around the end: with 5 members and place 3 the order is 3, 4, 0, 1, 2.
        const unsigned at = place + i < count ? place + i : place + i - count;
        if (nameOf(members[at]) != key) continue;
        place = at + 1 < count ? at + 1 : 0;
        return TableCell(&members[at].value);
    }
    return {};
}

// The member comes untyped, and field.kind alone decides the cast. It has to match the real type
// of the member, or foreign memory is overwritten.
void TableRow::read(const TableField& field, const TableCell& cell, void* member) {
    if (!counts(field.rule, cell)) return;
    // Declared outside of the switch so that views into it last until the value is stored.
    std::string buffer;
    // Bounded first, then shifted, in 64 bits so that the sum cannot overflow.
    const auto added = [&] { return int64_t{bounded(field.key, cell.number())} + field.add; };
    switch (field.kind) {
    case TableField::Int: *static_cast<int*>(member) = static_cast<int>(added()); break;
    case TableField::Short: *static_cast<int16_t*>(member) = static_cast<int16_t>(added()); break;
    case TableField::Word: *static_cast<uint16_t*>(member) = static_cast<uint16_t>(added()); break;
    // Bytes take the number without bound or shift.
    case TableField::Byte: *static_cast<uint8_t*>(member) = static_cast<uint8_t>(cell.number()); break;
    case TableField::Flag: *static_cast<bool*>(member) = cell.flag(); break;
    case TableField::Real: *static_cast<float*>(member) = boundedGrowth(cell.real()); break;
    case TableField::Double: *static_cast<double*>(member) = cell.real(); break;
    case TableField::Text: static_cast<std::string*>(member)->assign(cell.characters(buffer)); break;
    case TableField::Numbers:
        *static_cast<std::vector<int>*>(member) = CellText::getNumbers(cell.characters(buffer));
        break;
    case TableField::Ints: *static_cast<IntMap*>(member) = parseCell(field.parser, cell.characters(buffer)); break;
    case TableField::Groups: *static_cast<GroupMap*>(member) = CellText::getMapJsonData(cell.characters(buffer)); break;
    case TableField::Texts:
        *static_cast<TextMap*>(member) = CellText::getStringMap(cell.characters(buffer), field.separator);
        break;
    }
}

// The parsed values point into the text.
struct TableText::Document {
    std::string text;
    rapidjson::Document json;
};

TableText::TableText(const char* name, std::string text, Rows kind) : document(new Document{std::move(text), {}}) {
    if (document->text.empty()) return;
    rapidjson::Document& json = document->json;
    const std::string original = document->text; // parsing writes into the text
    json.ParseInsitu<kParsing>(document->text.data());
    if (json.HasParseError()) {
        // The second attempt starts from the untouched copy, as the first has already changed the
        // text in place. Only files that the parser refused pay for the escaping.
        document->text = withEscapedTexts(original);
        json.ParseInsitu<kParsing>(document->text.data());
    }
    if (json.HasParseError()) {
        reportTable(name, std::string(GetParseError_En(json.GetParseError())) + " At byte " +
                              std::to_string(json.GetErrorOffset()) + ".");
        return;
    }
    // An empty list counts as read, so a caller can tell it from a damaged file.
    read = json.IsArray();
    if (!read) {
        reportTable(name, "not a list of rows");
        return;
    }
    rows.reserve(json.Size());
    int position = 0;
    for (const JsonValue& row : json.GetArray()) {
        if (kind == Anything || row.IsObject())
            rows.emplace_back(TableCell(&row), position);
        else
            reportTable(name, "row " + std::to_string(position) + " is no object");
        // A dropped row still uses up its position. If row 1 of three is no object, the others
        // keep 0 and 2, and tables filled by place do not shift.
        ++position;
    }
}

// Defined here because destroying the document needs its full type, which only this file knows.
TableText::~TableText() = default;

TableFile::TableFile(const char* name, Rows kind, Place place)
    : TableText(name, readText(name, place == Writable), kind) {}

bool readWholeTable(const char* file, Json::Value& document) {
    const std::string text = readText(file, false);
    if (text.empty()) return false;
    std::string errors;
    std::istringstream in(text);
    Json::Value parsed; // a damaged file leaves half of itself behind
    if (!Json::parseFromStream(Json::CharReaderBuilder(), in, &parsed, &errors)) {
        reportTable(file, errors);
        return false;
    }
    // The caller's document is replaced only after a full parse; on failure it keeps its content.
    document = std::move(parsed);
    return true;
}

bool loadPairs(const char* file, IntMap& table, const char* key, const char* value) {
    const TableFile rows(file);
    // With a repeated key the last row wins. Entries already in the table stay unless a row names
    // their key, and an unreadable file changes nothing.
    for (const TableRow& row : rows) table.slot(row.number(key)) = row.number(value);
    return rows.isRead();
}
