#pragma once

class HistoryActor;
struct SeidType;

// A look into the parameters of one effect; nothing is copied, so it must not outlive a
// change of its holder's effects. A missing place reads 0. The first read notes the
// effect as consulted, which is how the battle knows what to show as triggered.
class Params {
public:
    using List = std::map<int, int>;
    class Group;
    class Groups;

    Params() = default;
    // False and empty when he lacks the effect.
    Params(HistoryActor& holder, int type);
    // A list in the layout of the type that is no general's own, such as what his neighbours supply.
    Params(const List& list, int type) : list(&list), type(type) {}
    Params(List&& list, int type) = delete;

    explicit operator bool() const { return list != nullptr; }
    int effect() const { return type; }

    int operator[](int place) const;
    int size() const;
    // Whether the value stands at the place `from` or behind it.
    bool lists(int value, int from = 0) const;
    void noteConsulted() const;

    // Several effects of one type are merged into one list, a group for each. A type
    // without a record has no groups, one without a width has only the first.
    Groups groups() const;
    int width() const;
    // The sum of this place over all groups.
    int sumAt(int place) const;
    // For groups of (selector, amount): the sum of the amounts whose selector selects the value.
    int sumFor(int value) const;
    // Whether the selector is the type's class, which stands for every value.
    bool isWildcard(int selector) const;

private:
    const SeidType* record() const;

    const List* list = nullptr;
    int type = 0;
    mutable HistoryActor* unconsulted = nullptr;
};

class Params::Group {
public:
    Group(const Params& all, int start) : all(all), start(start) {}

    int operator[](int place) const { return all[start + place]; }
    // Whether the selector at the place is this value or the wildcard.
    bool selects(int value, int place = 0) const { return (*this)[place] == value || selectsAll(place); }
    bool selectsAll(int place = 0) const { return all.isWildcard((*this)[place]); }
    // The same for a group that is an amount followed by selectors.
    bool listSelects(int value) const;

private:
    Params all;
    int start;
};

class Params::Groups {
public:
    struct Iterator {
        Group operator*() const { return {groups->all, start}; }
        void operator++() { start += groups->step; }
        bool operator!=(int end) const { return start < end; }

        const Groups* groups;
        int start;
    };

    Groups(const Params& all, int length, int step) : all(all), length(length), step(step) {}

    Iterator begin() const { return {this, 0}; }
    int end() const { return length; }

private:
    Params all;
    int length;
    int step;
};
