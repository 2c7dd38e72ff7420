// The interior and the official posts.
#include "gallery/Gallery.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "screens/posts/GameInteriorLayer.h"
#include "screens/posts/PositionAttrLayer.h"
#include "screens/posts/PositionInfoLayer.h"
#include "screens/posts/PositionMainLayer.h"

namespace {

constexpr int kInteriorHelp = 10;
constexpr int kSquarePost = 1, kHeldPost = 2, kVacantPost = 4, kNextPost = 15, kHighPost = 12;

Gallery::State interior(const char* caption, void (*setUp)()) {
    return Gallery::screen(caption, [setUp] {
        history->loginInfo->setCurGuideState(kInteriorHelp); // or its help would lie over it
        setUp();
        return createRef<GameInteriorLayer>();
    });
}

const Gallery::Page kInterior("GameInteriorLayer",
                              {interior("可研究", [] {}), interior("条件不足", [] { history->setMasterLv(6); }),
                               interior("最高等级", [] {
                                   for (const int id : {104, 105}) history->openInteriorById(id);
                               })});

const Gallery::Page kPosts("PositionMainLayer",
                           {Gallery::screen("官职", [] { return PositionMainLayer::create(nullptr); })});

Gallery::State post(const char* caption, int postId) {
    return Gallery::screen(caption, [postId] { return PositionInfoLayer::create(nullptr, postId); });
}

const Gallery::Page kPost("PositionInfoLayer",
                          {post("可开启", kNextPost), post("威望不足", kHighPost), post("全军生效", kSquarePost),
                           post("空缺", kVacantPost), post("已任命", kHeldPost)});

const Gallery::Page kBonuses("PositionAttrLayer",
                             {Gallery::screen("加成", [] { return PositionAttrLayer::create(); })});

} // namespace
