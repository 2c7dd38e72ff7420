#pragma once

#include "screens/general_detail/ShownGeneral.h"

class ActorDetailsLayer;

// One page of the detail screen, with its own state, requests and replies. It lies at the
// origin of the main panel and is as large. `init()` builds its nodes once; the screen then
// refreshes it, and shows or hides it.
//
//     const auto onReply = [this, who = shown()](const Json::Value& result) {
//         for (HistoryActor* general : who.withSource()) …
//         screen.showSuccess();
//     };
//     ITools::getInstance()->call("textbook", shown().form().add(…), this, onReply);
class DetailPage : public Node {
public:
    DetailPage(ActorDetailsLayer& screen, const Size& panel) : screen(screen) { setContentSize(panel); }

    // Shows the general as he is now: after every change of his, and after paging.
    virtual void refresh() = 0;
    // Its button was chosen.
    virtual void opened() {}
    // The arrows have brought another general; a refresh follows.
    virtual void generalChanged() {}

protected:
    const ShownGeneral& shown() const;
    HistoryActor& general() const { return shown().general(); }

    ActorDetailsLayer& screen; // which is also the delegate of the dialogs that a page opens
};
