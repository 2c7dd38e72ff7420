#pragma once

#include "core/VxGridView.h"

// A grid of records: the callback shows a record in an item. The view keeps the records.
template <class T>
class VxScrollView : public VxGridView {
public:
    using Records = std::map<int, T>; // by position, from 0
    using Fill = std::function<void(Widget* item, T& record)>;

    static VxScrollView* create(const VxListViewStyle& style, const Records& records, Fill fill) {
        auto* view = new VxScrollView(style, records, std::move(fill));
        if (view->init()) {
            view->autorelease();
            return view;
        }
        view->release();
        return nullptr;
    }

protected:
    void fill(Widget* item, int index) override { callback(item, records[index]); }

private:
    VxScrollView(const VxListViewStyle& style, const Records& records, Fill fill)
        : VxGridView(style, static_cast<int>(records.size())), records(records), callback(std::move(fill)) {}

    Records records;
    Fill callback;
};
