#include "screens/guild/GuildFBSCVLayer.h"

#include "core/SpriteGray.h"
#include "screens/guild/GuildFBInfoLayer.h"
#include "ui/dialogs/GuildPopLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kFirstCard = 92, kCardStep = 216, kCardGap = 32;
constexpr float kStripHeight = 294;
constexpr Color4B kTextEdge{0, 0, 0, 200};
constexpr Color3B kOpenName{255, 210, 129}, kClosedName{196, 196, 196};

} // namespace

bool GuildFBSCVLayer::init(const std::map<int, GuildFBElem>* shown, EventDelegate* screen) {
    if (!YxLayer::init()) return false;
    wars = shown;
    delegate = screen;
    for (const auto& [_, war] : *wars) addCard(war);
    const float width = wars->empty() ? 0 : kCardStep * static_cast<float>(wars->size()) - kCardGap;
    setContentSize(Size(width, kStripHeight));
    return true;
}

void GuildFBSCVLayer::addCard(const GuildFBElem& war) {
    const int index = war.getIndex();
    const NetWarInfo& design = *vxData->m_mNetWarInfo[war.getWarId()];
    Card& card = cards[index];
    card.picture = addButton(
        this, Fmt("card%d", index), {.picture = Fmt("img_ui/guild/duplicate/pic_%d.png", design.img)},
        {kFirstCard + kCardStep * static_cast<float>(index), kStripHeight / 2}, [this, index] { cardTapped(index); });
    const Vec2 top(middleOf(card.picture).x, card.picture->getContentSize().height);
    card.mask = addPicture(card.picture, "img_ui/guild/duplicate/cont_2.png", {top.x, 0}, kAtBottom);
    card.plate = addPicture(card.picture, "img_ui/guild/duplicate/cont_1.png", top - Vec2(0, 38), kAtTop);
    card.name = addLabel(card.plate, design.name, {.size = 24}, middleOf(card.plate));

    const TextLook news{.size = 16, .color = {240, 240, 240}, .outline = kTextEdge, .anchor = kAtBottom};
    card.cost =
        addLabel(card.picture, LF("xhdhydbkq", war.getConActive()),
                 {.size = 14, .color = {255, 23, 0}, .outline = kTextEdge, .anchor = kAtBottom}, top - Vec2(0, 150));
    card.fighter = addLabel(card.picture, "", news, top - Vec2(0, 110));
    card.time = addLabel(card.picture, "", news, top - Vec2(0, 130));
    card.ranking = addButton(card.picture, Fmt("ranking%d", index),
                             {.picture = "img_ui/guild/duplicate/btn_1.png",
                              .captionPicture = "img_ui/guild/duplicate/text_3.png",
                              .anchor = kAtTop},
                             top - Vec2(0, 241), [this, index] { report("openGuildBossWarRank", index); });
    showState(war);
    for (Label* label : {card.fighter, card.time}) label->setVisible(false);
}

void GuildFBSCVLayer::showState(const GuildFBElem& war) {
    Card& card = cards.at(war.getIndex());
    const bool isOpen = war.getIsOpen();
    for (Sprite* part : {card.picture->getFace(), card.mask, card.plate})
        isOpen ? removeSpriteGray(part) : addSpriteGray(part);
    card.name->setTextColor(Color4B(isOpen ? kOpenName : kClosedName));
    card.cost->setVisible(!isOpen);
    card.ranking->setEnabled(isOpen);
}

void GuildFBSCVLayer::updateElemShowByIdx(int index) {
    const GuildFBElem& war = wars->at(index);
    if (war.getIsOpen()) showState(war);
}

void GuildFBSCVLayer::updateAll() {
    for (const auto& [_, war] : *wars) showState(war);
}

void GuildFBSCVLayer::updateBattleTime() {
    for (const auto& [index, war] : *wars) {
        const Card& card = cards.at(index);
        const bool isFought = war.getIsOpen() && !war.getBattleActorName().empty();
        for (Label* label : {card.fighter, card.time}) label->setVisible(isFought);
        if (!isFought) continue;
        card.fighter->setString(Fmt("%s %s", war.getBattleActorName(), LL("gongdazhong")));
        card.time->setString(getSupTimeStr(war.getSurplusTime()));
    }
}

std::string GuildFBSCVLayer::getSupTimeStr(int seconds) {
    return Fmt("%s%d%s", LL("shengyu"), seconds / 60, LL("fenzhong"));
}

// --- taps -----------------------------------------------------------------------

void GuildFBSCVLayer::cardTapped(int index) {
    chosen = index;
    const GuildFBElem& war = wars->at(index);
    if (war.getIsOpen())
        openScreen(GuildFBInfoLayer::create(index, war.getWarId(), delegate, war.bossHp));
    else
        openScreen(GuildPopLayer::create(this, "img_ui/actor_info/bg51.png"));
}

void GuildFBSCVLayer::SetPopLayerElement(Sprite* frame) {
    if (chosen < 0) return;
    constexpr float kGap = 6;
    constexpr Color3B kPlain{240, 240, 240}, kCost{249, 249, 161};
    const Vec2 top(middleOf(frame).x, frame->getContentSize().height);
    addPicture(frame, "img_ui/guild/duplicate/text_1.png", top - Vec2(0, 27), kAtTop);

    const std::pair<std::string, Color3B> words[] = {
        {LL("xxhhyd"), kPlain}, {std::to_string(wars->at(chosen).getConActive()), kCost}, {LL("sfkq"), kPlain}};
    Node* line = Node::create();
    float width = -kGap;
    for (const auto& [text, color] : words)
        width += kGap + addLabel(line, text, {.size = 20, .color = color, .anchor = kAtTopLeft}, {width + kGap, 0})
                            ->getContentSize()
                            .width;
    uiAdd(frame, line, top - Vec2(width / 2, 95), {});
}

void GuildFBSCVLayer::RunFunction(int code) {
    if (code == 1) report("OpenGuildBossWar", chosen);
}

void GuildFBSCVLayer::report(const char* type, int index) {
    EventDelegate* const screen = delegate;
    if (!screen) return;
    Json::Value message;
    message["type"] = type;
    message["index"] = index;
    screen->childCallBack(message);
}
