#pragma once

// An ordered list of pointers that may own its items: then it deletes whatever is
// removed from it, and the rest when it dies. Positions are not checked.
template <class T>
class DList {
public:
    explicit DList(bool ownsItems) : ownsItems(ownsItems), items(new T*[capacity]()) {}
    ~DList() {
        removeAllElements();
        delete[] items;
    }
    DList(const DList&) = delete;
    DList& operator=(const DList&) = delete;

    int size() const { return count; }
    T* elementAt(int index) const { return items[index]; }

    void addElement(T* item) { insertElementAt(item, count); }

    // Returns the new size.
    int insertElementAt(T* item, int index) {
        realloc(count + 1);
        std::copy_backward(items + index, items + count, items + count + 1);
        items[index] = item;
        return ++count;
    }

    int indexOf(const T* item) const {
        T** end = items + count;
        T** found = std::find(items, end, item);
        return found == end ? -1 : static_cast<int>(found - items);
    }

    void removeElement(const T* item) {
        const int index = indexOf(item);
        if (index >= 0) removeElementAt(index);
    }

    // The removed item, or null when the list owned and deleted it.
    T* removeElementAt(int index) {
        T* item = items[index];
        std::copy(items + index + 1, items + count, items + index);
        items[--count] = nullptr;
        if (!ownsItems) return item;
        delete item;
        return nullptr;
    }

    void removeAllElements() {
        while (ownsItems && count > 0) removeElementAt(count - 1);
        count = 0;
    }

    // Makes room for that many items.
    void realloc(int needed) {
        if (capacity >= needed) return;
        const int grown = needed < 2 * capacity ? 2 * capacity + 1 : needed;
        T** wider = new T*[grown]();
        std::copy(items, items + capacity, wider);
        delete[] items;
        items = wider;
        capacity = grown;
    }

    int capacity = 10;
    bool ownsItems;
    int count = 0;
    T** items;
};
