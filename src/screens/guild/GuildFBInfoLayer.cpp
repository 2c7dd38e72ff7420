#include "screens/guild/GuildFBInfoLayer.h"

#include "core/Lookup.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kTextEdge{17, 17, 17, 178};
constexpr float kColumnStep = 164, kRowStep = 38;

// Of his full HP; never more than all of it.
double shareLeft(const IntMap& boss, const std::map<int, int>& hp, int place) {
    return std::min(entryOf(hp, place) / static_cast<double>(std::max(boss[1], 1)), 1.0);
}

} // namespace

bool GuildFBInfoLayer::init(int index, int warId, EventDelegate* opener, const std::map<int, int>& hp) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war || !YxLayer::init()) return false;
    cardIndex = index;
    delegate = opener;
    addChild(LayerColor::create(kDialogVeil));
    addPicture(this, Fmt("img_ui/guild/duplicate/bg_%d.png", index + 1), uiScreenCentre() - Vec2(0, 25));
    Sprite* frame = addPicture(this, "img_ui/guild/duplicate/frame_3.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/guild/duplicate/text_5.png", {size.width / 2, size.height - 14}, kAtTop);
    addPicture(frame, Fmt("img_ui/guild/duplicate/text_6_%d.png", index + 1), {20, size.height - 70}, kAtTopLeft);
    addLabel(frame, war->describe, {.size = 16, .anchor = kAtTopLeft, .width = 295}, {20, size.height - 102});

    TextLook need{.size = 16, .outline = kTextEdge, .anchor = kAtTopLeft};
    const Label* caption = addLabel(frame, Fmt("%s:", LL("ccwjdjxy")), need, {520, size.height - 60});
    need.color = {255, 23, 0};
    addLabel(frame, std::to_string(war->allow_lv), need, {520 + caption->getContentSize().width + 6, size.height - 60});

    const float firstRow = size.height - (war->bossid.size() > 2 ? 234 : 272);
    for (const auto& [place, boss] : war->bossid)
        addBoss(frame, place,
                {22 + kColumnStep * static_cast<float>(place % 2), firstRow - kRowStep * static_cast<float>(place / 2)},
                boss[0], shareLeft(boss, hp, place));

    addButton(frame, "fight",
              {.picture = kBrownButton, .captionPicture = "img_ui/text/text7.png", .anchor = kAtBottomRight},
              {size.width - 22, 14}, [this] { clickConfirmMenu(); });
    addButton(frame, "close", {.picture = "img_ui/button/button9.png", .anchor = kAtTopRight, .sound = kSilent},
              {size.width - 12, size.height - 10}, [this] { removeFromParent(); });
    return true;
}

void GuildFBInfoLayer::addBoss(Node* frame, int place, const Vec2& corner, int heroId, double share) {
    const ActorAttr* hero = vxData->m_mDicHero[heroId - 1];
    addLabel(frame, hero ? hero->name : "", {.size = 14, .color = {254, 185, 0}, .anchor = kAtTopLeft}, corner);
    Sprite* bar = addPicture(frame, "img_ui/guild/duplicate/bar_1.png", corner - Vec2(0, 18), kAtTopLeft);
    Sprite* fill = addPicture(bar, "img_ui/guild/duplicate/bar_2.png", {1, middleOf(bar).y}, kAtLeft);
    fill->setScaleX(static_cast<float>(share));
    addLabel(bar, Fmt("%.2f%%", share * 100), {.size = 12}, middleOf(bar))->setName(Fmt("share%d", place));
}

void GuildFBInfoLayer::clickConfirmMenu() {
    const RefPtr<Node> keep(this);
    if (EventDelegate* const screen = delegate) {
        Json::Value report;
        report["type"] = "GuildFBInfoLayer";
        report["index"] = cardIndex;
        screen->childCallBack(report);
    }
    removeFromParent();
}
