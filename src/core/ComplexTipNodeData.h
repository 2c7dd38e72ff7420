#pragma once

enum class NodeType { GOLD, TEXT, ITEM, NONE };

// A row of the composite tip.
struct ComplexTipNodeData {
    NodeType type = NodeType::NONE;
    std::string text;
    int fontSize = 20;
    int goodsId = 0;
    int amount = 0; // shown beside gold and items
};
