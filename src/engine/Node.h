// What everything on the screen is.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/Ref.h"
#include "engine/Scheduler.h"
#include "engine/Types.h"

namespace engine {

class Action;
class Renderer;
class Scene;
class Shader;

enum class Shading { NORMAL, GREY, CUSTOM };

// A place in the tree: children are drawn with it, in its own space, whose origin
// is its lower left corner. Timers, actions and listeners of a node run while it is
// in the running scene, hidden or not. Removing a node ends the timers and actions
// of its whole subtree; its touch listeners sleep and wake when it is added again.
class Node : public Ref {
public:
    static Node* create();
    Node();
    ~Node() override;
    virtual bool init();

    // --- tree -------------------------------------------------------------
    void addChild(Node* child);
    void addChild(Node* child, int localZOrder);
    void addChild(Node* child, int localZOrder, int tag);
    void addChild(Node* child, int localZOrder, const std::string& name);
    void removeFromParent();
    void removeChild(Node* child);
    void removeChildByTag(int tag);
    void removeChildByName(const std::string& name);
    void removeAllChildren();
    // In drawing order. Of a scrolling widget: its items.
    const std::vector<Node*>& getChildren() const;
    int getChildrenCount() const { return static_cast<int>(getChildren().size()); }
    Node* getChildByTag(int tag) const;
    Node* getChildByName(const std::string& name) const;
    template <class T>
    T* getChildByName(const std::string& name) const {
        return dynamic_cast<T*>(getChildByName(name));
    }
    template <class T>
    T* getChildByTag(int tag) const {
        return dynamic_cast<T*>(getChildByTag(tag));
    }
    // The node that holds this one; an item's is its scrolling widget's inner container.
    Node* getParent() const { return parent; }
    Scene* getScene() const;
    bool isRunning() const { return running; }
    void reorderChild(Node* child, int localZOrder);
    void setLocalZOrder(int z);
    int getLocalZOrder() const { return localZOrder; }
    void setTag(int value) { tag = value; }
    int getTag() const { return tag; }
    void setName(const std::string& value) { name = value; }
    const std::string& getName() const { return name; }
    void setUserData(void* data) { userData = data; }
    void* getUserData() const { return userData; }
    // Retained.
    void setUserObject(Ref* object) { userObject = object; }
    Ref* getUserObject() const { return userObject; }

    virtual void onEnter();
    virtual void onExit();

    // --- place ------------------------------------------------------------
    virtual void setPosition(const Vec2& value);
    void setPosition(float x, float y) { setPosition(Vec2(x, y)); }
    void setPositionX(float x) { setPosition(Vec2(x, position.y)); }
    void setPositionY(float y) { setPosition(Vec2(position.x, y)); }
    const Vec2& getPosition() const { return position; }
    float getPositionX() const { return position.x; }
    float getPositionY() const { return position.y; }
    // A fraction of the parent's size, followed when that changes.
    void setNormalizedPosition(const Vec2& value);
    bool isPositionNormalized() const { return normalizedUsed; }
    const Vec2& getNormalizedPosition() const { return normalized; }
    virtual void setAnchorPoint(const Vec2& value);
    void setAnchorPoint(float x, float y) { setAnchorPoint(Vec2(x, y)); }
    const Vec2& getAnchorPoint() const { return anchor; }
    // True for layers: placed by the lower left corner whatever the anchor, which
    // then only says around which point the node turns and grows.
    void setIgnoreAnchorPointForPosition(bool on);
    bool isIgnoreAnchorPointForPosition() const { return ignoreAnchor; }
    virtual void setContentSize(const Size& value);
    void setContentSize(float width, float height) { setContentSize(Size(width, height)); }
    // Unscaled.
    const Size& getContentSize() const { return contentSize; }
    // Content size times scale, in the parent's space.
    Rect getBoundingBox() const;
    virtual void setScale(float value);
    void setScale(float x, float y);
    void setScaleX(float value);
    void setScaleY(float value);
    float getScale() const { return scaleX; }
    float getScaleX() const { return scaleX; }
    float getScaleY() const { return scaleY; }
    // Degrees, clockwise.
    void setRotation(float degrees);
    float getRotation() const { return rotation; }
    // 180 degrees mirror the node.
    void setSkewX(float degrees);
    void setSkewY(float degrees);
    float getSkewX() const { return skewX; }
    float getSkewY() const { return skewY; }
    const Transform& getNodeToParentTransform() const;
    Transform getNodeToWorldTransform() const;
    Vec2 convertToNodeSpace(const Vec2& world) const;
    Vec2 convertToWorldSpace(const Vec2& own) const;
    Vec2 convertToNodeSpaceAR(const Vec2& world) const;
    Vec2 convertToWorldSpaceAR(const Vec2& own) const;
    Vec2 convertTouchToNodeSpace(const Touch* touch) const { return convertToNodeSpace(touch->getLocation()); }

