/*
 * Registers the pages for a general's details, card, abilities and biography. Whole screens go
 * through detailPage or Gallery::screen and open from a button, while the card and ability sprites
 * stand in the page, two to a row. The registrations only store lambdas, so nodes are built when a
 * page is shown or a button is clicked.
 */
#include "host/gallery/GeneralDetails.h"

#include "screens/general_detail/ActorDetailsInfoSprite.h"
#include "screens/general_detail/BiographiesLayer.h"
#include "screens/general_detail/GeneralAbilitySprite.h"

namespace {

using Details = ActorDetailsLayer;

constexpr int kLiuBei = 1, kZhugeLiang = 5, kSpecialGeneral = 435;

Details* preview() {
    Details* details = Details::create(kSpecialGeneral, nullptr, {}, true, kPreviewDetails);
    details->isOnlyCheck(Details::kInformation, 0);
    return details;
}

Gallery::State card(const char* caption, int heroId) {
    // With just a caption and make given, opensItself stays false, so addState puts the sprite
    // straight into the page.
    return {caption, [heroId] { return ActorDetailsInfoSprite::create(heroId, nullptr); }};
}

const Gallery::Page kDetails("ActorDetailsLayer",
                             {detailPage("情报", kLiuBei, Details::kInformation),
                              detailPage("升阶", kZhugeLiang, Details::kAscend), Gallery::screen("预览", preview),
                              detailPage("名片", kZhugeLiang, Details::kInformation, nullptr, kProfileDetails)});
const Gallery::Page kCards("ActorDetailsInfoSprite", {card("二字", kLiuBei), card("四字", kSpecialGeneral)}, 2);
const Gallery::Page kAbilities("GeneralAbilitySprite",
                               {{"有题", [] { return GeneralAbilitySprite::create(kLiuBei, true); }},
                                {"无题", [] { return GeneralAbilitySprite::create(kZhugeLiang, false); }}},
                               2);
const Gallery::Page kBiography("BiographiesLayer",
                               {Gallery::screen("列传", [] { return BiographiesLayer::create(kLiuBei); })});

} // namespace
