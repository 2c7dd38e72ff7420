// Tables that count their rows from 0.
#pragma once

#include <vector>

// A list that may be asked for any place: outside of it stands the neutral value
// (null, 0, an empty record). slot() is for those who fill a table; it makes the
// list as long as it has to be.
template <class Value>
class TableArray {
public:
    TableArray() = default;
    explicit TableArray(int length) : values(length) {}

    const Value& operator[](int place) const {
        static const Value kNone{};
        return place >= 0 && place < size() ? values[place] : kNone;
    }
    Value& slot(int place) {
        if (place >= size()) values.resize(place + 1);
        return values[place];
    }

    int size() const { return static_cast<int>(values.size()); }
    bool empty() const { return values.empty(); }
    auto begin() const { return values.begin(); }
    auto end() const { return values.end(); }

private:
    std::vector<Value> values;
};
