// Reads the design tables: JSON files that hold an array with one object a row.
//
// Most tables are said in one call, loadTable: the file, the map to fill, the key,
// and the fields with the rule by which each is read. A table that departs from
// this walks its rows itself:
//
//     for (const TableRow& row : TableFile("json/net_hero_grown.json"))
//         m_mHeroGrown.slot(row.number("qid")).slot(row.number("cid")) = row.record(kGrownFields);
#pragma once

#include "data/TableMap.h"

// When a cell counts. Otherwise the field keeps what the record starts with.
enum ReadRule : uint8_t {
    always,    // a missing cell reads 0 or empty
    ifInt,     // only a whole number
    ifText,    // only a text
    ifPresent, // anything but null
};

// How a text turns into an IntMap; the names are those of the parsers in CellText.
enum CellParser : uint8_t {
    seidData,
    seidDataOrNone, // with emptyIfZero
    mapData,
    mapDataOrNone, // with emptyIfZero
    nonZeroData,
    goodsMapData,
};

// Some tables count from 1 what the game counts from 0.
constexpr int kMinusOne = -1;

// What a cell holds for one field, without the record's type.
struct TableField {
    enum Kind : uint8_t { Int, Short, Word, Byte, Flag, Real, Double, Text, Numbers, Ints, Groups, Texts };

    std::string_view key;
    ptrdiff_t place = 0; // of the member in its record
    Kind kind = Int;
    ReadRule rule = always;
    CellParser parser = seidData;
    int8_t add = 0;
    char separator = 0;
};

// One field of a record: {"lv", &NetPostLv::lv, ifInt}. The member's type says how
// the cell is understood; a float is read as a real number.
template <class Record>
struct Field : TableField {
    Field(const char* key, int Record::*member, ReadRule rule = always, int add = 0) : Field(key, member, Int, rule) {
        this->add = add;
    }
    Field(const char* key, int16_t Record::*member, ReadRule rule = always, int add = 0)
        : Field(key, member, Short, rule) {
        this->add = add;
    }
    Field(const char* key, uint16_t Record::*member, ReadRule rule = always, int add = 0)
        : Field(key, member, Word, rule) {
        this->add = add;
    }
    Field(const char* key, uint8_t Record::*member, ReadRule rule = always) : Field(key, member, Byte, rule) {}
    Field(const char* key, bool Record::*member, ReadRule rule = always) : Field(key, member, Flag, rule) {}
    Field(const char* key, float Record::*member, ReadRule rule = always) : Field(key, member, Real, rule) {}
    Field(const char* key, double Record::*member, ReadRule rule = always) : Field(key, member, Double, rule) {}
    Field(const char* key, std::string Record::*member, ReadRule rule = always) : Field(key, member, Text, rule) {}
    Field(const char* key, std::vector<int> Record::*member, ReadRule rule = always)
        : Field(key, member, Numbers, rule) {}
    Field(const char* key, IntMap Record::*member, CellParser parser, ReadRule rule = always)
        : Field(key, member, Ints, rule) {
        this->parser = parser;
    }
    // By getMapJsonData.
    Field(const char* key, GroupMap Record::*member, ReadRule rule = always) : Field(key, member, Groups, rule) {}
    // By getStringMap.
    Field(const char* key, TextMap Record::*member, char separator, ReadRule rule = always)
        : Field(key, member, Texts, rule) {
        this->separator = separator;
    }

private:
    template <class Member>
    Field(const char* key, Member Record::*member, Kind kind, ReadRule rule) : TableField{key, 0, kind, rule} {
        // A pointer to a data member is its place in the record.
        static_assert(sizeof member == sizeof place);
        std::memcpy(&place, &member, sizeof place);
    }
};

template <class Record>
using Fields = std::vector<Field<Record>>;

// What stands in a table: a number, a text, a truth value, a list or a row of cells.
// It lives as long as the file or text that it was read from. What is missing or of
// another kind reads 0 or empty.
class TableCell {
public:
    TableCell() = default; // a missing one
    explicit TableCell(const void* value) : value(value) {}

