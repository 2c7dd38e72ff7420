#pragma once

struct NetPostActor;

// A post in its frame: its emblem, or the face of the general who holds it, a lock while it is not
// open, and its name below. Rows of the list have up to four, the dialog about a post has one.
class PostSlot : public Node {
public:
    // nameGap: from the frame down to the name.
    static PostSlot* create(float nameGap) { return createRef<PostSlot>(nameGap); }
    using Node::init;
    bool init(float nameGap);

    // amberName: the name stands in amber, not in blue.
    void show(const NetPostActor& post, bool amberName);
    void setEmblemVisible(bool visible) { emblem->setVisible(visible); }

private:
    Sprite* ground = nullptr;
    Sprite* emblem = nullptr;
    Sprite* face = nullptr;
    Sprite* frame = nullptr;
    Sprite* lock = nullptr;
    Sprite* namePlate = nullptr;
    Label* name = nullptr;
};
