// Placeholder
#pragma once

#include "core/YxSprite.h"

// The list of the keys by which the roster can be sorted.
class ActorSortSprite : public YxSprite {
public:
    static ActorSortSprite* create(EventDelegate*) { return createRef<ActorSortSprite>(); }
};
