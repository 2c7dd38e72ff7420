#pragma once

// What a button does while it is pressed.
enum class ButtonClickEffect { SCALE, GREY, NONE };

// The first node of that name: the root itself, then each child with all below it.
Node* findChildNode(const std::string& name, Node* root);

// Loads a layout, finds the nodes in it and makes them buttons. Mixed into whatever is
// built from a layout file.
class VxNodeHelper {
public:
    virtual ~VxNodeHelper() = default;

    // Loads the layout, adds it and plays its timeline. csbRoot stays null when the file
    // cannot be read.
    void initCsbNodeAndAction(const std::string& layoutFile);

    // Searches this node and all below it. False, and null in `out`, when there is no
    // node of that name and kind.
    template <class T>
    bool assignUINode(T*& out, const std::string& name) {
        out = dynamic_cast<T*>(findChildNode(name, helpedNode()));
        return out != nullptr;
    }

    // Every click sounds, then calls back. A null widget is left alone.
    void addBtnEvent(Widget* widget, ButtonClickEffect effect, std::function<void()> callback);
    void addBtnEvent(Widget* widget, std::function<void()> callback) {
        addBtnEvent(widget, ButtonClickEffect::SCALE, std::move(callback));
    }
    // Off greys the widget and all in it; on brings back the colours of the widget alone.
    void setBtnTouchStatus(Widget* widget, bool enabled);

protected:
    virtual Node* helpedNode() = 0;
    // Where the layout stands in its owner.
    virtual void placeLayout(Node* root);

    Node* csbRoot = nullptr;
    RefPtr<Timeline> csbTimeline;
};
