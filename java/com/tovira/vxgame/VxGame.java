package com.tovira.vxgame;

/** The activity of a third package, which only calls the game. */
public final class VxGame {
    private VxGame() {}

    /** The platform's own record of its player, as JSON. */
    public static native void nativeSetPlatformLoginInfo(String userData);
    public static native void nativeGameLoginOut(int type);
    public static native void nativeJavaCallCppBridge(String json);
}
