#pragma once

#include "core/YxLayer.h"

class PictureButton;

// The choice between the two payment services, for builds without a channel's own. Closes
// with any answer: its opener hears callBackListClick(pay type) or ChildCloseLayer.
class SelectPayLayer : public YxLayer {
public:
    static SelectPayLayer* create(std::string productId, EventDelegate* delegate) {
        return createRef<SelectPayLayer>(std::move(productId), delegate);
    }
    const char* className() const override { return "SelectPayLayer"; }
    bool init(std::string productId, EventDelegate* delegate);

private:
    void initControl();
    void addProduct(const Vec2& corner);
    PictureButton* addService(const std::string& name, int payType);
    void choose(int payType);
    void close();

    std::string productId;
    Weak<EventDelegate> delegate;
};
