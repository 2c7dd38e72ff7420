#pragma once

// A value and what depends on it. Setting it tells nobody: the owner says when the
// change is to show.
template <class T>
class DataDrivenValue {
public:
    explicit DataDrivenValue(T value = {}) : value(std::move(value)) {}
    virtual ~DataDrivenValue() = default;

    virtual operator T() { return getValue(); }
    virtual void onValueChanged() {
        if (onValueChangedFunc) onValueChangedFunc();
    }
    virtual void setValue(T changed) { value = std::move(changed); }
    virtual T getValue() { return value; }

    std::function<void()> onValueChangedFunc = [] {};

private:
    T value;
};
