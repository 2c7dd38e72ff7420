#pragma once

#include "core/YxLayer.h"

class ExpItemElem;

// Asks how many of an experience item go into a level-up. The grid hears the answer and closes it.
class NumSelectLayer : public YxLayer {
public:
    // useful: so many fill the treasure up.
    static NumSelectLayer* create(const ExpItemElem* elem, int useful) {
        return createRef<NumSelectLayer>(elem, useful);
    }
    const char* className() const override { return "NumSelectLayer"; }
    using YxLayer::init;
    bool init(const ExpItemElem* elem, int useful);

    int getElemIndex() const { return elemIndex; }
    int getNum() const { return curNum; }

private:
    void setNum(int wanted);
    void showNum();
    void confirm();

    int elemIndex = 0;
    int curNum = 0;
    int numLimit = 0;
    Text* nowNumLabel = nullptr;
    Text* numTextLabel = nullptr;
    Slider* numSlider = nullptr;
};
