#pragma once

class GoodsItem;
class HistoryGoods;

// The scrolling middle of an item's dialog: who wears the item, what it gives, who may
// use it, and its description. Each section follows below the one before.
class GoodsSheet : public Node {
public:
    static GoodsSheet* create(const Size& view) { return createRef<GoodsSheet>(view); }
    using Node::init;
    bool init(const Size& view);

    // goods: null when only the kind of item is known. wearerId: from 1, 0 for none.
    void show(const GoodsItem& item, const HistoryGoods* goods, int wearerId);
    void showAbilities(const HistoryGoods* goods);

private:
    // The sections hang from y = 0. Each takes the height of its top and answers that of the next.
    float addWearer(int wearerId, float top);
    float addAbilities(float top);
    float addEffect(int seidId, float top);
    float addParagraph(const char* heading, const char* name, const std::string& text, const Color3B& color, float top);

    ScrollView* scrollView = nullptr;
    Node* sections = nullptr;
    std::vector<Label*> values;
};
