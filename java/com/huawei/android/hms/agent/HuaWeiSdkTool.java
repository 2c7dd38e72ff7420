package com.huawei.android.hms.agent;

import com.kelvo.vxgame.Vendor;
import java.util.LinkedHashMap;
import java.util.Map;

/** The wrapper of Huawei's login and purchases. A purchase is reported at every check until it is consumed. */
public final class HuaWeiSdkTool {
    private static final Map<String, Runnable> purchases = new LinkedHashMap<>();

    private HuaWeiSdkTool() {}

    // --- called by the game ---------------------------------------------------

    public static void login() {
        Vendor.answer(() -> nativeGameLogin(Vendor.USER, "1", Vendor.SESSION, "0"));
    }

    public static void huaweiLoginActorInfo(String role, String level, String serverName) {}

    public static synchronized void startHuaweipay(String orderId, String name, String product, String amount) {
        String token = "token-of-" + orderId;
        Runnable report = () ->
                nativenewhuaweipayResult(token, token, product, orderId, 0, Vendor.PAID, "purchase-of-" + orderId);
        purchases.put(token, report);
        Vendor.answer(report);
    }

    public static synchronized void toConsumHuaWeiPay(String token) {
        purchases.remove(token);
    }

    public static synchronized void checkPay() {
        purchases.values().forEach(Vendor::answer);
    }

    public static void getAllPayReq(String request) {
        checkPay();
    }

    // --- answered by the game ---------------------------------------------------

    public static native void nativeGameLogin(String playerId, String playerLevel, String playerSSign, String ts);
    public static native void nativehuaweipayResult(String orderId, int status, String message);
    public static native void nativenewhuaweipayResult(
            String consumeToken, String purchaseToken, String productId, String orderId, int accountFlag, int status,
            String purchaseKey);
    public static native String nativeGetNotifyUrl();
    /** One of the payment account's settings. */
    public static native String nativeGetHuaWeiData(int number);
}
