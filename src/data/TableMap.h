// The maps that design tables are kept in.
#pragma once

// A std::map whose subscript only looks: an absent key answers the neutral value
// (null, 0, an empty text or map) and leaves no entry behind. slot() is for those
// who fill a table: it opens the entry when it is missing.
template <class Key, class Value>
class TableMap : public std::map<Key, Value> {
public:
    using std::map<Key, Value>::map;
    TableMap() = default;
    TableMap(std::map<Key, Value> other) : std::map<Key, Value>(std::move(other)) {}

    // Nested tables pass as nested plain maps, too.
    template <class Plain>
        requires(!std::is_same_v<Plain, Value> && std::is_convertible_v<const Value&, Plain>)
    operator std::map<Key, Plain>() const {
        return std::map<Key, Plain>(this->begin(), this->end());
    }

    const Value& operator[](const Key& key) const {
        static const Value kNone{};
        const auto found = this->find(key);
        return found == this->end() ? kNone : found->second;
    }
    Value& slot(const Key& key) { return std::map<Key, Value>::operator[](key); }
};

using IntMap = TableMap<int, int>;
using GroupMap = TableMap<int, IntMap>;
using TextMap = TableMap<int, std::string>;

// What all maps of records share, so that each further type costs no compile time:
// there are a hundred, and nearly every source of the game sees them.
class RecordStore {
public:
    int size() const { return static_cast<int>(records.size()); }
    bool empty() const { return records.empty(); }
    int count(int key) const { return static_cast<int>(records.count(key)); }
    void erase(int key) { records.erase(key); }
    void clear() { records.clear(); }

protected:
    std::map<int, void*> records;
};

// Number to record; reads like a std::map. The records belong to their table for the
// life of the process.
template <class Record>
class TableMap<int, Record*> : public RecordStore {
public:
    struct Entry {
        int first = 0;
        Record* second = nullptr;
    };

    template <class Place>
    class Iterator {
    public:
        explicit Iterator(Place place) : place(place) {}
        Entry& operator*() const { return entry = {place->first, static_cast<Record*>(place->second)}; }
        Entry* operator->() const { return &**this; }
        Iterator& operator++() { return ++place, *this; }
        Iterator& operator--() { return --place, *this; }
        Iterator operator++(int) { return Iterator(place++); }
        bool operator==(const Iterator& other) const { return place == other.place; }

    private:
        Place place;
        mutable Entry entry;
    };

    // An entry that can be set: table.slot(id) = record.
    struct Slot {
        void*& place;
        Record* operator=(Record* record) const { return place = record, record; }
        operator Record*() const { return static_cast<Record*>(place); }
    };

    Record* operator[](int key) const {
        const auto found = records.find(key);
        return found == records.end() ? nullptr : static_cast<Record*>(found->second);
    }
    Slot slot(int key) { return {records[key]}; }

    auto begin() const { return Iterator(records.begin()); }
    auto end() const { return Iterator(records.end()); }
    auto rbegin() const { return Iterator(records.rbegin()); }
    auto rend() const { return Iterator(records.rend()); }
    auto find(int key) const { return Iterator(records.find(key)); }
    auto lower_bound(int key) const { return Iterator(records.lower_bound(key)); }
    auto upper_bound(int key) const { return Iterator(records.upper_bound(key)); }

    operator std::map<int, Record*>() const {
        std::map<int, Record*> plain;
        for (const Entry& entry : *this) plain.emplace_hint(plain.end(), entry.first, entry.second);
        return plain;
    }
};

template <class Record>
using RecordMap = TableMap<int, Record*>;
