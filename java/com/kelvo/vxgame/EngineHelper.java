package com.kelvo.vxgame;

/** What the game's engine itself asks of the phone. */
public final class EngineHelper {
    private static volatile String clipboard = "";

    private EngineHelper() {}

    public static void copyToClipboard(String text) {
        clipboard = text;
    }

    public static String getClipboard() {
        return clipboard;
    }
}
