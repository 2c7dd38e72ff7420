#pragma once

#include "core/VxNodeHelper.h"

// A list of a layout whose rows and tiles are copies of hidden models.
struct TileRows {
    static constexpr int kTilesInRow = 3;

    // In place of what the list held; `show` fills the tile of each item.
    void fill(int count, const std::function<void(Node* tile, int index)>& show) const {
        list->removeAllItems();
        Widget* row = nullptr;
        for (int index = 0; index < count; ++index) {
            const int column = index % kTilesInRow;
            if (column == 0) {
                row = shownCopy(rowModel);
                row->setTag(index / kTilesInRow);
                list->pushBackCustomItem(row);
            }
            Widget* tile = shownCopy(tileModel);
            tile->setName(Fmt("tile%d", index));
            tile->setPosition({step * static_cast<float>(column), 0});
            row->addChild(tile);
            show(tile, index);
        }
    }

    ListView* list = nullptr;
    Widget* rowModel = nullptr;
    Widget* tileModel = nullptr;
    float step = 0; // from one tile to the next

private:
    static Widget* shownCopy(const Widget* model) {
        Widget* copy = model->clone();
        copy->setVisible(true);
        return copy;
    }
};

// The part of that name, however deep it lies.
template <class Kind>
Kind* partOf(Node* root, const std::string& name) {
    return dynamic_cast<Kind*>(findChildNode(name, root));
}
