#pragma once

#include "core/YxLayer.h"

// The page of the account service on which a player deletes his account. Opened over the
// login, which stays when it closes.
class DeleteLayer : public YxLayer {
public:
    static DeleteLayer* create() { return createRef<DeleteLayer>(); }
    const char* className() const override { return "DeleteLayer"; }

    bool init() override;

    // The login's token proves the player to the page. It goes only to a page inside the
    // game and over an encrypted line: a browser keeps addresses. Empty for a page that
    // others could read on the way.
    static std::string pageAddress(const std::string& site, bool isInsideGame);

private:
    void placeLayout(Node* root) override;
    void addPage(Node* background);
    void addPageButton(Node* background, const char* name, void (WebView::*action)());

    WebView* page = nullptr;
};
