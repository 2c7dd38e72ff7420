// The two panels of the bonus overview.
#pragma once

class GoodsElemSprite;
class HistoryActor;

// Shows the pieces of a set, and below them the level that they reach beside the next one.
class SetBonusNode : public Node {
public:
    void updateShow(int generalId);

protected:
    struct Cell {
        Node* bg = nullptr;
        GoodsElemSprite* icon = nullptr;
    };
    struct Texts {
        const char* next; // what the next level needs
        const char* full;
    };

    bool initElemShow(const char* layoutFile, Texts keys);

    virtual GoodsElemSprite* makeIcon() const = 0;
    virtual void showCell(const Cell& cell, int index, const HistoryActor& general) const = 0;
    virtual int levelOf(HistoryActor& general) const = 0;
    // The summed level that it takes; none beyond the last.
    virtual std::optional<int> needOf(int level) const = 0;
    // All 0 for level 0.
    virtual void showValues(Node* state, int level) const = 0;

private:
    void showState(Node* state, int level) const;

    Texts texts{};
    std::vector<Cell> cells;
    Node* infoPanel = nullptr;
    Node* curState = nullptr;
    Node* laterState = nullptr;
    Node* arrow = nullptr;
    float curStateX = 0; // beside the later one
};

// HP for the strengthening of his three treasures.
class StrengthenAddHpNode : public SetBonusNode {
public:
    static StrengthenAddHpNode* create() { return createRef<StrengthenAddHpNode>(); }
    bool init() override;

private:
    GoodsElemSprite* makeIcon() const override;
    void showCell(const Cell& cell, int index, const HistoryActor& general) const override;
    int levelOf(HistoryActor& general) const override;
    std::optional<int> needOf(int level) const override;
    void showValues(Node* state, int level) const override;
};

// Attack, intelligence and defence for the levels of his five jewels.
class JewelryAddAttrNode : public SetBonusNode {
public:
    static JewelryAddAttrNode* create() { return createRef<JewelryAddAttrNode>(); }
    bool init() override;

private:
    GoodsElemSprite* makeIcon() const override;
    void showCell(const Cell& cell, int index, const HistoryActor& general) const override;
    int levelOf(HistoryActor& general) const override;
    std::optional<int> needOf(int level) const override;
    void showValues(Node* state, int level) const override;
};
