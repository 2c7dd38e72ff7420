/*
 * Keeps the tree of nodes and carries entering, leaving, placing, colouring and drawing through
 * it. A node has two lists: children, which the game adds by way of childHost(), and ownChildren,
 * which are parts of the node itself. Both are filled by attach, which retains the child, and
 * emptied by erase, which releases it. onEnter and onExit may change the tree at any point, so
 * walks go through a DrawList and the steps around such calls hold references and check the parent
 * again.
 */
#include "engine/Node.h"

#include <algorithm>
#include <cmath>

#include "engine/Action.h"
#include "engine/Director.h"
#include "engine/EventDispatcher.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Shader.h"

namespace engine {

namespace {

// Raised at each attachment and reordering; among children of equal z the higher number is drawn
// later and so lies on top.
unsigned long lastArrival = 0;

float radians(float degrees) { return degrees * static_cast<float>(M_PI) / 180; }

Scheduler* scheduler() { return Director::getInstance()->getScheduler(); }
ActionManager* actionManager() { return Director::getInstance()->getActionManager(); }

} // namespace

// The children as they stand now, in drawing order, retained while they are walked
// through. All lists share one stack of pointers, so that a frame allocates nothing.
class Node::DrawList {
public:
    // The list takes the range from the present end of the shared stack. Lists made during the
    // walk lie above it and must be gone before this one, which holds for local objects.
    explicit DrawList(const Node* node) : parent(node), begin(stack().size()) {
        node->sortChildren();
        std::vector<Node*>& all = stack();
        if (node->ownChildren.empty()) {
            all.insert(all.end(), node->children.begin(), node->children.end());
        } else {
            all.resize(begin + node->children.size() + node->ownChildren.size());
            // Both lists are sorted by now, so a merge gives the common drawing order without
            // sorting again.
            std::merge(node->children.begin(), node->children.end(), node->ownChildren.begin(), node->ownChildren.end(),
                       all.begin() + static_cast<long>(begin),
                       [](const Node* a, const Node* b) { return a->drawnBefore(b); });
        }
        end = all.size();
        // A child removed during the walk stays valid memory, so that at() can still look at its
        // parent.
        for (size_t i = begin; i < end; ++i) all[i]->retain();
    }
    ~DrawList() {
        // Goes by index and asks for the stack each time, as a release may run a destructor that
        // pushes another list and moves the storage.
        for (size_t i = begin; i < end; ++i) stack()[i]->release();
        stack().resize(begin);
    }
    DrawList(const DrawList&) = delete;
    DrawList& operator=(const DrawList&) = delete;

    size_t size() const { return end - begin; }
    // Null for a child that was taken out since.
    Node* at(size_t i) const {
        Node* child = stack()[begin + i];
        return child->parent == parent ? child : nullptr;
    }

private:
    // Never deleted, so nodes destroyed while the program exits still find it. It has no lock, so
    // trees must not be walked on two threads at once.
    static std::vector<Node*>& stack() {
        static auto* pointers = new std::vector<Node*>();
        return *pointers;
    }

