#pragma once

#include "ui/kit/Labels.h"

// A text behind a window, three lines at a time. Its origin is the window's lower left corner.
class PagedText : public Node {
public:
    static PagedText* create(const Size& window, int lineHeight, const TextLook& look = {}) {
        return createRef<PagedText>(window, lineHeight, look);
    }
    bool init(const Size& window, int lineHeight, TextLook look);

    // From its first page.
    void setText(const std::string& text);
    int pageCount() const;
    // From 0.
    void showPage(int number);
    // False on the last page.
    bool turnPage();

private:
    Label* label = nullptr;
    float top = 0;
    float pageHeight = 0;
    int page = 0;
};
