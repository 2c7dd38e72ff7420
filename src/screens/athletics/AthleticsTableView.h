#pragma once

#include "ui/kit/ListLayer.h"

// The player's fights on the athletics ladder, as its records screen lists them. A row leads
// to the fight's details.
class AthleticsTableView : public ListLayer {
public:
    // Plain rows show the fight as its attacker saw it, and the time to the second.
    enum class Style { full, plain };

    static AthleticsTableView* create(Json::Value list, Style style = Style::full) {
        return createRef<AthleticsTableView>(std::move(list), style);
    }
    AthleticsTableView() : ListLayer(false) {}
    const char* className() const override { return "AthleticsTableView"; }
    using ListLayer::init;
    bool init(Json::Value list, Style wanted);

    // Of a reply, which has the fights under "list".
    void updateTableView(const Json::Value& reply);
    const Json::Value& getFight(int index) const { return fights[index]; }
    Style getStyle() const { return style; }

private:
    int itemCount() const override { return fights.isArray() ? static_cast<int>(fights.size()) : 0; }
    ListCell* makeCell() override;

    Json::Value fights;
    Style style = Style::full;
};

// From a minute to a day ago, however new or old it is.
std::string fightAgeText(int seconds);
