// The events that screens and systems send each other through the architecture.
#pragma once

class IKroEvent {
public:
    virtual ~IKroEvent() = default;
};

template <class T>
class IValueEvent : public IKroEvent {
public:
    virtual T getValue() const = 0;
};

class EventA : public IValueEvent<int> {
public:
    explicit EventA(int value) : value(value) {}
    int getValue() const override { return value; }

private:
    int value;
};

class EventB : public IValueEvent<bool> {
public:
    explicit EventB(bool value) : value(value) {}
    bool getValue() const override { return value; }

private:
    bool value;
};
