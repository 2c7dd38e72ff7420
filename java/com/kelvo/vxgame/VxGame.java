package com.kelvo.vxgame;

import com.huawei.android.hms.agent.HuaWeiSdkTool;
import com.yijie.sdk.YijieTool;

/** The activity of the standard package. */
public final class VxGame {
    static {
        System.loadLibrary("vxgame");
    }

    private VxGame() {}

    // --- called by the game ---------------------------------------------------

    public static int startChannelLogin(String channel) {
        if (channel.equals("huaWei")) HuaWeiSdkTool.login();
        else if (channel.equals("yiJie")) YijieTool.login();
        else return 0;
        return 1;
    }

    public static void sdkGameLogout() {
        Vendor.answer(() -> nativeGameLoginOut(2));
    }

    public static void getCertificationInfo() {
        Vendor.answer(() -> setCertificationInfo(0, 1));
    }

    public static boolean vxToGetPermission() {
        return true;
    }

    public static String getDeviceParams(int number) {
        switch (number) {
            case 2: return "com.kelvo.vxgame";
            case 3: return "1.0.0";
            default: return "";
        }
    }

    public static int startwxpay(String code, String orderId, String name, String product, String amount) {
        Vendor.answer(() -> nativewxpayResult(orderId, Vendor.PAID, ""));
        return 1;
    }

    public static int startAlipay(String code, String orderId, String name, String product, String amount) {
        Vendor.answer(() -> nativeAlipayResult(orderId, Vendor.PAID, ""));
        return 1;
    }

    // --- answered by the game ---------------------------------------------------

    public static native void nativewxpayResult(String orderId, int status, String message);
    public static native void nativeAlipayResult(String orderId, int status, String message);
    public static native String nativeGetNotifyUrl();
    /** 1: the login failed; 2: logged out; 3: logged out to log in again. */
    public static native void nativeGameLoginOut(int type);
    public static native void nativeGameAgreeIn();
    /** Whether the player lets the game pay by WeChat. */
    public static native void setNoAgree(boolean granted);
    public static native void setCertificationInfo(int children, int cert);
    public static native void nativeTDChannelID(String channelId);
    public static native void nativeThinkingAnaly(String json);
    public static native void nativeJavaCallCppBridge(String json);
}
