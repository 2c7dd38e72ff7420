#include "ui/generals/HpMpInfoSprite.h"

#include "ui/kit/Kit.h"

namespace {

constexpr Size kCompactSize{201, 66};
constexpr float kBarsHeight = 73, kRangeScale = 0.64f;

std::optional<int> carriedPoints(int heroId, const History::Ids& ofTower, const History::IdGroups& ofDefences) {
    const History::Ids* carried = nullptr;
    if (history->battleType == kTowerBattle || history->battleType == kRankBattle)
        carried = &ofTower;
    else if (history->battleType == kDefensiveBattle && ofDefences.count(history->guardMapId))
        carried = &ofDefences.at(history->guardMapId);
    if (!carried || !carried->count(heroId)) return std::nullopt;
    return carried->at(heroId);
}

} // namespace

bool HpMpInfoSprite::init(int generalId, bool compact, int style) {
    if (!Sprite::init()) return false;
    if (compact) {
        setContentSize(kCompactSize);
    } else {
        uiSetPicture(this, "img_ui/actor_info/0_0020_cont16.png");
        attackRange = addRange("img_ui/actor_info/text8.png", 144);
        effectRange = addRange("img_ui/actor_info/text9.png", 70);
    }
    for (int row = 0; row < kRows; ++row) addBar(row, style, compact ? 0 : getContentSize().height - kBarsHeight);
    updateShow(generalId);
    return true;
}

void HpMpInfoSprite::addBar(int row, int style, float base) {
    const bool isNarrow = style == kNarrowBars;
    const Vec2 place(18, base + (isNarrow ? 24 : 21) * row + 11);
    addPicture(this, Fmt("img_ui/actor_info/cont%d.png", 8 - row), place);
    Sprite* trough = addPicture(this, isNarrow ? "img_ui/bar/bar_bg1.png" : "img_ui/actor_info/0_0019_cont16.png",
                                place + Vec2(12, 0), kAtLeft);
    const std::string fill =
        isNarrow ? Fmt("img_ui/bar/bar%d.png", 3 - row) : Fmt("img_ui/actor_info/bar_cont%d.png", 8 - row);
    bars[row].fill = addPicture(trough, fill, {2, middleOf(trough).y}, kAtLeft);
    const TextLook look{.size = 12, .color = {242, 242, 242}, .outline = Color4B(17, 17, 17, 255)};
    bars[row].text = addLabel(trough, "", look, middleOf(trough));
    bars[row].text->setName(row == kHpRow ? "hpLab" : row == kMpRow ? "mpLab" : "expLab");
}

Sprite* HpMpInfoSprite::addRange(const char* title, float top) {
    addPicture(this, title, {53, top}, kAtTop);
    Sprite* range = uiAdd(this, Sprite::create(), {125, top}, kAtTopLeft);
    range->setScale(kRangeScale);
    return range;
}

void HpMpInfoSprite::updateShow(int generalId) {
    const auto found = history->actorMap.find(generalId - 1);
    if (found == history->actorMap.end() || !vxData->m_mDicHero[generalId - 1]) return;
    HistoryActor& general = *found->second;

    showPoints(kHpRow, general.GetCurHp(), general.getTotalAbility(kTotalHp),
               carriedPoints(generalId, history->carriedHeroHp, history->guardHeroHp));
    showPoints(kMpRow, general.GetCurMp(), general.getTotalAbility(kTotalMp),
               carriedPoints(generalId, history->carriedHeroMp, history->guardHeroMp));
    if (general.level < vxData->getMaxHeroLv(generalId)) {
        showBar(kExperienceRow, general.exp, vxData->getHeroGeneraExpData(generalId, general.level).exp, general.exp);
    } else {
        bars[kExperienceRow].text->setString("MAX");
        bars[kExperienceRow].fill->setScaleX(1);
    }

    const OccupationAttr* job = vxData->m_mOccupationAttr[general.getJobId()];
    if (!attackRange || !job) return;
    ITools* tools = ITools::getInstance();
    uiSetTexture(attackRange, tools->getTextureWithPath(Fmt("img/HitArea/%d.png", job->atkid + 1)));
    uiSetTexture(effectRange, tools->getTextureWithPath(Fmt("img/EffectArea/%d.png", general.getJobHitEffectId())));
}

// Only what is carried over shortens the bar.
void HpMpInfoSprite::showPoints(Row row, int present, int most, std::optional<int> carried) {
    const int left = std::min(carried.value_or(most), most);
    showBar(row, carried ? left : present, most, left);
}

void HpMpInfoSprite::showBar(Row row, int value, int most, int filled) {
    bars[row].text->setString(Fmt("%d/%d", value, most));
    bars[row].fill->setScaleX(most > 0 ? std::clamp(static_cast<float>(filled) / most, 0.0f, 1.0f) : 0);
}
