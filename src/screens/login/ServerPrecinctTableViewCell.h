#pragma once

#include "ui/kit/ListLayer.h"

class ServerPrecinctTableView;

// A server with its name and state.
class ServerPrecinctTableViewCell : public ListCell {
public:
    static ServerPrecinctTableViewCell* create(const ServerPrecinctTableView* list) {
        return createRef<ServerPrecinctTableViewCell>(list);
    }
    bool init(const ServerPrecinctTableView* owner);
    void show(int place) override;
    bool takesTap(const Touch* touch) const override;

private:
    const ServerPrecinctTableView* list = nullptr; // which holds this cell
    Sprite* slot = nullptr;
    Label* nameLabel = nullptr;
    Label* stateLabel = nullptr;
};
