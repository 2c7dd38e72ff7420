#include "ui/generals/JobWalkOrPkOrTerrainLayer.h"

#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 100};
constexpr Color4B kGood{9, 182, 9, 255};
constexpr Color4B kBad{217, 11, 11, 255};
constexpr Size kView{754, 307};
constexpr Vec2 kViewPlace{17, 90};
constexpr float kRowHeight = 40;
constexpr float kFirstColumn = 79;
constexpr float kColumnWidth = 30;
constexpr uint8_t kDimOpacity = 100;
constexpr int kCheapStep = 1;
constexpr int kDearStep = 3;
constexpr int kEven = 100; // percent

int classOf(int jobKey) {
    const OccupationAttr* job = vxData->m_mOccupationAttr[jobKey];
    return job && job->jobClass ? job->jobClass->cid : 0;
}

} // namespace

bool JobWalkOrPkOrTerrainLayer::init(int kind) {
    if (!YxLayer::init()) return false;
    tableKind = kind;
    initData();
    initShowElem();
    return true;
}

void JobWalkOrPkOrTerrainLayer::initData() {
    for (const auto& [place, jobClass] : vxData->m_mOccupationType) {
        if (jobClass->install_display != 1) continue;
        ++columnKeys[jobClass->jobid];
        if (tableKind == jobAgainstJob) ++rowKeys[jobClass->cid];
    }
    if (tableKind == jobAgainstJob) return;
    for (const auto& [key, terrain] : vxData->m_mLandformAttr)
        if (terrain->display == 1) ++rowKeys[key];
}

void JobWalkOrPkOrTerrainLayer::initShowElem() {
    addChild(LayerColor::create(kVeil));
    Sprite* panel = addPicture(this, "img_ui/bg/bg15.png", uiScreenCentre());
    addCloseButton(addPicture(panel, "img_ui/bg/bg16.png", Vec2(panel->getContentSize().width / 2, 63)));
    const char* title =
        tableKind == jobAgainstJob ? "img_ui/text/job_text/job_pk.png" : "img_ui/text/job_text/terrain.png";
    addPicture(panel, title, Vec2(48, 431));
    addLegend(panel);

    addRows();
    ScrollView* view = ScrollView::create(kView, rowContainer);
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setDelegate(this);
    view->setPosition(kViewPlace);
    view->setContentOffset(Vec2(0, kView.height - rowContainer->getContentSize().height));
    panel->addChild(view);
}

// Right of the columns' headings, on a dark ground: the band is as red as the words.
void JobWalkOrPkOrTerrainLayer::addLegend(Node* panel) {
    constexpr Color4B kGround{20, 16, 14, 230};
    constexpr float kGap = 14, kHeight = 26, kRight = 764, kMiddle = 431;
    std::vector<Label*> words;
    float width = kGap;
    const auto add = [&](const char* key, const Color4B& color) {
        words.push_back(makeLabel(LL(key), {.size = 14}));
        words.back()->setTextColor(color);
        width += words.back()->getContentSize().width + kGap;
    };
    add("lvseyouli", kGood);
    if (tableKind != jobAgainstJob) add("hongsebuli", kBad);
    if (tableKind == movementCost) add("bunengjinru", Color4B::WHITE);

    LayerColor* ground = LayerColor::create(kGround, width, kHeight);
    ground->setPosition(kRight - width, kMiddle - kHeight / 2);
    panel->addChild(ground);
    float x = kGap;
    for (Label* word : words) {
        uiAdd(ground, word, {x, kHeight / 2}, kAtLeft);
        x += word->getContentSize().width + kGap;
    }
}

void JobWalkOrPkOrTerrainLayer::addCloseButton(Node* bar) {
    addButton(bar, "close", {.picture = kBronzeButton, .caption = LL("guanbi"), .press = Press::tint, .sound = kSilent},
              {middleOf(bar).x, 34}, [this] { callBackClose(); });
}

// From the bottom up, so that the lowest key is on top.
void JobWalkOrPkOrTerrainLayer::addRows() {
    rowContainer = Layer::create();
    rowContainer->setContentSize(kView.width, kRowHeight * static_cast<float>(rowKeys.size()));
    int laidOut = 0;
    for (auto row = rowKeys.rbegin(); row != rowKeys.rend(); ++row, ++laidOut)
        addRow(row->first, kRowHeight * static_cast<float>(laidOut), laidOut % 2 == 1);
}

void JobWalkOrPkOrTerrainLayer::addRow(int rowKey, float y, bool dim) {
    Sprite* row = addPicture(rowContainer, "img_ui/bg/bg17.png", Vec2(kView.width / 2, y), kAtBottom);
    if (dim) row->setOpacity(kDimOpacity);
    const std::string title = tableKind == jobAgainstJob ? Fmt("img_ui/text/job_text/job_text%d.png", rowKey)
                                                         : Fmt("img_ui/text/job_text/terrain_text%d.png", rowKey + 1);
    addPicture(row, title, Vec2(31, row->getContentSize().height / 2));
    float x = kFirstColumn;
    for (const auto& [columnKey, classes] : columnKeys) {
        addCell(row, columnKey, rowKey, x);
        x += kColumnWidth;
    }
}

void JobWalkOrPkOrTerrainLayer::addCell(Node* row, int columnKey, int rowKey, float x) {
    const int value = valueOf(columnKey, rowKey);
    Label* label = addLabel(row, IntToString(value), {.size = 12}, Vec2(x, row->getContentSize().height / 2));
    if (const auto color = colorOf(value)) label->setTextColor(*color);
}

int JobWalkOrPkOrTerrainLayer::valueOf(int columnKey, int rowKey) const {
    if (tableKind == movementCost) return vxData->m_ppJobWalk[columnKey][rowKey];
    if (tableKind == terrainAbility) return static_cast<int8_t>(vxData->m_ppJobTerrain[columnKey][rowKey]);
    return vxData->m_mJobPk[classOf(columnKey)][rowKey];
}

std::optional<Color4B> JobWalkOrPkOrTerrainLayer::colorOf(int value) const {
    if (tableKind == movementCost) {
        if (value == kCheapStep) return kGood;
        return value == kDearStep ? std::optional(kBad) : std::nullopt;
    }
    if (value > kEven) return kGood;
    return tableKind == terrainAbility && value < kEven ? std::optional(kBad) : std::nullopt;
}

void JobWalkOrPkOrTerrainLayer::callBackClose() { removeFromParent(); }
