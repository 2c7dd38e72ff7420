#pragma once

// The three check boxes with which the player pays to leave kinds of treasure out of a
// random result. Two can be ticked; a third takes the place of the earliest.
class ExclusionBar : public Node {
public:
    enum Filter { kWeapons = 1, kArmour, kAssists };

    static ExclusionBar* create() { return createRef<ExclusionBar>(); }
    bool init() override;

    // Unticks all, and shows what each costs.
    void reset(int goldPrice);
    void clickFilterMenu(Filter filter);
    bool isTicked(Filter filter) const;
    int tickedCount() const { return static_cast<int>(ticked.size()); }

private:
    struct Box {
        Node* tick;
        Label* price;
    };
    void addBox(Filter filter, const char* kindKey);
    void showTicks();

    std::map<Filter, Box> boxes;
    std::vector<Filter> ticked; // the earlier first
};
