#pragma once

#include "core/EventDelegate.h"
#include "core/IGuideController.h"
#include "core/LayerRegister.h"
#include "core/VxGameArchitecture.h"
#include "core/VxNodeHelper.h"

// The side to which an animation moves or a list scrolls.
enum class Direction { UP, DOWN, LEFT, RIGHT };

// What screens (YxLayer) and the panels in them (YxNode) share: they answer dialogs,
// reach the architecture's systems and events, and are known by name to the layer
// manager and the tutorial while they are in the scene.
class YxServices : public EventDelegate,
                   public IGuideController,
                   public AbstractVxController,
                   public LayerRegister,
                   public VxNodeHelper {
public:
    void registerToManager();
    void logoutFromManager();
    void RegisterToLayerManager() override { registerToManager(); }
    Node* asNode() { return helpedNode(); }

    // Fading the node fades all that is in it from now on.
    void enableNodeAndChildrenOpacity(Node* node);
    // Fades out, calls back and fades in again. With a callback the node is gone at once.
    void runFadeChangeAction(Node* node, std::function<void()> callback, float seconds);

    // Scrolls by as much as the list shows.
    void listViewScrollEvent(ListView* list, Direction direction, float seconds);
    // Items that stick out by more than `margin` lose `rate` of their opacity, 255, for
    // every point more.
    void setListViewChildrenFadeOpacity(ListView* list, float rate, float margin);
    // The same now and whenever the list scrolls.
    void addListViewFadeBound(ListView* list, float rate, float margin);

protected:
    // For onEnter and onExit, after the engine's own.
    void enteredScene();
    void leftScene();
};
