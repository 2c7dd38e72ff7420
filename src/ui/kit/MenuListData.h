#pragma once

// How a drop-down list looks and where it opens. The list's button copies what it needs,
// so a screen sets one up on the stack: the rows, then what differs from the usual.
class MenuListData {
public:
    // 0: the list opens at its own position; 1 and more: one button's height above it.
    virtual int getUpOrDown() { return upOrDown; }
    virtual void setUpOrDown(int direction) { upOrDown = direction; }
    virtual std::string getMenuSpPath() { return menuSpPath; }
    virtual void setMenuSpPath(std::string picture) { menuSpPath = std::move(picture); }
    virtual std::string getBgSpPath() { return bgSpPath; }
    virtual void setBgSpPath(std::string picture) { bgSpPath = std::move(picture); }
    virtual Color3B getLabColor() { return labColor; }
    virtual void setLabColor(Color3B color) { labColor = color; }
    virtual int getIndex() { return index; }
    virtual void setIndex(int row) { index = row; }
    virtual Vec2 getDialogVec() { return dialogVec; }
    virtual void setDialogVec(Vec2 position) { dialogVec = position; }
    virtual int getTag() { return tag; }
    virtual void setTag(int code) { tag = code; }
    virtual int getIsTS() { return isTS; }
    virtual void setIsTS(int value) { isTS = value; }

    std::map<int, std::string> items; // the rows' texts

private:
    int upOrDown = 0;
    std::string menuSpPath = "img_ui/treasure/btn2.png";  // of the button
    std::string bgSpPath = "img_ui/treasure/choose7.png"; // of the list
    Color3B labColor = Color3B::WHITE;                    // of the button's text
    int index = 0;                                        // the row shown at first
    Vec2 dialogVec;                                       // of the list, in the opener
    int tag = -1; // the opener hears updateRTDate(tag, row) when another row is chosen
    int isTS = 0;
};