    bool isNull() const;
    bool isInt() const;
    bool isText() const;
    bool isBool() const;
    bool isArray() const;
    bool isRow() const;

    int number() const;
    double real() const;
    bool flag() const { return number() != 0; }
    std::string text() const; // numbers as decimal text
    // The same without a copy where it can be; the buffer must outlive the result.
    std::string_view characters(std::string& buffer) const;

    std::vector<TableCell> items() const;  // of a list
    std::vector<std::string> keys() const; // of a row
    TableCell cell(std::string_view key) const;

protected:
    const void* value = nullptr;
};

// One row of a table file.
class TableRow : public TableCell {
public:
    TableRow(const TableCell& cell, int position) : TableCell(cell), position(position) {}
    using TableCell::number;
    using TableCell::text;

    bool has(std::string_view key) const { return !cell(key).isNull(); }
    bool hasInt(std::string_view key) const { return cell(key).isInt(); }
    bool hasText(std::string_view key) const { return cell(key).isText(); }
    int number(std::string_view key) const { return cell(key).number(); }
    std::string text(std::string_view key) const { return cell(key).text(); }
    std::vector<TableRow> rows(std::string_view key) const; // of a nested list

    // A new record with its fields read.
    template <class Record>
    Record* record(const Fields<Record>& fields) const {
        auto* record = new Record;
        fill(*record, fields);
        return record;
    }
    template <class Record>
    void fill(Record& record, const Fields<Record>& fields) const {
        unsigned place = 0;
        for (const TableField& field : fields)
            read(field, find(field.key, place), reinterpret_cast<char*>(&record) + field.place);
    }

    int position; // in the file, from 0

private:
    // Fields mostly stand in the order of the cells: the search goes on from there.
    TableCell find(std::string_view key, unsigned& place) const;
    static void read(const TableField& field, const TableCell& cell, void* member);
};

// The log line about a fault in a table.
void reportTable(const char* file, const std::string& reason);

// The rows of a JSON list.
class TableText {
public:
    enum Rows { Objects, Anything }; // rows that are no objects are reported and left out

    // name: for the log.
    TableText(const char* name, std::string text, Rows kind = Objects);
    TableText(const TableText&) = delete;
    TableText& operator=(const TableText&) = delete;
    ~TableText();

    // False when the text was no JSON list; that is reported.
    bool isRead() const { return read; }
    int size() const { return static_cast<int>(rows.size()); }
    auto begin() const { return rows.begin(); }
    auto end() const { return rows.end(); }

private:
    struct Document;
    std::unique_ptr<Document> document;
    std::vector<TableRow> rows;
    bool read = false;
};

// A table file. One that is missing has no rows and is reported, too.
class TableFile : public TableText {
public:
    // Own files lie in the writable folder; it is no fault when one is missing.
    enum Place { Resource, Writable };
    explicit TableFile(const char* name, Rows kind = Objects, Place place = Resource);
};

// Fills a map with one record a row; a later row replaces an earlier one of its key.
// False when the file could not be read: loaders of several files stop there.
template <class Key, class Record, class Member>
bool loadTable(const char* file, TableMap<Key, Record*>& table, Member Record::*key,
               const Fields<std::type_identity_t<Record>>& fields) {
    const TableFile rows(file);
    for (const TableRow& row : rows) {
        Record* record = row.record(fields);
        delete table[record->*key];
        table.slot(record->*key) = record;
    }
    return rows.isRead();
}

// The same with the row's position in the file, from 0, as the key.
template <class Record>
bool loadTable(const char* file, RecordMap<Record>& table, const Fields<std::type_identity_t<Record>>& fields) {
    const TableFile rows(file);
    for (const TableRow& row : rows) table.slot(row.position) = row.record(fields);
    return rows.isRead();
}

// For the few files that stay as they are, such as menus.
bool readWholeTable(const char* file, Json::Value& document);

// Two columns of numbers: key and value.
bool loadPairs(const char* file, IntMap& table, const char* key, const char* value);
