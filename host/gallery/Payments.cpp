#include "gallery/Gallery.h"
#include "platform/SelectPayLayer.h"

namespace {

constexpr int kChooserZ = 994;

const Gallery::Page kSelectPayPage("SelectPayLayer", {{"支付方式",
                                                       []() -> Node* {
                                                           Director::getInstance()->getRunningScene()->addChild(
                                                               SelectPayLayer::create("gold_68", nullptr), kChooserZ);
                                                           return nullptr;
                                                       },
                                                       true}});

} // namespace
