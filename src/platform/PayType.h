#pragma once

// How a purchase is paid. The numbers are shared with the Java side.
enum PayType {
    kPayNone = -1,
    kPayIosStore = 0,
    kPayTest = 1, // for games without a payment service
    kPayWeChat = 2,
    kPayAlipay = 3,
    kPayAggregator = 4,
    kPayHuawei = 5,
    kPayGoogle = 6,
};
