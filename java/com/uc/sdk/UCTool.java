package com.uc.sdk;

import com.kelvo.vxgame.Vendor;

/** The wrapper of the UC channel. */
public final class UCTool {
    private UCTool() {}

    // --- called by the game ---------------------------------------------------

    public static void ucExitGame() {
        Vendor.answer(UCTool::nativeGameExit);
    }

    public static void ucSdkSetData(int code) {}

    public static void ucLoginActorInfo(
            String createdAt, String role, String level, String server, String serverName, int isNew) {}

    public static int startucpay(String code, String orderId, String name, String product, String amount) {
        Vendor.answer(() -> nativeucpayResult(orderId, Vendor.PAID, ""));
        return 1;
    }

    // --- answered by the game ---------------------------------------------------

    public static native void nativeGameLogin(String sid);
    public static native void nativeucpayResult(String orderId, int status, String message);
    public static native String nativeGetNotifyUrl();
    public static native void nativeGameExit();
    public static native void nativeOwnGameExit();
    public static native String nativeucGetPlayerData(int number);
    public static native String nativeGetUserId();
    public static native String nativeGetAccountId();
}
