// The parts of a layout: its named nodes, and the hidden cells that lists copy.
#pragma once

#include "core/VxNodeHelper.h"

// A node that the template is known to have.
template <class T = Node>
T* cellPart(Node* cell, const char* name) {
    return static_cast<T*>(findChildNode(name, cell));
}

// A visible copy of the hidden template, as the list's last item.
inline Widget* appendCopy(ListView* list, const Widget* model) {
    Widget* copy = model->clone();
    copy->setVisible(true);
    list->pushBackCustomItem(copy);
    return copy;
}

// Fills a list with copies of a row that the layout has as their model, in the list itself or beside it:
//     ModelRows(list, row).fill(goods.size(), [&](Widget* copy, int index) { … });
class ModelRows {
public:
    ModelRows(ListView* list, Widget* model) : list(list), model(model) {
        list->setScrollBarEnabled(false);
        list->removeAllItems();
        model->setVisible(false);
    }

    void fill(size_t count, const std::function<void(Widget* row, int index)>& show) const {
        list->removeAllItems();
        for (int index = 0; index < static_cast<int>(count); ++index) {
            Widget* row = appendCopy(list, model.get());
            row->setName(Fmt("row%d", index));
            show(row, index);
        }
    }

private:
    ListView* list;
    RefPtr<Widget> model;
};

inline void addTextShadow(Text* text, const Color4B& colour = Color4B::BLACK) { text->enableShadow(colour, {1, -1}); }

// A picture as a button: it shrinks under the finger and makes no sound.
inline void listenSilently(Widget* button, std::function<void()> onClick) {
    button->setTouchEnabled(true);
    button->addTouchEventListener([button](Ref*, TouchEventType type) {
        if (type != TouchEventType::MOVED) button->setScale(type == TouchEventType::BEGAN ? 0.9f : 1);
    });
    button->addClickEventListener([onClick = std::move(onClick)](Ref*) { onClick(); });
}

// Off, it is grey with all on it, and takes no touch.
inline void setUsable(Widget* button, bool usable) {
    button->setTouchEnabled(usable);
    button->setCascadeColorEnabled(true);
    button->setColor(usable ? Color3B::WHITE : Color3B::GRAY);
}
