// The root of what is shown.
#pragma once

#include "engine/Node.h"

namespace engine {

// The root of a tree that the Director shows.
class Scene : public Node {
public:
    static Scene* create();
    bool init() override;
};

} // namespace engine