    // --- look -------------------------------------------------------------
    virtual void setVisible(bool value);
    bool isVisible() const { return visible; }
    // Shown together with all its ancestors.
    bool isVisibleInTree() const;
    virtual void setOpacity(uint8_t value);
    uint8_t getOpacity() const { return opacity; }
    virtual void setColor(const Color3B& value);
    const Color3B& getColor() const { return color; }
    // Off unless switched on: pictures at opacity 0 serve as invisible containers.
    void setCascadeOpacityEnabled(bool on) { cascadeOpacity = childHost()->cascadeOpacity = on; }
    bool isCascadeOpacityEnabled() const { return cascadeOpacity; }
    void setCascadeColorEnabled(bool on) { cascadeColor = childHost()->cascadeColor = on; }
    bool isCascadeColorEnabled() const { return cascadeColor; }
    // Own value times those of the ancestors that cascade. An own part takes its
    // node's value always.
    uint8_t getDisplayedOpacity() const;
    Color3B getDisplayedColor() const;
    // The node alone, never its children; stays until it is taken off.
    virtual void setShading(Shading value);
    Shading getShading() const { return shading; }
    // A shader of the node's own (null: back to normal).
    virtual void setShader(Shader* value);
    Shader* getShader() const;

    // --- time -------------------------------------------------------------
    virtual void update(float delta);
    void scheduleUpdate();
    void unscheduleUpdate();
    void schedule(const std::string& key, std::function<void(float)> callback, float interval = 0,
                  unsigned repeat = kRepeatForever, float delay = 0);
    void scheduleOnce(const std::string& key, std::function<void(float)> callback, float delay);
    template <class T>
    void schedule(void (T::*member)(float), float interval = 0, unsigned repeat = kRepeatForever, float delay = 0) {
        T* self = static_cast<T*>(this);
        schedule(
            timerKey(member), [self, member](float dt) { (self->*member)(dt); }, interval, repeat, delay);
    }
    template <class T>
    void scheduleOnce(void (T::*member)(float), float delay) {
        schedule(member, delay, 0u);
    }
    void unschedule(const std::string& key);
    template <class T>
    void unschedule(void (T::*member)(float)) {
        unschedule(timerKey(member));
    }
    bool isScheduled(const std::string& key) const;
    template <class T>
    bool isScheduled(void (T::*member)(float)) const {
        return isScheduled(timerKey(member));
    }
    void unscheduleAllCallbacks();

    Action* runAction(Action* action);
    void stopAllActions();
    void stopAction(Action* action);
    void stopActionByTag(int actionTag);
    Action* getActionByTag(int actionTag) const;
    int getNumberOfRunningActions() const;
    // Timers and actions of this node alone.
    void pause();
    void resume();

    // --- drawing ----------------------------------------------------------
    // Draws the subtree: negative children, the node itself, the others.
    virtual void visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags);
    virtual void draw(Renderer* renderer, const Transform& transform, uint32_t flags);

    // False when a touch that begins at this world point may reach nothing inside
    // the node: scrolling views answer so outside their window.
    virtual bool opensTouchesAt(const Vec2& world) const;

protected:
    // The node that takes the children that the game adds; scrolling widgets
    // answer their inner container.
    virtual Node* childHost() { return this; }
    // For the engine's own parts (a button's pictures and title, a list's inner
    // container), which are no children to the game: not in getChildren, not found by
    // name or tag, not removed by removeAllChildren. Drawn in one order with the others.
    void addOwnChild(Node* child, int localZOrder);
    // Takes a child out without ending its timers and actions (recycled cells).
    void detachChild(Node* child);
    // Called when the node's size, or the transform of the node, has changed.
    void markTransformDirty() { transformDirty = true; }
    // Called after a child was added or removed, or changed its place in the order.
    virtual void onChildrenChanged() {}
    void sortChildren() const;

private:
    friend class Director;
    friend class EventDispatcher;
    class DrawList;
    friend class TableView;
    void attach(Node* child, int localZOrder, bool own);
    void remove(Node* child);
    void erase(Node* child);
    // Ends the timers and actions of the subtree.
    void cleanup();
    void followParentSize();
    bool drawnBefore(const Node* other) const;
    // Numbers the subtree in drawing order, for the order of touches.
    void numberInDrawingOrder(unsigned& next);

    Node* parent = nullptr;
    mutable std::vector<Node*> children; // retained
    std::vector<Node*> ownChildren;      // the engine's parts, retained and sorted
    mutable bool childrenDirty = false;
    bool leaving = false;
    bool hasListeners = false;
    unsigned drawingNumber = 0;
    int localZOrder = 0;
    unsigned long arrival = 0;
    int tag = -1;
    std::string name;
    void* userData = nullptr;
    RefPtr<Ref> userObject;

    Vec2 position;
    Vec2 normalized;
    bool normalizedUsed = false;
    Vec2 anchor;
    bool ignoreAnchor = false;
    Size contentSize;
    float scaleX = 1, scaleY = 1;
    float rotation = 0, skewX = 0, skewY = 0;
    mutable Transform transform;
    mutable bool transformDirty = true;

    bool running = false;
    bool visible = true;
    bool cascadeOpacity = false;
    bool cascadeColor = false;
    bool ownPart = false; // added by addOwnChild
    uint8_t opacity = 255;
    Color3B color = Color3B::WHITE;
    Shading shading = Shading::NORMAL;
    RefPtr<Ref> shader;
};

} // namespace engine
