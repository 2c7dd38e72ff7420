// Raising generals: the pop-ups, the pages for books, ascending and outfits, and the pedigree book.
#include "host/gallery/GeneralDetails.h"
#include "model/PassInfoTool.h"
#include "screens/general_detail/StrengChangeSprite.h"
#include "screens/general_growth/ActorRecruitOrJobUpLayer.h"
#include "screens/general_growth/ActorStrengGoodsOrLvLayer.h"
#include "screens/general_growth/HeroPedigreeTableView.h"
#include "server/SamplePlayers.h"

namespace {

constexpr int kLiuBei = 1, kGuanYu = 2, kZhangFei = 3, kZhugeLiang = 5, kZhouYu = 19, kYuJi = 28;
constexpr int kWeaponSlot = 3;

// actorMap is keyed by the hero id less one, so general 2 is found at 1. It is read at the click
// and not at registration, which runs before main.
HistoryActor* general(int heroId) { return history->actorMap.at(heroId - 1); }

Gallery::State levelUp(const std::string& caption, int heroId) {
    return Gallery::screen(caption, [heroId] { return ActorStrengGoodsOrLvLayer::create(general(heroId), nullptr); });
}

// The first two states differ only in the general; the layer shows what his current level allows.
const Gallery::Page kLevelUp("ActorStrengGoodsOrLvLayer",
                             {levelUp("可升级", kZhugeLiang), levelUp("已达本阶上限", kLiuBei),
                              Gallery::screen("装备", [] {
                                  // The same layer also takes an item in place of a general. This
                                  // one is whatever he wears in slot 3.
                                  HistoryGoods* weapon = general(kGuanYu)->equipSlots.at(kWeaponSlot);
                                  return ActorStrengGoodsOrLvLayer::create(weapon, nullptr);
                              })});

const Gallery::Page
    kResult("ActorRecruitOrJobUpLayer",
            {Gallery::screen("招募", [] { return ActorRecruitOrJobUpLayer::create(kGuanYu); }),
             Gallery::screen("转职", [] { return ActorRecruitOrJobUpLayer::create(kZhugeLiang, true, true); })});

const Gallery::Page kPedigrees("HeroPedigreeTableView",
                               {Gallery::screen("图谱", [] { return HeroPedigreeTableView::create(); }),
                                Gallery::screen("未通关",
                                                [] {
                                                    // Gives the pass data empty JSON before the table is
                                                    // created. PassInfoTool is a shared instance, and
                                                    // the call is not undone when the screen closes.
                                                    PassInfoTool::getInstance()->loadMapJson({});
                                                    return HeroPedigreeTableView::create();
                                                }),
                                Gallery::screen("指定武将", [] { return HeroPedigreeTableView::create(kYuJi); })});

// The book is set by the preparation, which detailPage runs before it creates the details, so the
// page finds it there from the start.
const Gallery::Page kBooks("TrainingBooksPage", {detailPage("训练", kGuanYu, ActorDetailsLayer::kTrainingBooks,
                                                            [] { general(kGuanYu)->SetTrainingBook(kPower, 35, 0); })});

// Brings the items in slots 3 and 4 to their own highest level, so that gear is no longer what
// holds this general back. Both slots must be filled, as the items are used unchecked.
void growGear() {
    for (const int slot : {kWeaponSlot, kWeaponSlot + 1}) {
        HistoryGoods* item = general(kZhouYu)->equipSlots.at(slot);
        item->setLevel(item->GetMaxLv());
    }
}

// Three generals stand for three cases: one taken as he is, one whose gear is raised first, and
// one whose grade is set to 5 on the client just before the page opens.
const Gallery::Page kAscend("AscendPage", {detailPage("可升阶", kVeteranRising, ActorDetailsLayer::kAscend),
                                           detailPage("条件未满", kZhouYu, ActorDetailsLayer::kAscend, growGear),
                                           detailPage("最高阶", kZhangFei, ActorDetailsLayer::kAscend,
                                                      [] { general(kZhangFei)->grade = 5; })});

const Gallery::Page kOutfits("OutfitPage", {detailPage("两件", kGuanYu, ActorDetailsLayer::kOutfits),
                                            detailPage("一件", kZhugeLiang, ActorDetailsLayer::kOutfits)});

// These sprites stand in the page without a button, so they are created each time the page is
// shown. Two columns give each a cell 355 wide.
const Gallery::Page kComparison("StrengChangeSprite",
                                {{"带标题", [] { return StrengChangeSprite::create(kGuanYu, true); }},
                                 {"无标题", [] { return StrengChangeSprite::create(kZhouYu, false); }}},
                                2);

} // namespace
