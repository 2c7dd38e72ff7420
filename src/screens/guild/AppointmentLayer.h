#pragma once

#include "core/YxLayer.h"

class PictureButton;

// Gives a member another position. Its opener hears of the choice in childCallBack, as "Appointment".
class AppointmentLayer : public YxLayer {
public:
    static AppointmentLayer* create(const std::string& nickname, int position, EventDelegate* opener) {
        return createRef<AppointmentLayer>(nickname, position, opener);
    }
    const char* className() const override { return "AppointmentLayer"; }
    using YxLayer::init;
    bool init(const std::string& nickname, int position, EventDelegate* opener);

private:
    void choose(int position);
    void confirm();

    Weak<EventDelegate> delegate;
    std::map<int, PictureButton*> positions;
    int chosen = 0;
};
