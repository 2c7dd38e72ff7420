// The maps that design tables are kept in: filled once, mostly in the order of their
// keys, and read ever after. A sorted list of entries serves that better than a tree:
// the thousands of short lists in the tables' cells take one block of memory each.
//
// They read like std::map, with one difference: the subscript only looks. An absent
// key answers the neutral value (null, 0, an empty text or map) and leaves no entry
// behind. slot() is for those who fill a table: it opens the entry when it is missing.
#pragma once

template <class Key, class Value>
class TableMap {
public:
    using value_type = std::pair<Key, Value>;
    using Entries = std::vector<value_type>;
    using iterator = typename Entries::iterator;
    using const_iterator = typename Entries::const_iterator;

    TableMap() = default;
    TableMap(std::initializer_list<value_type> entries) {
        for (const value_type& entry : entries) slot(entry.first) = entry.second;
    }
    template <class Plain>
    TableMap(const std::map<Key, Plain>& other) : entries(other.begin(), other.end()) {}

    // Whoever wants to change a list takes a plain copy.
    template <class Plain>
    requires std::is_convertible_v<const Value&, Plain>
    operator std::map<Key, Plain>() const { return std::map<Key, Plain>(entries.begin(), entries.end()); }

    const Value& operator[](const Key& key) const {
        static const Value kNone{};
        const auto found = find(key);
        return found == end() ? kNone : found->second;
    }
    Value& slot(const Key& key) {
        if (entries.empty() || entries.back().first < key) return entries.emplace_back(key, Value()).second;
        const auto place = lower_bound(key);
        if (!(key < place->first)) return place->second;
        return entries.emplace(place, key, Value())->second;
    }

    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    size_t count(const Key& key) const { return find(key) != end(); }
    void clear() { entries.clear(); }
    void reserve(size_t size) { entries.reserve(size); }
    void erase(const Key& key) {
        const auto place = find(key);
        if (place != end()) entries.erase(place);
    }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    auto rbegin() const { return entries.rbegin(); }
    auto rend() const { return entries.rend(); }

    const_iterator lower_bound(const Key& key) const {
        return std::lower_bound(entries.begin(), entries.end(), key, isBefore);
    }
    iterator lower_bound(const Key& key) { return std::lower_bound(entries.begin(), entries.end(), key, isBefore); }
    const_iterator upper_bound(const Key& key) const {
        const const_iterator place = lower_bound(key);
        return place == end() || key < place->first ? place : place + 1;
    }
    const_iterator find(const Key& key) const {
        const const_iterator place = lower_bound(key);
        return place == end() || key < place->first ? end() : place;
    }

    bool operator==(const TableMap& other) const { return entries == other.entries; }

private:
    static bool isBefore(const value_type& entry, const Key& key) { return entry.first < key; }

    Entries entries;
};

using IntMap = TableMap<int, int>;
using GroupMap = TableMap<int, IntMap>;
using TextMap = TableMap<int, std::string>;

struct AnyRecord {
    void* address = nullptr;
};

// Number to record. The records belong to their table for the life of the process.
// All types of record share one store below: there are a hundred of them, nearly every
// source of the game sees them, and so each costs no compile time.
template <class Record>
class TableMap<int, Record*> {
public:
    struct Entry {
        int first = 0;
        Record* second = nullptr;
    };
    template <class Place>
    class Iterator {
    public:
        explicit Iterator(Place place) : place(place) {}
        Entry& operator*() const { return entry = {place->first, static_cast<Record*>(place->second.address)}; }
        Entry* operator->() const { return &**this; }
        Iterator& operator++() { return ++place, *this; }
        Iterator& operator--() { return --place, *this; }
        Iterator operator++(int) { return Iterator(place++); }
        bool operator==(const Iterator& other) const { return place == other.place; }

    private:
        Place place;
        mutable Entry entry;
    };

    template <class Place>
    static Iterator<Place> at(Place place) {
        return Iterator<Place>(place);
    }

    // An entry that can be set: table.slot(id) = record.
    struct Slot {
        void*& place;
        Record* operator=(Record* record) const { return place = record, record; }
        operator Record*() const { return static_cast<Record*>(place); }
    };

    Record* operator[](int key) const { return static_cast<Record*>(store[key].address); }
    Slot slot(int key) { return {store.slot(key).address}; }

    int size() const { return static_cast<int>(store.size()); }
    bool empty() const { return store.empty(); }
    int count(int key) const { return static_cast<int>(store.count(key)); }
    void clear() { store.clear(); }
    void erase(int key) { store.erase(key); }

    auto begin() const { return at(store.begin()); }
    auto end() const { return at(store.end()); }
    auto rbegin() const { return at(store.rbegin()); }
    auto rend() const { return at(store.rend()); }
    auto find(int key) const { return at(store.find(key)); }
    auto lower_bound(int key) const { return at(store.lower_bound(key)); }
    auto upper_bound(int key) const { return at(store.upper_bound(key)); }

    operator std::map<int, Record*>() const {
        std::map<int, Record*> plain;
        for (const Entry& entry : *this) plain.emplace_hint(plain.end(), entry.first, entry.second);
        return plain;
    }

private:
    TableMap<int, AnyRecord> store;
};

template <class Record>
using RecordMap = TableMap<int, Record*>;
