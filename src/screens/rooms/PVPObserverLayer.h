/*
 * Lists the names of those watching a room, one row for each entry of names, so the row count
 * follows that vector and nothing else.
 */
#pragma once

#include "ui/kit/ListLayer.h"

// Who watches the room, as the relay has told it.
class PVPObserverLayer : public ListLayer {
public:
    static PVPObserverLayer* create(const Json::Value& answer) { return createRef<PVPObserverLayer>(answer); }
    const char* className() const override { return "PVPObserverLayer"; }
    using ListLayer::init;
    bool init(const Json::Value& answer);

protected:
    int itemCount() const override { return static_cast<int>(names.size()); }
    ListCell* makeCell() override;

private:
    std::vector<std::string> names;
};
