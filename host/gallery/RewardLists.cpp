#include "gallery/Gallery.h"

#include "net/GetNetDateTool.h"
#include "screens/activity_hub/ActiveElemData.h"
#include "screens/activity_hub/OperateSelectLayer.h"
#include "screens/welfare/OperateWelfarePopLayer.h"

namespace {

const Gallery::Page chooser("OperateSelectLayer", {Gallery::screen("三选一", [] {
                                return OperateSelectLayer::create({{7507, 1}, {101, 1}, {5013, 20}}, [](int) {});
                            })});
const Gallery::Page exchange("OperateWelfarePopLayer", {Gallery::screen("兑换", [] {
                                 ActiveElemGoodsData row;
                                 row.consume = {{5013, 10}, {5014, 5}};
                                 row.goods = {{5021, 3}, {5023, 6}, {101, 1}};
                                 row.time = 5;
                                 return OperateWelfarePopLayer::create(row, 1, [](int) {});
                             })});

} // namespace
