#pragma once

#include "core/YxLayer.h"

class AgreementTick;

// Where every start of the game arrives after the update, and every logout leads back to:
// the logo, the server's notice and the login, then the choice of a server and the way
// into the game. The account server says first whether the game is open; until then there
// is nothing to tap.
class SysLogoLayer : public YxLayer {
public:
    // isClosed: the server is known to be closed and isn't asked again.
    static SysLogoLayer* create(bool isClosed) { return createRef<SysLogoLayer>(isClosed); }
    // Its ground, which the update's screen shows before it.
    static std::string paintingFile();
    const char* className() const override { return "SysLogoLayer"; }
    ~SysLogoLayer() override;

    using YxLayer::init;
    virtual bool init(bool isClosed);
    // Neither the layer manager nor the tutorial hears of this screen.
    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }
    bool onTouchBegan(Touch* touch, Event* event) override;

    // Shows the server and the way in, after the notice if there is a new one.
    void updateState() override;
    void updateRTDate(int serverId) override; // chosen in the list
    void RunFunction(int kind) override;      // 1: the channel's login failed
    void closeLayer(Ref*) override { removeFromParent(); }
    // 0: the game is open; 1: the player is logged in.
    void connectingCallBack(int result) override;
    // The channel shows its login by itself, without a tap.
    void setLogoutAndLogin() { armTapLogin(false); }

    void changeServer();
    void callbackEnterGame();
    void testServerRole(); // whether the player has a role on this server
    void onHttpRequestCompleted(Node*, void* response);
    void onWebsocketCompleted(Node*, const char* message);

private:
    void getServerState(float);
    void initControl();
    Sprite* addPainting();
    void addLogo(Sprite* painting);
    void addTexts(Sprite* painting);
    void addServerBar(Sprite* painting);
    void addButtons(const Size& size);
    void addPageLinks(const Vec2& first);

    void armTapLogin(bool armed);
    void showServer(int serverId);
    void enterGame(const Json::Value& record);

    std::map<std::string, Label*> namedLabels;
    Sprite* serverBar = nullptr;
    Sprite* tapPrompt = nullptr;
    Menu* menu = nullptr;
    AgreementTick* agreement = nullptr;
    bool isNoticePending = false;
    bool isTapLoginArmed = false;
};
