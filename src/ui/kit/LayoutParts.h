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

inline void addTextShadow(Text* text, const Color4B& colour = Color4B::BLACK) { text->enableShadow(colour, {1, -1}); }
