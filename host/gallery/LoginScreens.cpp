/*
 * Shows the login screens with made-up servers and a made-up notice, so that none of them has to
 * wait for an answer. The data goes into the shared ServerTool and vxData before the screens that
 * depend on it are made. The logo's helpers build on each other: logo makes the screen, readyLogo
 * adds the servers, and servers goes on to open the choice of server. The remaining pages only
 * create their layer.
 */
#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "gallery/Gallery.h"
#include "model/JsonFields.h"
#include "net/ServerTool.h"
#include "screens/login/AgeChildrenLayer.h"
#include "screens/login/AppleEnterLayer.h"
#include "screens/login/GameBgLayer.h"
#include "screens/login/GoogleEnterLayer.h"
#include "screens/login/NoticeLayer.h"
#include "screens/login/RealNameAuthenticationLayer.h"
#include "screens/login/RoleCreateLayer.h"
#include "screens/login/ServerPrecinctLayer.h"
#include "screens/login/SysLogoLayer.h"

namespace {

// Each status from 0 to 4 occurs once, in mixed order, so the list shows every one of these
// states. A new status needs a further entry here.
void loadServers() {
    ServerTool::getInstance()->loadServerData(parseJson(
        R"([{"num": 1, "areaName": "桃园结义", "status": 1}, {"num": 2, "areaName": "虎牢雄关", "status": 4},
            {"num": 3, "areaName": "官渡之战", "status": 3}, {"num": 4, "areaName": "赤壁东风", "status": 0},
            {"num": 5, "areaName": "夷陵烽火", "status": 2}])"));
}

SysLogoLayer* logo() { return SysLogoLayer::create(true); }

// The servers are loaded before updateState, so that the screen is brought up to date with a list
// already in place.
SysLogoLayer* readyLogo() {
    loadServers();
    SysLogoLayer* screen = logo();
    screen->updateState();
    return screen;
}

// The logo is handed to the application before changeServer, which acts on a screen already in
// place. The empty layer returned only satisfies Gallery::screen, as what is to be seen has been
// added by then.
Layer* servers() {
    SysLogoLayer* screen = readyLogo();
    ChessApplication::getInstance()->AddFunctionLayer(screen);
    screen->changeServer();
    return Layer::create();
}

Layer* notice() {
    // NoticeLayer::create takes no argument, so the notice has to lie in vxData first. reset lets
    // go of the notice held before, and a repeated visit simply puts in a new one.
    vxData->m_pNotice.reset(new NoticeData{
        "开服公告",
        "各位主公：\n    天下纷争，群雄并起。今日起，桃园之约重启，邀您与刘备、关羽、张飞一同讨伐黄巾，平定四方。\n    祝各位旗开得胜！"});
    return NoticeLayer::create();
}

const Gallery::Page kSysLogoPage("SysLogoLayer", {Gallery::screen("标志", [] { return logo(); }),
                                                  Gallery::screen("进入游戏", [] { return readyLogo(); })});

const Gallery::Page kServerPrecinctPage("ServerPrecinctLayer", {Gallery::screen("服务器", servers)});

const Gallery::Page kNoticePage("NoticeLayer", {Gallery::screen("公告", notice)});

const Gallery::Page kGameBgPage("GameBgLayer", {Gallery::screen("背景", [] { return GameBgLayer::create(); })});

const Gallery::Page kRoleCreatePage("RoleCreateLayer",
                                    {Gallery::screen("创建角色", [] { return RoleCreateLayer::create(nullptr); })});

const Gallery::Page kRealNameAuthenticationPage("RealNameAuthenticationLayer", {Gallery::screen("实名认证", [] {
                                                    return RealNameAuthenticationLayer::create(nullptr);
                                                })});

const Gallery::Page kAgeChildrenPage("AgeChildrenLayer",
                                     {Gallery::screen("适龄提示", [] { return AgeChildrenLayer::create(); })});

const Gallery::Page kGoogleEnterPage("GoogleEnterLayer",
                                     {Gallery::screen("海外登录", [] { return GoogleEnterLayer::create(); })});

const Gallery::Page kAppleEnterPage("AppleEnterLayer",
                                    {Gallery::screen("海外登录二", [] { return AppleEnterLayer::create(); })});

} // namespace
