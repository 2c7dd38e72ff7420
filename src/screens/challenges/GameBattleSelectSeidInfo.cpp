/*
 * Fills a scrolling column with one card's text and, below it, a second card under two headings of
 * its own. The first card's frame is fixed on the background and only its text scrolls, while the
 * second scrolls as a whole. init makes the nodes once; later changes go through Card::show, which
 * sets or hides a card's parts, and then through layOut, which measures the rows and places them
 * anew. Without layOut, the rows below a changed text would stay at their old places.
 */
#include "screens/challenges/GameBattleSelectSeidInfo.h"

#include "screens/challenges/TowerParts.h"

namespace {

constexpr float kViewHeight = 240, kLeft = 14, kTextWidth = 234;
constexpr Color3B kHeadingColor{255, 255, 166};
constexpr Color4B kFaintOutline{0, 0, 0, 100};

float heightOf(const Node* node) { return node->getContentSize().height; }

} // namespace

Label* addCardName(Node* parent, float size, const Vec2& place, const Vec2& anchor) {
    return addLabel(parent, "",
                    {.size = size, .color = kTowerGreen, .outline = Color4B(13, 25, 0, 255), .anchor = anchor}, place);
}

// Zero and negative ids are turned away before the table is asked. The record is returned so that
// Card::show can take the description from it.
const Seid* showCard(int seid, Sprite* icon, Label* name) {
    const Seid* effect = seid > 0 ? vxData->m_mSeid[seid] : nullptr;
    icon->setVisible(effect);
    name->setVisible(effect);
    if (!effect) return nullptr;
    uiSetTexture(icon, ITools::getInstance()->getTextureWithPath(Fmt("img/Seid/%d.png", effect->img)));
    name->setString(effect->sename);
    return effect;
}

bool GameBattleSelectSeidInfo::init() {
    if (!YxLayer::init()) return false;
    Sprite* ground = addPicture(this, "img_ui/actor_info/bg9.png", {}, kAtBottomLeft);
    setContentSize(ground->getContentSize());
    continerLayer = Layer::create();
    scrollView = ScrollView::create({ground->getContentSize().width, kViewHeight}, continerLayer);
    scrollView->setDirection(ScrollView::Direction::VERTICAL);
    scrollView->setPosition({0, 70});
    ground->addChild(scrollView);

    const auto addHeading = [this](const char* key, const Color3B& color, std::optional<Color4B> outline) {
        return addLabel(continerLayer, LL(key), {.size = 16, .color = color, .outline = outline, .anchor = kAtTopLeft},
                        {});
    };
    infoTextLab = addHeading("shuoming", kHeadingColor, kFaintOutline);
    title1 = addHeading("thtx", kHeadingColor, {});
    title2 = addHeading("dqtx", {255, 100, 100}, {});
    tapped = addCard(ground, {47, 363}, kAtCentre, "");
    current = addCard(continerLayer, {}, kAtTop, "1");
    for (Node* node : std::initializer_list<Node*>{title1, title2, current.frame}) node->setVisible(false);
    layOut();
    return true;
}

GameBattleSelectSeidInfo::Card GameBattleSelectSeidInfo::addCard(Node* parent, const Vec2& place, const Vec2& anchor,
                                                                 const std::string& suffix) {
    Card card;
    card.frame = addPicture(parent, kCardFrame, place, anchor);
    card.icon = addCentred(card.frame, Sprite::create());
    // The name is a sibling of the frame, not its child, so layOut has to move it along with the
    // current card's frame.
    card.name = addCardName(parent, 16, place + Vec2(45, 0), kAtLeft);
    card.info = addLabel(continerLayer, "",
                         {.size = 14, .outline = kFaintOutline, .anchor = kAtTopLeft, .width = kTextWidth}, {});
    card.name->setName("seidName" + suffix);
    card.info->setName("infoLab" + suffix);
    card.show(0);
    return card;
}

void GameBattleSelectSeidInfo::Card::show(int seid) const {
    const Seid* effect = showCard(seid, icon, name);
    info->setVisible(effect);
    if (effect) info->setString(effect->Info);
}

void GameBattleSelectSeidInfo::updataShowSeid(int seid) {
    tapped.show(seid);
    layOut();
}

// The headings and the frame appear even if the id is no card; only picture, name and text stay
// hidden then.
void GameBattleSelectSeidInfo::setCurSeidShow(int seid) {
    for (Node* node : std::initializer_list<Node*>{title1, title2, current.frame}) node->setVisible(true);
    current.show(seid);
    layOut();
}

// What is hidden keeps its room.
void GameBattleSelectSeidInfo::layOut() {
    const std::pair<Node*, float> rows[] = {
        {infoTextLab, 2}, {tapped.info, 20}, {title1, 5}, {current.frame, 2}, {current.info, 2}}; // and the gap below
    float height = 0;
    for (const auto& [node, gap] : rows) height = std::floor(height + heightOf(node) + gap);
    // Rows of 180 give a height of 240 and an offset of 0, rows of 300 an offset of -60; both show
    // the top of the column first.
    height = std::max(height, kViewHeight);
    continerLayer->setContentSize({getContentSize().width, height});
    scrollView->setContentOffset({0, kViewHeight - height});

    float y = height;
    for (const auto& [node, gap] : rows) {
        // The frame hangs by its top centre, so 44 is its middle; the texts hang by their upper
        // left corner at 14.
        node->setPosition({node == current.frame ? 44 : kLeft, y});
        y = std::floor(y - heightOf(node) - gap);
    }
    // These two share a line with a row that is already placed, so they take no height of their
    // own.
    title2->setPosition(title1->getPosition() + Vec2(title1->getContentSize().width + 10, 0));
    current.name->setPosition(current.frame->getPosition() + Vec2(42, -heightOf(current.frame) / 2));
}
