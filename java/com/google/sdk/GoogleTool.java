package com.google.sdk;

import com.kelvo.vxgame.Vendor;

/** The wrapper of Google's login and purchases. */
public final class GoogleTool {
    private GoogleTool() {}

    public static void login() {
        Vendor.answer(() -> nativeGameLogin("app", "sdk", Vendor.USER, Vendor.SESSION));
    }

    public static void pay(String orderId) {
        Vendor.answer(() -> nativegooglepayResult(orderId, Vendor.PAID, "", "transaction-of-" + orderId, "receipt"));
    }

    public static native void nativeGameLogin(String app, String sdk, String uin, String sess);
    public static native void nativegooglepayResult(
            String orderId, int status, String extra, String transaction, String receipt);
    public static native void nativeOwnGameExit();
}
