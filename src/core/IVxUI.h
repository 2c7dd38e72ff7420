/*
 * Base for widgets made from a data record: create() stores a copy of the record, then init() sets
 * up the widget and calls onInit().
 */
#pragma once

#include "core/VxGameArchitecture.h"
#include "core/YxWidget.h"

// A widget that builds itself from its data record.
template <class Self, class Data>
class IVxUI : public YxWidget, public AbstractVxController {
public:
    static Self* create(const Data& data) {
        auto* widget = new Self(data);
        if (widget->init()) {
            widget->autorelease();
            return widget;
        }
        widget->release();
        return nullptr;
    }

    bool init() override {
        if (!YxWidget::init()) return false;
        // Not called from the constructor, where a virtual call wouldn't reach Self yet.
        onInit();
        return true;
    }

protected:
    explicit IVxUI(const Data& data) : data(data) {}
    virtual void onInit() {}

    const Data data;
};