    const Node* parent;
    size_t begin, end;
};

Node* Node::create() { return createRef<Node>(); }

Node::Node() = default;

Node::~Node() {
    // The scheduler and the action manager know the node by its address, so its entries have to go
    // before the memory does.
    scheduler()->unscheduleAll(this);
    actionManager()->forget(this);
    if (hasListeners) Director::getInstance()->getEventDispatcher()->removeListenersOf(this);
    // Off the tree before the first one goes: a child may take its siblings away with it.
    std::vector<Node*> orphans = std::exchange(children, {});
    orphans.insert(orphans.end(), ownChildren.begin(), ownChildren.end());
    ownChildren.clear();
    for (Node* child : orphans) child->parent = nullptr;
    // Children that others still hold live on without a parent. They get no onExit here, unlike
    // those that leave through remove.
    for (Node* child : orphans) child->release();
}

bool Node::init() { return true; }

// --- tree ---------------------------------------------------------------------

void Node::addChild(Node* child) { addChild(child, child ? child->localZOrder : 0); }

void Node::addChild(Node* child, int z) { childHost()->attach(child, z, false); }

void Node::addChild(Node* child, int z, int childTag) {
    // Set before the child is attached, so its onEnter can already read the tag.
    if (child) child->setTag(childTag);
    addChild(child, z);
}

void Node::addChild(Node* child, int z, const std::string& childName) {
    if (child) child->setName(childName);
    addChild(child, z);
}

// Goes past childHost(), and the child does not appear in getChildren.
void Node::addOwnChild(Node* child, int z) { attach(child, z, true); }

void Node::attach(Node* child, int z, bool own) {
    // One walk up the ancestors refuses both null and cycles. Null is caught in the first round;
    // adding a node to its own grandchild is caught two parents up.
    for (const Node* node = this; node; node = node->parent) {
        if (child && node != child) continue;
        log(child ? "A node was added to itself" : "Nothing was added to a node");
        return;
    }
    // What enters may close the screen that it enters.
    const RefPtr<Node> keepChild(child), keepThis(this);
    // Moving a child runs its onExit but not cleanup, so its actions and scheduled callbacks go on
    // under the new parent.
    if (child->parent) child->parent->detachChild(child);
    child->retain();
    child->parent = this;
    child->ownPart = own;
    child->localZOrder = z;
    child->arrival = ++lastArrival;
    if (own) {
        // Own children are kept in order on every insertion; sortChildren looks after the other
        // list only.
        const auto place = std::upper_bound(ownChildren.begin(), ownChildren.end(), child,
                                            [](const Node* a, const Node* b) { return a->drawnBefore(b); });
        ownChildren.insert(place, child);
    } else {
        // The newest arrival belongs last among equals, so sorting is needed only if the last
        // child has a higher z. After 0 and 5, adding 5 keeps the order and adding 3 breaks it.
        childrenDirty = childrenDirty || (!children.empty() && children.back()->localZOrder > z);
        children.push_back(child);
    }
    // A normalized position needs the parent's size, and onEnter should see the result.
    child->followParentSize();
    if (running) child->onEnter();
    onChildrenChanged();
}

void Node::removeFromParent() {
    if (parent) parent->remove(this);
}

void Node::removeChild(Node* child) {
    // Accepts children of the node itself and of its host, and ignores a node that belongs
    // elsewhere.
    if (child && (child->parent == this || child->parent == childHost())) child->parent->remove(child);
}

void Node::removeChildByTag(int childTag) { removeChild(getChildByTag(childTag)); }

void Node::removeChildByName(const std::string& childName) { removeChild(getChildByName(childName)); }

void Node::removeAllChildren() {
    Node* host = childHost();
    const RefPtr<Node> keep(host);
    // A retained copy is walked, since an onExit may change the list. Children that left the host
    // meanwhile are skipped, and own children stay.
    std::vector<RefPtr<Node>> all(host->children.begin(), host->children.end());
    for (const RefPtr<Node>& child : all) {
        if (child->parent == host) host->remove(child);
    }
}

// What leaves the tree may remove itself, its opener or everything while it does.
void Node::remove(Node* child) {
    // An onExit that removes its own node comes back here; the outer call is already finishing the
    // job.
    if (child->leaving) return;
    const RefPtr<Node> keepChild(child), keepThis(this);
    if (child->running) {
        child->leaving = true;
        child->onExit();
        child->leaving = false;
    }
    child->cleanup();
    // onExit may have moved the child to another parent or taken it out, and then there is nothing
    // left to erase.
    if (child->parent != this) return;
    erase(child);
    onChildrenChanged();
}

// Takes a child out for a new parent: unlike remove it leaves actions and scheduled callbacks in
// place.
void Node::detachChild(Node* child) {
    if (!child || child->parent != this) return;
    const RefPtr<Node> keepChild(child), keepThis(this);
    if (child->running) child->onExit();
    if (child->parent != this) return;
    erase(child);
    onChildrenChanged();
}

void Node::erase(Node* child) {
    for (auto* list : {&children, &ownChildren}) {
        const auto place = std::find(list->rbegin(), list->rend(), child);
        if (place == list->rend()) continue;
        // The base of a reverse iterator points one element further, so it is advanced first. For
        // the last of three, base() would be the end, and next gives index 2.
        list->erase(std::next(place).base());
        child->parent = nullptr;
        child->ownPart = false;
        // Gives back the reference taken in attach. The callers hold another, so the child
        // outlives this line.
        child->release();
        return;
    }
}

// Ends the callbacks and actions of the whole subtree, own children included.
void Node::cleanup() {
    scheduler()->unscheduleAll(this);
    actionManager()->removeAllActions(this);
    const DrawList list(this);
    for (size_t i = 0; i < list.size(); ++i) {
        if (Node* child = list.at(i)) child->cleanup();
    }
}

// Sorts first if needed, then returns the live list and not a copy: adding or removing children
// while walking through it invalidates the iterators.
const std::vector<Node*>& Node::getChildren() const {
    const Node* host = const_cast<Node*>(this)->childHost();
    host->sortChildren();
    return host->children;
}

// Looks at direct children only; if several share the tag, the one drawn first is returned.
Node* Node::getChildByTag(int childTag) const {
    for (Node* child : getChildren()) {
        if (child->tag == childTag) return child;
    }
    return nullptr;
}

Node* Node::getChildByName(const std::string& childName) const {
    for (Node* child : getChildren()) {
        if (child->name == childName) return child;
    }
    return nullptr;
}

Scene* Node::getScene() const {
    const Node* root = this;
    while (root->parent) root = root->parent;
    // Null when the topmost node is not a scene, as in a tree that has not been added to one.
    return dynamic_cast<Scene*>(const_cast<Node*>(root));
}

bool Node::drawnBefore(const Node* other) const {
    return localZOrder != other->localZOrder ? localZOrder < other->localZOrder : arrival < other->arrival;
}

void Node::sortChildren() const {
    if (!childrenDirty) return;
    // std::sort may swap equal elements, but arrival settles ties of z.
    std::sort(children.begin(), children.end(), [](const Node* a, const Node* b) { return a->drawnBefore(b); });
    childrenDirty = false;
}

void Node::reorderChild(Node* child, int z) {
    if (!child || !child->parent || (child->parent != this && child->parent != childHost())) return;
    Node* host = child->parent;
    child->localZOrder = z;
    // A new arrival number puts the child on top of its siblings with the same z, even if z did
    // not change.
    child->arrival = ++lastArrival;
    host->childrenDirty = true;
    // Own children have no dirty flag, so they are sorted at once.
    std::sort(host->ownChildren.begin(), host->ownChildren.end(),
              [](const Node* a, const Node* b) { return a->drawnBefore(b); });
    host->onChildrenChanged();
}

void Node::setLocalZOrder(int z) {
    // An unchanged z keeps the place among equals, whereas reorderChild would move the node to the
    // top of them.
    if (z == localZOrder) return;
    localZOrder = z;
    if (parent) parent->reorderChild(this, z);
}

// Counts in the order in which visit draws: children below zero, the node, then the rest. With
// children at -1 and 0 and next at 0, they get 0 and 2 and the node gets 1.
void Node::numberInDrawingOrder(unsigned& next) {
    const DrawList list(this);
    size_t i = 0;
    for (; i < list.size() && list.at(i)->localZOrder < 0; ++i) list.at(i)->numberInDrawingOrder(next);
    drawingNumber = next++;
    for (; i < list.size(); ++i) list.at(i)->numberInDrawingOrder(next);
}

void Node::onEnter() {
    if (running) return;
    // Set before anything else runs, so a child added from here on is entered by attach; the loop
    // then skips it because it is running.
    running = true;
    resume();
    const DrawList list(this);
    for (size_t i = 0; i < list.size(); ++i) {
        Node* child = list.at(i);
        // If a child's onEnter takes this node off the screen, the remaining children are not
        // entered.
        if (child && running && !child->running) child->onEnter();
    }
}

void Node::onExit() {
    if (!running) return;
    running = false;
    // Callbacks and actions are only paused, so a node that enters again goes on with them.
    pause();
    const DrawList list(this);
    for (size_t i = 0; i < list.size(); ++i) {
        Node* child = list.at(i);
        // A child marked as leaving is having its onExit called by remove already.
        if (child && child->running && !child->leaving) child->onExit();
    }
}

// --- place --------------------------------------------------------------------

void Node::setPosition(const Vec2& value) {
    // A plain position ends the following of the parent's size, even if the value is the same as
    // before.
    normalizedUsed = false;
    if (position == value) return;
    position = value;
    transformDirty = true;
}

void Node::setNormalizedPosition(const Vec2& value) {
    normalized = value;
    normalizedUsed = true;
    followParentSize();
}

void Node::followParentSize() {
    if (!normalizedUsed || !parent) return;
    const Size& size = parent->contentSize;
    // In a parent of 200 by 100, a normalized position of 0.5, 0.5 becomes 100, 50. Without a
    // parent the value waits until attach calls this.
    position = {normalized.x * size.width, normalized.y * size.height};
    transformDirty = true;
}

void Node::setAnchorPoint(const Vec2& value) {
    anchor = value;
    transformDirty = true;
}

void Node::setIgnoreAnchorPointForPosition(bool on) {
    ignoreAnchor = on;
    transformDirty = true;
}

void Node::setContentSize(const Size& value) {
    if (contentSize == value) return;
    contentSize = value;
    transformDirty = true;
    // Children with a normalized position depend on this size; for the others the call does
    // nothing.
    for (auto* list : {&children, &ownChildren}) {
        for (Node* child : *list) child->followParentSize();
    }
}

// In the parent's space, so position, scale and rotation are included.
Rect Node::getBoundingBox() const { return getNodeToParentTransform().apply(Rect({}, contentSize)); }

void Node::setScale(float value) { setScale(value, value); }

void Node::setScale(float x, float y) {
    scaleX = x;
    scaleY = y;
    transformDirty = true;
}

void Node::setScaleX(float value) { setScale(value, scaleY); }

void Node::setScaleY(float value) { setScale(scaleX, value); }

void Node::setRotation(float degrees) {
    rotation = degrees;
    transformDirty = true;
}

void Node::setSkewX(float degrees) {
    skewX = degrees;
    transformDirty = true;
}

void Node::setSkewY(float degrees) {
    skewY = degrees;
    transformDirty = true;
}

// Skewing turns one axis and leaves the other, so that 180 degrees mirror the node.
const Transform& Node::getNodeToParentTransform() const {
    if (!transformDirty) return transform;
    transformDirty = false;
    transform = {scaleX, 0, 0, scaleY, 0, 0};
    if (rotation != 0 || skewX != 0 || skewY != 0) {
        // Rotation is subtracted from both angles, so positive degrees turn clockwise. At 90
        // degrees and scale 1 the matrix becomes 0, -1, 1, 0 apart from rounding, and the x axis
        // points down.
        const float x = radians(skewY - rotation), y = radians(-skewX - rotation);
        transform = {std::cos(x) * scaleX, std::sin(x) * scaleX, -std::sin(y) * scaleY, std::cos(y) * scaleY, 0, 0};
    }
    const Vec2 pivot{anchor.x * contentSize.width, anchor.y * contentSize.height};
    // Moves the anchor onto the position. With size 100 by 50, anchor 0.5, scale 2 and position
    // 300, 200 the scaled pivot is 100, 50, so the lower left corner lands at 200, 150.
    Vec2 place = position - transform.apply(pivot);
    // The unscaled pivot is added back, so at scale 1 the lower left corner stands at the
    // position, while scaling and turning still go about the anchor.
    if (ignoreAnchor) place += pivot;
    transform.tx = place.x;
    transform.ty = place.y;
    return transform;
}

Transform Node::getNodeToWorldTransform() const {
    Transform result = getNodeToParentTransform();
    // Each ancestor is multiplied on the left, so a point passes through the node's own transform
    // first and the root's last.
    for (const Node* node = parent; node; node = node->parent) result = node->getNodeToParentTransform() * result;
    return result;
}

Vec2 Node::convertToNodeSpace(const Vec2& world) const { return getNodeToWorldTransform().inverted().apply(world); }

Vec2 Node::convertToWorldSpace(const Vec2& own) const { return getNodeToWorldTransform().apply(own); }

// The same point measured from the anchor instead of the lower left corner.
Vec2 Node::convertToNodeSpaceAR(const Vec2& world) const {
    return convertToNodeSpace(world) - Vec2(anchor.x * contentSize.width, anchor.y * contentSize.height);
}

Vec2 Node::convertToWorldSpaceAR(const Vec2& own) const {
    return convertToWorldSpace(own + Vec2(anchor.x * contentSize.width, anchor.y * contentSize.height));
}

// --- look ---------------------------------------------------------------------

void Node::setVisible(bool value) { visible = value; }

bool Node::isVisibleInTree() const {
    for (const Node* node = this; node; node = node->parent) {
        if (!node->visible) return false;
    }
    return true;
}

void Node::setOpacity(uint8_t value) { opacity = value; }

void Node::setColor(const Color3B& value) { color = value; }

// Multiplies opacities upwards until a parent does not cascade; own parts take their parent's in
// any case. 128 under 128 gives 128 * 128 / 255, rounded down to 64.
uint8_t Node::getDisplayedOpacity() const {
    int result = opacity;
    for (const Node* node = this; node->parent && (node->ownPart || node->parent->cascadeOpacity);
         node = node->parent) {
        result = result * node->parent->opacity / 255;
    }
    return static_cast<uint8_t>(result);
}

// Follows the same chain as the opacity, by cascadeColor and for each channel separately.
Color3B Node::getDisplayedColor() const {
    Color3B result = color;
    for (const Node* node = this; node->parent && (node->ownPart || node->parent->cascadeColor); node = node->parent) {
        const Color3B& outer = node->parent->color;
        result = {static_cast<uint8_t>(result.r * outer.r / 255), static_cast<uint8_t>(result.g * outer.g / 255),
                  static_cast<uint8_t>(result.b * outer.b / 255)};
    }
    return result;
}

void Node::setShading(Shading value) { shading = value; }

void Node::setShader(Shader* value) {
    shader = value;
    // Null goes back to NORMAL, whatever shading was set before.
    shading = value ? Shading::CUSTOM : Shading::NORMAL;
}

Shader* Node::getShader() const { return static_cast<Shader*>(shader.get()); }

// --- time ---------------------------------------------------------------------

void Node::update(float) {}

void Node::scheduleUpdate() {
    scheduler()->scheduleUpdate(
        this,
        [this](float delta) {
            // update may remove the node, which could otherwise be destroyed in the middle of the
            // call.
            const RefPtr<Node> keep(this);
            update(delta);
        },
        0, !running);
}

void Node::unscheduleUpdate() { scheduler()->unscheduleUpdate(this); }

void Node::schedule(const std::string& key, std::function<void(float)> callback, float interval, unsigned repeat,
                    float delay) {
    auto guarded = [this, callback = std::move(callback)](float delta) {
        const RefPtr<Node> keep(this);
        callback(delta);
    };
    // Registered as paused while the node is not on screen; the resume in onEnter starts it.
    scheduler()->schedule(this, key, std::move(guarded), interval, repeat, delay, !running);
}

void Node::scheduleOnce(const std::string& key, std::function<void(float)> callback, float delay) {
    // The delay goes in as the interval, with zero repeats.
    schedule(key, std::move(callback), delay, 0);
}

void Node::unschedule(const std::string& key) { scheduler()->unschedule(this, key); }

bool Node::isScheduled(const std::string& key) const { return scheduler()->isScheduled(const_cast<Node*>(this), key); }

void Node::unscheduleAllCallbacks() { scheduler()->unscheduleAll(this); }

Action* Node::runAction(Action* action) {
    return action ? actionManager()->addAction(action, this, !running) : nullptr;
}

void Node::stopAllActions() { actionManager()->removeAllActions(this); }

void Node::stopAction(Action* action) { actionManager()->removeAction(action); }

void Node::stopActionByTag(int actionTag) { actionManager()->removeActionByTag(actionTag, this); }

Action* Node::getActionByTag(int actionTag) const { return actionManager()->getActionByTag(actionTag, this); }

int Node::getNumberOfRunningActions() const { return actionManager()->getNumberOfRunningActions(this); }

// Concerns this node alone; onExit brings it to the children by calling theirs.
void Node::pause() {
    scheduler()->pause(this);
    actionManager()->pause(this);
}

void Node::resume() {
    scheduler()->resume(this);
    actionManager()->resume(this);
}

// --- drawing ------------------------------------------------------------------

void Node::visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) {
    // A hidden node hides its whole subtree, as the children are reached only from here.
    if (!visible) return;
    const Transform own = parentTransform * getNodeToParentTransform();
    // A node without children needs no list, so it is drawn directly.
    if (children.empty() && ownChildren.empty()) {
        draw(renderer, own, flags);
        return;
    }
    const DrawList list(this);
    size_t i = 0;
    for (; i < list.size(); ++i) {
        Node* child = list.at(i);
        // Stops without advancing, so the first child at zero or above is drawn by the second
        // loop, on top of the node.
        if (child && child->localZOrder >= 0) break;
        if (child) child->visit(renderer, own, flags);
    }
    draw(renderer, own, flags);
    for (; i < list.size(); ++i) {
        // Null if an earlier draw or visit took the child out.
        if (Node* child = list.at(i)) child->visit(renderer, own, flags);
    }
}

void Node::draw(Renderer*, const Transform&, uint32_t) {}

bool Node::opensTouchesAt(const Vec2&) const { return true; }

} // namespace engine
