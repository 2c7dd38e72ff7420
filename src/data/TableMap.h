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

// Records belong to their table for the life of the process.
template <class Record>
using RecordMap = TableMap<int, Record*>;
