package com.kelvo.hutmek;

import com.google.sdk.GoogleTool;

/** The activity of the second package, which logs in and pays through Google. */
public final class VxGame {
    static {
        System.loadLibrary("vxgame");
    }

    private VxGame() {}

    // --- called by the game ---------------------------------------------------

    public static int startChannelLogin(String channel) {
        if (!channel.equals("google") && !channel.equals("facebook")) return 0;
        GoogleTool.login();
        return 1;
    }

    public static void sdkGameLogout() {}

    public static void getCertificationInfo() {}

    public static boolean vxToGetPermission() {
        return true;
    }

    public static String getDeviceParams(int number) {
        switch (number) {
            case 2: return "com.kelvo.hutmek";
            case 3: return "1.0.0";
            default: return "";
        }
    }

    public static void googleLoginActorInfo(
            String createdAt, String role, String level, String server, String serverName, int isNew) {}

    public static int startGooglepay(String code, String orderId, String name, String product, String amount) {
        GoogleTool.pay(orderId);
        return 1;
    }

    // --- answered by the game ---------------------------------------------------

    public static native void nativeGameLogin(String app, String sdk, String uin, String sess);
    public static native void nativeyijiepayResult(String orderId, int status, String message);
    public static native String nativeGetNotifyUrl();
    public static native void setNoAgree(boolean granted);
    /** 1: gold; 2: VIP level; 3: master level. */
    public static native String nativeyiJieGetPlayerData(int number);
    public static native void nativeJavaCallCppBridge(String json);
}
