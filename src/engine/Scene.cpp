/*
 * Makes a root node sized to the Director's window once, at init.
 */
#include "engine/Scene.h"

#include "engine/Director.h"

namespace engine {

Scene* Scene::create() { return createRef<Scene>(); }

bool Scene::init() {
    setContentSize(Director::getInstance()->getWinSize());
    return true;
}

} // namespace engine
