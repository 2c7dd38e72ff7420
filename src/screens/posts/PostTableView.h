#pragma once

#include "ui/kit/ListLayer.h"

struct NetPostActor;

// The posts of one kind, a row for each tier. A tap on a post opens the dialog about it.
class PostTableView : public ListLayer {
public:
    enum Kind { kMilitary = 1, kCivil };

    // delegate: the posts screen, which opens posts and appoints their holders.
    static PostTableView* create(EventDelegate* delegate, int kind) { return createRef<PostTableView>(delegate, kind); }
    PostTableView() : ListLayer(false) {}
    const char* className() const override { return "PostTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* delegate, int kind);

    // Keeps the place. A kind without posts changes nothing.
    void reloadTableView(int kind);
    // Those of a row, in the order of their ids.
    std::vector<const NetPostActor*> postsOf(int row) const;
    void openInfo(int postId);

protected:
    int itemCount() const override;
    ListCell* makeCell() override;

private:
    Weak<EventDelegate> delegate;
    int kind = kMilitary;
};
