package com.yijie.sdk;

import com.kelvo.vxgame.Vendor;

/** The wrapper of the channel aggregator. */
public final class YijieTool {
    private YijieTool() {}

    // --- called by the game ---------------------------------------------------

    public static void login() {
        Vendor.answer(() -> nativeGameLogin("app", "sdk", Vendor.USER, Vendor.SESSION));
    }

    public static void switchLogin() {
        login();
    }

    public static void yijieExitGame() {
        Vendor.answer(YijieTool::nativeGameExit);
    }

    public static void yijieSdkSetData(int code) {}

    public static void x7SdkSetGuid(String id) {}

    public static void yijieLoginActorInfo(
            String createdAt, String role, String level, String server, String serverName, int isNew) {}

    public static void savePlayerInfo(String json) {}

    public static int startYijiepay(String code, String orderId, String name, String product, String amount) {
        Vendor.answer(() -> nativeyijiepayResult(orderId, Vendor.PAID, ""));
        return 1;
    }

    // --- answered by the game ---------------------------------------------------

    public static native void nativeGameLogin(String app, String sdk, String uin, String sess);
    public static native void nativeX7GameLogin(String token);
    public static native void nativeyijiepayResult(String orderId, int status, String message);
    public static native String nativeGetNotifyUrl();
    public static native String nativeGetTrueServerId();
    public static native void nativeGameExit();
    /** Lets the game itself ask whether to quit. */
    public static native void nativeOwnGameExit();
    /** 1: gold; 2: VIP level; 3: master level. */
    public static native String nativeyiJieGetPlayerData(int number);
}
