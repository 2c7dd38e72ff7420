/*
 * Shows a header for one effect and below it a list of the levels at which it grows, with the
 * reached ones in brighter colours. init chooses between two row builders by the source number:
 * ordinary sources read the adjutant tables, and from kViceSources on the rows are the assist
 * steps. The rows are computed once, and the cells read them back through getDataByIndex.
 */
#include "screens/general_detail/GeneralSeidDialogLayer.h"

#include "data/Seid.h"
#include "model/ViceGenerals.h"
#include "screens/general_detail/ActorEffectData.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kAssistSteps = 4;
constexpr int kAssistImage = 8359;
constexpr float kHeaderHeight = 88;
constexpr Color3B kReached{0, 180, 0};

// By source, the assist steps last. With a "1" behind it the key is that of the header's line.
constexpr const char* kTitleKeys[] = {"zhuangbeidengji", "zhuzaodengji",  "fumodengji",      "qianghuadengji",
                                      "zhubaodengji",    "jiaobendengji", "shizhuangdengji", "quanfujiangdengji"};

std::string assistName(int step) { return Fmt("%s%d", LL("xiezhu"), step); }

// Makes one row for each assist step, counting from 1. The step's required level serves both as
// the threshold and as the figure in the title: with 20 needed, level 20 opens the row and 19 does
// not.
std::vector<GeneralSeidDataList> assistRows(int level) {
    std::vector<GeneralSeidDataList> rows;
    for (int step = 1; step <= kAssistSteps; ++step) {
        const int needed = vxData->m_mAdjutantLvByType[step];
        rows.push_back(
            {needed <= level, assistName(step), LF(kTitleKeys[kViceSources], needed), LF("xiezhuseid", step)});
    }
    return rows;
}

// Makes a row for each step of the table at which this kind of vice general has an effect from the
// source. An unknown kind or a negative source gives an empty list.
std::vector<GeneralSeidDataList> sourceRows(int source, int adjutantType, int level) {
    std::vector<GeneralSeidDataList> rows;
    const NetAdjutantDate* kind = vxData->m_mAdjutant[adjutantType];
    if (!kind || source < 0) return rows;
    for (const auto& [index, step] : vxData->m_mAdjutantSeid) {
        // con_lv both selects the effect and, further down, decides whether the row is reached.
        const Seid* effect = vxData->m_mSeid[viceEffectOf(*kind, source, step->con_lv)];
        if (!effect) continue;
        // The step with index 0 names no threshold; its title is the text for assigning a vice
        // general.
        const std::string title = index == 0 ? Fmt("%s%s", LL("peizhi"), LL("fujiang"))
                                             : LF(kTitleKeys[source], viceThresholdOf(*step, source));
        rows.push_back({step->con_lv <= level, effect->sename, title, effect->Info});
    }
    return rows;
}

class GeneralSeidDialogCell : public ListCell {
public:
    using ListCell::init;
    bool init(const GeneralSeidDialogLayer* owner) {
        layer = owner;
        name = addLabel(this, "", {.size = 18, .color = {255, 210, 129}, .anchor = kAtBottomLeft}, {10, 60});
        title = addLabel(this, "", {.size = 14, .anchor = kAtBottomLeft}, {});
        info = addLabel(this, "", {.size = 14, .anchor = kAtTopLeft, .width = 250}, {15, 58});
        return true;
    }

    void show(int index) override {
        // getDataByIndex answers null outside the rows, so the index must lie below itemCount().
        const GeneralSeidDataList& row = *layer->getDataByIndex(index);
        name->setString(row.name);
        title->setString(row.title);
        // Placed after the name has been set, because the name's width decides where the title
        // begins: a width of 80 puts it 110 to the right of the name's left edge.
        title->setPosition(name->getPosition() + Vec2(name->getContentSize().width + 30, 1));
        title->setTextColor(Color4B(row.open ? kReached : Color3B(74, 87, 3)));
        info->setString(row.info);
        info->setTextColor(Color4B(row.open ? Color3B::WHITE : Color3B(169, 169, 169)));
    }

private:
    const GeneralSeidDialogLayer* layer = nullptr;
    Label* name = nullptr;
    Label* title = nullptr;
    Label* info = nullptr;
};

} // namespace

bool GeneralSeidDialogLayer::init(int seidId, int source, int adjutantType, int level, int value) {
    if (!ListLayer::init()) return false;
    // The rows must exist before addList, as itemCount() is their number. For assist steps
    // adjutantType plays no part.
    rows = source >= kViceSources ? assistRows(level) : sourceRows(source, adjutantType, level);
    addChild(LayerColor::create({0, 0, 0, 155}));
    Sprite* panel = addPicture(this, "img_ui/actor_info/bg19.png", uiScreenCentre());
    addHeader(panel, seidId, source, value);
    addList(panel, {.view = {278, panel->getContentSize().height - kHeaderHeight}, .cell = {278, 85}}, {2, 4});
    closeOnTapOutside(this, panel);
    return true;
}

// Puts the icon, the name and, for known sources, a line with the current figure above the list.
// If the slot has no effect, the icon falls back to kAssistImage, for ordinary sources as well as
// assist steps.
void GeneralSeidDialogLayer::addHeader(Node* panel, int seidId, int source, int value) {
    const Seid* effect = effectInSlot(seidId);
    Sprite* frame =
        addPicture(panel, "img_ui/bg_frame/eq_frame60.png", {11, panel->getContentSize().height - 11}, kAtTopLeft);
    addCentred(frame,
               ITools::getInstance()->getSpriteWithPath(Fmt("img/Seid/%d.png", effect ? effect->img : kAssistImage)));
    addPicture(frame, "img_ui/bg_frame/se_frame60_2.png", middleOf(frame));

    const Vec2 corner = frame->getPosition() + Vec2(frame->getContentSize().width + 9, 0);
    // A source below its first level has no effect to be named after.
    const std::string name = effect ? effect->sename : source >= kViceSources ? assistName(value) : LL("weikaiqi1");
    addLabel(panel, name,
             {.size = 16, .color = {150, 255, 40}, .outline = Color4B(13, 25, 0, 255), .anchor = kAtTopLeft},
             corner - Vec2(0, 10));
    // Keeps the index within kTitleKeys: kViceSources itself is still valid and is the assist
    // entry, while anything above it gets no figure line.
    if (source < 0 || source > kViceSources) return;
    // For assist steps value is a step number, so it is turned into the level which that step
    // requires; for the other sources it is already the figure to show.
    const int figure = source == kViceSources ? vxData->m_mAdjutantLvByType[value] : value;
    addLabel(panel, LF(Fmt("%s1", kTitleKeys[source]).c_str(), figure),
             {.size = 14, .color = kReached, .anchor = kAtTopLeft}, corner - Vec2(0, 40));
}

ListCell* GeneralSeidDialogLayer::makeCell() { return createRef<GeneralSeidDialogCell>(this); }
